#pragma once

#include <cstdint>
#include <string>

#include "base/Hook.h"

/// The ways out of the main menu to rooms that aren't built yet; their buttons say "opens later". A room that comes
/// turns its `QueueIfOpen` into a plain `Queue` of its request, and deletes the hook.
struct MenuDoors {
  Hook<void()> towers = FILLED_BY("events");

  static MenuDoors all;
};

/// What the menu has to know of the features to choose a way, and what it tells them.
struct MenuQuestions {
  Hook<void()> refreshNewYear = FILLED_BY("events");

  static MenuQuestions all;
};

inline MenuDoors MenuDoors::all;
inline MenuQuestions MenuQuestions::all;
