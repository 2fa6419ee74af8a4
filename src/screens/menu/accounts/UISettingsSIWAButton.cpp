/*
 * Shows whether the character is linked to the Apple account on this phone, and runs the sign-in.
 * OnLogin asks the phone, and the answer ends in LoginCallback, which either queues the id for the
 * server or clears the link.
 */
#include "screens/menu/accounts/UISettingsSIWAButton.h"

#include "data/Conf.h"
#include "data/Player.h"
#include "engine/system/SettingsStore.h"
#include "net/Queue.h"
#include "screens/menu/accounts/AccountRequests.h"
#include "text/Loc.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"

namespace {

/// The phone's codes for a player who changed their mind, and for a failure that it can't name.
bool IsSilent(const std::string& error) { return error.find("1000") != error.npos || error.find("1001") != error.npos; }

}  // namespace

bool UISettingsSIWAButton::isAuthorized() {
  // An empty id never counts, so two unset ids don't pass for a link.
  return !Player::apple_user_id.empty() && Player::apple_user_id == SIWAController::UserID();
}

void UISettingsSIWAButton::Set() {
  processing = false;
  bool isBound = isAuthorized();
  NonAuthLabel->SetActive(!isBound);
  loginButton->SetActive(!isBound);
  fakeButton->SetActive(!isBound && !Conf::isReleaseVersion());
  AuthLabel->SetActive(isBound);
}

void UISettingsSIWAButton::OnLogin() {
  if (isAuthorized() || processing) return;
  processing = true;
  SIWAController::Login([self = Ref(this)](const AppleSignIn::Result& result) {
    if (self) self->LoginCallback(result);
  });
}

void UISettingsSIWAButton::OnLoginFAKE() {
  std::string id = Conf::LoadAppDataToDictionary()["apple_test_id"];
  if (!Conf::isReleaseVersion() && !id.empty()) LoginCallback({.userId = id});
}

void UISettingsSIWAButton::LoginCallback(const AppleSignIn::Result& result) {
  processing = false;
  if (result.error.empty()) {
    Queue("SIGN_IN_WITH_APPLE", &SIWARequest::Send, result.userId);
    return;
  }
  if (!IsSilent(result.error)) UICommonDialog::Tell(Loc::Get("siwa_authorisation_error"));
  // Both ids go, even when the player merely cancelled. Set has to come after, so that it finds
  // isAuthorized false and offers the login again.
  Player::apple_user_id.clear();
  SIWAController::SetUserID("");
  SettingsStore::Save();
  Set();
}
