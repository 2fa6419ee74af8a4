/*
 * Makes a purchase a second time while the server's answer to the first is still out, and checks
 * that it is paid for once. A Purchase gives the situation, the steps to the place, the taps that
 * buy and the path of the request. The steps are walked once and the taps are repeated.
 */
#include <set>

#include "GameWorld.h"

namespace {

/// What costs something each time it is done, and how a player gets there.
struct Purchase {
  const char* name;
  const char* situation;
  std::vector<std::string> way, taps;
  const char* path;
};

struct ImpatientTap : testing::TestWithParam<Purchase> {};

}  // namespace

INSTANTIATE_TEST_SUITE_P(
    , ImpatientTap,
    testing::Values(
        Purchase{"Name",
                 "veteran",
                 {"CommonPanelHeader/button_settings", "UIMainMenuSettings/buttons2", "name_btn"},
                 {"change_name/buy"},
                 "/api/profile/changeName"},
        Purchase{"ClanBuilding",
                 "clan-leader",
                 {"CommonPanelFooter_v05/sectors4", "buildings/altar"},
                 {"btn_block"},
                 "/api/clan/build"},
        Purchase{"GoblinHeads", "goblins", {"rewardsMenuElement"}, {"Lot2/buy"}, "/api/goblins/changeTokens"},
        Purchase{"Hearts", "valentine", {"valentineRewards"}, {"UIValentine/Lot2/buy"}, "/api/main/changeHearts"},
        Purchase{"IceChest",
                 "new-year",
                 {"newYearTree", "UINewYearTree/chest"},
                 {"UIHalloweenChest/button_sprite"},
                 "/api/main/openIceChest"},
        Purchase{"Mission",
                 "veteran",
                 {"UIMainMenu/quest_btn", "missionButton"},
                 {"UIQuests/items2", "UIQuestMissionsChooseScreen/items1"},
                 "/api/task/chooseMission"}),
    [](const auto& info) { return info.param.name; });

TEST_P(ImpatientTap, PaysOnce) {
  const Purchase& purchase = GetParam();
  GameWorld world(purchase.situation);
  for (const std::string& step : purchase.way) world.Go(step);
  // The name change needs a new name before its button is tapped; the other purchases do not show
  // this field.
  if (world.IsShown("change_name/inputField")) world.Write("inputField", "Ворон");
  world.server.DelayNext(purchase.path, 1.8);
  for (int i = 0; i < 2; ++i)
    for (const std::string& tap : purchase.taps) world.Tap(tap).Run(1.2 / purchase.taps.size());
  world.Run(3);
  std::set<std::string> ids;  // the server does each of them once
  for (const practice::Question& question : world.server.questions)
    if (question.path == purchase.path) ids.insert(question.Text("reqId"));
  // A repeat with the same id is harmless and falls together in the set. One id also proves that
  // the purchase was sent at all.
  EXPECT_EQ(ids.size(), 1u);
}
