#pragma once

#include <functional>

#include "engine/scene/Component.h"

/// The widgets on which a reward is played.
class RewardStage : public Component {
public:
  virtual void OnChest() = 0;
  virtual void OnSkipButton() = 0;
  virtual void OnSkipGacha() = 0;

  void ClearWidgets(std::function<void()> onSkip) {}
};
