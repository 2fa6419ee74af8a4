#pragma once

#include <string>
#include <string_view>

#include "engine/scene/Routine.h"
#include "engine/widgets/Label.h"

/// Words and numbers that spring up over a card, drift and fade.
class AnimationFloatingText : public Component {
public:
  struct Look {
    int fontSize = 60;
    float scale = 1;  // at the end of the spring
    Vec2 from, to;
    float time = 1, scaleTime = 0.25f, delay = 0;  // seconds
  };

  /// The tag gives the colour; a text without one isn't shown.
  static void Play(Object& target, std::string_view tag, const std::string& text, const Look& look);

private:
  Routine Float(Ref<Label> label, Look look);
};
