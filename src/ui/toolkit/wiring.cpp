/*
 * Joins the toolkit to code that reaches it only through hooks, so that those callers need not
 * include these windows. WireToolkit announces overlays and panels first, then fills the hooks of
 * panels, hard buttons, network, links, text input and timers. From then on a call through one of
 * them lands in the toolkit.
 */
#include "ui/toolkit/wiring.h"

#include "net/Hooks.h"
#include "shell/BackKey.h"
#include "shell/Overlays.h"
#include "shell/PanelPool.h"
#include "shell/StateMachine.h"
#include "shell/Timers.h"
#include "text/Loc.h"
#include "ui/text/LocalURL.h"
#include "ui/toolkit/controls/BlockScreen.h"
#include "ui/toolkit/controls/UIMisclickProtection.h"
#include "ui/toolkit/dialogs/BackShadow.h"
#include "ui/toolkit/dialogs/CustomForm.h"
#include "ui/toolkit/dialogs/ScreenChanger.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"
#include "ui/toolkit/dialogs/UICustomPanel.h"
#include "ui/toolkit/dialogs/UIDIalogYesNo.h"
#include "ui/toolkit/dialogs/UIDisplayImage.h"
#include "ui/toolkit/dialogs/UIFrame.h"
#include "ui/toolkit/dialogs/UIInformation.h"
#include "ui/toolkit/dialogs/UILanguageChange.h"
#include "ui/toolkit/dialogs/UINetWarning.h"
#include "ui/toolkit/hints/Bubble.h"
#include "ui/toolkit/layout/ScreenResizer.h"
#include "ui/toolkit/objects/VandrelToolsGlobal.h"
#include "ui/toolkit/timers/UpgradeTimerHelper.h"
#include "ui/toolkit/widgets/UISharedPrefabs.h"
#include "ui/toolkit/widgets/UISmiles.h"

namespace {

void ShowDialog(const Dialog& dialog) {
  // The type is opened before the contents are given; a dialog without one goes straight to its
  // contents.
  if (!dialog.type.empty()) UICommonDialog::OpenType(dialog.type);
  // One number feeds two fields: closesAfter 5 turns auto_close on with a delay of 5, while 0
  // leaves it off.
  UICommonDialog::ShowDialog({.text = dialog.text,
                              .OnOK = dialog.onOk,
                              .OnCancel = dialog.onCancel,
                              .text_ok = dialog.ok,
                              .text_cancel = dialog.cancel,
                              .auto_close = dialog.closesAfter > 0,
                              .show_close_button = dialog.closeButton,
                              .dontCancelOnBackground = dialog.staysOnTapBeside,
                              .delayBeforeClose = static_cast<float>(dialog.closesAfter),
                              .isWaiting = dialog.waiting});
}

void WireWindows() {
  // A reference to the global set of hooks, not a copy, so that each assignment below reaches the
  // network code.
  NetHooks::Windows& windows = NetHooks::windows;
  windows.showDialog = ShowDialog;
  windows.hideDialog = UICommonDialog::HideDialog;
  // Wrapped because a plain pointer to OpenType would still want the type that ShowDialog passes;
  // here it is called with none.
  windows.openDialog = [] { return UICommonDialog::OpenType(); };
  windows.blockScreen = BlockScreenAsking::SetBlock;
  windows.slowAnswer = UINetWarning::ShowWarning;
  windows.slowAnswerCame = UINetWarning::SetPing;
  windows.hideLagMark = UINetWarning::SetShowBlock;

  NetHooks::help.popUp = [](const std::string& caption, const std::string& text, bool isBBCode,
                            const std::string& key) {
    // Without an instance the help is dropped and nobody is told; the same goes for the screen
    // below.
    if (auto information = UIInformation::instance()) information->Set(caption, text, isBBCode, key);
  };
  // This form has no isBBCode to pass on, unlike the popup.
  NetHooks::help.screen = [](const std::string& caption, const std::string& text, const std::string& key) {
    if (auto information = PanelOf<UIInformationState>()) information->Set(caption, text, key);
  };
}

}  // namespace

// Has to run before anything is called through these hooks.
void WireToolkit() {
  Overlays::Announce<Bubble>();
  Overlays::Announce<UICommonDialog>();
  Overlays::Announce<BackShadow>();
  Overlays::Announce<UIMisclickProtectionSingleton>();
  Overlays::Announce<ScreenResizer>();
  Overlays::Announce<ScreenChanger>();
  Overlays::Announce<CustomForm>();
  Overlays::Announce<UIInformation>();
  Overlays::Announce<UIDIalogYesNo>();
  Overlays::Announce<UICustomPanel>();
  Overlays::Announce<UIDisplayImage>();
  Overlays::Announce<UINetWarning>();
  Overlays::Announce<UISmiles>();
  Overlays::Announce<BlockScreenAsking>();

  PanelPool::Announce<BlockScreen>();
  PanelPool::Announce<BlockScreenTimed>();
  PanelPool::Announce<UISharedPrefabs>();
  PanelPool::Announce<UIFakeFrame>();
  PanelPool::Announce<UISceneFrame>();
  PanelPool::Announce<UIInformationState>();
  PanelPool::Announce<UILanguageChange>();

  PanelPool::hooks.fadeInOut = ScreenChanger::ScreenFadeInOut;
  PanelPool::hooks.isOpening = ScreenChanger::IsOpening;
  HardButtonsController::hooks.isLeaving = [](const Object& button) { return ScreenChanger::IsLeaving(button); };
  // Either blocker is enough. BlockScreen is announced as a panel and BlockScreenAsking as an
  // overlay, each with a state of its own, so both have to be asked.
  HardButtonsController::hooks.isBlocked = [] { return BlockScreen::Is_blocked() || BlockScreenAsking::Is_blocked(); };
  WireWindows();
  // The text is looked up at each copy and not once while wiring, so it follows a change of
  // language.
  LocalURL::calls.copied = [](Ref<Widget> button, Vec2 offset) {
    Bubble::Set(button, Loc::Get("copy_link_complit"), 5, Bubble::Up_HorizontalAuto, offset);
  };
  TextInput::findCodes = VandrelToolsGlobal::FindSquads;
  // The watcher thus takes the same path as UpgradeTimerHelper::Send does for an unfinished timer:
  // VIEW_TIMER goes into the queue and calls hooks.viewTimer. That hook is not set here, so it
  // needs wiring of its own.
  TimerWatcher::showActiveTimer = UpgradeTimerHelper::ShowActiveTimer;
}
