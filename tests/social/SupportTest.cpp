/*
 * Plays the support desk from the player's side: a question with pictures, the talk that follows,
 * its rating and its removal. Steps go through the game's own screens while the test server can be
 * told to delay, refuse or lose an answer. Results are then compared in the dialog on screen, in
 * the requests that the server received and in the server's own count of tickets, so a message
 * sent twice or lost shows up even when the screen looks right. Long lists are filled by asking
 * the server directly and then read by scrolling.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include "GameWorld.h"
#include "data/Player.h"
#include "engine/system/Files.h"
#include "practice/Game.h"
#include "social/support/SupportRequest.h"
#include "social/support/UISupportService.h"
#include "text/Loc.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"
#include "ui/toolkit/dialogs/UIDisplayImage.h"

using testing::HasSubstr;

namespace {

constexpr const char* kCreate = "/api/support/createTicket";

struct SupportWorld : GameWorld {
  explicit SupportWorld(const std::string& situation = "veteran") : GameWorld(situation) {}

  // The tap is followed by settling and another 0.7 seconds of game time, so a chained step starts
  // from the screen that the step before it has opened. Tests that need to act while a request is
  // still under way use Tap and Run instead.
  SupportWorld& Do(Path path) {
    Tap(path);
    Settle().Run(0.7);
    return *this;
  }
  SupportWorld& Enter() { return Do("communication").Do("UICommunicationPanel/support"); }
  // Writes the same picture bytes under the given name and returns the path, so that a test can
  // spoil the file afterwards. Calling it again with the same name overwrites a spoilt file with a
  // good one.
  std::string AddPicture(const std::string& name) {
    std::string path = Files::DataFolder() + "/gallery/" + name;
    Files::Write(path, picture);
    return path;
  }
  // Pictures have to be in the gallery before this is called, because attach is tapped here as the
  // last step. Without pictures the question is simply left unsent in its form with its text.
  void WriteQuestion() {
    Enter().Do("SupportIntro/ask").Do("selectProblemTypeButton").Do("problem4").Type("messageInput", "Башня leans");
    Do("UISupportCreateTicket/attach");
  }
  // A hidden dialog gives an empty string, so comparing with "" is how the tests say that no
  // dialog is open.
  std::string Dialog() {
    return UICommonDialog::instance()->IsShown() ? UICommonDialog::instance()->Request().text : "";
  }
  const VandrelUnlimitedList::Elements& Talk() { return UISupportService::inst()->SupportDialog->VUL->listOfElements; }
  // "hero" is the player of this world, asked about at the server directly. The number therefore
  // doesn't depend on what the ticket list on screen has loaded.
  int Tickets() { return Other("hero").Ask("/api/support").GetObject("support").GetInt("count"); }

  // Members are set up after the GameWorld base, so the world already exists when the file is
  // read. The bytes are kept to be compared with what the server receives.
  std::string picture = *Files::Read("practice/data/files/pictures/old-tower.png");
};

}  // namespace

TEST(Support, ATicketWithAPictureArrivesOnceOverASlowLineIsAnsweredAndRated) {
  SupportWorld world;
  // The name has a part in brackets that looks like a colour tag, Cyrillic letters, a space and a
  // capital extension. The label further down has to show it letter for letter.
  world.AddPicture("[ff0000]моя башня.PNG");
  world.WriteQuestion();
  world.server.DelayNext(kCreate, 25);
  // 130 frames of 0.2 seconds make 26 seconds, just past the delay of 25. The single request
  // counted below shows that the long wait didn't make the client send the ticket again.
  world.Tap("sendButton").Frames(130, 0.2).RunUntilShown("UICommonDialog/button_1");
  EXPECT_EQ(world.Dialog(), "Спасибо! Запрос успешно создан.");
  EXPECT_EQ(world.server.TimesAsked(kCreate), 1);
  EXPECT_EQ(world.server.LastAsked(kCreate).files.at(0).content, world.picture);

  world.Run(1).Back().Run(1);
  EXPECT_EQ(world.Dialog(), "");
  // Closing the dialog leaves the new ticket unread; opening it from the list is what brings the
  // counter back to 0.
  EXPECT_EQ(Player::unreadTickets, 1);
  world.Do("TicketList/wgtMainElement");
  EXPECT_EQ(Player::unreadTickets, 0);
  EXPECT_EQ(world.Text("file1/FilenameLabel"), "[ff0000]моя башня.PNG");
  world.Do("file1");
  EXPECT_TRUE(UIDisplayImage::instance()->AttachmentDisplaySprite->picture());
  // The picture is fetched by a request without a token field, unlike what one might expect of a
  // request for a private file.
  EXPECT_FALSE(world.server.LastAsked("/api/support/attachment").Has("token"));
  world.Back().Run(0.5);

  // Ticket 1 belongs to the first player. The stranger sends the same fields with each of the five
  // actions, and the refusal has to be 403 for reading as well as for writing.
  OtherPlayer stranger = world.NewPlayer();
  for (std::string action : {"view", "sendMessage", "delete", "rate", "attachment"})
    EXPECT_EQ(stranger.Ask("/api/support/" + action, {{"ticketId", "1"}, {"id", "1"}, {"msg", "hi"}}).GetInt("error"),
              403);

  world.Do("RateEmojiWidget/score2")
      .Do("SendButton")
      .Do("RatingQuestions1/score5")
      .Type("UISupportRateDialog/MessageInput", "Да ok");
  // The refusal holds for one request. The first sending shows the error, the reopened dialog
  // still has the text, and the second sending goes through without typing it again.
  world.server.RefuseNext("/api/support/rate", 403);
  world.Do("UISupportRateDialog/send");
  EXPECT_EQ(world.Dialog(), Loc::Get("invalid_id"));
  world.Do("UICommonDialog/button_close").Do("SendButton");
  EXPECT_EQ(world.Text("UISupportRateDialog/MessageInput"), "Да ok");
  world.Do("UISupportRateDialog/send");
  EXPECT_EQ(StateMachine::State(), GameState::Support);
  // One question was given a score, and the array that is sent has one entry.
  EXPECT_EQ(JSONArray::Parse(world.server.LastAsked("/api/support/rate").Text("questions")).Length(), 1);
  world.Back().Run(5);
  EXPECT_EQ(world.Text("SendButton"), "Изменить оценку");
  // Right after rating, the button offers to change it. Two days later it says that the rating was
  // sent, and the line for new messages is gone too.
  world.PassDays(2).Run(6);
  EXPECT_EQ(world.Text("SendButton"), "Отправлено");
  EXPECT_FALSE(world.IsShown("SupportDialog/MessageInput"));

  world.Do("SupportDialog/delete").Do("UIDIalogYesNo/yes");
  EXPECT_TRUE(world.IsShown("SupportIntro"));
  EXPECT_EQ(world.Dialog(), "");
}

TEST(Support, ASixthPictureOrOneTooLargeIsRefusedAndTheTextKept) {
  SupportWorld world;
  // 20480 * 1024 + 1 is 20971521 bytes, one byte more than 20 MiB, so the picture fails by the
  // smallest possible excess. With the five below it there are six files, and one dialog has to
  // name both problems.
  std::filesystem::resize_file(world.AddPicture("1.png"), 20480 * 1024 + 1);
  for (const char* name : {"2.png", "3.png", "4.png", "5.png", "6.png"}) world.AddPicture(name);
  world.WriteQuestion();
  EXPECT_EQ(world.Dialog(),
            "Проверьте вложения:\n - Некоторые вложения не могут быть загружены\n - Выберите не более 5 файлов");
  // Closing the dialog doesn't clear the choice: sending is stopped again by the same check,
  // before a request goes out, as the count of 0 shows.
  world.Do("UICommonDialog/button_1").Do("sendButton");
  EXPECT_THAT(world.Dialog(), HasSubstr("Проверьте вложения"));
  EXPECT_EQ(world.server.TimesAsked(kCreate), 0);

  // The server looks into the files, and the next opening goes on where this one failed.
  std::string last = world.AddPicture("6.png");
  // The file is spoilt after it was chosen. Removing one of the six leaves five, which passes the
  // client's own check, so the refusal that follows comes from the server.
  Files::Write(last, "not a picture");
  world.Do("UICommonDialog/button_1").Do("chosenFile1/remove").Do("sendButton");
  EXPECT_EQ(world.Dialog(), "Некоторые вложения не могут быть загружены");
  EXPECT_EQ(world.Tickets(), 0);
  // A good picture under the same name is enough; nothing is attached again before the five files
  // are sent.
  world.AddPicture("6.png");
  world.Back().Run(0.3);
  world.Do("SupportIntro/ask");
  EXPECT_EQ(world.Text("messageInput"), "Башня leans");
  world.server.LoseNextAnswer(kCreate);
  world.Do("sendButton");
  EXPECT_EQ(world.server.LastAsked(kCreate).files.size(), 5u);
  EXPECT_EQ(world.Tickets(), 1);
}

TEST(Support, ATicketThatIsSentAgainByHandArrivesOnce) {
  SupportWorld world;
  world.AddPicture("1.png");
  world.WriteQuestion();
  // Four answers are lost and the fifth arrives, which makes the five requests counted below. The
  // server must recognise the repeats, or the count of tickets would be higher than 1.
  world.server.LoseNextAnswer(kCreate, 4);
  world.Do("sendButton").Run(5);
  EXPECT_EQ(world.Dialog(), "Некоторые вложения не могут быть загружены");
  world.Back().Run(0.3);
  world.Do("SupportIntro/ask").Do("sendButton");
  EXPECT_EQ(world.Dialog(), "Спасибо! Запрос успешно создан.");
  EXPECT_EQ(world.server.TimesAsked(kCreate), 5);
  EXPECT_EQ(world.Tickets(), 1);
}

TEST(Support, WhoAsksOnBeforeTheFirstQuestionHasArrivedIsNotOfferedItAgain) {
  SupportWorld world;
  world.WriteQuestion();
  world.server.DelayNext("/api/support", 2);
  SupportRequest::Open();  // the question has to wait for its turn
  // The form is opened again 0.9 seconds after the delay began, well before its 2 seconds are
  // over. The first question is then still waiting, and its text must not come back as a draft.
  world.Run(0.3).Tap("sendButton").Run(0.6).Tap("SupportIntro/ask").RunUntilShown("UICommonDialog/button_1");
  EXPECT_EQ(world.Dialog(), "Спасибо! Запрос успешно создан.");
  EXPECT_EQ(world.Text("messageInput"), "");
}

TEST(Support, ARefusalIsToldOnce) {
  SupportWorld world;
  world.WriteQuestion();
  world.server.RefuseNext(kCreate, 500);
  world.Do("sendButton");
  EXPECT_EQ(world.Dialog(), "Произошла ошибка на сервере");
  // One step back closes the dialog, and a second one with the same error must not be waiting
  // behind it.
  world.Back();
  EXPECT_EQ(world.Dialog(), "");
}

TEST(Support, AQuestionOutlastsAFightAndGoesWithItsWindow) {
  SupportWorld world;
  world.WriteQuestion();
  world.GoTo(GameState::RewardTemp).GoTo(GameState::MainMenu);
  world.Enter().Do("SupportIntro/ask");
  EXPECT_EQ(world.Text("messageInput"), "Башня leans");
  // Leaving the form by Back drops the text, while the change of screens above kept it. A failed
  // sending keeps it as well, as the test of the sixth picture shows.
  world.Back().Run(0.7);
  world.Do("SupportIntro/ask");
  EXPECT_EQ(world.Text("messageInput"), "");
}

TEST(Support, ALongListOfTicketsIsReadToItsEnd) {
  SupportWorld world;
  for (int i = 1; i <= 135; ++i) world.Other("hero").Ask(kCreate, {{"category", "6"}, {"description", "Why?"}});
  world.Enter();
  VandrelUnlimitedList& list = *UISupportService::inst()->TicketList->VUL;
  // Element ids start at 0, so 134 is the last of 135. The limit of 900 steps of 0.05 seconds ends
  // the loop after 45 seconds if the list stops growing, and a step that can't scroll still runs a
  // frame in which more tickets can arrive.
  for (int step = 0; step < 900 && list.GetMaxElementId() < 134; ++step) {
    if (list.bottomLineOfPanel() > 0) list.scroll().MoveBy({0, 100});
    world.Frames(1, 0.05);
  }
  ASSERT_EQ(list.listOfElements.size(), 135u);
  // The newest ticket comes first: index 0 holds ticket 135 and index 134 holds ticket 1. A page
  // loaded twice or skipped would shift the numbers.
  for (int i = 0; i < 135; ++i) EXPECT_EQ(list.listOfElements[i]->response.GetInt("ticketId"), 135 - i);
}

TEST(Support, TheBeginnersTalkBecomesATicketAndARefusedMessageStaysInTheLine) {
  SupportWorld world;
  // The level is set on the server's player before the support screen is opened. The entry then in
  // the list is no ticket yet: its first message goes out as createTicket, not as sendMessage.
  world.Me().level = 5;
  world.Enter().Do("TicketList/wgtMainElement").Type("SupportDialog/MessageInput", "Как играть?");
  world.Do("SendBtn");
  EXPECT_EQ(world.server.LastAsked(kCreate).Text("category"), "-171");
  world.server.RefuseNext("/api/support/sendMessage", 403);
  world.Type("SupportDialog/MessageInput", "And then?");
  world.Do("SendBtn");
  EXPECT_EQ(world.Dialog(), "Ошибка");
  world.Back().Run(0.3);
  // Nothing is typed between the refusal and this tap, so the text must still be in the line.
  // Three entries afterwards show that the refused attempt left no double.
  world.Do("SendBtn");
  EXPECT_EQ(world.Text("SupportDialog/MessageInput"), "");
  ASSERT_EQ(world.Talk().size(), 3u);
  EXPECT_EQ(world.Talk()[2]->response.GetString("text"), "And then?");
  EXPECT_EQ(world.Tickets(), 1);

  // A server that is still working on a message has its pictures already.
  world.AddPicture("1.png");
  world.server.RefuseNext("/api/support/sendMessage", 501);
  world.Type("SupportDialog/MessageInput", "Look");
  world.Do("SupportDialog/attach").Do("SendBtn").RunUntilShown("SendBtn");
  // Four requests: the refused "And then?", its repeat, "Look" answered with 501, and the repeat
  // of "Look". That last one has to go without files.
  EXPECT_EQ(world.server.TimesAsked("/api/support/sendMessage"), 4);
  EXPECT_TRUE(world.server.LastAsked("/api/support/sendMessage").files.empty());
  EXPECT_EQ(world.Dialog(), "");
}

TEST(Support, WhatIsWrittenInATalkOutlastsAnAnswerAndAnotherScreen) {
  SupportWorld world;
  world.Other("hero").Ask(kCreate, {{"category", "6"}, {"description", "Why?"}});
  world.Enter().Do("TicketList/wgtMainElement").Type("SupportDialog/MessageInput", "The tower leans");
  world.server.DelayNext("/api/support/sendMessage", 2);
  world.Tap("SendBtn").Run(0.5);
  // The text is set while the first message is still on its way. When its answer comes, the line
  // must not be cleared, since it no longer holds what was sent.
  PanelOf<UISupportService>()->SupportDialog->MessageInput->SetText("And it");  // the keyboard isn't barred
  world.Run(4);
  EXPECT_EQ(world.Talk().size(), 2u);
  EXPECT_EQ(world.Text("SupportDialog/MessageInput"), "And it");
  world.GoTo(GameState::RewardTemp).GoTo(GameState::Support);
  EXPECT_EQ(world.Text("SupportDialog/MessageInput"), "And it");
  // The first tap sends "And it" as the third entry. The second finds an empty line, so it must
  // neither add an entry nor complain about a missing text.
  world.Run(1).Tap("SendBtn").Run(0.6).Tap("SendBtn").Run(0.5);
  EXPECT_EQ(world.Talk().size(), 3u);
  EXPECT_FALSE(world.IsShown("Bubble/bubble_sprite")) << "the message has gone: nothing is missing";
}

TEST(Support, ALongTalkIsReadBackToItsFirstMessage) {
  SupportWorld world;
  OtherPlayer me = world.Other("hero");
  world.Enter();
  me.Ask(kCreate, {{"category", "6"}, {"description", "no. 1"}});
  // The ticket itself is "no. 1" and the loop adds 2 to 130, so entry i of the talk has to read
  // "no. " and i + 1.
  for (int i = 2; i <= 130; ++i)
    me.Ask("/api/support/sendMessage", {{"ticketId", "1"}, {"msg", "no. " + std::to_string(i)}});
  SupportRequest::OpenTicket(1);
  world.Settle().Run(1);
  VandrelUnlimitedList& list = *UISupportService::inst()->SupportDialog->VUL;
  // Moves towards older messages until the list reports its top as closed. Where there is nothing
  // to scroll yet, the frame still gives older messages time to load.
  for (int step = 0; step < 900 && list.topCloseStatus != VandrelUnlimitedList::Closed; ++step) {
    if (list.isScrollNotInStart()) list.scroll().MoveBy({0, -80});
    world.Frames(1, 0.05);
  }
  ASSERT_GE(world.Talk().size(), 130u);
  for (int i = 0; i < 130; ++i) EXPECT_EQ(world.Talk()[i]->response.GetString("text"), "no. " + std::to_string(i + 1));
}

TEST(Support, AnAnswerGoesIntoTheTicketThatIsOpen) {
  SupportWorld world;
  OtherPlayer me = world.Other("hero");
  for (const char* question : {"The older", "The newer"})
    me.Ask(kCreate, {{"category", "6"}, {"description", question}});
  world.Enter();
  // Ticket 1 is the older of the two. An answer sent to the newest ticket instead would miss this
  // talk, which must hold its own question and then the answer.
  SupportRequest::OpenTicket(1);
  world.Settle().Type("SupportDialog/MessageInput", "And?");
  world.Do("SendBtn");
  ASSERT_EQ(world.Talk().size(), 2u);
  EXPECT_EQ(world.Talk()[0]->response.GetString("text"), "The older");
  EXPECT_EQ(world.Talk()[1]->response.GetString("text"), "And?");
}

TEST(Support, TheHelpForumLeadsBackAndOnlyAnAgentGoesOnline) {
  SupportWorld world;
  world.Enter().Do("SupportIntro/find").Do("objButtonReturn");
  EXPECT_TRUE(world.IsShown("SupportIntro/ask"));
  EXPECT_EQ(world.Other("hero").Ask("/api/support/toggleLiveSupport", {{"toggle", "True"}}).GetInt("error"), 403);
  // The rank is changed in the server's record without a new login. The same request that was
  // refused with 403 is then made through the toggle, and its effect is read from the answer that
  // support gives to a player.
  world.Me().rank = practice::Rank::Support;
  world.Do("SupportIntro/find").Do("UIForum/close").Do("CommonPanelHeader/button_settings").Do("SupportOnlineToggle");
  EXPECT_TRUE(world.Other("hero").Ask("/api/support").GetBoolean("liveSupport"));
}
