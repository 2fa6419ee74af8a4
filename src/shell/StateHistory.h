#pragma once

#include <initializer_list>
#include <vector>

#include "shell/GameState.h"

/// The screens that the player passed through since the last visit to the main menu; close and back buttons ask it
/// where to go. It ends with the present state. Only `Chat` and `RewardTemp` may stand in it more than once.
class StateHistory {
public:
  /// Who comes to a screen again is back at its first visit. A window or tab that they have left for another tab
  /// without closing it only gives up its old place.
  static void UpdateState(GameState state);
  /// The state before the present one, or the newest of the given ones; the main menu when there is none.
  static GameState GetLastState(std::initializer_list<GameState> states = {});
  /// The newest one that is none of these.
  static GameState GetLastStateExcept(std::initializer_list<GameState> states = {});
  static void RemoveState(GameState state);
  static bool HasState(GameState state);
  static void ClearHistory();
  static bool StateIsRemovable(GameState state);
  static const std::vector<GameState>& All();
  /// Names every entry on the log's plain channel.
  static void Dump();
};
