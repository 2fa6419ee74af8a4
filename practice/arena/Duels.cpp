// Friendly fights. They bring nothing, and are kept for everybody to watch.

#include "practice/arena/Duels.h"

#include <algorithm>

#include "practice/arena/Arena.h"
#include "practice/clan/Clan.h"
#include "practice/company/Company.h"
#include "practice/competitions/Championship.h"
#include "practice/fight/Fights.h"
#include "practice/social/Authors.h"
#include "practice/social/Chat.h"
#include "practice/war/War.h"

namespace practice {
namespace {

// A level restriction lowers cards above 10 to 10 and leaves weaker ones as they are. Four cards
// is the least that a player must bring to post or accept a challenge by a call.
constexpr int kRestrictedLevel = 10, kSquadSize = 4;
// Seconds.
constexpr int kChallengeLasts = 600;
// Counted from the posting, and looked at only when somebody reads the chat, so these are the
// shortest waits. A player's challenge posted at 1000 can be taken by the company from 1020, and
// one of the company's own from 1045, which leaves players more time to take it first.
constexpr int kCompanyAcceptsAfter = 20, kCompanyAcceptsItsOwnAfter = 45;
constexpr int kFirstChallengeAfter = 60, kBetweenChallenges = 600;

// One schedule for the whole world, not one for each reader. 0 means that no reading of the
// general chat has set it yet.
struct CompanyChallenges {
  std::int64_t nextAt = 0;
  KEPT(nextAt)
};

/// The challenge of a player that still waits.
struct OwnChallenge {
  // 0 when none waits. BeginDuel clears it, so a duel that runs or is over is out of reach of
  // WithdrawChallenge.
  Id duelId = 0;
  KEPT(duelId)
};

// The id is taken out of the player's state before the duel is looked up, so a second call finds
// nothing and changes nothing.
void WithdrawChallenge(Player& player) {
  Game& game = *player.game;
  const Duel* duel = game.Find<Duel>(std::exchange(player.State<OwnChallenge>().duelId, 0));
  if (!duel) return;
  // The message goes first, because its id is read from the duel that the next line removes.
  game.Remove<ChatLine>(duel->messageId);
  game.Remove<Duel>(duel->id);
}

// The player is taken by value, so the lowered levels stay in this copy. With the restriction a
// card of level 13 fights at 10, and one of level 7 stays at 7.
Fighter Duellist(Player player, const Duel& duel) {
  if (duel.levelRestriction)
    for (Card& card : player.cards) card.level = std::min(card.level, kRestrictedLevel);
  return AsFighter(player);
}

// A fight can still be found after its end, so having one is not enough to be busy.
bool IsFighting(Player& player) { return FightOf(player) && !FightOf(player)->IsOver(); }

bool HasFullSquad(const Player& player) { return AsFighter(player).cards.Length() >= kSquadSize; }

/// Gives the id of its message.
Id PostChallenge(Player& actor, Duel plan) {
  Game& game = *actor.game;
  // Keeps a player to one waiting challenge. It must come before the new id is stored, or it would
  // withdraw the new challenge and leave the old one without an owner.
  WithdrawChallenge(actor);
  plan.actorId = actor.id;
  plan.createdAt = game.Time();
  Duel& duel = game.Add(plan);
  actor.State<OwnChallenge>().duelId = duel.id;
  // The duel and its message point to each other. The message needs the duel's id, so the duel is
  // added first and gets messageId once the message has its own.
  ChatLine message{.clanId = duel.clanId, .authorId = actor.id, .duelId = duel.id, .writtenAt = duel.createdAt};
  return duel.messageId = game.Add(message).id;
}

// Callers make sure that the duel still waits. The actor goes to BeginFight as the first side
// whoever starts; CloseDuel and TellDetails rely on that.
void BeginDuel(Duel& duel, Player& actor, const Player& guest) {
  Game& game = *actor.game;
  // ByChance gives the actor an even chance to start, ActorFirst gives true, and ActorSecond gives
  // false.
  bool actorStarts = duel.startType == Duel::ByChance ? game.Roll(2) == 0 : duel.startType == Duel::ActorFirst;
  // The subject carries the duel's id through the fight, and CloseDuel finds the duel again by it.
  Terms terms{.mode = "duel", .type = Terms::Duel, .subject = duel.id, .firstStarts = actorStarts, .isRecorded = true};
  terms.told.Add("fightClanId", duel.clanId);
  duel.status = Duel::Running;
  duel.userId = guest.id;
  duel.starterId = actorStarts ? actor.id : guest.id;
  duel.fightId = BeginFight(game, Duellist(actor, duel), Duellist(guest, duel), terms).id;
  // The duel is let go without being removed. If the id stayed, the actor's next challenge would
  // delete this running duel and its message.
  actor.State<OwnChallenge>().duelId = 0;
}

/// None when the message is gone, or is no duel.
Duel* DuelOfMessage(Call& call) {
  const ChatLine* message = call.game.Find<ChatLine>(call.question.Long("msgId"));
  return message && !message->isDeleted ? call.game.Find<Duel>(message->duelId) : nullptr;
}

void Challenge(Call& call) {
  Id clanId = call.question.Long("clanId");
  if (!MayRead(call.player, clanId)) return call.Refuse(Error::ClanRankTooLow);
  if (!MayWrite(call, Audience::Few)) return call.Refuse(Error::Forbidden);
  if (!HasFullSquad(call.player)) return call.Refuse(Error::SquadIncomplete);
  Duel plan{.clanId = clanId,
            .startType = call.question.Number("startType", Duel::ByChance, Duel::ActorSecond),
            .levelRestriction = call.question.Flag("levelRest")};
  call.answer.Add("msgId", PostChallenge(call.player, plan));
}

// The owner of a begun duel needs the first check: BeginDuel has cleared their own id, so the
// second would tell them that the duel was deleted. Somebody else's challenge does get that
// answer.
void RemoveChallenge(Call& call) {
  const Duel* duel = DuelOfMessage(call);
  if (duel && duel->actorId == call.player.id && duel->status != Duel::Waiting)
    return call.Refuse(Error::DuelAlreadyBegun);
  if (!duel || duel->id != call.player.State<OwnChallenge>().duelId) return call.Refuse(Error::DuelDeleted);
  WithdrawChallenge(call.player);
}

void AcceptChallenge(Call& call) {
  Duel* duel = DuelOfMessage(call);
  if (!duel) return call.Refuse(Error::DuelDeleted);
  if (!MayRead(call.player, duel->clanId)) return call.Refuse(Error::ClanRankTooLow);
  Player& actor = *call.game.PlayerById(duel->actorId);
  if (duel->status != Duel::Waiting || IsFighting(actor)) return call.Refuse(Error::DuelAlreadyBegun);
  if (actor.id == call.player.id || IsFighting(call.player)) return call.Refuse(Error::BadRequest);
  if (!HasFullSquad(actor) || !HasFullSquad(call.player)) return call.Refuse(Error::SquadIncomplete);
  BeginDuel(*duel, actor, call.player);
  // The guest is busy now, so a challenge of their own must not stay open for others. The actor's
  // id was already cleared by BeginDuel.
  WithdrawChallenge(call.player);
}

/// One of the computer's players who can read the challenge takes it, if there is one.
void LetCompanyAccept(Game& game, Duel& duel) {
  Player& actor = *game.PlayerById(duel.actorId);
  // A challenger of the company counts as present, even during another fight. A player must be
  // online and free, so that no fight begins without them.
  bool isThere = IsInCompany(actor) || (IsOnline(actor) && !IsFighting(actor));
  if (!isThere || !HasFullSquad(actor)) return;
  // In the general chat MatchFor chooses the opponent. In a clan's chat it is the first of the
  // company who may read there; if nobody may, the challenge waits on and is tried again at the
  // next reading.
  if (duel.clanId == 0) return BeginDuel(duel, actor, MatchFor(actor));
  for (Id id : CompanyOf(game))
    if (const Player& mate = game.Players().at(id); id != actor.id && MayRead(mate, duel.clanId))
      return BeginDuel(duel, actor, mate);
}

void LetCompanyChallenge(const Player& reader) {
  Game& game = *reader.game;
  // A reference into the world's state, so the assignments below are kept. A first reading at 1000
  // only sets 1060; a reading at 1070 posts a challenge and sets 1670.
  std::int64_t& dueAt = game.State<CompanyChallenges>().nextAt;
  if (dueAt == 0) dueAt = game.Time() + kFirstChallengeAfter;
  if (dueAt > game.Time()) return;
  dueAt = game.Time() + kBetweenChallenges;
  // The plan leaves clanId at 0, so the challenge goes to the general chat. If that computer's
  // player already has one waiting, PostChallenge replaces it.
  PostChallenge(*game.PlayerById(MatchFor(reader).id), {.levelRestriction = game.Roll(2) == 0});
}

/// A challenge that its owner can't see any more, or has forgotten, would keep them in the chat; and one that is taken
/// once they are called to a battle would cost them that.
void LapseChallenge(Player& player) {
  Game& game = *player.game;
  auto own = game.All<Duel>().find(std::as_const(player).State<OwnChallenge>().duelId);
  if (own == game.All<Duel>().end()) return;
  const Duel& duel = own->second;
  auto message = game.All<ChatLine>().find(duel.messageId);
  bool isSeen = message != game.All<ChatLine>().end() && !message->second.isDeleted && MayRead(player, duel.clanId);
  bool isCalled = IsCalledToChampionship(player) || war::IsCalledToWar(player);
  // The limit itself still counts as in time: after 600 seconds the challenge stays, after 601 it
  // goes.
  if (!isSeen || isCalled || game.Time() - duel.createdAt > kChallengeLasts) WithdrawChallenge(player);
}

/// Two of the computer's players only move while somebody looks, so at last they play the rest at once.
void GoOn(Game& game, const Duel& duel) {
  constexpr int kCompanyFightsFor = 240;
  Referee& fight = *game.Find<Referee>(duel.fightId);
  // The time runs from the posting, not from the start of the fight: 45 + 240 = 285 seconds. A
  // duel accepted after 200 seconds therefore has 85 left before it is played out.
  bool isOverdue = game.Time() - duel.createdAt > kCompanyAcceptsItsOwnAfter + kCompanyFightsFor;
  if (isOverdue && !fight.First().fighter.isPlayer && !fight.Other(fight.First()).fighter.isPlayer) fight.PlayOut();
  else fight.GoOn();
}

void CloseDuel(Referee& fight) {
  Duel& duel = *fight.game->Find<Duel>(fight.What().subject);
  // The first side is the actor, so a win of that side is the actor's and a loss is the guest's,
  // even if the guest made the first move.
  Result result = fight.ResultOf(fight.First());
  duel.status = Duel::Over;
  duel.winner = result.isDraw ? 0 : result.won ? duel.actorId : duel.userId;
}

/// None, with a refusal, when that duel was never fought, or in the chat of another clan.
Referee* AskedFight(Call& call) {
  const Duel* duel = call.game.Find<Duel>(call.question.Long("fightId"));
  Referee* fight = duel && MayRead(call.player, duel->clanId) ? call.game.Find<Referee>(duel->fightId) : nullptr;
  if (!fight) call.Refuse(Error::RecordingLost);
  return fight;
}

void TellDetails(Call& call) {
  Referee* fight = AskedFight(call);
  if (!fight) return;
  auto deck = [](const Referee::Side& side) { return JSONObject().Add("cards", side.fighter.cards); };
  JSONObject told = DuelAnswer(call.game, *call.game.Find<Duel>(fight->What().subject));
  call.answer.Add("fight",
                  told.Add("actorDeck", deck(fight->First())).Add("userDeck", deck(fight->Other(fight->First()))));
}

/// A duel that is over is replayed, but not to somebody who has been watching it.
void Watch(Call& call) {
  Referee* fight = AskedFight(call);
  if (!fight) return;
  if (fight->IsOver() && !call.question.Has("countStep")) TellRecording(call, *fight);
  else TellWatcher(call, *fight);
}

void TellChallenge(Player& player, JSONObject& user) {
  auto own = player.game->All<Duel>().find(std::as_const(player).State<OwnChallenge>().duelId);
  if (own != player.game->All<Duel>().end()) user.Add("fightClanId", own->second.clanId);
}

// The reward is an empty object, so a duel changes nothing for either side; what remains is the
// result that CloseDuel writes.
const Mode duelFights{"duel", {.reward = [](Player&, const Result&) { return JSONObject(); }, .onEnd = CloseDuel}};
const Area duels{{{"/api/fight/addChatFight", Challenge},
                  {"/api/fight/removeChatFight", RemoveChallenge},
                  {"/api/fight/joinChatFight", AcceptChallenge},
                  {"/api/fight/getDuelInfo", TellDetails},
                  {"/api/fight/getDuelView", Watch}},
                 {.asTimePassesFor = LapseChallenge, .toPlayerBlock = TellChallenge}};

}  // namespace

void LetDuelsGoOn(const Player& reader, Id clanId) {
  Game& game = *reader.game;
  for (const auto& [id, duel] : game.All<Duel>()) {
    if (duel.clanId != clanId || duel.status == Duel::Over) continue;
    int wait = IsInCompany(game.Players().at(duel.actorId)) ? kCompanyAcceptsItsOwnAfter : kCompanyAcceptsAfter;
    if (duel.status == Duel::Running) GoOn(game, duel);
    else if (game.Time() - duel.createdAt >= wait) LetCompanyAccept(game, *game.Find<Duel>(id));
  }
  // Posting comes after the loop, because it adds a duel and may remove an old one of the same
  // challenger, which must not happen while the duels are being walked through.
  if (clanId == 0) LetCompanyChallenge(reader);
}

JSONObject DuelAnswer(Game& game, const Duel& duel) {
  JSONObject told;
  told.Add("id", duel.id).Add("startType", duel.startType).Add("createdAt", duel.createdAt);
  told.Add("status", duel.status + 1).Add("levelRestriction", duel.levelRestriction);  // clients count from 1
  // A winner of 0 stands for a draw as well as for a duel without a result; the status tells them
  // apart.
  told.Add("starterId", duel.starterId).Add("winner", duel.winner);
  for (auto [side, id] : {std::pair{std::string("actor"), duel.actorId}, std::pair{std::string("user"), duel.userId}}) {
    // Nobody has accepted a waiting duel, so its answer has no fields that begin with "user".
    if (id == 0) continue;
    const Player& player = game.Players().at(id);
    told.Add(side + "Id", id).Add(side + "Name", player.name).Add(side + "AvatarId", player.avatarId);
    told.Add(side + "League", player.State<Standing>().league);
  }
  return told;
}

}  // namespace practice
