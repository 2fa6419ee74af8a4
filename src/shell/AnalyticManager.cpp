/*
 * Holds the set of report ids already seen, takes in providers, sums up the cards of a reward and
 * turns building and card ids into names. The seen ids live in a static set that is never cleared,
 * so they last for the whole run.
 */
#include "shell/AnalyticManager.h"

#include <unordered_set>

#include "base/Format.h"
#include "base/SafeMath.h"
#include "data/DataPool.h"

namespace {

constexpr const char* kBuildings[] = {"ClanMonument", "SpringOfWisdom", "SilverMine", "AncientAltar"};

constexpr const char* kCards[] = {
    "Spearman",  "Mage",     "Rifleman", "Treant",  "Elf",      "Bear",        "Priest",  "Shaman",      "Witch",
    "Berserker", "Paladin",  "Cleric",   "Banshee", "Warrior",  "Assassin",    "Angel",   "Ghoul",       "Viper",
    "Titan",     "Harpy",    "Gargoyle", "Vampire", "Dwarf",    "Wyvern",      "Druid",   "Alchemist",   "Dryad",
    "Guardian",  "Beholder", "Troll",    "Gnoll",   "Warlord",  "Lifestealer", "Avenger", "Phantom",     "Butcher",
    "Ogre",      "Hunter",   "Warlock",  "Knight",  "Engineer", "Saint",       "Sniper",  "Executioner", "Barbarian",
    "Shadow",    "Griffin",  "Phoenix",  "Templar", "Storm"};
// A dropped name would shift the ids of those after it. This catches a change in the count, but
// not two names swapped.
static_assert(std::size(kCards) == 50);

/// Ids count from 1.
template <std::size_t Count>
std::string NameIn(const char* const (&names)[Count], int id, const char* otherwise) {
  // Of the four buildings, id 3 gives SilverMine, while 0 and 5 give the fallback.
  return id >= 1 && id <= static_cast<int>(Count) ? names[id - 1] : otherwise;
}

}  // namespace

bool AnalyticManager::ValidateId(Text id) {
  static std::unordered_set<std::string> seen;
  // Asking also marks the id: insert tells whether it was new, so a second call gives false.
  return seen.insert(id).second;
}

void AnalyticManager::AddProvider(std::unique_ptr<IAnalytic> provider) {
  analytic_providers.push_back(std::move(provider));
}

AnalyticReward::AnalyticReward(const JSONObject& json) {
  if (!json) return;
  rewardCommon = RewardCommon(json);
  for (const JSONValue& value : json.GetArray("dropCards")) {
    DataPool::CardDataShort card{JSONObject(value)};
    // Experience counts for golden cards too; only the count of new cards leaves them out.
    sumCardsExp = SafeAdd(sumCardsExp, card.new_exp);
    if (card.new_card && !card.is_gold) ++newCardsCount;
  }
}

std::string AnalyticTools::GenClanBuildID(int id, int level) {
  return Format("Build {0} {1}", NameIn(kBuildings, id, "Unknown"), level);
}

std::string AnalyticTools::GetCardName(int card_id) { return NameIn(kCards, card_id, ""); }

std::string AnalyticTools::GenCardLevelUpID(int card_id, int level) {
  return Format("Levelup {0} to {1}", GetCardName(card_id), level);
}
