#pragma once

#include "engine/layout/Fields.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/Tween.h"

/// The parts of the shine that runs along a level's bar; the screen with the bar plays them.
class LevelProgresShine : public Component {
public:
  Ref<TweenPosition> tween_pos;
  Ref<TweenWidth> tween_scale;
  Ref<Sprite> progress_bar;
  float duration = 0;
  FIELDS(LevelProgresShine, tween_pos, tween_scale, progress_bar, duration)

  Ref<Widget> my_widget;
  void OnStart() override { my_widget = object().widget(); }
};
