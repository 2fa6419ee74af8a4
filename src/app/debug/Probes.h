#pragma once

#include "engine/scene/Component.h"

// Components that a developer puts into a layout for a while, to find something out.

/// Writes an error line each time its object is shown.
class TestOnEnable : public Component {
public:
  void OnEnabled() override;
};

/// Names the object that was touched last, once a second, on the log's silent channel.
class TestClickedColliderFinder : public Component {
public:
  void OnFrame() override;

private:
  double delta = 0;
};
