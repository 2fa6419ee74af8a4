#pragma once

#include "engine/widgets/Label.h"
#include "text/Counts.h"

/// A label that shows a whole number, grouped by three digits as the player's language does.
class IntLabel : public Label {
public:
  int Value() const { return current; }
  void SetValue(int value) {
    current = value;
    SetText(FormatStringTool::ToStringWithSpaces(value));
  }
  void FollowLanguage() override {
    if (current != 0) SetValue(current);
  }

private:
  int current = 0;
};
