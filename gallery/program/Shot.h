#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "gallery/Exhibit.h"
#include "gallery/program/Processes.h"

namespace gallery {

struct Shape {
  std::string_view name;
  int width, height;  // pixels
};
inline constexpr Shape kShapes[] = {
    {"phone", 640, 1136}, {"tall", 640, 1492}, {"narrow", 640, 1640}, {"wide", 1600, 1000}};

/// One exhibit in one language on one shape of screen.
struct Shot {
  const Exhibit* exhibit;
  std::string language;
  Shape shape;
  std::string file;        // of the picture; none: it is only inspected
  unsigned wandering = 0;  // a seed: a wandering player goes on from there, on a bad line
  bool isDamaged = false;  // or with damaged answers
  unsigned crossing = 0;   // a seed: taps on a bad line, and hasty ones, are tried there

  /// "clan-members.en.tall"
  std::string Name() const;
};

/// Plays each in a process of its own, so many at a time, and returns what is wrong with each. Shots that begin alike
/// branch off one started game.
std::vector<Lines> TakeAll(const std::vector<Shot>& shots, int atOnce);

}  // namespace gallery
