#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "base/Json.h"

/// The phone's game account, with which a player finds the character again, and its achievements.
namespace GameServices {

using Done = std::function<void(bool success)>;

void Init();
bool IsSignedIn();
/// Without a question to the player.
void SignInSilently(Done done);
void SignIn(Done done);
void SignOut();
std::string UserId();
std::string UserName();

/// How far the player is with an achievement.
struct Achievement {
  std::string id;
  double percentCompleted = 0;
  bool completed = false;
};
/// What the store says about an achievement, in the device's language.
struct AchievementDescription {
  std::string id, title, achievedDescription, unachievedDescription;
  int points = 0;
};
/// Progress of an achievement: steps, or all of it at once.
void AddSteps(const std::string& achievement, int steps);
void Unlock(const std::string& achievement);
/// Both give an empty list when the service fails.
void LoadAchievements(std::function<void(const std::vector<Achievement>&)> loaded);
void LoadAchievementDescriptions(std::function<void(const std::vector<AchievementDescription>&)> loaded);

}  // namespace GameServices

/// The sign-in with an Apple account.
namespace AppleSignIn {

struct Result {
  std::string userId;  // empty when it failed
  std::string error;
};
void Login(std::function<void(const Result&)> done);

}  // namespace AppleSignIn

/// The social network, whose friends a player can meet in the game.
namespace Facebook {

struct LoginResult {
  bool cancelled = false;
  std::string error;
};

void Init(std::function<void()> done);
bool IsInitialized();
/// The player is asked to let the game read these.
void Login(const std::vector<std::string>& permissions, std::function<void(const LoginResult&)> done);
void Logout();
bool IsLoggedIn();
std::string UserId();
/// Only for the question that links the account; never logged.
std::string AccessToken();
/// A question to the network ("/me"); none when it failed.
void Query(const std::string& path, std::function<void(const JSONObject&)> done);
void InviteFriends(const std::string& link, const std::string& picture, std::function<void(bool success)> done);

void ReportActive();
void ReportEvent(const std::string& name, const std::map<std::string, std::string>& values = {});
void ReportPurchase(double amount, const std::string& currency);

}  // namespace Facebook
