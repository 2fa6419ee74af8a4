#pragma once

#include <functional>
#include <string>
#include <vector>

/// The player's own pictures.
namespace Gallery {

struct Choice {
  std::vector<std::string> files;  // empty when the player chose none
  bool forbidden = false;          // the game may not look at pictures
};
void Pick(bool several, std::function<void(const Choice&)> done);

}  // namespace Gallery
