#pragma once

#include "practice/Area.h"

namespace practice {

struct Price;

/// The first three are what a card can get. Timers, purchases and free upgrades carry these numbers.
enum class Upgrade { None, Level, Evolution, Quality, Gems };

/// Whether the card is ready for it and the player has the materials; silver doesn't count. A free upgrade needs
/// neither materials nor experience.
bool CanUpgrade(const Player& player, const Card& card, Upgrade kind, bool isFree = false);
/// The cards that can take a level for nothing now, shuffled.
std::vector<int> CardsToRaise(const Player& player);
/// Adds "canLevel", "canEvolution", "canQuality" and the card's critical to what an answer says of it.
JSONObject WithUpgrades(JSONObject told, const Player& player, const Card& card, bool isFree = false);
/// Of the card's next step, before any discount.
Price PriceOfUpgrade(Game& game, const Card& card, Upgrade kind);
/// It has no use for shards any more, and gets silver for them.
bool IsFullyEvolved(Game& game, const Card& card);
/// One step up, unpaid. Gives the card as an entry of a reward's "dropCards". A free level costs no experience either.
JSONObject RaiseCard(Player& player, Card& card, Upgrade kind, bool isFree = false);

/// The player's one running upgrade.
struct UpgradeTimer {
  Upgrade kind = Upgrade::None;
  int cardId = 0;
  GemStack gems;  // the size that is used up, the count that is made
  std::int64_t endsAt = 0;
  KEPT(kind, cardId, gems, endsAt)
};

/// The running upgrade, if there is one, is done without a word to the client.
void EndUpgradeAtOnce(Player& player);
/// 0 when none runs, or when it is over and waits to be taken.
int UpgradeSecondsLeft(const Player& player);

}  // namespace practice
