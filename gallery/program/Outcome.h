#pragma once

#include <map>
#include <string>
#include <vector>

#include "harness/HeadlessGame.h"

namespace gallery {

/// All that counts at the end of a piece of play, by name: what stands on the screen ("screen PATH"), what the server
/// holds of the player ("server TABLE.FIELD"), and where the game says otherwise ("apart money").
using Outcome = std::map<std::string, std::string>;

Outcome LookAround(HeadlessGame& game);

/// The names of what differs.
std::vector<std::string> Difference(const Outcome& one, const Outcome& other);

}  // namespace gallery
