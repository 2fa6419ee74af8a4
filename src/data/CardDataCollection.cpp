/*
 * Keeps the definitions of cards and spells with the tables of levels, prices and emotions in
 * static members, and answers from them. Init fills them from one answer of the server; before
 * that, lookups give empty cards and the experience functions give 0. GetCardFrom finds a
 * definition and copies it at the wanted level, and ToFightCard and ToFightSpell turn such copies
 * into the objects of a fight. The same lookups are handed to FightDefinitions at program start.
 */
#include "data/CardDataCollection.h"

#include <algorithm>
#include <utility>

#include "base/SafeMath.h"
#include "data/Player.h"
#include "fight/engine/CardJson.h"
#include "fight/engine/FightDefinitions.h"

std::optional<Definitions<CardData>> CardDataCollection::CardList;
std::optional<Definitions<SpellData>> CardDataCollection::SpellCardList;
int CardDataCollection::CardListSize = 0;
int CardDataCollection::DeckSize = 0;
std::vector<LevelUpPrice> CardDataCollection::level_up_card_prices;
int CardDataCollection::change_silver_rate = 0;
std::vector<int> CardDataCollection::exp_to_level;
std::vector<SpellTierRequirement> CardDataCollection::spellsTierRequirement;
std::vector<std::pair<int, std::string>> CardDataCollection::EmotionsList;
int CardDataCollection::currentLang = -1;

namespace {

// Calls the AtLevel of T itself, so a spell keeps its tiers. The progress is set here because
// AtLevel leaves it at 0. A list that isn't loaded and an unknown id end alike in a default T.
template <class T>
T GetCardFrom(const std::optional<Definitions<T>>& cards, int id, int exp, int level, int evolution, int quality) {
  const T* definition = cards ? cards->Find(id) : nullptr;
  if (!definition) return {};
  T card = definition->AtLevel(exp, level, evolution, quality);
  card.level_progress = CardDataCollection::CalculateLevelProgress(exp, level);
  return card;
}

template <class T>
Definitions<T> ReadDefinitions(const JSONArray& array) {
  Definitions<T> definitions;
  // A repeated id replaces the earlier definition in its old place, so Count, which IsLoaded
  // compares with the announced size, grows once per distinct id.
  for (const JSONValue& element : array) definitions.Add(T(JSONObject(element)));
  return definitions;
}

/// The rules of a fight stand below this room: they look definitions up through these.
[[maybe_unused]] const bool kRulesKnowTheCards = [] {
  // Runs during static initialisation, when no card is loaded yet; that works because the
  // functions look at the lists only when called. The constant exists to make the lambda run.
  // GetCardObject needs a lambda to choose between its overloads, and level 0 is enough for
  // criticalType, which AtLevel copies at any level.
  FightDefinitions::Source() = {
      .GetCardObject = [](std::int32_t id, std::int32_t exp,
                          std::int32_t lvl) { return CardDataCollection::GetCardObject(id, exp, lvl); },
      .GetSpellCardObject = CardDataCollection::GetSpellCardObject,
      .GetCriticalType = [](std::int32_t id) { return CardDataCollection::GetCard(id, 0, 0, 0, 0).criticalType; },
  };
  return true;
}();

}  // namespace

// Takes attack, health and cast power as they stand, so pass a copy made by AtLevel to get the
// values of a level. The arguments go by position, and the three descriptions are all strings:
// mind their order, which differs from that of the fields.
Card ToFightCard(const CardData& card) {
  return Card(card.id, card.name, card.baseHealth, card.baseAttack, card.baseRange, card.attackType, card.targetsCount,
              card.description, card.descriptionBattle, card.descriptionAttack, card.quality, card.canCast,
              card.castTargetsCount, card.castMaxTimes, card.castPower, card.castSubPower, card.castType, card.filter,
              0, 0, 0, 0, 0, 0, card.particles, card.criticalType);
}

// The record is applied to the card before the spell is built from it, so the spell starts from
// the card as the record left it. The respawn card and the scroll are set afterwards, as they need
// the finished spell.
std::unique_ptr<UserPvpSpell> ToFightSpell(const SpellData& definition, const JSONObject& record, std::int64_t userId) {
  UserPvpCard card(ToFightCard(definition), 0, userId);
  UserPvpCardExtensions::SetCardByJSON(card, record, userId);
  auto spell = std::make_unique<UserPvpSpell>(card, BoundedAmount(record.GetInt("mana")),
                                              BoundedAmount(record.GetInt("targetsRandom")),
                                              BoundedAmount(record.GetInt("castTargetsRandom")));
  UserPvpCardExtensions::SetResurrectCard(*spell, record.GetArray("respawnCard"), userId);
  spell->setScroll(record.GetBoolean("setScroll"));
  return spell;
}

void CardDataCollection::Init(const JSONObject& json, int langId) {
  // A new language drops the cards alone; spells and tables keep their contents until a new answer
  // is read. An answer without cards leaves CardList unset, so a later call in the same language
  // still loads.
  if (langId != currentLang) CardList.reset();
  if (CardList) return;
  currentLang = langId;
  if (!json.ContainsKey("cards")) return;

  // All of it is read before any of it counts: a broken answer leaves no half-filled tables.
  auto cards = ReadDefinitions<CardData>(json.GetArray("cards"));
  auto spells = ReadDefinitions<SpellData>(json.GetArray("spells"));
  auto requirements = ReadList<SpellTierRequirement>(json.GetArray("spellQualities"));
  auto prices = ReadList<LevelUpPrice>(json.GetArray("priceUpgradeCards"));
  std::vector<int> experience;
  for (const JSONValue& value : json.GetArray("expCards")) experience.push_back(BoundedAmount(value.AsInt()));
  std::vector<std::pair<int, std::string>> emotions;
  for (const JSONValue& element : json.GetArray("emotions")) {
    JSONObject emotion(element);
    emotions.emplace_back(emotion.GetInt("id"), emotion.GetString("emote"));
  }
  int size = json.GetInt("cardsSize");
  int silver = json.GetInt("changeSilver");

  // Counted before the list is moved away below. Of 100 definitions with one named "empty" and
  // four others only for view, 95 count.
  DeckSize = static_cast<int>(
      std::ranges::count_if(cards, [](const CardData& card) { return card.name != "empty" && !card.view; }));
  CardList = std::move(cards);
  SpellCardList = std::move(spells);
  CardListSize = size;
  change_silver_rate = silver;
  // These four tables are replaced only if the answer has their key, otherwise the former ones
  // stay. The cards, the spells and the numbers above are replaced in any case.
  if (json.ContainsKey("spellQualities")) spellsTierRequirement = std::move(requirements);
  if (json.ContainsKey("expCards")) exp_to_level = std::move(experience);
  if (json.ContainsKey("priceUpgradeCards")) level_up_card_prices = std::move(prices);
  if (json.ContainsKey("emotions")) EmotionsList = std::move(emotions);
}

CardData CardDataCollection::GetCard(int id, int exp, int level, int evolution, int quality) {
  return GetCardFrom(CardList, id, exp, level, evolution, quality);
}

CardData CardDataCollection::GetCard(const DataPool::CardDataShort& short_data) {
  return GetCard(short_data.id, short_data.exp, short_data.level, short_data.evolution, short_data.quality);
}

// Spells are handed out at level 1, with the first row of their stats.
SpellData CardDataCollection::GetSpellCard(int id) { return GetCardFrom(SpellCardList, id, 0, 1, 0, 0); }

bool CardDataCollection::IsCardType(int id, std::string_view t) {
  // Reads the definition in place, without making a copy. The search is for a part of the text, so
  // a filter of "melee help" answers to both words, and an empty t matches even an unknown card.
  const CardData* card = CardList ? CardList->Find(id) : nullptr;
  return (card ? std::string_view(card->filter) : "").find(t) != std::string_view::npos;
}

std::string CardDataCollection::GetEmotionById(int id) {
  auto found = std::ranges::find(EmotionsList, id, &std::pair<int, std::string>::first);
  return found == EmotionsList.end() ? "" : found->second;
}

std::optional<SpellTierRequirement> CardDataCollection::GetSpellTierRequirements(int tier) {
  auto found = std::ranges::find(spellsTierRequirement, tier, &SpellTierRequirement::Tier);
  return found == spellsTierRequirement.end() ? std::nullopt : std::optional(*found);
}

UserPvpCard CardDataCollection::GetCardObject(int id, int exp, int lvl) {
  // The card belongs to the player himself; the overload below takes any user and a position, and
  // passes the level's attack, health and cast power separately as well.
  return UserPvpCard(ToFightCard(GetCard(id, exp, lvl, 0, 0)), exp, Player::id);
}

UserPvpCard CardDataCollection::GetCardObject(int id, int lvl, std::int64_t user_id, int position) {
  CardData card = GetCard(id, 0, lvl, 0, 0);
  return UserPvpCard(ToFightCard(card), lvl, user_id, card.baseAttack, card.baseHealth, card.castPower, position);
}

std::unique_ptr<UserPvpSpell> CardDataCollection::GetSpellCardObject(const JSONObject& spellObject,
                                                                     std::int64_t user_id) {
  // Only a missing object gives none. With an unknown cardId the spell is still made, from an
  // empty definition and the record.
  if (!spellObject) return nullptr;
  return ToFightSpell(GetSpellCard(spellObject.GetInt("cardId")), spellObject, user_id);
}

// With 10 entries, level 10 and above are the highest; without a table no level is.
bool CardDataCollection::IsLevelMax(int level) {
  return !exp_to_level.empty() && level >= static_cast<int>(exp_to_level.size());
}

// Relies on the table rising from level to level, as CalculateLevel does.
int CardDataCollection::ReturnMaxExp() { return exp_to_level.empty() ? 0 : exp_to_level.back(); }

int CardDataCollection::ReturnExpToLevel(int level) {
  // Must come before the clamp, whose upper bound may not be below 1. Levels under 1 then read the
  // first entry, levels past the end the last.
  if (exp_to_level.empty()) return 0;
  return exp_to_level[std::clamp(level, 1, static_cast<int>(exp_to_level.size())) - 1];
}

int CardDataCollection::CalculateLevel(int exp) {
  if (exp_to_level.empty()) return 0;
  // The index of the first entry above exp equals the level reached. With entries 1, 100 and 300,
  // an exp of 150 stops at 300, index 2, so level 2. Raising exp to at least 1 keeps a card
  // without experience at level 1 rather than 0.
  auto above = std::ranges::find_if(exp_to_level, [&](int needed) { return std::max(exp, 1) < needed; });
  // Beyond the table a card counts as one level below the highest.
  if (above == exp_to_level.end()) --above;
  return static_cast<int>(above - exp_to_level.begin());
}

float CardDataCollection::CalculateLevelProgress(int exp, int level) {
  // The highest level is asked about first, so a card there shows 0 even with full experience,
  // while a lower level with that experience shows 1.
  if (exp_to_level.empty() || IsLevelMax(level)) return 0;
  if (exp >= exp_to_level.back()) return 1;
  int from = ReturnExpToLevel(level);
  // Level 0 counts as level 1, whose experience then runs past 1.
  int to = ReturnExpToLevel(std::max(level, 1) + 1);
  // With entries 1, 100 and 300, level 2 and an exp of 150 give 50 / 200 = 0.25. Equal entries
  // would divide by zero, as would level 0 with a table of one entry. The result isn't clamped, so
  // exp has to belong to the level.
  return to == from ? 0 : static_cast<float>(SafeSub(exp, from)) / static_cast<float>(SafeSub(to, from));
}

std::optional<LevelUpPrice> CardDataCollection::ReturnPriceForLevel(int level) {
  // Asked before the range check, which would otherwise turn every level into none while there is
  // no table.
  if (level_up_card_prices.empty()) return LevelUpPrice(0, 0);
  if (level < 1 || level > static_cast<int>(level_up_card_prices.size())) return std::nullopt;
  return level_up_card_prices[level - 1];
}
