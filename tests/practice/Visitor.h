#pragma once

#include <gtest/gtest.h>

#include <string>

#include "practice/Catalog.h"  // its `Card` is the game's: it must come before any `using namespace practice`
#include "practice/Game.h"
#include "practice/Server.h"

/// One of a situation's players, who asks the practice server without a client.
struct Visitor {
  practice::Server& server;
  std::string token;

  explicit Visitor(practice::Server& server, const std::string& role = "hero")
      : server(server), token(server.Token(role)) {}

  /// An unknown path or a failure of the server fails the test.
  JSONObject Ask(const std::string& path, practice::Fields fields = {}) {
    practice::Reply reply = server.Ask({path, {{"token", token}}, std::move(fields)});
    EXPECT_FALSE(reply.unknownPath) << path;
    EXPECT_EQ(reply.failure, "");
    return JSONObject::Parse(reply.text);
  }
  /// 0 when it isn't refused.
  int ErrorOf(const std::string& path, practice::Fields fields = {}) {
    return Ask(path, std::move(fields)).GetInt("error");
  }
  /// The player block as it is now.
  JSONObject User() { return Ask("/api/auth/social").GetObject("user"); }
  practice::Player& Self() { return *server.World().PlayerByToken(token); }
};

/// A clock for `practice::Options` that only shifts move.
inline double StandingClock() { return 1'700'000'000; }
