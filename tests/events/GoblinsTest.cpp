/*
 * Plays the goblin event through the real screens against a practice server and compares what the
 * player sees with the server's own state. GoblinWorld opens the screens and gives access to both
 * sides: Invasion, Defender and Me belong to the server, Shown to the client. Tests often lose or
 * delay an answer to show that nothing is paid twice and that late answers don't disturb another
 * screen. Other players ask the server directly, without a screen.
 */
#include "Reveller.h"
#include "events/goblins/GoblinsController.h"
#include "events/goblins/GoblinsShopData.h"
#include "events/goblins/UIGoblinsMainScreen.h"
#include "events/goblins/UIGoblinsStagedRating.h"
#include "practice/events/goblins/Invasion.h"
#include "practice/fight/Fights.h"
#include "shell/SaveManager.h"

namespace {

struct GoblinWorld : Reveller {
  explicit GoblinWorld(Options options = {}) : Reveller("goblins", options) {}

  practice::Invasion& Invasion() { return Practice().State<practice::Invasion>(); }
  practice::Defender& Defender() { return practice::DefenderOf(Me()); }
  Adventurer& OpenCamp() { return Go("goblinCamp/BubbleTarget", GameState::Goblins); }
  // Returns what the main screen holds, which the rewards use too, so it can be read without
  // opening the camp. Call it again after an answer instead of keeping the reference.
  const GoblinInvasionData& Shown() { return PanelOf<UIGoblinsMainScreen>()->Data(); }
  bool IsOwnRowShown() { return IsShown("UIGoblinsStagedRating/btnBig"); }
};

JSONObject InvasionWith(const std::string& keys) {
  JSONObject invasion = JSONObject::Parse(R"({"camp": {"currentStage": 2, "health": 6}, "multiplyPrices": {}})");
  // An added member stands for the whole one of the same name: a camp given with only a
  // currentStage has no health left from the base.
  for (const JSONMember& member : JSONObject::Parse("{" + keys + "}")) invasion.Add(member);
  return invasion;
}

}  // namespace

TEST(Goblins, TheStateFollowsCampAndTimers) {
  using enum GoblinInvasionData::InvasionState;
  // An empty state means that the data is refused. A camp with health -1 is accepted only together
  // with a time until the next stage.
  const std::pair<const char*, std::optional<GoblinInvasionData::InvasionState>> cases[] = {
      {"", Invasion},
      {R"("timeBeforeStart": 1, "camp": {"health": 0})", BeforeInvasion},
      {R"("camp": {"currentStage": 5, "timeBeforeStageStart": 9})", EventFinished},
      {R"("camp": {"currentStage": 3})", InvasionFinished},
      {R"("camp": {"health": -1, "timeBeforeStageStart": 30})", InvasionFinished},
      {R"("camp": {"health": -1})", std::nullopt},
      {R"("multiplyPrices": {"x": 1})", std::nullopt},
      {R"("goblinPacks": [{}, {}])", std::nullopt},
      {R"("rewardGoblinTokens": [{"rewards": [{"rewardType": "gold"}]}])", std::nullopt},
  };
  for (const auto& [keys, state] : cases) {
    auto data = GoblinsController::Read(InvasionWith(keys));
    EXPECT_EQ(data ? std::optional(data->State) : std::nullopt, state) << keys;
  }
  EXPECT_FALSE(GoblinsController::Read(JSONObject::Parse(R"({"multiplyPrices": {}})"))) << "no camp";
  // The prices must be sorted as numbers, 5, 10, 20. Sorted as text, "10" would come first and "5"
  // last.
  GoblinInvasionData priced(InvasionWith(R"("multiplyPrices": {"20": 1000, "5": 250, "10": 500})"));
  EXPECT_EQ(priced.MultiplyPrices.at(0).multiplier, 5);
  EXPECT_EQ(priced.MultiplyPrices.at(2).keys, 1000);
}

TEST(Goblins, TwoPlayersLowerOneCampAndTheTrophyComesOnce) {
  GoblinWorld world;
  OtherPlayer lissa = world.Other("friend");
  lissa.Ask("/api/goblins/join", {{"multiply", "1"}});
  practice::FightOf(*world.Practice().PlayerById(lissa.id))->PlayOut();
  // Remembered because both players' kills go into the same count, so the player's own share is
  // the difference.
  const int byLissa = world.Invasion().waves.back().byOthers;
  ASSERT_GT(byLissa, 4) << "fallen goblins are replaced";

  const int keys = world.Me().keys;
  world.OpenCamp().Tap("multiplier").Tap("multiplier").Go("RaidButton", GameState::FightPvP);
  EXPECT_EQ(world.Me().keys, keys - 12);
  // Plays the fight second by second, picking a spell when asked and switching autofight on, until
  // the reward appears. The limit of 400 s keeps a fight that never ends from hanging the test.
  for (int second = 0; second < 400 && StateMachine::State() != GameState::RewardTemp; ++second) {
    if (world.Run(1).IsShown("UISpellSelection/choose")) world.Tap("UISpellSelection/choose");
    else if (world.IsShown("autofightButton/sprite_off")) world.Tap("autofightButton/button");
  }
  const RewardData spoils = world.WatchReward(GameState::MainMenu);
  EXPECT_EQ(std::ranges::count(spoils.boosters, Chest(Chest::GACHA, 1), &RewardBooster::CurrentChest), 1);
  world.CheckHeader();
  // Reads the wave by its number rather than with back(), so that it stays the same one after
  // later waves have begun.
  auto fallenByMe = [&] { return world.Invasion().waves.at(1).byOthers - byLissa; };
  EXPECT_GT(fallenByMe(), 0);
  // The raised multiplier applies to the goblins that fell, so their number must be a multiple of
  // five.
  EXPECT_EQ(fallenByMe() % 5, 0);
  // A second fight without the screens and with multiplier 1. The tokens below must then add up
  // over both fights: 170 to begin with and 2 for each fallen goblin.
  world.Self().Ask("/api/goblins/join", {{"multiply", "1"}});
  practice::FightOf(world.Me())->PlayOut();
  practice::LeaveFight(world.Me());
  const int fallen = fallenByMe();
  EXPECT_EQ(world.Me().TokensOf("goblinTokens"), 170 + 2 * fallen);

  world.Sleep(40 * 60).Settle();
  world.Go("ratingMenuElement", GameState::GoblinsRating);
  EXPECT_FALSE(world.IsOwnRowShown()) << "not in the fifth wave";
  world.Tap("Tabs2/SelectTabButton").Settle();
  EXPECT_EQ(world.Text("UIGoblinsStagedRating/pumpkinLabel"), std::to_string(2 * fallen));
  world.Back();
  world.Settle();

  const int gold = world.Me().gold;
  // The server pays but its answer gets lost, so the client has to ask again. The trophy must
  // still be paid once and shown.
  world.server.LoseNextAnswer("/api/goblins/finalReward");
  world.OpenCamp().Tap("RewardButton").WatchReward(GameState::MainMenu);
  EXPECT_GE(world.Me().gold, gold + 25);
  const int paid = world.Me().gold;
  EXPECT_TRUE(world.Other("hero").Ask("/api/goblins/finalReward").ContainsKey("error"));
  EXPECT_EQ(world.Me().gold, paid);
  world.CheckHeader();
}

TEST(Goblins, FightsRunOutAndMoreCostGoldOnceThoughTheAnswerIsLost) {
  GoblinWorld world;
  world.Defender().fights = 0;
  // The hero has no fights left, but each player's fights are counted separately, so hers can't be
  // refilled.
  EXPECT_TRUE(world.Other("friend").Ask("/api/goblins/refresh").ContainsKey("error")) << "she has fights left";
  world.Defender().fights = 0;
  world.Practice().KeepChanges();
  EXPECT_TRUE(world.Other("hero").Ask("/api/goblins/join", {{"multiply", "1"}}).ContainsKey("error"));
  const int gold = world.Me().gold;
  world.OpenCamp();
  EXPECT_FALSE(world.IsShown("multiplier"));
  world.server.LoseNextAnswer("/api/goblins/refresh");
  world.Tap("RaidButton").RunUntilShown("multiplier");
  // The lost answer makes the client ask again, yet the 40 gold may be taken only once.
  EXPECT_EQ(world.Me().gold, gold - 40);
  EXPECT_EQ(world.Text("fightsLeft"), "Осталось боёв: 5");
  world.CheckHeader();
}

TEST(Goblins, APickedCardAndBoughtSilverComeFromTheGoblins) {
  GoblinWorld world;
  const std::size_t cards = world.Me().cards.size();
  const int silver = world.Me().silver;
  world.Go("rewardsMenuElement", GameState::GoblinsRewards).Tap("Lot3/buy").Settle(1);
  // The client refuses by itself: with too few tokens, no request is sent at all.
  EXPECT_EQ(world.server.TimesAsked("/api/goblins/changeTokens"), 0) << "too few heads";
  world.server.LoseNextAnswer("/api/goblins/changeTokens");
  world.Tap("Bubble/bubble_sprite").Run(0.2).Tap("Lot2/buy");
  world.WatchReward(GameState::GoblinsRewards);
  EXPECT_EQ(world.Me().silver, silver + 4500);
  // 170 - 80, taken once although the first answer was lost.
  EXPECT_EQ(world.Me().TokensOf("goblinTokens"), 90);

  world.Shown().ShopData->Rewards.at(3)->CollectReward();
  world.TakeReward(GameState::GoblinsRewards);
  // Steps are counted from 0 in the list, but their ids begin at 1, so step 3 is claimed as "4".
  EXPECT_EQ(world.server.LastAsked("/api/goblins/reward").Text("rewardId"), "4");
  EXPECT_EQ(world.Me().cards.size(), cards + 1);
  EXPECT_TRUE(world.Shown().ShopData->Rewards.at(3)->received);
}

TEST(Goblins, TheLastStepsGiveAChestALevelAndAGoldenCard) {
  GoblinWorld world;
  world.Me().tokens["goblinTokens"] = 600;
  const std::size_t cards = world.Me().cards.size();
  const int levels = world.LevelsOfAllCards();
  world.Go("rewardsMenuElement/take", GameState::GoblinsRewards);
  for (int step : {2, 5, 6}) {
    world.Shown().ShopData->Rewards.at(step)->CollectReward();
    world.TakeReward(GameState::GoblinsRewards);
    EXPECT_FALSE(world.IsShown(Format("UIGoblinsRewardScreen/step{0}/CollectButton", step + 1))) << step;
  }
  // One level comes from the step that raises a card, and each new card adds its own first level
  // to the sum.
  EXPECT_EQ(world.LevelsOfAllCards(), levels + 1 + world.Me().cards.size() - cards);
  EXPECT_TRUE(world.Me().cards.back().isGold);
  // Back in the menu, the client's own pool of cards must know the golden card too, not just the
  // server.
  world.Go("UIGoblinsRewardScreen/close", GameState::MainMenu).Tap("CommonPanelFooter_v05/sectors1").Settle();
  DataPool::Card won = DataPool::MyCards.GetCard(world.Me().cards.back().cardId);
  EXPECT_TRUE(won && won->is_gold);
}

TEST(Goblins, ACardIsPickedOutOfItsOwnStepThoughAnotherWasTakenSince) {
  GoblinWorld world;
  const std::size_t cards = world.Me().cards.size();
  world.Go("rewardsMenuElement", GameState::GoblinsRewards);
  world.server.delay = 0.3;
  // The list is copied before anything is claimed, so that both calls work on the same steps,
  // whatever the answers change in the shown data.
  const auto steps = world.Shown().ShopData->Rewards;
  steps.at(3)->CollectReward();
  // Claimed while the first answer is still 0.3 s away. The card picked later must be credited to
  // step 3 and not to the step claimed last.
  steps.at(1)->CollectReward();
  world.TakeReward(GameState::GoblinsRewards);
  EXPECT_EQ(world.Me().cards.size(), cards + 1);
  world.CheckHeader();
}

TEST(Goblins, AStepsSilverReachesTheHeaderOfWhoeverHasGoneOn) {
  GoblinWorld world;
  world.Go("rewardsMenuElement", GameState::GoblinsRewards);
  world.server.DelayNext("/api/goblins/reward", 1);
  // The player leaves for the settings before the answer comes a second later. The silver must
  // still reach the header there.
  world.Tap("step1/CollectButton").Tap("CommonPanelHeader/button_settings").RunUntilState(GameState::MainMenuSettings);
  world.RunUntilIdle();
  world.CheckHeader();
}

TEST(Goblins, BeginnersAreLeftInPeace) {
  GoblinWorld world;
  world.Me().level = 4;
  EXPECT_FALSE(world.Sleep(61).Settle().IsShown("goblinCamp"));
}

TEST(Goblins, TheRatingShowsTheTabThatWasTappedLast) {
  GoblinWorld world;
  world.Go("ratingMenuElement", GameState::GoblinsRating);
  EXPECT_EQ(world.server.LastAsked("/api/main/goblinRating").Text("stage"), "2");
  // Only the first request for tab 1 is slow. By the time it is answered the player has been to
  // tab 4 and back, and the rows shown must be those of tab 1.
  world.server.DelayNext("/api/main/goblinRating", 1);
  world.Tap("Tabs1/SelectTabButton").Run(0.2);
  world.Tap("Tabs4/SelectTabButton").Run(0.2);
  world.Tap("Tabs1/SelectTabButton").Settle();
  EXPECT_FALSE(world.IsShown("promisedWindow"));
  EXPECT_TRUE(world.IsOwnRowShown());
  EXPECT_EQ(world.Text("UIGoblinsStagedRating/pumpkinLabel"), "170");
}

TEST(Goblins, ALatePageOfTheRatingLeavesTheProfileOpen) {
  GoblinWorld world;
  world.Go("ratingMenuElement", GameState::GoblinsRating);
  world.server.DelayNext("/api/main/goblinRating", 1);
  // Waits until the first page, which takes 1 s, is there. The delay set afterwards holds back the
  // page that follows it.
  world.Tap("Tabs1/SelectTabButton").Run(1.2);
  world.server.DelayNext("/api/main/goblinRating", 1);
  world.Run(0.2);
  PanelOf<UIGoblinsStagedRating>()->EventRating->ShownRows().front()->Get<RatingHalloweenContainer>()->OnProfile();
  world.RunUntilState(GameState::Profile);
  // Long enough for the held page to arrive. It must not bring the rating back over the profile.
  world.Run(3);
  EXPECT_EQ(StateMachine::State(), GameState::Profile);
}

TEST(Goblins, AFightThatComesTooLateShowsThatOthersHaveWon) {
  GoblinWorld world;
  world.OpenCamp();
  world.Settle();
  // Ends the camp on the server only. The client still shows it as open, so the tap sends a join
  // that comes too late and must cost no fight.
  world.Invasion().Kill(1'000'000);
  world.Practice().KeepChanges();
  const int fights = world.Defender().fights;
  world.Tap("RaidButton").Settle();
  EXPECT_EQ(world.Shown().State, GoblinInvasionData::InvasionState::InvasionFinished);
  EXPECT_EQ(world.Defender().fights, fights);
}

TEST(Goblins, AfterTheEndTheCampIsGoneAndAClaimIsRefused) {
  GoblinWorld world;
  ASSERT_TRUE(world.IsShown("goblinCamp") && world.IsShown("rewardsMenuElement"));
  world.Sleep(60 * 60).Settle();
  EXPECT_FALSE(world.IsShown("goblinCamp") || world.IsShown("rewardsMenuElement") ||
               world.IsShown("ratingMenuElement"));
  constexpr int kEventOver = 463;
  for (const char* path : {"/api/goblins/join", "/api/goblins/refresh", "/api/goblins/reward"})
    EXPECT_EQ(world.Other("hero").Ask(path, {{"rewardId", "1"}, {"multiply", "1"}}).GetInt("error"), kEventOver)
        << path;
}

TEST(Goblins, TestersSteerTheInvasion) {
  GoblinWorld world({.testServer = true});
  // The tools need both a test server and this saved switch, which has to be set before the camp
  // opens.
  SaveManager::SetSaveInt(SaveManager::Keys::AdminMode, 1);
  world.OpenCamp().Tap("UIGoblinsMainScreen/open");
  auto apply = [&](const std::string& control, const std::string& dialog) {
    world.Tap("UIGoblinsMainScreen/" + control).Settle(1).Tap(dialog + "/apply").Settle();
  };
  apply("OnAddTokens", "ModerAddDialog");
  // The dialog's preset amount is 100, on top of the 170 at the beginning.
  EXPECT_EQ(world.Shown().ShopData->Tokens.Amount, 270);
  apply("OnDecreaseHealthTokens", "ModerAddDialog");
  EXPECT_EQ(world.Invasion().waves.back().byOthers, 100);
  apply("OnEndStage", "CustomForm");
  EXPECT_EQ(world.Shown().State, GoblinInvasionData::InvasionFinished);
  apply("OnSetStage", "CustomForm");
  EXPECT_EQ(std::pair(world.Shown().State, world.Shown().Camp.CurrentStage),
            std::pair(GoblinInvasionData::Invasion, 1));
  world.Defender().fights = 0;
  apply("OnSetTries", "CustomForm");
  EXPECT_EQ(world.Shown().AvailableFightsCount, 5);
  // Takes a reward on the server first, so that there is something for the reset to undo.
  world.Other("hero").Ask("/api/goblins/reward", {{"rewardId", "1"}});
  apply("OnResetRewards", "CustomForm");
  EXPECT_FALSE(world.Shown().ShopData->Rewards.at(0)->received);
  world.Tap("UIGoblinsMainScreen/OnStartFight").RunUntilState(GameState::FightPvP);
}
