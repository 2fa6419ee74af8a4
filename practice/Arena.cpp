// Fights: how they are found, and everything that a client asks while it fights.

#include <algorithm>

#include "practice/Fight.h"
#include "practice/Operations.h"

namespace {

// TooLate answers a move that the fight did not take, SquadIncomplete a squad of fewer than four
// cards, TiredOfTalking the ninth emotion in a fight.
enum Refused { TooLate = 410, SquadIncomplete = 411, TiredOfTalking = 424 };
enum FightType { ArenaFight = 0, Tournament = 1, IceArena = 7 };

// Boss 3 gets 1000003, and strangers get 1001000 to 1001999, so the two kinds stay apart as long
// as boss ids are below 1000.
constexpr std::int64_t kFirstComputerId = 1'000'000;
constexpr int kEmotionsInAFight = 8;

PracticeFighter AsFighter(Call& call, PracticePlayer& player) {
  PracticeFighter fighter{.player = &player,
                          .userId = player.id,
                          .name = player.user.GetString("name"),
                          .avatarId = player.Number("avatarId"),
                          .level = player.Number("level"),
                          .league = LeagueAnswer(call.game, player),
                          .spells = player.spells};
  int position = 0;
  // The position counts on even when the player has no card for an id: if the second of four is
  // missing, the others stand at 1, 3 and 4, and Join refuses the squad for its length.
  for (int cardId : player.Squad(player.squad).cards) {
    ++position;
    if (const PracticeCard* card = player.Card(cardId)) fighter.cards.Add(call.game.cards.Record(*card, position));
  }
  return fighter;
}

PracticeFighter AsFighter(Call& call, const JSONObject& boss) {
  PracticeFighter fighter{.userId = kFirstComputerId + boss.GetInt("bossId"),
                          .name = boss.GetString("name"),
                          .level = boss.GetInt("level")};
  int position = 0;
  for (const JSONValue& cardId : boss.GetArray("squad")) {
    JSONObject card = call.game.cards.Record({.cardId = cardId.AsInt(), .level = boss.GetInt("level")}, ++position);
    // The boss's "health" is a percentage, and the division drops the fraction: 850 at 60 gives
    // 510. All three keys get the same number, so that the card starts at full health by its own
    // measure.
    int health = card.GetInt("health") * boss.GetInt("health") / 100;  // the first ones are easy
    card.Add("health", health).Add("healthOri", health).Add("currentHealth", health);
    fighter.cards.Add(card.Add("hidden", false));  // the map shows who waits there
  }
  return fighter;
}

/// Somebody to fight when nobody else searches: about as strong as the player.
PracticeFighter Stranger(Call& call, const PracticeFighter& player) {
  // A number from 0 to below - 1; below must not be 0.
  auto chance = [&](int below) { return static_cast<int>(call.game.chance() % below); };
  JSONArray names = JSONObject(call.Data("arena")).GetArray("opponents");
  PracticeFighter stranger{.userId = kFirstComputerId + 1000 + chance(1000),
                           .name = names.begin()[chance(names.Length())].AsString(),
                           .avatarId = chance(4),
                           .level = player.level,
                           .league = player.league};
  // Cards are drawn from two heaps, the melee ones for positions 1 and 2 and the rest for 3 and 4,
  // so each heap needs at least two cards that aren't hidden.
  std::vector<int> fighters, others;
  for (const JSONValue& value : JSONObject(call.game.Data("cards")).GetArray("cards")) {
    JSONObject card(value);
    if (card.GetBoolean("hidden")) continue;
    (card.GetString("kind") == "melee" ? fighters : others).push_back(card.GetInt("id"));
  }
  for (int position = 1; position <= 4; ++position) {
    std::vector<int>& from = position <= 2 ? fighters : others;
    // Moves a random card to the end, from where it is used and then removed, so that no card is
    // drawn twice.
    std::swap(from[chance(static_cast<int>(from.size()))], from.back());
    // Each card copies the level of the player's card in the same place. This reads four cards,
    // which Join has made sure of.
    int level = JSONObject(player.cards.begin()[position - 1]).GetInt("level");
    stranger.cards.Add(call.game.cards.Record({.cardId = from.back(), .level = level}, position));
    from.pop_back();
  }
  return stranger;
}

// Both players share one fight, and each lets go of it separately. A fighter without a player is
// the computer's and has nothing to be told.
void Begin(Call& call, PracticeFighter first, PracticeFighter second, PracticeFight::Terms terms) {
  auto fight = std::make_shared<PracticeFight>(call.game, first, second, std::move(terms));
  for (PracticePlayer* player : {first.player, second.player}) {
    if (!player) continue;
    player->fight = fight;
    player->searchingSince = 0;
  }
}

/// The fight as the asking player sees it; no "pvp" without one.
void TellFight(Call& call) {
  if (!call.player.fight) return;
  PracticeFight& fight = *call.player.fight;
  PracticeFighter& side = fight.Side(call.player);
  side.lastSeen = call.game.now();
  fight.GoOn();
  // With "from" the request is a move, and "countStep" belongs to that move. Otherwise it says how
  // far the client has come, which decides what it is told next.
  if (call.question.Has("countStep") && !call.question.Has("from")) side.told = call.question.Number("countStep");
  call.answer.Add("pvp", fight.Answer(side));
}

// Runs anew with each request to join, until somebody is found. Another player who searches for
// the same type is taken at once; after "searchSeconds" a stranger steps in. With a patience of 10
// and a search begun at 100, a request at 105 still waits and one at 110 gets the stranger.
void Search(Call& call, const PracticeFighter& fighter, PracticeFight::Terms terms) {
  PracticePlayer& player = call.player;
  double now = call.game.now();
  for (PracticePlayer& other : call.game.Players()) {
    if (&other == &player || !other.IsSearching(now) || other.searchingFor != terms.type) continue;
    return Begin(call, AsFighter(call, other), fighter, std::move(terms));
  }
  // The clock starts again only if the last search has lapsed or was for another type; otherwise
  // the waiting of earlier requests would be lost and the stranger would never come.
  if (!player.IsSearching(now) || player.searchingFor != terms.type) player.searchingSince = now;
  player.searchingSeen = now;
  player.searchingFor = terms.type;
  double patience = JSONObject(call.game.Data("arena")).GetNumber("searchSeconds");
  if (now - player.searchingSince >= patience) Begin(call, fighter, Stranger(call, fighter), std::move(terms));
}

// Serves to begin a fight, to go on searching and to return to a fight that still runs. While the
// search lasts, the answer has no "pvp".
void Join(Call& call) {
  PracticePlayer& player = call.player;
  if (player.fight && !player.fight->IsOver()) {
    player.fight->Side(player).told = 0;  // a client that starts anew wants to know it all
    return TellFight(call);
  }
  // Lets go of a fight that is over; an opponent who still looks at it keeps it alive.
  player.fight = nullptr;
  PracticeFighter fighter = AsFighter(call, player);
  if (fighter.cards.Length() < 4) return call.Refuse(SquadIncomplete);

  PracticeFight::Terms terms{.type = call.question.Number("type"),
                             .resurrections = JSONObject(call.game.Data("arena")).GetInt("resurrections")};
  if (call.question.Has("bossId")) {
    int bossId = call.question.Number("bossId");
    for (const JSONValue& value : JSONObject(call.Data("bosses")).GetArray("bosses"))
      if (JSONObject boss(value); boss.GetInt("bossId") == bossId) terms.boss = boss.Add("stars", player.stars[bossId]);
    // Against a boss there are no resurrections and the player's spells stay away.
    terms.resurrections = 0;
    fighter.spells.clear();
    // An unknown "bossId" leaves the terms without a boss, so no fight begins and the answer has
    // no "pvp".
    if (terms.boss) Begin(call, fighter, AsFighter(call, terms.boss), terms);
  } else {
    // With "bot" the stranger comes at once, without a search.
    if (call.question.Has("bot")) Begin(call, fighter, Stranger(call, fighter), std::move(terms));
    else Search(call, fighter, std::move(terms));
  }
  TellFight(call);
}

void Enter(Call& call) {
  PracticePlayer& player = call.player;
  if (player.fight && player.fight->IsOver()) player.fight = nullptr;
  std::vector<PracticePlayer*> best;
  for (PracticePlayer& other : call.game.Players()) best.push_back(&other);
  // The lower league id comes first, whatever the rating: league 1 with 50 stands above league 2
  // with 900. Within a league more rating wins, then more stars; the id settles ties, so the order
  // doesn't change between requests.
  std::ranges::sort(best, [](const PracticePlayer* a, const PracticePlayer* b) {
    return std::tuple(a->league.id, -a->league.rating, -a->league.stars, a->id) <
           std::tuple(b->league.id, -b->league.rating, -b->league.stars, b->id);
  });
  if (best.size() > 100) best.resize(100);
  JSONArray rating;
  for (const PracticePlayer* other : best)
    rating.Add(JSONObject()
                   .Add("place", rating.Length() + 1)
                   .Add("userId", other->id)
                   .Add("name", other->user.GetString("name"))
                   .Add("rating", other->league.rating)
                   .Add("league", other->league.id)
                   .Add("avatarId", other->Number("avatarId"))
                   .Add("gold", 0)
                   .Add("silver", 0));
  call.answer.Add("league", LeagueAnswer(call.game, player)).Add("date", "").Add("pvpRating", rating);
  // Counts the rows that are sent, at most 100, not the players there are.
  call.answer.Add("bestsCount", rating.Length()).Add("iceArena", false).Add("iceArenaRewardType", 1);
}

void Move(Call& call) {
  if (!call.player.fight) return;
  PracticeFight& fight = *call.player.fight;
  PracticeFighter& side = fight.Side(call.player);
  // The fight goes on before the move is tried, so that the move meets its present state and not
  // that of the last request.
  fight.GoOn();
  std::vector<int> targets;
  // The targets come as the text of a JSON array, such as "[3,7]".
  for (const JSONValue& target : JSONArray::Parse(call.question.Text("targets"))) targets.push_back(target.AsInt());
  const Question& question = call.question;
  bool made =
      fight.Move(side, question.Number("from"), question.Number("action"), targets, question.Number("countStep"));
  // The fight is told even then, so that the client sees where it really stands.
  if (!made) call.Refuse(TooLate);
  TellFight(call);
}

// The server picks the move in the player's place; `well` is the only difference between a timeout
// and an automatic move.
void LetServerMove(Call& call, bool well) {
  if (!call.player.fight) return;
  PracticeFight& fight = *call.player.fight;
  fight.GoOn();
  fight.MoveFor(fight.Side(call.player), call.question.Number("countStep"), well);
  TellFight(call);
}

void TimeOut(Call& call) { LetServerMove(call, false); }
void AutoMove(Call& call) { LetServerMove(call, true); }

/// Leaves the search, a fight that is over, or one that is thereby lost.
void Close(Call& call) {
  PracticePlayer& player = call.player;
  // Comes before the look at the fight, since a player who only searches has none.
  player.searchingSince = 0;
  if (!player.fight) return;
  player.fight->GiveUp(player.fight->Side(player));
  // Told before the player lets go of the fight; afterwards there would be no "pvp" to send.
  TellFight(call);
  player.fight = nullptr;
}

// Unlike Close, this leaves the player in the fight, so that its end can still be asked for.
void GiveUp(Call& call) {
  if (call.player.fight) call.player.fight->GiveUp(call.player.fight->Side(call.player));
  TellFight(call);
}

void WinAtOnce(Call& call) {
  if (call.player.fight) call.player.fight->Win(call.player.fight->Side(call.player));
  TellFight(call);
}

void SetSpell(Call& call) {
  if (call.player.fight)
    call.player.fight->ChooseSpell(call.player.fight->Side(call.player), call.question.Number("spellId"));
  // Does nothing without a fight, so this needs no check of its own; the same holds for the
  // functions around it.
  TellFight(call);
}

void SetCard(Call& call) {
  if (call.player.fight)
    call.player.fight->OfferCards(call.player.fight->Side(call.player), call.question.Number("position"));
  TellFight(call);
}

void ChooseCard(Call& call) {
  if (call.player.fight)
    call.player.fight->Resurrect(call.player.fight->Side(call.player), call.question.Number("cardId"));
  TellFight(call);
}

void SendEmotion(Call& call) {
  if (!call.player.fight) return;
  PracticeFighter& side = call.player.fight->Side(call.player);
  // Counted before it is compared: the eighth emotion passes, the ninth is refused and leaves the
  // last one as it was. The count belongs to the side, so a new fight starts from nothing.
  if (++side.emotions > kEmotionsInAFight) return call.Refuse(TiredOfTalking);
  side.emotion = call.question.Number("emoteId");
}

void SendAnimation(Call& call) {
  // Each sign replaces the one before.
  if (!call.player.fight) return;
  call.player.fight->Side(call.player).pointing =
      JSONObject().Add("action", call.question.Number("action")).Add("cardId", call.question.Number("cardId"));
}

void Accept(Call&) {}

}  // namespace

// TellFight and GiveUp each serve two addresses, so a change to either shows at both.
std::vector<Operation> ArenaOperations() {
  return {
      {"/api/pvp/enter", Enter},
      {"/api/pvp/join", Join},
      {"/api/pvp", TellFight},
      {"/api/pvp/last", TellFight},
      {"/api/pvp/move", Move},
      {"/api/pvp/timeout", TimeOut},
      {"/api/pvp/autoMove", AutoMove},
      {"/api/pvp/setSpell", SetSpell},
      {"/api/pvp/setCard", SetCard},
      {"/api/pvp/chooseCard", ChooseCard},
      {"/api/pvp/giveUp", GiveUp},
      {"/api/pvp/close", Close},
      {"/api/pvp/sendEmotion", SendEmotion},
      {"/api/pvp/sendAnimation", SendAnimation},
      {"/api/pvp/saveError", Accept},
      {"/api/admin/pvpWin", WinAtOnce},
      {"/api/admin/giveUp", GiveUp},
  };
}
