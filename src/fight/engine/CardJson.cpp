/*
 * Turns JSON records into fight cards and writes out the skill of a card that has strayed from its
 * definition. Defined makes a card from its id, exp and level; SetCardByJSON then lays the record
 * over it, first the taken-over ability, then the explicit skill, then the numbers, so that later
 * values win. WriteSkill and ReadSkill are two halves of one format and must keep the same keys.
 */
#include "fight/engine/CardJson.h"

#include <algorithm>

#include "base/SafeMath.h"
#include "fight/engine/FightDefinitions.h"

namespace {

// Shared by the full record and the short one of a move, so a key added here is read from both.
void SetWorthAndCriticals(UserPvpCard& card, const JSONObject& o) {
  card.setGold(o.GetBoolean("isGold"));
  card.setQuality(o.GetInt("quality"));
  card.setEvolution(o.GetInt("evolution"));
  card.setCriticalValue(o.GetInt("criticalDamage"));
  card.setCriticalChance(o.GetNumber("criticalChance"));
  card.setCritStep(o.GetNumber("critStep"));
  card.setPrecursor(o.GetNumber("precursor"));
  card.setCritStepAdv(o.GetNumber("critStepAdv"));
  card.setCritK(o.GetInt("critK"));
}

// SkillOf also compares by this list: a field left out here can differ from the definition without
// being noticed. The plain targetsCount isn't part of it and is read from the card's record
// instead.
JSONObject WriteSkill(const UserPvpCard& card) {
  return JSONObject()
      .Add("castType", card.getCastType())
      .Add("castTypeOri", card.getCastTypeOri())
      .Add("targetsCountOri", card.getTargetsCountOri())
      .Add("castTargetsCount", card.getCastTargetsCount())
      .Add("castMaxTimes", card.getCastMaxTimes())
      .Add("castPower", card.getCastPower())
      .Add("castSubPower", card.getCastSubPower())
      .Add("filter", card.getFilter())
      .Add("criticalType", card.getCriticalType())
      .Add("baseRange", card.getBaseRange())
      .Add("attackType", card.getAttackType());
}

void ReadSkill(UserPvpCard& card, const JSONObject& o) {
  card.setCastType(o.GetString("castType"));
  card.setOriginal(AbilityOf(o.GetString("castTypeOri")), o.GetInt("targetsCountOri"));
  card.setCastTargetsCount(o.GetInt("castTargetsCount"));
  card.setCastMaxTimes(o.GetInt("castMaxTimes"));
  card.setCastPower(BoundedAmount(o.GetInt("castPower")));
  card.setCastSubPower(BoundedAmount(o.GetInt("castSubPower")));
  card.setFilter(o.GetString("filter"));
  card.setCriticalType(o.GetString("criticalType"));
  card.setBaseRange(o.GetInt("baseRange"));
  card.setAttackType(o.GetInt("attackType"));
}

UserPvpCard Defined(const JSONObject& record) {
  return FightDefinitions::Source().GetCardObject(record.GetInt("cardId"), record.GetInt("exp"),
                                                  record.GetInt("level"));
}

}  // namespace

JSONObject UserPvpCardExtensions::SkillOf(const UserPvpCard& card) {
  JSONObject skill = WriteSkill(card);
  JSONObject record =
      JSONObject().Add("cardId", card.getCardId()).Add("exp", card.getExp()).Add("level", card.getLevel());
  // One differing field brings the whole skill. A card whose respawn set castMaxTimes to 0, where
  // its definition has 1, is written out in full; an equal one gives None.
  return JSONValue(skill) == JSONValue(WriteSkill(Defined(record))) ? JSONObject::None() : skill;
}

void UserPvpCardExtensions::SetCardByJSON(UserPvpCard& card, const JSONObject& o, std::int64_t user_id) {
  if (!o) return;
  // The ability that the card has taken over comes first: the numbers below replace what it brings along.
  card.setChangeCardId(o.GetInt("changeCardId"));
  if (card.getChangeCardId() != 0) {
    // The other card's definition is fetched with the exp and level of this record, not with
    // numbers of its own.
    card.TakeOver(FightDefinitions::Source().GetCardObject(card.getChangeCardId(), o.GetInt("exp"), o.GetInt("level")));
  }
  if (JSONObject skill = o.GetObject("skill")) ReadSkill(card, skill);
  if (JSONObject record = o.GetObject("necromancer")) {
    // The nested record has the form of a full one and may hold a necromancer itself; the
    // recursion ends at the first record without one.
    UserPvpCard necromancer = Defined(record);
    SetCardByJSON(necromancer, record, user_id);
    card.Keep(std::move(necromancer));
  }
  card.setSkinId(o.GetInt("skinId"));
  card.setLevel(o.GetInt("level"));
  // Whole points and the rest travel apart, as getAttackWithoutBonus and getAttackRest split them:
  // 3 and 0.5 give 3.5.
  card.setAttack(BoundedAmount(o.GetInt("attack")) + std::clamp(o.GetNumber("attackRest"), -1.0, 1.0));
  card.setAttackOri(BoundedAmount(o.GetInt("attackOri")));
  // Each Ori value has to follow its plain one, since setHealth fills an original of 0 by itself.
  // With health 5 and healthOri 0, the other order would leave an original of 5.
  card.setHealth(BoundedAmount(o.GetInt("health")));
  card.setHealthOri(BoundedAmount(o.GetInt("healthOri")));
  card.setCurrentHealth(BoundedAmount(o.GetInt("currentHealth")));
  card.setPower(BoundedAmount(o.GetInt("power")));
  card.setPowerOri(BoundedAmount(o.GetInt("powerOri")));
  card.setPosition(o.GetInt("position"));
  card.setUserId(user_id);
  card.setHidden(o.GetBoolean("hidden"));
  // Comes after setCurrentHealth because a dead card's health is put to 0 here, whatever the
  // record says.
  card.setDead(o.GetBoolean("dead"));
  card.setCanMove(o.GetBoolean("canMove"));
  card.setMoved(o.GetBoolean("moved"));
  card.setShield(o.GetBoolean("shield"));
  card.setStunned(o.GetBoolean("stunned"));
  card.setCountCast(BoundedAmount(o.GetInt("countCast")));
  card.setDamage(BoundedAmount(o.GetInt("poison")));
  card.setHidePower(o.GetBoolean("hidePower"));
  SetWorthAndCriticals(card, o);
  // A count of 0 keeps what the definition or the taken-over ability brought.
  if (std::int32_t count = o.GetInt("targetsCount"); count != 0) card.setTargetsCount(count);
}

// Health, attack, place and ability stay as they are; the user id is not used.
void UserPvpCardExtensions::SetCardForMoveDataByJSON(UserPvpCard& card, const JSONObject& o, std::int64_t) {
  if (!o) return;
  card.setSkinId(o.GetInt("skinId"));
  SetWorthAndCriticals(card, o);
  card.setShield(o.GetBoolean("shield"));
}

// The list is handed over in one go, so an empty array gives the spell an empty list.
void UserPvpCardExtensions::SetResurrectCard(UserPvpSpell& spell, const JSONArray& userPvpCards, std::int64_t user_id) {
  std::vector<UserPvpCard> cards;
  for (const JSONValue& element : userPvpCards) {
    JSONObject record(element);
    UserPvpCard card = Defined(record);
    SetCardByJSON(card, record, user_id);
    cards.push_back(std::move(card));
  }
  spell.setRespawnCard(std::move(cards));
}
