/*
 * Asks the server for the safe's state after a reward and, if the safe has grown beyond what the
 * menu knows, gives the reward screen an action that shows the new amount. The tester requests
 * change the safe on the server and then return to the menu.
 */
#include "shop/safe/SafeRequest.h"

#include "net/Exchange.h"
#include "reward/screen/UIReward_v03.h"
#include "screens/menu/hub/UIMainMenuSafe.h"
#include "shell/StateMachine.h"
#include "shop/safe/UISafe.h"

namespace {

void SafeAction(const JSONObject& entry) {
  PanelOf<UIReward_v03>()->Set(entry, RewardSource::Safe);
  StateMachine::SetState(GameState::RewardTemp);
}

void ArmSafeAction(const JSONObject& answer) {
  JSONObject sale = answer.GetObject("user").GetObject("depositSale");
  UIMainMenuSafe::PanelData told(sale);
  Ref<UIReward_v03> screen = BuiltPanelOf<UIReward_v03>();
  if (!sale || !told.IsRunning() || !UIMainMenuSafe::inst) return;
  if (!screen || screen->initiator_type == RewardSource::ClanWarFight) return;
  // A reference, so the changes below reach the menu's own data.
  UIMainMenuSafe::PanelData& known = UIMainMenuSafe::inst->panel_data;
  if (!known.IsRunning()) {  // it has just begun: the player sees it fill from nothing
    known = told;
    known.value = 0;
  }
  // The gold safe is compared by value, others by valueNew. After the fresh start above,
  // known.value is 0, so a gold safe holding 50 passes.
  if (told.value > (told.id == UISafe::kGoldSafe ? known.value : known.valueNew))
    screen->SetSafeAction([entry = JSONObject().Add("value", told.value)] { SafeAction(entry); });
}

}  // namespace

Routine SafeRequest::SendSafeRequest() { ArmSafeAction(co_await Exchange(Get("/api/main"), kRead)); }

Routine SafeRequest::SendResetSafe() {
  if (co_await Exchange(Get("/api/admin/resetDepositSale"), kWrite)) UISafe::BackToMenu();
}

Routine SafeRequest::SendResetNominalSafe(int nominal) {
  // The reset follows only a successful change, and it is what brings the menu back.
  if (co_await Exchange(Get("/api/admin/setDepositNominal", {{"nominal", nominal}}), kWrite)) SendResetSafe();
}
