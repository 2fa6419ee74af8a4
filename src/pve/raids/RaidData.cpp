/*
 * Turns the raid part of an answer into plain values; the nested constructors read the durations
 * and, within each, its multipliers. The two queries below work on those values alone.
 */
#include "pve/raids/RaidData.h"

#include <algorithm>

RaidData::BoostPrice::BoostPrice(const JSONObject& json)
    : boost(json.GetInt("boost")),
      gold(json.GetInt("gold")),
      oldGold(json.GetInt("oldGold")),
      bossIdUnlock(json.GetInt("afterBoss")) {}

RaidData::RaidCase::RaidCase(const JSONObject& json)
    : countRaid(json.GetInt("countRaid")),
      hours(json.GetInt("hours")),
      boosts(ReadList<BoostPrice>(json.GetArray("boosters"))) {}

RaidData::RaidData(const JSONObject& json)
    : bossId(json.GetInt("bossId")),
      time(json.GetLong("time")),
      finish(json.GetBoolean("finish")),
      raidBonusAll(json.GetInt("raidBonusAll")),
      itemsDropBonus(json.GetFloat("itemsDropBonus")),
      countRaid(json.GetInt("countRaid")),
      boostCount(json.GetInt("boostCount")),
      boostPrice(json.GetInt("boostPrice")),
      oldBoostPrice(json.GetInt("oldBoostPrice")),
      raidCases(ReadList<RaidCase>(json.GetArray("prices"))) {
  // An id that isn't among the player's cards is skipped, so the squad can come out shorter than
  // the list that was sent.
  for (const JSONValue& id : json.GetArray("cards"))
    if (DataPool::Card card = DataPool::MyCards.GetCard(id.AsInt())) cards.push_back(card);
}

bool RaidData::isDiscount() const {
  // One old price is enough, be it for the boost of the running raid or for a single multiplier of
  // a single duration.
  return oldBoostPrice != 0 || std::ranges::any_of(raidCases, [](const RaidCase& duration) {
           return std::ranges::any_of(duration.boosts, &BoostPrice::isDiscount);
         });
}

const RaidData::RaidCase* RaidData::CaseOf(int hours) const {
  // The result points into raidCases and is lost when the raid data is replaced.
  auto found = std::ranges::find(raidCases, hours, &RaidCase::hours);
  return found == raidCases.end() ? nullptr : &*found;
}
