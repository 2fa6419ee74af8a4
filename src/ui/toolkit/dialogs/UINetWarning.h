#pragma once

#include <vector>

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"

/// A small mark that says the connection is slow, with the time that the last slow answers took. All its times are
/// those of the real clock.
class UINetWarning : public Component {
public:
  static constexpr float show_time = 2;       // seconds that one report keeps the mark
  static constexpr float ShowTimeout = 3.5f;  // a question that takes longer is slow

  Ref<Object> label, wait_indicator;
  Ref<Label> ping_label;
  FIELDS(UINetWarning, label, wait_indicator, ping_label)

  /// At every look at a question that takes long; three of them within a quarter of a minute show the mark.
  static void ShowWarning(bool is_uniq);
  /// A slow answer has come after so many seconds.
  static void SetPing(float value);
  /// While the dialog about the bad connection says it all.
  static void SetShowBlock(bool block) { showBlock = block; }

  void OnCreated() override;
  void OnFrame() override;

private:
  static void KeepShown();
  void ShowPing();

  static inline double timer_show_warning = 0, timer_next_reset = 0;
  static inline std::vector<float> ping_values;  // seconds, not shown yet
  static inline std::vector<double> timer_last_warnings;
  static inline bool showBlock = false;
};
