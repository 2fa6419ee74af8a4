/*
 * Records the outcome of a fight and presents it. SetFinish gives both sides' rules opposite
 * results and refreshes the table. FightFinish reads the winner back from the lower side, so the
 * outcome has to be set before it runs.
 */
#include "fight/screen/FightKind.h"
#include "fight/screen/table/UIFight.h"
#include "pve/BossFight.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"

void UIFight::SetFinish(bool bottomPlayerWon) {
  if (!gm_my) return;
  gm_my->getGameRound()->setFinish(true);
  gm_my->setWinner(bottomPlayerWon);
  gm_enemy->setWinner(!bottomPlayerWon);
  UpdateField();
}

void UIFight::SetSurrenderData(bool enemySurrendered, bool canGiveUp) {
  if (enemySurrendered) fight_animation->SetEnemySurrenderAnimation();
  running.is_enemy_surrended = enemySurrendered;
  running.giveUp_is_available = canGiveUp;
}

void UIFight::FightFinish() {
  // The exchange yields the old flag: the first call raises the events, later ones only show the
  // result again.
  bool isFirstTime = !std::exchange(isEndTold, true);
  bool victory = gm_my->isWinner();
  if (isFirstTime) {
    OnEndFight.Raise();
    OnEndFightViaParams.Raise(victory);
    if (fight_with_bot) {
      OnEndBotFight.Raise(victory, GameRound::getAlive(gm_my->getMyDeck()));
      BossReports::End(victory);
    }
    if (UICommonDialog::OpenType() == "big_interval") UICommonDialog::HideDialog();
    animation_timer->Show(false);
    button_settings->SetUsable(false);
  }
  FightKind::Current().ShowResult(*this, victory, isFirstTime);
}
