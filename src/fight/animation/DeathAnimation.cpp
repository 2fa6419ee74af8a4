/*
 * Picks the deaths that get the shattering animation, from the killer's card, its grown damage or
 * a sacrifice.
 */
#include "fight/animation/DeathAnimation.h"

#include <algorithm>
#include <initializer_list>

#include "fight/animation/CardIds.h"
#include "fight/screen/cards/UIFightCard.h"

bool DeathAnimation::IsEpicAnimation() const {
  using namespace CardIds;
  // A spell has no attacker, so it never gets this animation.
  if (!attacker || !target || !attacker->Data()) return false;
  auto isAmong = [](int id, std::initializer_list<int> ids) { return std::ranges::find(ids, id) != ids.end(); };
  const FightCardData& killer = *attacker->Data();
  // The Alchemist is judged by the card id it currently stands for.
  int ways = killer.id == Alchemist ? attacker->GetUniqueId() : killer.id;
  // Any growth counts: 6 against an original 5 qualifies, 5 doesn't.
  return isAmong(ways, {Butcher, Berserker, Ghoul, Executioner, Griffin, Banshee, Viper, Phantom}) ||
         killer.damage > killer.damage_ori ||
         (target == attacker && isAmong(killer.id, {Angel, Saint, Berserker, Banshee, Alchemist})) ||
         (killer.id == Engineer && killer.is_dead);
}
