#include "fight/engine/Spell.h"

UserPvpSpell::UserPvpSpell(const UserPvpCard& card, std::int32_t mana, std::int32_t targetsRandom,
                           std::int32_t castTargetsRandom)
    : UserPvpCard(card.Snapshot()) {
  spell = true;
  setMana(mana);
  setTargetsRandom(targetsRandom);
  setCastTargetsRandom(castTargetsRandom);
}

UserPvpSpell UserPvpSpell::Snapshot() const {
  UserPvpSpell copy(*this, getMana(), getTargetsRandom(), getCastTargetsRandom());
  for (const UserPvpCard& card : respawnCard) copy.respawnCard.push_back(card.Snapshot());
  return copy;
}
