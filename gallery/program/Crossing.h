#pragma once

#include "gallery/program/Processes.h"
#include "harness/HeadlessGame.h"

namespace gallery {

// Each begins with a game at rest, and plays it on in many branches (Branches.h). The same seed tries the same.

/// A slow line may cost time, but it must not change what comes of the player's taps. This plays pairs of them, the
/// second while the answer to the first is on its way, or the answer to something that the game asks by itself. Where
/// that ends must be where it ends on a good line: with only the first, with only the second, or with one after the
/// other.
Lines TryCrossings(HeadlessGame& game, unsigned seed, int pairs);

/// Single taps while the line breaks: what they do must arrive late, or the player is told that it didn't.
Lines TryBreaks(HeadlessGame& game, unsigned seed, int taps);

/// A finger that goes on tapping in one place, whatever comes to lie there, and whether or not the last tap has been
/// answered. A tap that comes too soon to be a wish of its own must change nothing that anybody owns.
Lines TryImpatience(HeadlessGame& game, unsigned seed);

}  // namespace gallery
