#pragma once

#include "engine/Component.h"
#include "engine/Object.h"

/// How many fallen cards each side may still replace.
class UIFightCardsForResurrectPanel : public Component {
public:
  void Set(int my, int enemy) {}
  void SetActive(bool state, bool offsetPosition) { object().SetActive(state); }
};
