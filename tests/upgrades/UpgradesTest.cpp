#include <gmock/gmock.h>

#include "cards/collection/info/UIBigCardInfo.h"
#include "cards/collection/screen/UICardColl.h"
#include "cards/upgrades/frames/UpgradeFrames.h"
#include "cards/upgrades/items/UIItems.h"
#include "cards/upgrades/panel/UICardInfoUpgradeBase.h"
#include "cards/upgrades/results/UpgradeResults.h"
#include "data/Player.h"
#include "net/Queue.h"
#include "practice/Catalog.h"
#include "practice/Game.h"
#include "shell/StateMachine.h"
#include "shop/UINeedResources.h"
#include "tests/GameWorld.h"
#include "tests/UnsetHooks.h"
#include "ui/toolkit/controls/BlockScreen.h"
#include "ui/toolkit/hints/Bubble.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using Action = SmallCard::OnClickActions;

constexpr const char *kBuyPath = "/api/shop/buy_upgrade_card", *kFinishPath = "/api/shop/getUpgradeCard";
constexpr const char *kBuy = "upgradePanel/buttonSprite", *kFinishForGold = "goldCostTimer/buttonSprite";
constexpr const char* kBag = "CommonPanelFooter_v05/sectors3";
constexpr int kAccelerator = 11;

struct Smithy : GameWorld {
  using GameWorld::GameWorld;
  Smithy() : GameWorld("smith") {}

  Smithy& Do(std::initializer_list<const char*> taps) {
    for (const char* path : taps) Tap(path), Settle();
    return *this;
  }
  Smithy& OpenCard(int id) {
    Do({"CommonPanelFooter_v05/sectors1"});
    PanelOf<UIBigCardInfo>()->Set(DataPool::MyCards.GetCard(id), Action::null_action);
    Settle();
    return *this;
  }
  void CloseResult() {
    while (IsShown("anywhere")) Tap("anywhere").Frames(2);
    Settle();
  }
  practice::Card& Card(int id) { return *Me().FindCard(id); }
};

TEST(Upgrades, FillAllTheirHooks) {
  Smithy world;
  EXPECT_THAT(UnsetHooks("cards/upgrades"), IsEmpty());
}

TEST(Upgrades, ALevelIsPaidOnceAndShowsEverywhere) {
  Smithy world;
  int silver = world.Me().silver, gold = world.Me().gold;
  world.server.LoseNextAnswer(kBuyPath);
  world.OpenCard(1).Do({"buttonLevelUp", kBuy});
  world.RunUntilShown("upgradeInProgress");
  EXPECT_EQ(world.server.TimesAsked(kBuyPath), 2);
  EXPECT_EQ(world.Me().silver, silver - 3300);
  EXPECT_EQ(world.Me().ItemsOf(3), 5 - 3);

  EXPECT_THAT(world.Find("goldCostTimer")->GetBelow<VUILabel>()->PlainText(), HasSubstr("17"));
  world.Do({kFinishForGold});
  EXPECT_EQ(world.Me().gold, gold - 17);
  world.RunUntil([] { return PanelOf<UIBigCardInfo>()->ui_card_level_up->IsFinishState(); });
  world.CloseResult();
  EXPECT_EQ(world.Text("UIBigCardInfo/card/level"), "11");
  EXPECT_EQ(PanelOf<UIBigCardInfo>()->upgradePanel->OpenedType, UpgradeKind::LEVELUP);
  EXPECT_EQ(PanelOf<UICardColl>()->GetCollectionCard(1)->level->Text(), "11");
  EXPECT_EQ(DataPool::MyDeck.GetDeck()->GetCard(1)->level, 11);
  EXPECT_EQ(DataPool::MyDeck.GetDeck()->GetCard(1)->position, 2);
  EXPECT_EQ(world.Practice().Cards().Record(world.Card(1), 1).GetInt("level"), 11);
  world.CheckHeader();
}

TEST(Upgrades, ThreeTouchesSkipAndCloseAResult) {
  Smithy world;
  world.OpenCard(3).Do({"buttonLevelUp"}).Tap(kBuy).RunUntilShown("anywhere");
  world.Back().Tap("anywhere").Tap("anywhere");
  EXPECT_EQ(world.Text("ui_card_level_up/level"), "3");
  EXPECT_TRUE(world.IsShown("anywhere"));
  world.Tap("anywhere");
  EXPECT_FALSE(world.IsShown("anywhere"));
  EXPECT_EQ(StateMachine::State(), GameState::CardInfo);
}

TEST(Upgrades, TheFirstObstacleIsShownAndNothingIsBought) {
  struct Case {
    int cardId;
    const char *button, *shown;
  };
  Smithy world;
  world.Do({"CommonPanelFooter_v05/sectors1"});
  for (auto [cardId, button, shown] : {Case{7, "buttonLevelUp", "Bubble/bubble_text"},
                                       {5, "buttonLevelUp", "UINeedResources/accept"},
                                       {2, "buttonLevelUp", "UINeedResources/accept"},
                                       {2, "buttonEvolution", "UINeedResources/accept"},
                                       {1, "buttonQuality", "UINeedResources/accept"}}) {
    PanelOf<UIBigCardInfo>()->Set(DataPool::MyCards.GetCard(cardId), Action::null_action);
    world.Settle();
    world.Do({button, kBuy});
    EXPECT_TRUE(world.IsShown(shown)) << cardId << button;
    Bubble::Close();
    UINeedResources::CloseAll();
    world.Settle();
    world.Do({"upgradePanel/close"});
  }
  EXPECT_EQ(world.server.TimesAsked(kBuyPath), 0);
}

TEST(Upgrades, GoldGoesForSilverOnlyAfterYes) {
  Smithy world;
  world.Me().silver = 3000;
  int gold = world.Me().gold;
  world.OpenCard(1).Do({"buttonEvolution", kBuy});
  EXPECT_EQ(world.server.TimesAsked(kBuyPath), 0);
  world.Do({"UINeedResources/accept"});
  EXPECT_EQ(world.Me().silver, 0);
  EXPECT_EQ(world.Me().gold, gold - 2);
  EXPECT_TRUE(Player::UpgradeTimer().IsEvolution());
}

TEST(Upgrades, SilverThatRunsShortAfterTheTapIsNotPaidInGold) {
  Smithy world;
  int gold = world.Me().gold;
  world.OpenCard(1).Do({"buttonEvolution"});
  world.Me().silver = 0;
  world.server.DelayNext("/api/inventory", 0.5);
  UIItems::Actualize();
  world.Do({kBuy});
  EXPECT_EQ(world.server.LastAsked(kBuyPath).Text("addition"), "False");
  EXPECT_EQ(world.Me().gold, gold);
}

TEST(Upgrades, ASaleChargesThePriceThatItShows) {
  Smithy world("smith-on-sale");
  int silver = world.Me().silver;
  world.OpenCard(3).Do({"buttonEvolution"});
  EXPECT_EQ(world.Text("evolutionObject/token2/oldValue"), "200");
  EXPECT_EQ(world.Text("evolutionObject/token2/value"), "100");
  world.Do({kBuy});
  EXPECT_EQ(world.Me().silver, silver - 100);
}

TEST(Upgrades, ATimerOutlastsARestartAndIsFinishedOnceFromTheMenu) {
  Smithy world("smith", {.start = false});
  world.PlayAndKill([&] {
    world.OpenCard(1).Do({"buttonLevelUp", kBuy, "sprite_consumable_button"});
    world.Drag("UIItemConsumableSpeedUp/slider", {-220, 0});
    world.server.LoseNextAnswer("/api/inventory/speedUp");
    world.Do({"speedUp"}).RunUntilIdle();
  });
  world.Start();
  EXPECT_EQ(world.Me().ItemsOf(kAccelerator), 1);
  EXPECT_NEAR(Player::UpgradeTimer().timeToComplete, 19200 - 3600, 60);

  world.Sleep(5 * 3600);
  world.RunUntilShown("ui_card_level_up/anywhere", 90);
  world.CloseResult();
  world.Run(5);
  EXPECT_EQ(world.Card(1).level, 11);
  EXPECT_EQ(world.server.TimesAsked(kFinishPath), 1);
}

TEST(Upgrades, AnAcceleratorThatEndsTheTimerBringsTheResult) {
  Smithy world;
  world.OpenCard(1).Do({"buttonEvolution", kBuy, "sprite_consumable_button", "speedUp"});
  world.RunUntil([] { return PanelOf<UIBigCardInfo>()->ui_card_evolution_up->IsFinishState(); });
  EXPECT_FALSE(world.IsShown("speedUp"));
  EXPECT_EQ(world.Me().ItemsOf(kAccelerator), 1);
  EXPECT_EQ(world.Me().ShardsOf(1), 5);
  EXPECT_EQ(DataPool::MyCards.GetCard(1)->evolution, 4);
  EXPECT_EQ(world.server.TimesAsked(kFinishPath), 1);
}

TEST(Upgrades, FinishingForGoldCostsNothingWhenNoTimeIsLeft) {
  Smithy world;
  int gold = world.Me().gold;
  world.OpenCard(7).Do({"buttonQuality", kBuy});
  world.Practice().Shift(3600);
  world.Do({kFinishForGold});
  EXPECT_EQ(world.Card(7).quality, 2);
  EXPECT_EQ(world.Me().gold, gold);
}

TEST(Upgrades, AFreeUpgradeOnlyReportsTheChoice) {
  Smithy world;
  std::vector<int> chosen;
  auto card = std::make_shared<DataPool::CardDataShort>(5, 0, 6);
  card->canEvolution = true;
  PanelOf<UIBigCardInfo>()->Set(
      {.data = card, .action = Action::null_action, .freeUpgrade = [&](int id, int kind) { chosen = {id, kind}; }});
  world.Settle();
  world.Do({"buttonQuality"});
  EXPECT_EQ(world.Text("Bubble/bubble_text"), "Улучшение недоступно");
  world.Do({"buttonEvolution", kBuy});
  EXPECT_THAT(chosen, ElementsAre(5, 2));
  EXPECT_EQ(world.server.TimesAsked(kBuyPath), 0);
}

TEST(Upgrades, AMissingItemLeadsToItsBoss) {
  Smithy world;
  world.OpenCard(2).Do({"buttonLevelUp", "levelUpObject/token1/rootBack", "ItemInfoBubble/firstRow"});
  EXPECT_FALSE(world.IsShown("upgradePanel/buttonSprite"));
  EXPECT_TRUE(world.IsShown("UIExploration"));
}

TEST(Upgrades, MissingExperienceLeadsToTheChestsAndFreesTheScreen) {
  Smithy world;
  world.OpenCard(5).Do({"buttonLevelUp", kBuy, "UINeedResources/accept"}).Run(1);
  EXPECT_TRUE(world.IsShown("UIShop_v02"));
  EXPECT_EQ(world.Text("Bubble/bubble_text"), "Опыт картам можно получить в сундуках");
  EXPECT_FALSE(BlockScreen::Is_blocked());
}

TEST(Upgrades, AFrameBuysAndThenAttendsToTheTimer) {
  Smithy world;
  Ref<UICardEvolution> frame = PanelOf<UICardEvolution>();
  frame->Set(*DataPool::MyCards.GetCard(1), {});
  world.GoTo(GameState::CardEvolution);
  world.Do({"UICardEvolution/sprite_button"});
  frame->Set(*DataPool::MyCards.GetCard(3), Player::UpgradeTimer());
  world.Do({"UICardEvolution/sprite_button"});
  EXPECT_EQ(Player::UpgradeTimer().cardId, 1);
  EXPECT_EQ(world.server.TimesAsked(kBuyPath), 1);
}

TEST(Inventory, ScrapsPartOfAStackOnce) {
  Smithy world;
  int silver = world.Me().silver;
  world.Do({kBag, "containers0/tile5", "buttonItemScrap"}).Drag("slider_count", {0, 1});
  EXPECT_EQ(world.Text("label_scrap_count"), "3");
  world.server.LoseNextAnswer("/api/inventory/disassemble");
  world.Do({"UIItemScrap/scrap"}).RunUntilState(GameState::ItemsList);
  EXPECT_EQ(world.Text("containers0/tile5/count"), "2");
  EXPECT_EQ(world.Me().silver, silver + 3 * 25);
  world.CheckHeader();
}

TEST(Inventory, ScrapsExactlyTheChosenStacksThoughTheTilesAreRefilled) {
  Smithy world;
  world.Do({kBag, "_item_open_parseMenu", "grade5", "containers0/tile1", "containers0/tile2"});
  EXPECT_EQ(PanelOf<UIItems>()->_parseMenu->CalculateSilverSum(), 250 + 2 * 60);
  std::map<int, int> kept = world.Me().items;
  kept[10] = world.Me().items[10] = 1;  // it will take the first tile
  kept[9] = kept[5] = 0;
  world.server.DelayNext("/api/inventory", 0.5);
  UIItems::Actualize();
  world.Do({"item_parse_btn"});
  EXPECT_EQ(world.Me().items, kept);
}

TEST(Inventory, LeavesOutAnItemThatItDoesNotKnow) {
  Smithy world;
  world.server.Next("/api/inventory", R"({"userItems": [{"itemId": 999, "count": 1}, {"itemId": 2, "count": 7}]})");
  world.Do({kBag});
  EXPECT_EQ(world.Text("containers0/tile1/count"), "7");
  EXPECT_FALSE(world.IsShown("containers0/tile2"));
}

TEST(Inventory, AGemWhoseTimeRunsOutOnItsScreenIsTakenByATouch) {
  Smithy world("gem-cutter");
  world.Practice().Shift(1190);
  world.Do({kBag, "UIItems/buttons3", "containers2/tile1"});
  EXPECT_FALSE(world.IsShown("finishTap"));
  world.RunUntilShown("finishTap");
  world.Tap("finishTap");
  world.RunUntilState(GameState::ItemsList);
  EXPECT_EQ(world.Me().GemsOf(4, 2), 1);
  EXPECT_FALSE(Player::HaveTimer());
}

}  // namespace
