// Fights: how they are found, and everything that a client asks while it fights.

#include "practice/fight/Fights.h"

#include <algorithm>

#include "practice/Area.h"
#include "practice/Catalog.h"
#include "practice/arena/Arena.h"
#include "practice/pve/Bosses.h"

namespace practice {
namespace {

constexpr std::int64_t kFirstComputerId = 1'000'000;
constexpr int kEmotionsInAFight = 8;
constexpr int kLastStep = 1'000'000;
constexpr int kPlaces = 4;

struct InFight {
  Id fight = 0;
  KEPT(fight)
};

struct Search {
  int type = 0;  // of the fight
  double since = 0;
  double seen = 0;  // when the client last asked for an opponent
  KEPT(type, since, seen)

  /// A client that searches asks again every few seconds; one that is gone doesn't.
  bool IsAlive(double now) const { return now - seen < 12; }
  /// A client that was closed while it searched is told to go on; one that is searching must not be told.
  bool IsForgotten(double now) const { return now - seen > 5 && !IsGivenUp(now); }
  bool IsGivenUp(double now) const { return now - seen >= 120; }
};

struct Searches {
  std::map<Id, Search> byPlayer;
  KEPT(byPlayer)
};

Fighter BossAsFighter(Game& game, const JSONObject& boss) {
  Fighter fighter{.userId = kFirstComputerId + boss.GetInt("bossId"),
                  .name = boss.GetString("name"),
                  .level = boss.GetInt("level")};
  int position = 0;
  for (const JSONValue& cardId : boss.GetArray("squad")) {
    JSONObject card = game.Cards().Record({.cardId = cardId.AsInt(), .level = boss.GetInt("level")}, ++position);
    int health = card.GetInt("health") * boss.GetInt("health") / 100;  // the first ones are easy
    card.Add("health", health).Add("healthOri", health).Add("currentHealth", health);
    fighter.cards.Add(card.Add("hidden", false));  // the map shows who waits there
  }
  return fighter;
}

/// Somebody to fight when nobody else searches: about as strong as the player.
Fighter Stranger(Call& call, const Fighter& player) {
  Game& game = call.game;
  JSONArray names = call.Data("arena").GetArray("opponents");
  Fighter stranger{.userId = kFirstComputerId + 1000 + game.Roll(1000),
                   .name = names.begin()[game.Roll(names.Length())].AsString(),
                   .avatarId = game.Roll(4),
                   .level = player.level,
                   .league = player.league};
  std::vector<int> fighters, others;
  for (int id : game.Cards().Collectible())
    (game.Cards().Find(id).GetString("kind") == "melee" ? fighters : others).push_back(id);
  for (int position = 1; position <= kPlaces; ++position) {
    std::vector<int>& from = position <= 2 ? fighters : others;
    std::swap(from[game.Roll(static_cast<int>(from.size()))], from.back());
    int level = JSONObject(player.cards.begin()[position - 1]).GetInt("level");
    stranger.cards.Add(game.Cards().Record({.cardId = from.back(), .level = level}, position));
    from.pop_back();
  }
  return stranger;
}

int Step(const Call& call) { return call.question.Number("countStep", 0, kLastStep); }

/// The fight as the asking player sees it; no "pvp" without one.
void TellFight(Call& call) {
  Referee* fight = FightOf(call.player);
  if (!fight) return;
  Fighter& side = fight->Side(call.player);
  side.lastSeen = call.game.RealTime();
  fight->GoOn();
  if (call.question.Has("countStep") && !call.question.Has("from")) side.told = Step(call);
  call.answer.Add("pvp", fight->Answer(side));
}

void LookForOpponent(Call& call, const Fighter& fighter, const Referee::Terms& terms) {
  double now = call.game.RealTime();
  std::map<Id, Search>& searches = call.game.State<Searches>().byPlayer;
  std::erase_if(searches, [&](const auto& entry) { return entry.second.IsGivenUp(now); });
  for (const auto& [id, search] : searches) {
    if (id == call.player.id || !search.IsAlive(now) || search.type != terms.type) continue;
    Fighter other = AsFighter(*call.game.PlayerById(id));
    if (other.cards.Length() < kPlaces) continue;
    BeginFight(call.game, other, fighter, terms);
    return;
  }
  Search& own = searches[call.player.id];
  if (!own.IsAlive(now) || own.type != terms.type) own = {terms.type, now};
  own.seen = now;
  if (now - own.since >= call.game.Data("arena").GetNumber("searchSeconds"))
    BeginFight(call.game, fighter, Stranger(call, fighter), terms);
}

void FightBoss(Call& call, Fighter fighter, int bossId) {
  for (const JSONValue& value : call.Data("bosses").GetArray("bosses")) {
    JSONObject boss(value);
    if (boss.GetInt("bossId") != bossId) continue;
    boss.Add("stars", call.player.State<BossProgress>().StarsOf(bossId));
    fighter.spells.clear();
    BeginFight(call.game, fighter, BossAsFighter(call.game, boss), {.boss = boss});
    return;
  }
  call.Refuse(Error::BadRequest);
}

void Join(Call& call) {
  if (Referee* fight = FightOf(call.player); fight && !fight->IsOver()) {
    fight->Side(call.player).told = 0;  // a client that starts anew wants to know it all
    return TellFight(call);
  }
  LeaveFight(call.player);
  Fighter fighter = AsFighter(call.player);
  if (fighter.cards.Length() < kPlaces) return call.Refuse(Error::SquadIncomplete);

  Referee::Terms terms{.type = call.question.Number("type"),
                       .resurrections = call.game.Data("arena").GetInt("resurrections")};
  if (call.question.Has("bossId")) FightBoss(call, fighter, call.question.Number("bossId"));
  else if (call.question.Has("bot")) BeginFight(call.game, fighter, Stranger(call, fighter), terms);
  else LookForOpponent(call, fighter, terms);
  TellFight(call);
}

void Move(Call& call) {
  Referee* fight = FightOf(call.player);
  if (!fight) return;
  const Question& question = call.question;
  fight->GoOn();
  bool made = fight->Move(fight->Side(call.player), question.Number("from"), question.Number("action"),
                          question.Numbers("targets"), Step(call));
  if (!made) call.Warn(Error::MoveTooLate);
  TellFight(call);
}

void LetServerMove(Call& call, bool well) {
  Referee* fight = FightOf(call.player);
  if (!fight) return;
  fight->GoOn();
  fight->MoveFor(fight->Side(call.player), Step(call), well);
  TellFight(call);
}

void TimeOut(Call& call) { LetServerMove(call, false); }
void AutoMove(Call& call) { LetServerMove(call, true); }

void GiveUp(Call& call) {
  if (Referee* fight = FightOf(call.player)) fight->GiveUp(fight->Side(call.player));
  TellFight(call);
}

/// Leaves the search, a fight that is over, or one that is thereby lost.
void Close(Call& call) {
  call.game.State<Searches>().byPlayer.erase(call.player.id);
  GiveUp(call);
  LeaveFight(call.player);
}

void WinAtOnce(Call& call) {
  if (Referee* fight = FightOf(call.player)) fight->Win(fight->Side(call.player));
  TellFight(call);
}

void SetSpell(Call& call) {
  if (Referee* fight = FightOf(call.player))
    fight->ChooseSpell(fight->Side(call.player), call.question.Number("spellId"));
  TellFight(call);
}

void SetCard(Call& call) {
  if (Referee* fight = FightOf(call.player))
    fight->OfferCards(fight->Side(call.player), call.question.Number("position"));
  TellFight(call);
}

void ChooseCard(Call& call) {
  if (Referee* fight = FightOf(call.player)) fight->Resurrect(fight->Side(call.player), call.question.Number("cardId"));
  TellFight(call);
}

void SendEmotion(Call& call) {
  Referee* fight = FightOf(call.player);
  if (!fight) return;
  Fighter& side = fight->Side(call.player);
  if (++side.emotions > kEmotionsInAFight) return call.Refuse(Error::TooManyEmotes);
  side.emotion = call.question.Number("emoteId");
}

void SendAnimation(Call& call) {
  Referee* fight = FightOf(call.player);
  if (!fight) return;
  fight->Side(call.player).pointing =
      JSONObject().Add("action", call.question.Number("action")).Add("cardId", call.question.Number("cardId"));
}

void TellWhereabouts(Player& player, JSONObject& user) {
  Game& game = *player.game;
  auto fight = game.All<Referee>().find(std::as_const(player).State<InFight>().fight);
  const std::map<Id, Search>& searches = game.State<Searches>().byPlayer;
  bool forgotSearch = searches.contains(player.id) && searches.at(player.id).IsForgotten(game.RealTime());
  user.Add("inFight", fight != game.All<Referee>().end() && !fight->second.IsOver());
  user.Add("inQueue", forgotSearch ? 1 : 0);
}

const Area fights{{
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
                      {"/api/admin/pvpWin", WinAtOnce, Who::Tester},
                      {"/api/admin/giveUp", GiveUp, Who::Tester},
                  },
                  {.toPlayerBlock = TellWhereabouts}};

}  // namespace

Referee* FightOf(Player& player) { return player.game->Find<Referee>(player.State<InFight>().fight); }

Fighter AsFighter(Player& player) {
  Catalog& catalog = player.game->Cards();
  Fighter fighter{.isPlayer = true,
                  .userId = player.id,
                  .name = player.name,
                  .avatarId = player.avatarId,
                  .cardsBack = player.cardsBack,
                  .level = player.level,
                  .league = LeagueAnswer(player),
                  .spells = player.spells};
  // A kept player may own what the data files no longer have.
  std::erase_if(fighter.spells, [&](int id) { return !catalog.FindSpell(id); });
  int position = 0;
  for (int cardId : player.SquadById(player.squad).cards) {
    ++position;
    const Card* card = player.FindCard(cardId);
    if (card && catalog.Find(cardId)) fighter.cards.Add(catalog.Record(*card, position));
  }
  return fighter;
}

Referee& BeginFight(Game& game, Fighter first, Fighter second, Referee::Terms terms) {
  Catalog::InFights cards(game.Cards());
  Referee& fight = game.Add(Referee(game, first, second, std::move(terms)));
  for (const Fighter* side : {&first, &second}) {
    if (!side->isPlayer) continue;
    Player& player = *game.PlayerById(side->userId);
    LeaveFight(player);
    player.State<InFight>().fight = fight.id;
    game.State<Searches>().byPlayer.erase(player.id);
  }
  return fight;
}

void LeaveFight(Player& player) {
  Referee* fight = FightOf(player);
  if (!fight) return;
  player.State<InFight>().fight = 0;
  const Fighter& other = fight->Other(fight->Side(player));
  if (!other.isPlayer || FightOf(*player.game->PlayerById(other.userId)) != fight)
    player.game->Remove<Referee>(fight->id);
}

}  // namespace practice
