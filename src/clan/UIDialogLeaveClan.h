#pragma once

#include "engine/scene/Countdown.h"
#include "engine/widgets/Controls.h"
#include "ui/toolkit/dialogs/PopUp.h"

/// Asks whether to leave the clan. The "yes" waits for some seconds: the higher the clan's level, the longer.
class UIDialogLeaveClan : public PopUp {
public:
  Ref<Button> btn_yes;
  FIELDS(UIDialogLeaveClan, btn_yes, OnYes, OnNo)

  static void Show();
  static void Hide();

  void SetDisableYes(bool state) { btn_yes->SetUsable(!state); }
  void OnYes();
  void OnNo() { Hide(); }
  void OnFrame() override;

private:
  static float time_yes();
  Countdown timer;  // seconds until the "yes" can be tapped
};
