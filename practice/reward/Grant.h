#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "practice/Area.h"

namespace practice {

/// One of several things, which the player has still to pick. It holds cards, or shards, or gems, or upgrades.
struct Choice {
  std::string source;  // which operation takes the pick: "league", "tournament" ...
  std::vector<int> cards;
  std::map<int, int> shards;  // card id → count
  std::vector<GemStack> gems;
  int experience = 0;         // what a picked card gains when it is owned; 0: that of a duplicate
  std::vector<int> upgrades;  // one of them for any own card, free: 1 level, 2 evolution, 3 quality
  std::vector<int> among;     // ... or only for one of these
  bool isGold = false;        // the picked card is golden
  int id = 0;                 // given when it is offered
  KEPT(source, cards, shards, gems, experience, upgrades, among, isGold, id)
};

/// All that can be given. Data files write it by the same names: `Read<Reward>(chest.Get("reward"))`.
struct Reward {
  int gold = 0, silver = 0, keys = 0, energy = 0, experience = 0;
  std::map<std::string, int> tokens;  // "snowflake", "hearts", "pumpkin", "toys", "diamond", "goblinTokens"
  int premiumId = 0, premiumHours = 0;
  std::vector<int> cards;             // one that is owned already gains experience
  std::map<int, int> cardExperience;  // card id → experience
  std::map<int, int> shards;          // card id → count; enough of them make the card
  std::map<int, int> items;           // item id → count
  std::vector<GemStack> gems;
  std::vector<int> spells;
  std::optional<int> cardsBack;
  std::vector<Choice> choices;
  int levelOfCards = 1;       // at which new ones come
  int experienceOfCards = 0;  // ... and what they have learnt on it
  bool isBought = false;      // its gold was not won, and doesn't feed the safe
  bool isPresent = false;     // the client shows it as one, and puts a fixed sum into the safe
  KEPT(gold, silver, keys, energy, experience, tokens, premiumId, premiumHours, cards, cardExperience, shards, items,
       gems, spells, cardsBack, choices)
};

/// A free level for a card: the player picks among so many that can take one, or among all of them (0). Where none can,
/// it is gold.
void AddFreeLevel(const Player& player, Reward& reward, const std::string& source, std::size_t offered = 0);

/// All that can be asked for.
struct Price {
  int gold = 0, silver = 0, keys = 0, energy = 0;
  std::map<std::string, int> tokens;
  std::map<int, int> shards, items;
  std::vector<GemStack> gems;    // just these
  std::map<int, int> gemShards;  // by kind; larger gems are changed where shards are short
  bool mayReturn = false;        // then the energy counts as spent only when its area announces that
  KEPT(gold, silver, keys, energy, tokens, shards, items, gems, gemShards)
};

/// No level asks for more experience than the card has. What it still gets is paid in silver.
bool IsFullyTrained(Game& game, const Card& card);
/// The one way by which a player gains something. Gives the reward as the client's reward screen reads it.
JSONObject Grant(Player& player, const Reward& reward);
/// Gems out of a casket, or picked: the client also shows how ten shards become a whole one.
JSONObject GrantGems(Player& player, const GemStack& won);
/// Grants the cards with these ranks. One that the player has already keeps those in which it is better.
JSONObject GrantRaisedCards(Player& player, const std::vector<int>& ids, int level, int quality, int evolution);

/// The one way by which a player pays: `if (!Charge(call, {.gold = 100})) return;`. When they are short of anything,
/// nothing is taken and the call is refused.
[[nodiscard]] bool Charge(Call& call, const Price& price);
/// What the player is short of; none when they can pay.
std::optional<Error> Lacks(const Player& player, const Price& price);

/// The choices of that source that are still open, as a reward that offers them again; none when there are none.
JSONObject OpenChoices(const Player& player, const std::string& source);
/// Closes the oldest choice of that source that offers `pick`, a card id or a gem type, and grants that. None when no
/// choice offers it.
JSONObject Choose(Player& player, const std::string& source, int pick);
/// The same for the oldest choice of gems, by the place of the pick in it, from 1: that is what the client sends.
JSONObject ChooseGemAt(Player& player, const std::string& source, int slot);

}  // namespace practice
