#pragma once

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"

/// Says how much the safe holds, and is as wide as what it says.
class SafeBubble : public Component {
public:
  Ref<Sprite> ground, gold;
  Ref<Label> text;
  FIELDS(SafeBubble, ground, gold, text)

  void ShowAmount(int amount);
  void ShowFull();

private:
  void Fit();
};
