/*
 * Follows a pack of gold from the store to the player and breaks the way at many points. The store
 * holds a paid purchase, its receipt goes to kPay, the server credits the gold, and then the game
 * has the store consume it. Whatever is lost in between, a pack must be credited once and stay in
 * DesktopStore::Unconsumed until that is confirmed. Troubles are set on the server or the store
 * before the step they are to hit, and Buyer::ExpectPacks checks the end. The last tests look at
 * the prices and at energy, which is bought for gold.
 */
#include <gmock/gmock.h>

#include "GameWorld.h"
#include "data/Conf.h"
#include "data/PanelData.h"
#include "data/Player.h"
#include "engine/system/SettingsStore.h"
#include "engine/widgets/Touch.h"
#include "net/Queue.h"
#include "platform/StandIn.h"
#include "practice/Game.h"
#include "practice/shop/Orders.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/StateMachine.h"
#include "shop/ShopMainRequest.h"
#include "shop/store/BuyEnergyRequest.h"
#include "shop/store/IAPModule_v02.h"
#include "shop/store/PurchaseDataCollector.h"
#include "shop/store/PurchaseMonitor.h"

using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::SizeIs;

namespace {

constexpr const char* kPay = "/api/pay/google";
constexpr const char* kPack = "gold_2";
// 500 and 25 on top. Double gold doubles just the 500, so the pack then brings 1025.
constexpr int kGoldOfPack = 525;

struct Buyer : GameWorld {
  // Taken when the world is made. A test that goes on after checking its packs either counts them
  // all together or sets this anew.
  int goldBefore = Me().gold;

  explicit Buyer(bool start = true) : GameWorld("veteran", {.start = start}) {}
  // There is no data until the store has told its prices, so a purchase waits for them.
  void AwaitPrices() {
    RunUntil([] { return PurchaseDataCollector::GetData(kPack) != nullptr; });
    Run(0.5);
  }
  void Buy() {
    AwaitPrices();
    IAPModule_v02::PurchaseProduct(kPack, "");
  }
  // `count` means the packs since goldBefore, not since the last check. The store must be empty
  // too: a pack that is credited but not consumed fails here.
  void ExpectPacks(int count) {
    EXPECT_EQ(Me().gold, goldBefore + count * kGoldOfPack);
    EXPECT_THAT(DesktopStore::Unconsumed(), IsEmpty());
    CheckHeader();
  }
};

int TimesConsumed() { return static_cast<int>(std::ranges::count(StandIn::Asked(), "billing consume gold_2")); }

// The order counts: from Credited on, the player has the gold when the game is killed.
enum class Moment { BeforePaying, Paid, ReceiptSent, Credited, BeforeConsuming };
struct KilledWhileBuying : testing::TestWithParam<Moment> {};

}  // namespace

TEST_P(KilledWhileBuying, ThePackIsCreditedOnceAndConsumedOnce) {
  Buyer world(false);
  Moment moment = GetParam();
  // The game is killed where this function returns, so each branch below decides how far the
  // purchase gets.
  world.PlayAndKill([&] {
    // With a lost request the server knows nothing of the receipt. With a lost answer it has
    // credited the gold, but the game doesn't learn of it.
    if (moment == Moment::ReceiptSent) world.server.LoseNextRequest(kPay);
    if (moment == Moment::Credited) world.server.LoseNextAnswer(kPay);
    world.Buy();
    if (moment == Moment::BeforePaying) return;
    world.RunUntil([&] {
      // Paid ends as soon as the store holds the purchase, without waiting for the receipt to be
      // sent.
      if (moment == Moment::Paid) return !DesktopStore::Unconsumed().empty();
      return moment == Moment::BeforeConsuming ? TimesConsumed() > 0 : world.server.TimesAsked(kPay) > 0;
    });
  });
  int packs = moment == Moment::BeforePaying ? 0 : 1;
  // Even when consuming has been asked for, the store still holds the pack at the kill, so the
  // next start meets it again.
  EXPECT_THAT(DesktopStore::Unconsumed(), SizeIs(packs));
  EXPECT_EQ(world.Me().gold > world.goldBefore, moment >= Moment::Credited);

  world.Start().Run(2);
  world.ExpectPacks(packs);
  EXPECT_EQ(TimesConsumed(), packs);
}
INSTANTIATE_TEST_SUITE_P(Purchases, KilledWhileBuying,
                         testing::Values(Moment::BeforePaying, Moment::Paid, Moment::ReceiptSent, Moment::Credited,
                                         Moment::BeforeConsuming));

TEST(Purchases, AllThatTheStoreStillHoldsIsCreditedAtTheNextStartAndNeverAgain) {
  Buyer world(false);
  practice::OfferDoubleGold(world.Me(), 600);
  world.PlayAndKill([&] {
    // Every receipt is lost, not just the next one, so both packs are still in the store when the
    // game is killed.
    world.server.trouble = [](const TestServer::Question& question) {
      return TestServer::Trouble{.isRequestLost = question.path == kPay};
    };
    world.Buy();
    world.Run(1);
    IAPModule_v02::PurchaseProduct("gold_1", "");
    world.Run(1);
  });
  const std::vector<StorePurchase> left = DesktopStore::Unconsumed();
  ASSERT_THAT(left, SizeIs(2));
  // The first pack brings 525 and its doubled 500, the second 200 in all.
  const int gold = world.goldBefore + kGoldOfPack + 500 + 200;  // it is double on the day on which it was paid
  // A day later the offer of 600 seconds is long over; the packs must still be credited by the day
  // of payment.
  world.Practice().Shift(24 * 3600);
  world.Start().Run(3);
  EXPECT_THAT(DesktopStore::Unconsumed(), IsEmpty());
  EXPECT_EQ(world.Me().gold, gold);

  world.PassDays(2);
  // The same two receipts are handed in once more, two days after they were credited, and must add
  // nothing.
  for (const StorePurchase& purchase : left) IAPModule_v02::ProcessGooglePurchase(purchase, true);
  world.Run(3);
  EXPECT_EQ(world.Me().gold, gold);
}

TEST(Purchases, APackBoughtInTheShopIsShownAndLeadsBackThere) {
  Buyer world;
  Queue("shop_main", [] { RequestOf<ShopMainRequest>()->Send(); });
  world.Settle();
  // The answer has to come after the changes of state below, which must not keep the reward from
  // being shown or from leading back to the shop.
  world.server.DelayNext("/api/pay/google", 1);
  world.Buy();
  for (GameState meanwhile : {GameState::Sale, GameState::ShopCardUpgrade}) StateMachine::SetState(meanwhile);
  world.RunUntilState(GameState::RewardTemp);
  // It may take several taps to get through the reward; ten without reaching the shop fail below.
  for (int taps = 0; taps < 10 && StateMachine::State() != GameState::Shop; ++taps) {
    PanelOf<UIReward_v03>()->OnChest();
    world.Run(2);
  }
  EXPECT_EQ(StateMachine::State(), GameState::Shop);
  world.ExpectPacks(1);
  EXPECT_THAT(StandIn::Asked(), testing::Contains("attribution event af_payment_middle item_id=gold_2"));
}

TEST(Purchases, APackIsShownAlsoWhenTheAnswerToItsSecondReceiptOvertakesTheFirst) {
  Buyer world;
  Queue("shop_main", [] { RequestOf<ShopMainRequest>()->Send(); });
  world.Settle();
  // The first answer takes 9 seconds. After 5.5 the refresh finds the purchase still in the store,
  // and a second receipt is sent and answered sooner. The reward must be shown although the first
  // answer is still on its way.
  world.server.DelayNext(kPay, 9);
  world.Buy();
  world.Run(5.5);
  Queue("shop_main", [] { RequestOf<ShopMainRequest>()->Refresh(); });  // asks the store what is left
  world.RunUntil([] { return DesktopStore::Unconsumed().empty(); });
  world.RunUntilState(GameState::RewardTemp);
}

TEST(Purchases, APackThatHoldsACardTooIsShownAnywhereAndNotAsTheStarterPack) {
  for (GameState place : {GameState::MainMenu, GameState::Collection}) {
    Buyer world;
    world.AwaitPrices();
    world.GoTo(place);
    // The answer is made up, so that a card comes with the gold. The reward must still be marked
    // as Present.
    world.server.Next(kPay, R"({"payResult": {"success": true},
                                "reward": {"gold": 525, "dropCards": [{"cardId": 24, "exp": 50}]}})");
    world.Buy();
    world.RunUntilState(GameState::RewardTemp);
    EXPECT_EQ(PanelOf<UIReward_v03>()->initiator_type, RewardSource::Present);
  }
}

TEST(Purchases, TheGoldStaysThoughAnAnswerFromBeforeComesLate) {
  Buyer world;
  world.AwaitPrices();
  world.GoTo(GameState::Collection);
  // This answer is asked for before the purchase and comes after it, with the gold from before.
  // The header must not fall back to that.
  world.server.DelayNext("/api/main", 3);
  Queue(RequestTypes::MainMenu);
  world.Run(0.5);
  world.Buy();
  world.Run(4);
  EXPECT_EQ(StateMachine::State(), GameState::Collection) << "of gold alone the header tells";
  world.ExpectPacks(1);
}

TEST(Purchases, DoubleGoldIsPaidAsItIsShownUntilItsTimeIsUp) {
  Buyer world;
  practice::OfferDoubleGold(world.Me(), 600);
  // The first round lies within the 600 seconds of the offer, the second after them.
  for (int gold : {1000, 500}) {
    Queue("shop_main", [] { RequestOf<ShopMainRequest>()->Send(); });
    world.Settle().Tap("UIShop_v02/menu/buttons2").Run(1);
    EXPECT_EQ(world.IsShown("gold_bonus_section/label"), gold == 1000);
    int before = world.Me().gold;
    world.GoTo(GameState::Collection);
    world.Buy();
    world.Run(2);
    // The 25 on top stay the same in both rounds.
    EXPECT_EQ(world.Me().gold, before + gold + 25);
    world.Sleep(600).Settle();
  }
}

TEST(Purchases, AsMuchGoldComesAsWasShownWhenTheDoubleGoldEnds) {
  // The shop is looked at shortly before the end of the offer, or ten seconds after it.
  for (int secondsLeft : {5, -10}) {
    Buyer world;
    world.AwaitPrices();
    Conf::server_api = "https://play1.dornvale.example";
    DesktopStore::SetOutcome(DesktopStore::Outcome::Asks);
    practice::OfferDoubleGold(world.Me(), 600);
    const auto end = world.Practice().Time() + 600;
    Queue("shop_main", [] { RequestOf<ShopMainRequest>()->Send(); });
    world.Settle().Tap("UIShop_v02/menu/buttons2").Run(1);
    // Sleeping until 5 seconds before the end and running 2 leaves about 3 of the offer.
    world.Sleep(end - world.Practice().Time() - secondsLeft).Run(2);
    const bool isDouble = world.Text("gold_section/items3/gold_label") != "500";
    EXPECT_EQ(isDouble, secondsLeft > 0);
    world.Tap("gold_section/items3/button_sprite").RunUntilShown("DesktopStoreSheet/buy");
    // The sheet stays open for 10 seconds, so the offer ends before the player pays. What was
    // shown at the tap counts: 1025 if it was double, else 525.
    world.Run(10).Tap("DesktopStoreSheet/buy").Run(3);
    EXPECT_EQ(world.Me().gold, world.goldBefore + (isDouble ? 1000 : 500) + 25);
  }
}

TEST(Purchases, AfterACutLineTheMonitorHandsTheReceiptInAgain) {
  Buyer world;
  // First the receipt doesn't reach the server, then just the answer is lost. In the second case
  // the gold is already credited, and handing the receipt in again must not add more.
  for (bool isAnswerLost : {false, true}) {
    // Two packs are bought in this world, and each round checks its own.
    world.goldBefore = world.Me().gold;
    world.GoTo(GameState::Collection);
    world.server.trouble = [=](const TestServer::Question& question) {
      bool isCut = question.path == kPay;
      return TestServer::Trouble{.isRequestLost = isCut && !isAnswerLost, .isAnswerLost = isCut && isAnswerLost};
    };
    world.Buy();
    world.RunUntilShown("UICommonDialog/text", 60);
    EXPECT_THAT(world.Text("UICommonDialog/text"), HasSubstr("Покупка сохранена"));
    world.Run(1);  // the store is never quick to forget a purchase
    EXPECT_THAT(DesktopStore::Unconsumed(), SizeIs(1));

    world.Sleep(121).Run(30);  // the first time it is still cut
    // The line is mended between the two waits, so a try that failed has to be followed by
    // another.
    world.server.trouble = nullptr;
    world.Sleep(181).Run(6);
    world.ExpectPacks(1);
  }
}

TEST(Purchases, APackIsNotLostWhenTheSameOneBeforeItIsConfirmedOnceMore) {
  Buyer world;
  // Returns the purchase as soon as the store holds it, which is before it is consumed.
  auto buy = [&] {
    world.Buy();
    world.RunUntil([] { return !DesktopStore::Unconsumed().empty(); });
    return DesktopStore::Unconsumed().front();
  };
  const StorePurchase first = buy();
  world.RunUntil([] { return DesktopStore::Unconsumed().empty(); });
  buy();  // the game hears of it a moment later
  // Both purchases are of the same product. The answer to the old receipt must not make the game
  // consume the new one, whose own receipt hasn't been credited.
  IAPModule_v02::ProcessGooglePurchase(first, true);
  world.RunUntil([&] { return world.server.TimesAsked(kPay) == 2; });
  // Cut once the old receipt has been asked about again, so that the new one can't be credited yet
  // and must still be in the store.
  world.server.isLineCut = true;
  world.Run(2);
  EXPECT_THAT(DesktopStore::Unconsumed(), SizeIs(1)) << "paid, and not credited yet";
  world.server.isLineCut = false;
  world.Sleep(121).Run(10);
  world.ExpectPacks(2);
}

TEST(Purchases, WhateverTheStoreSaysTheScreenComesBack) {
  using enum DesktopStore::Outcome;
  Buyer world;
  int cancels = 0;
  Subscription heard = IAPModule_v02::OnPurchaseCanceled.Subscribe([&] { ++cancels; });
  for (DesktopStore::Outcome outcome : {Cancelled, Failed, Owned, Silent}) {
    DesktopStore::SetOutcome(outcome);
    world.Buy();
    EXPECT_TRUE(world.Frames(1).IsShown("UIStoreConnecting/text"));
    // A store that says nothing leaves the screen up for longer; after five minutes it must be
    // gone as well.
    if (outcome == Silent) world.Sleep(301);
    EXPECT_FALSE(world.Run(1).IsShown("UIStoreConnecting/text"));
  }
  // One cancel for each of the four outcomes. A second call for the same purchase would show here.
  EXPECT_EQ(cancels, 4);
  EXPECT_EQ(world.server.TimesAsked(kPay), 0);
  world.ExpectPacks(0);
}

TEST(Purchases, TheStoreAsksAndSellsOnceToWhoHasReadItsSheet) {
  GameWorld world("starter-pack");
  DesktopStore::SetOutcome(DesktopStore::Outcome::Asks);
  auto ask = [&] { world.Run(1).Tap("UIStarterPack/buy").RunUntilShown("DesktopStoreSheet/buy"); };
  std::function<void()> waysOut[] = {[&] { world.Back(); }, [&] { world.Tap("DesktopStoreSheet/cancel"); },
                                     [&] { world.Run(1.1).Tap("DesktopStoreSheet/shadow"); }};
  for (const auto& leave : waysOut) {
    ask();
    leave();
    EXPECT_FALSE(world.IsShown("DesktopStoreSheet/buy"));
  }
  ask();
  // Taps 0.7 seconds apart go on for 3.5 seconds and have no effect: the sheet neither sells nor
  // closes, however long it has been open.
  for (const char* place : {"shadow", "buy", "buy", "buy", "shadow"})
    world.Tap(Format("DesktopStoreSheet/{0}", place)).Run(0.7);
  EXPECT_THAT(DesktopStore::Unconsumed(), IsEmpty()) << "who taps on hasn't read it";

  int gold = world.Me().gold;
  // Now 1.2 seconds have passed since the last tap, and the sheet sells.
  world.Run(0.5).Tap("DesktopStoreSheet/buy");
  // The finger taps on at the same place after buying; a single pack may come of it.
  for (int taps = 0; taps < 4; ++taps) world.PressAt(Touch::PlaceInPixels()).Release().Run(0.2);
  world.RunUntil([&] { return world.Me().gold > gold; });
  world.Run(2);
  EXPECT_EQ(std::ranges::count(StandIn::Asked(), "billing consume starter_pack"), 1);
  EXPECT_FALSE(world.IsShown("DesktopStoreSheet/buy"));
}

TEST(Purchases, AStuckPackComesBackByAlreadyOwnedAndByTheRestoreRequest) {
  Buyer world;
  world.GoTo(GameState::Collection);
  auto getStuck = [&] {
    // An empty answer confirms nothing, so the purchase must not be consumed.
    world.server.Next(kPay, "{}");
    world.Buy();
    world.Run(2);
    EXPECT_THAT(DesktopStore::Unconsumed(), SizeIs(1));
  };
  getStuck();
  getStuck();  // the store says "already owned", and the receipt is lost again: it stays owned
  // This time the receipt gets its real answer. Three attempts have paid for one pack, so one is
  // credited.
  world.Buy();
  world.Run(2);
  world.ExpectPacks(1);

  getStuck();
  // The other way back: no new attempt to buy, just the request to restore. The count of 2
  // includes the pack from before.
  RequestOf<RestorePaymentRequest>()->RestorePayments();
  world.Run(2);
  world.ExpectPacks(2);
}

TEST(Purchases, OnlyAReceiptThatCanNeverCountIsGivenUp) {
  Buyer world;
  // The server's message is shown, but this error doesn't say that the receipt is worthless, so
  // the store keeps the purchase.
  world.server.Next(kPay, R"({"payResult": {"error": {"code": 404, "message": "Later"}}})");
  world.Buy();
  EXPECT_EQ(world.Run(1).Text("UICommonDialog/text"), "Later");
  ASSERT_THAT(DesktopStore::Unconsumed(), SizeIs(1));
  EXPECT_EQ(world.server.LastAsked(kPay).Text("price"), "4.99");

  StorePurchase forged = DesktopStore::Unconsumed().front();
  for (const TestServer::Question& question : world.server.questions)
    EXPECT_THAT(question.Text("data"), Not(HasSubstr(forged.signature)));
  // The names are equally long, so the six characters can be swapped in place. The signature no
  // longer fits the changed receipt.
  forged.receipt.replace(forged.receipt.find(kPack), 6, "gold_6");
  IAPModule_v02::ProcessGooglePurchase(forged, false);
  EXPECT_THAT(world.Run(1).Text("UICommonDialog/text"), HasSubstr("не принял"));
  // No gold, and nothing left in the store either: the refused purchase has been given up.
  world.ExpectPacks(0);
}

TEST(Prices, APlayerWithoutACurrencyGetsOneAndTheNextRunKnowsThePricesAtOnce) {
  GameWorld world("veteran", {.start = false});
  world.UseDeviceOf(world.NewPlayer("new").token);
  world.PlayAndKill([&] {
    world.RunUntil([] { return PurchaseDataCollector::GetData(kPack) != nullptr; });
    EXPECT_EQ(Player::currency, "USD");
  });
  // In the second run the store doesn't answer, so the prices can only come from what the first
  // run kept.
  StandIn::SetOutcome("billing", StandIn::Outcome::Never);
  world.Start();
  ASSERT_TRUE(PurchaseDataCollector::GetData(kPack));
  EXPECT_EQ(PurchaseDataCollector::GetData(kPack)->price_string(), "USD 4.99");
  // Prices belong to a currency: for another one there are none, rather than wrong ones.
  Player::currency = "EUR";
  EXPECT_FALSE(PurchaseDataCollector::GetData(kPack));
  Player::currency = "USD";
  // A number outside the range gives the nearest end, the first pack for -3 and the last for 99.
  EXPECT_EQ(PurchaseDataCollector::GetDataViaTag("gold", -3)->id, "gold_1");
  EXPECT_EQ(PurchaseDataCollector::GetDataViaTag("gold", 99)->id, "gold_6");

  // Kept data marked EUR isn't given to a player whose currency is USD.
  SettingsStore::SetString("PRICE_DATA", R"({"a": {"p": 1, "g": 1, "b": 0, "s": 1}, "c": "EUR"})");
  EXPECT_FALSE(PurchaseDataCache::Get());
}

TEST(Prices, ComeAlsoWhenTheStoreAnswersOnlyTheShopsOwnQuestion) {
  Buyer world(false);
  // The questions asked at the start get no answer. The store is willing again before the shop is
  // opened, which has to ask anew.
  StandIn::SetOutcome("billing", StandIn::Outcome::Never);
  world.Start().Run(3);
  StandIn::SetOutcome("billing", StandIn::Outcome::Success);
  world.Tap("CommonPanelFooter_v05/sectors0").Run(3);
  EXPECT_TRUE(PurchaseDataCollector::GetData(kPack));
}

TEST(Energy, IsChargedOnceWhenItsAnswerIsLost) {
  Buyer world;
  // Four answers are lost and the fifth arrives, which makes the five requests counted below; the
  // gold is taken by the first.
  world.server.LoseNextAnswer("/api/shop/buy_energy", 4);
  Queue("energy_from_boss", &BuyEnergyRequest::Send, BuyEnergyRequest::kBeforeBoss);
  world.RunUntil([&] { return world.server.TimesAsked("/api/shop/buy_energy") == 1; });
  // With some energy missing again, a repeated request could be taken for a new purchase. Were it
  // full, the test couldn't tell a recognised repeat from one with nothing to sell.
  world.Me().energy -= 5;
  world.Run(30);
  EXPECT_EQ(world.server.TimesAsked("/api/shop/buy_energy"), 5);
  EXPECT_EQ(world.Me().gold, world.goldBefore - PanelData::current.energy_price);

  world.Me().energy = world.Me().energyMax;
  Queue("energy_from_boss", &BuyEnergyRequest::Send, BuyEnergyRequest::kBeforeBoss);
  world.Run(3);
  EXPECT_EQ(world.Me().gold, world.goldBefore - PanelData::current.energy_price) << "there was none to buy";
  world.CheckHeader();
}
