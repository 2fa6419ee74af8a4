#pragma once

/// Where the way into the game stands. The login screen walks it; the answers that it waits for write here.
struct LoginState {
  /// 0 wait, 1 the answer is there, 2 go on without it.
  static inline int action_code = 0;
  /// The server has just issued the session token: the player is new on this device.
  static inline bool isNewToken = false;
  static inline bool loading_in_process = false;
};
