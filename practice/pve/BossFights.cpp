// Fights against the bosses of the map: in their order, and for energy.

#include <algorithm>

#include "practice/arena/Arena.h"
#include "practice/clan/Benefits.h"
#include "practice/fight/Fights.h"
#include "practice/fight/Mode.h"
#include "practice/promo/Offers.h"
#include "practice/pve/Bosses.h"
#include "practice/reward/Grant.h"
#include "practice/shop/Premium.h"
#include "practice/shop/Talents.h"

namespace practice {
namespace {

// Takes a fight with a boss from the request to its reward. A question that has a bossId goes to
// JoinBoss, which checks and charges the player and then begins the fight with the boss id as its
// subject. TellOfBoss and RewardBossFight find the boss again by that subject. The stars in
// BossProgress link both ends: while there are none, the fight runs on the boss's firstFight
// terms, and the win that brings the first one pays extra.
Fighter BossAsFighter(Game& game, const Boss& boss) {
  Fighter fighter = AsFighter(game, boss.bossId, boss.name, SquadOf(boss));
  fighter.skill = boss.skill;
  // The exchange leaves an empty list behind, so that the loop can refill fighter.cards while it
  // walks the old one.
  for (const JSONValue& value : std::exchange(fighter.cards, {}))
    fighter.cards.Add(JSONObject(value).Add("hidden", false));  // the map shows who waits there
  return fighter;
}

int EnergyFor(Game& game, const Boss& boss) { return boss.isFree ? 0 : game.Data("bosses").GetInt("energy"); }

bool MeansBoss(const Question& question) { return question.Has("bossId"); }

void JoinBoss(Call& call) {
  JSONObject rules = call.Data("bosses");
  Boss boss = BossById(call.game, call.question.Number("bossId"), call.Language());
  // Comes before the charge, so that a refused player pays nothing.
  if (!HasReached(call.player, boss)) return call.Refuse(Error::BadRequest);
  if (!Charge(call, {.energy = EnergyFor(call.game, boss), .mayReturn = true})) return;

  // A defeat writes no stars, so these terms hold for every try until the first win. After that
  // all fields are empty.
  Boss::FirstFight first = StarsOn(call.player, boss.bossId) == 0 ? boss.firstFight : Boss::FirstFight();
  Fighter player = AsFighter(call.player), enemy = BossAsFighter(call.game, boss);
  // Must come before the next step: spells lent for a first fight have to survive the clearing.
  if (boss.bossId < rules.GetInt("firstWithSpells")) player.spells.clear();
  if (!first.spells.empty()) player.spells = first.spells;
  player.mana = first.mana;
  player.seed = enemy.seed = first.seed;
  enemy.script = first.script;
  BeginFight(call.game, player, enemy,
             {.mode = "boss",
              .subject = boss.bossId,
              .firstStarts = first.playerStarts,
              .moveSeconds = Terms::kNoTimeLimit,
              .splashSeconds = 2,
              .told = JSONObject().Add("boss", true)});
}

void TellOfBoss(Call& call, Referee& fight) {
  Boss boss = BossById(call.game, static_cast<int>(fight.What().subject), call.Language());
  call.answer.Add("pvp", call.answer.GetObject("pvp").Add("bossInfo", BossAnswer(call.player, boss)));
}

/// Of a victory: the further up the road, the more it pays; the first one most of all.
Reward Spoils(const Player& player, const Boss& boss, const Result& result, bool isFirstWin) {
  Game& game = *player.game;
  Reward reward = UsualReward(game, result);
  // Set, not added: a first win in chapter 3 pays 15 gold, a later one none.
  reward.gold = isFirstWin ? 5 * boss.chapter : 0;
  // The first boss adds nothing, the one with order 11 adds 200.
  reward.silver += 20 * (boss.order - 1);
  reward.experience = WithClanBonus(player, Building::Unity, reward.experience + 2 * (boss.order - 1));
  // Replaces the amounts of the usual reward but keeps its choice of cards. In chapter 2 each gets
  // 80 for a first win, else 32.
  for (auto& [card, experience] : reward.cardExperience) experience = (isFirstWin ? 40 : 16) * boss.chapter;
  int dropChance = WithClanBonus(player, Building::Altar, game.Data("bosses").GetInt("dropChance"));
  // A first win brings every item of the boss without a roll; later each item has a roll of its
  // own.
  for (int item : boss.items)
    if (isFirstWin || game.Roll(100) < dropChance) ++reward.items[item];
  return reward;
}

Reward Multiplied(Reward reward, int factor) {
  for (int* amount : {&reward.gold, &reward.silver, &reward.experience}) *amount *= factor;
  for (auto& [card, experience] : reward.cardExperience) experience *= factor;
  for (auto& [item, count] : reward.items) count *= factor;
  return reward;
}

bool OpensChapter(Game& game, const Boss& boss) {
  return std::ranges::any_of(
      AllBosses(game), [&](const Boss& next) { return next.order == boss.order + 1 && next.chapter != boss.chapter; });
}

/// What the shop's three best chests bring in that chapter, each to its three cards together.
JSONArray ExperienceOfChests(Game& game, int chapter) {
  std::vector<int> experience;
  for (const JSONValue& value : game.Data("shop").GetArray("chests"))
    if (JSONObject chest(value); chest.GetInt("chapter") <= chapter) experience.push_back(3 * chest.GetInt("exp"));
  // Keeps the end of the list without sorting, so the chests must stand in rising order in the
  // data. Values of 30, 60, 90 and 120 leave 60, 90 and 120.
  if (experience.size() > 3) experience.erase(experience.begin(), experience.end() - 3);
  return Read<JSONArray>(ToJson(experience));
}

JSONObject RewardBossFight(Player& player, const Result& result) {
  Boss boss = BossById(*player.game, static_cast<int>(result.terms.subject));
  auto& progress = player.State<BossProgress>();
  Announce(player, {Deed::FoughtBoss, boss.bossId});
  if (!result.won) {
    progress.lostTo.insert(boss.bossId);
    // The client has advice for a defeat that leaves nothing to unpack, and another try costs no energy.
    player.energy += EnergyFor(*player.game, boss);
    return JSONObject().Add("stars", 0);
  }
  int& best = progress.stars[boss.bossId];
  // Has to be read before the next line raises best.
  const bool isFirstWin = best == 0, joins = isFirstWin && !player.FindCard(boss.cardId);
  // A win leaves at least one star, since zero means unbeaten everywhere. A worse win later
  // doesn't lower the best.
  best = std::max(best, std::clamp(result.standing, 1, 3));
  // Comes after the stars are written, because quests that ask for a beaten boss look at StarsOn.
  Announce(player, {Deed::BeatBoss, boss.bossId});
  if (int energy = EnergyFor(*player.game, boss)) Announce(player, {.kind = Deed::SpentEnergy, .count = energy});

  Reward reward = Multiplied(Spoils(player, boss, result, isFirstWin), SpoilsFactor(player));
  // The talent's bonus isn't multiplied by the spoils factor, but premium applies to it: 50
  // experience, a factor of 2 and a bonus of 10 hand 110 to WithPremium.
  reward.experience = WithPremium(player, "exp", reward.experience + TalentBonus(player, Talent::Wisdom));
  if (joins) reward.cards = {boss.cardId};
  reward.levelOfCards = boss.joinsAtLevel;
  reward.experienceOfCards = boss.joinsWithExperience;
  JSONObject told = Grant(player, reward).Add("stars", best);
  if (isFirstWin && OpensChapter(*player.game, boss))
    told.Add("boosterExp", ExperienceOfChests(*player.game, boss.chapter + 1));
  return told;
}

const Mode bossFights{"boss",
                      {.isAskedFor = MeansBoss, .join = JoinBoss, .reward = RewardBossFight, .toAnswer = TellOfBoss}};

}  // namespace
}  // namespace practice
