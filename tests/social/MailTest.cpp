/*
 * Plays the in-game mail and the friends and black lists through their screens, against a test
 * server that can delay, refuse or lose its answers. The tests that need a world build their own:
 * the client is the player under test, while a second account asks the same server directly. What
 * that account gets back shows what the server really stored, whatever the screens claim. Much
 * depends on timing: a delay is set first, then the test runs for less than it, acts again, and
 * runs on until the late answer is in.
 */
#include <gmock/gmock.h>

#include "app/popups/UIRateGame.h"
#include "data/Player.h"
#include "practice/Game.h"
#include "practice/company/Company.h"
#include "profile/ProfileRequest.h"
#include "shell/StateMachine.h"
#include "social/Messages.h"
#include "social/mail/MailRequest.h"
#include "social/mail/UIFriendsList.h"
#include "social/mail/UIMail.h"
#include "tests/social/TalkWorld.h"

namespace {

// The second player has no screens, only requests, so it can write or look at any moment without
// disturbing what the client shows.
class MailWorld : public TalkWorld {
public:
  MailWorld() : TalkWorld("rivals"), rival(Other("rival")) {}

  // Looked up anew on each call, so the mail screen has to exist by then.
  MessageList& List() { return *UIMail::inst()->VUL; }
  // Hands back the server's whole answer: a test reads the new letter's id from it, or the error
  // if the player has blocked the rival.
  JSONObject RivalWrites(const std::string& text) {
    return rival.Ask("/api/post/sendMessage", {{"userTalkId", std::to_string(Me().id)}, {"msg", text}});
  }
  JSONObject RivalsView() {
    return rival.Ask("/api/post/view", {{"userTalkId", std::to_string(Me().id)}}).GetObject("posts");
  }
  // Goes by way of the communication panel, so the back arrow of the mail has that panel to return
  // to. MailRequest::Open() skips this path.
  MailWorld& OpenMail() {
    Tap("UIMainMenu/communication").Settle().Tap("UICommunicationPanel/mail").Settle();
    return *this;
  }
  // Fits only buttons that ask a yes/no question first. Tests that need something to happen while
  // the question is open, or before the answer arrives, tap the two steps themselves.
  MailWorld& Confirm(const char* button) {
    Tap(button).Settle().Tap("UIDIalogYesNo/yes").Settle().Frames(30, 0.1);
    return *this;
  }

  OtherPlayer rival;
};

TEST(Mail, ALetterInTheListShowsTheWordsOfALinkAlone) {
  EXPECT_EQ(Messages::Preview("See [url=forum=4]the Tavern[/url], [b]now[/b]"), "See the Tavern, [b]now[/b]");
  // A tag that never closes has no words to show, so the text stays as it was written.
  EXPECT_EQ(Messages::Preview("[url="), "[url=");
}

TEST(Mail, IsReadAnsweredOnceAndLeftForTheList) {
  MailWorld world;
  world.RivalWrites("Привет!");
  world.OpenMail();
  // The rival wrote one letter and the count is 2, so one unread conversation was there before.
  // Opening the rival's takes off just one.
  EXPECT_EQ(Player::newMailsCount, 2);
  EXPECT_EQ(world.Text("labelMainText"), "Привет!");
  world.Tap("UIMail/VUL/open").Settle().Run(1);
  EXPECT_EQ(world.Text("labelTitle"), "Isolde");
  EXPECT_EQ(Player::newMailsCount, 1);

  // Only the answer is lost, the letter itself arrives. The rival must count 2, its own greeting
  // and one Hello; a repeat stored as a new letter would make 3.
  world.server.LoseNextAnswer("/api/post/sendMessage");
  world.Type("inputChat", "Hello").Tap("btnChat").RunUntilIdle();
  EXPECT_EQ(world.RivalsView().GetInt("count"), 2);
  // The second tap comes at 8, long before the answer due at 30, and must not add a letter: 2 + 1
  // = 3. The words equal those of the letter before, so telling repeats by their text would
  // wrongly give 2.
  world.server.DelayNext("/api/post/sendMessage", 30);
  world.Type("inputChat", "Hello").Tap("btnChat").Run(8).Tap("btnChat").Run(1);  // and again by hand
  EXPECT_EQ(world.RivalsView().GetInt("count"), 3);
  world.RivalWrites("Still there?");
  // Nobody taps here: the fourth letter has to reach the open conversation by itself.
  world.RunUntil([&] { return world.List().listOfObjects.size() == 4; }, 10);

  world.Back().Settle();
  EXPECT_EQ(world.Text("labelMainText"), "Still there?");
  // The last letter came in while its conversation was open, so it counts as read although the row
  // was never opened again.
  EXPECT_FALSE(world.List().listOfElements.front()->response.ContainsKey("notRead"));
  world.Confirm("readAll");
  EXPECT_EQ(Player::newMailsCount, 0);
  world.Tap("UIMail/back").RunUntilState(GameState::CommunicationPanel);
}

TEST(Mail, ALongConversationIsReadToItsFirstLetterWhileItGrows) {
  MailWorld world;
  int written = 0;
  while (written < 95) world.RivalWrites("letter " + std::to_string(++written));
  MailRequest::OpenTalk(world.rival.id);
  world.Settle().Run(1);
  MessageList& list = world.List();
  // Climbs until the list says there is nothing above. At the upper edge it stops moving but still
  // lets frames pass, so that older letters can load. New ones are written at steps 10, 30, 50 and
  // so on; the limit of 1000 ends the loop if the top is never reached.
  for (int i = 0; i < 1000 && list.topCloseStatus != MessageList::Closed; ++i) {
    if (list.scroll().Part() > 0) list.scroll().MoveBy({0, -80});
    if (i % 20 == 10) world.RivalWrites("letter " + std::to_string(++written));
    world.Frames(1, 0.1);
  }
  ASSERT_GE(list.listOfElements.size(), 95u);
  // Place i must hold letter i + 1, so a letter that is missing, doubled or swapped where two
  // pages meet fails here.
  for (std::size_t i = 0; i < list.listOfElements.size(); ++i)
    ASSERT_EQ(list.listOfElements[i]->response.GetString("text"), "letter " + std::to_string(i + 1));
  world.Tap("downScrollBtn").Settle();
  // The count has grown during the climb, so this also needs the letters written meanwhile.
  EXPECT_EQ(list.GetMaxElementId(), written);
}

TEST(Mail, ManyConversationsArePagedAndTheListIsFoundAsItWasLeft) {
  MailWorld world;
  // Numbered backwards because the newest conversation stands on top: the first player writes
  // "from 69", the last "from 0". Thus the number in the text equals the row's id.
  for (int i = 0; i < 70; ++i)
    world.NewPlayer("beginner")
        .Ask("/api/post/sendMessage",
             {{"userTalkId", std::to_string(world.Me().id)}, {"msg", "from " + std::to_string(69 - i)}});
  world.OpenMail().Run(1);
  MessageList& list = world.List();
  // Moves down for a positive way and up for a negative one until the condition holds. It must
  // return nothing, since a failing ASSERT leaves it with a plain return.
  auto scroll = [&](float way, auto isThere) {
    for (int i = 0; i < 1000 && !isThere(); ++i) {
      if (way < 0 ? list.scroll().Part() > 0 : list.scroll().Part() < 1) list.scroll().MoveBy({0, way});
      world.Frames(1, 0.1);
    }
    ASSERT_TRUE(isThere());
    // From the first loaded row to id 69 there may be no gap, and each row must carry its own
    // text, also after pages were added at either end.
    for (int id = list.listOfElements.front()->id; id < 70; ++id) {
      ASSERT_TRUE(list.Find(id)) << id;
      ASSERT_EQ(list.Find(id)->response.GetString("text"), "from " + std::to_string(id));
    }
  };
  scroll(80, [&] { return list.GetIdOfElement(true) >= 62; });
  int top = list.GetIdOfElement(true);
  // Taps find their target by name, so the wanted row gets one of its own. With 62 on top it is
  // row 64.
  for (const auto& row : list.listOfObjects)
    if (row->GetElement()->id == top + 2) row->object().name = "chosen";
  world.Tap("chosen/open").Settle().Run(1);
  EXPECT_EQ(world.Text("otherPost/message"), "from " + std::to_string(top + 2));
  world.Tap("UIMail/back").Settle().Run(1);
  // Coming back from a conversation must not throw the list to its start.
  EXPECT_EQ(list.GetIdOfElement(true), top);
  scroll(-80, [&] { return list.GetIdOfElement(true) == 0; });
}

TEST(Mail, AnEmptyConversationFillsAndTheComputerAnswers) {
  MailWorld world;
  MailRequest::OpenTalk(world.rival.id);
  world.Settle();
  world.RivalWrites("First!");
  // The list began empty, so there is no earlier letter from which it could ask for newer ones.
  world.RunUntil([&] { return world.List().listOfObjects.size() == 1; }, 6);

  MailRequest::OpenTalk(practice::CompanyOf(world.Practice()).front());
  world.Settle().Type("inputChat", "Hello").Tap("btnChat").Settle();
  world.Practice().Shift(20);
  // Two rows are the player's Hello and the computer's answer to it.
  world.RunUntil([&] { return world.List().listOfObjects.size() == 2; }, 6);
}

TEST(Mail, EachSideDeletesForItselfAndSupportRestores) {
  MailWorld world;
  // The id is kept now because the restoring further down needs it, when the player's own side no
  // longer shows the letter.
  JSONObject sent(world.RivalWrites("Keep this").GetObject("posts").GetObject("poster").GetArray("posts").First());
  world.OpenMail().Tap("UIMail/VUL/open").Settle();
  world.Confirm("deleteTalk");
  EXPECT_NE(world.Text("labelMainUserName"), "Isolde");
  // The rival still sees the letter: deleting clears the conversation for one side only.
  EXPECT_EQ(world.RivalsView().GetInt("count"), 1);

  world.NewPlayer("admin").Ask("/api/moder/restoreMailMessage", {{"messageId", std::to_string(sent.GetInt("id"))}});
  world.RunUntil([&] { return world.Text("labelMainText") == "Keep this"; }, 10);
}

TEST(Mail, FromAProfileToFriendsAndTheBlackList) {
  MailWorld world;
  ProfileRequest::Open(world.rival.id);
  world.Settle().Tap("UIProfile/message").Settle();
  // Just the next request is refused, so the same button succeeds when it is confirmed again
  // below. Until then the friend mark must stay off.
  world.server.RefuseNext("/api/relationship/FRIEND/add", 500);
  world.Confirm("befriend");
  EXPECT_FALSE(PanelOf<UIMail>()->lastPanelData->isFriend);
  // The message about the failure is closed first, to free the screen for the second try.
  world.Tap("UICommonDialog/button_close").Settle();
  world.Confirm("befriend").Confirm("btnBlackList");
  EXPECT_EQ(StateMachine::State(), GameState::Mail);
  JSONObject refused = world.RivalWrites("Let me in");
  EXPECT_TRUE(refused.ContainsKey("error") && refused.ContainsKey("acl"));
  world.Tap("UIMail/back").RunUntilState(GameState::Profile);

  MailRequest::Open();
  world.Settle().Tap("UIMail/friends").Settle();
  EXPECT_EQ(world.Text("namePlayer"), "Isolde");
  world.Tap("buttonBlackList").Settle();
  world.Confirm("deleteButton");
  EXPECT_TRUE(world.IsShown("labelEmptyList"));
  // Taking the rival off the list on this screen must reach the server too, which now accepts its
  // letters again.
  EXPECT_FALSE(world.RivalWrites("Thanks").ContainsKey("error"));
}

TEST(Mail, ItsArrowLeadsOnWhenWhatItWasOpenedFromWasOpenedAgain) {
  MailWorld world;
  world.RivalWrites("Hello");
  // The way is rating, profile, mail, profile, then back to the mail. Its arrow must now lead to
  // the rating; returning to the profile would send the player round in a circle.
  world.GoTo(GameState::Rating);
  ProfileRequest::Open(world.rival.id);
  world.Settle().Tap("UIProfile/message").Settle();
  world.Confirm("befriend").Tap("UIMail/VUL/avatar").Settle();
  world.Tap("UIProfile/return").Settle().Tap("UIMail/back").Settle();
  EXPECT_EQ(StateMachine::State(), GameState::Rating);

  world.GoTo(GameState::MainMenu);
  // Here the mail is opened a second time from a profile that was itself reached through the mail.
  // Going back passes the profile and the friends list and ends at the communication panel, not at
  // the mail again.
  world.OpenMail().Tap("UIMail/friends").Settle().Tap("UIFriendsList/VUL/profile").Settle();
  world.Tap("UIProfile/message").Settle().Tap("UIMail/back").Settle();
  world.Tap("UIProfile/return").Settle().Tap("UIFriendsList/back").Settle();
  EXPECT_EQ(StateMachine::State(), GameState::CommunicationPanel);
}

TEST(Mail, NobodyIsShownAsBlockedWhenTheServerNeverHeardOfIt) {
  MailWorld world;
  ProfileRequest::Open(world.rival.id);
  world.Settle().Tap("UIProfile/message").Settle();
  // Applies to every request, so repeated tries to block are lost as well, while other requests
  // are merely slow.
  world.server.trouble = [](const auto& question) {
    return TestServer::Trouble{.isRequestLost = question.path == "/api/relationship/BLACKLISTED/add", .delay = 0.4};
  };
  world.Confirm("btnBlackList");
  world.RunUntil([] { return UICommonDialog::instance()->Request().text == Loc::Get("invalid_id"); });
  world.Run(1);
  EXPECT_FALSE(PanelOf<UIMail>()->lastPanelData->isBlackList);
}

TEST(Mail, WhoIsBlockedWhileAnotherChangeIsOnItsWayIsBlocked) {
  MailWorld world;
  ProfileRequest::Open(world.rival.id);
  world.Settle().Tap("UIProfile/message").Settle();
  world.server.delay = 3.5;  // so the queue waits for longer than the news of the first change shows
  // The block is confirmed 2.4 + 0.5 = 2.9 after the friendship, within the delay of 3.5, so the
  // first change is still unanswered when the second is made.
  world.Run(15).Tap("befriend").Run(0.5).Tap("UIDIalogYesNo/yes").Run(2.4);
  world.Tap("btnBlackList").Run(0.5).Tap("UIDIalogYesNo/yes").Run(8);
  EXPECT_TRUE(world.RivalWrites("Let me in").ContainsKey("error"));
}

TEST(Mail, OfQuickChangesToTheBlackListTheLastCounts) {
  MailWorld world;
  world.server.delay = 1;
  FriendsListRequest::Add(FriendsListRequest::BLACKLISTED, world.rival.id);
  world.Run(0.2);
  // Both changes are made while the first still waits for its answer. The order must survive: if
  // the removal were carried out last, the rival could write.
  FriendsListRequest::Remove(FriendsListRequest::BLACKLISTED, world.rival.id, FriendsListRequest::ChangeList);
  FriendsListRequest::Add(FriendsListRequest::BLACKLISTED, world.rival.id);
  world.Run(6);
  EXPECT_TRUE(world.RivalWrites("Let me in").ContainsKey("error"));
}

TEST(Mail, WhoAgreesToUnblockSomebodyDoesNotBlockThem) {
  MailWorld world;
  // The same account with the same token, but past the client: it changes the lists on the server
  // without the screens having done it.
  OtherPlayer me{world.server, world.Me().id, world.Me().token};
  const practice::Fields rival{{"userId", std::to_string(world.rival.id)}};
  me.Ask("/api/relationship/BLACKLISTED/add", rival);
  MailRequest::OpenTalk(world.rival.id);
  world.Settle().Tap("btnBlackList").Run(0.5);
  me.Ask("/api/relationship/BLACKLISTED/remove", rival);
  world.RunUntil([] { return !UIMail::inst()->lastPanelData->isBlackList; });  // told while the question shows
  // The question was about unblocking, and the yes must still mean that. Simply reversing the
  // present state would block the rival, who is free by now.
  world.Tap("UIDIalogYesNo/yes").Settle();
  EXPECT_FALSE(world.RivalWrites("Thanks").ContainsKey("error"));
}

TEST(Mail, ARemovedFriendDoesNotComeBackWithALateAnswer) {
  MailWorld world;
  OtherPlayer me{world.server, world.Me().id, world.Me().token};
  me.Ask("/api/relationship/FRIEND/add", {{"userId", std::to_string(world.rival.id)}});
  FriendsListRequest::Open(FriendsListRequest::FRIEND);
  world.Settle().server.DelayNext("/api/relationship/FRIEND/remove", 4);
  // Asks the server for the friends instead of naming the rival alone, because the list has to end
  // up empty. With several friends, the second removal is made at 2.5, before the first answer is
  // due at 4.
  for (const JSONValue& record : me.Ask("/api/relationship/FRIEND").GetArray("relationship")) {
    std::int64_t id = JSONObject(record).GetObject("user").GetLong("id");
    FriendsListRequest::Remove(FriendsListRequest::FRIEND, id, FriendsListRequest::Main);
    world.Run(2.5);
  }
  world.Run(3);
  EXPECT_TRUE(world.IsShown("labelEmptyList"));
}

TEST(Mail, TheFriendsScreenShowsTheTabThatWasTappedLast) {
  MailWorld world;
  world.OpenMail().Tap("UIMail/friends").Settle();
  world.server.DelayNext("/api/relationship/BLACKLISTED", 1);
  // The friends tab is tapped at 0.3, the answer for the black list is due at 1. When it comes it
  // must not switch the tab back.
  world.Tap("buttonBlackList").Run(0.3).Tap("buttonFriendList").Run(3);
  EXPECT_EQ(PanelOf<UIFriendsList>()->typeList, FriendsListRequest::FRIEND);
}

TEST(Mail, ADeletedConversationIsLeftAlsoAfterAnotherQuestion) {
  MailWorld world;
  world.RivalWrites("Hello");
  world.OpenMail().Tap("UIMail/VUL/open").Settle();
  world.server.DelayNext("/api/post/remove", 3);
  // The second question is closed 0.8 + 0.7 = 1.5 after the deletion was confirmed, and the answer
  // takes 3. So the deletion has to finish although another dialog has come and gone since.
  world.Tap("deleteTalk").Run(0.7).Tap("UIDIalogYesNo/yes").Run(0.8);
  world.Tap("btnBlackList").Run(0.7).Tap("UIDIalogYesNo/no").Run(4);
  EXPECT_TRUE(UIMail::inst()->IsWith(-1));
}

TEST(Mail, ALateAnswerToOneLetterLeavesTheNextToAnotherPlayer) {
  for (bool isRefused : {false, true}) {
    MailWorld world;
    world.RivalWrites("Hello");
    world.OpenMail().Tap("UIMail/VUL/open").Settle();
    // Blocks the player only after the conversation was opened, so that the letter is still sent
    // and then refused.
    if (isRefused) world.rival.Ask("/api/relationship/BLACKLISTED/add", {{"userId", std::to_string(world.Me().id)}});
    world.server.DelayNext("/api/post/sendMessage", 12);
    world.Type("inputChat", "Hello").Tap("btnChat").Run(0.3).Tap("UIMail/back").Run(2);
    for (const auto& row : world.List().listOfObjects)
      if (row->GetElement()->id == 1) row->object().name = "next";
    world.Tap("next/open").Run(1).Type("inputChat", "Hello");
    std::string other = world.Text("labelTitle");
    ASSERT_NE(other, "Isolde");
    // About 3.3 of the 12 have passed by now, so 14 more surely cover the late answer. Neither its
    // success nor its refusal may touch the conversation open now.
    EXPECT_FALSE(world.HappensWithin(14, [&] { return world.IsShown("bubble_text"); })) << "a refusal by the first";
    EXPECT_EQ(world.RivalsView().GetInt("count"), isRefused ? 1 : 2);
    EXPECT_EQ(world.Text("labelTitle"), other);
    // The same word is typed in both conversations, so clearing the field because its text matches
    // the sent letter would show here.
    EXPECT_EQ(world.Text("inputChat"), "Hello") << "not sent yet";
  }
}

TEST(Mail, ABegunLetterWaitsForItsAddresseeUntilItIsSent) {
  MailWorld world;
  auto openTalk = [&](std::int64_t id) {
    MailRequest::OpenTalk(id);
    world.Settle();
    return world.Text("inputChat");
  };
  openTalk(world.rival.id);
  world.Type("inputChat", "Dear Isolde").Back().Settle();
  EXPECT_EQ(openTalk(world.NewPlayer().id), "");
  EXPECT_EQ(openTalk(world.rival.id), "Dear Isolde");

  world.server.DelayNext("/api/post/sendMessage", 3);
  world.Tap("btnChat").Run(0.3);
  // Leaves the conversation before the answer comes. The kept text must still be dropped once the
  // letter is accepted, or it would be offered again.
  MailRequest::Open();
  world.Run(5);
  EXPECT_EQ(openTalk(world.rival.id), "");
}

TEST(Mail, ALateRemovalOfAFriendLeavesTheBlackListOpen) {
  MailWorld world;
  OtherPlayer me{world.server, world.Me().id, world.Me().token};
  me.Ask("/api/relationship/FRIEND/add", {{"userId", std::to_string(world.rival.id)}});
  FriendsListRequest::Open(FriendsListRequest::FRIEND);
  world.Settle().server.DelayNext("/api/relationship/FRIEND/remove", 4);
  // The removal is confirmed on the friends tab and answered only after the tab has changed;
  // refreshing the friends then must not bring their tab back.
  world.Tap("deleteButton").Run(0.5).Tap("UIDIalogYesNo/yes").Run(0.5).Back().Run(0.5);
  world.Tap("buttonBlackList").Run(6);
  EXPECT_EQ(PanelOf<UIFriendsList>()->typeList, FriendsListRequest::BLACKLISTED);
}

TEST(Mail, ALetterThatIsRefusedKeepsItsTextAndSaysWhy) {
  MailWorld world;
  MailRequest::OpenTalk(world.rival.id);
  world.Settle().Type("inputChat", "Hello");
  world.rival.Ask("/api/relationship/BLACKLISTED/add", {{"userId", std::to_string(world.Me().id)}});
  world.Tap("btnChat").Run(0.5);
  EXPECT_EQ(world.Text("bubble_text"), "Этот игрок не принимает ваших писем");
  EXPECT_EQ(world.Text("inputChat"), "Hello");
}

TEST(Mail, ASquadInALetterReadsAsAWordAndIsDeletedAsOne) {
  MailWorld world;
  MailRequest::OpenTalk(world.rival.id);
  world.Settle().Type("inputChat", "Look:").Tap("btnShareDeck").Run(0.5);
  TextInput& input = *world.Find("inputChat")->Get<TextInput>();
  // The field shows a word where its text holds the card markup; Text() further down returns the
  // markup itself.
  EXPECT_EQ(input.label().Text().find("card="), std::string::npos) << input.label().Text();
  input.Select(true);
  // One key press steps over the whole squad, so "here " lands before its markup, and one press to
  // the right puts the "!" behind it.
  input.PressKey("left");
  input.Type("here ");
  input.PressKey("right");
  input.Type("!");
  EXPECT_TRUE(input.Text().starts_with("Look:here [br][center][card=")) << input.Text();
  EXPECT_TRUE(input.Text().ends_with("[/center]!")) << input.Text();
  input.PressKey("backspace");
  // The first backspace takes the "!", the second the whole squad. Removing single characters
  // would leave broken markup in the letter.
  input.PressKey("backspace");
  EXPECT_EQ(input.Text(), "Look:here ");
}

TEST(Mail, AReviewIsConfirmedOnlyWhenItArrived) {
  MailWorld world;
  // Only the first of the two reviews is refused. It must bring up no thanks, and the rival's
  // count of 1 is the second review alone.
  world.server.RefuseNext("/api/post/sendMessage", 403);
  for (bool arrives : {false, true}) {
    UIRateGameReview::sendByMail(static_cast<int>(world.rival.id), "2 RU - too few dragons");
    world.Run(1);
    EXPECT_EQ(world.IsShown("UICommonDialog/text"), arrives);
  }
  EXPECT_EQ(world.RivalsView().GetInt("count"), 1);
}

}  // namespace
