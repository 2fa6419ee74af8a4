/*
 * Tests the general and the clan chat, with their duels, drafts and moderation, by playing a
 * client against a practice server. A test changes the server's side directly through Practice()
 * or as another player through Ask, and the client learns of it by a poll, by opening the chat or
 * by an answer to its own request. Much of what is checked lies in that gap, so delays and running
 * times are chosen to put a tap before or after a certain answer. Changing one of these numbers
 * can make a test check something else.
 */
#include <gmock/gmock.h>

#include "clan/requests/ClanRequest.h"
#include "data/Player.h"
#include "engine/system/Window.h"
#include "fight/lobby/duel/UIFriendlyFight.h"
#include "fight/screen/table/UIFight.h"
#include "net/Queue.h"
#include "platform/Device.h"
#include "practice/arena/Duels.h"
#include "practice/clan/Clan.h"
#include "practice/fight/Fights.h"
#include "practice/social/Chat.h"
#include "practice/staff/Sanctions.h"
#include "shell/StateMachine.h"
#include "social/chat/ChatElement.h"
#include "social/chat/ChatRequestV2.h"
#include "social/chat/UIChat.h"
#include "social/chat/UIChatV2.h"
#include "tests/social/TalkWorld.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"

using testing::HasSubstr;

namespace {

// Adds the steps that chat tests share. The list is taken from UIChatV2::inst() on each call, so
// no helper holds on to one from an earlier opening.
class ChatWorld : public TalkWorld {
public:
  using TalkWorld::TalkWorld;

  MessageList& List() { return *UIChatV2::inst()->VUL; }
  ChatWorld& OpenChat(bool inClan = false) {
    ChatRequestV2::Open(inClan);
    RunUntilState(GameState::Chat);
    Run(1);
    return *this;
  }
  /// Until the chat has asked for news and shown them.
  void Poll() {
    // Notes how often the chat was asked for and steps until that number changes, for at most 200
    // frames of 0.1, or 20 in all. The 25 frames after it leave 2.5 for the answer and the new
    // rows. Without a question the loop just ends, so the failure shows in the caller's next
    // check.
    int asked = server.TimesAsked("/api/chat");
    for (int i = 0; i < 200 && server.TimesAsked("/api/chat") == asked; ++i) Frames(1, 0.1);
    Frames(25, 0.1);
  }
  /// The path of something in the newest row.
  std::string Newest(const std::string& name) {
    // The row is renamed after its element's id, so element 12 gives message12/btnAnswer. The list
    // must not be empty, and once newer messages have come the path has to be asked for again.
    Object& row = List().listOfObjects.back()->object();
    row.name = "message" + std::to_string(List().listOfObjects.back()->GetElement()->id);
    return row.name + "/" + name;
  }
  std::vector<std::string> Texts() {
    std::vector<std::string> texts;
    for (const auto& element : List().listOfElements) texts.push_back(element->response.GetString("msg"));
    return texts;
  }
  // Writes straight into the practice server's records, past the chat's own request, and stamps
  // the line with the server's clock.
  void Say(std::int64_t author, std::string text) {
    Practice().Add(practice::ChatLine{.authorId = author, .text = std::move(text), .writtenAt = Practice().Time()});
  }
  /// A moderator deletes what has just been written, and the server refuses.
  void DeleteInVain(int error) {
    Say(Other("offender").id, "rude words");
    OpenChat();
    server.RefuseNext("/api/chat/removeMessage", error);
    Tap(Newest("ground")).Settle().Tap("buttonRed").Settle().Tap("UIDIalogYesNo/yes").Run(1);
  }
  practice::Referee& LastFight() {
    // The records are ordered by id, so the last key is the newest fight. There must be one, since
    // rbegin of an empty container can't be dereferenced.
    return *Practice().Find<practice::Referee>(Practice().All<practice::Referee>().rbegin()->first);
  }
  void EndLastFight() { LastFight().PlayOut(); }
  /// Through the rest of a fight and its result.
  void TapUntilChat() {
    // Each round taps the middle of the screen and lets 1 of time pass, which carries a fight or
    // replay through its result. The limit of 400 rounds keeps a stuck state from hanging the run.
    // A failed ASSERT leaves only this method, and the calling test goes on.
    for (int taps = 0; taps < 400 && StateMachine::State() != GameState::Chat; ++taps)
      PressAt(Window::PixelSize() * 0.5f).Release().Frames(10, 0.1);
    ASSERT_EQ(StateMachine::State(), GameState::Chat);
    Settle().Run(1);
  }
};

int ChatBadge(const OtherPlayer& player, const char* name = "unreadChat") {
  return player.Ask("/api/main").GetObject("user").GetObject("highlight").GetInt(name);
}

TEST(Chat, APostWithALostAnswerAppearsOnceAndRaisesTheBadgeOfOthers) {
  ChatWorld world("rivals");
  EXPECT_EQ(Player::newChatCount, 4);
  world.Tap("UIMainMenu/communication").Settle().Tap("UICommunicationPanel/chat").Settle();
  EXPECT_EQ(Player::newChatCount, 0);
  world.Type("inpText", "Я").Tap("wgtOnSubmit").Run(0.5);
  EXPECT_EQ(world.server.TimesAsked("/api/chat/message"), 0);
  world.Tap("Bubble/bubble_sprite").Run(0.2);

  world.Tap(world.Newest("btnAnswer")).Type("inpText", "привет & hello");
  std::string text = world.Text("inpText");
  std::int64_t answered = world.List().listOfElements.back()->response.GetLong("userId");
  // The client can't know whether the post arrived. However it finds out, the text may stand in
  // the list once and raise the rival's badge by one.
  world.server.LoseNextAnswer("/api/chat/message");
  world.Tap("wgtOnSubmit").RunUntilIdle();
  world.Poll();
  EXPECT_EQ(world.server.LastAsked("/api/chat/message").Long("answerId"), answered);
  EXPECT_EQ(std::ranges::count(world.Texts(), text), 1);
  EXPECT_EQ(world.Text(world.Newest("message")), text);
  EXPECT_EQ(UIChatV2::inst()->inpText->Text(), "");
  EXPECT_EQ(ChatBadge(world.Other("rival")), 1);
  world.Tap("returnButton").RunUntilState(GameState::CommunicationPanel);
}

TEST(Chat, AnImpatientSecondTapPostsNothing) {
  ChatWorld world;
  world.OpenChat();
  int posts = 0;
  // The second tap comes at 0.4 of 0.8 and at 8 of 30, both before the answer. In the second case
  // only 8 + 3 = 11 passes, so the message has to appear without waiting for the delayed answer,
  // and still add just one to the count.
  for (auto [delay, patience] : {std::pair(0.8, 0.4), {30, 8}}) {
    world.server.DelayNext("/api/chat/message", delay);
    world.Type("inpText", "+1").Tap("wgtOnSubmit").Run(patience).Tap("wgtOnSubmit").Run(3);
    EXPECT_EQ(std::ranges::count(world.Texts(), "+1"), ++posts) << delay;
  }
  world.Type("inpText", "+1").Tap("wgtOnSubmit").Run(0.6).Tap("wgtOnSubmit").Run(0.5);
  EXPECT_EQ(std::ranges::count(world.Texts(), "+1"), ++posts);
  EXPECT_FALSE(world.IsShown("Bubble/bubble_sprite")) << "the message has gone: nothing is missing";
  world.server.DelayNext("/api/chat/message", 1.7);
  world.Type("inpText", "+1").Tap("wgtOnSubmit").Run(1.3);
  // The tap comes at 1.3 and the answer at 1.7, while the queued AwaitAnswer holds up what the tap
  // wants to send. Looking for a repeat at the tap alone wouldn't do: it has to be recognised when
  // the request's turn comes.
  Queue("busy", [] { ActionManager::AwaitAnswer(); });
  world.Tap("wgtOnSubmit").Run(5);
  EXPECT_EQ(std::ranges::count(world.Texts(), "+1"), ++posts) << "tapped before the answer, and sent after it";
}

TEST(Chat, ASquadIsCopiedAndItsCardsOpen) {
  ChatWorld world("rivals");
  world.Say(world.Other("rival").id, "Mine[br][center][card=10,9][card=11,9][br][card=5,9][card=4,9][/center]");
  world.OpenChat().Tap(world.Newest("copySquad")).Settle();
  world.Tap("UICopySquad/squadSlot2").Tap("UICopySquad/change").Settle();
  EXPECT_THAT(world.Me().SquadById(2).cards, testing::ElementsAre(10, 11, 5, 4));

  world.Run(6);
  // The area is in units of the root, measured from the middle of the screen, while PressAt wants
  // pixels from its corner. With 2 pixels to a unit, a point 60 left of the middle lies at
  // screen.x / 2 - 120. The point is 60 above the text's bottom edge, where the cards stand.
  Area text = world.Find(world.Newest("bbMessage"))->widget()->AreaIn(world.Root());
  Vec2 card{text.Middle().x - 60, text.bottom + 60}, screen = Window::PixelSize();
  float pixels = screen.y / UIRoot::First()->ActiveHeight();
  world.PressAt({screen.x / 2 + card.x * pixels, screen.y / 2 + card.y * pixels}).Release();
  world.RunUntilShown("UIBigCardInfo", 3);
  world.Settle().Back().Settle();
  EXPECT_EQ(StateMachine::State(), GameState::Chat);

  world.Say(world.Other("rival").id, "And[br][center][card=13][card=11][br][card=5][card=4][/center]");
  world.Poll();
  world.Tap(world.Newest("copySquad")).Run(0.5);
  EXPECT_EQ(world.Text("bubble_text"), "У вас не хватает карт");
}

TEST(Chat, PagesBackAndForthWhileNewMessagesArrive) {
  ChatWorld world("rivals");
  OtherPlayer rival = world.Other("rival");
  rival.Ask("/api/fight/addChatFight");  // reads of newer messages begin here, pages before the end
  world.NewPlayer().Ask("/api/fight/joinChatFight",
                        {{"msgId", std::to_string(world.Practice().All<practice::Duel>().at(1).messageId)}});
  world.EndLastFight();
  int said = 0;
  auto say = [&](int count) {
    while (count--) world.Say(rival.id, "line " + std::to_string(++said));
  };
  say(200);
  world.OpenChat();
  MessageList& list = world.List();
  // Negative ways go up to older messages. Part() runs from 0 at the top to 1 at the bottom, and
  // at either end the step becomes 0, so the loop only waits for the next page. On every 50th step
  // a new line is said, so that messages arrive along the whole way.
  auto scroll = [&](float way, auto isThere) {
    for (int i = 0; i < 3000 && !isThere(); ++i) {
      list.scroll().MoveBy({0, (way < 0 ? list.scroll().Part() > 0 : list.scroll().Part() < 1) ? way : 0});
      Ref<VandrelUnlimitedListElement> row = list.GetEdgeElement(true);
      if (i % 50 == 0) say(1);
      // Taken after the move and before the frame, so only what the frame does can shift the row.
      // A page put in above would push it down unless the list makes up for the added height. The
      // check is left out near both ends.
      float place = row->GetMainWidget().AreaIn(world.Root()).top;
      world.Frames(1, 0.1);
      if (way < 0 && list.scroll().Part() > 0.05f && list.scroll().Part() < 0.9f)
        ASSERT_NEAR(row->GetMainWidget().AreaIn(world.Root()).top, place, 1) << "the list jumped";
    }
  };
  scroll(-80, [&] { return list.topCloseStatus == MessageList::Closed; });
  say(90);
  scroll(80, [&] { return world.Texts().back() == "line " + std::to_string(said) && list.isJumpToNewElement(); });
  ASSERT_EQ(world.Texts().back(), "line " + std::to_string(said));
  // Ids that grow by exactly 1 rule out a gap, a repeat and a wrong order in one check.
  for (std::size_t i = 1; i < list.listOfElements.size(); ++i)
    ASSERT_EQ(list.listOfElements[i]->id, list.listOfElements[i - 1]->id + 1);
}

TEST(Chat, AChallengeIsTakenWatchedAndEndsAsWon) {
  ChatWorld world("rivals");
  OtherPlayer rival = world.Other("rival"), third = world.NewPlayer();
  std::string message = std::to_string(rival.Ask("/api/fight/addChatFight", {{"startType", "1"}}).GetInt("msgId"));
  world.OpenChat();
  EXPECT_EQ(world.Text("turnLabelOther"), "Ваш ход второй");
  // The third player joins without the client having polled, so its accept button is out of date.
  // The refusal has to tell the player and take the button away.
  third.Ask("/api/fight/joinChatFight", {{"msgId", message}});
  world.Tap("UIChatV2/accept").Run(0.5);
  EXPECT_EQ(world.Text("UICommonDialog/text"), "Дуэль уже запущена");
  EXPECT_FALSE(world.IsShown("UIChatV2/accept"));
  world.Back();
  world.Poll();
  EXPECT_THAT(world.Text(world.Newest("title")), HasSubstr("Идёт бой"));

  world.Tap("watch").RunUntilState(GameState::FightPvP);
  world.RunUntil([&] { return world.IsShown("viewCountLabel") && world.Text("viewCountLabel") == "1"; }, 10);
  practice::Referee& fight = world.LastFight();
  auto step = [&] { return fight.Engine(fight.First()).getGameRound()->getCountStep(); };
  fight.MoveFor(fight.First(), step(), true);
  ASSERT_GT(step(), 0);
  world.RunUntil([&] { return PanelOf<UIFight>()->CountStep() == step(); }, 20);

  world.Say(rival.id, "a message below the card");
  fight.GiveUp(fight.First());
  world.TapUntilChat();
  EXPECT_EQ(world.Texts().back(), "a message below the card");
  EXPECT_EQ(world.Text("processObject/title"), "Результаты дуэли");
  EXPECT_TRUE(world.IsShown("winnerDecors2"));
  world.Run(1).Tap("infoButton").RunUntilState(GameState::DuelInfo);
  world.Settle().Back().RunUntilState(GameState::Chat);
  // The answer comes at 0.8, but the chat is closed at 0.35. An answer to a wish that no longer
  // holds must not pull the player out of the menu. The same tap works again once the chat is
  // reopened.
  world.server.DelayNext("/api/fight/getDuelView", 0.8);
  world.Settle().Tap("watch").Run(0.35);
  world.Tap("UIChatV2/closeButton").Run(2);
  EXPECT_EQ(StateMachine::State(), GameState::MainMenu) << "who has left the chat no longer wants to watch";
  world.OpenChat().Settle().Tap("watch").RunUntilState(GameState::FightPvP);
}

TEST(Chat, AChallengeThatComesMovesNothingUnderTheFinger) {
  ChatWorld world("rivals");
  world.OpenChat();
  Ref<Object> held = world.List().listOfObjects.back()->object();
  Vec2 place = held->WorldPosition();
  // The finger stays down across the poll. Room for the challenge may be made only after the
  // release, or the row would slide away under the touch.
  world.PressAt(Window::SceneToPixel(place));
  world.Other("rival").Ask("/api/fight/addChatFight", {{"startType", "1"}});
  world.Poll();
  EXPECT_NEAR(held->WorldPosition().y, place.y, 1);
  world.Release().Frames(30, 0.1);
  EXPECT_TRUE(world.IsShown("UIChatV2/accept"));
}

TEST(Chat, WhoComesBackDoesNotWaitForTheNextPoll) {
  ChatWorld world("rivals");
  world.OpenChat().Tap("UIChatV2/closeButton").Settle();
  world.Say(world.Other("rival").id, "said meanwhile");
  StateMachine::SetState(GameState::Chat);  // as the result of a duel does
  world.Run(0.5);
  EXPECT_EQ(world.Texts().back(), "said meanwhile");
}

TEST(Chat, ADuelLeadsBackToItsChatAndIsReplayedWithItsEmotes) {
  ChatWorld world("clan-recruit");
  OtherPlayer mate = world.NewPlayer();
  practice::Admit(*practice::ClanOf(world.Me()), *world.Practice().PlayerById(mate.id));
  mate.Ask("/api/fight/addChatFight", {{"clanId", std::to_string(Player::clanUser.clan_id)}, {"startType", "1"}});
  auto tapUntilChat = [&] {
    world.TapUntilChat();
    EXPECT_EQ(world.Text("usualHeader/title"), "Чат клана");
  };
  world.OpenChat(true).Tap("UIChatV2/accept").RunUntilState(GameState::FightPvP);
  practice::Referee& fight = *practice::FightOf(world.Me());
  // The emote is sent before the duel ends, so it becomes part of the recorded fight and must show
  // again in the replay. The check there accepts it on either side.
  mate.Ask("/api/pvp/sendEmotion", {{"emoteId", "9"}});
  fight.MoveFor(fight.First(), fight.Engine(fight.First()).getGameRound()->getCountStep(), true);
  fight.GiveUp(fight.First());
  tapUntilChat();
  EXPECT_TRUE(world.IsShown("winnerDecors2"));
  for (const char* path : {"/api/fight/getDuelView", "/api/fight/getDuelInfo"})
    EXPECT_TRUE(world.NewPlayer().Ask(path, {{"fightId", "1"}}).ContainsKey("error")) << "an outsider got " << path;

  world.Tap("watch").RunUntilState(GameState::FightPvP);
  world.RunUntil([&] { return world.IsShown("UIFight/my_smile") || world.IsShown("UIFight/enemy_smile"); }, 20);
  tapUntilChat();

  world.Tap("watch").RunUntilState(GameState::FightPvP);
  // The kick falls into the replay, when the chat isn't on screen. The next chat answer is 1.7
  // late, so the taps run on until the main menu and not, as in TapUntilChat, until the chat.
  practice::Dismiss(world.Me());
  world.server.DelayNext("/api/chat", 1.7);
  for (int taps = 0; taps < 400 && StateMachine::State() != GameState::MainMenu; ++taps)
    world.PressAt(Window::PixelSize() * 0.5f).Release().Frames(10, 0.1);
  EXPECT_EQ(StateMachine::State(), GameState::MainMenu) << "removed while the replay ran";
  EXPECT_EQ(world.Run(3).Text("UICommonDialog/text"), "Вас исключили из клана");
}

TEST(Chat, AnOwnChallengeKeepsThePlayerUntilItIsWithdrawnOrTaken) {
  ChatWorld world;
  world.OpenChat().Tap("friendlyFightToggle").Settle();
  EXPECT_EQ(world.server.LastAsked("/api/chat").Text("duels"), "False");
  auto challenge = [&] { world.Tap("friendlyFightButtonGo").Settle().Tap("UIFriendlyFight/submit").Settle().Run(1); };
  challenge();
  // A refused removal changes nothing on the server, so the button and WaitingProcess must stay
  // too. Closing the chat and confirming then takes the challenge back, and the player stays in
  // the chat.
  world.server.RefuseNext("/api/fight/removeChatFight", 403);
  world.Tap("withdraw").Settle();
  EXPECT_TRUE(world.IsShown("withdraw") && UIFriendlyFight::WaitingProcess()) << "it still stands";
  world.Tap("UIChatV2/closeButton").Settle().Tap("UICommonDialog/button_1").Settle();
  EXPECT_EQ(StateMachine::State(), GameState::Chat);
  EXPECT_FALSE(UIFriendlyFight::WaitingProcess());
  EXPECT_FALSE(world.List().listOfElements.back()->response.ContainsKey("fight"));

  challenge();
  world.Practice().Shift(30);  // one of the computer's players takes it
  world.RunUntilState(GameState::FightPvP);
  world.Back().Run(0.5);
  EXPECT_EQ(StateMachine::State(), GameState::FightPvP) << "the chat was still there to be left";
}

TEST(Chat, WhoWithdrawsAChallengeThatHasJustBeenTakenIsToldSo) {
  ChatWorld world("rivals");
  world.OpenChat().Tap("friendlyFightButtonGo").Settle().Tap("UIFriendlyFight/submit").Settle().Run(1);
  std::string posted = std::to_string(world.Practice().All<practice::Duel>().rbegin()->second.messageId);
  // Joined behind the client's back: withdraw is still shown, and the tap comes too late. Besides
  // being told, the player has to be led into the fight that has begun.
  world.Other("rival").Ask("/api/fight/joinChatFight", {{"msgId", posted}});
  world.Tap("withdraw").Run(0.5);
  EXPECT_EQ(world.Text("UICommonDialog/text"), "Дуэль уже запущена");
  world.RunUntilState(GameState::FightPvP);
}

TEST(Chat, WhoTakesAChallengeHasNoneOfTheirOwnAnyMore) {
  ChatWorld world("rivals");
  world.OpenChat().Tap("friendlyFightButtonGo").Settle().Tap("UIFriendlyFight/submit").Settle().Run(1);
  world.Other("rival").Ask("/api/fight/addChatFight");
  world.Poll();
  ASSERT_TRUE(world.IsShown("withdraw"));
  world.Tap("UIChatV2/accept").RunUntilState(GameState::FightPvP);
  world.EndLastFight();
  world.TapUntilChat();
  EXPECT_FALSE(world.IsShown("withdraw"));
}

TEST(Chat, WhoAwaitsADuelOfTheirOwnWatchesNoOther) {
  ChatWorld world("rivals");
  std::string posted = std::to_string(world.Other("rival").Ask("/api/fight/addChatFight").GetInt("msgId"));
  world.NewPlayer().Ask("/api/fight/joinChatFight", {{"msgId", posted}});
  world.OpenChat().Tap("friendlyFightButtonGo").Settle().Tap("UIFriendlyFight/submit").Settle().Run(1);
  world.Tap("watch").Run(2);
  EXPECT_EQ(world.Text("UICommonDialog/text"), "Отменить дуэль?");
  EXPECT_EQ(StateMachine::State(), GameState::Chat) << "the own duel would begin unseen";

  world.Tap("UICommonDialog/button_1").Settle().Tap("friendlyFightButtonGo").Settle();
  // Each answer now takes 1, and the tap on watch comes at 0.8. The challenge isn't confirmed yet
  // but may already stand on the server, so it has to block watching just like a confirmed one.
  world.server.delay = 1;
  world.Tap("UIFriendlyFight/submit").Run(0.8).Tap("watch").Run(4);
  EXPECT_EQ(StateMachine::State(), GameState::Chat) << "it was still being posted";
}

TEST(Chat, AChallengeCanBeWithdrawnBeforeItShows) {
  ChatWorld world;
  world.OpenChat().Tap("friendlyFightButtonGo").Settle();
  world.server.delay = 1;
  // The post is answered after 1 and the list after 3, so for a while the challenge exists without
  // a row. The cancel button has to work in that time and leave neither a duel on the server nor a
  // dialog.
  world.server.DelayNext("/api/chat", 3);
  world.Tap("UIFriendlyFight/submit").RunUntilShown("friendlyFightButtonCancel");
  world.Tap("friendlyFightButtonCancel").Run(4);
  EXPECT_TRUE(world.Practice().All<practice::Duel>().empty());
  EXPECT_FALSE(UICommonDialog::instance()->IsShown());
}

TEST(Chat, TheComputersPlayersChallengeAndFightEachOther) {
  GameWorld world("veteran", {.start = false});
  OtherPlayer reader = world.Other("hero");
  auto newestDuel = [&] {
    JSONArray page = reader.Ask("/api/chat", {{"limit", "1"}, {"duels", "True"}}).GetArray("chat");
    return JSONObject(page.First()).GetObject("fight").GetInt("status");
  };
  EXPECT_EQ(newestDuel(), 0);
  // The status goes from 0 through 1 and 2 to 3 as the clock runs on. Two jumps of 60 bring the
  // first two changes; the last one is waited for in steps of 4, up to 140 * 4 = 560.
  for (int status : {1, 2}) {
    world.Practice().Shift(60);
    EXPECT_EQ(newestDuel(), status);
  }
  for (int reads = 0; reads < 140 && newestDuel() == 2; ++reads) world.Frames(1, 4);
  EXPECT_EQ(newestDuel(), 3);
}

TEST(Chat, TheFirstLineOfAnEmptyOneIsShown) {
  ChatWorld world("clan-recruit");
  for (const auto& [id, line] : world.Practice().All<practice::ChatLine>())
    world.Practice().Find<practice::ChatLine>(id)->isDeleted = true;
  world.OpenChat(true).Type("inpText", "Anybody here?").Tap("wgtOnSubmit").Settle();
  EXPECT_EQ(world.Texts(), std::vector<std::string>{"Anybody here?"});
}

TEST(Chat, TheClansIsForMembersAndIsLostOnAKick) {
  ChatWorld world("clan-recruit");
  std::string clan = std::to_string(Player::clanUser.clan_id);
  OtherPlayer outsider = world.NewPlayer();
  for (const char* path : {"/api/chat", "/api/chat/message", "/api/fight/addChatFight"})
    EXPECT_EQ(outsider.Ask(path, {{"clanId", clan}, {"msg", "let me in"}}).GetInt("error"), 435) << path;

  // As after a duel: the way didn't lead through the clan's valley.
  world.OpenChat(true).Type("inpText", "our secret").Tap("wgtOnSubmit").Settle();
  EXPECT_EQ(world.Text("usualHeader/title"), "Чат клана");
  EXPECT_EQ(world.Texts().back(), "our secret");
  EXPECT_THAT(outsider.Ask("/api/chat", {{"limit", "30"}}).ToString(), testing::Not(HasSubstr("our secret")));
  // The two chats share one input field but keep separate drafts. Opening the other one puts this
  // text aside and must not show it there.
  world.Type("inpText", "the plan is");
  world.OpenChat();
  EXPECT_EQ(UIChatV2::inst()->inpText->Text(), "") << "one tap from being sent to all";
  world.Type("inpText", "hello");
  world.OpenChat(true);
  EXPECT_EQ(UIChatV2::inst()->inpText->Text(), "the plan is");
  // The post is under way for 3 while the player changes to the general chat at 2. Its arrival has
  // to clear the clan's draft, which isn't in the field then, and leave the general one alone.
  world.server.DelayNext("/api/chat/message", 3);
  world.Tap("wgtOnSubmit").Run(2);
  world.OpenChat();
  EXPECT_EQ(UIChatV2::inst()->inpText->Text(), "hello");
  world.Run(3);
  world.OpenChat(true);
  EXPECT_EQ(UIChatV2::inst()->inpText->Text(), "") << "it has arrived meanwhile";
  world.Tap("UIChatV2/closeButton").RunUntilState(GameState::Clan);

  world.Settle().Tap("UIClan/right_menu/buttons2").RunUntilState(GameState::Chat);
  practice::Dismiss(world.Me());
  world.RunUntilState(GameState::MainMenu);
  EXPECT_TRUE(world.List().listOfElements.empty());
}

TEST(Chat, ABegunAnswerWaitsForItsAddresseeAndNoClansLineForTheNextClan) {
  ChatWorld world("clan-recruit");
  std::int64_t asking = world.NewPlayer().id;
  world.Say(asking, "who is there?");
  // A draft includes whom it answers: after the chat was closed and the clan's visited, the post
  // must still carry this id.
  world.OpenChat().Tap(world.Newest("btnAnswer")).Type("inpText", "me");
  world.Tap("UIChatV2/closeButton").Settle();
  world.OpenChat(true).Type("inpText", "our plan");
  practice::Dismiss(world.Me());
  // The player changes clans, so the draft for the first clan has to be dropped and not offered in
  // the second one's chat.
  practice::Admit(*world.Practice().Find<practice::Clan>(2), world.Me());
  world.OpenChat().Tap("wgtOnSubmit").Run(1);
  EXPECT_EQ(world.server.LastAsked("/api/chat/message").Long("answerId"), asking);
  EXPECT_EQ(world.OpenChat(true).Text("inpText"), "");
}

TEST(Chat, ASilencedPlayerIsToldWhy) {
  ChatWorld world;
  world.OpenChat().Type("inpText", "too late");
  // The ban is set after the chat was opened, so the client learns of it only from the refusal.
  // After the next poll inputButton has to be shown.
  world.Me().State<practice::Sanctions>().bannedUntil = world.Practice().Time() + 7200;
  world.Tap("wgtOnSubmit").Run(0.5);
  EXPECT_THAT(world.Text("bubble_text"), HasSubstr("Модератор запретил вам писать"));
  world.Poll();
  EXPECT_TRUE(world.IsShown("inputButton"));
  EXPECT_THAT(world.Texts(), testing::Not(testing::Contains("too late")));
}

TEST(Chat, ALateRefusalLeavesWhatIsBegunInTheClans) {
  ChatWorld world("clan-recruit");
  world.OpenChat().Type("inpText", "too late");
  world.Me().State<practice::Sanctions>().bannedUntil = world.Practice().Time() + 7200;  // but may write to the clan
  world.server.DelayNext("/api/chat/message", 3);
  // At 2 the refusal is still 1 away. When it comes, the field belongs to the clan's chat, so
  // putting the refused text back would overwrite the new draft.
  world.Tap("wgtOnSubmit").Run(2);
  world.OpenChat(true).Type("inpText", "our plan").Run(3);
  EXPECT_EQ(world.Text("inpText"), "our plan");
}

TEST(Chat, TheClansComesTooLateForWhoIsBackInTheGeneralOne) {
  ChatWorld world("clan-recruit");
  world.OpenChat().Type("inpText", "Hello all");
  ClanRequest::Open("A link", Player::clanUser.clan_id);
  world.RunUntilState(GameState::Clan);
  world.Run(1).server.DelayNext("/api/chat", 2);
  // The clan's chat is asked for and left again at 0.3, with its answer due at 2. By then the
  // player is in the general chat, and the late answer may change neither the chat nor its draft.
  world.Tap("right_menu/buttons2").Run(0.3).Tap("UIClanHeader/back").Run(4);
  EXPECT_EQ(StateMachine::State(), GameState::Chat);
  EXPECT_FALSE(UIChatV2::InClan());
  EXPECT_EQ(world.Text("inpText"), "Hello all");
}

TEST(Chat, AModeratorDeletesAndARefusalIsNoSuccess) {
  ChatWorld world("moderator");
  world.DeleteInVain(403);
  EXPECT_EQ(world.Texts().back(), "rude words");
  world.Back().Settle().Tap(world.Newest("btnEdit")).Settle().Tap("UIForumCreationPanel/buttonDelete").Settle();
  world.Tap("UIDIalogYesNo/yes").Run(1);
  EXPECT_FALSE(world.IsShown("UIForumCreationPanel/buttonDelete"));
  EXPECT_EQ(world.Text("UICommonDialog/text"), "Сообщение успешно удалено");
  EXPECT_NE(world.Texts().back(), "rude words");
  EXPECT_THAT(world.Other("offender").Ask("/api/chat", {{"limit", "30"}}).ToString(), testing::Not(HasSubstr("rude")));
}

TEST(Chat, AFailureIsNotToldOverWhatLeadsToTheLogin) {
  ChatWorld world("moderator");
  world.DeleteInVain(602);
  EXPECT_EQ(StateMachine::State(), GameState::Login);
  EXPECT_EQ(world.Text("UICommonDialog/text"), "У вас устаревшая версия игры. Требуется обновление");
}

TEST(Chat, ABanIsAnnouncedOnlyWhenTheModeratorWishes) {
  ChatWorld world("rivals");
  OtherPlayer moderator = world.NewPlayer("admin");
  std::string banned = std::to_string(world.Other("rival").id);
  world.OpenChat();
  std::size_t before = world.Texts().size();
  // The silent ban goes first. A line for it would have come by the time the second one's arrives,
  // and the count would be before + 2.
  for (const char* announces : {"False", "True"}) {
    practice::Fields ban{{"userId", banned}, {"hours", "3"}, {"reason", "spam"}, {"withMessage", announces}};
    ASSERT_EQ(moderator.Ask("/api/moder/ban", ban).GetInt("error"), 0);
  }
  world.RunUntil([&] { return world.Texts().size() > before; }, 10);
  EXPECT_EQ(world.Texts().size(), before + 1);
  EXPECT_THAT(world.Text(world.Newest("message")), testing::MatchesRegex("Isolde .* 3 .*: spam"));
}

TEST(Chat, NothingThatStrangersWriteLeavesItsRow) {
  ChatWorld world("rivals");
  std::int64_t troll = world.Other("rival").id;
  // The name holds a colour tag, a line break and 60 wide letters. It is expected with the tag as
  // plain text and the break turned into a space.
  world.Practice().PlayerById(troll)->name = "[ff0000]a\nb" + std::string(60, 'W');
  world.OpenChat();
  for (const std::string& text :
       {std::string(400, 'W'), std::string(200, 'W') + ":)", std::string(":) [img=9999]#GOLD#[/img][img=50]../x[/img]"),
        std::string("x[card=1,scale=300][card=2,scale=999][font=large]big"), std::string("[00ff00]green[-]")}) {
    world.Say(troll, text);
    world.Poll();
    Object& row = world.List().listOfObjects.back()->object();
    Area room = row.widget()->LocalArea(), used = *ContentBounds(row);
    EXPECT_TRUE(used.left >= room.left && used.right <= room.right && used.bottom >= room.bottom) << text;
  }
  EXPECT_EQ(world.Text(world.Newest("message")), "[00ff00]green[-]");
  EXPECT_THAT(world.Text(world.Newest("labelName")), testing::StartsWith("[ff0000]a b"));
}

TEST(Chat, TheListEndsAboveTheKeyboard) {
  ChatWorld world;
  world.OpenChat();
  Object& view = world.List().object();
  // Gives the upper edge and the height of the visible part. The keyboard may take from the height
  // only: the edge stays, and the last row ends less than 40 above the input field.
  auto edges = [&] { return std::pair(view.position.y + view.panel()->ClipArea().top, view.panel()->clipSize.y); };
  auto before = edges();
  for (int pixels : {400, 300}) {
    Device::SetKeyboardHeight(pixels);
    world.Frames(2);
    EXPECT_NEAR(edges().first, before.first, 1);
    float gap = world.List().listOfObjects.back()->GetMainWidget().AreaIn(world.Root()).bottom -
                world.Find("inpText")->widget()->AreaIn(world.Root()).top;
    EXPECT_TRUE(gap >= 0 && gap < 40) << gap;
  }
  Device::SetKeyboardHeight(0);
  world.Frames(2);
  EXPECT_NEAR(edges().second, before.second, 1);
}

TEST(OlderChat, EchoesAPostAndTakesOneAtATime) {
  ChatWorld world;
  ShowPanel<UIChat>();
  world.server.DelayNext("/api/chat/message", 1);
  world.Run(3).Type("inputText", "one").Tap("sendButton");
  EXPECT_EQ(world.Text("uiMessage"), "Aldric: one");
  // The first post is still unanswered, so this tap sends nothing, and "two" stays in the field
  // for the tap after the answer.
  world.Type("inputText", "two").Tap("sendButton").Run(3);
  EXPECT_EQ(world.server.TimesAsked("/api/chat/message"), 1);
  world.Tap("sendButton").Run(1);
  EXPECT_EQ(world.server.LastAsked("/api/chat/message").Text("msg"), "two");
  // 12:00 counts as past at 10:30, so the stamp is in a zone ahead of the second time. With three
  // hours between them it is 9:00 there, and the hour and a half is cut to 1.
  EXPECT_EQ(ChatMessage::SetTime("2024-01-05 12:00:00", DateTime(2024, 1, 5, 10, 30)), "1 ч. назад");
}

}  // namespace
