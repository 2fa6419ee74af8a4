/*
 * Checks what happens when a price is more than the player has. ResourceCostCheck::Perform either
 * calls the buyer at once or opens UINeedResources, whose button pays the rest in gold, leads
 * elsewhere or just closes. OfferGame writes the events it hears into `done`, so that their order
 * can be compared with what the tests add themselves. The player's means and the rate of silver
 * are static values, which the tests set before they ask.
 */
#include <gmock/gmock.h>

#include "GameWorld.h"
#include "app/hud/CommonPanelHeader.h"
#include "data/CardDataCollection.h"
#include "data/PanelData.h"
#include "shell/EventList.h"
#include "shell/StateMachine.h"
#include "shop/UINeedResources.h"

using testing::ElementsAre;

namespace {

struct OfferGame : GameWorld {
  // Declared before the subscriptions, which write into it: so it exists before they can be called
  // and outlives them.
  std::vector<std::string> done;
  Subscription offers = EventList::NotEnoughGold.Subscribe([this] { done.push_back("offered gold"); });

  Subscription tabs = EventList::ShopTabChange.Subscribe([this](int tab) {
    // The event may come several times for one visit; repeats in a row are written down once.
    if (tab == 1 && (done.empty() || done.back() != "gold in the shop")) done.push_back("gold in the shop");
  });

  OfferGame() : GameWorld("beginner") {}
  std::string Button() { return Text("UINeedResources/acceptText"); }
  bool IsOpen() { return PanelOf<UINeedResources>()->IsOpen(); }
  void Accept() { Run(0.5).Tap("UINeedResources/accept").Run(0.5); }
};

}  // namespace

TEST(CostCheck, BuysOrOffersWhatIsMissing) {
  OfferGame game;
  struct Case {
    // `rate` is how much silver one gold makes up for, rounded up: at 10, a lack of 1 costs 1 gold
    // and a lack of 11 costs 2.
    int gold, silver, goldPrice, silverPrice, rate;
    const char *title, *button;  // none: bought at once
  };
  for (const Case& c : std::initializer_list<Case>{
           {5, 100, 5, 100, 10, nullptr, nullptr},
           {50, 99, 0, 100, 10, "Не хватает серебра", "Доплатить 1"},
           {50, 89, 0, 100, 10, "Не хватает серебра", "Доплатить 2"},
           {0, 89, 9, 100, 10, "Не хватает серебра", "Доплатить 2"},  // silver comes first
           {50, 89, 0, 100, 0, "Не хватает серебра", "Закрыть"},      // the cards aren't loaded yet
           {4, 100, 5, 100, 10, "Не хватает золота", "Купить"},
       }) {
    // A window left open by the case before would be taken for this one's.
    UINeedResources::CloseAll();
    PanelData::current.gold = c.gold;
    PanelData::current.silver = c.silver;
    CardDataCollection::change_silver_rate = c.rate;
    int bought = 0;
    // The callback counts its calls, so buying twice fails as well as not buying.
    ResourceCostCheck::Perform([&](bool) { ++bought; }, c.goldPrice, c.silverPrice);
    EXPECT_EQ(bought, c.title ? 0 : 1);
    ASSERT_EQ(game.IsOpen(), c.title != nullptr);
    if (!c.title) continue;
    game.Frames(1);
    EXPECT_EQ(game.Text("UINeedResources/title"), c.title);
    EXPECT_EQ(game.Button(), c.button);
  }
}

TEST(Offers, MissingSilverIsPaidInGoldIfThereIsEnough) {
  OfferGame game;
  CardDataCollection::change_silver_rate = 10;
  PanelData::current = {.gold = 1, .silver = 0};
  std::vector<std::pair<int, bool>> bought;
  int ware = 0;
  auto buy = [&] {
    ++ware;
    // `ware` is captured by value, so a later call tells which attempt it belongs to.
    ResourceCostCheck::Perform([&, ware](bool isPaidInGold) { bought.emplace_back(ware, isPaidInGold); }, 0, 20);
    game.Accept();
  };
  auto header = PanelOf<CommonPanelHeader>();
  header->SetActive(true);
  game.Frames(1);
  int depth = header->Depth();
  // The header is lifted to 201 while the question is shown, and must be back at its own depth
  // after it has been answered.
  UINeedResources::INeedSilver(2);
  EXPECT_EQ(header->Depth(), 201);
  // 20 silver cost 2 gold at this rate. With 1 gold the player is offered gold instead, and the
  // first ware is never bought, not even when there is enough gold later.
  buy();
  EXPECT_EQ(game.Text("UINeedResources/title"), "Не хватает золота");
  EXPECT_THAT(game.done, ElementsAre("offered gold"));
  EXPECT_EQ(header->Depth(), depth);

  PanelData::current.gold = 2;
  buy();
  EXPECT_THAT(bought, ElementsAre(std::pair(2, true))) << "the first was given up";
  EXPECT_FALSE(game.IsOpen());
}

TEST(Offers, LeadToTheShopTheTreasuryOrTheCallersWay) {
  OfferGame game;
  UINeedResources::INeedItems([&] { game.done.push_back("items"); });
  EXPECT_EQ(game.Frames(1).Text("UINeedResources/acceptText"), "Получить");
  game.Accept();
  UINeedResources::INeedGoldClan();  // without the event
  game.Accept();
  EXPECT_TRUE(game.IsShown("UIClanBank"));
  UINeedResources::INeedGold();
  game.Accept();
  // Had INeedGoldClan raised the event too, "offered gold" would stand here twice.
  EXPECT_THAT(game.done, ElementsAre("items", "offered gold", "gold in the shop"));

  // Without a callback there is nowhere to lead to, so the button only closes the window.
  UINeedResources::INeedGems(1, 1, nullptr);
  EXPECT_EQ(game.Frames(1).Text("UINeedResources/acceptText"), "Закрыть");
  game.Accept();
  EXPECT_FALSE(game.IsOpen());
}

TEST(Offers, LongPricesOfKeysTakeTwoLines) {
  OfferGame game;
  auto height = [&](int price) {
    UINeedResources::INeedKeys(price);
    return PanelOf<UINeedResources>()->accept->Height();
  };
  EXPECT_EQ(height(1234), 58);  // 13 characters with the word before it
  // One digit more makes 14 characters, and the button grows from 58 to 80.
  EXPECT_EQ(height(12345), 80);
}

TEST(Offers, EnergyIsBoughtBeforeAFightWithABoss) {
  OfferGame game;
  game.server.Answer("/api/shop/buy_energy", "{}");
  PanelData::current.energy_max = 40;
  PanelData::current.energy_price = 25;
  // Exactly the price: that must be enough, without an offer of gold.
  PanelData::current.gold = 25;
  UINeedResources::INeedEnergy();
  EXPECT_EQ(game.Frames(1).Text("UINeedResources/acceptText"), "Купить 40 за 25");
  game.Accept();
  EXPECT_EQ(game.server.TimesAsked("/api/shop/buy_energy"), 1);
  EXPECT_FALSE(game.IsOpen());
}
