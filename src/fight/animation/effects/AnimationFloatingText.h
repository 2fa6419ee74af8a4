#pragma once

#include <string>
#include <string_view>

#include "engine/scene/Routine.h"
#include "engine/widgets/Label.h"

/// Words and numbers that spring up over something, drift and fade. The tag names a template of EffectTexts.xml; a text
/// without one isn't shown.
class AnimationFloatingText : public Component {
public:
  struct Look {
    int fontSize = 0;  // 0: the template's
    std::string fontStyle = "bold";
    bool withShadow = true;  // a heavy outline
    float startScale = 0.2f, endScale = 1;
    Vec2 startPos, endPos{0, 50};
    float time = 1, scaleTime = 0.25f, delay = 0;  // seconds
  };

  static void Play(Object& target, std::string_view tag, const std::string& text, const Look& look);
  static void Play(Object& target, float time, const std::string& text, std::string_view tag, float delay);

private:
  Routine Float(Ref<Label> label, Look look);
};
