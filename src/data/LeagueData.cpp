/*
 * Reads the packaged league table, answers with a league's name and avatar, and turns server
 * answers into League records. InitProps fills both maps together, so they share the same ids.
 * Names are stored as translation keys and translated on each request.
 */
#include "data/LeagueData.h"

#include "base/Lines.h"
#include "base/Numbers.h"
#include "data/Player.h"
#include "text/Loc.h"

std::map<int, std::string> LeagueData::names;
std::map<int, int> LeagueData::avatars;

void LeagueData::InitProps(const std::string& text) {
  // Only a filled map stops a second reading; a text without a usable line can be followed by
  // another.
  if (!names.empty()) return;
  for (const auto& parts : ReadTableLines(text, ':')) {
    if (parts.size() < 3) continue;
    auto id = ParseInt(parts[0]);
    if (!id) continue;
    names[*id] = "Арена_Звание_" + parts[0];
    // From "3:x:12" league 3 gets avatar 12; the middle part is unused. An unreadable avatar
    // becomes 0, the same as for an unknown league.
    avatars[*id] = ParseInt(parts[2]).value_or(0);
  }
}

std::string LeagueData::GetName(int id) {
  auto found = names.find(id);
  return found == names.end() ? "" : Loc::Get(found->second);
}

int LeagueData::GetAvatarId(int id) {
  auto found = avatars.find(id);
  return found == avatars.end() ? 0 : found->second;
}

LeagueData::League LeagueData::GetLeagueFromJSON(const JSONObject& l_obj) {
  return {.id = l_obj.GetInt("leagueId"),
          .stars = l_obj.GetInt("currentStars"),
          .stars_max = l_obj.GetInt("stars"),
          .legend_rating = l_obj.GetInt("legendRating"),
          .goldRegen = l_obj.GetInt("regenGold"),
          .silverRegen = l_obj.GetInt("regenSilver"),
          .maxSeasonLeague = l_obj.GetInt("maxSeasonLeague"),
          .maxSeasonRating = l_obj.GetInt("maxSeasonRating")};
}

// Replaces the player's whole league, not just the fields that came.
LeagueData::League LeagueData::SetPlayerLeagueFromJSON(const JSONObject& l_obj) {
  Player::league = GetLeagueFromJSON(l_obj);
  return Player::league;
}
