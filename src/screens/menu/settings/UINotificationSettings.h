#pragma once

#include <vector>

#include "app/services/NoticeCategory.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "ui/toolkit/dialogs/PlainWindow.h"

/// What the phone may call the player back for, kind by kind. The main switch of the settings is on exactly while one
/// of these is.
class UINotificationSettings : public PlainWindow, public NoticeCategory {
public:
  static constexpr int kCategories = 10;

  std::vector<Ref<Toggle>> toggles;  // one a category, in their order
  FIELDS(UINotificationSettings, toggles, OnClose)

  static bool IsOn(int category);
  static bool AllTogglesIsOff();
  /// Stores it without planning the notices anew; nothing for a category that there isn't.
  static void SetToggle(int index, bool value);
  static void SetToggles(bool value);

  void OnCreated() override;
  void OnEnabled() override { ShowValues(); }

private:
  void ShowValues();
  static void ChangeToggle(int index, bool value, bool updateNotifications);
  static void SetMainToggle();
};
