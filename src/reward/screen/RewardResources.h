#pragma once

#include <initializer_list>
#include <optional>
#include <vector>

#include "data/CardParticleData.h"
#include "data/Gems.h"
#include "data/ItemData.h"
#include "reward/screen/Tokens.h"

struct RewardPremium {
  static constexpr int kHeroism = 2;  // the kind whose hours are summed

  int premiumId = 0;
  int premiumTime = 0;  // hours
};

/// A bundle of resources to show in a row and fly to the header.
struct RewardResources {
  static constexpr int kInARow = 6;

  int gold = 0, silver = 0, exp = 0, energy = 0, diamond = 0;
  int pumpkin = 0, snowflake = 0, hearts = 0;
  std::optional<ITokens> eventTokens;
  int ornament = 0, keys = 0;
  std::optional<RewardPremium> premium;
  std::vector<ItemData::ShortData> items;
  std::vector<CardParticleData> particles;
  std::vector<GemData> gems;
  bool limit_gold = false, limit_silver = false;  // the arena's bag of it has run out

  bool HasResources() const;
  bool HasGold() const { return gold > 0; }
  bool HasEventResources() const;
  /// How many tokens it takes to show it.
  int Count() const;
  static int CountIntResources(std::initializer_list<int> amounts);

  /// Adds everything but energy and the lesser premium.
  void Combine(const RewardResources& other);
  /// Rows of at most so many entries, 1 to 6. Only a bundle that fits into one row keeps its limits.
  std::vector<RewardResources> Split(int resourcesCount) const;
};
