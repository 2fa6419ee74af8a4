#pragma once

#include <string_view>

namespace gallery {

// What a slow line or a hasty finger may change. The lists stand at the top of Meant.cpp, each entry with its reason.

/// A difference on the screen or on the server, by its name in an `Outcome`.
bool MayDiffer(std::string_view name, std::string_view state);
/// Where these taps may end on a slow line only, or on one that breaks.
bool MayEndIn(std::string_view state, std::string_view taps);

/// What a tap meets that comes too soon, and counts all the same.
bool MayBeHasty(std::string_view haste);

/// What is tried once only: when the line breaks, the player is told that it failed, if it means anything to them.
struct TriedOnce {
  std::string_view operation, reason;
  bool isSilent = false;
};
const TriedOnce* FindTriedOnce(std::string_view operation);

}  // namespace gallery
