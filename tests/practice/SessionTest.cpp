/*
 * Follows players through installing, saving a name and linking Google or Facebook accounts, all
 * by direct calls to the server. Each Phone is a fresh install with a token of its own. Where an
 * account is already known, the answer carries the token of the account's player, and comparing it
 * with the phones' tokens shows who was let in.
 */
#include <gtest/gtest.h>

#include "base/Json.h"
#include "practice/Game.h"
#include "practice/Server.h"
#include "text/StringTools.h"

using namespace practice;

namespace {

// Keeps a reference, so the server has to outlive it. The token never changes, even when an answer
// brings another one; a test has to compare them itself.
struct Phone {
  Server& server;
  std::string token;

  explicit Phone(Server& server) : server(server) {
    token = JSONObject::Parse(server.Answer("/api/auth/trackInstall")).GetString("token");
  }
  JSONObject Post(const char* path, Fields form) {
    // The token goes with the address fields and the rest as the form, the way a real client sends
    // them.
    return JSONObject::Parse(server.Answer(path, {{"token", token}}, std::move(form)));
  }
};

}  // namespace

TEST(PracticeSession, ANameIsSavedOnceAndOnlyIfItIsOne) {
  Server server;
  Phone first(server), second(server);
  JSONObject saved = first.Post("/api/auth/save", {{"name", "Кирион"}, {"avatarId", "2"}});
  EXPECT_FALSE(saved.GetObject("user").ContainsKey("notSaved"));
  EXPECT_EQ(saved.GetString("token"), first.token);
  // A name that another player has gives 406. One that is too short, holds markup or is empty
  // gives 423.
  const std::pair<const char*, int> refused[] = {{"Кирион", 406}, {"Ки", 423}, {"<b>Ivan</b>", 423}, {"", 423}};
  for (auto [name, error] : refused)
    EXPECT_EQ(second.Post("/api/auth/save", {{"name", name}}).GetInt("error"), error) << name;
}

TEST(PracticeSession, WhoHasNoNameYetIsCalledHeroInTheirLanguage) {
  Server server;
  auto nameIn = [&](const char* language) {
    std::string answer = server.Answer("/api/auth/trackInstall", {}, {{"language", language}});
    return server.World().PlayerByToken(JSONObject::Parse(answer).GetString("token"))->name;
  };
  EXPECT_TRUE(nameIn("EN").starts_with("Hero "));
  EXPECT_TRUE(nameIn("RU").starts_with("Герой "));
}

TEST(PracticeSession, AnAccountLeadsBackToItsPlayerFromAnotherPhone) {
  Server server;
  Phone old(server), fresh(server);
  // Nobody has this account yet, so there is no player to lead back to.
  EXPECT_EQ(fresh.Post("/api/auth/save", {{"googleId", "g-1"}}).GetInt("error"), 417);
  old.Post("/api/auth/save", {{"name", "Морвен"}, {"googleId", "g-1"}});
  // A player who is linked to one Google account cannot be moved to a second.
  EXPECT_EQ(old.Post("/api/auth/saveGoogleId", {{"googleId", "g-2"}}).GetInt("error"), 408);
  for (const char* path : {"/api/auth/login", "/api/auth/save", "/api/auth/saveGoogleId"}) {
    JSONObject found = fresh.Post(path, {{"googleId", "g-1"}});
    EXPECT_EQ(found.GetString("token"), old.token) << path;
    EXPECT_EQ(found.GetObject("user").GetString("name"), "Морвен") << path;
  }
}

TEST(PracticeSession, AFacebookIdIsNoProofWithoutItsAccessToken) {
  Server server;
  Phone owner(server), stranger(server);
  // The id holds the MD5 hash of the access token, so the server can tell whether a token belongs
  // to it.
  std::string id = "desktop-facebook-" + StringTools::CalculateMD5Hash("secret");
  JSONObject linked = owner.Post("/api/auth/attachFB", {{"facebookId", id}, {"accessToken", "secret"}});
  EXPECT_EQ(linked.GetString("token"), owner.token);
  // An empty and a wrong token are tried on each path that takes the id; none may answer with a
  // token, neither the owner's nor the stranger's.
  for (const char* path : {"/api/auth/login", "/api/auth/save", "/api/auth/saveGoogleId", "/api/auth/attachFB"})
    for (const char* token : {"", "guess"})
      EXPECT_EQ(stranger.Post(path, {{"facebookId", id}, {"accessToken", token}}).GetString("token"), "") << path;
}
