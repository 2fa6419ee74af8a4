/*
 * Serves the cards and spells of the data folder in two forms: descriptions, built once for each
 * language and then kept, and records worked out for one card at its level, evolution and place.
 * Both forms get their strength at a level from AtLevel, so what a player reads and what is fought
 * with agree. The typed lists are parsed from the English descriptions when a fight first asks for
 * them. InFights lends them to the fight engine through a pointer of the thread, so one has to be
 * alive there while the engine looks up cards.
 */
#include "practice/Catalog.h"

#include <algorithm>
#include <cmath>
#include <set>

#include "fight/engine/CardJson.h"
#include "practice/Game.h"

namespace practice {

namespace {

/// A number of the data file that is only written down when it is unusual.
int Or(const JSONObject& card, std::string_view key, int usual) {
  // A key that is present counts even when it holds 0; the usual value stands in for an absent key
  // alone.
  return card.ContainsKey(key) ? card.GetInt(key) : usual;
}

// Searches from the front, so the first of two entries with the same id would win.
JSONObject FindIn(const JSONArray& list, int id) {
  for (const JSONValue& value : list)
    if (JSONObject card(value); card.GetInt("id") == id) return card;
  return JSONObject::None();
}

/// A spell grows with each tier as a card does in two levels.
int LevelOfTier(int tier) { return 2 * tier - 1; }

}  // namespace

// Reads the file without choosing a language, so names and texts are still pairs here; callers
// take numbers, kinds and other plain values from it.
JSONObject Catalog::Find(int cardId) { return FindIn(game.Data("cards").GetArray("cards"), cardId); }

JSONObject Catalog::FindSpell(int spellId) { return FindIn(game.Data("spells").GetArray("spells"), spellId); }

std::vector<int> Catalog::Collectible() {
  std::vector<int> ids;
  for (const JSONValue& value : game.Data("cards").GetArray("cards"))
    if (JSONObject card(value); !card.GetBoolean("hidden")) ids.push_back(card.GetInt("id"));
  return ids;
}

// Whatever the spells file holds and no chapter names is a casket spell. A spell added to the data
// therefore lands in caskets, and is marked "gacha" by Spells, until a chapter lists it.
std::vector<int> Catalog::CasketSpells() {
  std::set<int> ofStory;
  for (const JSONValue& chapter : game.Data("quests").GetArray("story"))
    for (const JSONValue& id : JSONObject(chapter).GetArray("spells")) ofStory.insert(id.AsInt());
  std::vector<int> ids;
  for (const JSONValue& value : game.Data("spells").GetArray("spells"))
    if (int id = JSONObject(value).GetInt("id"); !ofStory.contains(id)) ids.push_back(id);
  return ids;
}

int Catalog::AtLevel(const JSONObject& card, std::string_view number, int level) {
  int first = card.GetInt(number);
  // A missing "powerGrows" means that the power does grow; the key has to be there and be false to
  // hold it at its first value.
  if (number == "power" && card.ContainsKey("powerGrows") && !card.GetBoolean("powerGrows")) return first;
  double growth = game.Data("levels").GetNumber("cardGrowth");
  int grown = static_cast<int>(std::lround(first * (1 + growth * (level - 1))));
  // Health gains at least one point a level: 5 at a growth of 0.1 rounds to 6 at level 3, but 5 +
  // 3 - 1 = 7 is returned.
  return number == "health" ? std::max(grown, first + level - 1) : grown;  // no level is bought for nothing
}

// Makes the part that cards and spells share. Spells adds some of these keys again with its own
// values, which relies on Add replacing what is there.
JSONObject Catalog::Describe(const JSONObject& card, const JSONObject& texts) {
  bool melee = card.GetString("kind") == "melee";
  int targets = Or(card, "targets", 1);
  int casts = card.GetInt("casts");
  std::string ability = card.GetString("ability");
  bool bothColumns = card.GetBoolean("bothColumns");
  // The number of targets decides first, then the kind: three targets with "bothColumns" give
  // "eachColumn", while a single target of a card that isn't melee gives "range" whether or not
  // "bothColumns" is set.
  std::string attack = targets > 1   ? bothColumns ? "eachColumn" : "many"
                       : !melee      ? "range"
                       : bothColumns ? "bothColumns"
                                     : "melee";
  JSONObject attacks = texts.GetObject("attacks");
  if (attacks.ContainsKey(ability)) attack = ability;  // it has no attack of its own
  std::string skill = texts.GetObject("abilities").GetString(ability);
  // A passive ability can't be cast by hand, yet its "castMaxTimes" is still told. An "attackType"
  // of 1 is left to melee cards that strike one column.
  return JSONObject()
      .Add("cardId", card.Get("id"))
      .Add("name", card.Get("name"))
      .Add("baseHealth", card.GetInt("health"))
      .Add("baseAttack", card.GetInt("attack"))
      .Add("baseRange", Or(card, "range", melee ? 1 : 3))
      .Add("attackType", melee && !bothColumns ? 1 : 2)
      .Add("targetsCount", targets)
      .Add("castType", ability)
      .Add("canCast", casts > 0 && !card.GetBoolean("passive"))
      .Add("castMaxTimes", casts)
      .Add("castTargetsCount", Or(card, "castTargets", 1))
      .Add("castPower", card.GetInt("power"))
      .Add("castSubPower", card.GetInt("percent"))
      .Add("criticalType", card.GetString("critical"))
      .Add("filter", card.GetString("kind"))
      .Add("particles", kShardsOfACard)
      .Add("hidePower", card.GetInt("power") == 0)
      .Add("descriptionAttack", attacks.GetString(attack))
      .Add("description", skill)
      .Add("descriptionBattle", skill);
}

// The reference stays valid while other languages are added, because a std::map doesn't move its
// elements. The list is built on the first call for a language, so later edits of the data files
// don't show in it.
const JSONArray& Catalog::Cards(const std::string& language) {
  JSONArray& cards = described["cards " + language];
  if (cards.Length() > 0) return cards;
  JSONObject texts(game.Data("abilities", language));
  // The experience table sets the highest level: one entry of "stats" for each of its rows, with
  // level 1 at index 0.
  int levels = game.Data("tables").GetArray("expCards").Length();
  for (const JSONValue& value : game.Data("cards", language).GetArray("cards")) {
    JSONObject card(value);
    JSONArray stats;
    for (int level = 1; level <= levels; ++level)
      stats.Add(JSONObject()
                    .Add("attack", AtLevel(card, "attack", level))
                    .Add("power", AtLevel(card, "power", level))
                    .Add("health", AtLevel(card, "health", level)));
    cards.Add(Describe(card, texts).Add("view", card.GetBoolean("hidden")).Add("stats", stats));
  }
  return cards;
}

// Kept like the cards, but a spell has tiers instead of levels, as many as "spellQualities" has
// rows.
const JSONArray& Catalog::Spells(const std::string& language) {
  JSONArray& spells = described["spells " + language];
  if (spells.Length() > 0) return spells;
  JSONObject texts(game.Data("abilities", language));
  int levels = game.Data("tables").GetArray("spellQualities").Length();
  const std::vector<int> inCaskets = CasketSpells();
  for (const JSONValue& value : game.Data("spells", language).GetArray("spells")) {
    JSONObject spell(value);
    // The one number that "values" shows for each tier; attack goes first if a spell has both.
    std::string_view strength = spell.ContainsKey("attack") ? "attack" : "power";
    JSONArray tiers;
    // Here `level` is a tier. Tier 3 is worked out at card level 2 * 3 - 1 = 5.
    for (int level = 1; level <= levels; ++level)
      tiers.Add(JSONObject()
                    .Add("level", level)
                    .Add("mana", spell.GetInt("mana"))
                    .Add("value", AtLevel(spell, strength, LevelOfTier(level))));
    // A single entry with the numbers of the first tier; the growth is told by "values".
    JSONArray stats;
    stats.Add(JSONObject().Add("attack", spell.GetInt("attack")).Add("power", spell.GetInt("power")).Add("health", 0));
    // A spell helps when it casts something and has no attack.
    bool helps = spell.ContainsKey("casts") && !spell.ContainsKey("attack");
    spells.Add(Describe(spell, texts)
                   .Add("filter", helps ? "help" : "")
                   .Add("baseRange", 3)  // reaches every card, whatever stands in front
                   .Add("description", spell.Get("text"))
                   .Add("descriptionBattle", spell.Get("text"))
                   .Add("mana", spell.GetInt("mana"))
                   .Add("gacha", std::ranges::count(inCaskets, spell.GetInt("id")) > 0)
                   .Add("values", tiers)
                   .Add("stats", stats));
  }
  return spells;
}

// Any language would do for the numbers of a fight; English is used so that one list serves all
// players.
const Definitions<CardData>& Catalog::CardList() {
  if (!cardList) {
    cardList.emplace();
    for (const JSONValue& card : Cards("EN")) cardList->Add(CardData(JSONObject(card)));
  }
  return *cardList;
}

const Definitions<SpellData>& Catalog::SpellList() {
  if (!spellList) {
    spellList.emplace();
    for (const JSONValue& spell : Spells("EN")) spellList->Add(SpellData(JSONObject(spell)));
  }
  return *spellList;
}

// The card's "critical" names a list in the table, and the "level" of its entries is compared with
// the card's evolution, not with its level. Without a match the result is an empty object.
JSONObject Catalog::CriticalOf(const Card& card) {
  JSONObject criticals = game.Data("tables").GetObject("criticalValues");
  for (const JSONValue& value : criticals.GetArray(Find(card.cardId).GetString("critical")))
    if (JSONObject entry(value); entry.GetInt("level") == card.evolution) return entry;
  return {};
}

// Strength follows `card.level` alone; the experience is then fitted to that level, not the other
// way round.
JSONObject Catalog::Record(const Card& card, int position) {
  JSONObject definition = Find(card.cardId);
  int attack = AtLevel(definition, "attack", card.level);
  int health = AtLevel(definition, "health", card.level);
  int power = AtLevel(definition, "power", card.level);
  JSONObject critical = CriticalOf(card);
  // The table reads a card's level from its experience, and a level may be given, or lent for one fight.
  JSONArray steps = game.Data("tables").GetArray("expCards");
  // Keeps the index within the table for levels outside it; the table needs at least one row.
  int step = std::clamp(card.level, 1, static_cast<int>(steps.Length()));
  // With steps 0, 10, 30, a card lent at level 2 with no experience is told 10, the least for that
  // level.
  int exp = std::max(card.exp, steps.begin()[step - 1].AsInt());
  // With the same steps, 50 at level 2 becomes 29, one short of level 3. The last level has no
  // upper bound.
  if (step < static_cast<int>(steps.Length())) exp = std::min(exp, steps.begin()[step].AsInt() - 1);
  return JSONObject()
      .Add("cardId", card.cardId)
      .Add("exp", exp)
      .Add("level", card.level)
      .Add("attack", attack)
      .Add("attackOri", attack)
      .Add("health", health)
      .Add("healthOri", health)
      .Add("currentHealth", health)
      .Add("power", power)
      .Add("powerOri", power)
      .Add("position", position)
      .Add("hidden", true)
      .Add("evolution", card.evolution)
      .Add("quality", card.quality)
      .Add("criticalDamage", critical.GetInt("bonus"))
      .Add("criticalChance", critical.GetNumber("chance"));
}

// Each row is tested on its own and the best one met wins, so the order of rows doesn't matter.
// Qualities 2, 2 and 4 meet a row that asks for three gems of type 2. An empty squad still gets
// tier 1.
int Catalog::SpellTier(const JSONArray& squad) {
  int tier = 1;
  for (const JSONValue& value : game.Data("tables").GetArray("spellQualities")) {
    JSONObject needs(value);
    auto hasGem = [&](const JSONValue& card) { return JSONObject(card).GetInt("quality") >= needs.GetInt("gemType"); };
    if (std::count_if(squad.begin(), squad.end(), hasGem) >= needs.GetInt("gemCount"))
      tier = std::max(tier, needs.GetInt("spellLevel"));
  }
  return tier;
}

JSONObject Catalog::SpellRecord(int spellId, const JSONArray& squad) {
  int tier = SpellTier(squad), levels = 0;
  for (const JSONValue& card : squad) levels += JSONObject(card).GetInt("level");
  // The average level, rounded down: 3, 4, 4 and 4 make 15 / 4 = 3. The divisor is at least 1 for
  // the sake of an empty squad.
  int level = levels / std::max(1, static_cast<int>(squad.Length()));
  JSONObject spell = FindSpell(spellId);
  int attack = AtLevel(spell, "attack", LevelOfTier(tier)), power = AtLevel(spell, "power", LevelOfTier(tier));
  JSONArray summons;
  int position = 0;
  // Summoned cards fight at the squad's average level, at least 1, and take positions from 1 on in
  // the order of the list.
  for (const JSONValue& cardId : spell.GetArray("summons"))
    summons.Add(Record({.cardId = cardId.AsInt(), .level = std::max(1, level)}, ++position));
  return JSONObject()
      .Add("cardId", spellId)
      .Add("level", tier)
      .Add("attack", attack)
      .Add("attackOri", attack)
      .Add("power", power)
      .Add("powerOri", power)
      .Add("mana", spell.GetInt("mana"))
      .Add("targetsRandom", spell.GetInt("targetsRandom"))
      .Add("castTargetsRandom", spell.GetInt("castTargetsRandom"))
      .Add("respawnCard", summons);
}

// The record has to name a card of CardList, since the definition found is used at once.
UserPvpCard Catalog::Newcomer(const JSONObject& record, std::int64_t userId) {
  CardData card = CardList().Find(record.GetInt("cardId"))->AtLevel(0, record.GetInt("level"), 0, 0);
  UserPvpCard newcomer(ToFightCard(card), record.GetInt("level"), userId, card.baseAttack, card.baseHealth,
                       card.castPower, record.GetInt("position"));
  UserPvpCardExtensions::SetCardForMoveDataByJSON(newcomer, record, userId);
  return newcomer;
}

namespace {

// The engine's callbacks capture nothing, so they find their catalog here. Each thread has its own
// pointer, which lets fights on different threads use different catalogs.
thread_local Catalog* inFights = nullptr;

}  // namespace

// Remembers the catalog that was in use before, so that scopes can be nested.
Catalog::InFights::InFights(Catalog& cards)
    : source({
          .GetCardObject =
              [](std::int32_t id, std::int32_t exp, std::int32_t lvl) {
                // An unknown card becomes one made from an empty CardData, whereas an unknown
                // spell below is answered with null.
                const CardData* card = inFights->CardList().Find(id);
                return UserPvpCard(ToFightCard(card ? card->AtLevel(exp, lvl, 0, 0) : CardData()), exp, 0);
              },
          .GetSpellCardObject =
              [](const JSONObject& record, std::int64_t userId) {
                const SpellData* spell = inFights->SpellList().Find(record.GetInt("cardId"));
                return spell ? ToFightSpell(spell->AtLevel(0, 1, 0, 0), record, userId) : nullptr;
              },
          .GetCriticalType = [](std::int32_t id) { return inFights->Find(id).GetString("critical"); },
      }),
      outer(std::exchange(inFights, &cards)) {}

// Scopes have to end in the reverse order of their beginning, on the thread that made them, or the
// wrong catalog comes back.
Catalog::InFights::~InFights() { inFights = outer; }

}  // namespace practice
