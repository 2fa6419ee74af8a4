// A fight against the horde: for each that falls another comes, and what counts is how many fall.

#include <algorithm>

#include "practice/arena/Arena.h"
#include "practice/events/goblins/Invasion.h"
#include "practice/fight/Fights.h"
#include "practice/pve/Raid.h"
#include "practice/reward/Grant.h"
#include "practice/shop/Shop.h"

namespace practice {
namespace {

// Lets a player pay for a fight against computer goblins and turns its outcome into rewards.
// Joining looks up the multiplier, takes a fight and keys, and sets the player's squad against a
// horde made from the data and that squad's levels. The multiplier travels in the terms' subject
// until the mode's reward handler reads it back, counts the fallen, takes them from the invasion's
// last wave and pays the player. The wave and the player's heads are kept in Invasion and
// Defender, not here.
constexpr int kPlacesInASquad = 4;
constexpr int kGoblinSkin = 1;  // each card of the horde has such a picture

struct GoblinMultiplier {
  int times = 1, keys = 0, caskets = 0;
  KEPT(times, keys, caskets)
};

// One needs no entry in the data: the defaults cost no keys and open no caskets. Another number
// without an entry throws, and JoinGoblins asks first, so nothing has been taken by then.
GoblinMultiplier MultiplierOf(Game& game, int times) {
  if (times == 1) return {};
  for (const auto& offered : Read<std::vector<GoblinMultiplier>>(game.Data("goblins").Get("multipliers")))
    if (offered.times == times) return offered;
  throw BadRequest("no such multiplier");
}

/// Far below the player's own cards, but many.
Fighter HordeFor(Call& call) {
  const JSONObject rules = call.Data("goblins");
  int levels = 0;
  for (int id : call.player.SquadById(call.player.squad).cards)
    if (const Card* card = call.player.FindCard(id)) levels += card->level;
  // Four cards of level 10 make 40; with a levelPercent of 50 that is 40 * 50 / 400 = 5. An empty
  // place still counts in the divisor, and the result is at least 1.
  const int level = std::max(1, levels * rules.GetInt("levelPercent") / (100 * kPlacesInASquad));
  const auto kinds = Read<std::vector<int>>(rules.Get("horde"));
  std::vector<Card> horde;
  for (int i = 0; i < kPlacesInASquad + rules.GetInt("reserve"); ++i)
    horde.push_back({.cardId = kinds[i % kinds.size()], .level = level});
  Fighter fighter = AsFighter(call.game, 0, rules.GetString("name"), {horde.begin(), horde.begin() + kPlacesInASquad});
  JSONArray vanguard;  // it stands face up
  for (const JSONValue& card : fighter.cards)
    vanguard.Add(JSONObject(card).Add("skinId", kGoblinSkin).Add("hidden", false));
  fighter.cards = vanguard;
  fighter.skinOfReserve = kGoblinSkin;
  fighter.reserve = {horde.begin() + kPlacesInASquad, horde.end()};
  fighter.skill = rules.GetInt("skill");
  return fighter;
}

/// False when the player has no squad for it; the call is refused then.
bool BeginGoblinFight(Call& call, int multiplier) {
  Fighter defender = AsFighter(call.player);
  if (defender.cards.Length() < kPlacesInASquad) return call.Refuse(Error::SquadIncomplete), false;
  if (IsOnRaid(call.player, call.player.SquadById(call.player.squad))) return call.Refuse(Error::CardsOnRaid), false;
  BeginFight(call.game, defender, HordeFor(call),
             {.mode = "goblins",
              .type = Terms::Goblins,
              .subject = multiplier,
              .firstStarts = true,
              .moveSeconds = Terms::kNoTimeLimit,
              .splashSeconds = 2});
  return true;
}

void JoinGoblins(Call& call) {
  // Comes before the wave check and the price, so a repeated join leads back to the running fight
  // and costs nothing, even if the wave has ended.
  if (Referee* running = FightOf(call.player); running && !running->IsOver()) return TellFight(call);
  if (!IsWaveOpenFor(call)) return;
  GoblinMultiplier multiplier = MultiplierOf(call.game, call.question.Number("multiply"));
  if (DefenderOf(call.player).fights-- <= 0) return call.Refuse(Error::BadRequest);
  if (ChargeOrTopUp(call, {.keys = multiplier.keys}) && BeginGoblinFight(call, multiplier.times)) TellFight(call);
}

void CreateTestFight(Call& call) { BeginGoblinFight(call, 1); }

/// A fight that outlasts its wave still pays, and counts for the wave that runs then or ran last.
JSONObject RewardGoblinFight(Player& player, const Result& result) {
  Game& game = *player.game;
  const JSONObject rules = game.Data("goblins");
  Referee& fight = *FightOf(player);
  const GameManager& horde = fight.Engine(fight.Other(fight.SideOf(player)));
  // With a reserve of 10 of which 3 are left, 11 came; if 2 of them are alive, 9 fell, and a
  // multiplier of 3 makes it 27.
  const int came = kPlacesInASquad + rules.GetInt("reserve") - static_cast<int>(result.other.reserve.size());
  const GoblinMultiplier multiplier = MultiplierOf(game, static_cast<int>(result.terms.subject));
  const int fallen = (came - GameRound::getAlive(horde.getMyDeck())) * multiplier.times;
  const int heads = fallen * rules.GetInt("headsOfAGoblin");

  // Kill works on the last wave, so one must have begun. It takes no more than the wave has left,
  // while the player's heads count in full.
  if (Invasion& invasion = game.State<Invasion>(); heads > 0 && kGoblins.When(game).isOn && invasion.Stage() > 0) {
    invasion.Kill(fallen);
    DefenderOf(player).heads[invasion.Stage()] += heads;
  }
  AnnounceFight(player, result);
  // Paid whether or not the wave was touched. Silver and tokens grow with the multiplier through
  // the fallen; experience is a fixed sum.
  JSONObject reward = Grant(player, {.silver = fallen * rules.GetInt("silverOfAGoblin"),
                                     .experience = heads > 0 ? rules.GetInt("experienceOfAFight") : 0,
                                     .tokens = {{kGoblins.token, heads}}});
  JSONArray caskets;
  for (int i = 0; i < multiplier.caskets; ++i) caskets.Add(OpenAnyCasket(player));
  return multiplier.caskets > 0 ? reward.Add("gachaRewards", caskets) : reward;
}

const Mode goblinFights{"goblins", {.reward = RewardGoblinFight}};
const Area goblinJoins{
    {{"/api/goblins/join", JoinGoblins}, {"/api/admin/createGoblinPvp", CreateTestFight, Who::Tester}}};

}  // namespace
}  // namespace practice
