#pragma once

#include "app/services/SocialPlatforms.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"

/// Links the character to an Apple account.
class UISettingsSIWAButton : public Component {
public:
  Ref<Object> NonAuthLabel, AuthLabel, loginButton, fakeButton;
  FIELDS(UISettingsSIWAButton, NonAuthLabel, AuthLabel, loginButton, fakeButton, OnLogin, OnLoginFAKE)

  static bool isAuthorized();
  /// Shows how it stands.
  void Set();
  void OnLogin();
  /// For test builds: as if the phone had named the account "apple_test_id" of the configuration.
  void OnLoginFAKE();

  void OnEnabled() override { Set(); }

private:
  void LoginCallback(const AppleSignIn::Result& result);
  bool processing = false;  // the phone is asking the player
};
