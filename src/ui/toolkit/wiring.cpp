#include "ui/toolkit/wiring.h"

#include "net/Hooks.h"
#include "shell/BackKey.h"
#include "shell/Overlays.h"
#include "shell/PanelPool.h"
#include "shell/Timers.h"
#include "ui/toolkit/Bubble.h"
#include "ui/toolkit/dialogs/BackShadow.h"
#include "ui/toolkit/dialogs/BlockScreen.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"
#include "ui/toolkit/dialogs/UIMisclickProtection.h"
#include "ui/toolkit/layout/ScreenResizer.h"
#include "ui/toolkit/lists/LongListExhibit.h"
#include "ui/toolkit/lists/UpgradeTimerHelper.h"

namespace {

void ShowDialog(const Dialog& dialog) {
  if (!dialog.type.empty()) UICommonDialog::OpenType(dialog.type);
  UICommonDialog::ShowDialog({.text = dialog.text,
                              .OnOK = dialog.onOk,
                              .OnCancel = dialog.onCancel,
                              .text_ok = dialog.ok,
                              .text_cancel = dialog.cancel,
                              .auto_close = dialog.closesAfter > 0,
                              .show_close_button = dialog.closeButton,
                              .dontCancelOnBackground = dialog.staysOnTapBeside,
                              .delayBeforeClose = static_cast<float>(dialog.closesAfter)});
  if (dialog.waiting) UICommonDialog::ShowHideWaiting(true);
}

void WireWindows() {
  NetHooks::Windows& windows = NetHooks::windows;
  windows.showDialog = ShowDialog;
  windows.hideDialog = UICommonDialog::HideDialog;
  windows.openDialog = [] { return UICommonDialog::OpenType(); };
  windows.blockScreen = BlockScreen::SetBlock;
}

}  // namespace

void WireToolkit() {
  Overlays::Announce<Bubble>();
  Overlays::Announce<UICommonDialog>();
  Overlays::Announce<BackShadow>();
  Overlays::Announce<UIMisclickProtectionSingleton>();
  Overlays::Announce<ScreenResizer>();
  PanelPool::Announce<BlockScreen>();
  PanelPool::Announce<BlockScreenTimed>();

  HardButtonsController::hooks.isBlocked = BlockScreen::Is_blocked;
  WireWindows();
  TimerWatcher::showActiveTimer = UpgradeTimerHelper::ShowActiveTimer;
  AddListExhibits();
}
