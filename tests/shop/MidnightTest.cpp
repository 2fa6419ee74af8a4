/*
 * Takes the shop over the end of a market day and checks that a purchase brings what was shown or
 * nothing. NightOwl sets the clock before it starts the game and opens the shop; LookAt then goes
 * to a ware without buying it, RunUntilMidnightAnd lets the day change, and Buy makes the last tap
 * and returns what the player gained and lost. Some tests watch UIShop_v02::panel_data instead,
 * which differs from its earlier value once the new wares are there.
 */
#include <gmock/gmock.h>

#include <numeric>

#include "GameWorld.h"
#include "engine/system/Window.h"
#include "practice/Calendar.h"
#include "practice/Game.h"
#include "shell/StateMachine.h"
#include "shop/UIPremiumEnd.h"
#include "shop/screen/UIShop_v02.h"
#include "shop/sections/UIShopCardInfo.h"

namespace {

// There must be at least one tap: LookAt scrolls to the first one, and Buy taps the last.
struct Ware {
  UIShop_v02::Tab tab;
  std::vector<const char*> taps;  // the last one buys it
};

/// In the shop half a minute before midnight, with which a market day ends.
struct NightOwl : GameWorld {
  std::int64_t midnight = 0;

  // The game isn't started by the base class, because the clock has to be moved first. The shift
  // lands 40 seconds before midnight, and opening the shop uses up some of them.
  explicit NightOwl(const std::string& situation = "market-day") : GameWorld(situation, {.start = false}) {
    midnight = practice::Tomorrow(Practice());
    Practice().Shift(midnight - Practice().Time() - 40);
    Start();
    Tap("CommonPanelFooter_v05/sectors0");
    RunUntilState(GameState::Shop);
  }
  NightOwl& LookAt(const Ware& ware) {
    // The buttons are numbered from 1, hence the tab's value plus one.
    Settle(3).Tap("UIShop_v02/menu/buttons" + std::to_string(ware.tab + 1));
    UIShop_v02::inst()->content_scroll_view->CentreOn(*Find(ware.taps.front())->Get<Widget>());
    Run(1.5);
    // The last tap is left out. With a single tap nothing is opened here, and the ware is just
    // scrolled into view.
    for (std::size_t i = 0; i + 1 < ware.taps.size(); ++i) Tap(ware.taps[i]).Run(1);
    return *this;
  }
  NightOwl& RunUntilMidnightAnd(double seconds) {
    // Waits for the last second of the day and goes on from there, so -0.5 runs half a second more
    // and stops before midnight, and 4 runs five. It has to be called while that second is still
    // to come.
    RunUntil([&] { return Practice().Time() == midnight - 1; }, 60);
    return Run(1 + seconds), *this;
  }
  /// Gold, silver, keys, items and hours of premium.
  std::vector<std::int64_t> Goods() {
    const practice::Player& me = Me();
    std::int64_t items = 0;
    for (auto [id, count] : me.items) items += count;
    // The division drops minutes and seconds, so an end at 7199 counts as 1.
    return {me.gold, me.silver, me.keys, items, me.premiumUntil / 3600};
  }
  std::vector<std::int64_t> Buy(const Ware& ware) {
    std::vector<std::int64_t> before = Goods();
    Tap(ware.taps.back()).Run(12);
    std::vector<std::int64_t> change = Goods();
    // After minus before: what was paid comes out negative, what was bought positive.
    std::ranges::transform(change, before, change.begin(), std::minus());
    return change;
  }
};

}  // namespace

TEST(ShopAtMidnight, SellsWhatItShowsOrNothing) {
  using Shop = UIShop_v02;
  const Ware wares[] = {
      {Shop::TrainingTab, {"UIShop_v02/chest5/info", "UIShopChestInfo/ten"}},
      {Shop::TrainingTab, {"UIShop_v02/card1/buy_button"}},
      {Shop::MainTab, {"pileOfItems/buy"}},
      {Shop::MainTab, {"offer4/promoCard/button"}},
      {Shop::ResourcesTab, {"UIShop_v02/extended_premium/info", "UIShopPremiumInfo/buttons2"}},
  };
  for (const Ware& ware : wares) {
    SCOPED_TRACE(ware.taps.back());
    // A purchase well before midnight sets the measure. Something must have changed in it, or the
    // comparisons below would also hold if nothing could be bought at all.
    const auto shown = NightOwl().LookAt(ware).Buy(ware);
    EXPECT_THAT(shown, testing::Contains(testing::Ne(0)));
    for (double moment : {-0.5, 0.5}) {
      NightOwl owl;
      // The delay is set when the chain before it has run, so the way to this moment isn't slowed
      // down.
      owl.LookAt(ware).RunUntilMidnightAnd(moment).server.delay = 2.5;
      EXPECT_EQ(owl.Buy(ware), shown) << moment;
    }
    NightOwl owl;
    owl.LookAt(ware).server.DelayNext("/api/shop", 3);
    owl.RunUntilMidnightAnd(3);
    EXPECT_THAT(owl.Buy(ware), testing::Each(0)) << "today's wares arrive before it is its turn";
  }
}

TEST(ShopAtMidnight, ATapAsTheWaresChangeStillMeantTheOldOnes) {
  NightOwl owl;
  owl.LookAt({UIShop_v02::TrainingTab, {"UIShop_v02/chest5/info", "UIShopChestInfo/ten"}});
  // The place is kept in pixels, since the finger presses there whatever the shop shows by then.
  const Vec2 button = Window::SceneToPixel(owl.Find("UIShopChestInfo/ten")->WorldPosition());
  owl.RunUntil([yesterday = UIShop_v02::panel_data] { return UIShop_v02::panel_data != yesterday; }, 60);
  owl.Run(0.3);
  const int gold = owl.Me().gold;
  // The same tap is made twice: 0.3 seconds after the change it must buy nothing, and some two
  // seconds later it buys.
  owl.PressAt(button).Release().Run(2);
  EXPECT_EQ(owl.Me().gold, gold);
  owl.PressAt(button).Release().Run(2);
  EXPECT_LT(owl.Me().gold, gold);
}

TEST(ShopAtMidnight, AFingerOnATrainingAsItChangesTrainsNoOtherCard) {
  NightOwl owl("veteran");  // for whom the next one costs the same
  owl.LookAt({UIShop_v02::TrainingTab, {"UIShop_v02/card1/buy_button"}});
  const Vec2 button = Window::SceneToPixel(owl.Find("UIShop_v02/card1/buy_button")->WorldPosition());
  const auto yesterday = UIShop_v02::panel_data;
  const int asked = owl.server.TimesAsked("/api/shop"), silver = owl.Me().silver;
  // The delay leaves time to put the finger down after the shop has been asked and before its
  // answer is there; it is lifted after the change.
  owl.server.DelayNext("/api/shop", 0.3);
  owl.RunUntil([&] { return owl.server.TimesAsked("/api/shop") > asked; }, 60);
  owl.PressAt(button).RunUntil([&] { return UIShop_v02::panel_data != yesterday; });
  owl.Release().Run(2);
  EXPECT_EQ(owl.Me().silver, silver);
}

TEST(ShopAtMidnight, ATrainingsWindowClosesWithItsOffer) {
  NightOwl owl;
  // The buying tap isn't made by LookAt, so the window of the training stays open over midnight.
  owl.LookAt({UIShop_v02::TrainingTab, {"UIShop_v02/card1/info", "UIShopCardInfo/buy_btn"}});
  ASSERT_EQ(StateMachine::State(), GameState::ShopCardUpgrade);
  owl.RunUntilMidnightAnd(4);
  EXPECT_EQ(StateMachine::State(), GameState::Shop);
}

TEST(ShopAtMidnight, AQuestionAboutMissingSilverGoesWithItsWare) {
  NightOwl owl;
  owl.Me().silver = 100;
  owl.Practice().KeepChanges();
  // Here too the last tap is only named: the question is left open, unanswered.
  owl.LookAt({UIShop_v02::TrainingTab, {"UIShop_v02/card1/buy_button", "UINeedResources/accept"}});
  EXPECT_TRUE(owl.IsShown("UINeedResources/accept"));
  EXPECT_FALSE(owl.RunUntilMidnightAnd(4).IsShown("UINeedResources/accept"));
}

TEST(ShopAtMidnight, TheTableOfChestsNamesTodaysPrices) {
  NightOwl owl;
  auto isRight = [&] {
    // "close" isn't tapped, so the table stays open for its label to be read. It takes two steps
    // back to leave it before this can be called again.
    owl.LookAt({UIShop_v02::TrainingTab, {"UIShop_v02/chest2/info", "UIShopChestInfo/footerInfoButton", "close"}});
    return owl.Text("chapter/chest_gold_labels1") == std::to_string(UIShop_v02::panel_data->busters->front().gold);
  };
  EXPECT_TRUE(isRight());
  owl.Back().Run(1);
  owl.Back().Run(1);
  owl.RunUntilMidnightAnd(4);
  EXPECT_TRUE(isRight());
}
