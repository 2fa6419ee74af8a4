/*
 * Connects the staff screens to the rest of the program. WireStaff registers the panels and
 * overlays by type and fills hooks that the net, HUD and text layers call, then hands over to
 * WireAdminPanel for the admin part. The hook bodies look up their panel or request when they run,
 * not while wiring.
 */
#include "staff/wiring.h"

#include "app/hud/Hooks.h"
#include "data/Conf.h"
#include "net/Hooks.h"
#include "net/Queue.h"
#include "shell/StateMachine.h"
#include "staff/ModerAddDialog.h"
#include "staff/admin/AdminRequest.h"
#include "staff/admin/NotificationAdminPanel.h"
#include "staff/admin/UIMainMenuSettingsAdmin.h"
#include "staff/controls/ModerCardContainer.h"
#include "staff/desk/TempLogin.h"
#include "staff/desk/UIBanHistory.h"
#include "staff/desk/UIBanUser.h"
#include "staff/desk/UIModerators.h"
#include "staff/desk/UIRestoreSocial.h"
#include "ui/text/LocalURL.h"

namespace {

void WireAdminPanel() {
  using Admin = UIMainMenuSettingsAdmin;
  PanelPool::Announce<Admin>();
  Overlays::Announce<NotificationAdminPanel>();

  NetHooks::mainState.adminModeOnce = Admin::AdminModeUniqueOn;
  NetHooks::mainState.refreshAdminPanel = [] { PanelOf<Admin>()->Set(); };
  // BuiltPanelOf may give nothing, unlike the PanelOf call above, so the panel is tested first;
  // without one the answer is false.
  NetHooks::windows.failingRequests = [] {
    Ref<Admin> panel = BuiltPanelOf<Admin>();
    return panel && panel->failing_requests;
  };
  HudHooks::screens.adminSettings = [] {
    if (Admin::ShowAdminSettingsAlways) ShowPanel<Admin>();
    return Admin::ShowAdminSettingsAlways;
  };
  // An entry of this type must carry at least one integer, as the first is read without a check.
  ActionManager::SendsWith(RequestTypes::Admin_TimeShuffle, [](const ActionManager::RequestClass& entry) {
    RequestOf<ShuffleTimeRequest>()->Send(entry.V_int_params[0]);
  });
  // The log has to be there before the first notices are scheduled.
  EventList::ChangeState.SubscribeForever([](GameState) {
    // The result is dropped, because the call is made just to have the panel exist. Release
    // versions skip it.
    if (!Conf::isReleaseVersion()) PanelOf<NotificationAdminPanel>();
  });
}

}  // namespace

void WireStaff() {
  PanelPool::Announce<UIBanUser>();
  PanelPool::Announce<UIBanHistory>();
  PanelPool::Announce<UIModerators>();
  PanelPool::Announce<UIRestoreSocial>();
  Overlays::Announce<ModerAddDialog>();
  Overlays::Announce<ModerCardContainer>();
  NetHooks::refusals.stopActing = [] { RequestOf<TempLogin>()->Logout(); };
  LocalURL::calls.moderators = [] { RequestOf<ModeratorsRequest>()->Send(); };
  WireAdminPanel();
}
