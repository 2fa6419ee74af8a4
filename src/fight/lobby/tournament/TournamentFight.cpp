/*
 * Makes the tournament a kind of fight by answering the questions of FightKind: its looks, its
 * entrance and the lobby it returns to.
 */
#include "fight/lobby/tournament/TournamentRequests.h"
#include "fight/lobby/tournament/UIFightTournament.h"
#include "fight/screen/FightKind.h"
#include "net/Queue.h"

namespace {

/// For honour, with the rules of the day.
class TournamentFight : public FightKind {
public:
  TournamentFight() {
    traits = {.background = FightFacts::FightBackgrounds::Tournament,
              .rewardSource = RewardSource::Tournament,
              .showsEnemyLeague = false,
              .summonsNeedLeague = false};
  }

  int MillisecondsForEntrance() const override {
    constexpr int kShortMoves = 8;
    // Tournament type 8 gets 20 seconds for the entrance; other types keep the time of the base
    // class.
    return FightFacts::current_enemy_data.tournament_type == kShortMoves ? 20000 : FightKind::MillisecondsForEntrance();
  }
  void Enter() override { UIFightTournament::FightEnter(); }
  bool IsEntering() const override { return UIFightTournament::fight_enter_process; }
  void OpenPlace() override { RequestOf<FightTournamentRequest>()->Send(); }
  bool AllowsSummons() const override { return IsCrazyArenaAgainstPlayer(); }
};

}  // namespace

FightKind& FightKinds::Tournament() {
  // Built at the first call and shared from then on, so the reference stays valid between calls.
  static TournamentFight kind;
  return kind;
}
