#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Json.h"
#include "data/CardDataCollection.h"
#include "fight/engine/FightDefinitions.h"
#include "fight/engine/Spell.h"

namespace practice {

class Game;
struct Card;

/// Cards and spells of the data folder: as the definitions answer describes them, and as they enter a fight.
class Catalog {
public:
  explicit Catalog(Game& game) : game(game) {}

  const JSONArray& Cards(const std::string& language);
  const JSONArray& Spells(const std::string& language);

  /// The definition of a card in the data folder; none for an unknown id.
  JSONObject Find(int cardId);
  JSONObject FindSpell(int spellId);
  /// The ids of all cards that a player can own.
  std::vector<int> Collectible();
  /// The ids of the spells that caskets hold: those that no chapter of the story gives.
  std::vector<int> CasketSpells();
  /// So many shards make a card that isn't owned yet.
  static constexpr int kShardsOfACard = 10;

  /// A card as it enters a fight, and a spell.
  JSONObject Record(const Card& card, int position);
  JSONObject SpellRecord(int spellId, const JSONArray& squad);
  /// The highest tier of spells that a squad of such records has the gems for; a better gem stands in for a lesser one.
  int SpellTier(const JSONArray& squad);
  /// "bonus" and "chance" at the card's evolution.
  JSONObject CriticalOf(const Card& card);
  /// A card that comes into a running fight, made from its record as clients make it.
  UserPvpCard Newcomer(const JSONObject& record, std::int64_t userId);

  /// While it lives, fights on this thread are fought with these cards. The game itself may run in the same process,
  /// with cards that it has loaded for itself.
  class InFights {
  public:
    explicit InFights(Catalog& cards);
    ~InFights();

  private:
    FightDefinitions::Instead source;
    Catalog* outer;
  };

  /// A number of a card ("health", "attack", "power") at a level.
  int AtLevel(const JSONObject& card, std::string_view number, int level);

private:
  JSONObject Describe(const JSONObject& card, const JSONObject& texts);
  const Definitions<CardData>& CardList();
  const Definitions<SpellData>& SpellList();

  Game& game;
  std::map<std::string, JSONArray> described;  // "cards RU" ...
  std::optional<Definitions<CardData>> cardList;
  std::optional<Definitions<SpellData>> spellList;
};

}  // namespace practice
