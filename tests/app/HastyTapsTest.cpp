/*
 * Taps one fixed spot of the screen again and again and checks that the player has paid what was
 * meant to be paid. A Place holds the situation, the way to the button, the pause between taps and
 * the expected cost. The button is looked up once and turned into a pixel, so later taps hit
 * whatever has come to lie there. Costs are compared in the practice server's own records, not in
 * the labels.
 */
#include "engine/system/Window.h"
#include "practice/clan/Clan.h"
#include "shell/StateMachine.h"
#include "shop/screen/UIShop_v02.h"
#include "tests/GameWorld.h"

namespace {

/// Where a finger that goes on tapping in one place would come to lie on something else.
struct Place {
  const char *name, *situation;
  std::function<void(GameWorld&)> goThere;
  const char* button;
  double pause;
  // The amounts are subtracted from what the player had, so a negative one is a gain: -40 means 40
  // gold more.
  long long gold, silver, clanSilver;  // what one tap takes
  int taps = 10;
};

void PrintTo(const Place& place, std::ostream* out) { *out << place.name; }

// The list is captured by value because the returned function runs long after this call has ended.
std::function<void(GameWorld&)> Through(std::vector<const char*> taps) {
  return [=](GameWorld& world) {
    for (const char* tap : taps) world.Go(tap).Run(1);
  };
}

constexpr const char* kShop = "CommonPanelFooter_v05/sectors0";

void ToTheCaskets(GameWorld& world) {
  world.Go(kShop);
  UIShop_v02& shop = *UIShop_v02::inst();
  shop.content_scroll_view->CentreOn(*shop.gacha_section->sizeWidget);
  // The scrolling has to come to rest before the test reads the button's position.
  world.Run(2);
}

void ToTheTraining(GameWorld& world) {
  world.Go(kShop).Go("UIShop_v02/menu/buttons3");
  UIShop_v02& shop = *UIShop_v02::inst();
  shop.content_scroll_view->CentreOn(*shop.training_section->sizeWidget);
  world.Run(2);
}

void ToTheTrader(GameWorld& world) { world.PassDays(2).Settle().Go(kShop).Run(1); }

void ToHeroismOnASlowLine(GameWorld& world) {
  world.Go(kShop).Go("UIShop_v02/menu/buttons4").Run(1);
  // The line slows down after the walk to the shop, so the delay falls on the purchase and not on
  // getting there.
  world.server.delay = 0.8;
}

struct HastyTaps : testing::TestWithParam<Place> {};

}  // namespace

TEST_P(HastyTaps, TakeWhatOneTapTakes) {
  const Place& place = GetParam();
  GameWorld world(place.situation);
  place.goThere(world);
  auto owned = [&] {
    practice::Clan* clan = practice::ClanOf(world.Me());
    // A player without a clan counts as having 0 clan silver, so the same three numbers serve for
    // all situations.
    return std::vector<long long>{world.Me().gold, world.Me().silver, clan ? clan->silver : 0};
  };
  std::vector<long long> left = owned();
  left[0] -= place.gold, left[1] -= place.silver, left[2] -= place.clanSilver;

  const Vec2 finger = Window::SceneToPixel(world.Find(place.button)->WorldPosition());
  // A tap after which the reward screen is open is not counted. The loop therefore goes on until
  // the wanted number of taps has ended outside that screen, which also covers the moment when the
  // shop returns.
  for (int taps = 0; taps < place.taps; taps += StateMachine::State() != GameState::RewardTemp)
    world.PressAt(finger).Release().Run(place.pause);
  // Requests still under way get time to arrive, so that a late second payment would show.
  world.Run(2);
  EXPECT_EQ(owned(), left);
}

// In the training case three paid taps are intended, at 680, 1360 and 2040 silver, 4080 together.
// The pauses differ so that the second tap meets different moments of a window or an answer.
INSTANTIATE_TEST_SUITE_P(
    Shop, HastyTaps,
    testing::Values(Place{"MissingKeys", "veteran", ToTheCaskets, "gacha_section/buttonSprite_Xn", 0.3, 0, 0, 0},
                    Place{"Chest", "veteran", Through({kShop, "UIShop_v02/menu/buttons3"}), "UIShop_v02/chest5/button",
                          0.3, 400, 0, 0},
                    Place{"ChestInTheShopThatHasJustComeBack", "veteran", Through({kShop, "UIShop_v02/menu/buttons3"}),
                          "UIShop_v02/chest5/button", 1.5, 400, 0, 0, 2},
                    Place{"ItemTrader", "veteran", ToTheTrader, "itemTrader/trade", 0.4, -40, 0, 0},
                    Place{"LongerHeroism", "veteran",
                          Through({kShop, "UIShop_v02/menu/buttons4", "UIShop_v02/extended_premium/info",
                                   "UIShopPremiumInfo/buttons1"}),
                          "UIShopPremiumInfo/buttons1", 0.45, 150, 0, 0, 2},
                    Place{"AWeekOfHeroism", "veteran",
                          Through({kShop, "UIShop_v02/menu/buttons4", "UIShop_v02/extended_premium/info"}),
                          "UIShopPremiumInfo/buttons2", 0.7, 850, 0, 0, 2},
                    Place{"ADayOfHeroism", "veteran", Through({kShop, "UIShop_v02/menu/buttons4"}),
                          "UIShop_v02/extended_premium/button_sprite", 0.66, 150, 0, 0},
                    Place{"ADayOfHeroismOnASlowLine", "veteran", ToHeroismOnASlowLine,
                          "UIShop_v02/extended_premium/button_sprite", 1.2, 150, 0, 0, 2},
                    Place{"Building", "clan-leader",
                          Through({"CommonPanelFooter_v05/sectors4", "buildings/clan_unity"}),
                          "UIClanCommonBuildings/btn_block", 0.5, 0, 0, 65000, 2},
                    Place{"TrainingOnceMoreEachTime", "veteran", ToTheTraining, "UIShop_v02/card1/buy_button", 0.75, 0,
                          680 + 1360 + 2040, 0, 3}),
    [](const auto& info) { return std::string(info.param.name); });
