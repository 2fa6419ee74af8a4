/*
 * Announces the support's three panels and its one overlay, and lets UIDisplayImage stop a
 * download through SupportRequest by way of a function hook.
 */
#include "social/support/wiring.h"

#include "net/Queue.h"
#include "social/support/Rating.h"
#include "social/support/SupportRequest.h"
#include "social/support/UISupportCreateTicket.h"
#include "social/support/UISupportService.h"
#include "ui/toolkit/dialogs/UIDisplayImage.h"

void WireSupport() {
  PanelPool::Announce<UISupportService>();
  PanelPool::Announce<UISupportCreateTicket>();
  PanelPool::Announce<UISupportRateDialog>();
  Overlays::Announce<UISupportRateSuccessDialog>();

  UIDisplayImage::stopDownload = [] { RequestOf<SupportRequest>()->StopRequestImage(); };
}
