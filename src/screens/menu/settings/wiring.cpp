#include "screens/menu/settings/wiring.h"

#include "net/Hooks.h"
#include "screens/menu/accounts/UISavePlayer.h"
#include "screens/menu/hub/MenuDoors.h"
#include "screens/menu/settings/UIMainMenuSettings.h"
#include "screens/menu/settings/UIPrivacyPolicy.h"
#include "shell/Gallery.h"
#include "shell/StateMachine.h"

namespace {

/// The call goes to the panel, with what the hook was given.
template <class Panel, class... Args>
auto To(void (Panel::*method)(Args...)) {
  return [method](auto... given) {
    if (auto panel = PanelOf<Panel>()) ((*panel).*method)(given...);
  };
}

void WireAccounts() {
  NetHooks::Accounts& accounts = NetHooks::accounts;
  accounts.appleLinked = To(&UIMainMenuSettings::SuccesApple);
  accounts.gameServicesLinked = To(&UIMainMenuSettings::Succes);
  accounts.characterLoaded = To(&UIMainMenuSettings::LoadPlayerSuccess);
  accounts.gameServicesOff = [] {
    if (auto settings = UIMainMenuSettings::inst()) settings->Set_use_GPG(false);
  };
  accounts.refreshLanguageButtons = To(&UIMainMenuSettings::ShowLanguage);
  accounts.refreshAppleButton = [] {
    auto settings = UIMainMenuSettings::inst();
    if (!settings) return;
    settings->AppleSignInButton->Set();
    settings->Set_use_GPG(settings->use_GPG());
  };
  accounts.refreshFacebookButton = [] {
    if (auto settings = UIMainMenuSettings::inst()) settings->socialLoginButton->Set();
  };
  accounts.facebookReward = [](int gold) {
    if (auto settings = UIMainMenuSettings::inst())
      settings->socialLoginButton->Set(SocialLoginButton::PanelData{gold});
  };
  accounts.promisedFacebookReward = [] {
    auto settings = UIMainMenuSettings::inst();
    return settings ? settings->socialLoginButton->GoldReward : 0;
  };

  accounts.saved = To(&UISavePlayer::Succes);
  accounts.saveError = To(&UISavePlayer::ShowErrorLabel);
  accounts.closeSaveDialog = To(&UISavePlayer::OnClose);
  accounts.wrongName = UISavePlayer::ShowWrongName;
  accounts.chosenAvatar = [] { return UISavePlayer::selectedAvatarId; };
}

void WireLooks() {
  NetHooks::looks.avatars = [](const JSONArray& avatars) {
    UIChangeAvatar::avatars.clear();
    for (const JSONValue& avatar : avatars) UIChangeAvatar::avatars.emplace_back(JSONObject(avatar));
    if (auto settings = UIMainMenuSettings::inst()) settings->change_avatar->Set();
  };
  NetHooks::looks.cardBacks = [](const JSONArray& cardBacks) {
    UIChangeCardBack::cardBacks.clear();
    for (const JSONValue& cardBack : cardBacks) UIChangeCardBack::cardBacks.emplace_back(JSONObject(cardBack));
    if (auto settings = UIMainMenuSettings::inst()) settings->change_cardBack->Set();
  };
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
  WireLooks();
  MenuQuestions::all.areClanInvitesWelcome = [] {
    return UINotificationSettings::IsOn(UINotificationSettings::ClanInvitations);
  };
  AddExhibits();
}
