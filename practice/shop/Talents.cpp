// The four talents, bought level by level. The shop's answer has no place for them, so no screen offers them yet.

#include "practice/shop/Talents.h"

#include "practice/shop/Shop.h"

namespace practice {
namespace {

struct TalentsBought {
  std::map<int, int> levels, bonuses;  // by the talent's id
  KEPT(levels, bonuses)
};

void BuyTalent(Call& call) {
  JSONObject talent = WareAsked(call, "talents", "type_id");
  int id = talent.GetInt("id"), gain = talent.GetInt("forALevel");
  TalentsBought& bought = call.player.State<TalentsBought>();
  int level = ++bought.levels[id];
  if (level > talent.GetInt("levelMax")) return call.Refuse(Error::BadRequest);
  if (!ChargeOrTopUp(call, {.gold = talent.GetInt("gold") * level, .silver = talent.GetInt("silver") * level})) return;
  bought.bonuses[id] += gain;
  if (id == static_cast<int>(Talent::Endurance)) call.player.energyMax += gain;
  TellShop(call);
}

const Area talents{{{"/api/shop/buy_ability", BuyTalent}}};

}  // namespace

int TalentBonus(const Player& player, Talent talent) {
  const auto& bonuses = player.State<TalentsBought>().bonuses;
  auto bonus = bonuses.find(static_cast<int>(talent));
  return bonus == bonuses.end() ? 0 : bonus->second;
}

}  // namespace practice
