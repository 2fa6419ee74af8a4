#pragma once

#include "engine/layout/Fields.h"
#include "engine/scene/Countdown.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Tween.h"

/// The line under the loading bar: a welcome to whoever starts for the first time, then hints in no order, a new one
/// every twenty seconds or at a tap.
class UILoginHelpText : public Component {
public:
  static constexpr int kHints = 29;

  Ref<Label> label;
  FIELDS(UILoginHelpText, label, OnHintPress)

  void Show();
  void OnHintPress() { Show(); }

  void OnEnabled() override;
  void OnFrame() override;

private:
  void ShowNextHint();

  static constexpr double delay = 20;  // seconds
  Countdown currentDelay = delay;
  static inline bool firstStart = false;  // nobody is known yet
};
