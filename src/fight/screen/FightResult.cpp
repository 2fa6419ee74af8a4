/*
 * Starts the victory screen and, when that screen finds a new best league, reports the progress to
 * analytics.
 */
#include "fight/screen/FightResult.h"

#include "data/PanelData.h"
#include "data/Player.h"
#include "fight/lobby/result/UIFightVictory.h"
#include "fight/screen/table/UIFight.h"
#include "shell/AnalyticManager.h"

namespace {

void ReportNewBestLeague() {
  // The fight's `uniqueId` is part of the id, so the check is made per fight, and a refused id
  // sends neither event.
  bool isNew = AnalyticManager::ValidateId("FightReward" + FightFacts::panel_data.uniqueId);
  if (!isNew) return;
  AnalyticManager::ArenaProgressFinish(Player::league.id);
  AnalyticManager::ArenaProgressStart(PanelData::current.maxLeague);
}

}  // namespace

void FightResult::Show(UIFight& table, bool victory) {
  table.victory_screen->ShowWithDelay(victory);
  if (table.victory_screen->IsNewMaxLeague()) ReportNewBestLeague();
}
