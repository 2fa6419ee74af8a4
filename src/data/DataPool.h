#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/Json.h"

struct SpellData;

/// What the player owns: cards, the squads made of them, and spells.
class DataPool {
public:
  /// One card of a player, or a card to show. Screens and lists share these records.
  struct CardDataShort {
    int id = 0;
    int exp = 0;
    int new_exp = 0;  // gained just now
    int level = 1;
    int position = 0;       // in a squad, 1 to 4
    bool is_new = false;    // not looked at yet
    bool new_card = false;  // obtained just now
    bool is_gold = false;
    int evolution = 0;
    int quality = 0;
    int particlesCount = 0;      // shards that the player holds
    bool isCantSetDeck = false;  // away on a raid
    int critValue = 0;
    double critChance = 0;
    int critK = 0;  // set by the fight screens, like the two overrides
    bool canQuality = false;
    bool canEvolution = false;
    bool canLevel = false;
    int overrideAttack = 0;  // shown in place of the card's own; below 1 means none
    int overrideHealth = 0;

    CardDataShort() = default;
    explicit CardDataShort(const JSONObject& json);
    CardDataShort(int id, int exp, int level, bool is_gold = false) : CardDataShort(id, exp, level, 0, 0, is_gold) {}
    CardDataShort(int id, int exp, int level, int evolution, int quality, bool is_gold);

    void Set(int id, int exp, int level, int evolution, int quality, bool is_gold);

    /// A copy without the values that a fight has set.
    CardDataShort CopyOutsideFight() const;

    bool IsLevelMax() const;
    bool IsQualityMax() const;
    bool IsEvolutionMax() const { return evolution == 10; }
  };

  using Card = std::shared_ptr<CardDataShort>;

  /// The order of the collection, negative when `a` comes first: the card being upgraded, then the strongest.
  static int SortLevelId(const Card& a, const Card& b);
  static void Sort(std::vector<Card>& cards);

  /// The collection, or one squad.
  struct MyCardsClass {
    int id = 0;
    int iconId = 0;
    std::string slotName;
    std::vector<Card> cards;

    /// The first card with that id, or none.
    Card GetCard(int id) const;
    /// Puts `data` in the place of every card with that id.
    void SetCard(int id, const Card& data);
    /// The same; a card that isn't there yet comes to the end.
    void AddCard(int id, const Card& data);
  };

  using Squad = std::shared_ptr<MyCardsClass>;

  struct MyDeckClass {
    std::vector<Squad> decks;
    int deck_current = 0;  // the id of the squad in use

    Squad GetDeck() const { return GetDeck(deck_current); }
    /// An empty squad, kept nowhere, when there is none with that id.
    Squad GetDeck(int num) const;
  };

  struct SpellDataShort {
    std::string name;
    std::string description;
    int id = 0;
    bool gacha = false;

    SpellDataShort() = default;
    explicit SpellDataShort(const JSONObject& json);
    explicit SpellDataShort(const SpellData& spell);
    std::string ToString() const;
  };

  static MyCardsClass MyCards;
  static MyDeckClass MyDeck;
  static std::vector<SpellDataShort> mySpells;

  /// Whether the player owns every card that can be collected.
  static bool IsDeckFull();
  /// Brings a changed card into the squads that hold it, where it keeps its place.
  static void UpdateCardInDecks(int id, const Card& data);
  /// Replaces the whole collection, unless `cards` is empty.
  static void UpdateCollection(const JSONArray& cards);
  static std::vector<Card> ReadCards(const JSONArray& cards);
};
