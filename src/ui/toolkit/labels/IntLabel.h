#pragma once

#include "engine/widgets/Label.h"
#include "text/Counts.h"

/// A label that shows a whole number, grouped by three digits.
class IntLabel : public Label {
public:
  int Value() const { return current; }
  void SetValue(int value) {
    current = value;
    SetText(FormatStringTool::ToStringWithSpaces(value));
  }

private:
  int current = 0;
};
