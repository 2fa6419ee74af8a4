#pragma once

// What every file of preparators is written with.

#include "reward/prepare/PreparatorTool.h"
#include "reward/prepare/Preparators.h"
#include "reward/screen/UIReward_v03.h"
#include "reward/steps/Steps.h"
#include "shell/AudioManager.h"
#include "text/Loc.h"

using Recipe = PreparatorTool;
using Footer = RewardFooterController;

/// A result that has nothing to give stays this long, unless the player taps.
constexpr float kLongLook = 9999;
