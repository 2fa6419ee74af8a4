#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <random>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "base/Json.h"
#include "practice/Cards.h"
#include "practice/Question.h"

struct PracticeCard {
  int cardId = 0;
  int exp = 0;
  int level = 1;
  int evolution = 0;
  int quality = 0;
  int particles = 0;
  bool isNew = false;

  /// As the files of players write it.
  static PracticeCard Read(const JSONObject& card) {
    return {.cardId = card.GetInt("cardId"),
            .exp = card.GetInt("exp"),
            .level = card.GetInt("level"),
            .evolution = card.GetInt("evolution"),
            .quality = card.GetInt("quality"),
            .particles = card.GetInt("particles"),
            .isNew = card.GetBoolean("isNew")};
  }
};

struct PracticeSquad {
  int id = 0;
  std::string name;
  std::vector<int> cards;  // card ids, the first stands on position 1
};

/// Leagues count down: 25 is where everyone starts, 0 is the legend, which has a rating instead of stars.
struct PracticeLeague {
  int id = 25;
  int stars = 0;
  int rating = 0;
};

class PracticeFight;

/// One player as the server keeps them.
struct PracticePlayer {
  std::int64_t id = 0;
  std::string token;
  JSONObject user;  // the player block, as every answer carries it
  JSONObject news;  // goes out with the next player block, once: "levelUp", "taskReward"
  std::vector<PracticeCard> cards;
  std::vector<PracticeSquad> squads;
  int squad = 1;
  std::vector<int> spells;
  PracticeLeague league;
  std::shared_ptr<PracticeFight> fight;         // until the player leaves it
  double searchingSince = 0;                    // 0: not searching
  double searchingSeen = 0;                     // when the client last asked for an opponent
  int searchingFor = 0;                         // kind of fight
  std::map<int, int> stars;                     // boss id → stars won
  std::map<std::string, std::string> accounts;  // "googleId", "appleId", "facebookId" ... → id of that account
  bool socialRewardTaken = false;
  int menuVisits = 0;

  int Number(std::string_view key) const { return user.GetInt(key); }
  PracticePlayer& Set(std::string_view key, JSONValue value) {
    user.Add(key, std::move(value));
    return *this;
  }
  /// Adds to gold, silver, keys ...; never below 0.
  void Give(std::string_view key, int amount);
  /// False, and nothing changes, when the player has less.
  bool Pay(std::string_view key, int amount);

  /// A client that searches asks again every few seconds; one that is gone doesn't.
  bool IsSearching(double now) const { return searchingSince > 0 && now - searchingSeen < 12; }
  /// A client that was closed while it searched is told to go on; one that is searching must not be told.
  bool ForgotSearch(double now) const {
    return searchingSince > 0 && now - searchingSeen > 5 && now - searchingSeen < 120;
  }

  PracticeCard* Card(int cardId);
  /// The squad of that number; an empty one is made when there is none.
  PracticeSquad& Squad(int id);
};

/// The state of the game behind the answers. One question at a time.
class PracticeGame {
public:
  explicit PracticeGame(const std::string& dataFolder);

  std::string Answer(const Question& question);
  /// An answer that only carries an error code, and what every answer carries.
  std::string Refusal(const Question& question, int error, int timeEnd = 0);

  PracticePlayer& NewPlayer();
  /// The file of the data folder that new players begin with: "player", or "veteran" for one who has seen much.
  std::string newPlayers = "player";
  PracticePlayer* PlayerByToken(std::string_view token);
  PracticePlayer* PlayerById(std::int64_t id);
  PracticePlayer* PlayerByAccount(const std::string& kind, const std::string& account);
  /// The error code of a name that the player may not take; 0 when it is free and allowed.
  int CheckName(const std::string& name, const PracticePlayer& player);
  /// The player gets a new token; the old one is unknown from then on.
  const std::string& NewToken(PracticePlayer& player);
  std::deque<PracticePlayer>& Players() { return players; }

  /// From now on the players outlast this server: those in the file are back, and `Keep` writes them there.
  void KeepPlayersIn(const std::string& file);
  void Keep();

  /// Raises the level when the experience suffices; the next answer tells of it.
  void GiveExperience(PracticePlayer& player, int amount);

  /// A file of the data folder without its ending: Data("cards").
  const JSONValue& Data(const std::string& name);
  /// The same in one language: every {"ru": ..., "en": ...} becomes the text of that language.
  const JSONValue& Data(const std::string& name, std::string_view language);

  PracticeCards cards{*this};

  /// What the server draws: tokens, opponents, seeds. A test may seed it.
  std::mt19937_64 chance{std::random_device{}()};
  /// Unix time in seconds. A test may set its own.
  std::function<double()> now;
  std::int64_t Time() const { return static_cast<std::int64_t>(now()); }

private:
  JSONObject Envelope(PracticePlayer* player);

  std::string dataFolder;
  std::string keptIn, kept;  // the file for the players, and what is in it
  std::unordered_map<std::string, JSONValue> data;
  std::deque<PracticePlayer> players;                     // stay where they are: fights point to them
  std::deque<std::pair<std::string, std::string>> given;  // "reqId" → its answer, the oldest first
};
