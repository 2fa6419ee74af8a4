#pragma once

#include <map>
#include <memory>

#include "data/PanelData.h"
#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Tween.h"
#include "ui/toolkit/labels/IntLabel.h"

/// The player's gold, silver and keys in the header. They count up and down to what they should show.
class HeaderResources : public Component {
public:
  Ref<IntLabel> goldLabel, silverLabel, keysLabel;
  FIELDS(HeaderResources, goldLabel, silverLabel, keysLabel)
  Ref<TweenAlpha> lvl_prog_txt_tween;  // the header's

  /// The gold of a new level is the player's already, but its window is yet to hand it over.
  static int GoldToShow();
  /// Shows what the player has, at once.
  void UpdateResources();
  /// What was spent counts down at once; what was won waits for its reward to be shown.
  void UpdateResourcesSpend(const PanelData& data);

  void SetGold(int value, float time) { CountTo(goldLabel, value, time); }
  void SetSilver(int value, float time) { CountTo(silverLabel, value, time); }
  void SetKeys(int value, float time) { CountTo(keysLabel, value, time); }
  // What was won lands. It never counts beyond what the player has: who taps a reward away has seen it land already.
  void IncrementGold(int won, float time) { CountUp(goldLabel, won, GoldToShow(), time); }
  void IncrementSilver(int won, float time) { CountUp(silverLabel, won, PanelData::current.silver, time); }
  void IncrementKeys(int won, float time) { CountUp(keysLabel, won, PanelData::current.keys, time); }

  /// What it shows when it has counted.
  int AimOf(const IntLabel& label) const;
  void UpdateLabel(Ref<IntLabel> label, int delta, float time);
  Routine UpdateLabelProcess(Ref<IntLabel> label, int delta, float time);
  /// "12" of "30": both numbers move to their new ones in half a second.
  Routine EnergyLabelUpdateProcess(Ref<Label> label_cur, int cur_new_count, Ref<Label> label_max, int max_new_count);

private:
  void CountTo(Ref<IntLabel> label, int value, float time);
  void CountUp(Ref<IntLabel> label, int won, int held, float time);

  std::map<const IntLabel*, std::weak_ptr<int>> aims;  // held by the routine that counts
};
