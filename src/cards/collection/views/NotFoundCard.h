#pragma once

#include "data/DataPool.h"

/// A card that the player doesn't own yet, and how far its shards have come.
struct NotFoundCard {
  DataPool::Card data;
  int chapter = 0, order = 0;  // of the boss that drops it; chapter 0 when none does
  int currParticles = 0, particles = 0;
  bool unknown = false;  // the player hasn't come near that boss
};
