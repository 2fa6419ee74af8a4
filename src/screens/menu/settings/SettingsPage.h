#pragma once

#include "engine/scene/Object.h"

class UIMainMenuSettings;

/// A window of the settings screen that takes the place of its content while it is open.
class SettingsPage : public Component {
public:
  bool IsOpen() const { return object().IsActive(); }
  /// With the sound of a button that closes.
  void OnClose();

protected:
  void SetWindowActive(bool value);
  Ref<UIMainMenuSettings> settingsMenu() const;
};
