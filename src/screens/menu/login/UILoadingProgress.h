#pragma once

#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Controls.h"

/// The bar of the login screen. Loaders report how far they are and how far the next step may take it; the bar runs up
/// to the first and then creeps on toward the second, ever slower, so that it never seems to stand still.
class UILoadingProgress : public Component {
public:
  // Where the steps of the start end.
  static constexpr float constLoadingStart = 0.02f, constLoadingScenes = 0.8f, constLoadingSounds = 0.9f;

  Ref<ProgressBar> progress_bar;
  Ref<Label> progress_label;
  FIELDS(UILoadingProgress, progress_bar, progress_label)

  static void SetLoadProgress(float real, float cap);
  /// The bar to its real value at once.
  static void SetForcedRealValue();

  /// Never back; 0 hides the bar.
  void Set_fill_sv(float value);
  float Fill() const { return V_cur_value; }
  /// Moves the bar until it is full.
  Routine ProcessLoadIndicator();
  void ResetProgress();

private:
  static Ref<UILoadingProgress> Instance();
  void _SetLoadProgress(float real, float cap);
  void Creep();

  float V_cur_value = 0;
  float indicator_real = 0, indicator_cap = 0;
  double indicator_last_update = 0;  // seconds until the next step
};
