/*
 * Connects a lesson to its progress and to the overlay: stages go through `TutorialHistory` under
 * the lesson's `Index`, starting and ending go through `main`.
 */
#include "tutorial/TutorialBase.h"

#include "data/Bosses.h"
#include "fight/screen/table/UIFight.h"
#include "shell/StateMachine.h"
#include "tutorial/TutorialHistory.h"
#include "tutorial/UITutorial.h"

void TutorialBase::Skip() {
  // The skip mark that is stored with the stage makes `UITutorial::TutorialFinish` drop milestones
  // that this lesson reports later.
  TutorialHistory::MarkAsComplete(Index, Lessons::kComplete, true, true);
  main.Reset();
}

void TutorialBase::OnStop() {
  if (Ref<UIFight> fight = BuiltPanelOf<UIFight>()) fight->freezeFight = false;
}

void TutorialBase::ReportBossStart(int bossId, TutorialSteps step) {
  On(FightFacts::OnStartFight, [this, bossId, step](const FightFacts::EnemyData& enemy) {
    // With `bossId` 5 and boss 4 beaten last, 4 < 5 lets the report through; once 5 is the last
    // beaten, a rematch is silent.
    if (Bosses::lastBeatenId < bossId && enemy.boss_id == bossId) Report(step);
  });
}

void TutorialBase::ReportBossEnd(int bossId, TutorialSteps step) {
  On(FightFacts::OnEndFightViaParams, [this, bossId, step](bool) {
    if (Bosses::lastBeatenId < bossId && FightFacts::current_enemy_data.boss_id == bossId) Report(step);
  });
}

void TutorialBase::TryStart() { main.TryStartTutorial(*this); }
bool TutorialBase::IsRunning() const { return UITutorial::CurrentTutorial() == this; }
int TutorialBase::Stage() const { return TutorialHistory::GetStage(Index); }
bool TutorialBase::HasReached(int stage) const { return TutorialHistory::IsComplete(Index, stage); }
void TutorialBase::MarkStage(int stage) { TutorialHistory::MarkAsComplete(Index, stage, false, true); }

void TutorialBase::Report(TutorialSteps step, const std::string& data) const {
  UITutorial::TutorialFinish(Index, step, data);
}

void TutorialBase::TutorialFailed(const std::string& reason) {
  // Unlike `Skip` this sets no skip mark, so the lesson's milestones are still reported.
  MarkStage(Lessons::kComplete);
  main.TutorialFailed(this, reason);
}
