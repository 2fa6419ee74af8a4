#pragma once

#include <vector>

#include "base/Vector.h"

/// The places of things in rows: the first at the origin, `maxLine` to a row, each row `y_offset` below the last.
struct GridTool {
  int Count = 0;
  int maxLine = 0;
  float x_offset = 0, y_offset = 0;

  /// Empty when `Count` or `maxLine` is below 1.
  std::vector<Vec2> Calculate() const {
    std::vector<Vec2> places;
    for (int i = 0; i < Count && maxLine > 0; ++i)
      places.push_back({static_cast<float>(i % maxLine) * x_offset, static_cast<float>(-(i / maxLine)) * y_offset});
    return places;
  }
};
