#pragma once

#include <optional>
#include <vector>

#include "data/Gems.h"
#include "data/RewardCommon.h"

/// What one stage of a championship pays; also the reward that the player is due.
struct ChampionshipPrize {
  struct DropCard {
    int cardId = 0, exp = 0, nexExp = 0, level = 0, newLevel = 0;
    bool isGold = false;
    explicit DropCard(const JSONObject& json);
  };

  JSONObject json;    // for the reward screen
  int type = 0;       // of the day
  int count = 0;      // stages before the final
  bool part = false;  // for taking part
  int gold = 0, silver = 0, exp = 0, premiumDays = 0;
  int cardLevel = 0, cardCount = 0;  // a card rises; among how many it is picked, 0 for all
  std::vector<DropCard> dropCards;
  std::vector<GemData> gems;  // to pick from
  std::optional<CardBack> rewardCardBack;

  ChampionshipPrize() = default;
  explicit ChampionshipPrize(const JSONObject& json);
  /// From the "reward" that the server has just granted.
  static ChampionshipPrize Claimed(const JSONObject& reward);

  // All 0 without gems.
  int GemMin() const;
  int GemMax() const;
  int GetChooseGemType() const;
  /// 1 a card by chance, 2 one of three, 3 any; else 0.
  int cardLevelType() const;
};
