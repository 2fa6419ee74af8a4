#include "screens/menu/settings/wiring.h"

#include "app/hud/Hooks.h"
#include "net/Queue.h"
#include "screens/menu/accounts/AccountRequests.h"
#include "screens/menu/accounts/UISavePlayer.h"
#include "screens/menu/settings/UIMainMenuSettings.h"
#include "screens/menu/settings/UIPrivacyPolicy.h"
#include "shell/Gallery.h"
#include "shell/StateMachine.h"

namespace {

void WireAccounts() {
  HudHooks::marks.linkedAccounts = [] {
    auto settings = UIMainMenuSettings::inst();
    if (!settings) return;
    settings->AppleSignInButton->Set();
    settings->Set_use_GPG(settings->use_GPG());
  };
  ActionManager::SendsWith(RequestTypes::SavePlayer, [](const ActionManager::RequestClass& entry) {
    const auto& texts = entry.V_str_params;
    RequestOf<SavePlayerRequest>()->Send(texts[0], texts[1], texts[2], UISavePlayer::selectedAvatarId);
  });
}

void ShowSettings(const std::function<void(UIMainMenuSettings&)>& show) {
  StateMachine::SetState(GameState::MainMenuSettings);
  if (auto settings = UIMainMenuSettings::inst()) show(*settings);
}

void AddExhibits() {
  using Settings = UIMainMenuSettings;
  auto add = [](const char* name, std::function<void(Settings&)> show) {
    Gallery::Add(name, [show] { ShowSettings(show); }, [] { StateMachine::SetState(GameState::MainMenu); });
  };
  add("Settings, player", [](Settings& settings) { settings.ChangeTab(1); });
  add("Settings, animations", [](Settings& settings) { settings.OnAnimationSettings(); });
  add("Settings, notifications", [](Settings& settings) { settings.OnNotificationsSettings(); });
  add("Settings, avatar", [](Settings& settings) { settings.OnChangeAvatar(); });
  add("Settings, card back", [](Settings& settings) { settings.OnChangeCardback(); });
  add("Settings, about the game", [](Settings& settings) { settings.OnAbout(); });
  add("Settings, name", [](Settings& settings) { settings.change_name->Open(); });
  Gallery::Add(
      "Privacy policy", [] { ShowPanel<UIPrivacyPolicy>(); }, [] { PanelOf<UIPrivacyPolicy>()->SetActive(false); });
}

}  // namespace

void WireSettings() {
  PanelPool::Announce<UIMainMenuSettings>();
  PanelPool::Announce<UISavePlayer>();
  PanelPool::Announce<UIPrivacyPolicy>();
  WireAccounts();
  AddExhibits();
}
