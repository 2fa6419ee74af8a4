#pragma once

#include "gallery/program/Processes.h"
#include "harness/HeadlessGame.h"

namespace gallery {

/// A slow line may cost time, but it must not change what comes of the player's taps. From a game at rest this plays
/// pairs of taps, the second while the answer to the first is on its way, or the answer to something that the game asks
/// by itself. Where that ends must be where it ends on a good line: with only the first, with only the second, or with
/// one after the other. Then it plays single taps while the line breaks: what they do must arrive late, or the player
/// is told that it didn't. The same seed tries the same.
Lines TryCrossings(HeadlessGame& game, unsigned seed, int pairs);

}  // namespace gallery
