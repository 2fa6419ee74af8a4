#pragma once

#include <optional>
#include <string>
#include <vector>

#include "screens/menu/accounts/SocialFriends.h"
#include "screens/menu/accounts/SocialLoginButton.h"
#include "shell/PanelPool.h"

/// The player's friends from the social network who play too; before the account is linked, the offer to link it.
class UISocialPlatform : public Component, public UIPopUpWindow {
public:
  using FriendData = SocialFriendData;
  struct PanelData {
    int reward_gold = 0;
    std::optional<std::vector<FriendData>> friends;
  };

  Ref<Label> title;
  Ref<SocialLoginButton> button_login_fb;
  Ref<SocialFriendsList> social_friend_list;
  FIELDS(UISocialPlatform, title, button_login_fb, social_friend_list, OnClose, OnLogin, OnLogout, OnFriendsInvite,
         OnInfo)

  void OnEnabled() override;

  /// Without data it shows what it knows and asks for the rest.
  void Set(std::optional<PanelData> data = {});
  int Gold_reward() const { return gold_reward; }

  void OnLogin() { button_login_fb->OnLogin(); }
  void OnLogout() { button_login_fb->OnLogout(); }
  void OnFriendsInvite();
  void OnInfo();
  void OnClose();

private:
  void ShowFriends(const std::optional<std::vector<FriendData>>& given);
  void UpdateTitle(const std::string& value);

  int gold_reward = 0;
};
