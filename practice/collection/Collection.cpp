// What a player owns: cards, squads, spells.

#include <algorithm>

#include "practice/Area.h"
#include "practice/Catalog.h"

namespace practice {
namespace {

constexpr int kLastSquad = 15;
constexpr int kPlaces = 4;

JSONObject CardAnswer(const Player& player, const Card& card, int position = 0) {
  return JSONObject()
      .Add("cardId", card.cardId)
      .Add("exp", card.exp)
      .Add("level", card.level)
      .Add("position", position)
      .Add("isNew", card.isNew)
      .Add("evolution", card.evolution)
      .Add("quality", card.quality)
      .Add("particlesCount", player.ShardsOf(card.cardId));
}

JSONObject SquadAnswer(const Player& player, const Squad& squad) {
  JSONArray cards;
  int position = 0;
  for (int id : squad.cards) {
    ++position;
    if (const Card* card = player.FindCard(id)) cards.Add(CardAnswer(player, *card, position));
  }
  return JSONObject().Add("deckId", squad.id).Add("name", squad.name).Add("cards", cards);
}

Squad& SquadAskedFor(Call& call) { return call.player.SquadById(call.question.Number("deckId", 0, kLastSquad)); }

void Squads(Call& call) {
  JSONArray squads;
  for (const Squad& squad : call.player.squads) squads.Add(SquadAnswer(call.player, squad));
  call.answer.Add("userDecks", squads).Add("deckId", call.player.squad);
}

void Cards(Call& call) {
  Squads(call);
  JSONArray cards, spells;
  for (const Card& card : call.player.cards) cards.Add(CardAnswer(call.player, card));
  for (const JSONValue& value : call.Data("spells").GetArray("spells")) {
    JSONObject spell(value);
    if (!std::ranges::count(call.player.spells, spell.GetInt("id"))) continue;
    spells.Add(JSONObject()
                   .Add("cardId", spell.Get("id"))
                   .Add("name", spell.Get("name"))
                   .Add("description", spell.Get("text"))
                   .Add("gacha", false));
  }
  call.answer.Add("userCards", cards).Add("userSpells", spells);
}

struct Placed {
  int position = 0, cardId = 0;  // no card: an empty place
  KEPT(position, cardId)
};

void SaveSquad(Call& call) {
  Squad& squad = SquadAskedFor(call);
  squad.cards.assign(kPlaces, 0);
  for (auto [position, cardId] : Read<std::vector<Placed>>(call.question.List("cards"))) {
    if (cardId == 0) continue;
    bool isFree = position >= 1 && position <= kPlaces && squad.cards[position - 1] == 0;
    if (!isFree || !call.player.FindCard(cardId) || std::ranges::count(squad.cards, cardId))
      return call.Refuse(Error::SquadNotSaved);
    squad.cards[position - 1] = cardId;
  }
  if (call.question.Flag("changeDeck")) call.player.squad = squad.id;
}

/// The strongest cards: fighters in front, the others behind them.
void FillSquad(Call& call) {
  std::vector<Card> cards = call.player.cards;
  std::ranges::sort(cards, {}, [](const Card& card) { return std::pair(-card.level, card.cardId); });
  if (cards.size() > kPlaces) cards.resize(kPlaces);
  Squad& squad = SquadAskedFor(call);
  squad.cards.clear();
  for (bool melee : {true, false})
    for (const Card& card : cards)
      if (melee == (call.game.Cards().Find(card.cardId).GetString("kind") == "melee"))
        squad.cards.push_back(card.cardId);
  call.answer.Add("userDeck", SquadAnswer(call.player, squad));
}

void SeenCard(Call& call) {
  if (Card* card = call.player.FindCard(call.question.Number("cardId"))) card->isNew = false;
  Cards(call);
}

const Area collection{{
    {"/api/main/user_cards", Cards},
    {"/api/main/user_decks", Squads},
    {"/api/main/set_deck", SaveSquad},
    {"/api/main/autoTeam", FillSquad},
    {"/api/main/setNotNew", SeenCard},
}};

}  // namespace
}  // namespace practice
