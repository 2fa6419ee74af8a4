#include "fight/screen/FightKind.h"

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
    return FightFacts::current_enemy_data.tournament_type == kShortMoves ? 20000 : FightKind::MillisecondsForEntrance();
  }
  bool AllowsSummons() const override { return IsCrazyArenaAgainstPlayer(); }
};

}  // namespace

FightKind& FightKinds::Tournament() {
  static TournamentFight kind;
  return kind;
}
