#include "fight/lobby/FightEnter.h"
#include "fight/lobby/UIFightWait_v02.h"
#include "fight/screen/FightKind.h"
#include "net/Queue.h"

namespace {

/// Against another player of one's league, for stars.
class ArenaFight : public FightKind {
public:
  ArenaFight() { traits.offersAutoFight = true; }

  bool IsEntering() const override { return UIFightWait_v02::fight_enter_process; }
  bool AllowsSummons() const override { return IsCrazyArenaAgainstPlayer(); }
  void OpenPlace() override { RequestOf<FightEnter>()->Send(); }
};

/// The arena of the winter events: snowballs for spells, and always summons.
class IceArenaFight : public ArenaFight {
public:
  IceArenaFight() { traits = {.background = FightFacts::FightBackgrounds::IceArena, .showsSpellStats = true}; }

  bool AllowsSummons() const override { return true; }
};

}  // namespace

FightKind& FightKinds::Arena() {
  static ArenaFight kind;
  return kind;
}

FightKind& FightKinds::IceArena() {
  static IceArenaFight kind;
  return kind;
}
