// What a player owns: cards, squads, spells.

#include <algorithm>

#include "practice/Operations.h"

namespace {

JSONObject CardAnswer(const PracticeCard& card, int position = 0) {
  return JSONObject()
      .Add("cardId", card.cardId)
      .Add("exp", card.exp)
      .Add("level", card.level)
      .Add("position", position)
      .Add("isNew", card.isNew)
      .Add("evolution", card.evolution)
      .Add("quality", card.quality)
      .Add("particlesCount", card.particles);
}

JSONObject SquadAnswer(PracticePlayer& player, const PracticeSquad& squad) {
  JSONArray cards;
  int position = 0;
  for (int id : squad.cards) {
    ++position;
    if (const PracticeCard* card = player.Card(id)) cards.Add(CardAnswer(*card, position));
  }
  return JSONObject().Add("deckId", squad.id).Add("name", squad.name).Add("cards", cards);
}

void Squads(Call& call) {
  JSONArray squads;
  for (const PracticeSquad& squad : call.player.squads) squads.Add(SquadAnswer(call.player, squad));
  call.answer.Add("userDecks", squads).Add("deckId", call.player.squad);
}

void Cards(Call& call) {
  Squads(call);
  JSONArray cards, spells;
  for (const PracticeCard& card : call.player.cards) cards.Add(CardAnswer(card));
  for (const JSONValue& value : JSONObject(call.Data("spells")).GetArray("spells")) {
    JSONObject spell(value);
    if (std::ranges::find(call.player.spells, spell.GetInt("cardId")) == call.player.spells.end()) continue;
    spells.Add(JSONObject()
                   .Add("cardId", spell.Get("cardId"))
                   .Add("name", spell.Get("name"))
                   .Add("description", spell.Get("description"))
                   .Add("gacha", spell.Get("gacha")));
  }
  call.answer.Add("userCards", cards).Add("userSpells", spells);
}

}  // namespace

std::vector<Operation> CollectionOperations() {
  return {
      {"/api/main/user_cards", Cards},
      {"/api/main/user_decks", Squads},
  };
}
