/*
 * Turns the platform's account calls into answers that the game can wait for, with a limit on the
 * waiting. The static calls go through the component that OnCreated stored; its routine asks the
 * platform and looks for the answer frame by frame. Achievement numbers become store ids through a
 * table that is read once. Two further components work by frames as well: one ends a login that
 * takes too long, the other notices that a logout is complete.
 */
#include "app/services/SocialPlatforms.h"

#include "base/Lines.h"
#include "data/Conf.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Object.h"
#include "engine/system/Resources.h"
#include "engine/system/SettingsStore.h"
#include "net/ActionManager.h"

namespace {

constexpr double kLongestSignIn = 10, kLongestLogin = 15;
constexpr const char* kAppleId = "AppleUserId";

Ref<SocialPlatformsController> instance;
Ref<GCLoginTimeoutHandler> handler;

SocialPlatformsController::Descriptions achievementDescriptionsCached;

}  // namespace

const std::vector<std::string>& AchievementList::googleList() {
  static const std::vector<std::string> ids = [] {
    std::vector<std::string> list;
    // The order of the lines decides: achievement 1 is the first line with two columns, and its
    // second column is the id. Moving a line changes the numbers.
    for (auto& line : ReadTableLines(Resources::Text("tables/achievements").value_or(""), ':'))
      if (line.size() == 2 && !line[0].starts_with('#')) list.push_back(line[1]);
    return list;
  }();
  return ids;
}

std::string AchievementList::GetId(int num) {
  return num >= 1 && num <= static_cast<int>(googleList().size()) ? googleList()[num - 1] : "";
}

void SocialPlatformsController::OnCreated() { instance = this; }

void SocialPlatformsController::SilentAuthenticate(Action success_action, Action fail_action) {
  auto ending = [](Action action) {
    // The flag falls only after the action has run, so the action still sees a silent sign-in
    // under way.
    return [action] {
      if (action) action();
      isAuthenticateProcess = false;
    };
  };
  isAuthenticateProcess = true;
  // Without the component, failure is reported at once, so the caller isn't left waiting.
  if (instance) instance->Ask(GameServices::SignInSilently, ending(success_action), ending(fail_action));
  else ending(fail_action)();
}

void SocialPlatformsController::Authenticate(Action success_action, Action fail_action) {
  if (instance) instance->Ask(GameServices::SignIn, std::move(success_action), std::move(fail_action));
}

Routine SocialPlatformsController::Ask(SignIn signIn, Action success_action, Action fail_action) {
  enum class Result { Open, Success, Failure };
  auto result = std::make_shared<Result>(Result::Open);  // an answer that comes too late changes nothing any more
  signIn([result](bool success) { *result = success ? Result::Success : Result::Failure; });
  // No answer in time leaves the result Open, which the next line treats as a failure.
  for (double left = kLongestSignIn; *result == Result::Open && left > 0; left -= Clock::Delta()) co_await NextFrame();
  const Action& action = *result == Result::Success ? success_action : fail_action;
  if (action) action();
}

void SocialPlatformsController::UpdateAchievement(int number, int steps) {
  std::string id = AchievementList::GetId(number);
  if (steps <= 0 || id.empty()) return;
  if (steps == 1) GameServices::Unlock(id);
  else GameServices::AddSteps(id, steps);
}

void SocialPlatformsController::LoadAchievementsDescriptions(std::function<void(const Descriptions&)> callback) {
  if (!achievementDescriptionsCached.empty()) return callback(achievementDescriptionsCached);
  GameServices::LoadAchievementDescriptions([callback = std::move(callback)](const Descriptions& loaded) {
    // An empty answer isn't kept, so the next call asks again; of two requests under way, the
    // first that brings something stays.
    if (achievementDescriptionsCached.empty()) achievementDescriptionsCached = loaded;
    callback(achievementDescriptionsCached);
  });
}

bool SIWAController::Debug() { return Conf::LoadAppDataToDictionary()["siwa_debug"] == "true"; }
std::string SIWAController::UserID() { return SettingsStore::GetString(kAppleId); }
void SIWAController::SetUserID(const std::string& id) { SettingsStore::SetString(kAppleId, id); }
void SIWAController::Login(std::function<void(const AppleSignIn::Result&)> callback) {
  AppleSignIn::Login(std::move(callback));
}

Ref<GCLoginTimeoutHandler> GCLoginTimeoutHandler::Instance() { return handler; }
void GCLoginTimeoutHandler::OnCreated() { handler = this; }

void GCLoginTimeoutHandler::HandleLogin(std::function<void()> onTimeout) {
  is_login_start = true;
  timeout = kLongestLogin;
  OnTimeout = std::move(onTimeout);
}

void GCLoginTimeoutHandler::OnFrame() {
  if (!is_login_start) return;
  timeout -= Clock::Delta();
  if (timeout > 0) return;
  // Cleared before the call, so that one HandleLogin brings at most one timeout.
  is_login_start = false;
  if (OnTimeout) OnTimeout();
}

void SocialLogoutWait::SetLogoutInProcess(bool value) {
  logout_in_progress = value;
  // The flag is static, but it takes a component to get frames, so one is put on the
  // ActionManager's object; GetOrAdd keeps repeated logouts from adding more.
  if (value) ActionManager::Instance()->object().GetOrAdd<SocialLogoutWait>();
}

void SocialLogoutWait::OnFrame() {
  if (!logout_in_progress || Facebook::IsLoggedIn()) return;
  logout_in_progress = false;
  if (OnLogoutComplete) OnLogoutComplete();
}
