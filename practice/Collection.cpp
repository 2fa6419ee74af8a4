// What a player owns: cards, squads, spells.

#include <algorithm>

#include "practice/Operations.h"

namespace {

// Position 0 marks a card told as part of the collection; within a squad positions count from 1.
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

// Places are counted before the card is looked up, so an empty place leaves a gap: cards 12, 0, 7
// are told at positions 1 and 3.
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

// Answers with the squads as well, so one call refreshes all that the player owns.
void Cards(Call& call) {
  Squads(call);
  JSONArray cards, spells;
  for (const PracticeCard& card : call.player.cards) cards.Add(CardAnswer(card));
  // Goes through the data file rather than the player's list: spells come in the file's order, and
  // an owned id that the file lacks is left out.
  for (const JSONValue& value : JSONObject(call.Data("spells")).GetArray("spells")) {
    JSONObject spell(value);
    if (std::ranges::find(call.player.spells, spell.GetInt("id")) == call.player.spells.end()) continue;
    spells.Add(JSONObject()
                   .Add("cardId", spell.Get("id"))
                   .Add("name", spell.Get("name"))
                   .Add("description", spell.Get("text"))
                   .Add("gacha", false));
  }
  call.answer.Add("userCards", cards).Add("userSpells", spells);
}

/// "cards" lists {"position", "cardId"}; cards that the player doesn't own stay out.
void SaveSquad(Call& call) {
  PracticePlayer& player = call.player;
  int id = call.question.Number("deckId");
  PracticeSquad& squad = player.Squad(id);
  // All four places are emptied first, so a place that the question doesn't mention ends up empty.
  // If a position comes twice, the later owned card stays.
  squad.cards.assign(4, 0);
  for (const JSONValue& value : JSONArray::Parse(call.question.Text("cards"))) {
    JSONObject card(value);
    int position = card.GetInt("position");
    if (position >= 1 && position <= 4 && player.Card(card.GetInt("cardId")))
      squad.cards[position - 1] = card.GetInt("cardId");
  }
  if (call.question.Text("changeDeck") == "1") player.squad = id;
}

/// The strongest cards: fighters in front, the others behind them.
void FillSquad(Call& call) {
  PracticePlayer& player = call.player;
  // Sorted as a copy, so the order of the player's own collection isn't disturbed.
  std::vector<PracticeCard> cards = player.cards;
  // Equal levels are ordered by id, which gives the same squad for the same cards each time.
  std::ranges::sort(cards, [](const PracticeCard& a, const PracticeCard& b) {
    return a.level != b.level ? a.level > b.level : a.cardId < b.cardId;
  });
  if (cards.size() > 4) cards.resize(4);
  PracticeSquad& squad = player.Squad(call.question.Number("deckId"));
  squad.cards.clear();
  // The strongest four are already chosen; the two passes just arrange them. Ranged 9, melee 8,
  // ranged 7, melee 6 become 8, 6, 9, 7.
  for (bool melee : {true, false})
    for (const PracticeCard& card : cards)
      if (melee == (call.game.cards.Find(card.cardId).GetString("kind") == "melee")) squad.cards.push_back(card.cardId);
  call.answer.Add("userDeck", SquadAnswer(player, squad));
}

// An id that the player doesn't own changes nothing, and the collection is answered all the same.
void SeenCard(Call& call) {
  if (PracticeCard* card = call.player.Card(call.question.Number("cardId"))) card->isNew = false;
  Cards(call);
}

}  // namespace

std::vector<Operation> CollectionOperations() {
  return {
      {"/api/main/user_cards", Cards},   {"/api/main/user_decks", Squads},  {"/api/main/set_deck", SaveSquad},
      {"/api/main/autoTeam", FillSquad}, {"/api/main/setNotNew", SeenCard},
  };
}
