/*
 * Builds captions from numbers alone and keeps no state, so both raid screens can share it.
 */
#include "pve/raids/RaidTexts.h"

#include <algorithm>
#include <cmath>

#include "base/Format.h"
#include "shop/sections/ShopTools.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "text/StringTools.h"

std::string RaidTexts::WithPrice(std::string text, int gold, int oldGold, int hours) {
  if (oldGold != 0) text = StringTools::InsertNewLineBefore(text, "[");
  // The price fills {0} and the hours {1}; a text without {1} leaves the hours unused.
  return Format(ShopTools::Centered(text), ShopTools::Reduced(oldGold, gold), hours);
}

bool RaidTexts::HasRaidCard(const std::vector<DataPool::Card>& squad, const BossData& boss) {
  return std::ranges::any_of(squad, [&](const DataPool::Card& card) { return card->id == boss.raidCardId; });
}

std::string RaidTexts::Bonus(float itemsDropBonus, int raidBonusAll, const std::vector<DataPool::Card>& squad,
                             const BossData& boss) {
  // The drop bonus is a fraction, the rest are whole percents. 0.05 gives 5; with 3 for all raids,
  // 10 for the boss's card and four cards of level 10 the sum is 58.
  double bonus = itemsDropBonus * 100.0 + raidBonusAll + (HasRaidCard(squad, boss) ? boss.raidBonus : 0);
  for (const DataPool::Card& card : squad) bonus += card->level;
  // Rounds to tenths: 12.34 becomes 123.4, then 123, then 12.3.
  return Format(Loc::Get("0 к награде за уровни карт участвующих в Набеге"),
                FormatStringTool::ToStringWithFraction(static_cast<float>(std::round(bonus * 10) / 10)));
}
