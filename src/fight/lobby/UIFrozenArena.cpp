/*
 * Turns the lobby's look to ice and back by running one group of tweens towards its end or its
 * start, and keeps the player's choice in the settings. Set puts the right look in place at once
 * when the lobby learns whether the ice arena is open, while a flip of the toggle saves the choice
 * first and then animates. Both end in Change, which takes the lobby's side group away under ice
 * and shows the ice limits instead. The object must sit below a UIFightWait_v02, because its panel
 * data and buttons are reached through the parents.
 */
#include "fight/lobby/UIFrozenArena.h"

#include "base/Format.h"
#include "data/PanelData.h"
#include "engine/system/SettingsStore.h"
#include "fight/lobby/UIFightWait_v02.h"
#include "shell/SaveManager.h"
#include "text/Loc.h"
#include "ui/toolkit/controls/ButtonLooks.h"
#include "ui/toolkit/controls/Taps.h"

void UIFrozenArena::OnCreated() {
  Hear(mode_toggle->onChange, [this](bool) { OnChangeToggleEvent(); });
}

bool UIFrozenArena::IsSwitchOn() {
  // The setting is read once and then cached; a device without a stored value counts as off.
  if (!isSwitchOn) isSwitchOn = SettingsStore::GetInt(SaveManager::Keys::ArenaEvent, 0) == 1;
  return *isSwitchOn;
}

void UIFrozenArena::SetSwitchOn(bool isOn) {
  isSwitchOn = isOn;
  SettingsStore::SetInt(SaveManager::Keys::ArenaEvent, isOn ? 1 : 0);
  SettingsStore::Save();  // a search that a killed game goes on with must stay on the ice
}

// The lobby's panel_data must be filled before this call, as the reward type is read from it. The
// toggle shows the saved choice even when the arena is closed, but Change also asks isOpen, so a
// saved "on" with a closed arena leaves the lobby in its usual look.
void UIFrozenArena::Set(bool isActive) {
  isOpen = isActive;
  holder->SetActive(isActive);
  ShowHideObjectsWhenSearchingFight(!UIFightWait_v02::find_process);
  SetRules();
  for (Tween* tween : Tweens()) tween->duration = transitionTime;
  mode_toggle->SetValue(IsSwitchOn(), false);
  Change(IsActiveAndSwitchOn(), false);
  resourcesLimits->Set(PanelData::current.iceArena_limit,
                       object().GetAbove<UIFightWait_v02>()->panel_data.iceArenaRewardType);
}

void UIFrozenArena::SetRules() {
  rules_title->SetText(Loc::Get("Правила"));
  rules_rule->SetText(Loc::Get("Вместо заклинаний кидаем снежки"));
  rules_limit->SetText(Format(Loc::Get("У всех карт уровень 0, эволюция 1, качество 2"), 10, 3, 2));
}

// Set passes the negated find_process, so a lobby that is set up again in the middle of a search
// keeps the switch and the rules hidden.
void UIFrozenArena::ShowHideObjectsWhenSearchingFight(bool isShow) {
  toggle_holder->SetActive(isShow);
  rules_alpha->SetActive(isShow);
  iceInfo->SetActive(isShow);
}

std::vector<Tween*> UIFrozenArena::Tweens() const {
  std::vector<Tween*> all{background_alpha.get(), gate_lock_alpha.get(), title_alpha.get(), rules_alpha.get()};
  for (const auto& tween : gate_tweens) all.push_back(tween.get());
  for (const auto& tween : decorations_tweens) all.push_back(tween.get());
  return all;
}

// The start of each tween is the usual look and its end is the ice. Without animation they jump
// there, so the lobby does not visibly freeze while it is being set up.
void UIFrozenArena::Change(bool toIce, bool animate) {
  UIFightWait_v02& lobby = *object().GetAbove<UIFightWait_v02>();
  lobby.side_group->SetActive(!toIce);  // with the league and the limits
  lobby.cancel_btn->GetOrAdd<ButtonVisualization>().Set(!toIce);
  limitsHolder->SetActive(toIce);
  for (const auto& snow : particles) snow->SetActive(toIce);
  for (Tween* tween : Tweens()) {
    if (animate) toIce ? tween->PlayForward() : tween->PlayReverse();
    else toIce ? tween->ToEnd() : tween->ToStart();
  }
}

// Resets just the lock and the frost on the gate, without animation; background, title and
// decorations stay iced, and the saved choice is untouched.
void UIFrozenArena::ThawGate() {
  gate_lock_alpha->ToStart();
  for (const auto& frost : gate_tweens) frost->ToStart();
}

void UIFrozenArena::OnChangeToggleEvent() {
  SetSwitchOn(mode_toggle->Value());
  Change(IsActiveAndSwitchOn(), true);
}

void UIFrozenArena::OnInfo() {
  int type = object().GetAbove<UIFightWait_v02>()->panel_data.iceArenaRewardType;
  Taps::Help("information_ice_arena", "Ледяная арена",
             type == UIFightWait_IceArenaLimits::Heart ? "valentineIceArenaInfo" : "iceArenaInfo");
}
