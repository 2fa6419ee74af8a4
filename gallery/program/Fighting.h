#pragma once

#include <string>
#include <vector>

#include "gallery/program/Processes.h"

namespace gallery {

/// Plays a fight of each of these kinds, or of all, on an uneven line and with a phone that sleeps now and then. It
/// must come to an end, show the server's result, and lead back to where the game goes on. The same seed plays the same
/// fights. Gives the findings, each with the command that repeats it.
Lines PlayFights(const std::vector<std::string>& kinds, unsigned seed, int atOnce);

}  // namespace gallery
