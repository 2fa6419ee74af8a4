#pragma once

#include <vector>

#include "engine/scene/Component.h"

/// Marks an element as one for the admin mode: `add="AdminElementHide"`. Outside that mode it hides as soon as it is
/// shown, and comes back when the mode is switched on.
class AdminElementHide : public Component {
public:
  static void ResetHiddenObjects();

  void OnEnabled() override;

private:
  static inline std::vector<Ref<Object>> hidden_objects;
};
