/*
 * Plays through the bag on a Smithy world: scrapping items and gems, combining gems, using
 * accelerators and turning shards into an evolution. Each test taps the real screens, or queues a
 * request where no tile leads to it directly, and then compares the screen with the player's state
 * on the practice server, read through Me(). Answers are lost, delayed or refused on purpose. A
 * request whose answer was lost is sent again, so the sums show that it was carried out once. Set
 * such a fault before the tap that sends the request.
 */
#include "cards/upgrades/UpgradeRequests.h"
#include "cards/upgrades/items/InventoryRequests.h"
#include "cards/upgrades/items/ItemDetails.h"
#include "cards/upgrades/items/UIItems.h"
#include "data/Player.h"
#include "net/Queue.h"
#include "practice/upgrades/Upgrades.h"
#include "shell/StateMachine.h"
#include "tests/upgrades/Smithy.h"

namespace {

// Describes a stack of two for windows that are opened by hand. It says nothing about the bag
// itself, whose real count is read through ItemsOf.
ItemData::ShortData Accelerators() {
  return ItemData::ShortData(JSONObject().Add("itemId", kAccelerator).Add("count", 2));
}

TEST(Inventory, ScrapsPartOfAStackOnce) {
  Smithy world;
  int silver = world.Me().silver;
  // Dragging the slider to one end chooses 3 of the 5 pieces, so 2 stay in the tile and 3 * 25 =
  // 75 silver comes in.
  world.Do({kBag, "containers0/tile5", "buttonItemScrap"}).Drag("slider_count", {0, 1});
  EXPECT_EQ(world.Text("label_scrap_count"), "3");
  world.server.LoseNextAnswer("/api/inventory/disassemble");
  world.Do({"UIItemScrap/scrap"}).RunUntilState(GameState::ItemsList);
  EXPECT_EQ(world.Text("containers0/tile5/count"), "2");
  EXPECT_EQ(world.Me().silver, silver + 3 * 25);
  world.CheckHeader();

  ASSERT_EQ(world.Me().ItemsOf(9), 1);
  world.Do({"containers0/tile1", "buttonItemScrap"}).Run(0.6).Tap("UIItemScrap/scrap");
  world.RunUntilState(GameState::ItemsList);
  EXPECT_EQ(world.Me().ItemsOf(9), 0) << "a single one after a stack";
}

TEST(Inventory, ScrapsExactlyTheChosenStacksThoughTheTilesAreRefilled) {
  Smithy world;
  world.Do({kBag, "_item_open_parseMenu", "grade1", "grade5", "grade1", "containers0/tile1", "containers0/tile2"});
  // One piece brings 105 and two bring 50 each, 205 together, and the same sum has to arrive
  // below.
  EXPECT_EQ(PanelOf<UIItems>()->_parseMenu->CalculateSilverSum(), 105 + 2 * 50);
  int silver = world.Me().silver;
  std::map<int, int> kept = world.Me().items;
  // Writes the new item both to the server and to the expected bag.
  kept[10] = world.Me().items[10] = 1;  // it will take the first tile
  // Scrapped items stay in the map with a count of 0, so the expected map needs these entries to
  // be equal.
  kept[9] = kept[5] = 0;
  // The refresh comes back while the chosen tiles wait to be scrapped. If the choice were kept by
  // place and not by item, the newcomer in the first tile would go instead.
  world.server.DelayNext("/api/inventory", 0.5);
  UIItems::Actualize();
  world.server.LoseNextAnswer("/api/inventory/disassembleAll");
  world.Do({"item_parse_btn"}).RunUntilIdle();
  EXPECT_EQ(world.Me().silver, silver + 105 + 2 * 50);
  world.CheckHeader();
  EXPECT_EQ(world.Me().items, kept);
}

TEST(Inventory, WhatIsScrappedDoesNotComeBackWithALateAnswer) {
  Smithy world;
  world.Do({kBag, "_item_open_parseMenu", "containers0/tile1"});
  // The first check comes 0.5 + 3 * 1 = 3.5 seconds after the tap, before this answer; the second
  // comes 5 seconds later, well after it.
  world.server.DelayNext("/api/inventory/disassembleAll", 4);
  world.Tap("item_parse_btn").Tap("_item_open_parseMenu").Run(0.5);
  for (const char* way : {"containers0/tile5", "buttonItemScrap", "UIItemScrap/scrap"}) world.Tap(way).Run(1);
  EXPECT_FALSE(world.IsShown("containers0/tile6"));
  world.Run(5);
  EXPECT_FALSE(world.IsShown("containers0/tile6"));
}

TEST(Inventory, LeavesOutAnItemThatItDoesNotKnow) {
  Smithy world;
  // Item 999 is skipped without leaving a gap, so item 2 takes the first tile.
  world.server.Next("/api/inventory", R"({"userItems": [{"itemId": 999, "count": 1}, {"itemId": 2, "count": 7}]})");
  world.Do({kBag});
  EXPECT_EQ(world.Text("containers0/tile1/count"), "7");
  EXPECT_FALSE(world.IsShown("containers0/tile2"));
}

TEST(Inventory, AGemWhoseTimeRunsOutOnItsScreenIsTakenByATouch) {
  Smithy world("gem-cutter");
  world.Practice().Shift(1175);
  world.Do({kBag, "UIItems/buttons3", "containers2/tile1"});
  // The gem isn't ready when its screen opens; the prompt has to appear while the player looks on.
  EXPECT_FALSE(world.IsShown("finishTap"));
  world.RunUntilShown("finishTap");
  world.Tap("finishTap");
  world.RunUntilState(GameState::ItemsList);
  EXPECT_EQ(world.Me().GemsOf(4, 2), 1);
  EXPECT_FALSE(Player::HaveTimer());
}

TEST(Inventory, ScrapsGemsOnce) {
  Smithy world;
  int silver = world.Me().silver;
  world.server.LoseNextAnswer("/api/inventory/disassembleGem");
  world.Do({kBag, "UIItems/buttons3", "containers2/tile2", "buttons_holder"}).Run(0.6).Tap("UIItemScrap/scrap");
  world.RunUntilState(GameState::ItemsList);
  EXPECT_EQ(world.Me().GemsOf(4, 1), 0);
  // Two gems at 100 each are paid once, although the first answer was lost.
  EXPECT_EQ(world.Me().silver, silver + 2 * 100);
  EXPECT_FALSE(world.IsShown("containers2/tile5"));
}

TEST(Inventory, ScrappingThatWasRefusedIsOfferedAgain) {
  Smithy world;
  world.server.RefuseNext("/api/inventory/disassemble", 403);
  world.Do({kBag, "containers0/tile5", "buttonItemScrap", "UIItemScrap/scrap"});
  // After a refusal the window stays open, so the player can try again.
  EXPECT_TRUE(world.IsShown("UIItemScrap/silver_art"));
  world.GoBack();
  world.GoBack();
  world.server.RefuseNext("/api/inventory/disassembleAll", 403);
  world.Do({"_item_open_parseMenu", "containers0/tile1", "item_parse_btn"});
  EXPECT_TRUE(world.IsShown("item_parse_btn"));
}

TEST(Inventory, ScrapsAtThePriceThatItAskedFor) {
  Smithy world;
  int silver = world.Me().silver;
  world.Do({kBag});
  Queue("price", &ItemScrapRequest::Send, 1, 3, 5);
  world.Settle();
  EXPECT_EQ(world.Text("label_silver_count"), "125");
  world.Do({"UIItemScrap/scrap"});
  // The silver gained is the sum that the window showed.
  EXPECT_EQ(world.Me().silver, silver + 125);
}

TEST(Inventory, CombiningGemsIsPaidOnceAndAnAcceleratorBringsTheGem) {
  Smithy world;
  world.Do({kBag, "UIItems/buttons3"});
  world.server.RefuseNext("/api/shop/startGemsImproving", 403);
  Queue("combine", &UpgradeTimerRequest::SendGemCombine, 1, 0, 1, false);
  world.Settle();
  EXPECT_FALSE(world.IsShown("UIItems/emptyLabel")) << "a refusal has no gems";
  world.server.LoseNextAnswer("/api/shop/startGemsImproving");
  Queue("combine", &UpgradeTimerRequest::SendGemCombine, 1, 0, 1, false);
  world.RunUntilState(GameState::ItemGemTimer);
  // Combining takes ten gems. The refused try took none, and the repeat after the lost answer took
  // no second ten.
  EXPECT_EQ(world.Me().GemsOf(1, 0), 14 - 10);

  world.Settle();
  world.Do({"UIItemGemCombineTimer/sprite_consumable_button", "speedUp"}).Run(6);
  EXPECT_EQ(world.Me().GemsOf(1, 1), 1);
  // The finished gem gets its own screen, and one step back from there leads to the list and not
  // to the timer that has ended.
  EXPECT_EQ(StateMachine::State(), GameState::ItemGemDetailed);
  EXPECT_FALSE(world.IsShown("speedUp"));
  world.GoBack();
  EXPECT_EQ(StateMachine::State(), GameState::ItemsList);
}

TEST(Inventory, TheLastAcceleratorLeadsBackToTheBag) {
  Smithy world;
  // Only one accelerator is in the bag, so after its use nothing is left to speed up with, and the
  // speed-up screen must not open.
  world.Me().items = {{kAccelerator, 1}};
  world.Me().State<practice::UpgradeTimer>() = {
      .kind = practice::Upgrade::Level, .cardId = 1, .endsAt = world.Practice().Time() + 5 * 3600};
  world.Do({kBag, "UIItems/buttons4"});
  PanelOf<UIItemDetailed>()->Set(Accelerators(), UIItemDetailed::State::BASE);
  world.GoTo(GameState::ItemDetailed).Settle();
  world.Do({"consumableBlock/use"}).Run(3);
  EXPECT_EQ(world.Me().ItemsOf(kAccelerator), 0);
  EXPECT_EQ(StateMachine::State(), GameState::ItemsList);
  EXPECT_FALSE(world.IsShown("speedUp"));
}

TEST(Inventory, UsesOneAcceleratorAndThrowsTheRestAway) {
  Smithy world;
  world.Me().State<practice::UpgradeTimer>() = {
      .kind = practice::Upgrade::Level, .cardId = 1, .endsAt = world.Practice().Time() + 5 * 3600};
  auto open = [&] {
    PanelOf<UIItemDetailed>()->Set(Accelerators(), UIItemDetailed::State::BASE);
    world.GoTo(GameState::ItemDetailed).Settle();
  };
  world.Do({kBag, "UIItems/buttons4"});
  open();
  world.Do({"consumableBlock/use"});
  EXPECT_EQ(StateMachine::State(), GameState::ItemConsumableSpeedUp);
  EXPECT_EQ(world.Me().ItemsOf(kAccelerator), 1);
  // One accelerator takes an hour off the five; the minute of tolerance covers the time that the
  // taps need.
  EXPECT_NEAR(Player::UpgradeTimer().timeToComplete, 4 * 3600, 60);

  world.GoBack();
  open();
  world.Do({"consumableBlock/remove"});
  EXPECT_EQ(world.Me().ItemsOf(kAccelerator), 0);
  EXPECT_TRUE(world.IsShown("UIItems/emptyLabel"));
}

TEST(Inventory, AnAcceleratorWithoutATimerOnlyExplains) {
  Smithy world;
  world.Do({kBag});
  Queue("view", &ItemConsumableRequest::SendViewConsumable, Accelerators());
  world.Settle();
  world.Do({"UIItemConsumableDetailed/sprite_button"});
  // Nothing is running, so the button only shows a hint and the screen stays.
  EXPECT_EQ(world.Text("Bubble/bubble_text"), "Нет активного улучшения");
  EXPECT_EQ(StateMachine::State(), GameState::ItemConsumableDetailed);
}

TEST(Inventory, ShardsLeadToAnEvolutionAndAreFewerAfterIt) {
  Smithy world;
  world.Do({kBag, "UIItems/buttons2", "containers1/tile1", "UIItemCardParticleDetailed/card", "buttonEvolution", kBuy,
            kFinishForGold});
  world.CloseResult();
  world.GoBack().GoBack();
  EXPECT_EQ(StateMachine::State(), GameState::ItemCardParticleDetailed);
  // The card's window was filled before the evolution was paid, so its count has to be renewed by
  // the time the player returns.
  EXPECT_EQ(PanelOf<UIItemCardParticleDetailed>()->m_data->count, 5);
}

}  // namespace
