#include <gmock/gmock.h>

#include "../pve/Adventurer.h"
#include "engine/system/Window.h"
#include "events/halloween/UIHalloween.h"
#include "events/newyear/UIHalloweenChest.h"
#include "events/newyear/UINewYearTree.h"
#include "practice/events/Seasons.h"
#include "practice/fight/Fights.h"

namespace {

struct Reveller : Adventurer {
  using Adventurer::Adventurer;

  OtherPlayer Self() { return {server, Me().id, Me().token}; }

  /// Taps through a reward, and takes the first card that it offers.
  void TakeReward(GameState next) {
    RunUntilState(GameState::RewardTemp);
    for (int taps = 0; taps < 100 && !HappensWithin(0.5, [=] { return StateMachine::State() == next; }); ++taps) {
      Ref<Object> choice = PanelOf<UIReward_v03>()->object().FindBelow("choose_card_controller");
      Ref<Button> card = choice->IsActiveInScene() ? choice->GetBelow<Button>(false) : nullptr;
      PressAt(card ? Window::SceneToPixel(card->object().WorldPosition()) : Window::PixelSize() * 0.5f).Release();
    }
    EXPECT_EQ(StateMachine::State(), next);
    Settle(3).RunUntil([] { return !BlockScreenTimed::Is_blocked(); });
  }
};

}  // namespace

TEST(Seasons, StepsAndLotsHitTheirOwnEventWhileTheGoblinsAreOnToo) {
  Reveller world("valentine");
  world.Me().tokens["goblinTokens"] = 5;
  world.Sleep(61).Settle();
  ASSERT_TRUE(world.IsShown("goblinCamp"));
  const practice::Player before = world.Me();
  world.Go("valentineRewards", GameState::Valentine).Sleep(61).Settle();

  world.server.LoseNextAnswer("/api/main/valentine/reward");
  world.Tap("UIValentine/step2/CollectButton").RunUntilShown("UIValentine/step2/RewardReceivedText");
  EXPECT_EQ(world.Me().gold, before.gold + 15);
  world.CheckHeader();
  world.Tap("UIValentine/step3/CollectButton");
  world.TakeReward(GameState::Valentine);
  EXPECT_EQ(world.Me().cards.size(), before.cards.size() + 1);
  EXPECT_FALSE(world.IsShown("UIValentine/step3/CollectButton"));

  world.Tap("UIValentine/Lot2/buy");
  world.TakeReward(GameState::Valentine);
  world.Tap("UIValentine/Lot2/buy").Settle();
  EXPECT_EQ(world.server.TimesAsked("/api/main/changeHearts"), 1) << "20 hearts don't pay for it again";
  EXPECT_EQ(std::tuple(world.Me().keys, world.Me().TokensOf("hearts"), world.Me().TokensOf("goblinTokens")),
            std::tuple(before.keys + 6, 20, 5));
  EXPECT_EQ(practice::valentine.Collected(world.Me()), 70);
}

TEST(Seasons, AChoiceStaysOpenAndAnEventThatIsOverRefusesAClaim) {
  Reveller world("valentine");
  auto claim = [&](const char* step) { return world.Self().Ask("/api/main/valentine/reward", {{"rewardId", step}}); };
  auto offered = [&] {
    return claim("30").GetObject("valentine").GetObject("reward").Get("chooseDropCards").ToString();
  };
  const std::string cards = offered();
  EXPECT_THAT(cards, testing::HasSubstr("cardId"));
  EXPECT_EQ(offered(), cards);
  EXPECT_FALSE(claim("10").ContainsKey("error"));
  EXPECT_TRUE(claim("10").ContainsKey("error")) << "taken";
  EXPECT_TRUE(claim("40").ContainsKey("error")) << "not reached";

  world.Sleep(35 * 60).Settle();
  EXPECT_FALSE(world.IsShown("valentineRewards"));
  EXPECT_TRUE(claim("20").ContainsKey("error"));
  EXPECT_EQ(world.Me().TokensOf("hearts"), 70);
  EXPECT_EQ(practice::valentine.Collected(world.Me()), 0) << "the next one begins anew";
}

TEST(Seasons, ArenaWinsBringPumpkinsAndARefusedExchangeKeepsThem) {
  Reveller world("halloween");
  world.Self().Ask("/api/pvp/join", {{"bot", "1"}});
  practice::Referee& fight = *practice::FightOf(world.Me());
  fight.Win(fight.SideOf(world.Me()));
  practice::LeaveFight(world.Me());
  ASSERT_EQ(world.Me().TokensOf("pumpkin"), 35);

  for (int chest = 0; chest < 2; ++chest) {
    world.Tap("halloween_btn");
    world.TakeReward(GameState::MainMenu);
  }
  world.Go("halloween_btn", GameState::Halloween);
  EXPECT_TRUE(world.IsShown("rewards2/rewardGotLabel") && world.IsShown("rewards3/priceLabel"));
  world.server.Next("/api/main/changePumpkin", R"({"error": 415})");
  world.Tap("UIHalloween/items1/buy").Settle();
  EXPECT_EQ(UIHalloween::data.pumpkins, 35);
  world.Tap("UIHalloween/items1/buy");
  world.TakeReward(GameState::Halloween);
  EXPECT_EQ(UIHalloween::data.pumpkins, 15);
  world.Go("UIHalloween/close", GameState::MainMenu).CheckHeader();
}

TEST(Seasons, ToysFillTheTreeItsGiftComesOnceAndOthersSeeTheWinner) {
  Reveller world("new-year");
  world.Tap("chestButton");
  world.TakeReward(GameState::NewYearShop);
  world.Tap("UINewYearShop/items1/buy");
  world.TakeReward(GameState::NewYearShop);
  world.Go("UINewYearShop/close", GameState::MainMenu).Go("newYearTree", GameState::NewYearTree);
  EXPECT_EQ(world.Text("ornamentValue"), "630");

  world.Tap("buttonSprite").RunUntilShown("UICommonDialog/button_1");
  EXPECT_TRUE(world.IsShown("treeIterations5"));
  world.Settle().Tap("UICommonDialog/button_1").Settle().Tap("UINewYearTree/gift").Settle();
  EXPECT_EQ(world.server.TimesAsked("/api/main/getNewYearReward"), 0) << "too early";

  const practice::Player before = world.Me();
  world.Sleep(29 * 60).Settle().Tap("UINewYearTree/gift");
  world.TakeReward(GameState::NewYearTree);
  EXPECT_EQ(std::pair(world.Me().gold, world.Me().cards.size()), std::pair(before.gold + 100, before.cards.size() + 1));
  EXPECT_FALSE(world.IsShown("giftRadiance"));
  EXPECT_TRUE(world.Self().Ask("/api/main/getNewYearReward").ContainsKey("error"));

  OtherPlayer other = world.NewPlayer();
  EXPECT_TRUE(other.Ask("/api/main/getNewYearReward").ContainsKey("error")) << "has hung nothing";
  EXPECT_EQ(ReadList<Lucker>(other.Ask("/api/main/newYearLogs").GetObject("newYear").GetArray("logs")).back().luckerId,
            world.Me().id);
}

TEST(Seasons, TheIceChestMultipliesWhatCanBePaidAndLeadsToTheShop) {
  Reveller world("new-year");
  world.Me().tokens["snowflake"] = 1000;  // exactly fifty chests
  world.Sleep(61).Settle();
  world.Go("newYearTree", GameState::NewYearTree).Go("UINewYearTree/chest", GameState::Halloween);
  Ref<UIHalloweenChest> chest = PanelOf<UIHalloweenChest>();
  world.Tap("UIHalloweenChest/buttonX");
  EXPECT_EQ(chest->FinalCost(), 200);
  world.Tap("UIHalloweenChest/buttonX");
  EXPECT_EQ(chest->Multiplier(), 1);

  world.Tap("UIHalloweenChest/button_sprite");
  world.TakeReward(GameState::NewYearShop);
  world.Go("UINewYearShop/close", GameState::Halloween);
  EXPECT_TRUE(world.IsShown("UIHalloweenChest/chest"));
  EXPECT_EQ(world.Me().TokensOf("snowflake"), 1000);
}
