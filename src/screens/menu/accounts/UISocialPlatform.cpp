/*
 * Decides which of two faces the panel shows: the friends of a linked account, or the offer to
 * link one for gold. Set makes that choice, and runs again after a logout or a message from the
 * login button. Without given friends the cached ones are shown, while a new list is fetched and
 * sent to the server through the queue.
 */
#include "screens/menu/accounts/UISocialPlatform.h"

#include "data/Player.h"
#include "net/Queue.h"
#include "screens/menu/accounts/AccountRequests.h"
#include "screens/menu/accounts/SocialWrapperFB.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/dialogs/HelpData.h"

namespace {
void OnFriendListComplete(const SocialWrapperFB::Friends& list) {
  Queue("social_friends", [list] { RequestOf<SocialFriendListRequest>()->Send(list); });
}
}  // namespace

void UISocialPlatform::OnEnabled() {
  // The server's answers go to the button of the settings; only those that change something count here.
  HearWhileShown(SocialLoginButton::WasSet, [this](std::optional<SocialLoginButton::PanelData> data) {
    // A visible friend list means the link is already shown, so a repeated message doesn't rebuild
    // it.
    if (SocialLoginButton::IsBound() && !social_friend_list->object().IsActive()) Set();
    else if (Player::fb_id.empty() && data) Set(PanelData{data->reward_gold});
  });
  Set();
}

void UISocialPlatform::Set(std::optional<PanelData> data) {
  // A stray login has to end first; the same data then goes to a new call, if the panel still
  // exists.
  if (SocialLoginButton::IsStray())
    return SocialWrapperFB::Logout(true, [self = Ref(this), data] {
      if (self) self->Set(data);
    });
  // Puts up the plain caption until UpdateName brings the name.
  UpdateTitle("");
  if (SocialLoginButton::IsBound()) {
    SocialWrapperFB::UpdateName([self = Ref(this)](const std::string& name) {
      if (self) self->UpdateTitle(name);
    });
    ShowFriends(data ? data->friends : std::nullopt);
  } else if (!Player::fb_id.empty()) {
    // The player has an id but isn't bound, so the login starts without a tap.
    OnLogin();
  } else if (data) {
    gold_reward = data->reward_gold;
    button_login_fb->object().SetActive(true);
    button_login_fb->Offer(gold_reward);
    social_friend_list->object().SetActive(false);
  } else {
    Queue("social_main_request", [] { RequestOf<SocialMainRequest>()->Send(); });
  }
}

void UISocialPlatform::ShowFriends(const std::optional<std::vector<FriendData>>& given) {
  if (given) SocialFriendCache::UpdateCache(*given);
  social_friend_list->object().SetActive(true);
  social_friend_list->Set(given ? *given : SocialFriendCache::GetData());
  button_login_fb->object().SetActive(false);
  // Only a call without friends asks for them, so showing a given list can't start another round.
  if (!given) SocialWrapperFB::GetFriendlist(OnFriendListComplete);
}

void UISocialPlatform::UpdateTitle(const std::string& value) {
  title->SetText(SocialLoginButton::IsBound() && !value.empty() ? value : Loc::Get("Привязать аккаунт"));
}

void UISocialPlatform::OnFriendsInvite() {
  SocialWrapperFB::InviteFriendsDialog([] {});
}

void UISocialPlatform::OnInfo() { Taps::Help("information_social", "СПРАВКА СОЦИАЛКИ", HelpData::socialInfoServer); }

void UISocialPlatform::OnClose() {
  PlayClose();
  StateMachine::SetState(GameState::MainMenu);
}
