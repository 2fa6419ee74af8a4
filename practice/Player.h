#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "practice/Table.h"

namespace practice {

struct Card {
  int cardId = 0;
  int exp = 0;
  int level = 1;
  int evolution = 0;
  int quality = 0;
  bool isNew = false;
  bool isGold = false;
  KEPT(cardId, exp, level, evolution, quality, isNew, isGold)
};

struct Squad {
  int id = 0;
  std::string name;
  std::vector<int> cards;  // card ids, the first stands on position 1; 0 is an empty place
  int iconId = -1;         // below 0: the squad's number
  KEPT(id, name, cards, iconId)
};

/// So many gems of one kind.
struct GemStack {
  int type = 1;  // 1 to 6
  int size = 0;  // 0 is a shard
  int count = 0;
  KEPT(type, size, count)
};

/// How many shards a gem is worth, by its size. Quality is paid, gems are combined and scrapped by this one measure.
constexpr int kShardsInGem[] = {1, 10, 30, 90};

enum class Rank { Player, Moderator, Support, Administrator };

/// What a moderator may be allowed. An administrator has them all.
enum class Right {
  None,
  Ban,
  Silence,
  Block,
  DeleteUserMessages,
  DeletePostMessages,
  Unban,
  GiveResources,
  LoginAsUser,
  ChangeSocial,
  SetModerator,
};

/// Who a player is and what they own: what many areas read. What only one area knows of them is its `State`.
/// Goods come by `Grant` and go by `Charge` (practice/reward/Grant.h).
struct Player {
  Id id = 0;
  std::string token;
  std::string name;
  bool saved = false;  // has chosen a name
  bool canChangeNameFree = true;
  std::string language = "EN";
  int avatarId = 0;
  int cardsBack = 0;
  std::map<std::string, std::string> accounts;  // "googleId", "facebookId" ... → id of that account
  Rank rank = Rank::Player;
  std::set<std::string> rights;  // as the client calls them: "canBan" ...

  int level = 1, exp = 0;
  int gold = 0, silver = 0, keys = 0;
  int energy = 0, energyMax = 0;
  std::int64_t energyGrowsAt = 0;  // 0 while it is full
  int premiumId = 0;               // 0 none, 1 normal, 2 extended
  std::int64_t premiumUntil = 0;

  std::vector<Card> cards;
  std::vector<Squad> squads;
  int squad = 0;  // the id of the one that fights
  std::vector<int> spells;
  std::set<int> cardsBacks;
  std::map<int, int> shards;  // card id → count, also of cards not found yet
  std::map<int, int> items;   // item id → count
  std::vector<GemStack> gems;
  std::map<std::string, int> tokens;  // of events, by their key in a reward: "snowflake", "goblinTokens" ...

  JSONObject news;  // goes out with the next player block, once: "levelUp", "taskReward"

  KEPT(id, token, name, saved, canChangeNameFree, language, avatarId, cardsBack, accounts, rank, rights, level, exp,
       gold, silver, keys, energy, energyMax, energyGrowsAt, premiumId, premiumUntil, cards, squads, squad, spells,
       cardsBacks, shards, items, gems, tokens, news)

  Game* game = nullptr;

  /// What an area keeps for this player; it begins as `T{}`. Defined in Game.h.
  template <class T>
  T& State();
  template <class T>
  const T& State() const;

  Card* FindCard(int cardId);
  const Card* FindCard(int cardId) const;
  /// An empty one is made when there is none of that id.
  Squad& SquadById(int id);
  int ShardsOf(int cardId) const;
  int ItemsOf(int itemId) const;
  int GemsOf(int type, int size) const;
  /// All gems of that kind, counted in shards.
  int GemShardsOf(int type) const;
  int TokensOf(const std::string& kind) const;
  bool Has(Right right) const;
};

/// "canBan" ...
const char* NameOf(Right right);

}  // namespace practice
