#pragma once

#include "engine/widgets/Label.h"

/// Lets a number swell up and glow in a colour when it changes, then lie as before.
class AnimationText : public Component {
public:
  static constexpr float kTime = 0.5f;  // seconds

  static void Pulse(Label& label, Color color, float factor);
  void Reset();
  void OnFrame() override;

private:
  Ref<Label> label;
  Color rest, glow;
  float factor = 1;
  float left = 0;
};
