#pragma once

#include <functional>
#include <string>

#include "engine/layout/Fields.h"
#include "engine/scene/Countdown.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Tween.h"

/// The time left until the next fight.
class UIChampionshipChooseTimer : public Component {
public:
  Ref<Label> label;
  float delta = 2;       // a new time that differs by this much doesn't count
  float time_edge = 30;  // seconds
  FIELDS(UIChampionshipChooseTimer, label, delta, time_edge)

  Countdown timer;
  std::string delimeter = " ";  // between the words and the time
  /// Both are called every frame: once the time is up, and while it is below `time_edge`.
  std::function<void()> OnTimeout, OnTimeEdge;

  void Set(float time, bool force);
  virtual void UpdateText();
  void OnFrame() override;

protected:
  void CheckTimeout();
  /// As 1:05.
  std::string TimeText() const;
};

/// The same in a fight: the bare time, which turns red and pulses at the end.
class UIChampionshipChooseTimer_ForFight : public UIChampionshipChooseTimer {
public:
  Ref<Label> timer_label;
  Ref<TweenScale> timer_edge_scale;
  float time_edge_f = 10;
  FIELDS(UIChampionshipChooseTimer_ForFight, timer_label, timer_edge_scale, time_edge_f)

  void UpdateText() override;
};
