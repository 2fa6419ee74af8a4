#pragma once

#include "base/Event.h"
#include "engine/scene/Component.h"

/// Marks an element as one for the admin mode: `add="AdminElementHide"`. Outside that mode it hides as soon as it is
/// shown, and comes back when the mode is switched on.
class AdminElementHide : public Component {
public:
  static void ResetHiddenObjects() { modeSwitchedOn.Raise(); }

  void OnCreated() override;
  void OnEnabled() override;

private:
  static inline Event<> modeSwitchedOn;
  bool isHidden = false;  // by this, not by its screen
};
