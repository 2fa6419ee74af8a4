#include "screens/menu/settings/SettingsPage.h"

#include "screens/menu/settings/UIMainMenuSettings.h"
#include "shell/AudioManager.h"

Ref<UIMainMenuSettings> SettingsPage::settingsMenu() const { return object().GetAbove<UIMainMenuSettings>(); }

void SettingsPage::OnClose() {
  PlayClose();
  SetWindowActive(false);
}

void SettingsPage::SetWindowActive(bool value) {
  if (value == IsOpen()) return;  // closed long ago, and another window may have the content's place now
  settingsMenu()->ShowContent(!value);
  object().SetActive(value);
}
