/*
 * Gathers the splash widgets of a RewardStage into one value that can be passed around. The
 * constructor copies the references once, so a widget assigned to the stage later isn't seen here;
 * build it after the stage has its splashes.
 */
#pragma once

#include <vector>

#include "reward/widgets/RewardStage.h"

/// The splashes of a reward screen under one name. It only holds them: the steps play them through the screen.
struct SplashController {
  enum class SplashType { NewChest };

  explicit SplashController(const RewardStage& stage)
      : new_chest_splash(stage.new_chest_splash),
        prize_splash(stage.prize_splash),
        chests_unlock_splash(stage.chests_unlock_splash),
        pve_win_splash(stage.pve_win_splash),
        pve_defeat_splash(stage.pve_defeat_splash),
        pvp_splash(stage.pvp_splash),
        new_level_splash(stage.new_level_splash),
        quest_splash(stage.quest_splash),
        epicwin_splash(stage.epicwin_splash),
        ClanWarFight_splashList(stage.ClanWarFight_splashList) {}

  Ref<UIRewardSplashNewChest> new_chest_splash;
  Ref<UIRewardSplashNewPrize> prize_splash;
  Ref<UIRewardChestUnlockSplash> chests_unlock_splash;
  Ref<UIFightWinShield> pve_win_splash;
  Ref<UIFightDefeatShield> pve_defeat_splash;
  Ref<UIRewardSplashPvP> pvp_splash;
  Ref<NewLevelSplash> new_level_splash;
  Ref<QuestSplash> quest_splash;
  Ref<EpicWinSplash> epicwin_splash;
  // This is a copy of the stage's list, so entries added there afterwards don't appear in it.
  std::vector<Ref<Object>> ClanWarFight_splashList;
};
