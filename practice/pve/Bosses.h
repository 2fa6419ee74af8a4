#pragma once

#include <map>
#include <set>
#include <vector>

#include "practice/Kept.h"
#include "practice/Player.h"
#include "practice/fight/Terms.h"

namespace practice {

class Game;
struct Player;
struct Reward;

/// An entry of data/bosses.json.
struct Boss {
  /// How the fight goes until the boss is first beaten, for the lessons that play in it.
  struct FirstFight {
    std::optional<bool> playerStarts;
    std::optional<std::int64_t> seed;
    std::vector<ScriptedMove> script;
    std::vector<int> spells;  // lent to the player
    std::optional<int> mana;
    KEPT(playerStarts, seed, script, spells, mana)
  };

  int bossId = 0, order = 0, chapter = 0, cardId = 0, raidCardId = 0;
  std::string name, hint;     // which cards do well against it
  std::vector<Card> helpers;  // those that the hint speaks of, each at the level that it needs to be of use
  bool minion = false;
  int skill = 100;  // in percent: the first ones are easy
  std::vector<int> squad, levels, items;
  bool isFree = false, endsWithThreeStars = false;
  int joinsAtLevel = 1, joinsWithExperience = 0;  // its card, so that it needn't wait on the bench
  FirstFight firstFight;
  KEPT(bossId, order, chapter, cardId, raidCardId, name, hint, helpers, minion, skill, squad, levels, items, isFree,
       endsWithThreeStars, joinsAtLevel, joinsWithExperience, firstFight)
};

/// How far a player has come on the map. In a situation: "bosses": {"stars": {"3": 2}}.
struct BossProgress {
  std::map<int, int> stars;  // boss id → the most stars won
  std::set<int> lostTo;      // bosses that have held out against the player
  KEPT(stars, lostTo)

  int StarsOf(int bossId) const { return stars.contains(bossId) ? stars.at(bossId) : 0; }
};

/// In their order along the road.
std::vector<Boss> AllBosses(Game& game, const std::string& language = "EN");
/// Throws `BadRequest` for an unknown one.
Boss BossById(Game& game, int bossId, const std::string& language = "EN");
int StarsOn(const Player& player, int bossId);
/// All before it are beaten.
bool HasReached(const Player& player, const Boss& boss);
std::vector<Card> SquadOf(const Boss& boss);
/// The cards that hints speak of, for all bosses that aren't beaten yet.
std::vector<Card> HelpersToCome(const Player& player);
/// Adds so many of the items that a player first finds in these chapters, by chance.
void AddItemsOfChapters(Game& game, Reward& reward, int count, int first, int last);
/// With its hint for whoever has lost to it and doesn't follow that yet.
JSONObject BossAnswer(const Player& player, const Boss& boss);

}  // namespace practice
