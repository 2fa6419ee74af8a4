#pragma once

#include <functional>
#include <string>

#include "base/Hook.h"
#include "base/Json.h"
#include "data/DataPool.h"
#include "fight/screen/FightKind.h"

/// What a fight asks of the features around it. Each fills in its own in its `wiring.cpp`; an unset one does nothing.
struct FightHooks {
  /// Duels that are arranged in a chat.
  struct Duels {
    Hook<void()> loadChat = FILLED_BY("social");  // the messages below the last one
    Hook<void(std::int64_t messageId)> deleteMessage = FILLED_BY("social");
  };

  static Duels duels;
};

inline FightHooks::Duels FightHooks::duels;
