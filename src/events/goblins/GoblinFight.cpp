#include "fight/screen/FightKind.h"

namespace {

/// Against goblins that keep coming: it counts how many fall.
class GoblinFight : public FightKind {
public:
  GoblinFight() {
    traits = {.rewardSource = RewardSource::GoblinsFight,
              .isAgainstMonsters = true,
              .showsEnemyCardInfo = false,
              .hasEntrance = false,
              .offersAutoFight = true,
              .enemySummons = Traits::EnemySummons::NoStack,
              .lastRoundGoal = "goblins_kill_more"};
  }

  bool AllowsSummons() const override { return true; }
};

}  // namespace

FightKind& FightKinds::Goblins() {
  static GoblinFight kind;
  return kind;
}
