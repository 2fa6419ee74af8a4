/*
 * Checks the towers, whose floors are fights won in order within a limited time, both on the
 * screens and by asking the practice server directly. A tower is first opened with finished tasks,
 * then a floor is asked for, and its fight is decided on the server by letting one side give up.
 * Progress, the time left and the summons live on the server, and the tests read them back from
 * "/api/tower" or from the labels. Situation "towers" begins with the first tower open and two
 * floors passed, so floor 3 is next.
 */
#include "Reveller.h"
#include "events/towers/UITowersMain.h"
#include "practice/Deed.h"
#include "practice/fight/Fights.h"

namespace {

// A player for the towers, without spells. Ask and AskForFloor go straight to the server, Fight
// goes through the screens, and both ways end a fight with EndFight.
struct Climber : Reveller {
  explicit Climber(const std::string& situation) : Reveller(situation) { Me().spells.clear(); }

  JSONObject Ask(const std::string& path, practice::Fields fields) { return Self().Ask(path, std::move(fields)); }
  JSONObject AskForFloor(int floor) {
    return Ask("/api/tower/openStage", {{"towerId", "1"}, {"stage", std::to_string(floor)}});
  }
  void OpenFirstTower() {
    Go("UIMainMenu/towerObject", GameState::Towers).Go("towersList1/open", GameState::TowerDetailed);
  }
  /// On the server; gives the fight's reward.
  JSONObject EndFight(bool wins) {
    // A fight must be on, because the result of FightOf is used without a check.
    practice::Referee& fight = *practice::FightOf(Me());
    practice::Referee::Side& own = fight.SideOf(Me());
    // GiveUp takes the side that loses, so a win is the other side giving up. The reward is read
    // only after that.
    fight.GiveUp(wins ? fight.Other(own) : own);
    return own.reward;
  }
  void Fight(const std::string& floor, bool wins) {
    Go(floor + "/background", GameState::FightPvP);
    // The fight may be decided only once it has really started on the screen. The label is read
    // before that, while all 3 summons are still there.
    RunUntil([] { return !PanelOf<UIFight>()->waiting_starting; });
    EXPECT_EQ(Text("UIFightTowerPanel/myResurrectLabel"), "3");
    EndFight(wins);
    RunUntilState(GameState::TowerReward);
  }
};

}  // namespace

TEST(Towers, ThePriceNamesTheWaysThatAreStillOpen) {
  GameWorld world("beginner");
  // What was paid is taken off the price: 4 clan tasks less 1 leave 3. If nothing is left of one
  // way, as with 1 less 1, the text is empty even though missions remain. In the last case 1 less
  // 2 drops the clan tasks alone, gold isn't named either, and the mission stays.
  const std::pair<const char*, const char*> cases[] = {
      {"", ""},
      {R"({"type": "DAILY_TASK", "price": 21})", "21 ежедневное задание"},
      {R"({"type": "MISSION", "price": 12}, {"type": "CLAN_TASK", "price": 4, "paymentUnit": 1})",
       "12 миссий или 3 клановых задания"},
      {R"({"type": "MISSION", "price": 2}, {"type": "CLAN_TASK", "price": 1, "paymentUnit": 1})", ""},
      {R"({"type": "CLAN_TASK", "price": 1, "paymentUnit": 2}, {"type": "GOLD", "price": 9}, {"type": "MISSION", "price": 1})",
       "1 миссию"},
  };
  for (auto [prices, text] : cases)
    EXPECT_EQ(TowerData(JSONObject::Parse(std::string(R"({"prices": [)") + prices + "]}")).GetPriceText(), text);
}

TEST(Towers, ATaskOpensOneAndAWonFloorLightsTheNext) {
  Climber world("veteran");
  world.OpenFirstTower();
  world.Tap("UITowerDetailed/button").Settle();
  EXPECT_EQ(world.server.TimesAsked("/api/tower/openTower"), 0);
  // The finished task reaches the screen only on a new visit, hence the way out to the main menu
  // and back.
  practice::Announce(world.Me(), {practice::Deed::FinishedDailyTask});
  world.Go("UITowerDetailed/close", GameState::Towers).Go("portal", GameState::MainMenu);
  world.OpenFirstTower();
  world.server.LoseNextAnswer("/api/tower/openTower");
  world.Tap("UITowerDetailed/button").RunUntilShown("stage1/swords");

  world.Fight("stage1", false);
  world.Run(3).Back().RunUntil([] { return StateMachine::State() == GameState::TowerDetailed; });
  // Read after the lost fight, so that the 300 silver can come only from the win. The loss must
  // leave floor 1 open for another try.
  const int silver = world.Settle().Me().silver;
  world.Fight("stage1", true);
  EXPECT_EQ(world.Run(1).Text("UITowerReward/playbackWinnerLabel"), "Этаж пройден!");
  const RewardData spoils = world.WatchReward(GameState::TowerDetailed);
  ASSERT_EQ(spoils.boosters.size(), 1u);
  EXPECT_EQ(spoils.boosters.front().silver, 300);
  EXPECT_EQ(spoils.boosters.front().exp, 10);
  EXPECT_FALSE(spoils.GetResources().HasResources()) << "the chest holds everything, and nothing is shown twice";
  EXPECT_EQ(world.Me().silver, silver + 300);
  world.CheckHeader();
  EXPECT_TRUE(world.IsShown("stage1/completeLabel") && world.IsShown("stage2/swords") &&
              world.IsShown("stage3/locker"));
}

TEST(Towers, FloorsPayOnceAndInTheirOrderUntilTheTimeIsUp) {
  Climber world("towers");
  // Gives the reward of a won floor, which is empty if the floor has paid before: it can be fought
  // again, but for nothing.
  auto win = [&](int floor) {
    EXPECT_TRUE(world.AskForFloor(floor).ContainsKey("pvp")) << floor;
    return world.EndFight(true);
  };
  EXPECT_TRUE(world.AskForFloor(4).ContainsKey("error")) << "the third is skipped";
  EXPECT_FALSE(win(2)) << "it has paid";
  EXPECT_EQ(win(3).GetInt("silver"), 600);

  // One minute past the tower's 45. Opening it again starts from floor 1, yet floors 1 to 3 stay
  // paid, and only 4 and 5 bring something new.
  world.Practice().Shift(46 * 60);
  EXPECT_TRUE(world.AskForFloor(4).ContainsKey("error"));
  ASSERT_FALSE(world.Ask("/api/tower/openTower", {{"towerId", "1"}}).ContainsKey("error"));
  for (int floor : {1, 2, 3}) EXPECT_FALSE(win(floor)) << floor;
  EXPECT_FALSE(win(4).ContainsKey("towerStats"));
  EXPECT_TRUE(win(5).ContainsKey("towerStats"));
  EXPECT_TRUE(TowersData(world.Ask("/api/tower", {}).GetObject("tower")).GetTower(1)->finished);
  EXPECT_TRUE(world.Ask("/api/tower/openTower", {{"towerId", "3"}}).ContainsKey("error")) << "too few tasks";
}

TEST(Towers, EachOpeningTakesOneTaskAndPaysAnewAfterARestAndInTheNextOccasion) {
  Climber world("towers");
  auto open = [&] { return !world.Ask("/api/tower/openTower", {{"towerId", "1"}}).ContainsKey("error"); };
  for (int floor : {3, 4, 5}) {
    world.AskForFloor(floor);
    world.EndFight(true);
  }
  EXPECT_FALSE(open()) << "it rests";
  // The shifts add up. After 45 minutes the passed tower has rested and pays anew, 180 more lead
  // into the next occasion, and 60 more stay within it, where floor 1 has already paid.
  for (auto [minutes, silver] : {std::pair(45, 300), {180, 300}, {60, 0}}) {  // the last time it wasn't passed
    world.Practice().Shift(minutes * 60);
    ASSERT_TRUE(open()) << minutes;
    world.AskForFloor(1);
    EXPECT_EQ(world.EndFight(true).GetInt("silver"), silver) << minutes;
  }
  world.Practice().Shift(90 * 60);
  EXPECT_FALSE(open()) << "no task is left";
}

TEST(Towers, AFloorThatWasBegunInTimeCountsHoweverLongItTakes) {
  for (int minutes : {46, 3 * 60}) {  // past the tower's time, and that of all towers
    Climber world("towers");
    ASSERT_TRUE(world.AskForFloor(3).ContainsKey("pvp"));
    world.Practice().Shift(minutes * 60);
    // Lets the server notice the time that has passed while the fight is still on. The floor then
    // pays its 600, but the closed tower is back at stage 0.
    world.Ask("/api/main", {});
    EXPECT_EQ(world.EndFight(true).GetInt("silver"), 600) << minutes;
    EXPECT_EQ(TowersData(world.Ask("/api/tower", {}).GetObject("tower")).GetTower(1)->currentStage, 0);
  }
}

TEST(Towers, WhoTapsOnWhereATowerWasChosenBeginsNoFight) {
  Climber world("towers");
  world.OpenFirstTower();
  world.Go("UITowerDetailed/close", GameState::Towers);
  // Kept from the list of towers, because the button is gone once the tower opens. The later taps
  // land on whatever the next screen has in that place, and must not start a floor.
  const Vec2 finger = Window::SceneToPixel(world.Find("towersList1/open")->WorldPosition());
  for (int taps = 0; taps < 12; ++taps) world.PressAt(finger).Release().Run(0.3);
  EXPECT_EQ(StateMachine::State(), GameState::TowerDetailed);
}

TEST(Towers, AScreenLeftOpenSeesItsTowerClose) {
  Climber world("towers");
  world.OpenFirstTower();
  world.Sleep(40 * 60).Settle();
  EXPECT_EQ(world.Text("UITowerDetailed/towerOpenedLabel"), "Пройдите башню за 5 минут");
  // 40 and 5 minutes use up the tower's 45 while its screen stays open, so the floors must lock
  // without a new visit.
  world.Sleep(5 * 60).Settle();
  EXPECT_TRUE(world.IsShown("UITowerDetailed/button") && world.IsShown("stage3/locker"));
  world.Go("UITowerDetailed/close", GameState::Towers);
  EXPECT_EQ(world.Text("towersList1/towerName"), "Смотровая Башня") << "without a count of its floors";
}

TEST(Towers, SummonsCountForTheWholeTower) {
  Climber world("towers");
  for (practice::Card& card : world.Me().cards) card = {.cardId = card.cardId};  // weak enough to fall
  world.OpenFirstTower();
  world.Go("stage3/background", GameState::FightPvP);
  // Each pass runs one second, at most 400 in all. Autofight is switched on whenever it is found
  // off, but not before the fight has started or after it has ended.
  for (int second = 0; second < 400 && StateMachine::State() != GameState::TowerReward; ++second)
    if (world.Run(1).IsShown("autofightButton/sprite_off") && !PanelOf<UIFight>()->waiting_starting &&
        StateMachine::State() == GameState::FightPvP)
      world.Tap("autofightButton/button");
  ASSERT_EQ(StateMachine::State(), GameState::TowerReward);
  const int left = FightFacts::panel_data.resurrectCards;
  EXPECT_LT(left, 3);
  // The server keeps the same number as the fight's panel, so summons used on this floor are
  // missing on the next.
  EXPECT_EQ(TowersData(world.Ask("/api/tower", {}).GetObject("tower")).GetTower(1)->currentCountAppeal, left);
}

TEST(Towers, TheTopOfTheHardOneRaisesACard) {
  Climber world("towers");
  // Three missions pay for the third tower. Its first six floors are won on the server, and only
  // the seventh is played on the screen.
  practice::Announce(world.Me(), {.kind = practice::Deed::FinishedMission, .count = 3});
  ASSERT_FALSE(world.Ask("/api/tower/openTower", {{"towerId", "3"}}).ContainsKey("error"));
  for (int floor = 1; floor < 7; ++floor) {
    world.Ask("/api/tower/openStage", {{"towerId", "3"}, {"stage", std::to_string(floor)}});
    world.EndFight(true);
    practice::LeaveFight(world.Me());
  }
  const int levels = world.LevelsOfAllCards();
  world.Go("UIMainMenu/towerObject", GameState::Towers).Go("towersList3/open", GameState::TowerDetailed);
  // Brings the top floor into reach before it is tapped.
  world.Drag("stage2/background", {0, -500});
  world.Settle();
  world.Go("stage7/background", GameState::FightPvP).RunUntil([] { return !PanelOf<UIFight>()->waiting_starting; });
  world.EndFight(true);
  world.RunUntilState(GameState::TowerReward);
  EXPECT_EQ(world.Run(3).Text("UITowerReward/playbackWinnerLabel"), "Башня пройдена!");
  world.Back();
  world.TakeReward(GameState::TowerDetailed);
  EXPECT_EQ(world.LevelsOfAllCards(), levels + 1);
  world.CheckHeader();
}

TEST(Towers, WhoIsCutOffAtTheTopRaisesTheCardInTheShop) {
  Climber world("towers");
  practice::Announce(world.Me(), {.kind = practice::Deed::FinishedMission, .count = 3});
  world.Ask("/api/tower/openTower", {{"towerId", "3"}});
  for (int floor = 1; floor <= 7; ++floor) {
    world.Ask("/api/tower/openStage", {{"towerId", "3"}, {"stage", std::to_string(floor)}});
    world.EndFight(true);
    practice::LeaveFight(world.Me());
  }
  // Read after the seventh win, so the level gained below comes from the choice in the shop and
  // not from the fight. Once it is made, the shop no longer reports a reward waiting.
  const int levels = world.LevelsOfAllCards();
  world.Tap("CommonPanelFooter_v05/sectors0");
  world.TakeReward(GameState::MainMenu);
  EXPECT_EQ(world.LevelsOfAllCards(), levels + 1);
  EXPECT_FALSE(world.Ask("/api/shop", {}).GetBoolean("specialSaleReward"));
}
