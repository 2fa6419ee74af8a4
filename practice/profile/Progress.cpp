// Level, energy and premium, and what every answer says of the player.

#include "practice/profile/Progress.h"

#include <algorithm>

#include "practice/promo/Offers.h"
#include "practice/reward/Grant.h"
#include "practice/shop/Chests.h"
#include "practice/shop/Premium.h"
#include "practice/shop/Talents.h"

namespace practice {
namespace {

// Both bonuses are percentages and are added before they take effect: a base of 600 seconds with
// 30 and 20 gives 600 * 100 / 150 = 400.
int SecondsForEnergy(const Player& player, std::int64_t moment) {
  int faster = PremiumBonusAt(player, "energySpeed", moment) + TalentBonus(player, Talent::Speed);
  return player.game->Data("levels").GetInt("secondsForEnergy") * 100 / (100 + faster);
}

/// At the pace that holds at that moment.
void GrowEnergyUntil(Player& player, std::int64_t moment) {
  if (player.energy >= player.energyMax || player.energyGrowsAt > moment) return;
  // energyGrowsAt is when the next point falls due, hence the + 1. Due at 100 with a pace of 60,
  // the moment 230 brings 130 / 60 + 1 = 3 points, and the next is due at 280.
  std::int64_t each = SecondsForEnergy(player, moment), grown = (moment - player.energyGrowsAt) / each + 1;
  // The sum is capped in 64 bits before it is narrowed, so a very long absence can't overflow the
  // int.
  player.energy = static_cast<int>(std::min<std::int64_t>(player.energyMax, player.energy + grown));
  player.energyGrowsAt += grown * each;
}

void SetUp(Player& player, const JSONObject&) { GrowEnergy(player); }

void Age(Player& player) {
  // Comes before premiumId is cleared, because part of the growth may belong to the time when the
  // premium still ran.
  GrowEnergy(player);
  if (player.premiumUntil <= player.game->Time()) player.premiumId = 0;
}

void TellWho(const Player& player, JSONObject& user) {
  user.Add("id", player.id).Add("name", player.name).Add("language", player.language);
  user.Add("avatarId", player.avatarId).Add("activeCardsBack", player.cardsBack);
  user.Add("canChangeNameFree", player.canChangeNameFree);
  if (!player.saved) user.Add("notSaved", true);
  for (const char* kind : {"facebookId", "signInWithAppleId"})
    if (player.accounts.contains(kind)) user.Add(kind, player.accounts.at(kind));

  user.Add("rights", static_cast<int>(player.rank));
  if (player.rank == Rank::Player) return;
  JSONObject rights;
  // Goes through the rights by number, so those between Ban and SetModerator must stay
  // consecutive.
  for (int right = static_cast<int>(Right::Ban); right <= static_cast<int>(Right::SetModerator); ++right)
    rights.Add(NameOf(Right{right}), player.Has(Right{right}));
  user.Add("acl", rights);
}

void TellPlayer(Player& player, JSONObject& user) {
  Game& game = *player.game;
  TellWho(player, user);
  user.Add("level", player.level).Add("exp", player.exp).Add("expNext", ExperienceForNext(player));
  user.Add("gold", player.gold).Add("silver", player.silver).Add("keys", player.keys);
  user.Add("premiumId", player.premiumId).Add("premiumEnd", game.SecondsUntil(player.premiumUntil));

  int next = game.SecondsUntil(player.energyGrowsAt), missing = player.energyMax - player.energy;
  user.Add("energy", player.energy).Add("energyMax", player.energyMax);
  user.Add("energyTime", missing > 0 ? next : 0);
  // The first missing point is already on its way, so only the others take a full wait: with 100
  // seconds to the next, 3 missing and a pace of 240, that is 100 + 2 * 240 = 580.
  user.Add("energyTimeFull", missing > 0 ? next + (missing - 1) * SecondsForEnergy(player, game.Time()) : 0);
  user.Add("energyPrice", EnergyPrice(player));
}

const Area progress{{}, {.setUpPlayer = SetUp, .asTimePassesFor = Age, .toPlayerBlock = TellPlayer}};

}  // namespace

int ExperienceForNext(const Player& player) {
  JSONArray needs = player.game->Data("levels").GetArray("playerExperience");
  // Beyond the end of the list every further level costs as much as the last entry. The list must
  // not be empty.
  return needs.begin()[std::clamp(player.level, 1, needs.Length()) - 1].AsInt();
}

void RaiseLevel(Player& player) {
  int before = player.level;
  // The need is read anew for each level. With needs of 100 and 150, then 200, a player of level 1
  // with 270 ends at level 3 with 20 left.
  for (int need; player.exp >= (need = ExperienceForNext(player)); ++player.level) player.exp -= need;
  int reached = player.level;
  if (reached == before) return;

  int gold = player.game->Data("levels").GetInt("goldForALevel") * (reached - before);
  Grant(player, {.gold = gold, .energy = std::max(0, player.energyMax - player.energy)});
  // Gold from an earlier rise that is still in the news is added, so two rises before one answer
  // are told as one sum.
  int untold = player.news.GetObject("levelUp").GetInt("gold");
  // The energy isn't told: the game has no picture for it, and would leave a gap beside the gold.
  player.news.Add("levelUp", JSONObject().Add("gold", untold + gold).Add("trainExp", TrainingGain(player)));
  Announce(player, {Deed::ReachedLevel, reached, reached - before});
}

void GrowEnergy(Player& player) {
  std::int64_t now = player.game->Time();
  // Energy has just dropped below the maximum and no timer runs, so a full wait begins now.
  if (player.energy < player.energyMax && player.energyGrowsAt == 0)
    player.energyGrowsAt = now + SecondsForEnergy(player, now);
  // With a premium that ended at 1000 and a present of 1600, points due up to 999 come at the
  // premium's pace and later ones at today's. While it still runs, this call does all the work and
  // the next finds nothing due.
  GrowEnergyUntil(player, std::min(now, player.premiumUntil - 1));  // faster while the premium lasted
  GrowEnergyUntil(player, now);
  // Without this, energy spent later would find an old due time and grow back at once.
  if (player.energy >= player.energyMax) player.energyGrowsAt = 0;
}

}  // namespace practice
