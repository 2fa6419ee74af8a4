#pragma once

#include <optional>
#include <string>

#include "base/Json.h"

/// A picture for the back of a player's cards.
struct CardBack {
  int backId = 0;
  std::string backName;
  std::string description;
  bool found = false;  // the player has it

  CardBack() = default;
  explicit CardBack(const JSONObject& json);
};

/// The resources of a reward, as clans, towers and tasks grant them.
struct RewardCommon {
  int gold = 0, silver = 0;
  int exp = 0, userExp = 0, clanExp = 0;
  int diamond = 0;
  int energy = 0;
  int pumpkin = 0;  // points of whichever event is on
  int place = 0;    // in a rating
  int prestige = 0;
  bool reward = false;    // there is one to take
  bool rewarded = false;  // it was taken
  bool Exists = true;     // false: the server sent none
  std::optional<CardBack> rewardCardBack;

  RewardCommon() = default;
  explicit RewardCommon(const JSONObject& json);
};
