/*
 * Runs the settings screen: it stores the switches, shows the player's name, avatar, card back and
 * language, and opens the smaller windows that change them. OnCreated() ties the toggles to their
 * handlers, while OnEnabled() closes leftover windows and fills the screen anew. The setters of
 * the main animation and notification switches also settle the finer toggles below them. Changes
 * to name, avatar, card back and language go to the server through queued requests, and windows
 * and requests reach back into this panel through inst().
 */
#include "screens/menu/settings/UIMainMenuSettings.h"

#include "app/services/PushNotificationsManager.h"
#include "app/startup/SceneLoader.h"
#include "base/Format.h"
#include "data/ArtCollection.h"
#include "data/Conf.h"
#include "data/PanelData.h"
#include "data/Player.h"
#include "engine/system/SettingsStore.h"
#include "fight/engine/GameManager.h"
#include "net/Queue.h"
#include "net/session/MainMenuRequest.h"
#include "screens/menu/settings/SettingsRequests.h"
#include "screens/menu/settings/Switch.h"
#include "shell/AudioManager.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"
#include "social/support/SupportRequest.h"
#include "staff/RevealObject.h"
#include "staff/admin/UIMainMenuSettingsAdmin.h"
#include "text/Loc.h"
#include "text/VUI_Localization.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/dialogs/UILanguageChange.h"
#include "ui/toolkit/effects/MaterialsCollection.h"
#include "ui/toolkit/hints/Bubble.h"

namespace {

using Keys = SaveManager::Keys;

const Switch music{Keys::MusicOnOffValue}, sound{Keys::SoundOnOffValue}, animations{Keys::AnimationPerformance},
    notifications{Keys::Notifications_all}, spellScroll{Keys::ShowSpellScroll};

}  // namespace

Ref<UIMainMenuSettings> UIMainMenuSettings::inst() { return PanelOf<UIMainMenuSettings>(); }

// The switches.

int UIMainMenuSettings::ResourcesEconomy() { return SceneLoader::ResourcesEconomy(); }
// The getter asks SceneLoader, which may also answer 0 for a weak device, while this stores the
// player's wish.
void UIMainMenuSettings::SetResourcesEconomy(int value) {
  SettingsStore::SetInt(Keys::ResourcesEconomyMod, value);
  SettingsStore::Save();
}

bool UIMainMenuSettings::AnimateCards() { return animations.IsOn(); }
void UIMainMenuSettings::SetAnimateCards(bool value) {
  // Written first: SetToggles() leads to Change(), which would call back into this setter if the
  // main switch still read as off.
  animations.Set(value);
  MaterialsCollection::SetGrayScale(inst()->advanced_animations_btn, !value);
  // With all three places off, the main switch would be on with nothing to move, so all go on; if
  // one is still on, the earlier choice comes back as it was.
  if (value && UIAnimationSettings::AreAllOff()) UIAnimationSettings::SetToggles(true, true, true);
}
void UIMainMenuSettings::SetMainAnimationToggle(bool value) {
  // The toggle is set by hand, because this is called from the finer settings and not by a tap on
  // it.
  inst()->animation_toggle->SetValue(value, false);
  SetAnimateCards(value);
}

bool UIMainMenuSettings::Notifications() { return notifications.IsOn(); }
void UIMainMenuSettings::SetNotifications(bool value) {
  notifications.Set(value);
  MaterialsCollection::SetGrayScale(inst()->advanced_notifications_btn, !value);
  if (value && UINotificationSettings::AllTogglesIsOff()) UINotificationSettings::SetToggles(true);
  // Runs last, after the main switch and the finer toggles are settled.
  PushNotificationsManager::ForceSetAllNotifications();
}
void UIMainMenuSettings::SetNotificationsToggle(bool value) {
  inst()->notifications_toggle->SetValue(value, false);
  SetNotifications(value);
}

bool UIMainMenuSettings::ShowSpellScroll() { return spellScroll.IsOn(); }
void UIMainMenuSettings::SetShowSpellScroll(bool value) { spellScroll.Set(value); }

// The screen.

void UIMainMenuSettings::OnCreated() {
  Hear(music_toggle->onChange, OnChangeToggleMusic);
  Hear(sound_toggle->onChange, OnChangeToggleSound);
  Hear(animation_toggle->onChange, OnChangeAnimationPerformance);
  Hear(notifications_toggle->onChange, OnChangeNotifications);
  Hear(spellScroll_toggle->onChange, OnChangeSpellScroll);
  Hear(performance_toggle->onChange, OnChangePerformanceMod);
  Hear(SupportOnlineToggle->onChange, OnChangeSupportOnlineToggle);
  Hear(tabs->SelectEvent, [this](int tab) { tab == 0 ? OnGameStting() : OnUserSettings(); });
}

void UIMainMenuSettings::OnChangeToggleMusic(bool on) {
  AudioManager::BackGroundOnOff(on);
  SettingsStore::Save();
}

void UIMainMenuSettings::OnChangeToggleSound(bool on) {
  AudioManager::SoundsOnOff(on);
  SettingsStore::Save();
}

void UIMainMenuSettings::OnGameStting() {
  // The click belongs to the tap and not to ChangeTab(), so opening the screen, which also calls
  // ChangeTab(0), doesn't play it.
  PlayClick();
  ChangeTab(0);
}

void UIMainMenuSettings::OnUserSettings() {
  PlayClick();
  ChangeTab(1);
}

void UIMainMenuSettings::OnEnabled() {
  // A window left open last time would otherwise still stand over the screen; a new window has to
  // join this list.
  for (Object* page : {&notifications_settings->object(), &animation_settings->object(), &change_avatar->object(),
                       &change_cardBack->object(), &change_name->object(), &about_game->object()})
    page->SetActive(false);
  ShowContent(true);
  AuthenticateWaiting(false);
  // The admin panel takes this one's place, so there is no need to fill it.
  if (UIMainMenuSettingsAdmin::ShowAdminSettingsAlways) return OnAdminSettingsOpen();

  admin_btn->SetActive(!Conf::isReleaseVersion());
  ShowLooks();
  ShowLanguage();
  ChangeTab(0);
  version_label->SetText(Format("User ID: {0}  V. {1}", Player::id, Conf::Version()));
  gm_version_label->SetText(Format("GM: {0} ({1})", GameManager::getVERSION(), MainMenuRequest::GM_ServerVersion));
  ShowAccounts();
  ShowSwitches();
}

void UIMainMenuSettings::ShowContent(bool shown) {
  content_obj->SetActive(shown);
  frame_obj->SetActive(shown);
}

void UIMainMenuSettings::ChangeTab(int tabId) {
  gameSettingsPanel->SetActive(tabId == 0);
  userSettingsPanel->SetActive(tabId == 1);
  tabs->SelectVisual(tabId);
}

void UIMainMenuSettings::ShowLooks() {
  SetName(Player::name_static);
  SetAvatar(PanelData::current.avatarId);
  SetCardBack(Player::activeCardBackId);
}

// Changes the picture and not PanelData, so ShowLooks() would bring back the stored id.
void UIMainMenuSettings::SetAvatar(int id) { userAvatar->SetArt(ArtCollection::GetPlayerAvatar(id)); }
void UIMainMenuSettings::SetCardBack(int id) { activeCardBack->SetArt(ArtCollection::GetCardBack(id)); }
void UIMainMenuSettings::ShowLanguage() { language->SetText(VUI_Localization::currentLangNativeName()); }

void UIMainMenuSettings::ShowSwitches() {
  music_toggle->SetValue(music.IsOn(), false);
  sound_toggle->SetValue(sound.IsOn(), false);
  SupportOnlineToggle->SetValue(SettingsStore::GetInt(Keys::SupportOnlineValue) == 1, false);
  performance_block->SetActive(Conf::CheckSystemRequirements());
  // Shown as on for both 2, the player's wish, and 0, a device short of memory.
  performance_toggle->SetValue(ResourcesEconomy() != 1, false);
  animation_toggle->SetValue(AnimateCards(), false);
  MaterialsCollection::SetGrayScale(advanced_animations_btn, !AnimateCards());
  notifications_toggle->SetValue(Notifications(), false);
  MaterialsCollection::SetGrayScale(advanced_notifications_btn, !Notifications());
  spellScroll_toggle->SetValue(ShowSpellScroll(), false);
  switches->object().Get<RevealModerSettingsControls>()->Reveal();  // before the rows take their places
  switches->Reposition();
}

void UIMainMenuSettings::OnChangeSupportOnlineToggle(bool on) {
  // Stops a change that matches the stored value from being sent. Nothing is stored here: with 0
  // stored, switching on sends true and leaves the 0 in place for now.
  if (on == (SettingsStore::GetInt(Keys::SupportOnlineValue) == 1)) return;
  // The next answer says whether it is so now.
  QueueChoice("SendSupportOnlineToggle", &SupportHelpRequest::SendSupportOnline, on);
}

void UIMainMenuSettings::OnAnimationSettings() {
  // While the main switch is off the button is gray, and a tap on it does nothing.
  if (!animation_toggle->Value()) return;
  PlayClick();
  animation_settings->SetActive(true);
}

void UIMainMenuSettings::OnNotificationsSettings() {
  if (!notifications_toggle->Value()) return;
  PlayClick();
  notifications_settings->SetActive(true);
}

void UIMainMenuSettings::OnChangeName() {
  PlayClick();
  // A player who isn't saved yet is sent to save first and doesn't get the name window.
  if (PanelData::current.player_saved) change_name->Open();
  else StateMachine::SetState(GameState::SavePlayer);
}

void UIMainMenuSettings::OnChangeAvatar() {
  PlayClick();
  change_avatar->Open();
}

void UIMainMenuSettings::OnChangeCardback() {
  PlayClick();
  change_cardBack->Open();
}

void UIMainMenuSettings::OnSwitchLang() {
  PlayClick();
  // The chooser gets the current language and the callback before its state is entered, and
  // nothing is sent until the callback runs.
  PanelOf<UILanguageChange>()->Set(VUI_Localization::currentLangServName(), [](const std::string& chosen) {
    QueueChoice("Switch_Language", &SettingsRequest::SendSwitchLang, chosen);
  });
  StateMachine::SetState(GameState::LanguageChange);
}

void UIMainMenuSettings::OnHintPerformance() {
  PlayClick();
  Bubble::Set(performanceInfo, Loc::Get("Попробуйте включить этот режим"), 5, Bubble::UpLeft, {0, -16});
}

void UIMainMenuSettings::OnHintSpellScroll() {
  PlayClick();
  Bubble::Set(spellScrollInfo, Loc::Get("Выключите, чтобы скрыть описания заклинаний"), 5, Bubble::UpLeft, {0, -16});
}

void UIMainMenuSettings::OnSupport() {
  PlayClick();
  SupportRequest::Open();
}

void UIMainMenuSettings::OnAbout() {
  PlayClick();
  about_game->Open();
}

void UIMainMenuSettings::OnClose() { Taps::CloseTo(); }

void UIMainMenuSettings::OnAdminSettingsOpen() {
  // Checked here too, since OnEnabled() can call this without the button, which release versions
  // hide.
  if (Conf::isReleaseVersion()) return;
  OnClose();
  ShowPanel<UIMainMenuSettingsAdmin>();
}
