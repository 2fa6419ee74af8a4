/*
 * Draws the Facebook button from the login on this device and from `Player::fb_id`, and starts
 * login and logout. Both go to Facebook first and only then queue a request to the server. The
 * answers lead back to `Set`, which other code also calls whenever either side may have changed.
 */
#include "screens/menu/accounts/SocialLoginButton.h"

#include "base/Format.h"
#include "data/Player.h"
#include "net/Queue.h"
#include "screens/menu/accounts/AccountRequests.h"
#include "screens/menu/accounts/SocialWrapperFB.h"
#include "screens/menu/hub/UIMainMenu.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"

bool SocialLoginButton::IsBound() {
  return SocialWrapperFB::isLoggedIn() && !Player::fb_id.empty() && Player::fb_id == SocialWrapperFB::user_id();
}

bool SocialLoginButton::IsStray() { return SocialWrapperFB::isLoggedIn() && !IsBound(); }

void SocialLoginButton::Set(std::optional<PanelData> data) {
  // A login that doesn't fit the character is ended without a question before anything is drawn,
  // then `Set` starts over with the same data. The button may be gone by then, hence the check of
  // `self`.
  if (IsStray())
    return SocialWrapperFB::Logout(true, [self = Ref(this), data] {
      if (self) self->Set(data);
    });
  UpdateTitle("");
  if (IsBound()) {
    SocialWrapperFB::UpdateName([self = Ref(this)](const std::string& name) {
      if (self) self->UpdateTitle(name);
    });
    reward_text->SetActive(false);
    notAuthorized->SetActive(false);
    logoutButton->SetActive(true);
    loginButton->SetActive(false);
  } else if (Player::fb_id.empty() && !data) {
    // The answer calls `Set` again with data, which then takes the next branch and makes the
    // offer.
    Queue("social_main_request", &SocialMainRequest::Send);
  } else if (Player::fb_id.empty()) {
    Offer(data->reward_gold);
  } else {
    reward_text->SetActive(false);
    notAuthorized->SetActive(false);
  }
  // Shown when `Player::fb_id` holds an account but nobody is logged in here.
  linked->SetActive(!IsBound() && !Player::fb_id.empty());
  WasSet.Raise(data);
}

void SocialLoginButton::Offer(int gold) {
  SetReward(gold);
  // Takes the place of the reward text: 50 gold shows the text, 0 shows this label.
  notAuthorized->SetActive(gold == 0);
  GoldReward = gold;
  if (logoutButton) logoutButton->SetActive(false);
  loginButton->SetActive(true);
}

void SocialLoginButton::SetReward(int gold) {
  reward_text->SetActive(gold >= 1);
  if (gold >= 1) reward_text->GenerateLabelObjects(Format(Loc::Get("SocialReward"), gold));
}

void SocialLoginButton::UpdateTitle(const std::string& value) {
  bool isShown = IsBound() && !value.empty();
  nickname->SetActive(isShown);
  if (isShown) nickname->SetText(value);
}

void SocialLoginButton::OnLogin() { SocialWrapperFB::Login(OnLoginComplete); }
void SocialLoginButton::OnLogout() { SocialWrapperFB::Logout(false, OnLogoutComplete); }

void SocialLoginButton::OnLoginComplete(bool success) {
  // Token and id are read when the queued call runs, not when it is queued.
  if (success)
    return Queue("social_login",
                 [] { RequestOf<SocialLoginRequest>()->Send(SocialWrapperFB::token(), SocialWrapperFB::user_id()); });
  if (Player::fb_id.empty()) return;
  PanelOf<UIMainMenu>()->Set();
  PanelOf<UIMainMenu>()->OnCommunication();
}

void SocialLoginButton::OnLogoutComplete() { Queue("social_login", &SocialLogoutRequest::Send); }
