/*
 * A championship is played here through the game's screens and, in the PracticeChampionship tests,
 * by bare requests to the practice server. The screen tests go from the sign-up over a sleep until
 * the battle to the choice of cards, the fight and its reward, and each step needs the screen that
 * the one before has reached. Own() gives the server's record of the player, which the tests read
 * to check the screens and overwrite to set up rare cases. The tests without screens use a
 * standing clock, so time passes there only through Shift.
 */
#include <gmock/gmock.h>

#include "app/hud/CommonGameNotification.h"
#include "competitions/championship/ChampionshipRequest.h"
#include "competitions/championship/UIChampionship.h"
#include "competitions/championship/UIChampionshipReward.h"
#include "competitions/championship/UIFightChampionship.h"
#include "competitions/championship/rewards/UIChampionshipMainReward.h"
#include "competitions/championship/rewards/UIChampionshipRewardPanel.h"
#include "competitions/common/TimeManagers.h"
#include "competitions/common/UIChampionshipShedule.h"
#include "engine/system/Window.h"
#include "fight/lobby/duel/UIFriendlyFight.h"
#include "fight/screen/table/UIFight.h"
#include "net/Queue.h"
#include "practice/competitions/Championship.h"
#include "practice/competitions/Timetable.h"
#include "practice/fight/Fights.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "tests/GameWorld.h"
#include "tests/practice/Visitor.h"
#include "text/TimeTools.h"

namespace {

using practice::Contender;
using testing::HasSubstr;

// The steps build on one another: SignUpAndWait and SignUpAndLeave call SignUp, which calls Enter.
// They therefore have to start from the main menu, where the button is that Enter taps.
struct Stadium : GameWorld {
  using GameWorld::GameWorld;

  // A reference into the server's own state, so an assignment through it changes what the server
  // will answer next.
  Contender& Own() { return Me().State<Contender>(); }
  void Enter() {
    Tap("UIMainMenu/championship");
    RunUntilState(GameState::ChampionshipEnter);
    Run(0.5);
  }
  void SignUp() {
    Me().spells.clear();  // no fight stops for their choice
    Practice().KeepChanges();
    Enter();
    Tap("dialog_gold/button_top").RunUntilShown("UIChampionship/dialog_wait");
  }
  void SignUpAndLeave() {
    SignUp();
    Back();
    RunUntilState(GameState::MainMenu);
    Settle();
  }
  void SignUpAndWait() {
    SignUp();
    // The time left is taken from the server's clock. No tap follows the sleep: the game has to
    // open the choice by itself once it wakes.
    Sleep(Practice().SecondsUntil(Own().battle.start));
    RunUntilState(GameState::FightChampionship);
  }
  void Choose(int cards) {
    // The second before each tap is needed, since a tap that follows a pick too soon is not taken,
    // as the double tap test below shows. The last run gives the final pick time to reach the
    // server.
    for (int i = 0; i < cards; ++i) Run(1).Tap("UIFightChampionship/offer1");
    Run(1);
  }
  // ASSERT_TRUE leaves only this method when it fails, and the calling test goes on. The fight is
  // settled on the server, by the rival's giving up for a win and by playing it out with the
  // player's skill at 0 for a loss; the screens then have to follow.
  void FightTo(bool win) {
    ASSERT_TRUE(RunUntilState(GameState::FightPvP));
    practice::Referee& fight = *practice::FightOf(Me());
    fight.SideOf(Me()).fighter.skill = 0;
    win ? fight.GiveUp(fight.Other(fight.SideOf(Me()))) : fight.PlayOut();
    Practice().KeepChanges();
    RunUntilState(GameState::ChampionshipReward, 300);
  }
  /// Until the reward screen has gone.
  void TapThroughReward(GameState screen = GameState::RewardTemp) {
    // Up to 60 presses with half a second after each, so some 30 seconds at most. The loop also
    // ends quietly when the screen is still there, which is why a caller that depends on the next
    // screen has to check for it.
    for (int i = 0; i < 60 && StateMachine::State() == screen; ++i) PressAt({40, 700}).Frames(2).Release().Run(0.5);
  }
};

TEST(Championship, ADayFromTheSignUpToTheReward) {
  Stadium world("championship-day");
  world.SignUpAndWait();
  // The pick arrives but its answer is lost, so the game has to ask again. A deck of exactly one
  // card afterwards shows that the repeated question was not counted as a second pick.
  world.server.LoseNextAnswer("/api/champ/chooseCard");
  world.Choose(1);
  world.RunUntilIdle();
  EXPECT_EQ(world.Own().deck.size(), 1u);
  world.Choose(3);
  EXPECT_EQ(world.Text("UIFightChampionship/round_label"), "1/4 финала");
  // Kept by value, because the deck on the server is filled anew in the next round and is then
  // compared with this one: no card may be played twice.
  std::vector<int> first = world.Own().deck;
  world.FightTo(true);
  EXPECT_EQ(world.Text("description_label"), "Вы прошли в полуфинал");
  EXPECT_TRUE(world.IsShown("cup1/mark_win_anim") && world.IsShown("cup3/mark_none"));

  ASSERT_TRUE(world.RunUntilState(GameState::FightChampionship));
  // The hero has 36 cards for the championship, and the 4 of the first round are spent.
  EXPECT_EQ(world.Text("UIFightChampionship/cardsLeftLabel"), "32");
  world.Run(2);
  world.Choose(4);
  for (int card : world.Own().deck) EXPECT_THAT(first, testing::Not(testing::Contains(card)));
  world.FightTo(false);
  EXPECT_EQ(world.Text("description_label"), "Вы покидаете Чемпионат");

  ASSERT_TRUE(world.RunUntilState(GameState::ChampionshipEnter));
  EXPECT_EQ(world.Text("dialog_silver/title"), "Битва Юниоров");
  // Read before the reward is asked for. Its first answer gets lost, so the request is repeated,
  // and the gold must still grow by 10 and not by 20.
  int gold = world.Me().gold;
  world.server.LoseNextAnswer("/api/champ/reward");
  world.Run(2);
  EXPECT_EQ(AudioManager::Instance()->MusicName(), AudioList::BackgroundMain) << "the fight and its reward are over";
  world.Tap("UIChampionship/rewards");
  world.RunUntilState(GameState::RewardTemp);
  world.TapThroughReward();
  EXPECT_EQ(world.Me().gold, gold + 10);
  EXPECT_FALSE(HasChampionshipReward(world.Me()));
  world.CheckHeader();
  world.Run(2);
  world.Enter();
}

TEST(Championship, HowManyFightStaysInSightOfAWindowThatGetsLower) {
  Stadium world("championship-day");
  // The screen is laid out in the high window first and lowered afterwards, so the test covers the
  // move to a new size and not just a start in the low one.
  Window::Resize(640, 1492);
  world.Run(0.5);
  world.Enter();
  Window::Resize(640, 1136);
  world.Run(0.5);
  Ref<Widget> numbers = world.Find("UIChampionship/info_block")->widget();
  // The y axis points upwards here, so a smaller top lies further down and the block is still
  // within the screen.
  EXPECT_LT(numbers->AreaIn(world.Root()).top, UIRoot::First()->ScreenArea().top);
}

TEST(Championship, ALookAtTheProfileFromTheLastWinningsLeadsBackToTheHall) {
  Stadium world("championship-day");
  world.SignUpAndWait();
  world.Choose(4);
  world.FightTo(false);
  world.server.delay = 0.6;
  // Answers take 0.6 s, so the way out of the winnings and the way to the profile overlap: a press
  // on the winnings, the avatar 0.6 s later and one more press after 0.2 s. The profile was asked
  // for on purpose and has to win.
  world.Run(1).PressAt({40, 700}).Frames(2).Release().Run(0.6);
  world.Tap("CommonPanelHeader/avatar_sprite").Run(0.2).PressAt({40, 700}).Frames(2).Release();
  world.RunUntilState(GameState::Profile);
  world.Run(3);
  EXPECT_EQ(StateMachine::State(), GameState::Profile);
  EXPECT_FALSE(world.IsShown("UIFight")) << "the fight is over";
  EXPECT_TRUE(world.IsShown("UIMainBackground"));
  world.Tap("UIProfile/close");
  EXPECT_TRUE(world.RunUntilState(GameState::ChampionshipEnter));
}

TEST(Championship, ADoubleTapPicksNoCardThatIsYetUnseen) {
  Stadium world("championship-day");
  world.SignUpAndWait();
  world.Run(1);
  // The second tap comes 0.35 s after the first, when the player cannot have seen the next offer.
  // Only the first may count.
  for (int tap = 1; tap <= 2; ++tap) world.Tap("UIFightChampionship/offer1").Run(0.35);
  world.RunUntilIdle();
  EXPECT_EQ(world.Own().deck.size(), 1u);
}

TEST(Championship, TheOtherCardsAreGreyUntilAPickIsAnsweredAndARefusedOneCanBeMadeAgain) {
  Stadium world("championship-day");
  world.SignUpAndWait();
  auto isGrey = [] {
    // A card is told to be grey by the material on its picture. The second card of the list is
    // looked at, since the first is the one that gets picked.
    return PanelOf<UIFightChampionship>()->cards_list[1]->FindBelow("art")->widget()->material != nullptr;
  };
  world.server.RefuseNext("/api/champ/chooseCard", 403);
  world.server.delay = 1.5;
  EXPECT_FALSE(isGrey());
  // Choose looks away for one second after its tap while the answer needs 1.5 s, so the check that
  // follows falls into the wait. After four more seconds the refusal is in, the cards have their
  // colours back and slot 0 is empty again.
  world.Choose(1);
  EXPECT_TRUE(isGrey());
  world.Run(4);
  EXPECT_FALSE(isGrey());
  EXPECT_EQ(PanelOf<UIFightChampionship>()->NextEmptySlot(), 0);
  world.Choose(1);
  world.RunUntilIdle();
  EXPECT_EQ(world.Own().deck.size(), 1u);
}

TEST(Championship, ALineThatBreaksAsTheFightBeginsLeavesNobodyInTheLobby) {
  Stadium world("championship-day");
  world.SignUpAndWait();
  world.server.trouble = [lost = 0](const practice::Question& question) mutable {
    // Only questions with a round are counted, because && stops before the increment for the
    // others. The first four of them are lost after 0.7 s each and the fifth gets through, so the
    // game has to keep asking.
    const bool isLost = question.Has("round") && ++lost <= 4;
    return TestServer::Trouble{.isRequestLost = isLost, .delay = isLost ? 0.7 : 0};
  };
  world.Choose(4);
  EXPECT_TRUE(world.RunUntilState(GameState::FightPvP));
}

TEST(Championship, ALateAnswerToTheEndOfTheChoiceLeavesTheFightOnItsTable) {
  Stadium world("championship-day");
  world.SignUpAndWait();
  // The answer that ends the choice is held for 5 s and can arrive when the fight is already on
  // the table. After those 5 s the table must still show the fight and not its preview.
  world.server.DelayNext("/api/champ/timeoutCards", 5);
  ASSERT_TRUE(world.RunUntilState(GameState::FightPvP, 90));
  world.Run(5);
  EXPECT_FALSE(PanelOf<UIFight>()->is_preview);
}

TEST(Championship, ARestartLeadsBackToTheLobbyWhereTheServerEndsTheChoice) {
  Stadium world("championship-day", {.start = false});
  OtherPlayer rival = world.Other("rival");
  // The rival signs up before the hero, so that there is a known opponent whose id can be compared
  // at the end.
  rival.Ask("/api/champ/request");
  world.PlayAndKill([&] {
    world.SignUpAndWait();
    world.Choose(2);
  });
  world.Launch();
  ASSERT_TRUE(world.RunUntilState(GameState::FightChampionship));
  world.Run(4);
  ASSERT_EQ(StateMachine::State(), GameState::FightChampionship);
  // Two cards were picked before the game was killed. After the restart the next empty slot is
  // number 2, so the picks have come back from the server.
  EXPECT_EQ(PanelOf<UIFightChampionship>()->NextEmptySlot(), 2);

  world.Sleep(world.Practice().SecondsUntil(world.Own().until));
  // The sleep brings the server past the end of the choice, and the emptied timer makes the screen
  // notice it too. Four filled slots then mean that the server has added the two cards that were
  // never picked.
  PanelOf<UIFightChampionship>()->choose_timer->timer = 0;
  world.RunUntilShown("wait_for_fight_object");
  EXPECT_EQ(PanelOf<UIFightChampionship>()->NextEmptySlot(), 4);
  // A sign of life from the rival, without which the hero would win by the rival's absence and
  // never get to the fight.
  rival.Ask("/api/champ");
  ASSERT_TRUE(world.RunUntilState(GameState::FightPvP));
  practice::Referee& fight = *practice::FightOf(world.Me());
  EXPECT_EQ(fight.Other(fight.SideOf(world.Me())).fighter.userId, rival.id);
}

TEST(Championship, FindsThePlayerBehindTheDaysBannersAndItsClockOutlastsASleep) {
  Stadium world("championship-day");
  world.Enter();
  world.Tap("dialog_gold/button_top").RunUntilShown("UIChampionship/dialog_wait");
  world.GoTo(GameState::MainMenu).Settle();
  world.GoTo(GameState::PromoDailyBanner);  // and none is left to show
  world.Sleep(world.Practice().SecondsUntil(world.Own().battle.start));
  ASSERT_TRUE(world.RunUntilState(GameState::FightChampionship));
  world.Settle().Sleep(45).Run(1);
  // The timer has to be set anew from the server's end of the choice after the 45 s of sleep. One
  // that merely went on from where it stopped would be far outside the 1.5 s allowed.
  EXPECT_NEAR(PanelOf<UIFightChampionship>()->choose_timer->timer, world.Practice().SecondsUntil(world.Own().until),
              1.5);
}

TEST(Championship, CallsInWhoIsElsewhereAndLetsThemLookAtTheirProfileFirst) {
  Stadium world("championship-day");
  world.SignUpAndLeave();
  world.Tap("UIMainMenu/quest_btn");  // where the game asks nothing by itself
  world.RunUntilState(GameState::QuestDaily);
  // The game is watched until 5 s before the battle to show that it calls nobody too early. The 12
  // s allowed afterwards cover those 5 and the change of screens.
  world.Run(world.Practice().SecondsUntil(world.Own().battle.start) - 5);
  EXPECT_EQ(StateMachine::State(), GameState::QuestDaily);
  ASSERT_TRUE(world.RunUntilState(GameState::FightChampionship, 12));

  world.Run(1).Tap("CommonPanelHeader/avatar_sprite");
  world.RunUntilState(GameState::Profile);
  // Three seconds at the profile are granted, and then the game has to fetch the player back by
  // itself within six more.
  world.Run(3);
  EXPECT_EQ(StateMachine::State(), GameState::Profile);
  EXPECT_TRUE(world.RunUntilState(GameState::FightChampionship, 6));

  world.Sleep(5 * 60);  // out for the absence
  world.RunUntilState(GameState::ChampionshipEnter);
  world.Settle().Back();
  world.Settle().Sleep(31 * 60).Settle();
  world.SignUpAndLeave();
  world.Tap("UIMainMenu/quest_btn");
  world.RunUntilState(GameState::QuestDaily);
  // The last 40 seconds are run and not slept, so the game passes the start of the battle awake,
  // on a screen that sends no requests of its own.
  world.Sleep(world.Practice().SecondsUntil(world.Own().battle.start) - 40).Run(40);
  EXPECT_TRUE(world.RunUntilState(GameState::FightChampionship, 12));
}

TEST(Championship, AnOwnChallengeInTheChatNeitherCallsThePlayerBackNorCanBeTakenAnyMore) {
  constexpr int kDuelDeleted = 456;
  Stadium world("championship-day");
  world.SignUpAndLeave();
  // 40 s are left, enough to post a challenge in the chat before the game calls the player to the
  // hall.
  world.Sleep(world.Practice().SecondsUntil(world.Own().battle.start) - 40);
  for (const char* step : {"UIMainMenu/communication", "UICommunicationPanel/chat", "friendlyFightButtonGo"})
    world.Go(step);
  world.Tap("UIFriendlyFight/submit").RunUntilShown("friendlyFightButtonCancel");
  ASSERT_TRUE(world.RunUntilState(GameState::ChampionshipEnter));
  EXPECT_FALSE(UIFriendlyFight::WaitingProcess());
  // The id of the message outlasts the challenge, so the rival can still try to take it and has to
  // be told that it is gone.
  practice::Fields challenge{{"msgId", std::to_string(UIFriendlyFight::currentMessageId)}};
  EXPECT_EQ(world.Other("rival").Ask("/api/fight/joinChatFight", challenge).GetInt("error"), kDuelDeleted);
  // A request for the main menu is sent on purpose: its answer must not pull the player out of the
  // hall while the battle is near.
  Queue(RequestTypes::MainMenu);
  world.Run(1);
  EXPECT_EQ(StateMachine::State(), GameState::ChampionshipEnter);
  ASSERT_TRUE(world.RunUntilState(GameState::FightChampionship));
  world.Choose(1);
}

TEST(Championship, CallsInWhoLooksAtThePriceOfAnUpgrade) {
  Stadium world("championship-day");
  world.SignUpAndLeave();
  world.Go("CommonPanelFooter_v05/sectors1").Go("UICardColl/slot1/my_button").Go("buttonLevelUp");
  world.Run(world.Practice().SecondsUntil(world.Own().battle.start) - 5);
  EXPECT_EQ(StateMachine::State(), GameState::CardInfo);
  EXPECT_TRUE(world.RunUntilState(GameState::FightChampionship, 12));
}

TEST(Championship, FetchesWhoLooksAtAProfileWhileAnOpponentIsAwaited) {
  Stadium world("championship-day");
  world.SignUpAndWait();
  world.Choose(3);
  // The fourth pick completes the deck, and 0.4 s later the player is off to the profile. The
  // fight that begins meanwhile has to fetch them from there.
  world.Tap("UIFightChampionship/offer1").Run(0.4).Tap("CommonPanelHeader/avatar_sprite");
  EXPECT_TRUE(world.RunUntilState(GameState::FightPvP, 15));
}

TEST(Championship, WaitsForWhoIsStillInAnotherFightAndCallsThemAfterIt) {
  Stadium world("championship-day");
  world.SignUpAndLeave();
  Queue(RequestTypes::FightEnter);
  world.RunUntilState(GameState::FightPvPWait_v02);
  world.Run(0.5).Tap("UIFightWait_v02/locker");
  ASSERT_TRUE(world.RunUntilState(GameState::FightPvP));

  // The battle has been on for 150 s and the player is still in the other fight, which must not be
  // broken off.
  world.Run(world.Practice().SecondsUntil(world.Own().battle.start) + 150);
  ASSERT_EQ(StateMachine::State(), GameState::FightPvP);
  practice::Referee& fight = *practice::FightOf(world.Me());
  fight.GiveUp(fight.Other(fight.SideOf(world.Me())));
  world.Practice().KeepChanges();
  world.RunUntilState(GameState::RewardTemp);
  world.TapThroughReward();
  ASSERT_TRUE(world.RunUntilState(GameState::FightChampionship, 8));
  EXPECT_EQ(world.Own().fights, 0);
  // More than 30 s to choose are left although the battle began over 150 s ago, and no
  // championship fight has been counted. The time in the other fight was not taken from the
  // choice.
  EXPECT_GT(world.Practice().SecondsUntil(world.Own().until), 30);
}

TEST(Championship, CallsInWhoOnlyWatchesAFight) {
  Stadium world("championship-day");
  OtherPlayer host = world.NewPlayer(), guest = world.NewPlayer();
  world.Practice().PlayerById(guest.id)->squad = 1;
  const int duel = host.Ask("/api/fight/addChatFight").GetInt("msgId");
  guest.Ask("/api/fight/joinChatFight", {{"msgId", std::to_string(duel)}});
  // Played to its end on the server at once, so the chat has a finished fight to watch and nobody
  // has to make moves for it.
  practice::FightOf(*world.Practice().PlayerById(host.id))->PlayOut();
  world.SignUpAndLeave();
  world.Sleep(world.Practice().SecondsUntil(world.Own().battle.start) - 50).Settle();
  for (const char* step : {"UIMainMenu/communication", "UICommunicationPanel/chat", "UIChatV2/watch"})
    world.Settle().Tap(step);
  ASSERT_TRUE(world.RunUntilState(GameState::FightPvP));
  ASSERT_TRUE(world.RunUntilState(GameState::FightChampionship, 60));
  world.Run(1);
  world.Choose(4);
  EXPECT_TRUE(world.RunUntilState(GameState::FightPvP));
  // The view is static and shared by all fights, so what the watched one set could otherwise carry
  // over into the player's own.
  EXPECT_TRUE(FightFacts::fightView.isNormalView());
}

TEST(Championship, ARefreshBehindAnotherScreenLeavesItsBarsAlone) {
  Stadium world("championship-day");
  world.Enter();
  world.GoTo(GameState::ItemsList);
  // The refresh is answered while the list of items is open. The hall may take in the data but
  // must not bring up the footer over a screen that is not its own.
  Queue("refresh", &ChampionshipRequest::SendUpdate);
  world.Run(1);
  EXPECT_FALSE(world.IsShown("CommonPanelFooter_v05"));
}

TEST(Championship, AnOpponentWhoDoesNotComeLoses) {
  Stadium world("championship-day");
  OtherPlayer rival = world.Other("rival");
  rival.Ask("/api/champ/request");
  world.SignUpAndWait();
  world.Choose(4);
  // The rival signed up but sends nothing more. Up to four sleeps of 25 s, with 1.5 s awake after
  // each, give the server time to count them as absent; the loop stops as soon as the game leaves
  // the lobby.
  for (int i = 0; i < 4 && StateMachine::State() == GameState::FightChampionship; ++i) world.Sleep(25).Run(1.5);
  ASSERT_EQ(StateMachine::State(), GameState::ChampionshipReward);
  EXPECT_EQ(world.Own().wins, 1);
  JSONObject theirs = rival.Ask("/api/champ").GetObject("champ");
  EXPECT_EQ(theirs.GetInt("status"), Contender::Finished);
  EXPECT_FALSE(theirs.GetBoolean("hasChampReward"));
  EXPECT_TRUE(world.RunUntilState(GameState::FightChampionship, 40));
}

TEST(Championship, TheBannerLeadsToTheHallWhichWhoHasSignedUpMayLeave) {
  Stadium world("championship-day");
  world.RunUntilShown("scroll_champ");
  world.Run(1).Tap("scroll_champ").RunUntilShown("UIChampionship/dialog_gold");
  // The banner only opens the hall. The sign-up still takes a tap of its own.
  EXPECT_EQ(world.Own().status, Contender::Outside);
  world.Run(0.5).Tap("dialog_gold/button_top").RunUntilShown("UIChampionship/dialog_wait");
  world.Run(0.5);
  EXPECT_FALSE(world.IsShown("CommonPanelFooter_v05") || world.IsShown("CommonPanelHeader"));
  EXPECT_FALSE(ChampionshipTimeManager::watcher.TakeReminder());
  // Going back keeps the sign-up, and five seconds in the menu show that the hall does not call
  // the player in again. The next visit therefore finds the waiting dialog, where leaving takes
  // the sign-up back.
  world.Tap("dialog_wait/back").Run(5);
  EXPECT_EQ(StateMachine::State(), GameState::MainMenu);
  world.Enter();
  world.Tap("dialog_wait/leave").RunUntilShown("UIChampionship/dialog_gold");
  EXPECT_TRUE(world.IsShown("CommonPanelFooter_v05") && world.IsShown("CommonPanelHeader"));
}

TEST(Championship, TheBannerIsGoneWhenAPhoneWakesTooLateForTheSignUp) {
  Stadium world("championship-day");
  Ref<CommonGameNotification> banner = PanelOf<CommonGameNotification>();
  // The banner must have been open first, or its being closed at the end would prove nothing.
  world.RunUntil([&] { return !banner->IsScrollClosed(); });
  world.Sleep(120).Run(1);
  EXPECT_TRUE(banner->IsScrollClosed());
}

TEST(Championship, WhoTapsTooLateIsToldSoAndSeesTheNextBattle) {
  Stadium world("championship-day");
  world.Enter();
  // The server's clock is moved while the open dialog still offers the sign-up, so the tap is
  // refused by the server and not by the screen.
  world.Practice().Shift(60);
  world.Tap("dialog_gold/button_top").Run(1);
  EXPECT_EQ(world.Text("UICommonDialog/text"), "Вы не успели записаться");
  world.Run(6).Tap("dialog_silver/button_bottom");
  EXPECT_TRUE(world.RunUntilState(GameState::ChampionshipShedule));
  EXPECT_EQ(world.Own().status, Contender::Outside);
}

TEST(Championship, TheScheduleNamesTheDayThatThePlayerHasStillToFight) {
  for (auto [wins, day] : {std::pair{3, "Битва Чемпионов"}, {2, "Битва Юниоров"}}) {
    Stadium world("championship-day");
    // Whatever is not named here falls back to its default, so the number of the championship is
    // carried over by hand. With three fights done, 3 wins lead to the champions' day and 2 to the
    // juniors'.
    world.Own() = {.number = world.Own().number, .status = Contender::Finished, .wins = wins, .fights = 3};
    world.Own().battle = *practice::TimetableOf(world.Practice(), "championship").Coming(world.Practice().Time());
    world.Practice().KeepChanges();
    world.Enter();
    world.Tap("dialog_silver/button_bottom");
    world.RunUntilState(GameState::ChampionshipShedule);
    EXPECT_EQ(PanelOf<UIChampionshipShedule>()->scheduleElements.at(1)->Name->Text(), day);
  }
}

TEST(PracticeChampionship, WhoEndsTheFirstDayLateIsToldOfABattleToCome) {
  for (int minutes : {45, 70}) {  // the first and the last battle of the second day have begun
    practice::Server server({.situation = "championship-day", .clock = StandingClock});
    Visitor hero(server);
    hero.Ask("/api/champ/request");
    server.Shift(60);
    hero.Ask("/api/champ");
    // The hero is out after the first round and asks again only 45 or 70 minutes later. Even then
    // the start that is named has to lie ahead, or the screen would count down to a battle that is
    // past.
    server.Shift(minutes * 60);
    JSONObject champ = hero.Ask("/api/champ").GetObject("champ");
    EXPECT_EQ(champ.GetInt("status"), Contender::Finished);
    EXPECT_GT(champ.GetLong("start"), server.World().Time()) << minutes;
  }
}

TEST(Championship, AWinnerWithoutCardsLeavesWithTheRewardOfThatRound) {
  Stadium world("championship-final");
  world.Me().spells.clear();
  world.Me().cards.resize(20);
  // Set before the fight, so the win that follows is the fifth, and the reward asked for at the
  // end is that of five wins.
  world.Own().wins = world.Own().fights = 4;
  world.Own().used.clear();
  // Of the 20 cards 16 are marked as used, and those on offer are passed over so that they can
  // still be picked. Choose(4) spends the remaining four, which leaves nothing for another round.
  for (const practice::Card& card : world.Me().cards)
    if (world.Own().used.size() < 16 && !std::ranges::count(world.Own().offered, card.cardId))
      world.Own().used.insert(card.cardId);
  world.Practice().KeepChanges();
  world.RunUntilState(GameState::FightChampionship);
  world.Run(2);
  world.Choose(4);
  world.FightTo(true);
  EXPECT_EQ(world.Text("description_label"), "Вы потратили все карты и покидаете Чемпионат");
  world.TapThroughReward(GameState::ChampionshipReward);
  ASSERT_TRUE(world.RunUntilState(GameState::ChampionshipEnter));
  EXPECT_EQ(world.Other("hero").Ask("/api/champ/reward").GetObject("reward").GetInt("gold"), 200);
}

TEST(Championship, TheChampionPicksACardsLevelAndAGem) {
  Stadium world("championship-won");
  // The sum over all cards shows a raise of any of them, and a second one made by mistake as well.
  auto levels = [&] {
    int sum = 0;
    for (const practice::Card& card : world.Me().cards) sum += card.level;
    return sum;
  };
  auto tapUntil = [&](const char* shown) {
    // The reward plays in steps that a press moves on. After 40 presses the loop gives up, and the
    // tap that follows then fails in its place.
    for (int i = 0; i < 40 && !world.IsShown(shown); ++i) world.PressAt({10, 700}).Frames(2).Release().Run(0.5);
    world.Run(2);
  };
  const int before = levels(), emeralds = world.Me().GemShardsOf(2);
  world.Enter();
  world.Tap("UIChampionship/rewards");
  tapUntil("choice2/btn_choose");
  world.Tap("choice2/btn_choose").Run(1).Tap("buttonLevelUp").Run(1).Tap("upgradePanel/buttonSprite").Run(1);
  tapUntil("gemChoice2/button");
  // The same pick is refused twice, then granted with its answer lost, and only after that
  // answered. The 15 shards must be added exactly once. A dialog, if there is one, is closed first
  // so that the gem can be tapped again.
  for (int error : {403, 500}) {
    world.server.RefuseNext("/api/champ/reward", error);
    world.Tap("gemChoice2/button").Run(2);
    if (world.IsShown("UICommonDialog")) world.Tap("UICommonDialog/button_close").Run(1);
  }
  world.server.LoseNextAnswer("/api/champ/reward");
  world.Tap("gemChoice2/button").Run(1);
  world.TapThroughReward();
  world.RunUntilIdle();
  EXPECT_EQ(levels(), before + 1);
  EXPECT_EQ(world.Me().GemShardsOf(2), emeralds + 15);
  EXPECT_EQ(world.Me().premiumId, 2);  // heroism, as the table promises
  EXPECT_FALSE(HasChampionshipReward(world.Me()));
  world.CheckHeader();
}

TEST(ScheduleWatchers, AWarsBannerInvitesAllButThoseOnProbation) {
  GameWorld world("clan-war");
  world.RunUntilShown("scroll_champ");
  EXPECT_EQ(ClanWarTimeManager::GetNotifTitle(), "Битва Кланов - День 1");
  world.Run(1).Tap("scroll_champ");
  EXPECT_TRUE(world.RunUntilState(GameState::ClanWar));

  world.Run(2);
  // Forgets what the real answers have told so far, so that the three updates below alone decide
  // about the banner.
  ClanWarTimeManager::watcher = {};
  ClanWarTimeManager::UpdateTimeData(JSONObject().Add("type", 1).Add("phase", 1).Add("cantRequest", 3));
  world.Run(1);
  EXPECT_THAT(PanelOf<CommonGameNotification>()->notif_list, testing::IsEmpty());
  ClanWarTimeManager::UpdateTimeData(JSONObject().Add("type", 1).Add("phase", 1));
  world.Run(1);
  EXPECT_EQ(PanelOf<CommonGameNotification>()->notif_list.size(), 1u);  // it waits for the menu
  // The battle starts in 3 s. After one second the banner is still waiting, and after three more,
  // 4 s in all, it must have gone.
  ClanWarTimeManager::UpdateTimeData(
      JSONObject().Add("type", 1).Add("phase", 1).Add("start", TimeTools::ServerTime + 3));
  world.Run(1);
  EXPECT_EQ(PanelOf<CommonGameNotification>()->notif_list.size(), 1u);
  world.Run(3);
  EXPECT_THAT(PanelOf<CommonGameNotification>()->notif_list, testing::IsEmpty()) << "the battle has begun";
}

TEST(Championship, TheScreenFollowsDayStatusAndPhase) {
  using enum UIChampionship::ChampionshipState;
  GameWorld world;
  struct Case {
    int type, status, phase, wins, secondsLeft, cantRequest;
    UIChampionship::ChampionshipState state;
    const char* text;
  };
  // The rows differ in as little as possible where a single value decides. On the first day with
  // status 5 and phase 2, 3 wins give day_1_win and 1 win gives day_2j; on day type 3 with status
  // 1, phase 1 gives day_2j_signed and phase 0 gives none. The first row shows that too few cards
  // outweigh a sign-up.
  const Case cases[] = {
      {1, 1, 1, 0, 100, 1, error_less20, "20 карт"},
      {3, 1, 2, 0, 2, 0, start, ""},
      {1, 0, 0, 0, 90'000, 0, day_n, "Чемпионат начнётся"},
      {1, 0, 2, 0, 90'000, 0, day_1, "Ближайшая"},
      {1, 5, 2, 3, 100, 0, day_1_win, "прошли отбор"},
      {1, 5, 2, 1, 100, 0, day_2j, "Ближайшая"},
      {2, 0, 1, 0, 100, 0, day_2_no_sign, ""},
      {2, 5, 0, 1, 100, 0, day_2_loose, "полуфинала"},
      {3, 1, 1, 0, 100, 0, day_2j_signed, ""},
      {3, 1, 0, 0, 100, 0, none, ""},
  };
  // One screen takes all cases in turn, so a state left over from the row before would show up
  // too.
  Ref<UIChampionship> screen = PanelOf<UIChampionship>();
  for (const Case& one : cases) {
    JSONObject champ = JSONObject().Add("type", one.type).Add("status", one.status).Add("phase", one.phase);
    champ.Add("countAll", 3).Add("countFight", 2).Add("countWin", one.wins).Add("cantRequest", one.cantRequest);
    screen->Set(ChampionshipData(champ.Add("start", TimeTools::ServerTime + one.secondsLeft)));
    EXPECT_EQ(screen->current_state, one.state) << champ.ToString();
    EXPECT_THAT(screen->dialog_silver->text->Text(), HasSubstr(one.text));
  }
}

TEST(Championship, TheStaffsSampleRaisesThePickedCardAndClaims) {
  Stadium world("veteran");
  world.Enter();
  world.Tap("UIChampionship/rewards");
  world.RunUntilState(GameState::ChampionshipRewardPanel);
  PanelOf<UIChampionshipRewardPanel>()->OnTest1();
  world.Run(2.5).PressAt({40, 700}).Frames(2).Release().Run(2.5).Tap("card2/raise");
  for (int i = 0; i < 30 && StateMachine::State() == GameState::CardInfo; ++i)
    world.PressAt({40, 700}).Frames(2).Release().Run(0.5);
  EXPECT_TRUE(world.RunUntilState(GameState::ChampionshipRewardPanel));
  EXPECT_EQ(world.server.LastAsked("/api/champ/reward").Text("cardId"), "4");

  // The screen is entered directly with a reward that has been claimed already, so a single press
  // has to lead back to the table of rewards.
  StateMachine::SetState(GameState::ChampionshipMainReward);
  PanelOf<UIChampionshipMainReward>()->Set({.gold = 5, .heroism = 2, .reward_claimed = true});
  world.Run(1).PressAt({40, 700}).Frames(2).Release();
  EXPECT_TRUE(world.RunUntilState(GameState::ChampionshipRewardPanel));
}

// The server alone ---------------------------------------------------------------------------------------------------

TEST(PracticeChampionship, RefusesTheLateAndThoseWithTooFewCards) {
  practice::Server server({.situation = "championship-day", .clock = StandingClock});
  Visitor hero(server), rival(server, "rival");
  // One card fewer than the 20 that are needed. This is answered with a reason in cantRequest and
  // an unchanged status, while coming too late is an error.
  hero.Self().cards.resize(19);
  server.World().KeepChanges();
  JSONObject champ = hero.Ask("/api/champ/request").GetObject("champ");
  EXPECT_EQ(champ.GetInt("status"), Contender::Outside);
  EXPECT_EQ(champ.GetInt("cantRequest"), 1);
  server.Shift(60);
  EXPECT_EQ(rival.ErrorOf("/api/champ/request"), 462);
}

TEST(PracticeChampionship, TheFirstDayDecidesTheSecond) {
  practice::Server server({.situation = "championship-day", .clock = StandingClock});
  Visitor hero(server), rival(server, "rival");
  hero.Ask("/api/champ/request");
  server.Shift(60);
  EXPECT_NE(hero.Ask("/api/champ/rating").GetObject("champ").GetInt("lastType"), Contender::Qualifying);  // not yet
  // Each round needs this order: a question after the start opens the choice, 60 s use it up,
  // timeoutCards lets the server fill the deck, and 3 s later the next question finds the fight
  // begun.
  for (int round = 0; round < 3; ++round) {
    hero.Ask("/api/champ");
    server.Shift(60);
    hero.Ask("/api/champ/timeoutCards");
    server.Shift(3);
    ASSERT_EQ(hero.Ask("/api/champ").GetObject("champ").GetInt("status"), Contender::Fighting);
    practice::Referee& fight = *FightOf(hero.Self());
    // Both engines are told of the draw, since each side has its own. The hero has to go on after
    // it just as after a win.
    if (round == 1)  // after a draw both go on
      for (auto* side : {&fight.First(), &fight.Other(fight.First())}) fight.Engine(*side).setDraw(true);
    fight.Win(fight.SideOf(hero.Self()));
    server.World().KeepChanges();
  }
  EXPECT_THAT(hero.Ask("/api/champ/rating").GetObject("champ").GetArray("winners").ToString(), HasSubstr("Aldric"));
  server.Shift(33 * 60);
  JSONObject champ = hero.Ask("/api/champ/request").GetObject("champ");
  EXPECT_EQ(champ.GetInt("type"), Contender::Champions);
  EXPECT_EQ(champ.GetInt("status"), Contender::SignedUp);
  EXPECT_EQ(champ.GetInt("cardsLeft"), 36);
  // The rival never fought on the first day and is shown the juniors' day, while the hero's three
  // rounds lead to the champions'.
  EXPECT_EQ(rival.Ask("/api/champ").GetObject("champ").GetInt("type"), Contender::Juniors);
}

TEST(PracticeChampionship, WhoMissedTheFirstDayMaySignUpForTheSecondInItsLastMinute) {
  practice::Server server({.situation = "championship-day", .clock = StandingClock});
  Visitor hero(server);
  hero.Ask("/api/champ/request");
  server.Shift(60);
  hero.Ask("/api/champ");
  // With the 60 s before, the clock now stands 40 and a half minutes after the first sign-up, in
  // the last minute that the second day leaves open.
  server.Shift(39 * 60 + 30);
  hero.Ask("/api/main");
  EXPECT_EQ(hero.Ask("/api/champ/request").GetObject("champ").GetInt("status"), Contender::SignedUp);
}

TEST(PracticeChampionship, NobodyIsCalledTheWinnerWhileTheOthersStillFight) {
  practice::Server server({.situation = "championship-final", .clock = StandingClock});
  Visitor hero(server);
  auto dayShown = [&] { return hero.Ask("/api/champ/rating").GetObject("champ").GetInt("lastType"); };
  // A last sign of life from long ago, so the server takes her for absent at the next question.
  // She is finished early while the rest of her day still goes on.
  hero.Self().State<Contender>().lastSeen = 1;
  server.Shift(5 * 60);
  ASSERT_EQ(hero.Ask("/api/champ").GetObject("champ").GetInt("status"), Contender::Finished) << "out for her absence";
  EXPECT_EQ(dayShown(), Contender::Qualifying);
  // Twenty more minutes bring the day to its end, and only then does the rating move on from the
  // first day to this one.
  server.Shift(20 * 60);
  EXPECT_EQ(dayShown(), Contender::Champions);
}

TEST(PracticeChampionship, WhoChoseQuicklyIsNotOutForAShortAbsence) {
  practice::Server server({.situation = "championship-final", .clock = StandingClock});
  Visitor hero(server);
  // The offer changes with each pick, so its first card is read anew from the server every time.
  for (int card = 0; card < 4; ++card)
    hero.Ask("/api/champ/chooseCard", {{"cardId", std::to_string(hero.Self().State<Contender>().offered.front())}});
  ASSERT_EQ(hero.Self().State<Contender>().status, Contender::Waiting);
  // 40 s without a question would look like an absence, but whoever has chosen early has nothing
  // to ask until the others are done.
  server.Shift(40);  // the others may be choosing still
  hero.Ask("/api/champ");
  EXPECT_EQ(hero.Self().State<Contender>().status, Contender::Fighting);
}

TEST(PracticeChampionship, AWinDuringAFestivalTellsItsPoints) {
  practice::Server server({.situation = "championship-final", .clock = StandingClock});
  Visitor hero(server);
  hero.Ask("/api/main/setFestSide", {{"side", "1"}});
  server.Shift(60);
  hero.Ask("/api/champ/timeoutCards");
  server.Shift(3);
  hero.Ask("/api/champ");
  practice::Referee& fight = *FightOf(hero.Self());
  fight.Win(fight.SideOf(hero.Self()));
  server.World().KeepChanges();
  // The points are told twice, with the won fight and in the festival's own data, and the two must
  // agree.
  EXPECT_EQ(hero.Ask("/api/champ").GetObject("pvp").GetObject("reward").GetInt("festPoint"), 20);
  EXPECT_EQ(hero.Ask("/api/main").GetObject("fest").GetInt("festPoint"), 20);
}

TEST(PracticeChampionship, InAFightTheChosenCardTakesAFallenOnesPlace) {
  practice::Server server({.situation = "championship-final", .clock = StandingClock});
  Visitor hero(server);
  practice::Fighter own = AsFighter(hero.Self());
  own.resurrections = 1;
  practice::Referee& fight = BeginFight(server.World(), own, AsFighter(server.World(), 1, "Orla", {{1}, {2}, {3}, {4}}),
                                        {.type = practice::Terms::Championship, .firstStarts = true});
  fight.Engine(fight.First()).getMyCard(1)->setDead(true);
  server.World().KeepChanges();
  JSONObject offer(
      hero.Ask("/api/champ/setCard", {{"position", "1"}}).GetObject("pvp").GetArray("appealCards").First());
  // The same address serves the choice before a fight and the replacement within one. As a fight
  // is on, the card has to go to the fallen one's place and not into the deck for the next round,
  // which stays empty.
  practice::Fields choice{{"cardId", std::to_string(offer.GetInt("cardId"))}, {"round", "1"}, {"countStep", "0"}};
  JSONObject move(hero.Ask("/api/champ/chooseCard", choice).GetObject("pvp").GetArray("lastMove").First());
  // Without this check two zeros would pass as the same card below.
  EXPECT_NE(offer.GetInt("cardId"), 0);
  EXPECT_EQ(move.GetObject("card").GetInt("cardId"), offer.GetInt("cardId"));
  EXPECT_THAT(hero.Self().State<Contender>().deck, testing::IsEmpty());
}

TEST(PracticeChampionship, ARewardIsPaidOnceAndItsPicksStayOpen) {
  practice::Server server({.situation = "championship-won", .clock = StandingClock});
  Visitor hero(server);
  int gold = hero.Self().gold, gems = hero.Self().GemShardsOf(3);
  hero.Ask("/api/champ/reward");
  // The second question pays nothing more but still offers the picks, so a player who closed the
  // game in between can make them later.
  JSONObject again = hero.Ask("/api/champ/reward").GetObject("reward");
  EXPECT_EQ(again.GetArray("chooseGems").Length(), 3);
  hero.Ask("/api/champ/reward", {{"gemId", "3"}});
  // Sent twice on purpose: the shards grow by 10 only once. The reward counts as taken when the
  // raise of a card, which has an address of its own, is done as well.
  hero.Ask("/api/champ/reward", {{"gemId", "3"}});
  hero.Ask("/api/main/rewardCardUp",
           {{"upId", again.GetObject("cardsUp").Get("id").ToString()}, {"cardId", "50"}, {"upgradeType", "1"}});
  EXPECT_EQ(hero.Self().gold, gold + 500);
  EXPECT_EQ(hero.Self().GemShardsOf(3), gems + 10);
  EXPECT_FALSE(hero.Ask("/api/champ").GetObject("champ").GetBoolean("hasChampReward"));
}

TEST(PracticeChampionship, TheNextOneIsOpenToTheChampionAndPaysBesideTheRewardThatStillWaits) {
  practice::Server server({.situation = "championship-won", .clock = StandingClock});
  Visitor hero(server);
  server.Shift(58 * 60);
  ASSERT_EQ(hero.Ask("/api/champ/request").GetObject("champ").GetInt("status"), Contender::SignedUp);
  server.Shift(5 * 60);
  hero.Ask("/api/champ");
  server.Shift(5 * 60);
  ASSERT_EQ(hero.Ask("/api/champ").GetObject("champ").GetInt("status"), Contender::Finished) << "out for her absence";

  // A copy and not a reference, since the sums below need the player as she was before the
  // rewards.
  const practice::Player before = hero.Self();
  const JSONObject first = hero.Ask("/api/champ/reward").GetObject("reward");
  hero.Ask("/api/champ/reward", {{"gemId", "1"}});
  hero.Ask("/api/main/rewardCardUp",
           {{"upId", first.GetObject("cardsUp").Get("id").ToString()}, {"cardId", "50"}, {"upgradeType", "1"}});
  // The champion's reward is finished by the gem and the raised card, so this question reaches the
  // one that waited behind it. Silver grows by 50,000 and 1000.
  hero.Ask("/api/champ/reward");
  EXPECT_EQ(hero.Self().gold, before.gold + 500);
  EXPECT_EQ(hero.Self().silver, before.silver + 50'000 + 1000) << "the champion's, and that of the next first day";
  EXPECT_FALSE(hero.Ask("/api/champ").GetObject("champ").GetBoolean("hasChampReward"));
}

TEST(PracticeChampionship, TheStaffStartAndResetIt) {
  practice::Server server({.situation = "admin", .clock = StandingClock, .testServer = true});
  Visitor hero(server);
  // Asks the server anew at every call, so each check sees the effect of the command before it.
  auto champ = [&] { return hero.Ask("/api/champ").GetObject("champ"); };
  hero.Ask("/api/admin/startChamp", {{"time", "10"}, {"time2", "20"}, {"type", "2"}});
  // After the 10 s of the first time the sign-up is open, and the start lies the 20 s of the
  // second time ahead.
  server.Shift(10);
  EXPECT_EQ(champ().GetInt("type"), Contender::Champions);
  EXPECT_EQ(champ().GetInt("phase"), 1);
  EXPECT_EQ(champ().GetLong("start"), server.World().Time() + 20);
  hero.Ask("/api/admin/refreshChamp");
  EXPECT_EQ(champ().GetInt("phase"), 0);
  hero.Ask("/api/moder/passQuals");
  EXPECT_EQ(champ().GetInt("countWin"), 3);
  hero.Ask("/api/moder/resetChampUser");
  EXPECT_EQ(champ().GetInt("status"), Contender::Outside);
  hero.Ask("/api/moder/rewardChamp", {{"type", "3"}, {"countWin", "7"}});
  EXPECT_EQ(hero.Ask("/api/champ/reward").GetObject("reward").GetInt("gold"), 200);
}

}  // namespace
