#pragma once

#include <functional>
#include <string>
#include <vector>

/// Scenes beside the game's states that the picture gallery draws too: a dialog in each of its shapes, a list with many
/// rows. A feature adds its own in its `wiring.cpp`:
///
///     Gallery::Add("Dialog with two buttons", [] { ... });
namespace Gallery {

struct Exhibit {
  std::string name;
  std::function<void()> show;  // over the main menu
  std::function<void()> hide;  // so that the next one stands alone; may be none
};

void Add(std::string name, std::function<void()> show, std::function<void()> hide = nullptr);
const std::vector<Exhibit>& All();

}  // namespace Gallery
