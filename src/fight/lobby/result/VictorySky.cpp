/*
 * Chooses the sky each time it is enabled, from the facts of the current fight, and falls back to
 * the common one.
 */
#include "fight/lobby/result/VictorySky.h"

#include "engine/layout/Layout.h"
#include "engine/widgets/Sprite.h"
#include "fight/screen/table/FightFacts.h"

LAYOUT_COMPONENT(VictorySky)

void VictorySky::OnEnabled() {
  const FightFacts::FightStatus& fight = FightFacts::fight_status;
  // The first match wins, so a goblin fight against a bot gets the goblins' sky and not the wild
  // one.
  const char* place = fight.isTournament()         ? "result/sky-won-tournament"
                      : fight.isIceArena()         ? "result/sky-won-ice"
                      : fight.isTower()            ? "result/sky-won-tower"
                      : fight.isGoblinFight()      ? "result/sky-won-goblins"
                      : FightFacts::fight_with_bot ? "result/sky-won-wild"
                                                   : "result/sky-won";
  object().Get<Sprite>()->SetArt(place);
}
