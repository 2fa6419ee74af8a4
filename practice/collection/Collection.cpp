// What a player owns: cards, squads, spells.

#include <algorithm>

#include "base/Utf8.h"
#include "practice/Area.h"
#include "practice/Catalog.h"
#include "practice/arena/Arena.h"
#include "practice/fight/Fights.h"
#include "practice/promo/Offers.h"
#include "practice/pve/Bosses.h"
#include "practice/pve/Raid.h"
#include "practice/upgrades/Upgrades.h"

namespace practice {
namespace {

// Serves the requests about a player's cards, squads and spells; the `collection` table at the end
// binds addresses to handlers. A handler reads `call.question`, works on `call.player` and writes
// into `call.answer`. `Cards` builds the full collection on top of `Squads`, and `SeenCard` and
// `BoostCard` finish by calling it, so the client gets the changed state back at once. `SaveSquad`
// and `FillSquad` both write through `Place` and keep a squad as four places in which 0 means
// empty. Both also ask `IsOnRaid`, because a card away on a raid can't be newly put into a squad.
constexpr int kLastSquad = 15;
constexpr int kPlaces = 4;
constexpr int kLastIcon = 15, kLongestSquadName = 20;

// Position 0 stands for a card listed outside a squad, as in `Cards`; `SquadAnswer` passes places
// counted from 1.
JSONObject CardAnswer(const Player& player, const Card& card, int position = 0) {
  JSONObject told = JSONObject()
                        .Add("cardId", card.cardId)
                        .Add("exp", card.exp)
                        .Add("level", card.level)
                        .Add("position", position)
                        .Add("isNew", card.isNew)
                        .Add("isGold", card.isGold)
                        .Add("isCantSetDeck", IsOnRaid(player, card.cardId))
                        .Add("evolution", card.evolution)
                        .Add("quality", card.quality)
                        .Add("particlesCount", player.ShardsOf(card.cardId));
  return WithUpgrades(told, player, card);
}

JSONObject SquadAnswer(const Player& player, const Squad& squad) {
  JSONArray cards;
  int position = 0;
  for (int id : squad.cards) {
    ++position;
    // The position has already moved on, so a place without a found card leaves a gap instead of
    // shifting the others: {7, 0, 9, 0} is told as card 7 at 1 and card 9 at 3.
    if (const Card* card = player.FindCard(id)) cards.Add(CardAnswer(player, *card, position));
  }
  // A negative `iconId` means that no icon is set, and the squad's id takes its place; `NameSquad`
  // asks for icons from 0 up.
  return JSONObject()
      .Add("deckId", squad.id)
      .Add("iconId", squad.iconId < 0 ? squad.id : squad.iconId)
      .Add("name", squad.name)
      .Add("cards", cards);
}

// Returns a reference, so what the callers write goes into the player's own squad.
Squad& SquadAskedFor(Call& call) { return call.player.SquadById(call.question.Number("deckId", 0, kLastSquad)); }

void Squads(Call& call) {
  JSONArray squads;
  for (const Squad& squad : call.player.squads) squads.Add(SquadAnswer(call.player, squad));
  call.answer.Add("userDecks", squads).Add("deckId", call.player.squad);
}

JSONArray CardsNotFound(Call& call) {
  JSONArray cards;
  for (int id : call.game.Cards().Collectible())
    if (!call.player.FindCard(id))
      cards.Add(JSONObject()
                    .Add("cardId", id)
                    .Add("currParticles", call.player.ShardsOf(id))
                    .Add("particles", Catalog::kShardsOfACard));
  return cards;
}

// Walks the spell data and not the owner's list, so the answer keeps the order of the data, and an
// owned id without an entry there is left out.
JSONArray SpellsOf(Call& call, const Player& owner) {
  const std::vector<int> inCaskets = call.game.Cards().CasketSpells();
  JSONArray spells;
  for (const JSONValue& value : call.Data("spells").GetArray("spells")) {
    JSONObject spell(value);
    if (!std::ranges::count(owner.spells, spell.GetInt("id"))) continue;
    spells.Add(JSONObject()
                   .Add("cardId", spell.Get("id"))
                   .Add("name", spell.Get("name"))
                   .Add("description", spell.Get("text"))
                   .Add("gacha", std::ranges::count(inCaskets, spell.GetInt("id")) > 0));
  }
  return spells;
}

/// The collection announces cheap upgrades while their offer runs.
JSONArray RunningOffers(Game& game, const Player& player) {
  JSONArray offers;
  for (const RegularOffer& offer : player.State<PlayerOffers>().regular) offers.Add(DescribeOffer(game, offer));
  return offers;
}

void Cards(Call& call) {
  Squads(call);
  JSONArray cards;
  for (const Card& card : call.player.cards) cards.Add(CardAnswer(call.player, card));
  call.answer.Add("userCards", cards)
      .Add("userSpells", SpellsOf(call, call.player))
      .Add("haveNotCards", CardsNotFound(call))
      .Add("salesList", RunningOffers(call.game, call.player));
}

/// Anybody's spell book, at the tier that their squad fights with.
void SpellBook(Call& call) {
  const Player* owner = call.game.Find<Player>(call.question.Long("id"));
  if (!owner) return call.Refuse(Error::BadRequest);
  call.answer.Add("userSpells", SpellsOf(call, *owner))
      .Add("profile", JSONObject().Add("id", owner->id).Add("name", owner->name))
      .Add("spellLevel", call.game.Cards().SpellTier(AsFighter(*owner).cards));
}

struct Placed {
  int position = 0, cardId = 0;  // no card: an empty place
  KEPT(position, cardId)
};

/// Whoever puts a card into a squad has seen it: the client takes its mark away by itself.
void Place(Player& player, int cardId, int& place) {
  // `place` refers to a slot inside the squad. The player must own the card, since the result of
  // `FindCard` is used unchecked: `SaveSquad` tests that first, and `FillSquad` draws from the
  // player's own cards.
  place = cardId;
  player.FindCard(cardId)->isNew = false;
}

void SaveSquad(Call& call) {
  Squad& squad = SquadAskedFor(call);
  // The squad starts again from four empty places, so a place that the request doesn't mention
  // ends up empty. The old cards are kept for the raid rule below.
  std::vector<int> before = std::exchange(squad.cards, std::vector<int>(kPlaces));
  for (auto [position, cardId] : Read<std::vector<Placed>>(call.question.List("cards"))) {
    if (cardId == 0) continue;
    // The range is tested before the index is used: 0 or 5 stops here, and 1 to 4 become the
    // indices 0 to 3. A place named twice is no longer free the second time.
    bool isFree = position >= 1 && position <= kPlaces && squad.cards[position - 1] == 0;
    // Counting in the squad as filled so far catches a card that is sent for two places.
    if (!isFree || !call.player.FindCard(cardId) || std::ranges::count(squad.cards, cardId))
      return call.Refuse(Error::SquadNotSaved);
    // A card on a raid may stay in a squad that held it before, or move within it, but may not
    // join another one.
    if (IsOnRaid(call.player, cardId) && !std::ranges::count(before, cardId)) return call.Refuse(Error::CardsOnRaid);
    Place(call.player, cardId, squad.cards[position - 1]);
  }
  // The two flags are independent: one request can make this squad both the fighting one and the
  // raid's.
  if (call.question.Flag("changeDeck")) call.player.squad = squad.id;
  if (call.question.Flag("raidDeck")) call.player.State<Raid>().squad = squad.id;
}

/// The squad that fights while the one asked for is on a raid; none when that one is no raid's.
const Squad* SquadAtHome(const Call& call) {
  // An explicit `excludeId` wins. Otherwise the squad asked for counts as the raid's when it is
  // the raid's squad and not also the fighting one: with raid squad 3 and fighting squad 0,
  // filling 3 returns squad 0, while with 3 for both it returns null.
  if (call.question.Has("excludeId")) return &call.player.SquadById(call.question.Number("excludeId", 0, kLastSquad));
  const Player& player = call.player;
  const int filled = call.question.Number("deckId");
  const bool isForRaid = filled == player.State<Raid>().squad && filled != player.squad;
  return isForRaid ? &call.player.SquadById(player.squad) : nullptr;
}

/// The two strongest fighters in front, the two strongest others behind them; where a kind runs out, any card.
/// A raid takes the four strongest whom fights can spare: not those at home, and only in need who has just been won or
/// who helps against a boss to come.
void FillSquad(Call& call) {
  const Squad* home = SquadAtHome(call);
  std::vector<Card> cards = call.player.cards, helpers;
  // Stays empty for an ordinary squad, so that `timesNeeded` below is 0 for all cards and doesn't
  // affect the order.
  if (home) helpers = HelpersToCome(call.player);
  std::erase_if(cards, [&](const Card& card) {
    return IsOnRaid(call.player, card.cardId) || (home && std::ranges::count(home->cards, card.cardId));
  });
  std::ranges::sort(cards, {}, [&](const Card& card) {
    auto timesNeeded = std::ranges::count(helpers, card.cardId, &Card::cardId);
    // Sorted ascending, so the negated values put the highest first, and false comes before true.
    // Earlier members outweigh later ones: level 5 with evolution 0 goes ahead of level 4 with
    // evolution 10. The id settles ties, which makes the result repeatable.
    return std::tuple(timesNeeded, home && card.isNew, -card.level, -card.evolution, -card.quality, card.cardId);
  });
  // Cut before the rows are filled; otherwise a weaker fifth card could get in just because its
  // kind suits a row.
  if (home && cards.size() > kPlaces) cards.resize(kPlaces);
  Squad& squad = SquadAskedFor(call);
  squad.cards.assign(kPlaces, 0);
  // The first pass lets melee cards into places 0 and 1 and other kinds into 2 and 3; the second
  // fills what is left with any card. With three melee cards and one other, the first pass fills
  // 0, 1 and 2, and the third melee card goes to 3 in the second.
  for (bool mustSuitRow : {true, false})
    for (int place = 0; place < kPlaces; ++place) {
      auto best = std::ranges::find_if(cards, [&](const Card& card) {
        bool isFighter = call.game.Cards().Find(card.cardId).GetString("kind") == "melee";
        return !mustSuitRow || isFighter == (place < kPlaces / 2);
      });
      if (squad.cards[place] != 0 || best == cards.end()) continue;
      // Must come before the erase, which invalidates `best`. Erasing keeps the order of the rest,
      // so the next search again meets the strongest first.
      Place(call.player, best->cardId, squad.cards[place]);
      cards.erase(best);
    }
  call.answer.Add("userDeck", SquadAnswer(call.player, squad));
}

void SeenCard(Call& call) {
  // An id that the player doesn't own is no error; the collection is sent all the same.
  if (Card* card = call.player.FindCard(call.question.Number("cardId"))) card->isNew = false;
  Cards(call);
}

void NameSquad(Call& call) {
  std::string name = call.question.Text("name");
  // Checked before the squad is touched, so a refused name changes nothing. Twenty still passes.
  if (utf8text::Length(name) > kLongestSquadName) return call.Refuse(Error::BadRequest);
  Squad& squad = SquadAskedFor(call);
  squad.name = name;
  squad.iconId = call.question.Number("iconId", 0, kLastIcon);
}

// The table has one entry per level, so its length is the highest level.
int LastLevel(Call& call) { return call.Data("tables").GetArray("expCards").Length(); }

void CardStats(Call& call) {
  Catalog& catalog = call.game.Cards();
  int id = call.question.Number("cardId");
  JSONObject card = catalog.Find(id);
  if (!card) return call.Refuse(Error::BadRequest);
  JSONArray levels;
  for (int level = 1; level <= LastLevel(call); ++level) {
    JSONObject row = JSONObject().Add("cardLevel", level);
    for (const char* value : {"attack", "health", "power"}) row.Add(value, catalog.AtLevel(card, value, level));
    levels.Add(row);
  }
  const Card* own = call.player.FindCard(id);
  // Stats are told for any card in the catalogue; level 0 tells the client that the player doesn't
  // own it.
  call.answer.Add("cardStats", levels)
      .Add("currentCardLevel", own ? own->level : 0)
      .Add("tournamentLevel", TournamentLevel(call.game));
}

/// One step up or down in level, evolution or quality.
void BoostCard(Call& call) {
  Card* card = call.player.FindCard(call.question.Number("cardId"));
  if (!card) return call.Refuse(Error::BadRequest);
  int step = call.question.Flag("minus") ? -1 : 1;
  switch (call.question.Number("type", 1, 3)) {
    case 1:
      card->level = std::clamp(card->level + step, 1, LastLevel(call));
      // Experience is set to the table's entry for the new level, so that the two agree. Levels
      // count from 1 and entries from 0: a step down from level 1 stays at 1 and reads entry 0.
      card->exp = call.Data("tables").GetArray("expCards").begin()[card->level - 1].AsInt();
      break;
    case 2: card->evolution = std::clamp(card->evolution + step, 0, 10); break;
    default: card->quality = std::clamp(card->quality + step, 0, 6);
  }
  Cards(call);
}

void CountNewCards(Player& player, JSONObject& badges) {
  badges.Add("newCards", std::ranges::count(player.cards, true, &Card::isNew));
}

// `BoostCard` is bound twice, for support staff and for moderators with the right to give
// resources.
const Area collection{{
                          {"/api/main/user_cards", Cards},
                          {"/api/main/user_decks", Squads},
                          {"/api/main/set_deck", SaveSquad},
                          {"/api/main/autoTeam", FillSquad},
                          {"/api/main/setNotNew", SeenCard},
                          {"/api/main/update_deck", NameSquad},
                          {"/api/profile/spells", SpellBook},
                          {"/api/main/card_stats", CardStats},
                          {"/api/admin/cardBoost", BoostCard, Who::Support},
                          {"/api/moder/cardBoost", BoostCard, Who::Moderator, Right::GiveResources},
                      },
                      {.toBadges = CountNewCards}};

}  // namespace
}  // namespace practice
