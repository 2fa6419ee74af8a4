#pragma once

// All steps of a reward, and the widgets that those who line them up name.

#include "fight/lobby/result/UIFightWinShield.h"
#include "reward/steps/CardSteps.h"
#include "reward/steps/ChoiceSteps.h"
#include "reward/steps/CommonSteps.h"
#include "reward/steps/ResourceSteps.h"
#include "reward/steps/SplashSteps.h"
#include "reward/widgets/RewardSplashes.h"
#include "reward/widgets/RewardTokens.h"
#include "reward/widgets/ShardAssembly.h"
#include "reward/widgets/UICardBase.h"
#include "reward/widgets/UIFloatingCard.h"
#include "reward/widgets/UIRewardChest.h"
#include "reward/widgets/UIRewardTopTape.h"
#include "reward/widgets/UIRewardsController.h"
