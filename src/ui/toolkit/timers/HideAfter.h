#pragma once

#include "engine/scene/Object.h"

enum class HideClock { Game, Real };

/// Hides an object after some seconds; showing it again and calling this anew begins anew. The real clock also runs
/// while the game stands still.
void HideAfter(Object& object, double seconds, HideClock clock = HideClock::Game);
void DestroyAfter(Object& object, double seconds, HideClock clock = HideClock::Game);
