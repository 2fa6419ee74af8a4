#pragma once

#include <string>

#include "engine/scene/Component.h"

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

/// Asks the device for its advertising identifier.
class AdvertIdHelper : public Component {
public:
  static inline std::string AdvertisingId;  // empty until there is one
  void OnCreated() override;
};
