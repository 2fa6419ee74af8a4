#pragma once

// Every widget of `RewardStage`, for the file that builds the reward screen and the one that clears it.

#include "fight/lobby/result/UIFightDefeatShield.h"
#include "fight/lobby/result/UIFightVictoryPVPFooter.h"
#include "fight/lobby/result/UIFightWinShield.h"
#include "reward/widgets/CardChoice.h"
#include "reward/widgets/CardUpHelpers.h"
#include "reward/widgets/QuestSplashes.h"
#include "reward/widgets/RewardBackdrop.h"
#include "reward/widgets/RewardList.h"
#include "reward/widgets/RewardSplashes.h"
#include "reward/widgets/ShardAssembly.h"
#include "reward/widgets/ShardChoice.h"
#include "reward/widgets/UIFloatingCard.h"
#include "reward/widgets/UIRewardChest.h"
#include "reward/widgets/UIRewardSplashPvP.h"
#include "reward/widgets/UIRewardTopTape.h"
#include "reward/widgets/UIRewardsController.h"
#include "shell/Deferred.h"
#include "shop/safe/UISafeReward.h"
#include "ui/toolkit/effects/Splashes.h"
#include "ui/toolkit/labels/UILabelAnimation.h"
