/*
 * Declares the settings panel and the small account button it holds. Static functions let other
 * code read and change the switches, while the instance holds the screen: tabs, toggles and six
 * windows for finer settings. A handler opens a window, and the window or a server request reports
 * back through SetName(), SetAvatar(), SetCardBack() or ShowLanguage(). A further group of methods
 * deals with accounts and the characters saved with them.
 */
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "data/PanelData.h"
#include "data/Player.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "screens/menu/accounts/SocialLoginButton.h"
#include "screens/menu/accounts/UISettingsSIWAButton.h"
#include "screens/menu/settings/UIAnimationSettings.h"
#include "screens/menu/settings/UIChangeAvatar.h"
#include "screens/menu/settings/UIChangeCardBack.h"
#include "screens/menu/settings/UIChangeName.h"
#include "screens/menu/settings/UIMainMenuAboutGame.h"
#include "screens/menu/settings/UINotificationSettings.h"
#include "shell/PanelPool.h"
#include "ui/toolkit/controls/TabMenuCommon.h"

/// The button of the phone's game account.
class UISettingsSocialButton : public Component {
public:
  Ref<Object> buttonLogin, buttonLogout;
  Ref<Label> nickname;
  FIELDS(UISettingsSocialButton, buttonLogin, buttonLogout, nickname)
};

/// The settings: how the game sounds, moves and calls, and on a second page who plays and with which accounts.
class UIMainMenuSettings : public Component, public UIPopUpWindow {
public:
  // The switches, as everybody reads them.
  /// 1 normal, 2 the player wants to save memory, 0 the device has too little of it.
  static int ResourcesEconomy();
  static void SetResourcesEconomy(int value);
  static bool AnimateCards();
  // Reaches beyond its key: it also grays or ungrays the button for the finer settings and may
  // switch all three places on.
  static void SetAnimateCards(bool value);
  static bool Notifications();
  // Does for notifications what SetAnimateCards() does for cards, then calls on
  // PushNotificationsManager to follow.
  static void SetNotifications(bool value);
  static bool ShowSpellScroll();
  // Stores the key and changes nothing on the screen, so a toggle in view keeps what it shows.
  static void SetShowSpellScroll(bool value);
  /// The same with the toggle on the screen.
  static void SetMainAnimationToggle(bool value);
  static void SetNotificationsToggle(bool value);

  Ref<Object> content_obj, frame_obj, gameSettingsPanel, userSettingsPanel, performance_block, waiting_circle,
      GP_GC_labels, admin_btn;
  Ref<Grid> switches, accounts;  // hidden rows leave no gap
  Ref<TabMenuCommon> tabs;
  // ShowSwitches() fills these from stored values when the screen opens. `SupportOnlineToggle`
  // differs in that its change goes to the server and is not stored by the handler.
  Ref<Toggle> music_toggle, sound_toggle, performance_toggle, animation_toggle, notifications_toggle,
      spellScroll_toggle, SupportOnlineToggle;
  // The two `advanced` buttons turn gray while their main switch is off.
  Ref<Sprite> advanced_animations_btn, advanced_notifications_btn, already_played_btn_sprite, game_platform_btn_sprite;
  Ref<Widget> performanceInfo, spellScrollInfo, toggle_container;
  Ref<Label> version_label, gm_version_label, userName, language;
  Ref<Sprite> userAvatar, activeCardBack;
  Ref<UISettingsSocialButton> GPGLoginButton;
  Ref<SocialLoginButton> socialLoginButton;
  Ref<UISettingsSIWAButton> AppleSignInButton;
  // The six windows from here on start hidden: OnEnabled() switches each of them off.
  Ref<UIAnimationSettings> animation_settings;
  Ref<UINotificationSettings> notifications_settings;
  Ref<UIChangeAvatar> change_avatar;
  Ref<UIChangeCardBack> change_cardBack;
  Ref<UIChangeName> change_name;
  Ref<UIMainMenuAboutGame> about_game;
  FIELDS(UIMainMenuSettings, content_obj, frame_obj, gameSettingsPanel, userSettingsPanel, performance_block,
         waiting_circle, GP_GC_labels, admin_btn, switches, accounts, tabs, music_toggle, sound_toggle,
         performance_toggle, animation_toggle, notifications_toggle, spellScroll_toggle, SupportOnlineToggle,
         advanced_animations_btn, advanced_notifications_btn, already_played_btn_sprite, game_platform_btn_sprite,
         performanceInfo, spellScrollInfo, toggle_container, version_label, gm_version_label, userName, language,
         userAvatar, activeCardBack, GPGLoginButton, socialLoginButton, AppleSignInButton, animation_settings,
         notifications_settings, change_avatar, change_cardBack, change_name, about_game, OnAbout, OnClose,
         OnAnimationSettings, OnNotificationsSettings, OnChangeName, OnChangeAvatar, OnChangeCardback, OnSwitchLang,
         OnHintPerformance, OnHintSpellScroll, OnSupport, OnGPGames, OnAlreadyPlayed, OnAdminSettingsOpen)

  static Ref<UIMainMenuSettings> inst();

  void OnCreated() override;
  void OnEnabled() override;

  /// Hidden while one of its windows takes its place.
  void ShowContent(bool shown);
  // 0 shows the game page and 1 the player's; another value would hide both.
  void ChangeTab(int tabId);
  /// Name, face and card back as the server has them.
  void ShowLooks();
  // Changes the label and leaves `Player::name_static` alone, from which ShowLooks() fills it
  // again.
  void SetName(const std::string& name) { userName->SetText(name); }
  void SetAvatar(int id);
  void SetCardBack(int id);
  // Called again by SettingsRequest once the server has accepted a new language.
  void ShowLanguage();

  void OnClose();
  void OnAnimationSettings();
  void OnNotificationsSettings();
  void OnChangeName();
  void OnChangeAvatar();
  void OnChangeCardback();
  void OnSwitchLang();
  void OnHintPerformance();
  void OnHintSpellScroll();
  void OnSupport();
  void OnAbout();
  // Closes the settings before showing the admin panel, and does nothing in a release version.
  void OnAdminSettingsOpen();

  // Accounts.
  static bool use_GPG();
  void Set_use_GPG(bool value);
  void OnGPGames();
  /// Looks for a character that was saved with the phone's game account.
  void OnAlreadyPlayed() { CheckOldUsers(); }
  void LoadPlayerSuccess(bool success, const std::string& new_token);
  /// With `old_person` the account belongs to another character, of that name and level.
  void Succes(bool old_person, const std::string& new_token, const std::string& name = Player::name(),
              int level = PanelData::current.level);
  // Has no defaults for name and level, unlike Succes(), so the caller must pass both along with
  // the id.
  void SuccesApple(bool old_person, const std::string& new_token, const std::string& userId, const std::string& name,
                   int level);

private:
  void ShowSwitches();
  void ShowAccounts();
  void OnGameStting();
  void OnUserSettings();
  // Static, as these handlers use shared state and reach the panel through inst() where they need
  // it.
  static void OnChangeToggleMusic(bool on);
  static void OnChangeToggleSound(bool on);
  // Writes 2 for on and 1 for off; 0 isn't the player's to choose.
  static void OnChangePerformanceMod(bool on) { SetResourcesEconomy(on ? 2 : 1); }
  static void OnChangeAnimationPerformance(bool on) { SetAnimateCards(on); }
  static void OnChangeNotifications(bool on) { SetNotifications(on); }
  static void OnChangeSpellScroll(bool on) { SetShowSpellScroll(on); }
  static void OnChangeSupportOnlineToggle(bool on);

  void OnApple(bool isApple);
  void ActivateSIWA(const std::string& new_token, const std::string& userId);
  void KeepAppleId(const std::string& userId);
  void CheckOldUsers();
  // OnEnabled() passes false, so each showing starts out not waiting.
  void AuthenticateWaiting(bool state);
  void ShowGameAccountName();
  void TellFailedSignIn(const std::string& text, float seconds);
};
