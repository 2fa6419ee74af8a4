/*
 * Builds spell cards from a card already read or from a definition, and copies them. Both
 * constructors set `spell`, because AsSpell() relies on it before it casts.
 */
#include "fight/engine/Spell.h"

UserPvpSpell::UserPvpSpell(const UserPvpCard& card, std::int32_t mana, std::int32_t targetsRandom,
                           std::int32_t castTargetsRandom)
    : UserPvpCard(card.Snapshot()) {
  spell = true;
  setMana(mana);
  setTargetsRandom(targetsRandom);
  setCastTargetsRandom(castTargetsRandom);
}

UserPvpSpell::UserPvpSpell(const Spell& definition, double attack, std::int32_t power, std::int64_t userId,
                           std::int32_t mana)
    : UserPvpCard(definition, 0, userId) {
  spell = true;
  setAttack(attack);
  // The original attack is kept as a whole number, while the attack itself may have a fraction.
  setAttackOri(ToInt(attack));
  setPower(power);
  setMana(mana);
  setTargetsRandom(definition.getTargetsRandom());
  setCastTargetsRandom(definition.getCastTargetsRandom());
}

UserPvpSpell UserPvpSpell::Snapshot() const {
  UserPvpSpell copy(*this, getMana(), getTargetsRandom(), getCastTargetsRandom());
  // The constructor doesn't take over the cards to summon, so they are copied here.
  for (const UserPvpCard& card : respawnCard) copy.respawnCard.push_back(card.Snapshot());
  return copy;
}
