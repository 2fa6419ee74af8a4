/*
 * Keeps the testers' switches in step with what is stored. Each time the panel is enabled, Set
 * copies the state into the widgets; a finger's change goes the other way, through a handler that
 * stores it. The support and testing modes also queue a request to the server.
 */
#include "staff/admin/UIMainMenuSettingsAdmin.h"

#include "app/debug/SceneMonitor.h"
#include "data/PanelData.h"
#include "data/Player.h"
#include "engine/system/SettingsStore.h"
#include "net/Queue.h"
#include "net/session/MainMenuRequest.h"
#include "screens/menu/settings/UISwitchLang.h"
#include "shell/AdminMode.h"
#include "shell/AudioManager.h"
#include "shell/Log.h"
#include "shell/StateMachine.h"
#include "shell/TestingMode.h"
#include "staff/AdminElementHide.h"
#include "staff/ModerControllsRequest.h"
#include "staff/admin/NotificationAdminPanel.h"
#include "text/Loc.h"
#include "text/VUI_Localization.h"
#include "tutorial/UITutorial.h"

namespace {

constexpr int kPlayerRights = 0, kSupportRights = 2;

// A key that was never saved counts as 0, so a switch starts off. A release doesn't look at the
// saved value, so one left on by a test build has no effect there.
bool IsSwitchOn(const char* key) { return !Conf::isReleaseVersion() && SaveManager::GetSaveInt(key, 0) == 1; }

}  // namespace

bool UIMainMenuSettingsAdmin::AdminMode() { return IsAdminMode(); }
bool UIMainMenuSettingsAdmin::SupportMode() { return IsSwitchOn(SaveManager::Keys::SupportMode); }
bool UIMainMenuSettingsAdmin::NotConsumePurchases() { return IsSwitchOn(SaveManager::Keys::NotConsumePurchases); }

void UIMainMenuSettingsAdmin::SetAdminMode(bool isOn) {
  SaveManager::SetSaveBool(SaveManager::Keys::AdminMode, isOn);
  if (isOn) AdminElementHide::ResetHiddenObjects();
}

bool UIMainMenuSettingsAdmin::AdminModeOnFlag() {
  // A release answers true without reading the flag, which makes AdminModeUniqueOn return at once.
  return Conf::isReleaseVersion() || SaveManager::GetSaveBool(SaveManager::Keys::AdminModeOnUniqueFlag(), false);
}

void UIMainMenuSettingsAdmin::AdminModeUniqueOn() {
  if (AdminModeOnFlag()) return;
  SetAdminMode(true);
  // This mark stops later calls, so a tester who then switches the admin mode off isn't overruled.
  SaveManager::SetSaveBool(SaveManager::Keys::AdminModeOnUniqueFlag(), true);
}

/// Code sets the switches without a notice, so these run only for a finger.
void UIMainMenuSettingsAdmin::OnCreated() {
  Hear(admin_mode_toggle->onChange, OnAdminModeChange);
  // This handler needs the panel itself, because it may have to put the switch back; the static
  // ones don't.
  Hear(support_mode_toggle->onChange, [this](bool isOn) { OnSupportModeChange(isOn); });
  Hear(not_consume_purchases->onChange, OnNotConsumePurchasesChange);
  Hear(showLogsToggle->onChange, OnShowLogsToggle);
  Hear(showNotifLog->onChange, OnNotificationToggle);
  Hear(testing_mode->onChange, OnTestingModeToggle);
  Hear(UISwitchLang::Updated, [this](const std::string& line) { labelCurrentLang->SetText(line); });
}

void UIMainMenuSettingsAdmin::OnEnabled() {
  HearWhileShown(TestingMode::OnChangeMode, [this](bool isOn) { SetTestingModeToggle(isOn); });
  Set();
  // The mode may have changed while the panel was hidden and not listening, so it is read again at
  // each opening.
  SetTestingModeToggle(TestingMode::IsModeActive());
}

void UIMainMenuSettingsAdmin::Set() {
  const PanelData& data = PanelData::current;
  admin_mode_toggle->SetValue(AdminMode(), false);
  support_mode_toggle->SetValue(Player::rights == kSupportRights, false);
  // The player's rights win over the saved switch. OnSupportModeChange compares with the saved
  // value, so the two have to agree before a finger can change it.
  SaveManager::SetSaveBool(SaveManager::Keys::SupportMode, Player::rights == kSupportRights);
  not_consume_purchases->SetValue(NotConsumePurchases(), false);
  showNotifLog->SetValue(SettingsStore::GetInt(NotificationAdminPanel::kSetting) == 1, false);
  version_label->SetText(Format("V. {0}", Conf::Version()));
  paymentInfo_label->SetText(Format("[ch={0}, sN1={1}, sN2={2}, sN3={3}, lastGB={4}, lastPay={5}]",
                                    TrueOrFalse(data.cheap), data.saleNominal1, data.saleNominal2, data.saleNominal3,
                                    data.lastGoldBought, data.lastPaymentsDays));
  labelCurrentLang->SetText(Loc::Get("Язык") + ": " + VUI_Localization::currentLangNativeName());
  ShowAdminSettingsAlways = true;
}

void UIMainMenuSettingsAdmin::OnAdminModeChange(bool isOn) {
  PlayClick();
  SetAdminMode(isOn);
}

void UIMainMenuSettingsAdmin::OnNotConsumePurchasesChange(bool isOn) {
  PlayClick();
  SaveManager::SetSaveBool(SaveManager::Keys::NotConsumePurchases, isOn);
}

void UIMainMenuSettingsAdmin::OnShowLogsToggle(bool isOn) { Log::SetWriteToScreen(isOn && AdminMode()); }

void UIMainMenuSettingsAdmin::OnNotificationToggle(bool isOn) {
  SettingsStore::SetInt(NotificationAdminPanel::kSetting, isOn ? 1 : 0);
  SettingsStore::Save();
  // Raised after the setting is stored, since the listener reads it from the store and gets no
  // value with the event.
  EventList::NotifLogButton.Raise();
}

void UIMainMenuSettingsAdmin::OnTestingModeToggle(bool isOn) {
  PlayClick();
  TestingMode::SetModeActive(isOn);
  // The request takes no argument, so the mode is set before it is queued.
  Queue("admin_testing_mode", &MainMenuRequest::SendTestingMode);
}

void UIMainMenuSettingsAdmin::OnSupportModeChange(bool isOn) {
  // Only rights 0 and 2 can be exchanged here. With any others the switch goes back to off,
  // without a notice, so this handler isn't called again.
  if (Player::rights != kPlayerRights && Player::rights != kSupportRights)
    return support_mode_toggle->SetValue(false, false);
  // While a main menu request is running the tap is undone: the switch returns to the saved value
  // and nothing is queued.
  if (MainMenuRequest::in_process) return support_mode_toggle->SetValue(SupportMode(), false);
  if (isOn == SupportMode()) return;
  SaveManager::SetSaveBool(SaveManager::Keys::SupportMode, isOn);
  PlayClick();
  Queue("SendSupportRights", &MainMenuRequest::SendSupportRights);
}

void UIMainMenuSettingsAdmin::FailAllRequests() {
  failing_requests = !failing_requests;
  // The label names what the next tap will do, not the present state.
  labelFailing->SetTerm(failing_requests ? "Вернуть связь" : "Оборвать связь");
}

void UIMainMenuSettingsAdmin::OnSwitchLang() {
  PlayClick();
  UISwitchLang::inst()->Show();
}

void UIMainMenuSettingsAdmin::OnTutorialSettings() { PanelOf<UITutorial>()->ON_ADMINTutorial(); }

void UIMainMenuSettingsAdmin::OnSceneMonitor() {
  PlayClick();
  if (Ref<SceneMonitor> monitor = SceneMonitor::instance) monitor->SetActive(!monitor->object().IsActive());
}

void UIMainMenuSettingsAdmin::OnNormalSettingsOpen() {
  // Cleared before the ordinary settings open; otherwise this panel would take their place again.
  ShowAdminSettingsAlways = false;
  OnClose();
  StateMachine::OpenOver(GameState::MainMenuSettings);
}
