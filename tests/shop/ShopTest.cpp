/*
 * Plays through the shop's pages and windows and checks that goods are charged once, arrive as
 * shown and lead back to the right place. Shopper does the travelling: Enter opens a page, At
 * scrolls to a section, and WatchReward taps through what was bought. Prices are checked on the
 * practice server's player, reached through Me(), and the screens are read separately, because the
 * two can differ until an answer arrives. Changing a balance through Me() therefore doesn't by
 * itself tell the game. Several tests also move the clock, and those that count requests take
 * their count after the page has settled.
 */
#include <gmock/gmock.h>

#include "GameWorld.h"
#include "app/hud/CommonPanelHeader.h"
#include "data/Lessons.h"
#include "engine/system/Window.h"
#include "net/Queue.h"
#include "practice/Calendar.h"
#include "practice/Game.h"
#include "practice/reward/Grant.h"
#include "practice/shop/Premium.h"
#include "practice/shop/Talents.h"
#include "practice/tutorial/Tutorial.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/StateMachine.h"
#include "shop/ShopMainRequest.h"
#include "shop/UINeedResources.h"
#include "shop/UIPremiumEnd.h"
#include "shop/screen/UIShop_v02.h"
#include "shop/sections/Abilities.h"
#include "shop/sections/UIShopCardInfo.h"
#include "tutorial/TutorialHistory.h"

namespace {

struct Shopper : GameWorld {
  explicit Shopper(const char* situation = "veteran") : GameWorld(situation) {}

  static UIShop_v02& Shop() { return *UIShop_v02::inst(); }
  // The scroll position of the page. Tests compare two readings of it to tell whether the page has
  // moved.
  static float Scrolled() { return Shop().content_scroll_view->object().position.y; }

  Shopper& Enter(int tab) {
    Tap("CommonPanelFooter_v05/sectors0");
    RunUntilState(GameState::Shop);
    // Tabs are counted from zero and the buttons' names from one, so tab 2 presses buttons3. The
    // page is settled first, since its buttons may not be ready when the state changes.
    Settle().Tap("UIShop_v02/menu/buttons" + std::to_string(tab + 1));
    return *this;
  }
  Shopper& At(ShopSection& section) {
    Shop().content_scroll_view->CentreOn(*section.sizeWidget);
    // Scrolling takes time, and a tap before it ends could miss its target.
    Run(1.5);
    return *this;
  }
  /// Taps through a reward until the screen behind it is back.
  void WatchReward(GameState back = GameState::Shop) {
    RunUntilState(GameState::RewardTemp);
    for (int i = 0; i < 100 && StateMachine::State() == GameState::RewardTemp; ++i)
      PressAt({320, 600}).Release().Run(0.5);
    // If the reward is still there after 100 taps the loop gives up, and this waits for the
    // expected screen. A caller whose purchase began in a window must name that window's state,
    // since the default is the shop.
    RunUntilState(back);
    Settle();
  }
};

}  // namespace

TEST(Shop, AChestIsPaidOnceAndLeadsBackToTheSamePlace) {
  Shopper game;
  game.Enter(UIShop_v02::TrainingTab).Drag("UIShop_v02/chest5", {0, 150}, 0.5).Run(2);
  // Read after the drag has come to rest, otherwise the leftover motion would count as a jump of
  // the page.
  float place = game.Scrolled();
  int gold = game.Me().gold;
  // The request reaches the server and is carried out, but the game doesn't learn of it and asks
  // again. A second charge would take 800 instead of 400.
  game.server.LoseNextAnswer("/api/shop/buy_booster");
  game.Tap("UIShop_v02/chest5/button");
  game.WatchReward();
  EXPECT_EQ(game.Me().gold, gold - 400);
  EXPECT_NEAR(game.Scrolled(), place, 1);
  EXPECT_TRUE(game.IsShown("UIShop_v02/chest5"));
  game.CheckHeader();
}

TEST(Shop, EveryWareIsPaidOnceThoughItsAnswerIsLost) {
  using practice::Player;
  Shopper game;
  // The member pointer names the balance that a ware is paid from, so one loop can compare gold,
  // silver and keys alike.
  const struct {
    const char* path;
    int Player::* currency;
    std::function<void(ShopMainRequest&, int turn)> buy;
  } wares[] = {
      {"/api/shop/buy_boosters", &Player::gold, [](auto& shop, int) { shop.SendBuyBusters(1, 0, 1); }},
      {"/api/shop/exchangeGoldToSilver", &Player::gold, [](auto& shop, int) { shop.SendBuySilver(1); }},
      {"/api/shop/buyKeys", &Player::gold, [](auto& shop, int) { shop.SendBuyKeys(1); }},
      {"/api/shop/buyGemBundle", &Player::silver, [](auto& shop, int) { shop.SendBuyGems(1, false); }},
      {"/api/shop/buy_premium", &Player::gold, [](auto& shop, int) { shop.SendBuyPremium(2, 24, 0); }},
      {"/api/shop/gacha", &Player::keys, [](auto& shop, int) { shop.SendBuyGacha(1, false); }},
      {"/api/shop/buy_card", &Player::silver,  // the same one would cost more
       [](auto& shop, int turn) { shop.SendTrainCard(turn, false, false, 0, 0); }},
      {"/api/shop/buyBigBundle", &Player::gold, [](auto& shop, int) { shop.SendBuyBigBundle(); }},
      {"/api/shop/buyBundle", &Player::silver, [](auto& shop, int) { shop.SendBuySaleForResources(false, 0, 0); }}};
  for (const auto& [path, currency, buy] : wares) {
    // Buys once and returns what the balance lost. The eight seconds leave room for the repeated
    // request after a lost answer, so a double charge would show in the difference.
    auto priceAt = [&](int turn) {
      const int before = game.Me().*currency;
      Queue(path, [&] { buy(*RequestOf<ShopMainRequest>(), turn); });
      game.Run(8);
      return before - game.Me().*currency;
    };
    // Applies to the first purchase. The second goes undisturbed and serves as the measure: if the
    // first had been charged twice, its price would be double that of the second.
    game.server.LoseNextAnswer(path);
    const int price = priceAt(0);
    // Without this, two purchases that both failed would cost zero each and pass as equal.
    EXPECT_NE(price, 0) << path;
    EXPECT_EQ(priceAt(1), price) << path;
  }
}

TEST(Shop, ARewardBoughtOnALockedPageLeadsToTheTopOfTheOffers) {
  Shopper game("beginner");
  // Puts the beginner at a point in the tutorial where part of the shop is still locked. The loop
  // below clears the lessons' history in the game to go with it.
  game.Me().State<practice::TutorialProgress>() = {.step = 3, .substep = Lessons::kComplete};
  // Serial numbers start at one and include the count itself. GetIndex turns each into the index
  // that the history uses.
  for (int serial = 1; serial <= TutorialRegistrator::TutorialCount(); ++serial)
    TutorialHistory::ResetProgress(TutorialRegistrator::GetIndex(serial));
  game.Me().gold = 50;
  UIShop_v02::ScrollToKeys();  // as a card's upgrade leads to the gems
  game.RunUntilState(GameState::Shop);
  game.Settle();
  game.At(*game.Shop().silver_section).Tap("silver_objects1/button_sprite");
  game.WatchReward();
  EXPECT_EQ(game.Shop().menu->Selected(), UIShop_v02::MainTab);
  float place = game.Scrolled();
  // Moves the page to its top to learn what position that is. The earlier reading has to be taken
  // before this, or it would be compared with itself.
  game.Shop().content_scroll_view->Reset();
  EXPECT_NEAR(place, game.Scrolled(), 1) << "further down the page is empty";
}

TEST(Shop, TheMenusGiftButtonLeadsToTheGiftWhichLeavesThePageWhereItIs) {
  Shopper game;
  game.Tap("UIMainMenu/PresentButton");
  game.RunUntilState(GameState::Shop);
  // The button scrolls the page to the gift, and the extra time lets that end before the position
  // is noted.
  game.Settle().Run(1.5);
  float place = game.Scrolled();
  game.Tap("daily_gifts_section/buttonSprite");
  game.WatchReward();
  EXPECT_NEAR(game.Scrolled(), place, 1);
}

TEST(Shop, ARefusalLeavesTheShopAndItsButtonsAlive) {
  Shopper game;
  game.Enter(UIShop_v02::TrainingTab).Tap("UIShop_v02/chest5/info");
  // Changes the server's balance and keeps the old one for later. The game still believes in the
  // old amount, so it offers the purchase and the refusal has to come from the server.
  int gold = std::exchange(game.Me().gold, 5);  // spent on another device
  game.Settle().Tap("UIShopChestInfo/ten");
  game.Settle();
  // The page's data must survive the refusal, or the page behind the window would have nothing to
  // show.
  EXPECT_TRUE(UIShop_v02::panel_data->gacha);
  EXPECT_TRUE(game.IsShown("UINeedResources")) << "the player is told why";
  game.Back();
  game.Settle();

  // Both sides are restored, the server's balance and the one the game displays. With the server's
  // alone the game would go on as if the gold were missing.
  game.Me().gold = PanelData::current.gold = gold;
  game.Run(1).Tap("UIShopChestInfo/ten");
  game.RunUntilState(GameState::RewardTemp);
  // Ten chests at 400 each.
  EXPECT_EQ(game.Me().gold, gold - 4000);
}

TEST(Shop, AChestsWindowSellsTenOnlyWhileTheGoldSuffices) {
  Shopper game;
  // Enough for ten chests at 4000 in all, with 100 left over. That rest is too little for another
  // ten, so the button must be gone afterwards.
  game.Me().gold = 4100;
  game.Enter(UIShop_v02::TrainingTab).Tap("UIShop_v02/chest5/info");
  game.Settle().Tap("UIShopChestInfo/ten").RunUntilShown("new_chest_splash/tapeText");
  EXPECT_EQ(game.Text("new_chest_splash/tapeText"), "Сундуков куплено: 10");
  // The purchase began in the chest's window, so the reward returns there and not to the page.
  game.WatchReward(GameState::ShopChestDetailed);
  EXPECT_EQ(game.Me().gold, 100);
  EXPECT_TRUE(game.IsShown("UIShopChestInfo"));
  EXPECT_FALSE(game.IsShown("UIShopChestInfo/ten"));
}

TEST(Shop, GoldStandsInForSilverOnlyWhenThePlayerAgrees) {
  Shopper game;
  game.Me().silver = 1000;
  game.Enter(UIShop_v02::TrainingTab).At(*game.Shop().training_section);
  // Copied, because the purchase below may change the data of the card on the page while the test
  // still needs the old price and experience. Index 1 is the card named card2 on the screen.
  TrainingInfo offer = game.Shop().training_section->cards_list[1]->panel_data;
  int gold = game.Me().gold;

  game.Tap("UIShop_v02/card2/buy_button");
  game.Settle();
  EXPECT_EQ(game.Me().silver, 1000 - offer.price);
  EXPECT_GE(game.Me().FindCard(offer.id)->exp, offer.exp + offer.exp_new);

  game.Tap("UIShop_v02/card2/info");
  game.Settle().Tap("UIShopCardInfo/buy_btn").Run(1);
  // Still the one request of the first purchase. The second waits for the player's consent and
  // hasn't been sent.
  EXPECT_EQ(game.server.TimesAsked("/api/shop/buy_card"), 1);
  game.Tap("UINeedResources/accept");
  game.Settle();
  EXPECT_EQ(game.Me().silver, 0);
  // The silver left goes first, down to zero, and 11 gold covers the rest of the price.
  EXPECT_EQ(game.Me().gold, gold - 11);
  EXPECT_EQ(StateMachine::State(), GameState::ShopCardUpgrade);
  EXPECT_EQ(PanelOf<UIShopCardInfo>()->card->card_data_short.exp, game.Me().FindCard(offer.id)->exp);
  game.Back();
  EXPECT_EQ(StateMachine::State(), GameState::Shop);
}

TEST(Shop, CasketsAndGiftsAreFreshTheNextDayAfterOneReload) {
  Shopper game("last-casket");
  // Speaks to the server with the same id and token, like a second device of the same player. It
  // can ask for what the game's own buttons would hold back, which tests the server's refusal
  // separately.
  OtherPlayer self{game.server, game.Me().id, game.Me().token};
  self.Ask("/api/shop/getDailyPrize", {{"type", "1"}});
  // Read after the first prize, so that it shows whether the refused second one gave anything.
  int gold = game.Me().gold;
  EXPECT_TRUE(self.Ask("/api/shop/getDailyPrize", {{"type", "1"}}).ContainsKey("error")) << "once a day";
  EXPECT_EQ(game.Me().gold, gold);

  game.Enter(UIShop_v02::MainTab).At(*game.Shop().gacha_section).Tap("gacha_section/buttonSprite_X1");
  game.WatchReward();
  // The situation leaves one casket, and it has just been bought. The tap that follows must not
  // reach the server, so the count has to stay as it is.
  int asked = game.server.TimesAsked("/api/shop/gacha");
  game.At(*game.Shop().gacha_section).Tap("gacha_section/buttonSprite_X1").Run(4);
  EXPECT_EQ(game.server.TimesAsked("/api/shop/gacha"), asked);
  EXPECT_TRUE(game.IsShown("gacha_section/timer_object"));
  EXPECT_TRUE(self.Ask("/api/shop/gacha", {{"count", "1"}}).ContainsKey("error"));

  game.At(*game.Shop().daily_gifts_section).Tap("daily_gifts_section/buttonSprite");
  game.WatchReward();
  EXPECT_EQ(game.Text("daily_gifts_section/currentGift"), "3 частицы");
  EXPECT_TRUE(self.Ask("/api/shop/getDailyPrize", {{"type", "3"}}).ContainsKey("error")) << "its wait isn't over";

  // Moves the clock to ten seconds before the next day, near enough for the change to happen while
  // the page is open.
  game.Practice().Shift(game.Practice().SecondsUntil(practice::Tomorrow(game.Practice())) - 10);
  UIShop_v02::ForcedUpdateScene();
  // Counted after the forced reload has settled, so that it isn't mistaken for the one at the
  // change of day.
  int loads = game.Settle().server.TimesAsked("/api/shop");
  // Runs past midnight and 15 seconds beyond. A page that kept asking after the change would show
  // more than one further load.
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
  // At four gold for a key, 144 means that 36 keys are missing for the ten caskets chosen with
  // buttonX.
  EXPECT_THAT(game.Text("UINeedResources/acceptText"), testing::EndsWith("144"));
  game.Tap("UINeedResources/accept");
  game.RunUntilState(GameState::RewardTemp);
  EXPECT_EQ(game.Me().keys, 0);
  EXPECT_EQ(game.server.LastAsked("/api/shop/gacha").Text("count"), "10");
}

TEST(Shop, TheHeaderStaysOverTheCasketScreensWhenKeysAreDeclined) {
  Shopper game;
  game.Me().keys = 0;
  game.Enter(UIShop_v02::MainTab).At(*game.Shop().gacha_section).Tap("gacha_section/info");
  for (std::string screen : {"UIShopGachaChest", "UIShopGachaChestInfo"}) {
    // The comma runs Settle first and then takes the depth, so the header is measured at rest.
    int depth = (game.Settle(), PanelOf<CommonPanelHeader>()->Depth());
    game.Tap(screen + "/button_sprite").Run(1).Back().Run(1);
    EXPECT_EQ(PanelOf<CommonPanelHeader>()->Depth(), depth) << screen;
    // The first screen leads to the second through its contents button. On the second there is
    // nowhere further to go.
    if (screen == "UIShopGachaChest") game.Tap("UIShopGachaChest/contents");
  }
}

TEST(Shop, MissingGoldLeadsFromEveryWindowToTheGoldPacks) {
  Shopper game;
  // With all three balances empty, no offer can be met on the way and each path has to end at the
  // gold packs.
  game.Me().gold = game.Me().silver = game.Me().keys = 0;
  // The count is the number of offers to accept in a row. Wares priced in gold take one. Wares
  // priced in silver or keys take two: the first offers gold for what is missing, and the second
  // appears because the gold is missing too.
  auto followOffers = [&](int count) {
    for (int i = 0; i < count; ++i) game.Run(1).Tap("UINeedResources/accept");
    game.Settle().Run(1);
    EXPECT_EQ(StateMachine::State(), GameState::Shop);
    EXPECT_TRUE(game.IsShown("UIShop_v02/gold_section"));
    EXPECT_TRUE(game.IsShown("UIShop_v02/close_button"));
    // Checked after each path, since a window that raised the header and didn't lower it again
    // would leave another depth.
    EXPECT_EQ(PanelOf<CommonPanelHeader>()->Depth(), 43);
  };
  game.Enter(UIShop_v02::TrainingTab).Tap("UIShop_v02/chest1/info").Run(1).Tap("UIShopChestInfo/button_type_1");
  followOffers(1);
  game.Tap("UIShop_v02/menu/buttons3");
  game.At(*game.Shop().training_section).Tap("UIShop_v02/card1/info").Run(1).Tap("UIShopCardInfo/buy_btn");
  followOffers(2);
  game.Tap("UIShop_v02/menu/buttons4").Tap("extended_premium/info").Run(1).Tap("UIShopPremiumInfo/buttons1");
  followOffers(1);
  game.Tap("UIShop_v02/menu/buttons4");
  game.At(*game.Shop().gems_section).Tap("gems_section/items1/details").Run(1).Tap("UIShopGemsInfo/buy");
  followOffers(2);
  game.Tap("UIShop_v02/menu/buttons1");
  game.At(*game.Shop().gacha_section).Tap("gacha_section/info").Run(1).Tap("UIShopGachaChest/button_sprite");
  followOffers(2);
  // One step back has to be enough. Windows left open by the five paths would need more.
  game.Back().Run(1);
  EXPECT_EQ(StateMachine::State(), GameState::MainMenu);
}

TEST(Shop, AFreeLevelThatWasNeverPickedIsOfferedAgainOnce) {
  Shopper game;
  // The sum is enough here, because it doesn't matter which card the level went to.
  auto levels = [&] {
    int sum = 0;
    for (const auto& card : game.Me().cards) sum += card.level;
    return sum;
  };
  int before = levels(), keys = game.Me().keys;
  // Gives the player an open choice directly on the server, as if a casket had been bought and the
  // game closed before the pick.
  practice::Grant(game.Me(), {.choices = {{.source = "gacha", .upgrades = {1}}}});
  game.Tap("CommonPanelFooter_v05/sectors0");
  game.RunUntilState(GameState::RewardTemp);
  for (int i = 0; i < 30 && !game.IsShown("UIBigCardInfo"); ++i) {
    Ref<Object> choice = PanelOf<UIReward_v03>()->object().FindBelow("choose_card_controller");
    // The choice may exist without being visible, so its button is looked up while it is active.
    // The button can still be null, and then the tap goes to the usual place for moving the reward
    // on.
    Ref<Button> card = choice->IsActiveInScene() ? choice->GetBelow<Button>(false) : nullptr;
    // The card's position is in scene coordinates and taps are in pixels, hence the conversion.
    game.PressAt(card ? Window::SceneToPixel(card->object().WorldPosition()) : Vec2{320, 600}).Release().Run(1);
  }
  game.Run(1).Tap("buttonLevelUp").Run(1).Tap("upgradePanel/buttonSprite").Run(1);
  for (int i = 0; i < 30 && StateMachine::State() != GameState::MainMenu; ++i)
    game.PressAt(Window::PixelSize() * 0.5f).Release().Run(1);
  game.Settle().Run(3);
  EXPECT_EQ(levels(), before + 1);
  // The casket isn't charged again when its level is picked.
  EXPECT_EQ(game.Me().keys, keys);
  game.Enter(UIShop_v02::MainTab);
  // The visit to the shop is there to show that a choice already made isn't offered a second time.
  // The one request counted belongs to the pick.
  EXPECT_EQ(game.server.TimesAsked("/api/shop/gacha"), 1);
}

TEST(Shop, AMarketDayGivesWhatItShowsAndEndsWithTheDay) {
  Shopper game("market-day");
  // Summed over all cards, so the result doesn't depend on which ones the chest brings.
  auto experience = [&] {
    int sum = 0;
    for (const auto& card : game.Me().cards) sum += card.exp;
    return sum;
  };
  int gold = game.Me().gold, silver = game.Me().silver, before = experience();
  game.Enter(UIShop_v02::TrainingTab).Tap("UIShop_v02/chest1/button");
  game.WatchReward();
  EXPECT_EQ(game.Me().gold, gold - 16);
  // A gain of exactly 30.
  EXPECT_EQ(experience(), before + 3 * 5 * 2);

  game.At(*game.Shop().training_section).Tap("UIShop_v02/card1/buy_button");
  game.Settle();
  EXPECT_EQ(game.Me().silver, silver - 544);

  std::int64_t until = game.Me().premiumUntil;
  game.Tap("UIShop_v02/menu/buttons4").Tap("UIShop_v02/extended_premium/info");
  game.Settle().Tap("UIShopPremiumInfo/buttons2");
  game.Settle().Back().Tap("UIShop_v02/menu/buttons2");
  // Bought time is added to the end of the running premium, not to the present. Fourteen days come
  // to 1,209,600 seconds.
  EXPECT_EQ(game.Me().premiumUntil, until + (7 + 7) * 24 * 3600);
  EXPECT_TRUE(game.IsShown("gold_section/saleButton"));

  game.PassDays(1);
  // Passing a day on the clock isn't relied on to refresh the page here. The reload is forced so
  // that the checks see the new day's answer.
  UIShop_v02::ForcedUpdateScene();
  game.Settle();
  EXPECT_FALSE(game.IsShown("gold_section/saleButton"));
  EXPECT_FALSE(UIShop_v02::panel_data->boosterEvent);
}

TEST(Shop, AMarketThatEndsWhileThePlayerLooksTakesItsPricesAlong) {
  Shopper game("market-day");
  game.Enter(UIShop_v02::TrainingTab);
  // A copy of what the page shows, with its event cut short. It is set in the game alone, so the
  // server still has the market going.
  auto shown = std::make_shared<ShopData>(*UIShop_v02::panel_data);
  shown->boosterEvent->end = shown->boosterEvent->start + 5;
  UIShop_v02::inst()->Set(shown);
  game.Run(3);
  // Taken after three seconds, before the shortened event is over. The end falls into the six
  // seconds that follow, and must cause exactly one reload.
  int loads = game.server.TimesAsked("/api/shop");
  game.Run(6);
  EXPECT_EQ(game.server.TimesAsked("/api/shop"), loads + 1);
}

TEST(Shop, ItsNextDayBeginsAlsoOnTheCasketsScreenAndClosesNothing) {
  Shopper game;
  game.Enter(UIShop_v02::MainTab).At(*game.Shop().gacha_section).Tap("gacha_section/info");
  ASSERT_TRUE(game.RunUntilState(GameState::ShopGachaChest));
  // Counted on the casket screen once it has settled, so what is added later comes from the change
  // of day.
  int loads = game.Settle().server.TimesAsked("/api/shop");
  game.PassDays(1).Run(3);
  EXPECT_GT(game.server.TimesAsked("/api/shop"), loads);
  EXPECT_EQ(StateMachine::State(), GameState::ShopGachaChest);

  game.GoTo(GameState::MainMenu).Settle();
  loads = game.server.TimesAsked("/api/shop");
  game.PassDays(1).Run(3);
  // From the main menu the same change of day must not load the shop.
  EXPECT_EQ(game.server.TimesAsked("/api/shop"), loads) << "its answer may bring a reward, and cover a fight";
}

TEST(Shop, BigBundlesTradeItemsForGoldBothWays) {
  Shopper game;
  game.Enter(UIShop_v02::MainTab);
  for (int day = 0; day < 3; ++day) {  // they take turns
    game.PassDays(1);
    UIShop_v02::ForcedUpdateScene();
    game.Settle();
    game.Run(1);  // a look at the new wares
    BigBundleInfo bundle = UIShop_v02::panel_data->bigBundle.value();
    // The sign turns one set of checks into both directions: 1 when items come to the player for
    // gold, -1 when they leave for it. For a bundle of 100 gold the balance falls by 100 in the
    // first case and rises by 100 in the second.
    int toPlayer = bundle.typeId == BigBundleInfo::kPileOfItems ? 1 : -1, gold = game.Me().gold;
    // A copy that is brought to the expected state before the purchase. Comparing the whole
    // collection afterwards also catches items that should not have changed.
    auto items = game.Me().items;
    for (auto [id, count] : bundle.items) items[id] += toPlayer * count;

    game.Tap(toPlayer > 0 ? "pileOfItems/buy" : "itemTrader/trade");
    game.WatchReward();
    EXPECT_EQ(game.Me().gold, gold - toPlayer * bundle.gold);
    EXPECT_EQ(game.Me().items, items);
    EXPECT_EQ(UIShop_v02::panel_data->bigBundle->purchaseCount, 1);
    game.CheckHeader();
  }
}

TEST(Shop, ATalentIsPaidWithGoldForMissingSilverAndWorks) {
  Shopper game;
  game.Me().silver = 1000;
  int gold = game.Me().gold;
  game.Enter(UIShop_v02::MainTab);
  // The window is filled by hand with a talent for 2000 silver, of which the player has 1000. The
  // 10 in gold_addition is what the missing half costs.
  PanelOf<UIShopAbilityInfo>()->Set({.typeId = 4, .gold_addition = 10, .silver = 2000, .levelMax = 10});
  ShowPanel<UIShopAbilityInfo>();
  game.Settle().Tap("UIShopAbilityInfo/button").Run(1).Tap("UINeedResources/accept");
  game.Settle().CheckHeader();
  EXPECT_EQ(game.Me().silver, 0);
  EXPECT_EQ(game.Me().gold, gold - 10);
  EXPECT_EQ(practice::TalentBonus(game.Me(), practice::Talent::Luck), 5);
}

TEST(Shop, PremiumRaisesRewardsEndsAndIsBoughtAgainFromItsOffer) {
  Shopper game;
  int energy = game.Me().energyMax;
  game.Enter(UIShop_v02::ResourcesTab).Tap("UIShop_v02/extended_premium/info");
  game.Settle().Tap("UIShopPremiumInfo/buttons1");
  game.Settle();
  EXPECT_EQ(game.Text("UIShopPremiumInfo/button_desc_labels2"), "+7 дней");
  EXPECT_TRUE(game.IsShown("UIShopPremiumInfo/timer"));
  // A reward of 100 becomes 250 with this premium, and the same call gives a plain 100 after its
  // end.
  EXPECT_EQ(practice::WithPremium(game.Me(), "silver", 100), 250);
  EXPECT_EQ(game.Me().energyMax, energy + 10);

  game.Back().Back();
  // Lifts the energy 50 above the maximum, to see that the end of the premium lowers the maximum
  // without taking energy already held.
  const int won = game.Me().energy = game.Me().energyMax + 50;
  game.Settle().PassDays(3);
  int gold = game.Me().gold;
  // The end of the premium is noticed with an answer from the server, so one is asked for.
  Queue(RequestTypes::Exploration);
  game.RunUntilShown("UIPremiumEnd/mainPanel");
  EXPECT_EQ(practice::WithPremium(game.Me(), "silver", 100), 100);
  // The maximum falls from energy + 10 to energy - 10, below its value at the start of the test.
  // The energy itself stays at what was held.
  EXPECT_EQ(std::pair(game.Me().energyMax, game.Me().energy), std::pair(energy - 10, won));
  PanelOf<UIPremiumEnd>()->OnBuyPremium();
  game.RunUntil([&] { return game.Me().premiumId == 2; });
  EXPECT_EQ(game.Me().gold, gold - 150);
}

TEST(Shop, TheCasketsScreenComesBackAfterItsRewardAndLeadsToTheShop) {
  Shopper game;
  game.Enter(UIShop_v02::MainTab).At(*game.Shop().gacha_section).Tap("gacha_section/info");
  game.Settle().Tap("UIShopGachaChest/button_sprite");
  // The caskets were bought on their own screen, so that is where the reward has to return.
  game.WatchReward(GameState::ShopGachaChest);
  EXPECT_THAT(game.Text("UIShopGachaChest/label_boxLeft"), testing::EndsWith("999"));
  game.Run(2).Tap("CommonPanelHeader/gold").Run(6);  // the header is still on top
  game.Tap("UIShopGachaChest/close");
  game.RunUntilState(GameState::Shop);
  game.Settle().Tap("gacha_section/info");  // the page hasn't moved
}

TEST(Shop, FromTheTournamentPremiumSpeaksOfLivesAndTheWayLeadsBack) {
  Shopper game("tournament");
  game.Settle().Tap("UIMainMenu/tournament");
  game.RunUntilState(GameState::FightTournament);
  // The place the player comes from is passed along. It decides that the premium speaks of lives,
  // and that going back leads to the tournament instead of the main menu.
  UIShop_v02::ScrollToPremium(UIShop_v02::ScreenFromOptions::Tournament);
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
  // The silver and keys packs together cost 450 gold, while the gems are paid in silver.
  EXPECT_EQ(game.Me().gold, gold - 450);
  // The pack brings 27,500 and the gems take 27,000, which leaves 500 more than before.
  EXPECT_EQ(game.Me().silver, silver + 27'500 - 27'000);
  EXPECT_EQ(game.Me().keys, keys + 55);
  game.CheckHeader();
}

TEST(Shop, AnAnswerThatLeavesListsOutOrCutsThemShortBreaksNothing) {
  Shopper game;
  game.Enter(UIShop_v02::TrainingTab);
  // The answer names one chest as unavailable, a premium without prices and a casket list with a
  // single value, and leaves the other lists out. The checks below show how each gap is treated.
  game.server.Next("/api/shop", R"({"time": 400, "timeEnd": 1000, "boosters": [{"id": 1, "available": false}],
      "premiums": [{"id": 1, "prices": []}], "gacha": {"keys": 2000000000, "gachaValues": {"gold": ["1"]}}})");
  UIShop_v02::ForcedUpdateScene();
  game.Settle();
  EXPECT_TRUE(game.IsShown("UIShop_v02/chest1/locker"));
  EXPECT_FALSE(game.IsShown("UIShop_v02/chest2"));
  // Cards aren't mentioned in the answer, and their places on the page remain.
  EXPECT_TRUE(game.IsShown("UIShop_v02/card6"));
  game.Tap("UIShop_v02/menu/buttons4");
  EXPECT_TRUE(game.IsShown("UIShop_v02/silver_section"));
  // Sections differ in what they do without data: the silver packs stay on the page, and the keys
  // disappear.
  EXPECT_FALSE(game.IsShown("UIShop_v02/keys_section"));
}
