/*
 * Drives the shop's staff tools and gifts in a simulated game: tests tap or queue a request, let
 * the world run on, and then compare the client's panels with what the server was asked. Shop data
 * lives in the shared UIShop_v02::panel_data, which the admin table both shows and changes. Since
 * answers come only while the world runs, a value read before Settle or Run may still be the old
 * one.
 */
#include <gmock/gmock.h>

#include "GameWorld.h"
#include "data/Sales.h"
#include "harness/Wanderer.h"
#include "net/Queue.h"
#include "practice/Game.h"
#include "practice/shop/StaffGifts.h"
#include "pve/Adventurer.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"
#include "shop/ShopMainRequest.h"
#include "shop/admin/ModerSpecialContainer.h"
#include "shop/admin/ShopAdminController.h"
#include "shop/screen/UIShop_v02.h"
#include "shop/sections/Gacha.h"
#include "shop/store/PurchaseDataCollector.h"
#include "staff/admin/UIMainMenuSettingsAdmin.h"

TEST(ShopAdmin, TheTableFollowsTheShopAndAChoiceChangesIt) {
  GameWorld world("admin", {.testServer = true});
  SaveManager::SetSaveInt(SaveManager::Keys::AdminMode, 1);
  Queue("shop_main", [] { RequestOf<ShopMainRequest>()->Send(); });
  world.Settle().Tap("admin/toggle").Run(1);
  // Filling the boxes with the shop's current values must not count as a choice, or opening the
  // table would itself change a sale.
  EXPECT_EQ(world.server.TimesAsked("/api/admin/changeSale"), 0);

  ShopAdminController& table = *ShopAdminController::Instance;
  auto choose = [&](UIComboBox& box, int id) {
    UIComboBoxExtensions::UpdateCBByTypeId(box, id);
    world.Settle();
  };
  choose(*table.ComboBoxSales[0], 19);
  choose(*table.ComboBoxNominals[0], 3);
  // Tier 3 was chosen for type 19, but type 21 has two tiers. Keeping the 3 would name a sale that
  // doesn't exist, so it falls to 2 in the data and in the box alike.
  choose(*table.ComboBoxSales[0], 21);
  const SaleToken first = UIShop_v02::panel_data->sales[0];
  EXPECT_EQ(std::pair(first.typeId, first.saleId), std::pair(21, 2)) << "it has two tiers only";
  EXPECT_EQ(table.ComboBoxNominals[0]->SelectedItem()->SortId(), 2);

  choose(*table.ComboBoxBandle, 1);
  EXPECT_EQ(UIShop_v02::panel_data->bigBundle->typeId, 1);
  // Id 0 means no bundle: the field becomes empty instead of holding a bundle of type 0.
  choose(*table.ComboBoxBandle, 0);
  EXPECT_FALSE(UIShop_v02::panel_data->bigBundle);

  choose(*table.ComboBoxSpecialSale, 7);
  EXPECT_EQ(UIShop_v02::panel_data->sale_special->typeId, 7);
  EXPECT_EQ(table.ComboBoxNominals[3]->Items().size(), 1u);

  Ref<UIShopGachaChest> caskets = PanelOf<UIShopGachaChest>();
  caskets->Set(false);
  caskets->JackpotAdminCB->SelectItem(caskets->JackpotAdminCB->Items().back());
  world.RunUntilState(GameState::RewardTemp);
  EXPECT_NE(world.server.LastAsked("/api/admin/buyGacha").Text("type"), "random");
}

TEST(ShopAdmin, TheOffersGetTheirToolsWhenTheModeIsSwitchedOn) {
  GameWorld world("admin", {.testServer = true});
  UIMainMenuSettingsAdmin::SetAdminMode(false);
  world.Tap("CommonPanelFooter_v05/sectors0");
  world.Settle();
  EXPECT_FALSE(world.IsShown("offer1/customize"));
  // The offers are already on screen without tools, so the switch has to reach cards that are
  // built, not just the next opening.
  UIMainMenuSettingsAdmin::SetAdminMode(true);
  EXPECT_TRUE(world.Run(1).IsShown("offer1/customize"));
}

TEST(ModeratorGrants, AnOfferGoesToThePlayerWithItsReason) {
  GameWorld world("admin");
  std::int64_t id = world.NewPlayer().id;
  // Next holds for one answer: the first request gets this empty object, and the same request
  // below gets the regular answer.
  world.server.Next("/api/moder/getSales", "{}");
  Queue("GET_SPECIALOFEER_MESSAGES", &ModerSpecialRequest::SendGetSales, id, "sorry");
  EXPECT_FALSE(world.Settle().IsShown("ModerSpecialContainer")) << "an answer without a profile";
  Queue("GET_SPECIALOFEER_MESSAGES", &ModerSpecialRequest::SendGetSales, id, "sorry");
  world.Settle();
  EXPECT_THAT(UnboundButtons(), testing::IsEmpty());
  world.Tap("ModerSpecialContainer/card1/button");
  world.RunUntilState(GameState::BanUser);
  TestServer::Question sent = world.server.LastAsked("/api/moder/setSale");
  EXPECT_EQ(sent.Long("userId"), id);
  EXPECT_EQ(sent.Text("reason"), "sorry");
  EXPECT_EQ(world.Run(1).Text("UICommonDialog/text"), "Операция успешно выполнена!");
}

TEST(ModeratorGrants, ASpecialOfferGoesOnlyAfterAQuestionAndWithoutTheStore) {
  GameWorld world("admin");
  OtherPlayer other = world.NewPlayer();
  PurchaseDataCollector::ResetCollector();  // its prices are not known yet
  Queue("GET_SPECIALPROMO_MESSAGES", &ModerSpecialRequest::SendGetSpecialPromo, other.id, "sorry");
  EXPECT_FALSE(world.Settle().IsShown("ModerSpecialContainer/special1/infoButton")) << "there it is for sale";
  PurchaseDataCollector::PricesCame.Raise();
  world.Tap("ModerSpecialContainer/special1/button_buy").Run(1);
  // The first tap only opens the question. The request goes out with button_1.
  EXPECT_EQ(world.server.TimesAsked("/api/moder/setSpecialSales"), 0);
  world.Tap("UICommonDialog/button_1");
  world.RunUntilState(GameState::BanUser);
  EXPECT_EQ(other.Ask("/api/shop").GetObject("specialSale").GetInt("typeId"), 1);
}

TEST(StaffGifts, WaitForTheNextVisitToTheShopAndComeOnce) {
  Adventurer world("veteran");
  int silver = world.Me().silver, keys = world.Me().keys;
  practice::LeaveStaffGift(world.Me(), {.silver = 700});
  // Two gifts make two requests for a reward. The first reward watched holds the 700 silver, and
  // by the time the shop is reached the 5 keys have been added too.
  practice::LeaveStaffGift(world.Me(), {.keys = 5});
  world.Tap("CommonPanelFooter_v05/sectors0").RunUntilState(GameState::RewardTemp);
  EXPECT_EQ(world.WatchReward(GameState::Shop).silver, 700);
  EXPECT_EQ(std::pair(world.Me().silver, world.Me().keys), std::pair(silver + 700, keys + 5));
  EXPECT_EQ(world.server.TimesAsked("/api/shop/moderReward"), 2);
  world.CheckHeader();
}
