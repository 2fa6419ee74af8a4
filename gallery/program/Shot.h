#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "gallery/Exhibit.h"

namespace gallery {

struct Shape {
  std::string_view name;
  int width, height;  // pixels
};
inline constexpr Shape kShapes[] = {{"phone", 640, 1136}, {"tall", 640, 1492}, {"wide", 1600, 1000}};

/// One exhibit in one language on one shape of screen.
struct Shot {
  const Exhibit* exhibit;
  std::string language;
  Shape shape;
  std::string file;  // of the picture; none: it is only inspected

  /// "clan-members.en.tall"
  std::string Name() const;
  /// Plays the exhibit in this process, which can hold no second game. Returns what is wrong, a line each.
  std::vector<std::string> Take() const;
};

}  // namespace gallery
