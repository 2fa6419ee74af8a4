#include "base/Format.h"
#include "data/Bosses.h"
#include "data/Player.h"
#include "fight/lobby/FightEnter.h"
#include "fight/screen/Hooks.h"
#include "fight/screen/requests/TurnRequests.h"
#include "fight/screen/table/UIFight.h"
#include "net/Queue.h"
#include "shell/AnalyticManager.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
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
  is_enemy_surrended = enemySurrendered;
  giveUp_is_available = canGiveUp;
}

void UIFight::FightFinish() {
  bool isFirstTime = !std::exchange(isEndTold, true);
  bool victory = gm_my->isWinner();
  if (isFirstTime) {
    OnEndFight.Raise();
    OnEndFightViaParams.Raise(victory);
    if (fight_with_bot) {
      OnEndBotFight.Raise(victory, GameRound::getAlive(gm_my->getMyDeck()));
      ReportBossReward(victory);
    }
    if (UICommonDialog::OpenType() == "big_interval") UICommonDialog::HideDialog();
    animation_timer->Show(false);
    button_settings->SetUsable(false);
  }
  ShowResult(victory, isFirstTime);
}

void UIFight::ShowResult(bool victory, bool isFirstTime) {
  auto askAgain = [this](FightPvPRequest_RestoreReward::ReqType type, const char* filter) {
    Queue(filter, &FightPvPRequest_RestoreReward::SendLastFightResult, Round(), CountStep(), type);
  };
  JSONObject clanWar = panel_data.finishResponse.GetObject("clanWar");
  if (fight_status.isChampionship()) {
    fightPlayback->Hide();
    if (panel_data.uniqueId == FightHooks::championship.heldResult())
      StateMachine::SetState(GameState::ChampionshipReward);
    else askAgain(FightPvPRequest_RestoreReward::CHAMP, "champ_reward_restore");
  } else if (fight_status.isClanWar()) {
    if (!clanWar || !clanWar.ContainsKey("reward"))
      return askAgain(FightPvPRequest_RestoreReward::CLANWAR, "CLANWAR_reward_restore");
    FightHooks::clanWar.showReward(clanWar);
    StateMachine::SetState(GameState::RewardTemp);
  } else if (fight_status.isTower() && FightHooks::tower.showReward) {
    if (!isFirstTime || FightHooks::tower.isRewardShown()) return;
    FightHooks::tower.showReward(victory);
    StateMachine::SetState(GameState::TowerReward);
  } else {
    if (!FightHooks::result.show) TellResult(victory);
    else if (isFirstTime) FightHooks::result.show(victory);
    if (isFirstTime) ReportLeague();
  }
}

/// Until the result has a screen of its own. Another message may have to be read first, or take this one's place.
void UIFight::TellResult(bool victory) {
  Ref<UICommonDialog> dialog = UICommonDialog::instance();
  if (isLeaving || (dialog && dialog->IsShown())) return;
  bool isDraw = gm_my->isDraw();
  AudioManager::Play(isDraw || !victory ? AudioList::RewardArenaLose : AudioList::RewardArenaWin);
  auto leave = [this, victory] {
    isLeaving = true;
    if (fight_with_bot && FightHooks::adventures.open) return FightHooks::adventures.open();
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

void UIFight::ReportLeague() {
  int best = FightHooks::newBestLeague();
  if (best == 0 || !AnalyticManager::ValidateId("FightReward" + panel_data.uniqueId)) return;
  AnalyticManager::ArenaProgressFinish(Player::league.id);
  AnalyticManager::ArenaProgressStart(best);
}

void UIFight::ReportBossReward(bool victory) {
  constexpr int kFirstRealBoss = 3;
  if (victory && current_enemy_data.boss_id > Bosses::lastBeatenId)
    FightHooks::reportBossBeaten(current_enemy_data.boss_id);
  JSONObject pvp = panel_data.finishResponse.GetObject("pvp");
  if (!pvp || !AnalyticManager::ValidateId("BossFightComplete" + panel_data.uniqueId)) return;

  JSONObject reward = pvp.GetObject("reward");
  int cardExperience = 0;
  for (const JSONValue& card : reward.GetArray("cards")) cardExperience += JSONObject(card).GetInt("exp");
  std::string item = Format("Boss Chapter {0}", Bosses::chapter);
  auto received = [&](Currency currency, int amount) {
    AnalyticManager::ResourceGet(ItemType::Boss, item, currency, amount, 1);
  };
  received(Currency::gold, reward.GetInt("gold"));
  received(Currency::silver, reward.GetInt("silver"));
  received(Currency::expcard, cardExperience);
  received(Currency::exphero, reward.GetInt("exp"));
  received(Currency::expclan, reward.GetInt("clanExp"));
  received(Currency::card, reward.GetArray("newCards").Length());

  JSONObject info = pvp.GetObject("bossInfo");
  if (!info) return;
  int chapter = info.GetInt("chapter"), boss = info.GetInt("bossId");
  int stars = info.GetBoolean("minion") ? -1 : reward.GetInt("stars");
  if (boss == kFirstRealBoss) {
    AnalyticManager::AdventuresProgress(chapter, boss, stars);
    AnalyticManager::AdventureChapterStart(1);
    AnalyticManager::QuestChapterStart(1);
    AnalyticManager::ArenaProgressStart(Player::league.id);
    Queue("FIRST_QUEST_REQUEST", [] { FightHooks::adventures.requestFirstQuests(); });
  }
  AnalyticManager::AdventureGrindFinish(chapter, boss, stars, victory);
  if (!reward.ContainsKey("boosterExp")) return;
  AnalyticManager::AdventuresChapterFinish(chapter);
  if (chapter + 1 <= Bosses::chapterCount) AnalyticManager::AdventureChapterStart(chapter + 1);
}
