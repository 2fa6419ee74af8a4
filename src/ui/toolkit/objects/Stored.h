#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/system/SettingsStore.h"
#include "engine/widgets/Controls.h"
#include "shell/SaveManager.h"
#include "ui/toolkit/controls/TabMenuCommon.h"

/// A choice of the player that the device remembers: a switch, the last tab. Read once, saved with every change.
///
///     Stored<bool> sound{SaveManager::Keys::SoundOnOffValue, true};
///     sound.Bind(*soundToggle);
///
/// It lives as long as what it is bound to: as a field of the screen.
template <class T>
class Stored {
public:
  enum class Owner { Device, Player };

  Stored(std::string key, T otherwise, std::function<void(T)> onChange = nullptr, Owner owner = Owner::Device)
      : key(std::move(key)), otherwise(otherwise), owner(owner), onChange(std::move(onChange)) {}

  T Value() {
    if (!value) {
      int stored = owner == Owner::Player ? SaveManager::GetSaveInt(key, static_cast<int>(otherwise))
                                          : SettingsStore::GetInt(key, static_cast<int>(otherwise));
      value = static_cast<T>(stored);
    }
    return *value;
  }
  void Set(T changed) {
    if (Value() == changed) return;
    value = changed;
    if (owner == Owner::Player) {
      SaveManager::SetSaveInt(key, static_cast<int>(changed));
    } else {
      SettingsStore::SetInt(key, static_cast<int>(changed));
      SettingsStore::Save();
    }
    if (onChange) onChange(changed);
  }
  /// After another player has logged in.
  void Forget() { value.reset(); }

  /// The toggle shows the value and changes it.
  void Bind(Toggle& toggle) {
    toggle.SetValue(Value(), false);
    taps = toggle.onChange.Subscribe([this](bool on) { Set(static_cast<T>(on)); });
  }
  /// The bar opens at the tab that was chosen last.
  void Bind(TabMenuCommon& tabs) {
    tabs.SelectVisual(static_cast<int>(Value()));
    taps = tabs.SelectEvent.Subscribe([this](int tab) { Set(static_cast<T>(tab)); });
  }

private:
  std::string key;
  T otherwise;
  Owner owner;
  std::function<void(T)> onChange;
  std::optional<T> value;
  Subscription taps;
};
