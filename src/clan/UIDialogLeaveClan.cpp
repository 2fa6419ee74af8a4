#include "clan/UIDialogLeaveClan.h"

#include <cmath>

#include "base/Format.h"
#include "clan/home/UIClan.h"
#include "clan/home/UIClanSettings.h"
#include "engine/scene/Clock.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"

void UIDialogLeaveClan::Show() {
  constexpr float kLevelsPerSecond = 2.5f;
  auto dialog = PanelOf<UIDialogLeaveClan>();
  if (!dialog) return;
  dialog->timer = std::ceil(static_cast<float>(UIClan::panel_data.level) / kLevelsPerSecond);
  dialog->btn_yes->SetUsable(false);
  dialog->Open();
}

void UIDialogLeaveClan::Hide() {
  if (auto dialog = BuiltPanelOf<UIDialogLeaveClan>()) dialog->Deactivate();
}

void UIDialogLeaveClan::OnFrame() {
  if (!IsOpen() || btn_yes->IsUsable()) return;
  std::string yes = Loc::Get("Да");
  if (timer > 0) yes = Format("{0} ({1})", yes, static_cast<int>(std::ceil(timer)));
  else btn_yes->SetUsable(true);
  btn_yes->SetText(yes);
  timer -= static_cast<float>(Clock::Delta());
}

void UIDialogLeaveClan::OnYes() {
  UIClanSettings::LeaveClan();
  Hide();
}
