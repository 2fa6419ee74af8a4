/*
 * Answers what a player owns and may do by searching the containers of `Player`. Counts of things
 * that aren't there read as 0, so callers needn't tell a missing entry from an empty one. Only
 * `SquadById` changes anything: it adds the squad that it doesn't find.
 */
#include "practice/Player.h"

#include <algorithm>

#include "base/SafeMath.h"

namespace practice {
namespace {

template <class Key>
int CountIn(const std::map<Key, int>& stock, const Key& key) {
  auto found = stock.find(key);
  return found == stock.end() ? 0 : found->second;
}

}  // namespace

// The pointer leads into `cards`, so it holds only until a card is added or removed; null when the
// player lacks the card.
const Card* Player::FindCard(int cardId) const {
  auto found = std::ranges::find(cards, cardId, &Card::cardId);
  return found == cards.end() ? nullptr : &*found;
}

Card* Player::FindCard(int cardId) { return const_cast<Card*>(std::as_const(*this).FindCard(cardId)); }

// Adding a squad can move the others in memory, so a reference from an earlier call may not
// outlive this one.
Squad& Player::SquadById(int id) {
  auto found = std::ranges::find(squads, id, &Squad::id);
  return found == squads.end() ? squads.emplace_back(Squad{.id = id}) : *found;
}

int Player::ShardsOf(int cardId) const { return CountIn(shards, cardId); }
int Player::ItemsOf(int itemId) const { return CountIn(items, itemId); }
int Player::TokensOf(const std::string& kind) const { return CountIn(tokens, kind); }

// Stops at the first stack that fits, which relies on there being one stack for each type and
// size.
int Player::GemsOf(int type, int size) const {
  for (const GemStack& stack : gems)
    if (stack.type == type && stack.size == size) return stack.count;
  return 0;
}

// Two gems of size 1 and one of size 2 count as 2 * 10 + 1 * 30 = 50 shards.
int Player::GemShardsOf(int type) const {
  int shards = 0;
  for (int size = 0; size < std::ssize(kShardsInGem); ++size)
    shards = SafeAdd(shards, SafeMul(GemsOf(type, size), kShardsInGem[size]));
  return shards;
}

// The rank goes first: a plain player is refused even with entries in `rights`, and an
// administrator passes without any. `Right::None` asks just for a rank above player.
bool Player::Has(Right right) const {
  if (rank == Rank::Player) return false;
  return right == Right::None || rank == Rank::Administrator || rights.contains(NameOf(right));
}

const char* NameOf(Right right) {
  // Indexed by the value of `Right`, so both lists must keep the same order and a new right needs
  // its name at the same place.
  constexpr const char* kNames[] = {"",
                                    "canBan",
                                    "canBanSilence",
                                    "canBlock",
                                    "canDeleteUserMessages",
                                    "canDeletePostMessages",
                                    "canUnBan",
                                    "canGiveResources",
                                    "canLoginAsUser",
                                    "canChangeSocial",
                                    "canSetModer"};
  return kNames[static_cast<int>(right)];
}

}  // namespace practice
