#pragma once

#include <string>
#include <vector>

#include "base/Json.h"

/// One card of the game: as the server defines it, or with the values of a level filled in.
struct CardData {
  struct CardStats {
    int attack = 0;
    int power = 0;
    int health = 0;
  };

  /// The words of `filter`.
  struct Type {
    static constexpr const char* MELEE = "melee";
    static constexpr const char* RANGE = "range";
    static constexpr const char* HELP = "help";
  };

  int id = 0;
  std::string name;
  int baseHealth = 0;
  int baseAttack = 0;
  int baseRange = 0;
  int startHealth = 0;
  int startAttack = 0;
  int startPower = 0;
  int attackType = 0;
  int targetsCount = 0;
  std::string descriptionAttack;
  std::string description;
  std::string descriptionBattle;
  int quality = 0;
  int evolution = 0;
  bool canCast = false;
  int castTargetsCount = 0;
  int castMaxTimes = 0;
  int castPower = 0;
  int castSubPower = 0;
  std::string castType;
  std::string filter;
  bool shield = false;
  bool hidePower = false;
  bool isGold = false;  // set by screens from the player's card
  int particles = 0;    // shards that make the card
  int exp = 0;
  int level = 0;
  float level_progress = 0;  // towards the next level, 0 to 1
  bool view = false;         // only shown, never collected
  std::string criticalType;
  std::vector<CardStats> cardsStatsLeveling;  // from level 1 on

  CardData() = default;
  explicit CardData(const JSONObject& json);

  /// A copy for showing and fighting, with the values of that level. Its progress is for the collection to fill in.
  CardData AtLevel(int exp, int level, int evolution, int quality) const;
};

/// A spell of the game.
struct SpellData : CardData {
  struct Tier {
    int spellLevel = 0;
    int mana = 0;
    int value = 0;

    Tier() = default;
    explicit Tier(const JSONObject& json);
  };

  std::vector<Tier> tiers;
  int manaCost = 0;    // of the definition only
  bool gacha = false;  // comes from the spell lottery

  SpellData() = default;
  explicit SpellData(const JSONObject& json);

  SpellData AtLevel(int exp, int level, int evolution, int quality) const;
};

/// The gems that a spell needs to reach a tier.
struct SpellTierRequirement {
  int Tier = 0;
  int GemType = 0;
  int GemCount = 0;

  SpellTierRequirement() = default;
  explicit SpellTierRequirement(const JSONObject& json);
};

/// What it costs to raise a card to a level.
struct LevelUpPrice {
  int silver = 0;
  int oldSilver = 0;  // before a discount
  int gold = 0;
  int oldGold = 0;
  float change_silver = 0;
  int time = 0;  // seconds
  int requiredQuality = 0;

  LevelUpPrice() = default;
  LevelUpPrice(int silver, int gold) : silver(silver), gold(gold) {}
  explicit LevelUpPrice(const JSONObject& json);
};
