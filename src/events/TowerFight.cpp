#include "fight/screen/FightKind.h"

namespace {

/// Against the guards of one stage of a tower.
class TowerFight : public FightKind {
public:
  TowerFight() {
    traits = {.background = FightFacts::FightBackgrounds::Towers, .isAgainstMonsters = true, .offersAutoFight = true};
  }

  bool AllowsSummons() const override { return true; }
};

}  // namespace

FightKind& FightKinds::Tower() {
  static TowerFight kind;
  return kind;
}
