#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "base/Json.h"
#include "data/CardData.h"
#include "data/DataPool.h"

class Card;
class UserPvpCard;
class UserPvpSpell;

/// Definitions in the order in which the server lists them, found by id.
template <class T>
class Definitions {
public:
  void Add(T definition) {
    auto [place, fresh] = places.emplace(definition.id, list.size());
    if (fresh) list.push_back(std::move(definition));
    else list[place->second] = std::move(definition);
  }
  /// None for an unknown id.
  const T* Find(int id) const {
    auto place = places.find(id);
    return place == places.end() ? nullptr : &list[place->second];
  }
  bool ContainsKey(int id) const { return places.contains(id); }
  int Count() const { return static_cast<int>(list.size()); }
  auto begin() const { return list.begin(); }
  auto end() const { return list.end(); }

private:
  std::vector<T> list;
  std::unordered_map<int, std::size_t> places;
};

/// A card of one level as the rules of a fight see it.
Card ToFightCard(const CardData& card);
/// The spell of one side of a fight, from its definition and what the server says about it.
std::unique_ptr<UserPvpSpell> ToFightSpell(const SpellData& spell, const JSONObject& record, std::int64_t userId);

/// All cards and spells of the game with the tables of their levels, in one language at a time. Everyone gets
/// copies, made for the level asked for.
class CardDataCollection {
public:
  static std::optional<Definitions<CardData>> CardList;  // none until loaded
  static std::optional<Definitions<SpellData>> SpellCardList;
  static int CardListSize;                                // as many as the server announced
  static int DeckSize;                                    // as many as can be collected
  static std::vector<LevelUpPrice> level_up_card_prices;  // from level 1 on
  static int change_silver_rate;                          // silver for one gold
  static std::vector<int> exp_to_level;                   // the experience of each level, from level 1 on
  static std::vector<SpellTierRequirement> spellsTierRequirement;
  static std::vector<std::pair<int, std::string>> EmotionsList;  // ids and texts
  static int currentLang;

  /// Reads the definitions, unless those of this language are there already.
  static void Init(const JSONObject& json, int langId);
  static bool IsLoaded() { return CardList && CardList->Count() == CardListSize; }

  /// An unknown id gives an empty card with id 0.
  static CardData GetCard(int id, int exp, int level, int evolution, int quality);
  static CardData GetCard(const DataPool::CardDataShort& short_data);
  static SpellData GetSpellCard(int id);
  static bool IsCardType(int id, std::string_view t);
  static std::string GetEmotionById(int id);
  static std::optional<SpellTierRequirement> GetSpellTierRequirements(int tier);

  /// Cards as they enter a fight.
  static UserPvpCard GetCardObject(int id, int exp, int lvl);
  static UserPvpCard GetCardObject(int id, int lvl, std::int64_t user_id, int position);
  /// None without a spell.
  static std::unique_ptr<UserPvpSpell> GetSpellCardObject(const JSONObject& spellObject, std::int64_t user_id);

  static bool IsLevelMax(int level);
  static int ReturnMaxExp();
  static int ReturnExpToLevel(int level);
  static int CalculateLevel(int exp);
  /// How far a card is on its way to the next level, 0 to 1.
  static float CalculateLevelProgress(int exp, int level);
  static float GetLevelProgress(int exp, int level) { return CalculateLevelProgress(exp, level); }
  /// None for a level that the table doesn't hold; free while there is no table.
  static std::optional<LevelUpPrice> ReturnPriceForLevel(int level);
};
