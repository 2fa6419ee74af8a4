// Friendly fights. They bring nothing, and are kept for everybody to watch.

#include "practice/arena/Duels.h"

#include <algorithm>

#include "practice/arena/Arena.h"
#include "practice/fight/Fights.h"

namespace practice {
namespace {

constexpr int kRestrictedLevel = 10, kSquadSize = 4;

/// The challenge of a player that still waits.
struct OwnChallenge {
  Id duelId = 0;
  KEPT(duelId)
};

void Withdraw(Player& player) { player.game->Remove<Duel>(std::exchange(player.State<OwnChallenge>().duelId, 0)); }

Fighter Duellist(Player player, const Duel& duel) {
  if (duel.levelRestriction)
    for (Card& card : player.cards) card.level = std::min(card.level, kRestrictedLevel);
  return AsFighter(player);
}

bool IsFighting(Player& player) { return FightOf(player) && !FightOf(player)->IsOver(); }

void Challenge(Call& call) {
  if (AsFighter(call.player).cards.Length() < kSquadSize) return call.Refuse(Error::SquadIncomplete);
  if (call.player.State<OwnChallenge>().duelId) Withdraw(call.player);
  Duel duel{.clanId = call.question.Long("clanId"),
            .actorId = call.player.id,
            .startType = call.question.Number("startType", Duel::ByChance, Duel::ActorSecond),
            .levelRestriction = call.question.Flag("levelRest"),
            .createdAt = call.game.Time()};
  call.answer.Add("msgId", call.player.State<OwnChallenge>().duelId = call.game.Add(duel).id);
}

void RemoveChallenge(Call& call) {
  Id own = call.player.State<OwnChallenge>().duelId;
  if (own == 0 || own != call.question.Long("msgId")) return call.Refuse(Error::DuelDeleted);
  Withdraw(call.player);
}

void AcceptChallenge(Call& call) {
  Duel* duel = call.game.Find<Duel>(call.question.Long("msgId"));
  if (!duel) return call.Refuse(Error::DuelDeleted);
  Player& actor = *call.game.PlayerById(duel->actorId);
  if (duel->status != Duel::Waiting || IsFighting(actor)) return call.Refuse(Error::DuelAlreadyBegun);
  if (actor.id == call.player.id || IsFighting(call.player)) return call.Refuse(Error::BadRequest);
  Fighter first = Duellist(actor, *duel), second = Duellist(call.player, *duel);
  if (first.cards.Length() < kSquadSize || second.cards.Length() < kSquadSize)
    return call.Refuse(Error::SquadIncomplete);

  bool actorStarts = duel->startType == Duel::ByChance ? call.game.Roll(2) == 0 : duel->startType == Duel::ActorFirst;
  Terms terms{.mode = "duel", .type = Terms::Duel, .subject = duel->id, .firstStarts = actorStarts, .isRecorded = true};
  terms.told.Add("fightClanId", duel->clanId);
  duel->status = Duel::Running;
  duel->userId = call.player.id;
  duel->starterId = actorStarts ? actor.id : call.player.id;
  duel->fightId = BeginFight(call.game, first, second, terms).id;
  actor.State<OwnChallenge>().duelId = 0;
  if (call.player.State<OwnChallenge>().duelId) Withdraw(call.player);
}

void CloseDuel(Referee& fight) {
  Duel& duel = *fight.game->Find<Duel>(fight.What().subject);
  Result result = fight.ResultOf(fight.First());
  duel.status = Duel::Over;
  duel.winner = result.isDraw ? 0 : result.won ? duel.actorId : duel.userId;
}

/// None, with a refusal, when that duel was never fought.
Referee* AskedFight(Call& call) {
  const Duel* duel = call.game.Find<Duel>(call.question.Long("fightId"));
  Referee* fight = duel ? call.game.Find<Referee>(duel->fightId) : nullptr;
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

const Mode duelFights{"duel", {.reward = [](Player&, const Result&) { return JSONObject(); }, .onEnd = CloseDuel}};
const Area duels{{{"/api/fight/addChatFight", Challenge},
                  {"/api/fight/removeChatFight", RemoveChallenge},
                  {"/api/fight/joinChatFight", AcceptChallenge},
                  {"/api/fight/getDuelInfo", TellDetails},
                  {"/api/fight/getDuelView", Watch}},
                 {.toPlayerBlock = TellChallenge}};

}  // namespace

JSONObject DuelAnswer(Game& game, const Duel& duel) {
  JSONObject told;
  told.Add("id", duel.id).Add("startType", duel.startType).Add("status", duel.status).Add("createdAt", duel.createdAt);
  told.Add("starterId", duel.starterId).Add("winner", duel.winner);
  for (auto [side, id] : {std::pair{std::string("actor"), duel.actorId}, std::pair{std::string("user"), duel.userId}}) {
    if (id == 0) continue;
    const Player& player = game.Players().at(id);
    told.Add(side + "Id", id).Add(side + "Name", player.name).Add(side + "AvatarId", player.avatarId);
    told.Add(side + "League", player.State<Standing>().league);
  }
  return told;
}

}  // namespace practice
