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

  using Descriptions = std::vector<GameServices::AchievementDescription>;
  /// The platform is asked until it has given some; from then on the answer comes at once.
  static void LoadAchievementsDescriptions(std::function<void(const Descriptions&)> callback);
  /// The game has a screen of its own for achievements, so the platform's is never opened.
  static void ShowAchievementsUI() {}

  static inline bool isAuthenticateProcess = false;  // a silent sign-in is under way

  void OnCreated() override;
  void OnStart() override { silentAuth(); }

private:
  using SignIn = void (*)(GameServices::Done);
  Routine Ask(SignIn signIn, Action success_action, Action fail_action);
};

/// The store's ids of the achievements.
namespace AchievementList {
const std::vector<std::string>& googleList();
/// Achievements count from 1. Empty for a number that isn't listed.
std::string GetId(int num);
}  // namespace AchievementList

/// Sign-in with Apple; the id stays on the device.
namespace SIWAController {
/// The setting "siwa_debug": the sign-in writes what it does to a log on the screen.
bool Debug();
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
