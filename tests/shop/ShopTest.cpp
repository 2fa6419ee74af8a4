#include <gmock/gmock.h>

#include "GameWorld.h"
#include "net/Queue.h"
#include "practice/Calendar.h"
#include "practice/Game.h"
#include "practice/shop/Premium.h"
#include "shell/StateMachine.h"
#include "shop/ShopMainRequest.h"
#include "shop/UINeedResources.h"
#include "shop/UIPremiumEnd.h"
#include "shop/screen/UIShop_v02.h"
#include "shop/sections/UIShopCardInfo.h"

namespace {

struct Shopper : GameWorld {
  explicit Shopper(const char* situation = "veteran") : GameWorld(situation) {}

  static UIShop_v02& Shop() { return *UIShop_v02::inst(); }
  static float Scrolled() { return Shop().content_scroll_view->object().position.y; }

  Shopper& Enter(int tab) {
    Tap("CommonPanelFooter_v05/sectors0");
    RunUntilState(GameState::Shop);
    Settle().Tap("UIShop_v02/menu/buttons" + std::to_string(tab + 1));
    return *this;
  }
  Shopper& At(ShopSection& section) {
    Shop().content_scroll_view->CentreOn(*section.sizeWidget);
    Run(1.5);
    return *this;
  }
  /// Taps through a reward until the screen behind it is back.
  void WatchReward(GameState back = GameState::Shop) {
    RunUntilState(GameState::RewardTemp);
    for (int i = 0; i < 100 && StateMachine::State() == GameState::RewardTemp; ++i)
      PressAt({320, 600}).Release().Run(0.5);
    RunUntilState(back);
    Settle();
  }
};

}  // namespace

TEST(Shop, AChestIsPaidOnceAndLeadsBackToTheSamePlace) {
  Shopper game;
  game.Enter(UIShop_v02::TrainingTab).Drag("UIShop_v02/chest5", {0, 150}, 0.5).Run(2);
  float place = game.Scrolled();
  int gold = game.Me().gold;
  game.server.LoseNextAnswer("/api/shop/buy_booster");
  game.Tap("UIShop_v02/chest5/button");
  game.WatchReward();
  EXPECT_EQ(game.Me().gold, gold - 400);
  EXPECT_NEAR(game.Scrolled(), place, 1);
  EXPECT_TRUE(game.IsShown("UIShop_v02/chest5"));
  game.CheckHeader();
}

TEST(Shop, ARefusalLeavesTheShopAndItsButtonsAlive) {
  Shopper game;
  game.Enter(UIShop_v02::TrainingTab).Tap("UIShop_v02/chest5/info");
  int gold = std::exchange(game.Me().gold, 5);  // spent on another device
  game.Settle().Tap("UIShopChestInfo/ten");
  game.Settle();
  EXPECT_TRUE(UIShop_v02::panel_data->gacha);

  game.Me().gold = gold;
  game.Tap("UIShopChestInfo/ten");
  game.RunUntilState(GameState::RewardTemp);
  EXPECT_EQ(game.Me().gold, gold - 4000);
}

TEST(Shop, GoldStandsInForSilverOnlyWhenThePlayerAgrees) {
  Shopper game;
  game.Me().silver = 1000;
  game.Enter(UIShop_v02::TrainingTab).At(*game.Shop().training_section);
  TrainingInfo offer = game.Shop().training_section->cards_list[1]->panel_data;
  int gold = game.Me().gold;

  game.Tap("UIShop_v02/card2/buy_button");
  game.Settle();
  EXPECT_EQ(game.Me().silver, 1000 - offer.price);
  EXPECT_GE(game.Me().FindCard(offer.id)->exp, offer.exp + offer.exp_new);

  game.Tap("UIShop_v02/card2/info");
  game.Settle().Tap("UIShopCardInfo/buy_btn").Run(1);
  EXPECT_EQ(game.server.TimesAsked("/api/shop/buy_card"), 1);
  game.Tap("UINeedResources/accept");
  game.Settle();
  EXPECT_EQ(game.Me().silver, 0);
  EXPECT_EQ(game.Me().gold, gold - 11);
  EXPECT_EQ(StateMachine::State(), GameState::ShopCardUpgrade);
  EXPECT_EQ(PanelOf<UIShopCardInfo>()->card->card_data_short.exp, game.Me().FindCard(offer.id)->exp);
  game.Back();
  EXPECT_EQ(StateMachine::State(), GameState::Shop);
}

TEST(Shop, CasketsAndGiftsAreFreshTheNextDayAfterOneReload) {
  Shopper game;
  game.Me().keys = 30'000;
  OtherPlayer self{game.server, game.Me().id, game.Me().token};
  for (int left = 4999; left > 0; left -= 500)
    self.Ask("/api/shop/gacha", {{"count", std::to_string(std::min(left, 500))}});
  self.Ask("/api/shop/getDailyPrize", {{"type", "1"}});

  game.Enter(UIShop_v02::MainTab).At(*game.Shop().gacha_section).Tap("gacha_section/buttonSprite_X1");
  game.WatchReward();
  int asked = game.server.TimesAsked("/api/shop/gacha");
  game.At(*game.Shop().gacha_section).Tap("gacha_section/buttonSprite_X1").Run(4);
  EXPECT_EQ(game.server.TimesAsked("/api/shop/gacha"), asked);
  EXPECT_TRUE(game.IsShown("gacha_section/timer_object"));
  EXPECT_TRUE(self.Ask("/api/shop/gacha", {{"count", "1"}}).ContainsKey("error"));

  game.At(*game.Shop().daily_gifts_section).Tap("daily_gifts_section/buttonSprite");
  game.WatchReward();
  EXPECT_EQ(game.Text("daily_gifts_section/currentGift"), "3 частицы");
  EXPECT_TRUE(self.Ask("/api/shop/getDailyPrize", {{"type", "3"}}).ContainsKey("error")) << "its wait isn't over";

  game.Practice().Shift(game.Practice().SecondsUntil(practice::Tomorrow(game.Practice())) - 10);
  UIShop_v02::ForcedUpdateScene();
  int loads = game.Settle().server.TimesAsked("/api/shop");
  game.Run(25);
  EXPECT_EQ(game.server.TimesAsked("/api/shop"), loads + 1);
  EXPECT_EQ(UIShopGacha::Left(), 5000);
  EXPECT_EQ(game.Text("daily_gifts_section/currentGift"), "5 ключей");
  EXPECT_TRUE(game.IsShown("UIShop_v02/highlights2"));
}

TEST(Shop, MissingKeysCostFourGoldEach) {
  Shopper game;
  game.Enter(UIShop_v02::MainTab).At(*game.Shop().gacha_section).Tap("gacha_section/info");
  game.Settle();
  EXPECT_TRUE(game.IsShown("UIShopGachaChest/bottomContainer")) << "the winners have come";
  game.Tap("UIShopGachaChest/buttonX").Tap("UIShopGachaChest/button_sprite").Run(1);
  EXPECT_THAT(game.Text("UINeedResources/acceptText"), testing::EndsWith("144"));
  game.Tap("UINeedResources/accept");
  game.RunUntilState(GameState::RewardTemp);
  EXPECT_EQ(game.Me().keys, 0);
  EXPECT_EQ(game.server.LastAsked("/api/shop/gacha").Text("count"), "10");
}

TEST(Shop, PremiumRaisesRewardsEndsAndIsBoughtAgainFromItsOffer) {
  Shopper game;
  int energy = game.Me().energyMax;
  game.Enter(UIShop_v02::ResourcesTab).Tap("UIShop_v02/extended_premium/info");
  game.Settle().Tap("UIShopPremiumInfo/buttons1");
  game.Settle();
  EXPECT_EQ(game.Text("UIShopPremiumInfo/button_desc_labels2"), "+7 дней");
  EXPECT_TRUE(game.IsShown("UIShopPremiumInfo/timer"));
  EXPECT_EQ(practice::WithPremium(game.Me(), "silver", 100), 250);
  EXPECT_EQ(game.Me().energyMax, energy + 10);

  game.Back().Back();
  game.Settle().PassDays(3);
  int gold = game.Me().gold;
  Queue(RequestTypes::Exploration);
  game.RunUntilShown("UIPremiumEnd/mainPanel");
  EXPECT_EQ(practice::WithPremium(game.Me(), "silver", 100), 100);
  EXPECT_EQ(game.Me().energyMax, energy - 10);
  PanelOf<UIPremiumEnd>()->OnBuyPremium();
  game.RunUntil([&] { return game.Me().premiumId == 2; });
  EXPECT_EQ(game.Me().gold, gold - 150);
}

TEST(Shop, TheCasketsScreenComesBackAfterItsRewardAndLeadsToTheShop) {
  Shopper game;
  game.Enter(UIShop_v02::MainTab).At(*game.Shop().gacha_section).Tap("gacha_section/info");
  game.Settle().Tap("UIShopGachaChest/button_sprite");
  game.WatchReward(GameState::ShopGachaChest);
  EXPECT_THAT(game.Text("UIShopGachaChest/label_boxLeft"), testing::EndsWith("999"));
  game.Run(2).Tap("CommonPanelHeader/gold").Run(6);  // the header is still on top
  game.Tap("UIShopGachaChest/close");
  game.RunUntilState(GameState::Shop);
}

TEST(Shop, FromTheTournamentPremiumSpeaksOfLivesAndTheWayLeadsBack) {
  Shopper game("tournament");
  game.Settle().Tap("UIMainMenu/tournament");
  game.RunUntilState(GameState::FightTournament);
  UIShop_v02::ScreenFromOptionsValue = UIShop_v02::ScreenFromOptions::Tournament;
  UIShop_v02::ScrollToPremium();
  game.RunUntilShown("UIShop_v02/extended_premium/health_label");
  game.Settle().Back();
  game.RunUntilState(GameState::FightTournament);
}

TEST(Shop, PacksAndGemsArriveAsTheyAreShown) {
  Shopper game;
  int gold = game.Me().gold, silver = game.Me().silver, keys = game.Me().keys;
  game.Enter(UIShop_v02::ResourcesTab).At(*game.Shop().silver_section).Tap("silver_objects2/button_sprite");
  game.WatchReward();
  game.Tap("keys_objects2/button_sprite");
  game.WatchReward();
  game.At(*game.Shop().gems_section).Tap("gems_section/items2/buy");
  game.WatchReward();
  EXPECT_EQ(game.Me().gold, gold - 450);
  EXPECT_EQ(game.Me().silver, silver + 27'500 - 12'000);
  EXPECT_EQ(game.Me().keys, keys + 55);
  game.CheckHeader();
}

TEST(Shop, AnAnswerThatLeavesListsOutOrCutsThemShortBreaksNothing) {
  Shopper game;
  game.Enter(UIShop_v02::TrainingTab);
  game.server.Next("/api/shop", R"({"time": 400, "timeEnd": 1000, "boosters": [{"id": 1, "available": false}],
      "premiums": [{"id": 1, "prices": []}], "gacha": {"keys": 2000000000, "gachaValues": {"gold": ["1"]}}})");
  UIShop_v02::ForcedUpdateScene();
  game.Settle();
  EXPECT_TRUE(game.IsShown("UIShop_v02/chest1/locker"));
  EXPECT_FALSE(game.IsShown("UIShop_v02/chest2"));
  EXPECT_TRUE(game.IsShown("UIShop_v02/card6"));
  game.Tap("UIShop_v02/menu/buttons4");
  EXPECT_TRUE(game.IsShown("UIShop_v02/silver_section"));
  EXPECT_FALSE(game.IsShown("UIShop_v02/keys_section"));
}
