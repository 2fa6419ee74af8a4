#pragma once

#include <string>

#include "pve/exploration/BossData.h"

/// What the screen before a raid and the one during it both say.
namespace RaidTexts {

/// A button's caption for a rich label. `text` holds the gold's picture and {0} for the price; a discounted price
/// stands on a line of its own, behind the old one. Without a discount `oldGold` is 0.
std::string WithPrice(std::string text, int gold, int oldGold, int hours = 0);
bool HasRaidCard(const std::vector<DataPool::Card>& squad, const BossData& boss);
/// By how many percent the squad raises the loot.
std::string Bonus(float itemsDropBonus, int raidBonusAll, const std::vector<DataPool::Card>& squad,
                  const BossData& boss);

}  // namespace RaidTexts
