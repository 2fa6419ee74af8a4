#include "practice/fight/Referee.h"

#include <algorithm>

#include "fight/engine/CardJson.h"
#include "fight/engine/FightDefinitions.h"
#include "practice/Catalog.h"
#include "practice/Game.h"
#include "practice/arena/Arena.h"
#include "practice/fight/Opponent.h"

namespace practice {

namespace {

constexpr std::int64_t kGrace = 3000;   // milliseconds that a late move may still be on its way
constexpr std::int64_t kSplash = 7000;  // the two names before a fight between players
constexpr double kAwayAfter = 12;       // seconds without a question
constexpr int kAwayMoveSeconds = 10;    // nobody waits long for a player who is away
constexpr int kSpellSeconds = 15;

}  // namespace

Referee::Referee(Game& game, Fighter first, Fighter second, Terms terms)
    : game(&game), sides{std::move(first), std::move(second)}, terms(std::move(terms)) {
  uniqueId = std::to_string(game.chance() % 1'000'000'000'000);
  JSONObject rules(game.Data("arena"));
  bool starts = game.chance() % 2;
  JSONObject pvp;
  pvp.Add("starter", starts).Add("myTurn", starts);
  pvp.Add("currentTime", Milliseconds()).Add("startTime", Milliseconds());
  struct Keys {
    const char *cards, *id, *timeOut, *seed, *mana, *timeToSpell, *resurrectCards, *checkRes, *hideCardAfterRes;
  };
  constexpr Keys kKeys[] = {
      {"me", "userId", "timeOut", "seed", "mana", "timeToSpell", "resurrectCards", "checkRes", "hideCardAfterRes"},
      {"target", "enemyId", "enemyTimeOut", "enemySeed", "enemyMana", "enemyTimeToSpell", "enemyResurrectCards",
       "enemyCheckRes", "enemyHideCardAfterRes"}};
  for (int i = 0; i < 2; ++i) {
    Fighter& side = sides[i];
    const Keys& key = kKeys[i];
    side.lastSeen = game.RealTime();
    int resurrections = side.isPlayer ? this->terms.resurrections : 0;
    pvp.Add(key.cards, side.cards)
        .Add(key.id, side.userId)
        .Add(key.timeOut, rules.GetInt("moveSeconds"))
        .Add(key.seed, static_cast<std::int64_t>(game.chance() % 1'000'000'000))
        .Add(key.mana, rules.GetInt("startMana"))
        .Add(key.timeToSpell, side.spells.size() > 1 ? kSpellSeconds * 1000 : 0)
        .Add(key.resurrectCards, resurrections)
        .Add(key.checkRes, resurrections > 0)
        .Add(key.hideCardAfterRes, true);
  }
  fight.rules = Fight::FromJSON(pvp, sides[0].userId);
  for (Fighter& side : sides)
    if (side.spells.size() == 1 || (!side.isPlayer && !side.spells.empty()))
      ChooseSpell(side, side.spells[game.chance() % side.spells.size()]);
  thinksUntil = Milliseconds() + (this->terms.boss ? 2000 : kSplash);
}

JSONValue KeptFight::ToJson() const { return rules->ToJSON(rules->my).Add("userId", rules->my.getUserId()); }

void KeptFight::FromJson(const JSONValue& json) {
  JSONObject pvp(json);
  rules = Fight::FromJSON(pvp, pvp.GetLong("userId"));
}

std::int64_t Referee::Milliseconds() const { return static_cast<std::int64_t>(game->RealTime() * 1000); }

Fighter& Referee::Side(const Player& player) { return sides[0].userId == player.id ? sides[0] : sides[1]; }

void Referee::Note(const Fighter& side, int from, int act, const Positions& targets, int round, int step,
                   bool byServer) {
  JSONArray positions;
  for (std::int32_t target : targets) positions.Add(target);
  JSONObject record;
  record.Add("userId", side.userId).Add("from", from).Add("act", act).Add("targets", positions);
  record.Add("round", round).Add("countStep", step);
  moves.push_back({side.userId, step, byServer, record});
}

bool Referee::Play(Fighter& side, int from, int act, const Positions& targets, bool byServer) {
  if (IsOver()) return false;  // the rules would go on
  GameManager& engine = Engine(side);
  int round = fight->round.getRound();
  int step = fight->round.getCountStep();
  if (!engine.move(from, act, targets)) return false;
  Note(side, from, act, targets, round, step, byServer);
  LetThink(!engine.isMyTurn());
  End();
  return true;
}

/// The computer looks at what has just happened before it moves.
void Referee::LetThink(bool turnPassed) {
  const GameManager& onTurn = fight->my.isMyTurn() ? fight->my : fight->enemy;
  std::int64_t from = turnPassed ? std::max(onTurn.getTimeMove(), Milliseconds()) : Milliseconds() + 1000;
  double thinking = game->Data("arena").GetNumber("thinkingSeconds");
  thinksUntil = from + static_cast<std::int64_t>(thinking * 1000);
}

void Referee::Pass(Fighter& side) {
  GameManager& engine = Engine(side);
  for (int from = 1; from <= 4; ++from)
    if (engine.getMyCard(from)->isCanMove() && Play(side, from, GameManager::MOVE_ACTION_ATTACK, {}, true)) return;
  // Nobody stands any more: a card comes back, or the fight is lost.
  OfferCards(side, 1);
  if (side.offered.empty()) GiveUp(side);
  else Resurrect(side, side.offered.front());
}

void Referee::GoOn() {
  fight->round.setCurrentTime(Milliseconds());
  while (!IsOver()) {
    Fighter& side = fight->my.isMyTurn() ? sides[0] : sides[1];
    GameManager& engine = Engine(side);
    if (side.isPlayer) {
      bool away = game->RealTime() - side.lastSeen > kAwayAfter;
      engine.setTimeOut(away ? kAwayMoveSeconds : game->Data("arena").GetInt("moveSeconds"));
      if (!engine.isTimeOut(engine.getTimeToMove() + kGrace)) return;
      Pass(side);
    } else {
      if (Milliseconds() < thinksUntil) return;
      auto move = ChooseMove(*fight.rules);
      if (!move || !Play(side, move->from, move->act, move->targets, true)) Pass(side);
    }
  }
}

bool Referee::Move(Fighter& side, int from, int act, const std::vector<int>& targets, int countStep) {
  Positions positions(targets);
  JSONArray chosen;
  for (int target : targets) chosen.Add(target);
  auto same = [&](const Done& move) {
    return move.userId == side.userId && move.countStep == countStep && !move.byServer &&
           move.record.GetInt("from") == from && move.record.GetInt("act") == act &&
           move.record.GetArray("targets").ToString() == chosen.ToString();
  };
  side.told = countStep + 1;
  if (std::ranges::any_of(moves, same)) return true;
  return countStep == fight->round.getCountStep() && Play(side, from, act, positions, false);
}

void Referee::MoveFor(Fighter& side, int countStep, bool well) {
  if (IsOver() || countStep != fight->round.getCountStep() || !Engine(side).isMyTurn()) return;
  auto move = well ? ChooseMove(*fight.rules) : std::nullopt;
  if (!move || !Play(side, move->from, move->act, move->targets, true)) Pass(side);
}

void Referee::ChooseSpell(Fighter& side, int spellId) {
  GameManager& engine = Engine(side);
  if (engine.getSpellCard() || std::ranges::find(side.spells, spellId) == side.spells.end()) return;
  JSONObject record = game->Cards().SpellRecord(spellId).Add("canMove", engine.isMyTurn());
  engine.setSpellCard(std::move(*FightDefinitions::Source().GetSpellCardObject(record, side.userId)));
}

void Referee::OfferCards(Fighter& side, int position) {
  side.offered.clear();
  const GameManager& engine = Engine(side);
  const UserPvpCard* dead = engine.getMyCard(position);
  if (!side.isPlayer || !dead || !dead->isDead() || engine.getResurrectCards() < 1) return;
  side.placeOfDead = position;
  auto fights = [&](int cardId) {
    return std::ranges::any_of(engine.getMyDeck(), [&](auto* card) { return card->getCardId() == cardId; });
  };
  for (const Card& card : game->PlayerById(side.userId)->cards)
    if (!fights(card.cardId)) side.offered.push_back(card.cardId);
}

void Referee::Resurrect(Fighter& side, int cardId) {
  if (std::ranges::find(side.offered, cardId) == side.offered.end()) return;
  side.offered.clear();
  JSONObject record = game->Cards().Record(*game->PlayerById(side.userId)->FindCard(cardId), side.placeOfDead);
  UserPvpCard card = game->Cards().Newcomer(record, side.userId);
  int round = fight->round.getRound();
  int step = fight->round.getCountStep();
  if (!Engine(side).resurrectCard(card)) return;
  Note(side, side.placeOfDead, GameManager::MOVE_RESURRECT, {}, round, step, true);
  moves.back().record.Add("card", record);
  LetThink(!Engine(side).isMyTurn());
  End();
}

void Referee::GiveUp(Fighter& side) {
  if (IsOver()) return;
  side.gaveUp = true;
  Win(Other(side));
}

void Referee::Win(Fighter& side) {
  if (IsOver()) return;
  Engine(side).setWinner(true);
  Engine(Other(side)).setWinner(false);
  fight->round.setFinish(true);
  End();
}

void Referee::End() {
  if (!IsOver() || ended) return;
  ended = true;
  for (Fighter& side : sides)
    if (side.isPlayer) side.reward = GiveReward(*game->PlayerById(side.userId), *this, side);
}

JSONObject Referee::Answer(Fighter& side) {
  Fighter& other = Other(side);
  const GameManager& engine = Engine(side);
  JSONObject pvp = fight->ToJSON(engine);
  pvp.Remove("userId");  // a player's own fight

  JSONArray news;
  for (const Done& move : moves)
    if (move.countStep >= side.told && (side.told == 0 || move.byServer || move.userId != side.userId))
      news.Add(move.record);
  side.told = fight->round.getCountStep();
  pvp.Add("lastMove", news);

  pvp.Add("uniqueId", uniqueId).Add("type", terms.type).Add("boss", static_cast<bool>(terms.boss));
  pvp.Add("enemyName", other.name).Add("enemyAvatarId", other.avatarId).Add("enemyLevel", other.level);
  if (side.league) pvp.Add("league", side.league);
  if (other.league) pvp.Add("enemyLeague", other.league);
  if (other.isPlayer) pvp.Add("enemyActiveCardsBack", other.cardsBack);
  if (terms.boss) {
    pvp.Add("bossInfo", JSONObject()
                            .Add("bossId", terms.boss.Get("bossId"))
                            .Add("cardId", terms.boss.Get("cardId"))
                            .Add("chapter", terms.boss.Get("chapter"))
                            .Add("minion", terms.boss.Get("minion"))
                            .Add("stars", terms.boss.Get("stars")));
  }

  int alive = GameRound::getAlive(engine.getMyDeck()), against = GameRound::getAlive(engine.getEnemyDeck());
  pvp.Add("giveUp", other.gaveUp).Add("canGiveUp", fight->round.getRound() >= 2 && alive < against);
  pvp.Add("timer", false).Add("observers", 0);
  if (other.emotion) pvp.Add("emotion", std::exchange(other.emotion, 0));
  if (other.pointing) pvp.Add("animateMove", std::exchange(other.pointing, JSONObject::None()));

  JSONArray spells, appeal;
  if (!engine.getSpellCard())
    for (int spell : side.spells) spells.Add(game->Cards().SpellRecord(spell));
  for (int cardId : side.offered)
    appeal.Add(game->Cards().Record(*game->PlayerById(side.userId)->FindCard(cardId), side.placeOfDead));
  pvp.Add("spells", spells).Add("appealCards", appeal);
  if (side.reward) pvp.Add("reward", side.reward);
  return pvp;
}

}  // namespace practice
