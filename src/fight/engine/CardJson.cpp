#include "fight/engine/CardJson.h"

#include <algorithm>

#include "base/SafeMath.h"
#include "fight/engine/FightDefinitions.h"

namespace {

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

}  // namespace

void UserPvpCardExtensions::SetCardByJSON(UserPvpCard& card, const JSONObject& o, std::int64_t user_id) {
  if (!o) return;
  // The ability that the card has taken over comes first: the numbers below replace what it brings along.
  card.setChangeCardId(o.GetInt("changeCardId"));
  if (card.getChangeCardId() != 0) {
    card.TakeOver(FightDefinitions::Source().GetCardObject(card.getChangeCardId(), o.GetInt("exp"), o.GetInt("level")));
  }
  card.setSkinId(o.GetInt("skinId"));
  card.setLevel(o.GetInt("level"));
  card.setAttack(BoundedAmount(o.GetInt("attack")) + std::clamp(o.GetNumber("attackRest"), -1.0, 1.0));
  card.setAttackOri(BoundedAmount(o.GetInt("attackOri")));
  card.setHealth(BoundedAmount(o.GetInt("health")));
  card.setHealthOri(BoundedAmount(o.GetInt("healthOri")));
  card.setCurrentHealth(BoundedAmount(o.GetInt("currentHealth")));
  card.setPower(BoundedAmount(o.GetInt("power")));
  card.setPowerOri(BoundedAmount(o.GetInt("powerOri")));
  card.setPosition(o.GetInt("position"));
  card.setUserId(user_id);
  card.setHidden(o.GetBoolean("hidden"));
  card.setDead(o.GetBoolean("dead"));
  card.setCanMove(o.GetBoolean("canMove"));
  card.setMoved(o.GetBoolean("moved"));
  card.setShield(o.GetBoolean("shield"));
  card.setStunned(o.GetBoolean("stunned"));
  card.setCountCast(BoundedAmount(o.GetInt("countCast")));
  card.setDamage(BoundedAmount(o.GetInt("poison")));
  card.setHidePower(o.GetBoolean("hidePower"));
  SetWorthAndCriticals(card, o);
  if (std::int32_t count = o.GetInt("targetsCount"); count != 0) card.setTargetsCount(count);
}

void UserPvpCardExtensions::SetCardForMoveDataByJSON(UserPvpCard& card, const JSONObject& o, std::int64_t) {
  if (!o) return;
  card.setSkinId(o.GetInt("skinId"));
  SetWorthAndCriticals(card, o);
  card.setShield(o.GetBoolean("shield"));
}

void UserPvpCardExtensions::SetResurrectCard(UserPvpSpell& spell, const JSONArray& userPvpCards, std::int64_t user_id) {
  std::vector<UserPvpCard> cards;
  for (const JSONValue& element : userPvpCards) {
    JSONObject record(element);
    UserPvpCard card =
        FightDefinitions::Source().GetCardObject(record.GetInt("cardId"), record.GetInt("exp"), record.GetInt("level"));
    SetCardByJSON(card, record, user_id);
    cards.push_back(std::move(card));
  }
  spell.setRespawnCard(std::move(cards));
}
