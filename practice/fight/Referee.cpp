/*
 * Carries a fight between two sides from its opening to the rewards, on top of the rules engine.
 * The opening record feeds the engine and is kept for replays. From then on moves, summons and
 * mana change the engine and are appended to `moves` under the step they happened at, from which
 * players, watchers and recordings are told. Nothing here runs by itself: GoOn catches up with the
 * clock and lets computers and late players move. Whatever finishes the fight reaches End, which
 * pays out once.
 */
#include "practice/fight/Referee.h"

#include <algorithm>
#include <cctype>

#include "fight/engine/Fight.h"
#include "fight/engine/FightDefinitions.h"
#include "practice/Catalog.h"
#include "practice/competitions/Festival.h"
#include "practice/fight/Opponent.h"

namespace practice {
namespace {

constexpr std::int64_t kGrace = 3000;  // milliseconds that a late move may still be on its way
constexpr double kAwayAfter = 12;      // seconds without a request
constexpr int kAwayMoveSeconds = 10;   // nobody waits long for a player who is away
constexpr int kSpellSeconds = 15;
constexpr int kEndlessMoveSeconds = 1'000'000;  // clients need a number
constexpr int kEmotionsInAFight = 8;
constexpr std::size_t kCardsToChooseFrom = 3;  // for a summon; a client shows four at most

struct Keys {
  const char *cards, *id, *timeOut, *seed, *mana, *timeToSpell, *resurrectCards, *checkRes, *hideCardAfterRes, *spell;
};
// The row is the side's index in `sides`: the first side's values go under the plain names, the
// second's under the others.
constexpr Keys kKeys[] = {{"me", "userId", "timeOut", "seed", "mana", "timeToSpell", "resurrectCards", "checkRes",
                           "hideCardAfterRes", "spellCard"},
                          {"target", "enemyId", "enemyTimeOut", "enemySeed", "enemyMana", "enemyTimeToSpell",
                           "enemyResurrectCards", "enemyCheckRes", "enemyHideCardAfterRes", "enemySpellCard"}};

/// The opening of a fight as the second side sees it.
JSONObject Turned(const JSONObject& opening) {
  constexpr std::pair<const char*, const char*> kPairs[] = {
      {"me", "target"},
      {"userId", "enemyId"},
      {"changeSpellAfterUse", "enemy\u0421hangeSpellAfterUse"}};  // with a Cyrillic letter
  // Works in both directions: "seed" becomes "enemySeed" and "enemySeed" becomes "seed". A key
  // that isn't listed keeps its name, so a new one that belongs to a side must be listed here, or
  // a turned replay gives it to the wrong side.
  auto counterpart = [&](std::string key) -> std::string {
    for (auto [own, other] : kPairs)
      if (key == own || key == other) return key == own ? other : own;
    for (std::string own : {"timeOut", "seed", "mana", "timeToSpell", "resurrectCards", "checkRes", "hideCardAfterRes",
                            "canMoveAfterRes", "spellCard", "firstCrit", "spellsPool", "spellFFProbability"}) {
      std::string other = "enemy" + std::string(1, static_cast<char>(std::toupper(own[0]))) + own.substr(1);
      if (key == own || key == other) return key == own ? other : own;
    }
    return key;
  };
  JSONObject turned;
  for (const JSONMember& member : opening) turned.Add(counterpart(member.key), member.value);
  return turned.Add("starter", !opening.GetBoolean("starter")).Add("myTurn", !opening.GetBoolean("myTurn"));
}

const std::vector<Card>& CardsToSummon(Game& game, const Referee::Side& side) {
  // Lent cards replace the player's own collection, they don't add to it.
  return side.fighter.lent ? *side.fighter.lent : game.Players().at(side.fighter.userId).cards;
}

/// One of those as it would take the dead one's place.
JSONObject Summoned(Game& game, const Referee::Side& side, int cardId) {
  // The card must still be there, as the result of the search isn't checked. Callers run
  // DropLostOffers first.
  Card card = *std::ranges::find(CardsToSummon(game, side), cardId, &Card::cardId);
  if (const std::optional<Card>& model = side.fighter.summonsLike)
    std::tie(card.level, card.evolution, card.quality) = std::tie(model->level, model->evolution, model->quality);
  return game.Cards().Record(card, side.placeOfDead);
}

/// The staff may take a card away while it is on offer.
void DropLostOffers(Game& game, Referee::Side& side) {
  std::erase_if(side.offered,
                [&](int cardId) { return !std::ranges::count(CardsToSummon(game, side), cardId, &Card::cardId); });
}

JSONObject SpellOf(Game& game, const Fighter& fighter, int spellId) {
  return game.Cards().SpellRecord(spellId, fighter.cards);
}

}  // namespace

// A copy gets an engine of its own, so moves on one don't show in the other. An empty one stays
// empty.
KeptFight::KeptFight(const KeptFight& other) : rules(other.rules ? other.rules->Copy() : nullptr) {}

// Written from the view of `my`, whose id FromJson reads back as "userId", so both sides keep
// their places. There must be rules to write.
JSONValue KeptFight::ToJson() const { return rules->ToJSON(rules->my); }

void KeptFight::FromJson(const JSONValue& json) {
  JSONObject pvp(json);
  rules = Fight::FromJSON(pvp, pvp.GetLong("userId"));
  // The rules restart the clock of a side whose opponent has no move left.
  rules->my.setTimeMove(pvp.GetLong("timeMove"));
  rules->enemy.setTimeMove(pvp.GetLong("enemyMove"));
}

Referee::Referee(Game& game, Fighter first, Fighter second, Terms given)
    : game(&game), sides{{{std::move(first)}, {std::move(second)}}}, terms(std::move(given)) {
  // Fewer than thirteen digits and nothing else: OfferCards turns it back into a number.
  uniqueId = std::to_string(game.chance() % 1'000'000'000'000);
  // Tells whether the first side starts. The argument of value_or is evaluated in any case, so the
  // roll is used up even when the terms decide, and later rolls don't shift. The same goes for the
  // seeds below.
  bool starts = terms.firstStarts.value_or(game.Roll(2));
  opening.Add("starter", starts).Add("myTurn", starts);
  opening.Add("currentTime", Milliseconds()).Add("startTime", Milliseconds());
  for (int i = 0; i < 2; ++i) {
    const Fighter& fighter = sides[i].fighter;
    const Keys& key = kKeys[i];
    sides[i].lastSeen = game.RealTime();
    // A computer can bring back as many cards as it has in reserve; a player has a plain number of
    // resurrections.
    int resurrections = fighter.isPlayer ? fighter.resurrections : static_cast<int>(fighter.reserve.size());
    opening.Add(key.cards, fighter.cards)
        .Add(key.id, fighter.userId)
        .Add(key.timeOut, MoveSeconds())
        .Add(key.seed, fighter.seed.value_or(game.Roll(1'000'000'000)))
        .Add(key.mana, fighter.mana.value_or(game.Data("arena").GetInt("startMana")))
        .Add(key.timeToSpell, fighter.isPlayer && fighter.spells.size() > 1 ? kSpellSeconds * 1000 : 0)
        .Add(key.resurrectCards, resurrections)
        .Add(key.checkRes, resurrections > 0)
        .Add(key.hideCardAfterRes, true);
  }
  // These have to be in before the next line, where the engine is made from the opening.
  for (const JSONMember& rule : terms.rules) opening.Add(rule);
  fight.rules = Fight::FromJSON(opening, sides[0].fighter.userId);
  for (Side& side : sides) {
    // The rules do this themselves only for cards that come later.
    for (int position = 1; position <= 4; ++position)
      if (UserPvpCard* card = Engine(side).getMyCard(position))
        GameManager::tournamentCardProcessing(*card, Engine(side).getTournamentType());
    // A single spell needs no choice, and a computer draws one of its own at once. A player with
    // several gets time to choose and calls ChooseSpell later. This needs the engine, so it can't
    // move up into the loop above.
    const std::vector<int>& spells = side.fighter.spells;
    if (spells.size() == 1 || (!side.fighter.isPlayer && !spells.empty()))
      ChooseSpell(side, spells[game.chance() % spells.size()]);
  }
  // The computer holds still while clients show the splash screen.
  thinksUntil = Milliseconds() + terms.splashSeconds * 1000;
}

std::int64_t Referee::Milliseconds() const { return static_cast<std::int64_t>(game->RealTime() * 1000); }

int Referee::MoveSeconds() const {
  // The number is only for clients. GoOn checks for kNoTimeLimit itself and never lets such a move
  // run out.
  if (terms.moveSeconds == Terms::kNoTimeLimit) return kEndlessMoveSeconds;
  return terms.moveSeconds.value_or(game->Data("arena").GetInt("moveSeconds"));
}

// Sides are told apart by address, so it must be given an element of `sides`; a copy would count
// as the second side.
GameManager& Referee::Engine(const Side& side) { return &side == &sides[0] ? fight->my : fight->enemy; }

Referee::Side& Referee::OnTurn() { return sides[fight->my.isMyTurn() ? 0 : 1]; }

bool Referee::IsOver() const { return fight->round.isFinish(); }

// Moves.

Referee::Done Referee::Next(const Side& side) const {
  // To be taken before the engine changes: a move is recorded under the round and step it was made
  // in, not those it leads to.
  return {.userId = side.fighter.userId, .round = fight->round.getRound(), .countStep = fight->round.getCountStep()};
}

bool Referee::Play(Side& side, const ScriptedMove& move, bool byServer) {
  if (IsOver()) return false;  // the rules would go on
  Done done = Next(side);
  // A refused move leaves no trace in `moves`, and callers rely on the false to try something
  // else.
  if (!Engine(side).move(move.from, move.act, Positions(move.targets))) return false;
  std::tie(done.from, done.act, done.targets, done.byServer) = std::tie(move.from, move.act, move.targets, byServer);
  moves.push_back(std::move(done));
  side.offered.clear();  // or the choice would open again by itself
  LetThink(!Engine(side).isMyTurn());
  // Comes after the recording, so that a mode's onEnd already finds the last move.
  End();
  return true;
}

/// The computer looks at what has just happened before it moves.
void Referee::LetThink(bool turnPassed) {
  // Already now, so that a prompt scripted move comes without a pause.
  thinksUntil = Milliseconds();
  const std::vector<ScriptedMove>& script = OnTurn().fighter.script;
  if (!script.empty() && script.front().isPrompt) return;
  // The clock of the side that comes on turn may start later than now, and then thinking starts
  // there too. A side that goes on moving gets a second extra: with 2 thinkingSeconds it moves
  // after 3.
  std::int64_t from = turnPassed ? std::max(Engine(OnTurn()).getTimeMove(), Milliseconds()) : Milliseconds() + 1000;
  thinksUntil = from + static_cast<std::int64_t>(game->Data("arena").GetNumber("thinkingSeconds") * 1000);
}

void Referee::PlayComputer(Side& side, int skill) {
  // One step for each call: a card from the reserve, else the next scripted move, else a chosen
  // one. A summon returns at once, so LetThink's pause comes before the next step.
  if (SummonReserve(side)) return;
  std::vector<ScriptedMove>& script = side.fighter.script;
  if (!script.empty()) {
    // Taken off the script before it is tried: one that the rules refuse is dropped, and the
    // computer chooses for itself instead.
    ScriptedMove scripted = std::move(script.front());
    script.erase(script.begin());
    if (Play(side, scripted, true)) return;
  }
  std::mt19937_64 luck(Engine(side).getSeed() + fight->round.getCountStep());  // so fixed seeds fix the whole fight
  PlayChosen(side, ChooseMove(*fight.rules, skill, luck()));
}

void Referee::PlayChosen(Side& side, const std::optional<StatePvpMove>& move) {
  if (!move || !Play(side, {move->from, move->act, {move->targets.begin(), move->targets.end()}}, true)) Pass(side);
}

void Referee::Pass(Side& side) {
  // Passing is a move without targets by the first card that can make one.
  for (int from = 1; from <= 4; ++from)
    if (Engine(side).getMyCard(from)->isCanMove() && Play(side, {.from = from}, true)) return;
  // Nobody stands any more: a card comes back, or the fight is lost.
  if (!SummonFor(side)) GiveUp(side);
}

void Referee::LeaveToComputer(Side& side) {
  // From here on the side counts as a computer: it is offered no cards to summon, and End gives it
  // no reward.
  side.fighter.isAwaited = side.fighter.isPlayer = false;
  if (const std::vector<int>& spells = side.fighter.spells; !spells.empty())
    ChooseSpell(side, spells[game->chance() % spells.size()]);
}

void Referee::GoOn() {
  // The engine has no clock of its own here; isTimeOut below depends on this time.
  fight->round.setCurrentTime(Milliseconds());
  // An awaited player who hasn't come by the end of the splash screen is replaced for the whole
  // fight.
  for (Side& side : sides)
    if (side.fighter.isAwaited && game->RealTime() - side.lastSeen > terms.splashSeconds) LeaveToComputer(side);
  // Several moves may be due at once. It goes on until the fight is over or the side on turn still
  // has time.
  while (!IsOver()) {
    Side& side = OnTurn();
    if (!side.fighter.isPlayer) {
      if (Milliseconds() < thinksUntil) return;
      PlayComputer(side, side.fighter.skill);
      continue;
    }
    if (terms.moveSeconds == Terms::kNoTimeLimit) return;
    GameManager& engine = Engine(side);
    bool isAway = game->RealTime() - side.lastSeen > kAwayAfter;
    // Set anew on each call, so a player who comes back has the full time again. With 30 seconds
    // for a move, one who is away gets 10; with 8, it stays at 8. The grace is added below.
    engine.setTimeOut(isAway ? std::min(kAwayMoveSeconds, MoveSeconds()) : MoveSeconds());
    if (!engine.isTimeOut(engine.getTimeToMove() + kGrace)) return;
    Pass(side);
  }
}

void Referee::PlayOut(const Chooser& first) {
  Catalog::InFights cards(game->Cards());
  while (!IsOver()) {
    Side& side = OnTurn();
    // No clock is looked at, so the fight is decided within this call. Without a chooser the
    // computer plays both sides; with one, a missing or refused choice becomes a pass.
    if (first && &side == &First()) PlayChosen(side, first(*fight.rules));
    else PlayComputer(side, side.fighter.skill);
  }
}

bool Referee::Move(Side& side, int from, int act, const std::vector<int>& targets, int countStep) {
  // A client that got no answer sends its move again. That counts as success and isn't played
  // twice. A move made by the server in the player's place doesn't match.
  auto same = [&](const Done& move) {
    return move.userId == side.fighter.userId && move.countStep == countStep && !move.byServer && move.from == from &&
           move.act == act && move.targets == targets;
  };
  // The client knows what it has just done: after its move at step 7, Answer tells from step 8 on.
  side.told = countStep + 1;
  if (std::ranges::any_of(moves, same)) return true;
  // A move meant for another step is refused, for the board has changed since.
  return countStep == fight->round.getCountStep() && Play(side, {from, act, targets}, false);
}

void Referee::MoveFor(Side& side, int countStep, bool well) {
  // A request for a step that is already past does nothing, so a repeated one can't move twice.
  if (IsOver() || countStep != fight->round.getCountStep() || !Engine(side).isMyTurn()) return;
  if (!well) return Pass(side);
  // One that may strike at once comes as soon as there is a place. Where summons are scarce, they wait for the worst.
  if (Engine(side).isCanMoveAfterRes() && SummonFor(side)) return;
  PlayComputer(side, game->Data("arena").GetInt("autoSkill"));
}

void Referee::ChooseSpell(Side& side, int spellId) {
  GameManager& engine = Engine(side);
  // A spell is chosen once and for all, and only from the fighter's own.
  if (engine.getSpellCard() || std::ranges::count(side.fighter.spells, spellId) == 0) return;
  JSONObject record = SpellOf(*game, side.fighter, spellId).Add("canMove", engine.isMyTurn());
  engine.setSpellCard(std::move(*FightDefinitions::Source().GetSpellCardObject(record, side.fighter.userId)));
  // The opening describes the start, whenever the spell was chosen, so here "canMove" depends on
  // who started, not on who is on turn now. A replay needs it that way.
  opening.Add(kKeys[&side - sides.data()].spell, record.Add("canMove", engine.isStarter()));
}

void Referee::OfferCards(Side& side, int position) {
  side.offered.clear();
  const GameManager& engine = Engine(side);
  const UserPvpCard* dead = engine.getMyCard(position);
  // Nothing is offered to a computer, for a living card, or when no resurrection is left. The list
  // is already cleared, so callers just look whether it is empty.
  if (!side.fighter.isPlayer || !dead || !dead->isDead() || engine.getResurrectCards() < 1) return;
  side.placeOfDead = position;
  // A player's own card can't stand on the board twice. Lent ones are exempt, since Summon removes
  // each from the list as it is used.
  auto fights = [&](int cardId) {
    return std::ranges::any_of(engine.getMyDeck(), [&](auto* card) { return card->getCardId() == cardId; });
  };
  for (const Card& card : CardsToSummon(*game, side))
    if ((side.fighter.lent || !fights(card.cardId)) && game->Cards().Find(card.cardId))
      side.offered.push_back(card.cardId);
  std::mt19937_64 luck(std::stoull(uniqueId) + engine.getResurrectCards());  // asking again draws no other cards
  std::ranges::shuffle(side.offered, luck);
  // May be fewer than three, or none at all.
  side.offered.resize(std::min(side.offered.size(), kCardsToChooseFrom));
}

void Referee::Resurrect(Side& side, int cardId) {
  DropLostOffers(*game, side);
  if (IsOver() || std::ranges::count(side.offered, cardId) == 0) return;
  // The offer is used up before the summon. `cardId` is a copy, so it survives this even when
  // SummonFor passes the first of the list.
  side.offered.clear();
  Summon(side, Summoned(*game, side, cardId));
}

bool Referee::SummonFor(Side& side) {
  // Takes the first place that has an offer, and the first card of it; as the offer is shuffled,
  // that is a random one.
  for (int position = 1; position <= 4; ++position) {
    OfferCards(side, position);
    if (side.offered.empty()) continue;
    Resurrect(side, side.offered.front());
    return true;
  }
  return false;
}

bool Referee::SummonReserve(Side& side) {
  std::vector<Card>& reserve = side.fighter.reserve;
  for (int position = 1; position <= 4 && !reserve.empty(); ++position) {
    if (!Engine(side).getMyCard(position)->isDead()) continue;
    side.placeOfDead = position;
    JSONObject record = game->Cards().Record(reserve.front(), position);
    if (side.fighter.skinOfReserve) record.Add("skinId", side.fighter.skinOfReserve);
    // Reserves come in their given order, each once. The record is made before this, while the
    // card is still at the front.
    reserve.erase(reserve.begin());
    Summon(side, record);
    return true;
  }
  return false;
}

void Referee::Summon(Side& side, const JSONObject& record) {
  Done done = Next(side);
  done.card = record;
  // When the engine refuses, nothing is recorded and a lent card stays in the list.
  if (!Engine(side).resurrectCard(game->Cards().Newcomer(done.card, done.userId))) return;
  if (auto& lent = side.fighter.lent) {
    int cardId = record.GetInt("cardId");
    // The card has to be in the list, since erasing at the end iterator is undefined. Only the
    // first of equal cards goes.
    lent->erase(std::ranges::find(*lent, cardId, &Card::cardId));
    side.summoned.push_back(cardId);
  }
  done.from = side.placeOfDead;
  done.act = GameManager::MOVE_RESURRECT;
  // Answer leaves out a side's own moves unless the server made them; marked so, the newcomer is
  // told to its owner too.
  done.byServer = true;
  moves.push_back(std::move(done));
  LetThink(!Engine(side).isMyTurn());
  End();
}

void Referee::AddMana(Side& side, int mana) {
  if (IsOver()) return;
  Done done = Next(side);
  done.act = GameManager::MOVE_MANA;
  // The amount travels in the place of targets.
  done.targets = {mana};
  Engine(side).addMana(mana);
  // The player's own client isn't told of it again, while the other side gets it as a move.
  side.told = done.countStep + 1;
  moves.push_back(std::move(done));
}

bool Referee::Say(Side& side, int emotion) {
  // Counted for each side by itself: the ninth is refused.
  if (std::ranges::count(said, side.fighter.userId, &Said::userId) >= kEmotionsInAFight) return false;
  said.push_back({side.fighter.userId, emotion, fight->round.getCountStep()});
  // The other side's next answer takes this one, and a newer emotion replaces one not yet fetched.
  // `said` keeps them all for watchers and recordings.
  side.emotion = emotion;
  return true;
}

// The end.

void Referee::GiveUp(Side& side) {
  if (IsOver()) return;
  // Before Win, which leads straight to the rewards, where the result reports it.
  side.gaveUp = true;
  Win(Other(side));
}

void Referee::Win(Side& side) {
  if (IsOver()) return;
  Engine(side).setWinner(true);
  Engine(Other(side)).setWinner(false);
  fight->round.setFinish(true);
  // Last, since End does nothing until the round is finished and reads the winner from the engine.
  End();
}

Result Referee::ResultOf(const Side& side) {
  const GameManager& engine = Engine(side);
  // Terms and fighters are references into this referee, so a result mustn't outlive it. A draw is
  // never also won, whatever the engine's winner flag says.
  return {.terms = terms,
          .own = side.fighter,
          .other = Other(side).fighter,
          .won = engine.isWinner() && !engine.isDraw(),
          .isDraw = engine.isDraw(),
          .gaveUp = side.gaveUp,
          .standing = GameRound::getAlive(engine.getMyDeck())};
}

void Referee::End() {
  // Called after moves and summons alike, so it mostly returns here. The flag is only touched once
  // the fight is over, and is set before any reward, so that a call from within a mode's functions
  // can't pay twice.
  if (!IsOver() || std::exchange(ended, true)) return;
  const Mode::Calls& mode = Mode::Named(terms.mode);
  for (Side& side : sides) {
    if (!side.fighter.isPlayer || side.fighter.isAwaited || !mode.reward) continue;
    Player& player = *game->PlayerById(side.fighter.userId);
    // Read before the reward is granted, so that the gain can be told from it.
    int festivalPoints = FestivalPointsOf(player);
    side.reward = mode.reward(player, ResultOf(side));
    TellFestivalGain(player, festivalPoints, side.reward);
  }
  if (mode.onEnd) mode.onEnd(*this);
}

// What clients are told.

JSONObject Referee::Done::Told() const {
  // Who made the move is for the server's own use, and only summons have a card.
  JSONObject move(ToJson(*this));
  move.Remove("byServer");
  if (!card) move.Remove("card");
  return move;
}

/// Adds who fights, and on what terms.
JSONObject Referee::Described(JSONObject pvp, const Side& below, bool toOutsider) {
  const Fighter &own = below.fighter, &other = Other(below).fighter;
  pvp.Add("uniqueId", uniqueId).Add("type", static_cast<int>(terms.type)).Add("boss", false).Add("timer", false);
  pvp.Add("enemyName", other.name).Add("enemyAvatarId", other.avatarId).Add("enemyLevel", other.level);
  pvp.Add("enemyActiveCardsBack", other.cardsBack).Add("enemyFestTitle", other.title).Add("festTitle", own.title);
  if (other.league) pvp.Add("enemyLeague", other.league);
  if (other.clanInfo) pvp.Add("targetClanInfo", other.clanInfo);
  if (toOutsider) {
    pvp.Add("userName", own.name).Add("userAvatarId", own.avatarId).Add("userActiveCardsBack", own.cardsBack);
    if (own.clanInfo) pvp.Add("userClanInfo", own.clanInfo);
  } else {
    pvp.Remove("userId");  // by which a client knows that the fight is somebody else's
    if (own.league) pvp.Add("league", own.league);
  }
  // Done before counting, so that "observers" has only those who asked within the last twelve
  // seconds.
  std::erase_if(watchers, [&](const auto& entry) { return game->RealTime() - entry.second.lastSeen > kAwayAfter; });
  pvp.Add("giveUp", Other(below).gaveUp).Add("observers", watchers.size());
  for (const JSONMember& key : terms.told) pvp.Add(key);
  return pvp;
}

JSONObject Referee::Answer(Side& side) {
  Side& other = Other(side);
  const GameManager& engine = Engine(side);
  JSONObject pvp = Described(fight->ToJSON(engine), side, false);

  JSONArray news;
  for (const Done& move : moves)
    if (move.countStep >= side.told && (side.told == 0 || move.byServer || move.userId != side.fighter.userId))
      news.Add(move.Told());
  // The current step, not the one after it: a move still to come is recorded under this very
  // number and must pass the test above.
  side.told = fight->round.getCountStep();
  pvp.Add("lastMove", news);

  int alive = GameRound::getAlive(engine.getMyDeck()), against = GameRound::getAlive(engine.getEnemyDeck());
  // From the second round on, and only for the side with fewer living cards: two against three may
  // give up, three against three may not.
  pvp.Add("canGiveUp", terms.mayGiveUp && fight->round.getRound() >= 2 && alive < against);
  // Emptied as they are told, so each is shown once. Asking for an answer therefore changes the
  // fight's state.
  if (other.emotion) pvp.Add("emotion", std::exchange(other.emotion, 0));
  if (other.pointing) pvp.Add("animateMove", std::exchange(other.pointing, JSONObject::None()));

  JSONArray spells, appeal;
  if (!engine.getSpellCard())
    for (int spell : side.fighter.spells) spells.Add(SpellOf(*game, side.fighter, spell));
  // Before Summoned, which needs each offered card to be there still.
  DropLostOffers(*game, side);
  for (int cardId : side.offered) appeal.Add(Summoned(*game, side, cardId));
  pvp.Add("spells", spells).Add("appealCards", appeal);
  if (side.reward) pvp.Add("reward", side.reward);
  return pvp;
}

JSONObject Referee::AnswerWatcher(Id id, int countStep) {
  // A new watcher starts at the end of `said` and doesn't hear what was said before they came.
  Watcher& watcher = watchers.try_emplace(id, Watcher{.heard = static_cast<int>(said.size())}).first->second;
  // Must come before Described, which erases watchers who haven't asked lately; otherwise the
  // reference could be left dangling.
  watcher.lastSeen = game->RealTime();
  JSONObject pvp = Described(fight->ToJSON(fight->my), sides[0], true);
  for (; std::cmp_less(watcher.heard, said.size()); ++watcher.heard) {
    const Said& word = said[watcher.heard];
    // A watcher sees the first side below, so "emotion" is what the upper side says, just as in a
    // player's answer.
    pvp.Add(word.userId == sides[0].fighter.userId ? "enemyEmotion" : "emotion", word.id);
  }
  JSONArray news;
  for (const Done& move : moves)
    if (move.countStep >= countStep) news.Add(move.Told());
  if (IsOver()) pvp.Add("reward", JSONObject());  // empty, but it brings up the result
  return pvp.Add("lastMove", news);
}

JSONObject Referee::Recording() {
  JSONArray all;
  for (const Done& move : moves) all.Add(move.Told());
  // A replay ends with the victory of the side below.
  bool isTurned = IsOver() && ResultOf(sides[1]).won;
  // Opening and side must turn together, or names and cards wouldn't match. The moves need no
  // turning, as each carries its user's id.
  JSONObject pvp = Described(isTurned ? Turned(opening) : opening, sides[isTurned], true);
  return pvp.Add("lastMove", all).Add("emotionsLog", ToJson(said));
}

}  // namespace practice
