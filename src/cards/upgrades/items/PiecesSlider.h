#pragma once

#include <algorithm>
#include <cmath>

#include "engine/widgets/Controls.h"

/// A slider with a step for each piece of a stack, from one to all.
class PiecesSlider : public Slider {
public:
  int most = 1;

  int Pieces() const { return 1 + static_cast<int>(std::lround(double{Value()} * Steps())); }
  /// Puts the handle on the nearest step.
  void Snap() { SetValue(Steps() == 0 ? 1 : static_cast<float>(Pieces() - 1) / static_cast<float>(Steps())); }

private:
  int Steps() const { return std::max(most, 1) - 1; }
};
