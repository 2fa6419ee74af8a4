#pragma once

#include "engine/widgets/Widget.h"

/// Lifts the line that one writes in onto the phone's keyboard and puts it back when the keyboard goes.
class AdjustWidgetToKeyboard : public Component {
public:
  void OnCreated() override;
  void OnFrame() override;

private:
  Vec2 LiftedPosition(int keyboardHeight) const;

  int keyboard_height_current = 0;  // pixels; what the widget is placed for
  Vec2 widget_pos_default;
  Anchors anchors_default;
  Ref<Widget> widget_inst;
};
