#pragma once

#include <vector>

#include "base/Hook.h"
#include "engine/scene/Actions.h"
#include "engine/widgets/Controls.h"

/// The phone's back key. It does what a tap on the newest visible close button would do; with none on the screen, the
/// main menu asks whether to leave, and the hubs lead back to it.
class HardButtonsController : public Component {
public:
  struct Hooks {
    Hook<bool()> isBlocked;                      // the screen takes no input
    Hook<bool(const Object& button)> isLeaving;  // its window is on its way out
    Hook<void()> showExitDialog;
  };
  static Hooks hooks;

  /// What one press does. It keeps the button rather than its handlers, so it always does what a tap does now.
  struct BackAction {
    Ref<Button> button;
    Actions own;  // for what has no button
    const Actions* ToDo() const { return button ? &button->onTap : &own; }
  };

  static void RegisterBackAction(BackAction& action);
  static void RemoveCurrentButtonFromPool(BackAction& action);
  static bool HasWindowToClose();

  void BackButtonEvent();
  void OnFrame() override;

private:
  void BackWithoutCloseButton();
};

/// Beside a close button: lets the back key press it while it shows.
class HardButtonsCloseButton : public Component {
public:
  ~HardButtonsCloseButton() override;
  void OnEnabled() override;
  void OnDisabled() override;

private:
  HardButtonsController::BackAction my_action;
};
