/*
 * Keeps one saved switch for each notification category and the main settings switch in step with
 * them. A toggle's change goes through ChangeToggle, which stores the value, corrects the main
 * switch and may have the phone's notices set anew. SetToggle takes the same path without that
 * last step and then shows the saved values in the window again.
 */
#include "screens/menu/settings/UINotificationSettings.h"

#include "app/services/PushNotificationsManager.h"
#include "screens/menu/settings/Switch.h"
#include "screens/menu/settings/UIMainMenuSettings.h"
#include "shell/SaveManager.h"

namespace {

Switch Of(int category) { return {SaveManager::Keys::Notification + std::to_string(category)}; }

}  // namespace

bool UINotificationSettings::IsOn(int category) { return Of(category).IsOn(); }

bool UINotificationSettings::AllTogglesIsOff() {
  for (int i = 0; i < kCategories; ++i)
    if (IsOn(i)) return false;
  return true;
}

void UINotificationSettings::OnCreated() {
  for (int i = 0; i < static_cast<int>(toggles.size()); ++i)
    Hear(toggles[i]->onChange, [i](bool on) { ChangeToggle(i, on, true); });
}

void UINotificationSettings::ShowValues() {
  for (int i = 0; i < static_cast<int>(toggles.size()); ++i) toggles[i]->SetValue(IsOn(i), false);
}

void UINotificationSettings::ChangeToggle(int index, bool value, bool updateNotifications) {
  Of(index).Set(value);
  SetMainToggle();
  // Invitations come from the server, not from the phone.
  if (index != ClanInvitations && updateNotifications) PushNotificationsManager::ForceSetAllNotifications();
}

void UINotificationSettings::SetMainToggle() {
  bool isAnyOn = !AllTogglesIsOff();
  // Acts on a difference alone: switching off one of two categories leaves the main switch as it
  // is, switching off the last one turns it off.
  if (isAnyOn != UIMainMenuSettings::Notifications()) UIMainMenuSettings::SetNotificationsToggle(isAnyOn);
}

void UINotificationSettings::SetToggle(int index, bool value) {
  if (index < 0 || index >= kCategories) return;
  ChangeToggle(index, value, false);
  UIMainMenuSettings::inst()->notifications_settings->ShowValues();
}

void UINotificationSettings::SetToggles(bool value) {
  for (int i = 0; i < kCategories; ++i) SetToggle(i, value);
}
