#pragma once

#include "tests/GameWorld.h"

/// A player who goes from window to window: these steps can follow each other in one line.
class TalkWorld : public GameWorld {
public:
  using GameWorld::GameWorld;

  TalkWorld& Settle() { return GameWorld::Settle(), *this; }
  TalkWorld& Tap(Path path) { return GameWorld::Tap(path), *this; }
  TalkWorld& Type(Path path, std::string_view text) { return GameWorld::Type(path, text), *this; }
  TalkWorld& Back() { return GameWorld::Back(), *this; }
  TalkWorld& Run(double seconds) { return GameWorld::Run(seconds), *this; }
};
