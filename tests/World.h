#pragma once

#include "harness/Driver.h"

/// A stage for the tests of the lower rooms: engine, network and toolkit are wired, there are no screens, and the texts
/// are Russian. A feature is tested in a `GameWorld`.
class World : public Driver {
public:
  World();

  /// A new player of the practice server begins to play.
  void LogIn();

  Object& root;  // of the UI
};
