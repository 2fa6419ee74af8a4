#pragma once

#include "engine/scene/Countdown.h"
#include "engine/widgets/Label.h"
#include "shell/PanelPool.h"
#include "ui/toolkit/labels/CountdownLabel.h"

/// Over the reward of a war's fight: the time until the next one. Shortly before that it leads the player back to the
/// lobby. What they haven't looked at by then is theirs all the same. Who has watched a clan mate is led back at once.
class UIClanWarNextFight : public Component, public UIRootNode {
public:
  Ref<Object> frame;
  Ref<CountdownLabel> timeLeft;
  FIELDS(UIClanWarNextFight, frame, timeLeft)

  void OnEnabled() override;
  void OnFrame() override;

private:
  Countdown watchedResult;
  Countdown nextQuestion;
};
