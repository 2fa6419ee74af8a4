#pragma once

#include <functional>
#include <string>

#include "base/Hook.h"
#include "base/Json.h"
#include "data/DataPool.h"
#include "fight/screen/FightKind.h"

/// What a fight asks of the features around it. Each fills in its own in its `wiring.cpp`; an unset one does nothing.
struct FightHooks {
  /// The screen that ends a fight. Until there is one, the shared dialog tells who has won.
  struct Result {
    Hook<void(bool victory)> show;
    Hook<void()> hide;
    Hook<bool()> isShown;
    Hook<void()> skip;  // what it is playing
    /// An answer carries a reward: "reward", "bossInfo", "winner" and "draw" of `pvp`.
    Hook<void(const JSONObject& answer, const JSONObject& pvp, FightKind::RewardSource source)> prepareReward;
    Hook<void(bool draw)> showReplayEnd;
  };

  /// Both names meet before the first round. It drops the cards, shows the talk button and clears `waiting_starting`.
  struct Entrance {
    Hook<void(bool myTurn)> play;
    Hook<void()> hide;
  };

  struct Admin {
    Hook<void()> leaveOtherPlayer;
    Hook<void(int mana)> addMana;
  };

  /// Duels that are arranged in a chat.
  struct Duels {
    Hook<void()> loadChat;  // the messages below the last one
    Hook<void(std::int64_t messageId)> deleteMessage;
    Hook<void()> answered;  // the dialog waits no longer
    Hook<void(const JSONObject& fight)> showInfo;
  };

  static inline Result result;
  static inline Entrance entrance;
  static inline Admin admin;
  static inline Duels duels;
};
