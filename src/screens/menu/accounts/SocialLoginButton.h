#pragma once

#include <optional>
#include <string>

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "ui/text/VUILabel.h"

/// Links the character to a Facebook account and shows to which one. The first link brings gold.
class SocialLoginButton : public Component {
public:
  struct PanelData {
    int reward_gold = 0;
  };

  Ref<VUILabel> reward_text;
  Ref<Label> nickname, notAuthorized;
  Ref<Object> loginButton, logoutButton;
  FIELDS(SocialLoginButton, reward_text, nickname, notAuthorized, loginButton, logoutButton, OnLogin, OnLogout)

  int GoldReward = 0;

  /// Brings the button in line with what the server and this device know; without data the server is asked.
  void Set(std::optional<PanelData> data = {});
  void OnLogin();
  void OnLogout();

private:
  static void OnLoginComplete(bool success);
  static void OnLogoutComplete();
  void SetReward(int gold);
  void UpdateTitle(const std::string& value);
};
