/*
 * Shows and hides the waiting screen of a purchase, and runs the cancel action when a wait
 * outlasts the monitor's limit.
 */
#include "shop/store/UIStoreConnecting.h"

#include "engine/scene/Clock.h"
#include "shell/StateMachine.h"
#include "shop/store/IAPModule_v02.h"
#include "shop/store/PurchaseMonitor.h"
#include "text/Loc.h"
#include "ui/toolkit/hints/Bubble.h"

void UIStoreConnecting::Show(bool shown) {
  // Hiding asks only for a panel that has been built already, so nothing is built just to be
  // switched off.
  Ref<UIStoreConnecting> panel = shown ? PanelOf<UIStoreConnecting>() : BuiltPanelOf<UIStoreConnecting>();
  if (!panel) return;
  panel->shownAt = Clock::Real();
  panel->SetActive(shown);
}

void UIStoreConnecting::TellToWait() {
  Bubble::Set(nullptr, Loc::Get("Идет соединение с Google Play. Попробуйте позже"), 1.5f, Bubble::UpRight);
}

void UIStoreConnecting::OnFrame() {
  if (Clock::Real() - shownAt <= PurchaseMonitor::kSilenceSeconds) return;
  SetActive(false);
  IAPModule_v02::OnPurchaseCanceledAction();
}
