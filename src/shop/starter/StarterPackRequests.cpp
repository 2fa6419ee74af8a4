/*
 * Requests that find, claim and test the starter pack. StarterPackRequest hands a sale to
 * UIStarterPack, while the other two end in NewbieRequest::SetReward, which withdraws the offer
 * and plays the reward. Both note the chest before they wait, because OfferedChest reads the
 * current offer and falls back to chest 3 once that is gone.
 */
#include "shop/starter/StarterPackRequests.h"

#include "net/Queue.h"
#include "net/session/MainMenuRequest.h"
#include "reward/screen/UIReward_v03.h"
#include "screens/menu/hub/MenuHalls.h"
#include "shell/Log.h"
#include "shop/starter/UIStarterPack.h"

Routine StarterPackRequest::Send() {
  Answer answer = co_await Exchange(Get("/api/main"), kRead);
  if (JSONObject sale = answer.GetObject("sale")) UIStarterPack::SetPanelDataSaleTutorial(sale);
}

Routine NewbieRequest::Send() {
  const Chest chest = UIStarterPack::OfferedChest();
  SetReward(co_await Exchange(Get("/api/main/action_reward", {{"tag", "newbie"}}), kPaid), chest);
}

void NewbieRequest::SetReward(const JSONObject& response, Chest chest) {
  // An answer without a reward leaves the offer as it is.
  if (!response.ContainsKey("reward")) return;
  // It must not stay on offer on the menu, which is slow to hear that it is gone.
  UIStarterPack::SetPanelData(JSONObject::None());
  MenuHalls::SetSales(JSONObject::None());
  UIReward_v03::Show(
      {.json = response.GetObject("reward"), .source = RewardSource::StarterPack, .adjust = [=](RewardData& data) {
         // Only shop chests take on the pack's look; other boosters keep their own.
         for (RewardBooster& booster : data.boosters)
           if (booster.CurrentChest.type == Chest::SHOP) booster.CurrentChest = chest;
       }});
}

Routine StarterPackAdminRequest::SendBuy(std::string product_id) {
  constexpr double kLikeTheStore = 2;
  const Chest chest = UIStarterPack::OfferedChest();
  ActionManager::AwaitAnswer();
  co_await Seconds(kLikeTheStore);
  ApiCall call = Post("/api/admin/buySale", {{"payload", ""}}, {{"productId", product_id}});
  Log::Write(call.address);
  Answer answer = co_await Exchange(std::move(call), kWrite);
  // An answer without a reward has the main state fetched again; an empty one does nothing.
  if (answer.ContainsKey("reward")) NewbieRequest::SetReward(answer, chest);
  else if (answer) Queue("test_starter_pack_reset", &MainMenuRequest::Send);
}
