#pragma once

#include "engine/Component.h"

/// What the chosen card can do, in words.
class UIFightHelpText : public Component {
public:
  void HideMy() {}
  void HideEnemy() {}
};
