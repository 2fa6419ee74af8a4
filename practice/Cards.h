#pragma once

#include <cstdint>
#include <string>

#include "base/Json.h"
#include "fight/engine/Spell.h"

class PracticeGame;
struct PracticeCard;

/// Cards and spells of the data folder: as the definitions answer describes them, and as they enter a fight.
class PracticeCards {
public:
  explicit PracticeCards(PracticeGame& game) : game(game) {}

  JSONArray Cards(std::string_view language);
  JSONArray Spells(std::string_view language);

  /// The definition of a card in the data folder; none for an unknown id.
  JSONObject Find(int cardId);
  JSONObject FindSpell(int spellId);

  /// A number of a card ("health", "attack", "power") at a level.
  int AtLevel(const JSONObject& card, std::string_view number, int level);

private:
  JSONObject Describe(const JSONObject& card, const JSONObject& texts);

  PracticeGame& game;
};
