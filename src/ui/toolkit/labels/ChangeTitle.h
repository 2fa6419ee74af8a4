#pragma once

#include <string>

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Label.h"

/// A label with one of two texts, each in a look of its own, and a glow behind it.
class ChangeTitle : public Component {
public:
  Ref<Label> title;
  Ref<Sprite> titleGlow;
  std::string title1, title2;  // terms
  int fontSize1 = 28, fontSize2 = 28;
  Color color1, color2, glowColor;
  FIELDS(ChangeTitle, title, titleGlow, title1, title2, fontSize1, fontSize2)
  void Set(bool isNormal, bool showGlow);
};
