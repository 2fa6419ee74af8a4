#pragma once

#include <array>
#include <string>

#include "base/Json.h"

/// What a player gets for all story quests of a chapter: a picture and lasting bonuses.
struct TrophyData {
  int chapter = 0;
  std::string name, chapter_name, chapter_hint;
  int card_id = 0;      // whose avatar is its picture
  int limitSilver = 0;  // added to the arena's limit
  int keysChance = 0;   // per cent, for each hour of a raid
  int missionGold = 0, missionSilver = 0;
  int countSpells = 0;

  TrophyData() = default;
  explicit TrophyData(const JSONObject& json);

  /// A line for each: the arena's silver, the keys of raids, the missions, the spells.
  std::array<std::string, 4> BonusTexts() const;
};
