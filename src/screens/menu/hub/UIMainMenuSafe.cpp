/*
 * Shows the safe's offer in the right column with a bubble for the amount and a countdown, and
 * opens the safe's screen. Set reads the offer from the user's data and decides whether it runs;
 * OnFrame then counts down and hides the button at the end. OnSafe, SafeAction and CheckSafeReward
 * work on the panel_data that Set stored last.
 */
#include "screens/menu/hub/UIMainMenuSafe.h"

#include <algorithm>

#include "base/Numbers.h"
#include "engine/layout/Layout.h"
#include "reward/screen/UIReward_v03.h"
#include "screens/menu/hub/UIMainMenuRightPanel.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "shop/safe/UISafe.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "text/Times.h"

LAYOUT_COMPONENT(UIMainMenuSafe)

namespace {

constexpr int kRoomForBubble = 60, kToTheEdge = 56;
constexpr const char* kCurrencies[] = {"GOLD", "Silver", "Key"};

}  // namespace

UIMainMenuSafe::PanelData::PanelData(const JSONObject& sale)
    : id(sale.GetInt("id")),
      nominal(sale.GetInt("nominal")),
      expiredAt(sale.GetLong("timeLeft")),
      frozen(sale.GetBoolean("frozen")),
      expired(sale.GetBoolean("expired")),
      canTake(sale.GetBoolean("canTake")),
      tag(sale.GetString("saleTag")) {
  // The id picks the currency by position, so 2 reads the entry "Silver". With another id, or
  // without the entry, the amounts are not read.
  if (id < 1 || id > 3) return;
  JSONObject entry = sale.GetObject("entries").GetObject(kCurrencies[id - 1]);
  if (!entry) return;
  value = entry.GetInt("value");
  multiplier = entry.GetInt("multiplier");
  minimum = entry.GetInt("minimum");
  maximum = entry.GetInt("maximum");
}

void UIMainMenuSafe::Set(const JSONObject& user) {
  auto column = SafeMenuElement->Get<UIMainMenuRightButtonCustomHeight>();
  isPrormoStarted = false;
  bubble->SetActive(false);
  // Reset before the early return, so that a hidden offer leaves no room for a bubble behind.
  column->customTopIndent = 0;
  if (user.ContainsKey("depositSale")) panel_data = PanelData(user.GetObject("depositSale"));
  if (!user.ContainsKey("depositSale") || !panel_data.IsRunning()) return SafeMenuElement->SetActive(false);

  isPrormoStarted = true;
  SafeMenuElement->SetActive(true);
  bubble->SetActive(true);
  ShowAmount();
  column->customTopIndent = kRoomForBubble;

  if (SetSeconds(panel_data.expiredAt / 1000)) ShowTime();
}

void UIMainMenuSafe::ShowAmount() {
  bool isFull = panel_data.value == panel_data.maximum;
  gold->SetActive(!isFull);
  textBubble->SetText(isFull ? Loc::Get("safe_is_full") : FormatStringTool::ToStringWithSpaces(panel_data.value));
  // The widths are read after SetText, because the bubble follows the length of the text.
  int icon = isFull ? 0 : gold->Width(), text = textBubble->Width();
  textBubble->object().position = {static_cast<float>(-(text / 2) + icon / 2), 2};
  bubble->SetWidth(icon + text + 35);
  // Keeps the bubble's right edge within 56 of the middle. Up to a width of 112 it stays centred
  // at 0; at 132 it moves to -10.
  bubble->object().position.x = std::min(0.f, kToTheEdge - bubble->Width() / 2.f);
}

void UIMainMenuSafe::ShowTime() {
  timeout_winter->SetText(secondsLeft < 1 ? "" : StringTools::SecondsToCooldownTwoShortWordLong(secondsLeft));
}

void UIMainMenuSafe::OnFrame() {
  if (!CountDown()) return;
  if (secondsLeft < 1) SafeMenuElement->SetActive(false);
  else ShowTime();
}

void UIMainMenuSafe::OnSafe() {
  PlayClick();
  StateMachine::SetState(GameState::Safe);
  PanelOf<UISafe>()->Set(panel_data);
}

void UIMainMenuSafe::SafeAction(int valueReward) {
  auto data = std::make_shared<RewardData>();
  // Reckoned in double so that the product can't overflow an int. A value of 500 with a reward of
  // 20 and a multiplier of 3 gives 560; panel_data itself is left as it was.
  data->safeValue = ToInt(panel_data.value + static_cast<double>(valueReward) * panel_data.multiplier);
  auto screen = PanelOf<UIReward_v03>();
  screen->initiator_type = RewardSource::Safe;
  screen->Set(data);
  StateMachine::SetState(GameState::RewardTemp);
}

// A full safe gives false, as nothing more can be added to it.
bool UIMainMenuSafe::CheckSafeReward() const {
  return isPrormoStarted && panel_data.IsRunning() && panel_data.value < panel_data.maximum;
}
