/*
 * Turns a pivot into factors of a widget's size, and joins or intersects areas.
 */
#include "engine/Widget.h"

#include <algorithm>

Vec2 PivotFactor(Pivot pivot) {
  // Counts row by row from the top: place 5 gives x = 2 / 2 = 1 and y = 1 - 1 / 2 = 0.5.
  int place = static_cast<int>(pivot);
  return {static_cast<float>(place % 3) / 2, 1 - static_cast<float>(place / 3) / 2};
}

Area Area::Joined(const Area& o) const {
  return {std::min(left, o.left), std::min(bottom, o.bottom), std::max(right, o.right), std::max(top, o.top)};
}

Area Area::Cut(const Area& o) const {
  return {std::max(left, o.left), std::max(bottom, o.bottom), std::min(right, o.right), std::min(top, o.top)};
}
