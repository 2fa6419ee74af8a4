#include <gtest/gtest.h>

#include <cstdio>

#include "base/Json.h"
#include "practice/Game.h"
#include "practice/Server.h"

namespace {

struct Phone {
  PracticeServer& server;
  std::string token;

  explicit Phone(PracticeServer& server) : server(server) {
    token = JSONObject::Parse(server.Answer("/api/auth/trackInstall")).GetString("token");
  }
  JSONObject Post(const char* path, Fields form) {
    return JSONObject::Parse(server.Answer(path, {{"token", token}}, std::move(form)));
  }
};

}  // namespace

TEST(PracticeSession, ANameIsSavedOnceAndOnlyIfItIsOne) {
  PracticeServer server;
  Phone first(server), second(server);
  JSONObject saved = first.Post("/api/auth/save", {{"name", "Кирион"}, {"avatarId", "2"}});
  EXPECT_FALSE(saved.GetObject("user").ContainsKey("notSaved"));
  EXPECT_EQ(saved.GetString("token"), first.token);
  const std::pair<const char*, int> refused[] = {{"Кирион", 406}, {"Ки", 423}, {"<b>Ivan</b>", 423}, {"", 423}};
  for (auto [name, error] : refused)
    EXPECT_EQ(second.Post("/api/auth/save", {{"name", name}}).GetInt("error"), error) << name;
}

TEST(PracticeSession, AnAccountLeadsBackToItsPlayerFromAnotherPhone) {
  PracticeServer server;
  Phone old(server), fresh(server);
  EXPECT_EQ(fresh.Post("/api/auth/save", {{"googleId", "g-1"}}).GetInt("error"), 417);
  old.Post("/api/auth/save", {{"name", "Морвен"}, {"googleId", "g-1"}});
  for (const char* path : {"/api/auth/login", "/api/auth/save", "/api/auth/saveGoogleId"}) {
    JSONObject found = fresh.Post(path, {{"googleId", "g-1"}});
    EXPECT_EQ(found.GetString("token"), old.token) << path;
    EXPECT_EQ(found.GetObject("user").GetString("name"), "Морвен") << path;
  }
}

TEST(PracticeSession, PlayersOutlastAServerThatKeepsThem) {
  std::string file = testing::TempDir() + "kept-players.json";
  std::remove(file.c_str());
  std::string token, before;
  {
    PracticeServer server;
    server.Game().KeepPlayersIn(file);
    Phone phone(server);
    phone.Post("/api/auth/save", {{"name", "Кирион"}, {"googleId", "g-1"}});
    token = phone.token;
    before = server.Answer("/api/main/user_cards", {{"token", token}});
  }
  PracticeServer server;
  server.Game().now = [] { return 0.0; };
  server.Game().KeepPlayersIn(file);
  PracticePlayer* player = server.Game().PlayerByToken(token);
  ASSERT_NE(player, nullptr);
  EXPECT_EQ(player->user.GetString("name"), "Кирион");
  EXPECT_EQ(server.Game().PlayerByAccount("googleId", "g-1"), player);
  EXPECT_EQ(JSONObject::Parse(server.Answer("/api/main/user_cards", {{"token", token}})).Get("userCards"),
            JSONObject::Parse(before).Get("userCards"));
  EXPECT_NE(server.Game().NewPlayer().id, player->id);
}
