#pragma once

#include <string>

#include "shell/Gallery.h"
#include "shell/GameState.h"

/// Plays the game without anybody in front of it, and draws what a player would see.
namespace ScreenShots {

/// Goes on until the server has answered, the loading is over and everything that moves has come to rest; at most so
/// many seconds of the game.
void Settle(double longest = 10);

/// Logs in, enters the state and draws it. False when the picture can't be written.
bool Save(GameState state, const std::string& file);
/// Over the main menu.
bool Save(const Gallery::Exhibit& exhibit, const std::string& file);

/// One picture for each state and each exhibit, named after it, and an index.html that also lists missing texts,
/// mistakes in layouts and fields without a place. Returns how many could not be written.
int SaveAll(const std::string& folder);

}  // namespace ScreenShots
