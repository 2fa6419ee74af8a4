#include "fight/screen/FightResult.h"

#include "data/PanelData.h"
#include "data/Player.h"
#include "fight/lobby/FightEnter.h"
#include "fight/screen/Hooks.h"
#include "net/Queue.h"
#include "shell/AnalyticManager.h"
#include "shell/AudioManager.h"
#include "text/Loc.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"

namespace {

bool isLeaving = false;  // the player has read how it ended

/// Until the result has a screen of its own. Another message may have to be read first, or take this one's place.
void TellResult(bool victory, bool isDraw) {
  Ref<UICommonDialog> dialog = UICommonDialog::instance();
  if (isLeaving || (dialog && dialog->IsShown())) return;
  AudioManager::Play(isDraw || !victory ? AudioList::RewardArenaLose : AudioList::RewardArenaWin);
  auto leave = [victory] {
    isLeaving = true;
    Queue("back_toFightWait", &FightEnter::SendAfterFight, victory);
  };
  UICommonDialog::OpenType("FightResult");
  UICommonDialog::ShowDialog({.text = Loc::Get(isDraw    ? "Ничья! Силы оказались равны."
                                               : victory ? "Победа! Соперник повержен."
                                                         : "Поражение. В следующий раз повезёт!"),
                              .OnOK = leave,
                              .OnCancel = leave,
                              .text_ok = Loc::Get("Продолжить")});
}

void ReportNewBestLeague() {
  bool isNew = AnalyticManager::ValidateId("FightReward" + FightFacts::panel_data.uniqueId);
  if (!isNew || !PanelData::current.isNewMaxLeague) return;
  AnalyticManager::ArenaProgressFinish(Player::league.id);
  AnalyticManager::ArenaProgressStart(PanelData::current.maxLeague);
}

}  // namespace

void FightResult::Show(bool victory, bool isDraw, bool isFirstTime) {
  if (isFirstTime) isLeaving = false;
  if (!FightHooks::result.show) TellResult(victory, isDraw);
  else if (isFirstTime) FightHooks::result.show(victory);
  if (isFirstTime) ReportNewBestLeague();
}
