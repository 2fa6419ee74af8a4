#pragma once

#include "engine/system/SettingsStore.h"

/// A switch of the player's, kept on this device. Other rooms read and write the same keys.
struct Switch {
  std::string key;

  /// On until the player says otherwise.
  bool IsOn() const { return SettingsStore::GetInt(key, 1) == 1; }
  void Set(bool on) const {
    SettingsStore::SetInt(key, on ? 1 : 0);
    SettingsStore::Save();
  }
};
