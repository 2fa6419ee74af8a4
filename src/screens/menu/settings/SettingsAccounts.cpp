// The settings' part with the outside accounts, by which a player finds the character again on another device.

#include "app/debug/DebugLogIOS.h"
#include "app/services/SocialPlatforms.h"
#include "base/Format.h"
#include "data/PanelData.h"
#include "data/Player.h"
#include "engine/system/SettingsStore.h"
#include "net/Queue.h"
#include "platform/Device.h"
#include "screens/menu/accounts/AccountRequests.h"
#include "screens/menu/accounts/OtherCharacter.h"
#include "screens/menu/accounts/UISavePlayer.h"
#include "screens/menu/login/UILogin.h"
#include "screens/menu/settings/UIMainMenuSettings.h"
#include "shell/Log.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/controls/BlockScreen.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"
#include "ui/toolkit/effects/MaterialsCollection.h"
#include "ui/toolkit/hints/Bubble.h"

namespace {

constexpr const char* kPlatform = SocialPlatformsController::Name;

}  // namespace

// A missing key counts as on.
bool UIMainMenuSettings::use_GPG() { return SettingsStore::GetInt(SaveManager::Keys::UseGPG, 1) == 1; }

// Keeps the two buttons, the stored setting and the sign-in in step. Turning it off signs out, but
// turning it on signs nobody in; that is left to the caller. The value has to be stored before the
// name is shown, because ShowGameAccountName reads it back through use_GPG.
void UIMainMenuSettings::Set_use_GPG(bool value) {
  GPGLoginButton->buttonLogin->SetActive(!value);
  GPGLoginButton->buttonLogout->SetActive(value);
  SettingsStore::SetInt(SaveManager::Keys::UseGPG, value ? 1 : 0);
  SettingsStore::Save();
  if (!value) SocialPlatformsController::SignOut();
  ShowGameAccountName();
}

void UIMainMenuSettings::ShowAccounts() {
  // The stored wish holds only together with a real sign-in: a stored 1 with nobody signed in is
  // overwritten with 0.
  Set_use_GPG(SocialPlatformsController::IsAuthenticated() && use_GPG());
  socialLoginButton->Set();
  OnApple(SIWAController::Debug());
}

void UIMainMenuSettings::OnApple(bool isApple) {
  AppleSignInButton->SetActive(isApple);
  // Comes after the switch above, so the row is laid out with the button's new state.
  accounts->Reposition();
  content_obj->position.y = isApple ? 453 : 413;
}

void UIMainMenuSettings::ShowGameAccountName() {
  GPGLoginButton->nickname->SetActive(use_GPG());
  GPGLoginButton->nickname->SetText(GameServices::UserName());
}

/// While the phone asks the player, nothing else can be tapped.
void UIMainMenuSettings::AuthenticateWaiting(bool state) {
  BlockScreen::SetBlock(state);
  waiting_circle->SetActive(state);
  GP_GC_labels->SetActive(!state);
  MaterialsCollection::SetGrayScale({already_played_btn_sprite, game_platform_btn_sprite}, state);
}

// Lifts the block that the caller set with AuthenticateWaiting(true), so a failed sign-in gives
// the screen back.
void UIMainMenuSettings::TellFailedSignIn(const std::string& text, float seconds) {
  Bubble::Set(toggle_container, Format(text, kPlatform), seconds, Bubble::UpLeft, {0, -40});
  AuthenticateWaiting(false);
}

void UIMainMenuSettings::OnGPGames() {
  // Flips the setting first. If it was on, this has signed the player out and nothing is left to
  // do; if it was off, it already counts as on during the sign-in, and the failure handler has to
  // take it back.
  Set_use_GPG(!use_GPG());
  if (!use_GPG()) return;
  AuthenticateWaiting(true);
  SocialPlatformsController::Authenticate(
      [this] {
        Log::WriteToScreen("Welcome {0}", GameServices::UserName());
        Queue("SAVE_PLAYER_REQUEST", &SaveGoogleIdPlayerRequest::Send, GameServices::UserId());
        AuthenticateWaiting(false);
        ShowGameAccountName();
      },
      [this] {
        TellFailedSignIn(
            Loc::Get("Не удалось соединиться с 0") + "[br]" + Loc::Get("Авторизуйтесь в 0 и попробуйте еще раз"), 10);
        Set_use_GPG(false);
      });
}

void UIMainMenuSettings::CheckOldUsers() {
  Log::WriteToScreen("CHECK OLD USER!!!!!!");
  AuthenticateWaiting(true);
  auto timeout = GCLoginTimeoutHandler::Instance();
  // Both endings of the sign-in call this; the handler may be absent, hence the checks for null.
  auto stopTimeout = [timeout] {
    if (timeout) timeout->LoginOK();
  };
  auto failed = [this, stopTimeout] {
    TellFailedSignIn(Loc::Get("Не удалось соединиться с 0. Авторизуйтесь в 0 и попробуйте еще раз"), 5);
    stopTimeout();
  };
  // The timeout gets the same handler as a failed sign-in, so either way the bubble shows and the
  // screen is unblocked.
  if (timeout) timeout->HandleLogin(failed);
  SocialPlatformsController::Authenticate(
      [this, stopTimeout] {
        Log::WriteToScreen("Welcome {0}", GameServices::UserName());
        // The account's id is fixed at the moment of the sign-in, while the chosen avatar is read
        // only when the request goes out.
        Queue("SAVE_PLAYER_REQUEST", [id = GameServices::UserId()] {
          RequestOf<SavePlayerRequest>()->Send("", Device::UniqueId(), id, UISavePlayer::selectedAvatarId);
        });
        AuthenticateWaiting(false);
        stopTimeout();
      },
      failed);
}

void UIMainMenuSettings::LoadPlayerSuccess(bool success, const std::string& new_token) {
  // The answer may arrive when the settings are no longer on the screen; it is then dropped
  // without a dialog.
  if (!object().IsActiveInScene()) return;
  if (!success) return UICommonDialog::ShowDialog({.text = Loc::Get("Сохраненных персонажей не найдено")});
  OtherCharacter::Offer(
      Format(Loc::Get("Ваш аккаунт привязан к персонажу"), kPlatform, Player::name(), PanelData::current.level),
      [this, new_token] {
        OtherCharacter::Load(new_token);
        OnClose();
      },
      [this] { Set_use_GPG(false); });
}

void UIMainMenuSettings::Succes(bool old_person, const std::string& new_token, const std::string& name, int level) {
  // With no other character to offer, the setting just follows whether the sign-in holds.
  if (!old_person) return Set_use_GPG(SocialPlatformsController::IsAuthenticated());
  OtherCharacter::Offer(
      OtherCharacter::AlreadyBound(kPlatform, name, level),
      [this, new_token] {
        OtherCharacter::Load(new_token);
        PanelOf<UISavePlayer>()->OnClose();
        // UILogin::Loading waits while this flag is set, so both answers clear it.
        UILogin::SocialAuthenticationProcess = false;
        socialLoginButton->Set();
        AppleSignInButton->Set();
      },
      [this] {
        Set_use_GPG(false);
        UILogin::SocialAuthenticationProcess = false;
      });
}

void UIMainMenuSettings::SuccesApple(bool old_person, const std::string& new_token, const std::string& userId,
                                     const std::string& name, int level) {
  // Only whether the tokens differ is logged, not the tokens themselves.
  if (SIWAController::Debug())
    DebugLogIOS::Log(
        Format("SuccesApple: old_person = {0}, token differs = {1}", old_person, new_token != Player::token));
  // Without another character the Apple id is simply kept with the present one.
  if (!old_person) return KeepAppleId(userId);
  // Declining changes nothing here, unlike in Succes, where it also signs out of the game account.
  OtherCharacter::Offer(
      OtherCharacter::AlreadyBound("Apple", name, level),
      [this, new_token, userId] {
        ActivateSIWA(new_token, userId);
        PanelOf<UISavePlayer>()->OnClose();
        socialLoginButton->Set();
        // Taking the Apple character turns the game account off and stores that, so SilentAuth
        // skips it from then on.
        Set_use_GPG(false);
      },
      [] {});
}

void UIMainMenuSettings::ActivateSIWA(const std::string& new_token, const std::string& userId) {
  OtherCharacter::Load(new_token);
  // Runs after Load, so the id set here is the one that stays.
  KeepAppleId(userId);
}

void UIMainMenuSettings::KeepAppleId(const std::string& userId) {
  Player::apple_user_id = userId;
  SIWAController::SetUserID(userId);
  SettingsStore::Save();
  AppleSignInButton->Set();
}
