#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "base/Json.h"

enum class ItemType : int;

/// A line of the arena's or a tournament's rating.
struct TournamentRatingPlayer {
  int place = 0;
  std::int64_t user_id = 0;
  std::string name;
  int rating = 0, honor = 0;
  std::optional<int> league;
  int avatar_id = 0;
  int gold = 0, silver = 0;

  TournamentRatingPlayer() = default;
  explicit TournamentRatingPlayer(const JSONObject& json)
      : place(json.GetInt("place")),
        user_id(json.GetLong("userId")),
        name(json.GetString("name")),
        rating(json.GetInt("rating")),
        honor(json.GetInt("honor")),
        avatar_id(json.GetInt("avatarId")),
        gold(json.GetInt("gold")),
        silver(json.GetInt("silver")) {
    if (json.ContainsKey("league")) league = json.GetInt("league");
  }

  /// Reports what the player's own place in this rating brings, if there is one.
  static void ReportOwnPrize(const std::vector<TournamentRatingPlayer>& rating, ItemType type, const std::string& item);
};
