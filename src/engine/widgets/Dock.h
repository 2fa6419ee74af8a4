#pragma once

#include "engine/widgets/Widget.h"

/// Keeps an object at an edge of what surrounds it, or stretches it from edge to edge, so that headers, footers and
/// lists follow tall phones. Its surroundings are the nearest widget above it, else the screen. Only a change of them
/// moves the object: in between it is free to be moved and animated.
class Dock : public Component {
public:
  Vec2 edge;  // -1 left or bottom, 1 right or top, 0 none; the object's position counts from there
  bool fillsWidth = false, fillsHeight = false;
  Area margins;  // how much stays free at each side when it fills

  void Place();
  /// Places an object and all that it is in, for code that measures them before they have been shown.
  static void PlaceNow(Object& object);
  void OnEnabled() override { Place(); }
  void OnLateFrame() override { Place(); }

private:
  Area last;
  Vec2 added;
};
