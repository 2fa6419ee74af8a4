#pragma once

#include "reward/screen/RewardSource.h"

class UIResourcesReward;

/// Shows how what the player wins goes into the safe, multiplied.
struct Preparator_Safe {
  static IRewardParser ParseJSON;
  /// As a reward of its own, up to the value that the server reports.
  static IRewardPreparator Set;
  /// In the middle of another reward, for a token of its row. The current step is dropped, the waiting ones follow.
  static void SetAddAnimationProcess(UIReward_v03& screen, UIResourcesReward& rewardSafe);
  /// Whether this reward feeds the safe at all.
  static bool InitiatorCheck(const UIReward_v03& reward);
};
