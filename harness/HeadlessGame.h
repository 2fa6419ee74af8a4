#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "base/Json.h"
#include "harness/Driver.h"
#include "shell/GameState.h"

namespace practice {
class Game;
struct Player;
}  // namespace practice

/// Somebody else in the same world, who talks to the server without a screen.
struct OtherPlayer {
  TestServer& server;
  std::int64_t id = 0;
  std::string token;

  /// The server's answer; a refusal has an "error".
  JSONObject Ask(const std::string& path, practice::Fields form = {}) const;
};

/// The whole game, wired and started as it is shipped, on a fresh device and against a seeded practice server in the
/// same process. Tests, pictures and benchmarks play it. The game's state is global, so a process holds one.
class HeadlessGame : public Driver {
public:
  struct Options {
    std::string language = "ru";
    unsigned seed = 1;
    bool testServer = false;  // the server has its testers' operations
    bool start = true;        // false: device and server can be arranged before `Start`
  };

  /// A situation of the practice server: "new", "beginner", "veteran" ...
  explicit HeadlessGame(const std::string& situation = "veteran") : HeadlessGame(situation, Options()) {}
  HeadlessGame(const std::string& situation, Options options);

  /// From the icon to the first screen behind the login. `Launch` only taps the icon.
  HeadlessGame& Start();
  HeadlessGame& Launch();

  /// An earlier run of the game, before `Start`: in a process of its own it starts, does this, and is killed on the
  /// spot. What lasts is what the device had stored and what the server was asked; variables that `play` sets, and
  /// changes by hand to the server, do not.
  HeadlessGame& PlayAndKill(const std::function<void()>& play, bool start = true);
  /// What a killed run writes here, the test finds afterwards.
  JSONObject notes;
  /// Before a start: takes the device of another player, or an empty one that knows only the token.
  HeadlessGame& UseDeviceOf(const std::string& token);

  /// Until nothing is asked, nothing slides or fades, and a player has seen it; or for so many seconds at most.
  HeadlessGame& Settle(double longest = 10);
  /// Taps, and then settles.
  HeadlessGame& Go(Path path);
  bool RunUntilState(GameState state, double seconds = 30, Where where = Where::current());
  /// Straight to a screen, without the taps and requests that lead there.
  HeadlessGame& GoTo(GameState state);

  /// The phone sleeps, and time passes for it and for the server.
  HeadlessGame& Sleep(double seconds);
  HeadlessGame& PassDays(double days) { return Sleep(days * 24 * 3600); }

  /// The server's side (practice/Game.h): its world, and the player of this device.
  practice::Game& Practice();
  practice::Player& Me();
  /// The game hears of its player, as by an answer of this moment.
  void TellOfMe();
  /// A player that the situation names, or a new one like the hero of a situation.
  OtherPlayer Other(const std::string& role);
  OtherPlayer NewPlayer(const std::string& situation = "veteran");

  /// It is a problem when the header's gold, silver and keys don't come to rest at what the server has.
  void CheckHeader(double seconds = 5, Where where = Where::current());
  /// Nothing when it shows what the server has at this moment.
  std::string HeaderDifference();

protected:
  /// Called in the process of a killed run just before its end.
  std::function<void()> beforeKill;

private:
  Options options;
  std::string devices;  // the folder that holds them
  int runs = 0;
  bool isLaunched = false;
};
