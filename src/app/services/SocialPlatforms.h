#pragma once

#include <functional>
#include <string>
#include <vector>

#include "base/Hook.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "platform/Accounts.h"

/// The phone's game account: signing in, with or without a question to the player, and achievements.
class SocialPlatformsController : public Component {
public:
  using Action = std::function<void()>;
  static constexpr const char* Name = "Google Play Games";

  /// The login screen's sign-in without a question, once the game has started.
  static inline Hook<void()> silentAuth;

  static void Init() { GameServices::Init(); }
  static bool IsAuthenticated() { return GameServices::IsSignedIn(); }
  /// Exactly one of the two is called, after ten seconds at the latest: the way into the game waits for it.
  static void SilentAuthenticate(Action success_action, Action fail_action);
  static void Authenticate(Action success_action, Action fail_action);
  static void SignOut() { GameServices::SignOut(); }

  /// Achievements count from 1. One step completes one; more are added to what there is.
  static void UpdateAchievement(int number, int steps);
  static void LoadAchievements(std::function<void(const std::vector<GameServices::Achievement>&)> callback) {
    GameServices::LoadAchievements(std::move(callback));
  }

  void OnCreated() override;
  void OnStart() override { silentAuth(); }

private:
  using SignIn = void (*)(GameServices::Done);
  Routine Ask(SignIn signIn, Action success_action, Action fail_action);
};

/// Sign-in with Apple; the id stays on the device.
namespace SIWAController {
std::string UserID();
void SetUserID(const std::string& id);
void Login(std::function<void(const AppleSignIn::Result&)> callback);
}  // namespace SIWAController

/// Ends a sign-in that takes longer than fifteen seconds, unless the player is away meanwhile.
class GCLoginTimeoutHandler : public Component {
public:
  static Ref<GCLoginTimeoutHandler> Instance();

  void HandleLogin(std::function<void()> onTimeout);
  void LoginOK() { is_login_start = false; }

  void OnCreated() override;
  void OnFrame() override;
  void OnPause(bool) override { LoginOK(); }
  void OnFocus(bool focused) override {
    if (!focused) LoginOK();
  }

private:
  bool is_login_start = false;
  double timeout = 0;
  std::function<void()> OnTimeout;
};

/// Waits for the social network to finish a logout.
class SocialLogoutWait : public Component {
public:
  static inline std::function<void()> OnLogoutComplete;
  static void SetLogoutInProcess(bool value);
  void OnFrame() override;

private:
  static inline bool logout_in_progress = false;
};
