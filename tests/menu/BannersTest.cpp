/*
 * Feeds sales to the banner panel as the server's JSON and checks which banners appear, in what
 * order and with what words, pictures and prices. Offers raises the same events that the main
 * answer would, makes sure that each sale has a store product, and lets the controller show the
 * result. One banner shows at a time and closing it brings the next, so the tests read the
 * sequence by closing them one by one. The later tests buy from a banner and check its button and
 * timer.
 */
#include <gmock/gmock.h>

#include "GameWorld.h"
#include "base/Format.h"
#include "cards/collection/info/UIBigCardInfo.h"
#include "engine/layout/Layout.h"
#include "net/ActionManager.h"
#include "net/Hooks.h"
#include "net/session/MainStateEvents.h"
#include "platform/Billing.h"
#include "screens/menu/banners/PromoDailyBannerController.h"
#include "screens/menu/banners/UIPromoDailyBanner.h"
#include "shell/StateMachine.h"
#include "shop/screen/UIShop_v02.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// A world that stands on the banner panel from the start. The panel is shared by all calls of
// Offer in a test, so what was seen or closed earlier still counts.
struct Offers : GameWorld {
  Ref<UIPromoDailyBanner> panel;

  Offers() : GameWorld("beginner") {
    // The store's products arrive only after a while; without them the banners would have no price
    // to show.
    RunUntil([] { return PurchaseDataCollector::GetData("gold_1") != nullptr; });
    StateMachine::SetState(GameState::PromoDailyBanner);
    panel = PanelOf<UIPromoDailyBanner>();
  }

  void Offer(const char* sales, const char* special = nullptr) {
    // A fresh ShopData drops the sales of an earlier call, and the special offer with them;
    // otherwise an Offer without one would show the old one again.
    UIShop_v02::panel_data = std::make_shared<ShopData>();
    ShopData& shop = *UIShop_v02::panel_data;
    if (special) MainStateEvents::specialSale.Raise(JSONObject::Parse(special));
    // The list is wrapped in an object because the parser's result is read by key; the event
    // itself receives the bare array.
    MainStateEvents::salesList.Raise(JSONObject::Parse(std::string("{\"list\": ") + sales + "}").GetArray("list"));
    for (Sale& sale : shop.sales) SellInStore(sale);
    if (shop.sale_special) SellInStore(*shop.sale_special);
    PromoDailyBannerController::Instance().Show();
    Frames(2);
  }
  // The sales in the tests mostly name no product. They get one here that the store knows, while a
  // product named by the sale is kept.
  static void SellInStore(Sale& sale) {
    if (sale.productId.empty()) sale.productId = "dailySale3";
  }
  /// The one banner that shows now; none: all have been seen.
  Ref<PromoDailyBannerBase> Shown() {
    Ref<PromoDailyBannerBase> shown;
    for (const auto& banner : panel->Banners()) {
      if (!banner->object().IsActive()) continue;
      EXPECT_FALSE(shown) << "two at once";
      shown = banner;
    }
    return shown;
  }
  /// Closes one after the other and says what each was about.
  std::vector<std::string> SeeAll(const char* label) {
    std::vector<std::string> all;
    // Ends when no banner is active any more. A banner without the wanted label is listed by its
    // class name, which is how the dragon appears in the first test.
    while (Ref<PromoDailyBannerBase> banner = Shown()) {
      Ref<Object> text = banner->object().FindBelow(label);
      all.push_back(text ? text->Get<Label>()->PlainText() : banner->ClassName());
      banner->Close();
      // Closing takes effect over the next frames, so looking at once could find the same banner
      // again.
      Frames(2);
    }
    return all;
  }
};

}  // namespace

TEST(Banners, TheSpecialOfferComesFirstThenTheNewestOfEachKind) {
  Offers offers;
  offers.Offer(R"([{"typeId": 19, "saleId": 2, "value1": 20}, {"typeId": 27, "saleId": 1}, {"typeId": 3, "value1": 300},
                   {"typeId": 19, "saleId": 5, "value1": 50}, {"typeId": 19, "saleId": 5, "value1": 51},
                   {"typeId": 26, "value1": 26, "complete": true}, {"typeId": 10, "value1": 10, "tag": "unknown"}])",
               R"({"typeId": 7, "gold": 800})");
  // Of the seven sales two remain. Kind 19 comes three times: saleId 5 beats 2, and of the two
  // with saleId 5 the later one, 51, wins. The completed sale and the one with an unknown tag do
  // not show.
  EXPECT_THAT(offers.SeeAll("CountLabel"), ElementsAre("SpecialPromoDailyBanner_Dragon", "51", "300"));
  offers.Back().Run(1);
  EXPECT_TRUE(offers.IsShown("UIMainMenu/exit_game_dialog")) << "the back key is the menu's again";
  offers.Offer("[]");
  EXPECT_FALSE(offers.Shown());
}

TEST(Banners, NewOffersBeginAnewAndOldOnesDoNotComeTwice) {
  Offers offers;
  offers.Offer(R"([{"typeId": 3, "value1": 1}, {"typeId": 19, "value1": 2}])");
  offers.Shown()->Close();
  offers.Frames(2);
  offers.Offer(R"([{"typeId": 3, "value1": 3}])");
  // Only the first of the two old offers was closed, yet the second does not follow: the new list
  // replaces whatever was still waiting.
  EXPECT_THAT(offers.SeeAll("CountLabel"), ElementsAre("3"));
  PromoDailyBannerController::Instance().Show();
  offers.Frames(2);
  EXPECT_FALSE(offers.Shown());
}

TEST(Banners, SayWhatIsSold) {
  Offers offers;
  struct Case {
    // A sale, the label to look at and its text. Where sprite stays null no picture is checked;
    // isSpecial sends the sale as the special offer instead of in the list.
    const char *sale, *label, *text;
    const char *sprite = nullptr, *art = nullptr;
    bool isSpecial = false;
  };
  // Some texts are calculated: 1000 particles for 4 cards make 250 each, and with a count of -1
  // the same division gives -1000. The 2000 experience for 3 cards is not divided, as each card
  // gets all of it. With items for chapters 3 and 1 the banner shows chapter 1, so x1 500.
  // Thousands are parted by a no-break space, which the comparison needs exactly.
  const Case cases[] = {
      {R"({"typeId": 3, "saleId": 9, "value1": 120000})", "InfoLabel", "120\u00a0000 серебра", "MainSprite",
       "PromoArt/Silver/silver_4"},
      {R"({"typeId": 26, "saleId": 3, "value1": 1})", "InfoLabel", "1 золото", "MainSprite", "PromoArt/Gold/gold_4"},
      {R"({"typeId": 13, "saleId": 2, "cheap": true, "value1": 1000, "value2": 4})", "InfoLabel",
       "4 случайные карты получат по 250 частиц", "MainSprite", "PromoArt/DailyBanner/particle_2"},
      {R"({"typeId": 13, "value1": 1000, "value2": -1})", "InfoLabel", "4 случайные карты получат по -1000 частиц"},
      {R"({"typeId": 22, "value1": 1, "value2": 3})", "InfoLabel", "1 сундук", "MainSprite",
       "PromoArt/Chests/promoChest_2"},
      {R"({"typeId": 21, "value1": 500})", "InfoLabel", "каждый день в течение 5 дней"},
      {R"({"typeId": 20, "value1": 40, "value2": 1, "value3": 20, "value4": 3})", "Item2Label",
       "20 предметов глав 5 и 6"},
      {R"({"typeId": 12, "value1": 7, "value2": 5000, "value3": 1000})", "CentralLabel",
       "5\u00a0000 опыта\nкарте на выбор"},
      {R"({"typeId": 1, "saleId": 2, "silver": 9, "gold": 1200})", "DescriptionLabel", "Купеческий сундук",
       "MainSprite", "PromoArt/Icons/chest_1_2", true},
      {R"({"typeId": 6, "cardsIds": [0, 12, 15]})", "DescriptionLabel", "Новые карты!", nullptr, nullptr, true},
      {R"({"typeId": 3, "exp": 2000, "cardsIds": [1, 2, 3]})", "DescriptionLabel", "По 2\u00a0000 опыта 3 картам",
       nullptr, nullptr, true},
      {R"({"typeId": 8, "additionalInfo": {"itemsPerChapter": {"3": 7, "1": 1500}}})", "countLabel", "x1\u00a0500",
       "itemSprite", "ItemArt/itemsQualitySquare/items_1", true},
  };
  for (const Case& now : cases) {
    if (now.isSpecial) offers.Offer("[]", now.sale);
    else offers.Offer(Format("[{0}]", now.sale).c_str());
    Ref<PromoDailyBannerBase> banner = offers.Shown();
    ASSERT_TRUE(banner) << now.sale;
    EXPECT_EQ(banner->object().FindBelow(now.label)->Get<Label>()->PlainText(), now.text);
    if (now.sprite) EXPECT_EQ(banner->object().FindBelow(now.sprite)->Get<Sprite>()->Art(), now.art);
  }
  EXPECT_THAT(Layout::Mistakes(), IsEmpty());
}

TEST(Banners, FourOfManyNewCardsShow) {
  Offers offers;
  auto shown = [&](const char* ids) {
    offers.Offer("[]", Format(R"({"typeId": 6, "cardsIds": [{0}]})", ids).c_str());
    int count = 0;
    for (const auto& card : offers.panel->specialCards->cards) count += card->object().IsActive();
    return std::pair(count, offers.panel->specialCards->cards[0]->object().position.x);
  };
  // Three ids with a 0 among them give two cards, and six are cut to four. The first card's place
  // moves with the number, from -100 for two to -80 for four, so that the row stays in place.
  EXPECT_EQ(shown("0, 12, 15"), std::pair(2, -100.f));
  EXPECT_EQ(shown("1, 2, 3, 4, 5, 6"), std::pair(4, -80.f));
}

TEST(Banners, ANewCardShowsAndOpensAsItIsSold) {
  Offers offers;
  offers.Offer("[]", R"({"typeId": 6, "cardsIds": [12], "value": 6, "value2": 2, "value3": 1})");
  offers.Run(1).Tap("specialCards/cards0/my_button").RunUntilShown("UIBigCardInfo");
  // The values of the sale become the card's level 6, quality 2 and evolution 1. The same must
  // hold for the big view, which gets its data from the tapped card.
  for (const auto& card : {offers.panel->specialCards->cards[0]->card_data, PanelOf<UIBigCardInfo>()->card_data_short})
    EXPECT_EQ(std::tuple(card->id, card->level, card->quality, card->evolution), std::tuple(12, 6, 2, 1));
  offers.Run(1).Back().Run(1);
  EXPECT_TRUE(offers.IsShown("specialCards/BuyButton")) << "the offer is still there";
}

TEST(BuyButton, BuysOnceWaitsAndIsReadyAgainWhenThePlayerChangesHisMind) {
  Offers offers;
  offers.Offer(R"([{"typeId": 19, "value1": 30, "profit": 2}])");
  UIBuyButton& button = *offers.Shown()->BuyButton;
  EXPECT_EQ(button.Label->PlainText(), "USD 4.99");
  DesktopStore::SetOutcome(DesktopStore::Outcome::Cancelled);
  // This tap comes right after the banner appeared and is ignored. The 0.6 seconds that follow are
  // enough for the next tap to count.
  offers.Tap("BuyButton/Button").Run(0.6);
  EXPECT_FALSE(button.WaitAnimation->IsActive()) << "the tap was meant for what showed before";
  offers.Tap("BuyButton/Button");
  EXPECT_TRUE(button.WaitAnimation->IsActive());
  EXPECT_FALSE(offers.Run(1).IsShown("BuyButton/WaitAnimation"));

  DesktopStore::SetOutcome(DesktopStore::Outcome::Paid);
  offers.Tap("BuyButton/Button").Run(2);
  // The product that SellInStore filled in as dailySale3 goes to the server under the store's own
  // id, and the payload carries the kind of the sale so that the purchase can be matched to it.
  EXPECT_EQ(offers.server.LastAsked("/api/pay/google").Text("productId"), "daily_sale_3");
  EXPECT_EQ(offers.server.LastAsked("/api/pay/google").Text("payload"), R"({"type":19})");
  EXPECT_FALSE(offers.Shown()) << "what is bought makes room for the next offer";
}

TEST(BuyButton, ShowsTheAdvantageInPerCent) {
  Offers offers;
  offers.Offer(R"([{"typeId": 3, "value1": 1}])");
  UIBuyButton& button = *offers.Shown()->BuyButton;
  button.Set({.Price = 0}, false, {}, {});
  EXPECT_EQ(button.Label->PlainText(), "Бесплатно");
  // The tag tells how much less is paid for the same goods, 1 - 1/profit: twice the value gives 50
  // per cent, 1.5 gives 33.3 and shows 33. At a profit of 1 or below there is no advantage, and
  // the tag is hidden.
  for (auto [profit, tag] : {std::pair(2.f, "-50%"), {1.5f, "-33%"}, {1.25f, "-19%"}, {1.f, ""}, {0.5f, ""}}) {
    button.SetProfitTag(profit);
    EXPECT_EQ(button.profitTagSprite->object().IsActive(), *tag != 0) << profit;
    if (*tag) EXPECT_EQ(button.profitTagLabel->PlainText(), tag);
  }
}

TEST(Banners, ALaterOneCountsTheTimeSpentOnTheEarlier) {
  Offers offers;
  offers.Offer(R"([{"typeId": 19, "end": 600}, {"typeId": 12, "end": 600}])");
  offers.Run(30);
  offers.Shown()->Close();
  offers.Frames(2);
  // Both offers ended 600 seconds after they arrived, and 30 passed on the first banner, so 570
  // are left. The tolerance of 3 covers the frames in between.
  EXPECT_NEAR(offers.Shown()->Timer->SecondsLeft(), 570, 3);
}
