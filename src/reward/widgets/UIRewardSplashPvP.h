#pragma once

#include "fight/lobby/result/PvpResult.h"

/// The result of a fight between players on the reward screen, which then shows by itself what was won.
class UIRewardSplashPvP : public PvpResult {
public:
  Ref<TweenScale> radiance;
  Ref<Label> legend_rating;
  FIELDS(UIRewardSplashPvP, radiance, legend_rating)

  void Show(bool is_victory);
};
