/*
 * Plays the clan war through its screens together with the practice server's own state, and checks
 * what the player sees against what that server holds. Each test builds its own AtWar world and
 * goes as far as it needs along one path: camp, sign-up, lobby, fight, result. It then disturbs
 * one thing, such as a late or lost answer, a sleep, a restart or a fight decided on the server. A
 * change on the server reaches the screens as the world runs, so the tests wait with Run or
 * RunUntil before they check. Screen facts such as FightFacts and UIClanWar::panel_data are static
 * and are read directly.
 */
#include <gmock/gmock.h>

#include "GameWorld.h"
#include "base/Format.h"
#include "competitions/clan_war/UIClanWar.h"
#include "competitions/clan_war/UIFightClanWarTimer.h"
#include "competitions/clan_war/results/UIClanWarFinish.h"
#include "competitions/clan_war/results/UIClanWarRating_v2.h"
#include "engine/system/Window.h"
#include "fight/screen/table/UIFight.h"
#include "harness/FightStage.h"
#include "harness/WarPath.h"
#include "net/Queue.h"
#include "practice/clan/Clan.h"
#include "practice/fight/Fights.h"
#include "practice/war/War.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "text/TimeTools.h"
#include "ui/toolkit/hints/Bubble.h"

using testing::HasSubstr;

namespace {

// A world with shortcuts to the running war. References from War() and Own() point into the
// practice server's state, so a test can both read the war and rewrite its clocks and counters
// through them.
struct AtWar : GameWorld {
  explicit AtWar(Options options = {}) : GameWorld("clan-war", options) {}

  // Dereferences the running war without a check, so it may only be called while a war is running.
  practice::war::War& War() { return *Practice().State<practice::war::Wars>().running; }
  // Relies on the player having signed up: at() throws for an id that is not among the soldiers.
  practice::war::Soldier& Own() { return War().soldiers.at(Me().id); }
  // Signs another player up by asking the server directly, with a full squad on positions 1 to 4,
  // so no screen takes part. The returned player can go on asking questions in that role.
  OtherPlayer Enlist(const char* role) {
    OtherPlayer other = Other(role);
    other.Ask("/api/clanWar/request", {{"cards", R"([{"position": 1, "cardId": 40}, {"position": 2, "cardId": 1},
                                                     {"position": 3, "cardId": 3}, {"position": 4, "cardId": 7}])"}});
    return other;
  }
  // The order matters: the sign-up is done from the camp, and the lobby is for those who have
  // signed up.
  void EnterLobby() {
    WarPath::OpenCamp(*this);
    WarPath::SignUp(*this);
    WarPath::ToLobby(*this);
  }
  /// Both sides pass or strike until it is that player's turn with as many cards fallen; the last one's position.
  static int LoseCards(practice::Player& player, int count) {
    // Works on the referee and not on the table, so it also serves for a fight that the player on
    // the screen merely watches.
    practice::Referee& fight = *practice::FightOf(player);
    practice::Referee::Side& own = fight.SideOf(player);
    while (!fight.IsOver()) {
      // The engine is asked for anew on each pass, and it sees the fight from the side of the
      // given player: "my" cards and "my" turn are theirs.
      GameManager& rules = fight.Engine(own);
      int fallen = 0, last = 0;
      // Cards are counted by position and not in the order they fell. If those on 2 and 4 are
      // dead, fallen is 2 and last is 4.
      for (int position = 1; position <= 4; ++position)
        if (rules.getMyCard(position)->isDead()) ++fallen, last = position;
      // Enough fallen cards do not end the loop by themselves. It must also be the player's turn,
      // because the callers go on to put a new card in the place of the dead one.
      if (rules.isMyTurn() && fallen >= count) return last;
      // Whoever is on turn moves, and the last argument is true only for the opponent. That is
      // what makes the cards fall on the given player's side.
      fight.MoveFor(rules.isMyTurn() ? own : fight.Other(own), rules.getGameRound()->getCountStep(), !rules.isMyTurn());
    }
    // Positions start at 1, so 0 can only mean that the fight ended before enough cards had
    // fallen. Callers assert on it.
    return 0;
  }
  // Loses the player's own fight first, since a mate's fight is opened from the lobby once the
  // result has been taken.
  void LoseAndWatchAMate() {
    EnterLobby();
    WarPath::ToFight(*this);
    WarPath::EndFight(*this, false);
    WarPath::TakeResult(*this);
    WarPath::WatchAMate(*this);
  }
  // Presses the centre of the window and not a named widget, for screens that take a tap anywhere.
  // The pause before it gives the previous tap's effect time to play.
  void TapMiddle() { Run(0.6).PressAt(Window::PixelSize() * 0.5f).Run(0.1).Release(); }
};

}  // namespace

// Feeds the camp screen made-up wars and compares the view it picks. Several rows fit more than
// one view, so they pin the order of the checks: the first row is signed up like the sixth, but
// its cantRequest of 1 wins and gives error_less16 instead of day_1_signed.
TEST(ClanWar, TheScreenTakesTheFirstViewThatFits) {
  using State = UIClanWar::ClanWarState;
  // Seconds until the start. Rows with 2 and 4 stand close to the border of the start view: 2
  // seconds ahead gives start, while 4 still gives day_1_signed.
  constexpr int kSoon = 60, kInDays = 3 * 24 * 3600;
  const struct {
    int type, status, phase;
    bool canJoin;
    int cantRequest, startsIn;
    State view;
  } cases[] = {
      {1, 1, 1, false, 1, kSoon, State::error_less16},   {2, 1, 0, false, 0, 2, State::start},
      {1, 0, 0, true, 0, kInDays, State::day_n},         {1, 0, 1, true, 3, kSoon, State::day_1_no_sign},
      {1, 0, 3, false, 0, kSoon, State::day_1},          {1, 1, 1, false, 0, 4, State::day_1_signed},
      {1, 5, 2, false, 0, kSoon, State::day_1_finished}, {2, 0, 0, true, 0, kSoon, State::day_2_no_sign},
      {2, 0, 0, false, 0, kInDays, State::day_2},        {2, 1, 1, false, 0, kSoon, State::day_2_signed},
      {2, 5, 2, false, 0, kSoon, State::day_2_finished}, {1, 3, 1, false, 0, kSoon, State::none},
      {1, 0, 1, false, 0, kSoon, State::none},
  };
  AtWar world;
  WarPath::OpenCamp(world);
  for (const auto& one : cases) {
    ClanWarData war;
    // Both ties must list the fields in the same order. Two swapped integers would still compile
    // and test the wrong row.
    std::tie(war.type, war.status, war.phase, war.canJoin, war.cantRequest) =
        std::tie(one.type, one.status, one.phase, one.canJoin, one.cantRequest);
    // The start is set relative to the server's clock at this moment, so the rows do not depend on
    // when the test runs.
    war.start = static_cast<int>(TimeTools::ServerTime) + one.startsIn;
    PanelOf<UIClanWar>()->Set(war);
    // The pointer difference is the row's index in cases, which names the failing row in the
    // output.
    EXPECT_EQ(PanelOf<UIClanWar>()->current_state, one.view) << &one - cases;
  }
}

TEST(ClanWar, WhoTakesPartStaysInSightOfAWindowThatGetsLower) {
  AtWar world;
  // The camp is opened in the tall window and then loses 356 pixels of height, so the panel has to
  // be placed again and cannot keep the position it was given at first.
  Window::Resize(640, 1492);
  world.Run(0.5);
  WarPath::OpenCamp(world);
  Window::Resize(640, 1136);
  world.Run(0.5);
  Ref<Widget> info = world.Find("UIClanWar/infoPanel")->widget();
  EXPECT_LT(info->AreaIn(world.Root()).top, UIRoot::First()->ScreenArea().top);
}

TEST(ClanWar, TheCampsOwnQuestionDoesNotPullBackWhoHasLeft) {
  AtWar world;
  WarPath::OpenCamp(world);
  world.server.DelayNext("/api/clanWar", 1.7);
  int asked = world.server.TimesAsked("/api/clanWar");
  // Waits until the question is really on its way. Leaving earlier would test nothing, because the
  // delayed answer has to arrive at a screen that is already closed: it takes 1.7 seconds, and the
  // run after Back lasts 3.
  world.RunUntil([&] { return world.server.TimesAsked("/api/clanWar") > asked; });
  world.Back().Run(3);
  EXPECT_EQ(StateMachine::State(), GameState::MainMenu);
}

TEST(ClanWar, WhoHasSignedUpMayLeaveAndIsCalledInForTheStart) {
  AtWar world;
  WarPath::OpenCamp(world);
  WarPath::SignUp(world);
  world.Back().Run(8);
  EXPECT_EQ(StateMachine::State(), GameState::MainMenu);
  // The chained call finishes GoTo before SecondsUntil is evaluated, so time spent on changing the
  // screen is not counted twice.
  world.GoTo(GameState::ItemsList).Run(world.Practice().SecondsUntil(world.War().Today().start));
  EXPECT_TRUE(world.RunUntilState(GameState::FightClanWar, 10));
}

TEST(ClanWar, TheLobbysCloseButtonLeadsOutOfTheCampToo) {
  AtWar world;
  SaveManager::SetSaveInt(SaveManager::Keys::AdminMode, 1);
  world.EnterLobby();
  world.Tap("UIFightClanWarPreparing/close").Run(2);
  EXPECT_EQ(StateMachine::State(), GameState::MainMenu);

  // The second visit starts from the chat, from where the war calls the player in. Close must then
  // lead back to the chat, whereas after the way through the camp it led to the main menu.
  world.GoTo(GameState::Chat).RunUntilState(GameState::FightClanWar, 10);
  world.Run(1).Tap("UIFightClanWarPreparing/close").Run(2);
  EXPECT_EQ(StateMachine::State(), GameState::Chat);
}

TEST(ClanWar, ItsFightCallsAwayWhoIsStillInTheArena) {
  AtWar world;
  WarPath::OpenCamp(world);
  WarPath::SignUp(world);
  world.Back();
  world.Settle();
  Queue(RequestTypes::FightEnter);
  world.RunUntilState(GameState::FightPvPWait_v02);
  world.Run(0.5).Tap("UIFightWait_v02/locker");
  ASSERT_TRUE(world.RunUntilState(GameState::FightPvP));
  // Stops one second short of the round, to show that the arena's fight is still the current one
  // before the war's fight takes over.
  world.Run(world.Practice().SecondsUntil(world.War().nextAt) - 1);
  EXPECT_FALSE(FightFacts::fight_status.isClanWar());
  world.RunUntil([] { return FightFacts::fight_status.isClanWar(); }, 5);
  EXPECT_FALSE(practice::FightOf(world.Me())->IsOver());
}

TEST(ClanWar, ALateAnswerToWhoEntersInTheLastSecondsLeavesTheFightOnItsTable) {
  AtWar world;
  WarPath::OpenCamp(world);
  WarPath::SignUp(world);
  world.Back();
  // Timed so that the answer comes after the fight has begun: about 3.6 seconds remain at the tap,
  // the answer takes 7, and so it arrives some 3.4 seconds into the fight. The later run of 5
  // seconds covers that moment.
  world.Settle().Sleep(world.Practice().SecondsUntil(world.War().nextAt) - 4).Run(0.4);
  world.server.DelayNext("/api/clanWar", 7);
  world.Tap("UIMainMenu/clanWar");
  ASSERT_TRUE(world.RunUntilState(GameState::FightPvP));
  world.Run(5);
  // The late answer must not turn the table of a running fight into a preview.
  EXPECT_FALSE(PanelOf<UIFight>()->is_preview);
}

TEST(ClanWar, AFightLeadsBackToTheWarAndNotToWhereThePlayerWasCalledAway) {
  AtWar world;
  WarPath::OpenCamp(world);
  WarPath::SignUp(world);
  world.Back().Run(3);
  world.GoTo(GameState::PromoDailyBanner);  // the last of the day's banners is closed
  // The long limit covers the whole wait for the war's start, during which nothing is tapped.
  ASSERT_TRUE(world.RunUntilState(GameState::FightClanWar, 200));
  WarPath::ToFight(world);
  WarPath::EndFight(world, false);
  WarPath::TakeResult(world);
  EXPECT_EQ(StateMachine::State(), GameState::FightClanWar);
}

TEST(ClanWar, AMatesGiftTakesAFallenCardsPlaceAndTheWinIsCountedEverywhere) {
  AtWar world;
  OtherPlayer mate = world.Enlist("mate");
  world.EnterLobby();
  // The gift is made before the fight, so that it is already among the player's gifts when a card
  // falls.
  mate.Ask("/api/clanWar/giveCard", {{"userId", std::to_string(world.Me().id)}, {"cardId", "2"}});
  world.RunUntilShown("giftNotification/movableObject");
  EXPECT_THAT(world.Text("giftNotification/textLabel"), HasSubstr("Lissa"));

  WarPath::ToFight(world);
  EXPECT_TRUE(world.IsShown("clanWarTimer"));
  int position = world.LoseCards(world.Me(), 1);
  ASSERT_NE(position, 0);
  world.Sleep(0.1);  // the table takes the fight as it stands
  Ref<UIFight> table = PanelOf<UIFight>();
  // A dead card cannot be replaced at once; the table has to mark it as changeable first.
  world.RunUntil([&] { return table->GetCard(world.Me().id, position)->IsChangable(); });
  table->ChangeDeadCard(*table->GetCard(world.Me().id, position));
  world.RunUntilState(GameState::CardSelectionInFight);
  // The offered card and the number of gifts are noted before the tap, as the choice uses the gift
  // up.
  int offered = UIClanWar::panel_data.setCards.front().id;
  std::size_t gifts = world.Own().gifts.size();
  world.Run(1).Tap("UICardSelectionCommon/m_Button");
  world.RunUntilState(GameState::FightPvP);
  // Waits for the position to hold a living card again. The replacement must appear on the same
  // position, with the offered id, and cost exactly one gift.
  world.RunUntil([&] { return !table->GetCardGM(world.Me().id, position)->isDead(); });
  EXPECT_EQ(table->GetCardGM(world.Me().id, position)->getCardId(), offered);
  EXPECT_EQ(world.Own().gifts.size(), gifts - 1);

  WarPath::EndFight(world, true);
  WarPath::TakeResult(world);
  world.RunUntilState(GameState::FightClanWar);
  world.Run(2.5);
  EXPECT_EQ(world.Text("mate1/prestigeLabel"), "30");
  EXPECT_EQ(world.Text("topInfo/fightCounter"), "Бой 2 из 3");
  world.Tap("UIFightClanWar/buttons3").Run(1);
  EXPECT_EQ(world.Text("entry1/middleStringLabel"), "День 1");
  std::string history;
  // Collects the entries until one is not shown, because the test does not rely on which line of
  // the history tells of the win.
  for (int line = 1; world.IsShown(Format("entry{0}", line)); ++line)
    history += world.Text(Format("entry{0}/textLabel", line));
  EXPECT_THAT(history, HasSubstr("Aldric одерживает победу"));
}

TEST(ClanWar, WhoHasNoCardLeftIsAskedToSummonOneAndCannotGiveUp) {
  AtWar world;
  OtherPlayer mate = world.Enlist("mate");
  world.EnterLobby();
  mate.Ask("/api/clanWar/giveCard", {{"userId", std::to_string(world.Me().id)}, {"cardId", "2"}});
  WarPath::ToFight(world);
  // With four fallen cards LoseCards can only return 4, and only while the fight goes on. The
  // mate's gift is the card that can still be summoned, so the player is asked for it and may not
  // give up.
  ASSERT_NE(world.LoseCards(world.Me(), 4), 0);
  world.Sleep(0.1);  // the table takes the fight as it stands
  world.RunUntil([] { return PanelOf<UIFight>()->MyTurn(); });
  world.Run(6);
  EXPECT_EQ(PanelOf<UIFight>()->text_center_animator->usual_text->Text(), "Выберите карту вместо погибшей");
  EXPECT_FALSE(FightFacts::giveUp_is_available);
}

TEST(ClanWar, TheClockThatMovesForThePlayerPutsTheChosenCardAway) {
  AtWar world;
  world.EnterLobby();
  WarPath::ToFight(world);
  UIFight& table = *PanelOf<UIFight>();
  // A card can be chosen only when the turn is the player's, the start is over and no animation
  // plays.
  world.RunUntil([&] { return table.MyTurn() && !table.waiting_starting && !table.fight_animation->IsPlaying(); });
  // Tries the positions in turn until one is accepted, since not every card need be selectable.
  for (int position = 1; position <= 4 && !table.selected_card; ++position)
    table.OnCardSelect(*table.GetCardObject(position, true));
  ASSERT_TRUE(table.selected_card);
  // Sets the clock in all bouts, which spares looking up the player's own. The time runs out
  // almost at once and the step goes up without a move by the player, so the selection has to be
  // dropped.
  for (practice::war::Bout& bout : world.War().bouts) bout.secondsLeft.fill(0.1);
  int step = table.CountStep();
  world.RunUntil([&] { return table.CountStep() > step; });
  EXPECT_FALSE(table.selected_card);
  world.Run(0.5);
  EXPECT_FALSE(world.IsShown("UIFight/help_my"));
}

TEST(ClanWar, AGiftWithALostAnswerCountsOnceAndTheGiverWatchesTheMateSummonIt) {
  AtWar world;
  OtherPlayer mate = world.Enlist("mate");
  world.EnterLobby();
  std::string row = "mate2";
  // Looks for the mate's row by name instead of relying on the order of the list. If she stands in
  // the fourth row, the loop tries mate2, mate3 and mate4 and leaves row at the last; it gives up
  // at mate9.
  for (int i = 2; world.Text(row + "/nameLabel") != "Lissa" && i < 9;) row = "mate" + std::to_string(++i);
  world.server.LoseNextAnswer("/api/clanWar/giveCard");
  world.Tap(row + "/buttonAddSprite").Run(1).Tap("UICardSelectionCommon/m_Card").Run(1);
  EXPECT_FALSE(world.IsShown("chooseTimerLabel")) << "no move's time runs here";
  world.Tap("UIBigCardInfo/customButton");
  world.RunUntil([&] { return world.Text("UIFightClanWarPreparing/bottomLabel").ends_with(": 1"); });
  // The client asks again after the lost answer, so the server hears the same gift twice. It must
  // still be recorded once, or the mate would get two cards.
  EXPECT_EQ(world.server.TimesAsked("/api/clanWar/giveCard"), 2);
  ASSERT_EQ(world.Own().given.size(), 1u);
  const int gift = world.Own().given.front();

  WarPath::ToNextRound(world);
  // The mate asks the server herself before her fight. A rival who asks nothing after enlisting
  // loses without one, and there would be nothing to watch.
  mate.Ask("/api/clanWar");
  WarPath::ToFight(world);
  WarPath::EndFight(world, false);
  WarPath::TakeResult(world);
  world.RunUntilShown(row + "/InfightLabel");
  world.Run(1.6).Tap(row);
  world.RunUntilState(GameState::FightPvP);
  EXPECT_TRUE(FightFacts::fightView.isOnlineView);

  practice::Player& lissa = *world.Practice().PlayerById(mate.id);
  practice::Referee& fight = *practice::FightOf(lissa);
  // The mate has no screen here, so her choice of spell and her moves are made through the referee
  // and direct questions.
  fight.ChooseSpell(fight.SideOf(lissa), lissa.spells.front());
  Ref<UIFight> table = PanelOf<UIFight>();
  world.Run(1).RunUntil([&] { return !table->waiting_starting; });
  world.Run(2);
  int position = world.LoseCards(lissa, 1);
  ASSERT_NE(position, 0);
  // First the position of the fallen card is named, then the card for it. The watcher's table must
  // show the gift in that very place.
  mate.Ask("/api/clanWar/setCard", {{"position", std::to_string(position)}});
  mate.Ask("/api/clanWar/chooseCard", {{"cardId", std::to_string(gift)}});
  world.RunUntil([&] { return table->GetCardGM(mate.id, position)->getCardId() == gift; });

  // The first side has to be the mate's: the splash must name her as winner, and her row must gain
  // the 30 points of a win.
  fight.Win(fight.First());
  world.RunUntilState(GameState::RewardTemp, 90);
  world.RunUntilShown("ClanWarFight_Undertape");
  EXPECT_EQ(world.Find("ClanWarFight_splashList1")->GetAllBelow<Label>().front()->Text(), "Lissa");
  WarPath::TakeResult(world);
  world.RunUntilState(GameState::FightClanWar);
  EXPECT_EQ(world.Text(row + "/prestigeLabel"), "30");
}

TEST(ClanWar, ARestartLeadsBackIntoTheLobbyAndIntoTheFight) {
  // The world is not started here, because PlayAndKill runs whole lives of the game. The second
  // life must come up in the lobby and the third in the fight, with no steps through the menu.
  AtWar world({.start = false});
  world.PlayAndKill([&] { world.EnterLobby(); });
  world.PlayAndKill([&] {
    world.RunUntilState(GameState::FightClanWar);
    WarPath::ToNextRound(world);
    world.RunUntilState(GameState::FightPvP);
  });
  world.Start().RunUntil([] { return FightFacts::fight_status.isClanWar(); });
}

TEST(ClanWar, WhoWakesInTheNextRoundIsTakenToItsFight) {
  AtWar world;
  world.EnterLobby();
  WarPath::ToFight(world);
  const std::string before = FightFacts::panel_data.uniqueId;
  practice::Referee& fight = *practice::FightOf(world.Me());
  // The fight is decided on the server alone, while the client still shows it. After the sleep
  // past the next round, a changed uniqueId proves that the player was moved on to a new fight.
  fight.Win(fight.SideOf(world.Me()));
  world.Sleep(world.Practice().SecondsUntil(world.War().nextAt) + 5);
  world.RunUntil([&] { return FightFacts::panel_data.uniqueId != before; });
}

TEST(ClanWar, AResultThatIsSlowToComeIsWaitedFor) {
  AtWar world;
  world.EnterLobby();
  WarPath::ToFight(world);
  // Slows down each question for the result, where DelayNext would slow only one. The count at the
  // end proves that the delayed question was asked at all.
  world.server.trouble = [](const practice::Question& question) {
    return TestServer::Trouble{.delay = question.path == "/api/clanWar/last" ? 4.0 : 0};
  };
  WarPath::EndFight(world, false);
  EXPECT_GT(world.server.TimesAsked("/api/clanWar/last"), 0);
}

TEST(ClanWar, AnOpponentWhoStaysAwayLosesWithoutAFight) {
  AtWar world;
  OtherPlayer rival = world.Enlist("rival");
  world.EnterLobby();
  WarPath::ToNextRound(world);
  world.RunUntilState(GameState::RewardTemp);
  world.RunUntilShown("ClanWarFight_Undertape");
  EXPECT_EQ(world.Find("ClanWarFight_Undertape")->GetAllBelow<Label>().front()->Text(),
            "Ваш противник не явился на бой");
  WarPath::TakeResult(world);
  world.RunUntilState(GameState::FightClanWar);
  EXPECT_EQ(std::pair(world.Own().prestige, world.War().soldiers.at(rival.id).prestige), std::pair(30, 0));
}

TEST(ClanWar, TheRewardComesOnceWithItsCardBackAndTheScreenTakesTouchesAfterwards) {
  AtWar world;
  world.Enlist("rival");
  world.EnterLobby();
  WarPath::ToNextRound(world);
  world.RunUntilState(GameState::RewardTemp);
  WarPath::TakeResult(world);
  WarPath::SleepThroughWar(world);
  int silver = world.Me().silver, prize = UIClanWar::panel_data.personalReward.silver;

  world.Settle().Tap("prestigePanel/positionToggle").Run(1);
  // The server has paid by the time the answer is lost, and the question is repeated. The silver
  // must grow by the prize once, not twice.
  world.server.LoseNextAnswer("/api/clanWar/reward");
  world.Tap("personalRewardButton").RunUntilShown("chestReward");
  EXPECT_EQ(StateMachine::State(), GameState::ClanWarResult) << "the card back comes out of the chest, and only there";
  // The limit of 20 taps ends the test even if the chest never closes.
  for (int taps = 0; taps < 20 && world.IsShown("chestReward"); ++taps) world.TapMiddle();
  EXPECT_EQ(world.Text("personalRewardInfoLabel"), "Награда получена");
  EXPECT_EQ(world.Me().silver, silver + prize);
  // Without this a prize of 0 would let the comparison above pass with nothing paid.
  EXPECT_GT(prize, 0);
  world.CheckHeader();
  world.Tap("UIClanWarResult/close");
  world.RunUntilState(GameState::ClanWar);
}

TEST(ClanWar, TheClockRunsOnInSleepStandsInAPauseAndTellsOfItsEndOnce) {
  AtWar world;
  auto& timer = world.Open<UIFightClanWarTimer>();
  ArrangedFacts::running.panel_data.moveTimeLeftTimer = 49;
  ArrangedFacts::running.ClanWarTimerIsActive = true;
  timer.FirstInit();
  // 40 seconds asleep and 50 frames of 0.1 make 45, so 4 of the 49 seconds are left. The next 20
  // frames are paused and must take nothing more away.
  world.Sleep(40).Frames(50, 0.1);
  EXPECT_NEAR(timer.lastSeconds, 4, 0.5);
  ArrangedFacts::running.ClanWarTimerIsActive = false;
  world.Frames(20, 0.1);
  EXPECT_NEAR(timer.lastSeconds, 4, 0.6);
  ArrangedFacts::running.ClanWarTimerIsActive = true;
  ArrangedFacts::running.panel_data.moveTimeLeftTimer = 2;
  // Three seconds against two left: the clock stops at 0:00 and does not go below. Six seconds
  // later the bubble must be gone and must not have been raised again.
  world.Frames(30, 0.1);
  EXPECT_EQ(timer.label->Text(), "0:00");
  EXPECT_TRUE(Bubble::IsActive());
  world.Frames(60, 0.1);
  EXPECT_FALSE(Bubble::IsActive());
  EXPECT_EQ(timer.lastSeconds, 0);
}

TEST(ClanWar, WithTheTimeUsedUpTheServerMovesAndTheDaysLastFightBringsAGem) {
  AtWar world;
  world.EnterLobby();
  // Both counters are set to 2 together, so the coming fight is the third and last of the day.
  world.War().round = world.Own().roundsDone = 2;
  world.War().starts[1] = {1, 2};
  WarPath::ToFight(world);
  world.War().BoutOf(world.Me().id)->secondsLeft[0] = 3;
  Ref<UIFight> table = PanelOf<UIFight>();
  world.RunUntil([&] { return world.Text("clanWarTimer/label") == "0:00"; });
  int step = table->CountStep();
  world.RunUntil([&] { return table->CountStep() > step; }, 30);
  const FightCentralText_v3& banner = *table->text_center_animator;
  bool isAsked = false;
  // Called on each poll: it remembers whether the prompt was ever visible, which a single look at
  // the end could miss, and reports when the fight is more than three steps on from step.
  auto goesOn = [&] {
    isAsked |= banner.line->IsActive() && banner.usual_text->Text() == Loc::Get("Выберите кем ходить");
    return table->CountStep() > step + 3;
  };
  world.RunUntil(goesOn, 30);
  EXPECT_FALSE(isAsked);
  EXPECT_FALSE(table->restore_process);

  WarPath::EndFight(world, true);
  WarPath::TakeResult(world);  // one of its taps picks the gem in the middle
  EXPECT_EQ(PanelOf<UIClanWar>()->current_state, UIClanWar::ClanWarState::day_1_finished);
  EXPECT_EQ(world.server.TimesAsked("/api/clanWar/rewardFight"), 1);
}

TEST(ClanWar, WhoStopsWatchingAComputersFightIsBackInTheLobbyForTheNextOne) {
  AtWar world;
  world.LoseAndWatchAMate();
  world.RunUntil([] { return PanelOf<UIFight>()->CountStep() > 0 && !PanelOf<UIFight>()->waiting_starting; });
  world.Tap("fightPlayback/buttonClose").Run(0.5).Tap("UICommonDialog/button_1");
  world.RunUntilState(GameState::FightClanWar);
  WarPath::ToFight(world);
  EXPECT_TRUE(FightFacts::fightView.isNormalView());
}

TEST(ClanWar, WhoStillWatchesWhenTheNextRoundBeginsIsTakenToTheirOwnFight) {
  AtWar world;
  world.LoseAndWatchAMate();
  world.Sleep(world.Practice().SecondsUntil(world.War().nextAt));
  // Watching also happens in the FightPvP state, so the state alone would already be true. The
  // normal view is what tells the player's own fight from the mate's.
  world.RunUntil([] { return StateMachine::State() == GameState::FightPvP && FightFacts::fightView.isNormalView(); },
                 20);
  EXPECT_EQ(world.War().round, 2);
  EXPECT_FALSE(world.IsShown("troubleSign"));
}

TEST(ClanWar, TheResultOfAWatchedFightLeadsBackByItself) {
  AtWar world;
  world.LoseAndWatchAMate();
  world.RunUntil([] { return !PanelOf<UIFight>()->waiting_starting; });
  // Ends all fights that still exist, so the watched one is among them whichever bout it belongs
  // to. Find gives null for a bout whose fight is gone.
  for (const practice::war::Bout& bout : world.War().bouts)
    if (practice::Referee* fight = world.Practice().Find<practice::Referee>(bout.fight)) fight->Win(fight->First());
  world.RunUntilState(GameState::RewardTemp);
  // Nothing is tapped in between; the result of a watched fight has to close by itself.
  world.RunUntilState(GameState::FightClanWar, 5);
}

TEST(ClanWar, ItsCampsOwnRefreshLeadsNobodyBackThere) {
  AtWar world;
  WarPath::OpenCamp(world);
  const int asked = world.server.TimesAsked("/api/clanWar");
  world.server.DelayNext("/api/clanWar", 1);
  // The refresh must be under way before the tap, so that its answer arrives a second later on
  // another screen.
  world.RunUntil([&] { return world.server.TimesAsked("/api/clanWar") > asked; });
  world.Tap("dialog_gold/button_bottom");
  world.RunUntilState(GameState::ChampionshipShedule);
  EXPECT_TRUE(world.Run(3).IsShown("UIChampionshipShedule"));
}

TEST(ClanWar, WhoStillLooksAtTheRewardIsLedBackBeforeTheNextFight) {
  AtWar world;
  world.EnterLobby();
  WarPath::ToFight(world);
  WarPath::EndFight(world, true);
  world.RunUntilShown("UIClanWarNextFight/timeLeft");
  ASSERT_EQ(StateMachine::State(), GameState::RewardTemp);
  world.Tap("UIReward_v03/tap").Run(1).Tap("UIReward_v03/tap");  // the safe is about to take the gold
  world.RunUntilShown("safe_token");
  // Runs on from ten seconds before the round to about six, where the player must already be in
  // the lobby although the reward was never tapped to its end.
  world.Sleep(world.Practice().SecondsUntil(world.War().nextAt) - 10).Run(4);
  EXPECT_EQ(StateMachine::State(), GameState::FightClanWar);
  EXPECT_FALSE(world.IsShown("UIClanWarNextFight"));
  world.CheckHeader();

  WarPath::ToFight(world);
  WarPath::EndFight(world, false);
  // The safe's animation was cut short by the way back, and the next reward, after a defeat, must
  // not show what was left of it.
  EXPECT_FALSE(world.IsShown("safe_token"));
}

TEST(ClanWar, ARecruitAndALatecomerAreToldWhyNot) {
  AtWar world;
  auto& member = world.Me().State<practice::Membership>();
  member.rank = practice::ClanRank::Recruit;
  member.joinedAt = world.Practice().Time();
  WarPath::OpenCamp(world);
  world.Tap("dialog_gold/button_top").Run(0.5);
  EXPECT_EQ(world.Text("bubble_text"), Loc::Get("Участвовать могут игроки которые пробыли в клане больше 3 дней"));
  EXPECT_FALSE(world.IsShown("squad_dialog"));

  // Only the rank changes. The joining time stays at the present moment, so the way to the squad
  // dialog opens through the rank alone.
  world.Me().State<practice::Membership>().rank = practice::ClanRank::Veteran;
  world.Enlist("rival");
  world.Run(5.5).Tap("dialog_gold/button_top").Run(0.3);
  world.War().nextAt = world.Practice().Time();  // the first round begins without the player
  world.Tap("buttons2block/fight").RunUntilShown("UICommonDialog/text");
  // The dialog was opened while signing up was still possible, so the refusal comes with the
  // answer, and the camp then changes to the view of a war going on without the player.
  EXPECT_EQ(world.Text("UICommonDialog/text"), Loc::Get("Вы не успели записаться"));
  EXPECT_EQ(PanelOf<UIClanWar>()->current_state, UIClanWar::ClanWarState::day_2);
}

TEST(ClanWar, TheResultsOwnScreenLeadsFromPrestigeToFestivalPointsAndBackToTheCamp) {
  using State = UIClanWarFinish::State;
  AtWar world;
  UIClanWarFinish& screen = *PanelOf<UIClanWarFinish>();
  // The reward names no gold, so that part must stay hidden beside the silver. The button leads
  // from prestige to silver, then to the festival points and at last to the camp.
  screen.Set(1, true, false, JSONObject::Parse(R"({"skipped": true,
      "reward": {"prestige": 30, "silver": 1500, "userExp": 20, "festPoint": 5}})"));
  world.GoTo(GameState::ClanWarReward).Run(1);
  EXPECT_EQ(world.Text("UIClanWarFinish/prestigeLabel"), "30");
  world.Tap("bigButton").Run(1);
  EXPECT_TRUE(world.IsShown("UIClanWarFinish/silverReward"));
  EXPECT_FALSE(world.IsShown("UIClanWarFinish/goldReward"));
  world.Tap("bigButton").RunUntil([&] { return screen.state == State::PUMPKINS; });
  world.Run(1).Tap("bigButton");
  world.RunUntilState(GameState::ClanWar);
}

TEST(ClanWar, TheRatingAsksForMoreAtItsEndUntilAPageIsShort) {
  AtWar world;
  WarPath::OpenCamp(world);
  // The second page begins with place 30 again, as the client asks from the last place it has. The
  // 30 and 6 rows must give 35 entries, and the 6 rows mark the end, so further drags ask for
  // nothing.
  for (auto [first, last] : {std::pair(1, 30), {30, 35}}) {
    JSONArray rows;
    for (int place = first; place <= last; ++place)
      rows.Add(JSONObject().Add("id", place).Add("clanId", place).Add("name", "Clan").Add("avatarId", 1));
    world.server.Next("/api/clanWar/rating", JSONObject().Add("clanWar", JSONObject().Add("rating", rows)).ToString());
  }
  world.Tap("UIClanWar/rating");
  world.Settle();
  for (int drags = 0; drags < 12; ++drags) world.Drag("UIClanWarRating_v2/VULValue", {0, 350}).Run(0.4);
  EXPECT_EQ(PanelOf<UIClanWarRating_v2>()->VULValue->listOfElements.size(), 35u);
  EXPECT_EQ(world.server.TimesAsked("/api/clanWar/rating"), 2);
  EXPECT_EQ(world.server.LastAsked("/api/clanWar/rating").Number("from"), 30);
}
