#pragma once

#include "engine/scene/Component.h"

/// The sky behind a victory, in the colour of the place where it was won.
class VictorySky : public Component {
public:
  void OnEnabled() override;
};
