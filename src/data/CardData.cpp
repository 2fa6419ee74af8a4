/*
 * Turns the server's JSON into card, spell and price records, and makes from a definition the copy
 * that stands for one level. Amounts such as health, power and prices pass through BoundedAmount,
 * while ids, kinds and counts are taken as read. CardData::AtLevel picks its values from the table
 * that the constructor filled, and SpellData::AtLevel builds on it. Both leave the definition
 * untouched, so one definition serves all levels.
 */
#include "data/CardData.h"

#include "base/SafeMath.h"

namespace {

// The power of a row ends up in castPower when AtLevel applies it, not in startPower.
CardData::CardStats ReadStats(const JSONObject& json) {
  return {.attack = BoundedAmount(json.GetInt("attack")),
          .power = BoundedAmount(json.GetInt("power")),
          .health = BoundedAmount(json.GetInt("health"))};
}

}  // namespace

CardData::CardData(const JSONObject& json)
    : id(json.GetInt("cardId")),
      name(json.GetString("name")),
      baseHealth(BoundedAmount(json.GetInt("baseHealth"))),
      baseAttack(BoundedAmount(json.GetInt("baseAttack"))),
      baseRange(json.GetInt("baseRange")),
      startHealth(BoundedAmount(json.GetInt("startHealth"))),
      startAttack(BoundedAmount(json.GetInt("startAttack"))),
      startPower(BoundedAmount(json.GetInt("startPower"))),
      attackType(json.GetInt("attackType")),
      targetsCount(json.GetInt("targetsCount")),
      descriptionAttack(json.GetString("descriptionAttack")),
      description(json.GetString("description")),
      descriptionBattle(json.GetString("descriptionBattle")),
      quality(json.GetInt("quality")),
      evolution(json.GetInt("evolution")),
      canCast(json.GetBoolean("canCast")),
      castTargetsCount(json.GetInt("castTargetsCount")),
      castMaxTimes(json.GetInt("castMaxTimes")),
      castPower(BoundedAmount(json.GetInt("castPower"))),
      castSubPower(BoundedAmount(json.GetInt("castSubPower"))),
      castType(json.GetString("castType")),
      filter(json.GetString("filter")),
      shield(json.GetBoolean("shield")),
      hidePower(json.GetBoolean("hidePower")),
      particles(json.GetInt("particles")),
      view(json.GetBoolean("view")),
      criticalType(json.GetString("criticalType")) {
  // The rows' level is their place in the array, so the order must be kept: the first row is level
  // 1.
  JSONArray stats = json.GetArray("stats");
  cardsStatsLeveling.reserve(stats.Length());
  for (const JSONValue& row : stats) cardsStatsLeveling.push_back(ReadStats(JSONObject(row)));
}

// Starts from an empty card, so what isn't assigned here keeps its default: the start values,
// isGold, level_progress, view and the table of stats. AtLevel must therefore be called on a
// definition; called on such a copy it finds no rows and gives zero attack, health and cast power.
CardData CardData::AtLevel(int exp, int level, int evolution, int quality) const {
  CardData card;
  // With 10 rows, level 10 reads index 9. Level 0 or 11 reads none and leaves the three values at
  // 0; the definition's own base values don't step in.
  if (level >= 1 && level <= static_cast<int>(cardsStatsLeveling.size())) {
    const CardStats& stats = cardsStatsLeveling[level - 1];
    card.baseAttack = stats.attack;
    card.castPower = stats.power;
    card.baseHealth = stats.health;
  }
  card.id = id;
  card.name = name;
  card.baseRange = baseRange;
  card.attackType = attackType;
  card.targetsCount = targetsCount;
  card.descriptionAttack = descriptionAttack;
  card.description = description;
  card.descriptionBattle = descriptionBattle;
  card.canCast = canCast;
  card.castTargetsCount = castTargetsCount;
  card.castMaxTimes = castMaxTimes;
  card.castSubPower = castSubPower;
  card.castType = castType;
  card.filter = filter;
  card.shield = shield;
  card.hidePower = hidePower;
  card.particles = particles;
  card.criticalType = criticalType;
  card.exp = exp;
  card.level = level;
  // The parameters hide the members of the same names, so the caller's evolution and quality
  // count, not those of the definition.
  card.evolution = evolution;
  card.quality = quality;
  return card;
}

SpellData::SpellData(const JSONObject& json)
    : CardData(json),
      tiers(ReadList<Tier>(json.GetArray("values"))),
      manaCost(BoundedAmount(json.GetInt("mana"))),
      gacha(json.GetBoolean("gacha")) {}

SpellData SpellData::AtLevel(int exp, int level, int evolution, int quality) const {
  SpellData spell;
  // Assigns the CardData part alone. Of the spell's own fields, tiers and gacha follow, while
  // manaCost stays 0 in the copy.
  static_cast<CardData&>(spell) = CardData::AtLevel(exp, level, evolution, quality);
  spell.tiers = tiers;
  spell.gacha = gacha;
  return spell;
}

SpellData::Tier::Tier(const JSONObject& json)
    : spellLevel(json.GetInt("level")),
      mana(BoundedAmount(json.GetInt("mana"))),
      value(BoundedAmount(json.GetInt("value"))) {}

SpellTierRequirement::SpellTierRequirement(const JSONObject& json)
    : Tier(json.GetInt("spellLevel")), GemType(json.GetInt("gemType")), GemCount(json.GetInt("gemCount")) {}

// change_silver isn't read from the answer and stays 0.
LevelUpPrice::LevelUpPrice(const JSONObject& json)
    : silver(BoundedAmount(json.GetInt("silver"))),
      oldSilver(BoundedAmount(json.GetInt("oldSilver"))),
      gold(BoundedAmount(json.GetInt("gold"))),
      oldGold(BoundedAmount(json.GetInt("oldGold"))),
      time(BoundedAmount(json.GetInt("time"))),
      requiredQuality(json.GetInt("quality")) {}
