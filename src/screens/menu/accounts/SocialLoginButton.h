#pragma once

#include <optional>
#include <string>

#include "base/Event.h"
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
  Ref<Label> linked;  // the character has an account, but this device isn't logged in to it
  Ref<Object> loginButton, logoutButton;
  FIELDS(SocialLoginButton, reward_text, nickname, notAuthorized, linked, loginButton, logoutButton, OnLogin, OnLogout)

  int GoldReward = 0;
  static inline Event<std::optional<PanelData>> WasSet;

  /// This device is logged in to the account that the server knows.
  static bool IsBound();
  /// Logged in to an account that the server doesn't know, or to another one.
  static bool IsStray();

  /// Brings the button in line with what the server and this device know; without data the server is asked.
  void Set(std::optional<PanelData> data = {});
  /// Shows the way to log in, and what it brings.
  void Offer(int gold);
  void OnLogin();
  void OnLogout();

private:
  static void OnLoginComplete(bool success);
  static void OnLogoutComplete();
  void SetReward(int gold);
  void UpdateTitle(const std::string& value);
};
