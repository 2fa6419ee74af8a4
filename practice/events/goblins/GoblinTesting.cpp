// What testers do to an invasion that is on.

#include <algorithm>

#include "practice/events/goblins/Invasion.h"
#include "practice/reward/Grant.h"

namespace practice {
namespace {

// Gives testers commands that change the invasion or their own part in it. Each runs through
// InTheInvasion, which stops when the event isn't open, applies the change and, unless that was
// refused, answers with the invasion as it stands then.
constexpr int kMostHeads = 100'000'000;

void GiveHeads(Call& call) {
  int count = call.question.Number("goblinTokens", -kMostHeads, kMostHeads);
  int& held = call.player.tokens[kGoblins.token];
  // Taking stops at zero: 30 held and -50 leave 0. Giving goes through Grant like a reward.
  if (count < 0) held = std::max(0, held + count);
  else Grant(call.player, {.tokens = {{kGoblins.token, count}}});
}

void KillGoblins(Call& call) {
  if (IsWaveOpenFor(call)) call.game.State<Invasion>().Kill(call.question.Number("health"));
}

void EndWave(Call& call) {
  Invasion& invasion = call.game.State<Invasion>();
  if (IsWaveOpenFor(call)) invasion.Kill(invasion.waves.back().Health());
}

/// 0 is before the first, 6 after the last.
void GoToWave(Call& call) {
  const int stage = call.question.Number("stage", 0, Invasion::kWaves + 1);
  Invasion& invasion = call.game.State<Invasion>();
  // Cuts back to the waves before the wanted one, so that it begins afresh: from wave 5, stage 3
  // keeps two and the loop starts the third. The upper bound keeps resize from adding empty waves.
  invasion.waves.resize(std::clamp(stage - 1, 0, invasion.Stage()));
  invasion.nextWaveAt = call.game.Time() + call.game.Data("goblins").GetInt("secondsBeforeTheFirstWave");
  while (invasion.Stage() < stage) {
    // An unfinished wave falls to the company before the next begins. With 6 the fifth falls too,
    // and IsWon ends the loop, as there is no sixth wave to begin.
    if (invasion.IsFighting()) invasion.waves.back().byCompany += invasion.waves.back().Health();
    if (invasion.IsWon()) break;
    invasion.BeginWave(call.game, call.game.Time());
  }
}

void SetFights(Call& call) {
  Defender& defender = DefenderOf(call.player);
  defender.fights = call.question.Number("goblinLimit", 0, kMostHeads);
  int refreshes = call.question.Number("goblinRefreshes", -1, kMostHeads);
  defender.refreshes = refreshes < 0 ? call.game.Data("goblins").GetInt("refreshes") : refreshes;
}

void ResetGoblinRewards(Call& call) {
  DefenderOf(call.player).hasTrophy = false;
  kGoblins.ForgetClaims(call.player);
}

template <void (*change)(Call&)>
void InTheInvasion(Call& call) {
  if (!kGoblins.IsOpenFor(call)) return;
  change(call);
  if (!call.refusal) TellInvasion(call);
}

const Area goblinTesting{{{"/api/admin/goblinTokens", InTheInvasion<GiveHeads>, Who::Tester},
                          {"/api/admin/decreaseGoblinHealth", InTheInvasion<KillGoblins>, Who::Tester},
                          {"/api/admin/setGoblinStage", InTheInvasion<GoToWave>, Who::Tester},
                          {"/api/admin/endGoblinStage", InTheInvasion<EndWave>, Who::Tester},
                          {"/api/admin/setGoblinLimit", InTheInvasion<SetFights>, Who::Tester},
                          {"/api/admin/resetGoblinRewards", InTheInvasion<ResetGoblinRewards>, Who::Tester}}};

}  // namespace
}  // namespace practice
