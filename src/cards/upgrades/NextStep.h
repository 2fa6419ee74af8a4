#pragma once

#include <functional>
#include <string>
#include <vector>

#include "cards/upgrades/UpgradeKind.h"
#include "data/CardData.h"
#include "data/DataPool.h"
#include "data/Gems.h"
#include "data/ItemData.h"
#include "engine/widgets/Label.h"

// What a card's next upgrade gives and asks for, and how it is bought: for every screen that offers or shows one.

/// A card's values at its level and at the next.
struct NextLevel {
  CardData old_state, new_state;

  NextLevel() = default;
  explicit NextLevel(const DataPool::CardDataShort& card);
  int Attack() const;
  int Skill() const;
  int Health() const;
  /// "Health: 12+2" for each value that grows, on the first labels; the others are hidden. Gives their number.
  int ShowLines(const std::vector<Ref<Label>>& labels) const;
};

/// The card as the collection has it; a new one of level 1 when the player doesn't own it.
DataPool::CardDataShort OwnedCard(int cardId);
/// All zeros at the last level.
LevelUpPrice PriceAfterLevel(int level);
bool HasExpForNextLevel(const DataPool::CardDataShort& card);
bool IsAtMaximum(const DataPool::CardDataShort& card, UpgradeKind kind);
/// The first of which there are too few, or null.
const ItemData::ShortData* FirstLacking(const std::vector<ItemData::ShortData>& items);
const GemData* FirstLacking(const std::vector<GemData>& gems);

/// Calls `buy` when the player can pay: in silver, or in gold where nothing is asked in silver. Otherwise it opens the
/// offer for what is missing, and `paysInGold` follows a "yes".
void ConfirmUpgradePrice(int silver, int gold, std::function<void()> buy, std::function<void()> paysInGold);
/// Gold goes for missing silver only when the player has agreed to that.
void QueueUpgrade(UpgradeKind kind, int cardId, int silver, bool isGoldAgreed);

/// Rich text for a button: "Improve for (coin) 500". The icon is "SILVER" or "GOLD".
std::string PricedCaption(const std::string& term, const std::string& icon, const std::string& price);
/// "Left: 5m 7s".
std::string TimeLine(const std::string& term, float seconds);
