#pragma once

#include <string>

/// What the store knows about the way by which the player came to the game.
class AdTrackersManager {
public:
  /// Asks the store, once in a run.
  static void UpdateGoogleId();
  /// As a query text, the way the server takes it.
  static std::string GetRefferalString();

private:
  static inline bool isGoogleIdUpdated = false;
  static inline std::string refferal;
};
