#pragma once

#include <string>

#include "engine/Label.h"

/// Shows a text with markup on the label of its object, whose width and height are then those of the whole text.
class VUILabel : public Component {
public:
  void GenerateLabelObjects(const std::string& Text);
  void SetNull();
};
