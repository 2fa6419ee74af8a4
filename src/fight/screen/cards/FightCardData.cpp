/*
 * Flattens a card of the rules into the record that the table shows, and clears the screen's marks
 * for selection, targeting and glow. A spell is copied as a card first, then its cost and random
 * targets are added.
 */
#include "fight/screen/cards/FightCardData.h"

#include "base/SafeMath.h"
#include "fight/screen/table/FightFacts.h"

void FightCardData::Set(const UserPvpCard& data, int placeId) {
  id = data.getCardId();
  skinId = data.getSkinId();
  place_id = placeId;
  position = data.getPosition();
  damage = ToInt(data.getAttack());
  damage_ori = data.getAttackOri();
  health = data.getCurrentHealth();
  // Poison takes its share of the bar: 7 health and 3 poison make 10.
  health_max = SafeAdd(data.getHealth(), data.getDamage());
  poison = data.getDamage();
  skill = data.getPower();
  skill_ori = data.getPowerOri();
  is_hidden = data.isHidden();
  is_selected = false;
  is_enabled = !data.isMoved();
  is_dead = data.isDead();
  is_shield = data.isShield();
  can_be_targeted = false;
  fliped_art = place_id > 3;
  is_hidePower = data.isHidePower();
  change_card_id = data.getChangeCardId();
  glow = false;
  exp_ = data.getExp();
  level = data.getLevel();
  name = data.getName();
  isGold = data.getGold();
  // Places 0 to 3 take the lower side's card back, 4 to 7 the upper side's.
  cardBackId = (place_id < 4 ? FightFacts::bottom_enemy_data : FightFacts::current_enemy_data).cardBackId;
  quality = data.getQuality();
  evolution = data.getEvolution();
  critValue = data.getCriticalValue();
  critChance = data.getCriticalChance();
  critK = data.getCritK();
  targetsCount = data.getTargetsCount();
}

void FightSpellData::Set(const UserPvpCard& data, int placeId) {
  FightCardData::Set(data, placeId);
  const UserPvpSpell* spell = data.AsSpell();
  // Without a spell behind the card, the spell's own fields keep their former values.
  if (!spell) return;
  UserPvpSpellData = *spell;
  manaCost = spell->getMana();
  randomTargetsCount = spell->getTargetsRandom();
}
