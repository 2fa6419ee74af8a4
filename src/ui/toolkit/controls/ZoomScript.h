#pragma once

#include "engine/layout/Fields.h"

/// Two fingers make its target larger or smaller; meanwhile it can't be dragged.
class ZoomScript : public Component {
public:
  float sensitivity = 0.1f;
  float minScale = 0.1f, maxScale = 5;
  float inaccuracy = 2;  // pixels that fingers may move without effect
  FIELDS(ZoomScript, sensitivity, minScale, maxScale, inaccuracy)

  Ref<Object> target;  // its own object without one
  void OnFrame() override;
  void OnDisabled() override { EndGesture(); }

private:
  Object& Zoomed() { return target ? *target : object(); }
  void Zoom(Vec2 touch1, Vec2 touch2);
  void LetDrag(bool drags);
  void EndGesture();
  float startDistance = 0;  // between the fingers; 0 while there are fewer than two
};
