#include "fight/screen/FightKind.h"

namespace {

/// A friendly fight that two players arranged in a chat; others may watch it.
class DuelFight : public FightKind {
public:
  bool AllowsSummons() const override { return IsCrazyArenaAgainstPlayer(); }

  RewardSource SourceOfReward() const override {
    if (FightFacts::fightView.isNormalView()) return RewardSource::Duel;
    return FightFacts::fightView.isOnlineView ? RewardSource::DuelReplay : FightKind::SourceOfReward();
  }
};

}  // namespace

FightKind& FightKinds::Duel() {
  static DuelFight kind;
  return kind;
}
