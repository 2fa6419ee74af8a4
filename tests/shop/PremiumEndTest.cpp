/*
 * Checks the window that tells a player on the way to the map that the premium has run out, and
 * sells a new one. Some tests let it run out on the practice server by setting premiumUntil to the
 * present time; others hand UIPremiumEnd::Set an answer of their own. In both cases the window
 * waits until the state becomes Exploration. Prices are held against the gold that is really
 * taken.
 */
#include <gmock/gmock.h>

#include "GameWorld.h"
#include "data/PanelData.h"
#include "engine/system/Window.h"
#include "practice/Game.h"
#include "practice/pve/Bosses.h"
#include "shell/EventList.h"
#include "shell/StateMachine.h"
#include "shop/UIPremiumEnd.h"
#include "shop/screen/UIShop_v02.h"

using testing::ElementsAre;

TEST(PremiumEnd, TheButtonNamesWhatItTakes) {
  GameWorld game("veteran");
  game.Me().premiumUntil = game.Practice().Time();
  game.Practice().KeepChanges();
  const int gold = game.Me().gold;
  game.Tap("UIMainMenu/exploration").RunUntilShown("UIPremiumEnd");
  // Read before the purchase and compared afterwards with the gold that is gone, so the price
  // itself may change without breaking the test.
  const std::string price = game.Run(1).Text("UIPremiumEnd/price");
  game.Tap("UIPremiumEnd/buy");
  game.RunUntil([&] { return game.Me().premiumId != 0; });
  EXPECT_EQ(price, std::to_string(gold - game.Me().gold));
}

TEST(PremiumEnd, IsBoughtOnceByAFingerThatTapsOn) {
  GameWorld game("veteran");
  game.Me().premiumUntil = game.Practice().Time();
  auto bosses = practice::AllBosses(game.Practice());
  bosses.resize(13);  // the next one stands below the button
  // Three stars for the first thirteen bosses make the fourteenth the next one, where a tap would
  // land that the window lets through.
  for (const practice::Boss& boss : bosses) game.Me().State<practice::BossProgress>().stars[boss.bossId] = 3;
  game.Practice().KeepChanges();
  const int gold = game.Me().gold;
  game.Tap("UIMainMenu/exploration").RunUntilShown("UIPremiumEnd");
  const Vec2 finger = Window::SceneToPixel(game.Run(1).Find("UIPremiumEnd/buy")->WorldPosition());
  game.server.DelayNext("/api/shop", 2.5);
  // Ten taps take 3.5 seconds, longer than the delay of 2.5, so the finger taps both before and
  // after the late answer. The premium must still be paid once, with 60 gold.
  for (int taps = 0; taps < 10; ++taps) game.PressAt(finger).Release().Run(0.35);
  game.Run(5);
  EXPECT_EQ(game.Me().gold, gold - 60);
}

TEST(PremiumEnd, APriceThatHasRisenMeanwhileIsOnlyShown) {
  GameWorld game("veteran");
  game.Me().premiumUntil = game.Practice().Time();
  game.Practice().KeepChanges();
  const int gold = game.Me().gold;
  PanelData::current.premium_id = 0;
  // The window is told a price of 1 while the server asks 60. The tap must take no gold, and the
  // shop shows the real price.
  UIPremiumEnd::Set(JSONObject::Parse(R"({"id": 1, "exp": 50, "prices": [{"price": 1, "priceDiscount": 0}]})"));
  StateMachine::SetState(GameState::Exploration);
  game.Run(1).Tap("UIPremiumEnd/buy").Run(5);
  EXPECT_EQ(game.Me().gold, gold);
  EXPECT_EQ(game.Text("normal_premium/price"), "60");
}

TEST(PremiumEnd, IsNotSaidOfOneThatWasBoughtAnew) {
  GameWorld game("heroic", {.start = false});
  game.Me().premiumUntil = game.Practice().Time();  // over when the player comes
  game.Start().Go("CommonPanelFooter_v05/sectors0");
  UIShop_v02::GoToPremiumSection();
  game.Settle().Tap("UIShop_v02/extended_premium/button_sprite");
  // The game must have heard of the new premium before the player leaves the shop for the map.
  game.RunUntil([] { return PanelData::current.premium_id != 0; });
  game.Settle().Back();
  game.Settle().Go("UIMainMenu/exploration");
  EXPECT_EQ(StateMachine::State(), GameState::Exploration);
  EXPECT_FALSE(game.IsShown("UIPremiumEnd/mainPanel"));
}

constexpr const char* kHeroism = R"({"id": 2, "exp": 100, "prices": [{"price": 75, "priceDiscount": 150}]})";

TEST(PremiumEnd, WaitsForTheMapAndIsOfferedOnce) {
  GameWorld game("beginner");
  std::vector<std::string> done;
  Subscription offers = EventList::NotEnoughGold.Subscribe([&] { done.push_back("offered gold"); });
  // Gives the window its data and goes to the map by way of the main menu, where it must stay
  // closed. Whether it opens on the map is left to the caller.
  auto arrive = [&](const char* premium) {
    UIPremiumEnd::Set(JSONObject::Parse(premium));
    StateMachine::SetState(GameState::MainMenu);
    EXPECT_FALSE(PanelOf<UIPremiumEnd>()->IsOpen());
    StateMachine::SetState(GameState::Exploration);
    game.Run(0.5);
  };

  arrive(kHeroism);
  ASSERT_TRUE(PanelOf<UIPremiumEnd>()->IsOpen());
  PanelOf<UIPremiumEnd>()->OnClose();
  // Coming to the map again without a new Set must not open it a second time.
  StateMachine::SetState(GameState::Exploration);
  EXPECT_FALSE(PanelOf<UIPremiumEnd>()->IsOpen());

  // One gold short of the price of 75, both in the game and on the server, so the attempt ends in
  // the offer of gold.
  PanelData::current.gold = game.Me().gold = 74;
  arrive(kHeroism);
  PanelOf<UIPremiumEnd>()->OnBuyPremium();
  EXPECT_THAT(done, ElementsAre("offered gold"));

  arrive(R"({"id": 1, "exp": 100})");  // nothing to buy
  EXPECT_FALSE(PanelOf<UIPremiumEnd>()->IsOpen());
}
