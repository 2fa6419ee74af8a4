// Everything that a client asks while it fights, whatever the mode.

#include "practice/fight/Fights.h"
#include "practice/competitions/Festival.h"

#include <algorithm>
#include <set>

#include "practice/Catalog.h"
#include "practice/arena/Arena.h"
#include "practice/clan/Benefits.h"
#include "practice/company/Company.h"
#include "practice/fight/Search.h"
#include "practice/pve/Raid.h"
#include "practice/tutorial/Tutorial.h"

namespace practice {
namespace {

// Answers a client's requests during a fight and keeps the link between players and their
// referees. BeginFight stores a Referee in the game, EnterFight writes its id into the player's
// InFight, FightOf looks it up from there and LeaveFight cuts the link. Moves and choices go
// through InOwnFight, which applies them and has TellFight answer with the result. FightOperations
// offers the common requests under whatever base path it is given.
constexpr Id kFirstComputerId = 1'000'000;
constexpr int kLastStep = 1'000'000;
constexpr int kPlaces = 4;

// Holds an id and no pointer, so a fight that has been removed is simply not found. Zero stands
// for none.
struct InFight {
  Id fight = 0;
  KEPT(fight)
};

int Step(const Call& call) { return call.question.Number("countStep", 0, kLastStep); }

void Tell(Call& call, Referee& fight, const JSONObject& pvp) {
  call.answer.Add("pvp", pvp);
  if (auto toAnswer = Mode::Named(fight.What().mode).toAnswer) toAnswer(call, fight);
}

/// The first lesson explains a boss's fight from its first move on: whoever was cut off begins both again.
bool IsTaughtAnew(const Call& call) {
  constexpr int kFirstFightLesson = 1;
  return call.question.Has("bossId") && !HasLearnt(call.player, kFirstFightLesson);
}

void Join(Call& call) {
  if (Referee* fight = FightOf(call.player); fight && !fight->IsOver() && !IsTaughtAnew(call)) {
    fight->SideOf(call.player).told = 0;  // a client that starts anew wants to know it all
    return TellFight(call);
  }
  // What is left here is no fight, one that is over or one to be taught anew. Its link goes before
  // the mode's join sets up the next.
  LeaveFight(call.player);
  const Mode::Calls* mode = Mode::AskedFor(call.question);
  if (!mode) return call.Refuse(Error::BadRequest);
  if (IsInCompany(call.player)) return call.Refuse(Error::BadRequest);  // the staff, acting as one of the computer's
  if (AsFighter(call.player).cards.Length() < kPlaces) return call.Refuse(Error::SquadIncomplete);
  if (IsOnRaid(call.player, call.player.SquadById(call.player.squad))) return call.Refuse(Error::CardsOnRaid);
  mode->join(call);
  if (!call.refusal) TellFight(call);
}

/// Does something in the asking player's fight, if there is one, and tells how it stands then.
template <void (*act)(Call&, Referee&, Referee::Side&)>
void InOwnFight(Call& call) {
  // The action is a template argument, so each instance is a plain function that fits the table of
  // operations. TellFight runs even after a refusal or without a fight; it looks the fight up
  // again.
  if (Referee* fight = FightOf(call.player)) act(call, *fight, fight->SideOf(call.player));
  TellFight(call);
}

void Move(Call& call, Referee& fight, Referee::Side& side) {
  const Question& question = call.question;
  fight.GoOn();
  // A rejected move is a warning, not a refusal, and the client still gets the state to go on
  // from.
  if (!fight.Move(side, question.Number("from"), question.Number("action"), question.Numbers("targets"), Step(call)))
    call.Warn(Error::MoveTooLate);
}

template <bool well>
void LetServerMove(Call& call, Referee& fight, Referee::Side& side) {
  fight.GoOn();
  fight.MoveFor(side, Step(call), well);
}

void GiveUp(Call& call, Referee& fight, Referee::Side& side) {
  // The terms may forbid it; the testers' LoseAtOnce skips this check.
  if (!fight.What().mayGiveUp) return call.Refuse(Error::Forbidden);
  fight.GiveUp(side);
}
void LoseAtOnce(Call&, Referee& fight, Referee::Side& side) { fight.GiveUp(side); }
void WinAtOnce(Call&, Referee& fight, Referee::Side& side) { fight.Win(side); }
void SetSpell(Call& call, Referee& fight, Referee::Side& side) {
  fight.ChooseSpell(side, call.question.Number("spellId"));
}
void SetCard(Call& call, Referee& fight, Referee::Side& side) {
  fight.OfferCards(side, call.question.Number("position"));
}
void ChooseCard(Call& call, Referee& fight, Referee::Side& side) {
  fight.Resurrect(side, call.question.Number("cardId"));
}

/// Leaves the search, or a fight that is over. A running one is given up by "/giveUp" alone: whoever cancels a search
/// while the answer with the fight is on its way is led to the table.
void Close(Call& call) {
  EndSearch(call.player);
  if (Referee* fight = FightOf(call.player); fight && !fight->IsOver()) return;
  // Told before leaving, since TellFight finds the fight by the link that LeaveFight cuts.
  TellFight(call);
  LeaveFight(call.player);
}

void AddMana(Call& call) {
  Referee* fight = FightOf(call.player);
  if (!fight || fight->IsOver()) return call.Refuse(Error::BadRequest);
  fight->AddMana(fight->SideOf(call.player), call.question.Number("mana", 0, 1000));
}

void SendEmotion(Call& call) {
  Referee* fight = FightOf(call.player);
  if (fight && !fight->Say(fight->SideOf(call.player), call.question.Number("emoteId")))
    call.Refuse(Error::TooManyEmotes);
}

void SendAnimation(Call& call) {
  Referee* fight = FightOf(call.player);
  if (!fight) return;
  fight->SideOf(call.player).pointing =
      JSONObject().Add("action", call.question.Number("action")).Add("cardId", call.question.Number("cardId"));
}

void TellWhereabouts(Player& player, JSONObject& user) {
  const Referee* fight = FightOf(std::as_const(player));
  user.Add("inFight", fight && !fight->IsOver());
}

const Area fights{FightOperations("/api/pvp",
                                  {
                                      {"/api/pvp/join", Join},
                                      {"/api/admin/pvpWin", InOwnFight<WinAtOnce>, Who::Tester},
                                      {"/api/admin/addMana", AddMana, Who::Tester},
                                      {"/api/admin/giveUp", InOwnFight<LoseAtOnce>, Who::Tester},
                                  }),
                  {.toPlayerBlock = TellWhereabouts}};

}  // namespace

std::vector<Operation> FightOperations(std::string_view base, std::vector<Operation> own) {
  const Operation common[] = {
      {"", TellFight},
      {"/last", TellFight},
      {"/move", InOwnFight<Move>},
      {"/timeout", InOwnFight<LetServerMove<false>>},
      {"/autoMove", InOwnFight<LetServerMove<true>>},
      {"/setSpell", InOwnFight<SetSpell>},
      {"/setCard", InOwnFight<SetCard>},
      {"/chooseCard", InOwnFight<ChooseCard>},
      {"/giveUp", InOwnFight<GiveUp>},
      {"/close", Close},
      {"/sendEmotion", SendEmotion},
      {"/sendAnimation", SendAnimation},
      {"/saveError", Accept},
  };
  // A set's strings stay where they are as it grows, so the views remain valid. Being local, it is
  // made on the first call, even when a global Area in another file calls this during startup.
  static std::set<std::string> paths;  // operations only point to theirs
  for (const Operation& operation : common) {
    std::string_view path = *paths.insert(std::string(base).append(operation.path)).first;
    // An operation in own wins over a common one with the same path: "/move" under "/api/pvp" is
    // added as "/api/pvp/move" unless own already has that.
    if (std::ranges::count(own, path, &Operation::path) == 0) own.push_back({path, operation.answer});
  }
  return own;
}

Fighter AsFighter(const Player& player) {
  Catalog& catalog = player.game->Cards();
  Fighter fighter{.isPlayer = !IsInCompany(player),
                  .userId = player.id,
                  .name = player.name,
                  .avatarId = player.avatarId,
                  .cardsBack = player.cardsBack,
                  .level = player.level,
                  .league = LeagueAnswer(player),
                  .clanInfo = ClanInfoOf(player),
                  .title = FestivalTitleOf(player),
                  .spells = player.spells,
                  .skill = SkillIn(*player.game, player.State<Standing>().league)};
  // A kept player may own what the data files no longer have.
  std::erase_if(fighter.spells, [&](int id) { return !catalog.FindSpell(id); });
  auto squad = std::ranges::find(player.squads, player.squad, &Squad::id);
  if (squad == player.squads.end()) return fighter;
  int position = 0;
  for (int cardId : squad->cards) {
    // Counts skipped cards as well, so the others keep their places: if the second of three is
    // missing, the rest get 1 and 3.
    ++position;
    const Card* card = player.FindCard(cardId);
    if (card && catalog.Find(cardId)) fighter.cards.Add(catalog.Record(*card, position));
  }
  return fighter;
}

Fighter AsFighter(Game& game, int number, std::string name, const std::vector<Card>& squad) {
  // Takes the level of the first card, and at throws on an empty squad. Ids start at 1000000, so
  // number 2 is 1000002.
  Fighter fighter{.userId = kFirstComputerId + number, .name = std::move(name), .level = squad.at(0).level};
  for (const Card& card : squad) fighter.cards.Add(game.Cards().Record(card, fighter.cards.Length() + 1));
  return fighter;
}

Referee& BeginFight(Game& game, Fighter first, Fighter second, Terms terms) {
  Catalog::InFights cards(game.Cards());
  Referee& fight = game.Add(Referee(game, first, second, std::move(terms)));
  // The fight is in the game by now, since EnterFight needs its id. An awaited player isn't
  // entered here; EnterFight clears that mark when called for them.
  for (const Fighter* side : {&first, &second})
    if (side->isPlayer && !side->isAwaited) EnterFight(*game.PlayerById(side->userId), fight);
  return fight;
}

void EnterFight(Player& player, Referee& fight) {
  // The order matters: the earlier fight is given up while the player still has a side in it, then
  // left, and the new id is written last, as LeaveFight sets it to 0.
  if (Referee* earlier = FightOf(player)) earlier->GiveUp(earlier->SideOf(player));
  LeaveFight(player);
  EndSearch(player);
  fight.SideOf(player).fighter.isAwaited = false;
  player.State<InFight>().fight = fight.id;
}

Referee* FightOf(Player& player) { return player.game->Find<Referee>(player.State<InFight>().fight); }

const Referee* FightOf(const Player& player) {
  const std::map<Id, Referee>& all = player.game->All<Referee>();
  auto fight = all.find(player.State<InFight>().fight);
  return fight == all.end() ? nullptr : &fight->second;
}

void LeaveFight(Player& player) {
  Referee* fight = FightOf(player);
  if (!fight) return;
  player.State<InFight>().fight = 0;
  const Fighter& other = fight->Other(fight->SideOf(player)).fighter;
  // Of two players the first to leave only cuts the link, so the other can still see the end; the
  // second removes the fight, unless it is recorded. A computer or a player linked elsewhere
  // doesn't hold it.
  bool isOtherThere = other.isPlayer && FightOf(*player.game->PlayerById(other.userId)) == fight;
  if (!isOtherThere && !fight->What().isRecorded) player.game->Remove<Referee>(fight->id);
}

void TellFight(Call& call) {
  Referee* fight = FightOf(call.player);
  if (!fight) return;
  Referee::Side& side = fight->SideOf(call.player);
  side.lastSeen = call.game.RealTime();
  fight->GoOn();
  // Outside a move the step is how far the client says it has been told. With "from" it belongs to
  // the move itself, and Move hands it to the referee.
  if (call.question.Has("countStep") && !call.question.Has("from")) side.told = Step(call);
  Tell(call, *fight, fight->Answer(side));
}

void TellWatcher(Call& call, Referee& fight) {
  fight.GoOn();
  // A watcher has no side to keep what was told, so the step goes straight into the answer.
  Tell(call, fight, fight.AnswerWatcher(call.player.id, Step(call)));
}

void TellRecording(Call& call, Referee& fight) { Tell(call, fight, fight.Recording()); }

}  // namespace practice
