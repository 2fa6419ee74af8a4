#pragma once

#include <string_view>
#include <vector>

#include "fight/engine/Card.h"

/// A spell as its definition describes it. Of its own numbers the rules read only the random targets.
class Spell : public Card {
public:
  explicit Spell(const Card& card) : Card(card) {}

  VALUE(std::int32_t, LevelMin, levelMin, 0)
  VALUE(std::int32_t, Mp, mp, 0)
  VALUE(std::int32_t, Price, price, 0)
  VALUE(double, BonusMana, bonusMana, 0)
  VALUE(std::int32_t, TargetsRandom, targetsRandom, 0)
  VALUE(std::int32_t, CastTargetsRandom, castTargetsRandom, 0)
  VALUE(double, Chance, chance, 0)
};

/// A side's spell card: it stands beside the board and costs mana.
class UserPvpSpell : public UserPvpCard {
public:
  UserPvpSpell() { spell = true; }
  UserPvpSpell(const Spell& definition, double attack, std::int32_t power, std::int64_t userId, std::int32_t mana);
  /// A spell made from the card that was read for it.
  UserPvpSpell(const UserPvpCard& card, std::int32_t mana, std::int32_t targetsRandom, std::int32_t castTargetsRandom);

  /// A fresh copy that has not been revealed yet.
  UserPvpSpell Snapshot() const;

  /// The cards that the spell can bring onto the board, in order.
  const std::vector<UserPvpCard>& getRespawnCard() const { return respawnCard; }
  std::vector<UserPvpCard>& getRespawnCard() { return respawnCard; }
  void setRespawnCard(std::vector<UserPvpCard> cards) { respawnCard = std::move(cards); }

  VALUE(std::int32_t, Mana, mana, 0)
  VALUE(std::int32_t, TargetsRandom, targetsRandom, 0)
  VALUE(std::int32_t, CastTargetsRandom, castTargetsRandom, 0)
  FLAG(Scroll, scroll, false)  // the opponent has seen it

private:
  std::vector<UserPvpCard> respawnCard;
};

inline UserPvpSpell* UserPvpCard::AsSpell() { return spell ? static_cast<UserPvpSpell*>(this) : nullptr; }
inline const UserPvpSpell* UserPvpCard::AsSpell() const {
  return spell ? static_cast<const UserPvpSpell*>(this) : nullptr;
}

/// What a spell does, in the player's language.
class SpellInfo {
public:
  static std::string GetSpellDescription(const UserPvpSpell* spell, bool withManaCost);
  static std::string GetUpgradableSpellDescription(const UserPvpSpell& spell, bool withManaCost);

  /// For a spell definition (`id`, `tiers` with `spellLevel` and `value`) at one tier of the spell book.
  template <class Definition>
  static std::string GetSpellDescriptionByTier(const Definition* data, std::int32_t tier) {
    if (!data) return TierDescription(0, 0, 0);
    for (const auto& entry : data->tiers)
      if (entry.spellLevel == tier) return TierDescription(data->id, entry.value, data->targetsCount);
    return TierDescription(data->id, 0, data->targetsCount);
  }

private:
  static std::string TierDescription(std::int32_t spellId, std::int32_t value, std::int32_t targets);
};
