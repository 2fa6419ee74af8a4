/*
 * Opens the question with its "yes" unusable and a countdown in the button's text, and frees the
 * button once the time is up; a "yes" leaves the clan and closes the window.
 */
#include "clan/UIDialogLeaveClan.h"

#include <cmath>

#include "base/Format.h"
#include "clan/home/UIClan.h"
#include "clan/home/UIClanSettings.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"

// Rounded up to whole seconds: level 7 gives 7 / 2.5 = 2.8, so 3.
float UIDialogLeaveClan::time_yes() {
  constexpr float kLevelsPerSecond = 2.5f;
  return std::ceil(static_cast<float>(UIClan::panel_data.level) / kLevelsPerSecond);
}

void UIDialogLeaveClan::Show() {
  auto dialog = PanelOf<UIDialogLeaveClan>();
  if (!dialog) return;
  dialog->timer = time_yes();
  dialog->SetDisableYes(true);
  dialog->Open();
}

void UIDialogLeaveClan::Hide() {
  if (auto dialog = BuiltPanelOf<UIDialogLeaveClan>()) dialog->Deactivate();
}

void UIDialogLeaveClan::OnFrame() {
  if (!IsOpen() || btn_yes->IsUsable()) return;
  std::string yes = Loc::Get("Да");
  if (timer > 0) yes = Format("{0} ({1})", yes, static_cast<int>(std::ceil(timer)));
  else SetDisableYes(false);
  btn_yes->SetText(yes);
}

void UIDialogLeaveClan::OnYes() {
  UIClanSettings::LeaveClan();
  Hide();
}
