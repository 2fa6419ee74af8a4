#pragma once

#include <map>
#include <string>

#include "base/Json.h"

/// The arena's leagues: their names and faces, and a player's standing among them.
class LeagueData {
public:
  struct League {
    int id = 0;  // counts down: 0 is the highest
    int stars = 0;
    int stars_max = 0;
    int legend_rating = 0;
    int goldRegen = 0;
    int silverRegen = 0;
    int maxSeasonLeague = 0;
    int maxSeasonRating = 0;
  };

  static std::map<int, std::string> names;  // keys of the league names
  static std::map<int, int> avatars;

  /// Reads the packaged table, once. A line is "id:note:avatar".
  static void InitProps(const std::string& text);
  static std::string GetName(int id);
  static int GetAvatarId(int id);

  static League GetLeagueFromJSON(const JSONObject& l_obj);
  /// Reads the player's own league.
  static League SetPlayerLeagueFromJSON(const JSONObject& l_obj);
};
