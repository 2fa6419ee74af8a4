/*
 * Plays the game account, the Apple sign-in and the social network on a desktop. Calls that stand
 * for a service write a line with StandIn::Record, and those with a callback get their success or
 * failure through StandIn::Answer, under the service's name and with a proposed outcome. The
 * callbacks set the flags below, and the getters for ids and names read them, so these give empty
 * text while nobody is signed in. Achievement progress is held in memory only and joined with a
 * packaged table when a list is asked for.
 */
#include "platform/Accounts.h"

#include <algorithm>

#include "base/Format.h"
#include "base/Lines.h"
#include "base/Numbers.h"
#include "engine/system/Resources.h"
#include "platform/StandIn.h"
#include "text/StringTools.h"
#include "text/VUI_Localization.h"

// Nobody is signed in on a desktop unless a setting says so: the way into the game then doesn't wait for an account.

namespace {

using StandIn::Outcome;

// Written by the sign-in, login and init callbacks and cleared by signing out. They aren't stored,
// so each run of the game begins signed out.
bool isInGameServices = false, isInFacebook = false, isFacebookReady = false;

std::map<std::string, double> percentOf;  // achievement id

/// In place of the store's catalogue.
std::vector<GameServices::AchievementDescription> Catalogue() {
  std::vector<GameServices::AchievementDescription> list;
  // A row is id, points, three Russian texts, then three in the other language, each three being
  // title, achieved and unachieved. So title is column 2 or 5, and title + 2 reaches at most
  // column 7, which is why only rows of exactly eight fields are taken.
  std::size_t title = VUI_Localization::GetCurrentCulture() == "ru-RU" ? 2 : 5;
  for (auto& line : ReadTableLines(Resources::Text("tables/store_achievements").value_or(""), ':'))
    if (line.size() == 8 && !line[0].starts_with('#'))
      list.push_back({line[0], line[title], line[title + 1], line[title + 2], ParseInt(line[1]).value_or(0)});
  return list;
}

std::vector<GameServices::Achievement> Achievements() {
  std::vector<GameServices::Achievement> list;
  // Looking up an id without progress adds it to the map with 0, so each entry of the catalogue is
  // listed, untouched ones as 0 percent and not completed.
  for (const auto& entry : Catalogue()) list.push_back({entry.id, percentOf[entry.id], percentOf[entry.id] >= 100});
  return list;
}

}  // namespace

void GameServices::Init() {
  StandIn::Record("game services init");
  StandIn::AccountAt("player");  // made at the first start, while it's known who has played here
}

bool GameServices::IsSignedIn() { return isInGameServices; }

void GameServices::SignInSilently(Done done) { SignIn(std::move(done)); }

void GameServices::SignIn(Done done) {
  StandIn::Record("game services sign in");
  // The flag changes before done runs, so a callback that asks IsSignedIn or UserId gets the new
  // state. An attempt that fails also clears a flag that an earlier one had set. The callback may
  // be empty here.
  StandIn::Answer("game_services", Outcome::Failure, [done = std::move(done)](bool success) {
    isInGameServices = success;
    if (done) done(success);
  });
}

void GameServices::SignOut() {
  StandIn::Record("game services sign out");
  isInGameServices = false;
}

std::string GameServices::UserId() { return isInGameServices ? StandIn::AccountAt("player") : ""; }
std::string GameServices::UserName() { return isInGameServices ? "Desktop" : ""; }

void GameServices::AddSteps(const std::string& achievement, int steps) {
  StandIn::Record("achievement " + achievement + " +" + std::to_string(steps));
  // Steps count as percent and stop at 100: 95 and 10 more give 100, not 105. Reaching 100 this
  // way completes the achievement just as Unlock does.
  percentOf[achievement] = std::min(percentOf[achievement] + steps, 100.0);  // each has a hundred steps
}

void GameServices::Unlock(const std::string& achievement) {
  StandIn::Record("achievement " + achievement);
  percentOf[achievement] = 100;
}

void GameServices::LoadAchievements(std::function<void(const std::vector<Achievement>&)> loaded) {
  StandIn::Answer("game_services", Outcome::Success, [loaded = std::move(loaded)](bool success) {
    loaded(success ? Achievements() : std::vector<Achievement>());
  });
}

void GameServices::LoadAchievementDescriptions(std::function<void(const std::vector<AchievementDescription>&)> loaded) {
  StandIn::Record("achievement descriptions");
  StandIn::Answer("game_services", Outcome::Success, [loaded = std::move(loaded)](bool success) {
    loaded(success ? Catalogue() : std::vector<AchievementDescription>());
  });
}

void AppleSignIn::Login(std::function<void(const Result&)> done) {
  StandIn::Record("apple sign in");
  StandIn::Answer("apple", Outcome::Failure, [done = std::move(done)](bool success) {
    done(success ? Result{.userId = StandIn::AccountAt("apple")} : Result{.error = "not available"});
  });
}

void Facebook::Init(std::function<void()> done) {
  StandIn::Record("facebook init");
  StandIn::Answer("facebook", Outcome::Success, [done = std::move(done)](bool success) {
    isFacebookReady = success;
    if (done) done();
  });
}

bool Facebook::IsInitialized() { return isFacebookReady; }

void Facebook::Login(const std::vector<std::string>& permissions, std::function<void(const LoginResult&)> done) {
  std::string line = "facebook login";
  for (const std::string& permission : permissions) line += " " + permission;
  StandIn::Record(line);
  StandIn::Answer("facebook", Outcome::Success, [done = std::move(done)](bool success) {
    isInFacebook = success;
    // A failure is told as a cancelled login with an empty error text, so callers have to look at
    // cancelled.
    done(success ? LoginResult{} : LoginResult{.cancelled = true});
  });
}

void Facebook::Logout() {
  StandIn::Record("facebook logout");
  isInFacebook = false;
}

bool Facebook::IsLoggedIn() { return isInFacebook; }
/// All friends know it, so it's the access token that proves whose it is: the id is made from that.
std::string Facebook::UserId() {
  return isInFacebook ? "desktop-facebook-" + StringTools::CalculateMD5Hash(AccessToken()) : "";
}
// UserId hashes this value, so the same access token gives the same id, and both are empty after
// Logout.
std::string Facebook::AccessToken() { return isInFacebook ? StandIn::AccountAt("access") : ""; }

void Facebook::Query(const std::string& path, std::function<void(const JSONObject&)> done) {
  StandIn::Record("facebook query " + path);
  StandIn::Answer("facebook", Outcome::Success, [path, done = std::move(done)](bool success) {
    // Callers tell a failure by JSONObject::None(), not by an empty object.
    if (!success) return done(JSONObject::None());
    JSONArray friends;
    for (const char* name : {"Anna Berg", "Boris Lund", "Clara Holm", "Dan Weller", "Eva Stone"})
      friends.Add(JSONObject().Add("id", "friend-" + std::to_string(friends.Length() + 1)).Add("name", name));
    // The end of the path picks the answer: "/me/friends" gives the five friends under "data",
    // with ids from friend-1 to friend-5, and "/me" gives the player. The player's id is empty
    // unless a login came first.
    if (path.ends_with("/friends")) done(JSONObject().Add("data", friends));
    else done(JSONObject().Add("id", UserId()).Add("name", "Desktop"));
  });
}

void Facebook::InviteFriends(const std::string& link, const std::string&, std::function<void(bool)> done) {
  StandIn::Record("facebook invite " + link);
  StandIn::Answer("facebook", Outcome::Success, std::move(done));
}

void Facebook::ReportActive() { StandIn::Record("facebook active"); }

void Facebook::ReportEvent(const std::string& name, const std::map<std::string, std::string>&) {
  StandIn::Record("facebook event " + name);
}

void Facebook::ReportPurchase(double amount, const std::string& currency) {
  StandIn::Record(Format("facebook purchase {0} {1}", amount, currency));
}
