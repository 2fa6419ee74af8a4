// Fights against the bosses of the map.

#include <algorithm>

#include "practice/arena/Arena.h"
#include "practice/fight/Fights.h"
#include "practice/pve/Bosses.h"
#include "practice/reward/Grant.h"

namespace practice {
namespace {

JSONObject FindBoss(const JSONObject& map, Id bossId) {
  for (const JSONValue& boss : map.GetArray("bosses"))
    if (JSONObject(boss).GetInt("bossId") == bossId) return JSONObject(boss);
  return JSONObject::None();
}

Fighter BossAsFighter(Game& game, const JSONObject& boss) {
  std::vector<Card> squad;
  for (const JSONValue& id : boss.GetArray("squad"))
    squad.push_back({.cardId = id.AsInt(), .level = boss.GetInt("level")});
  Fighter fighter = AsFighter(game, boss.GetInt("bossId"), boss.GetString("name"), squad);
  for (const JSONValue& value : std::exchange(fighter.cards, {})) {
    JSONObject card(value);
    int health = card.GetInt("health") * boss.GetInt("health") / 100;  // the first ones are easy
    card.Add("health", health).Add("healthOri", health).Add("currentHealth", health);
    fighter.cards.Add(card.Add("hidden", false));  // the map shows who waits there
  }
  return fighter;
}

bool MeansBoss(const Question& question) { return question.Has("bossId"); }

void JoinBoss(Call& call) {
  int bossId = call.question.Number("bossId");
  JSONObject boss = FindBoss(call.Data("bosses"), bossId);
  if (!boss) return call.Refuse(Error::BadRequest);
  JSONObject info = JSONObject().Add("stars", call.player.State<BossProgress>().StarsOf(bossId));
  for (const char* key : {"bossId", "cardId", "chapter", "minion"}) info.Add(key, boss.Get(key));
  Fighter player = AsFighter(call.player);
  player.spells.clear();
  BeginFight(call.game, player, BossAsFighter(call.game, boss),
             {.mode = "boss",
              .subject = bossId,
              .moveSeconds = Terms::kNoTimeLimit,
              .splashSeconds = 2,
              .told = JSONObject().Add("boss", true).Add("bossInfo", info)});
}

JSONObject RewardBossFight(Player& player, const Result& result) {
  JSONObject boss = FindBoss(player.game->Data("bosses"), result.terms.subject);
  int bossId = boss.GetInt("bossId"), cardId = boss.GetInt("cardId");
  Reward reward = UsualReward(*player.game, result);
  reward.gold = 0;
  reward.silver += 10 * boss.GetInt("level");
  int& best = player.State<BossProgress>().stars[bossId];
  // Who is beaten for the first time joins the player.
  if (result.won && best == 0 && !player.FindCard(cardId)) reward.cards = {cardId};
  if (result.won) best = std::max(best, std::clamp(result.standing, 1, 3));
  Announce(player, {Deed::FoughtBoss, bossId});
  if (result.won) Announce(player, {Deed::BeatBoss, bossId});
  return Grant(player, reward).Add("stars", best);
}

const Mode bossFights{"boss", {.isAskedFor = MeansBoss, .join = JoinBoss, .reward = RewardBossFight}};

}  // namespace
}  // namespace practice
