#pragma once

#include "base/Event.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "shell/PanelPool.h"

/// The switches that matter while one fights, and the way out: giving up.
class UIFightSettings : public Component, public UIRootNode {
public:
  Ref<Toggle> music_toggle, sound_toggle, icon_crit_toggle, token_visualization_token;
  Ref<Label> version_label;
  Ref<Sprite> leave_btn_sprite;
  Ref<Object> tempUserLogoutButton, admin_button;
  FIELDS(UIFightSettings, music_toggle, sound_toggle, icon_crit_toggle, token_visualization_token, version_label,
         leave_btn_sprite, tempUserLogoutButton, admin_button, OnLeave, OnTempUserLogout, OnAdminSettingsOpen, OnClose)

  /// A card that is filled anew shows its numbers, whatever the switch says.
  static constexpr bool TokenVisualization() { return true; }

  void OnLeave();
  /// The button to give up turns grey, also the testers' one.
  void DisableLeaveBtn(bool on);
  void OnTempUserLogout();
  void OnAdminSettingsOpen();
  void OnClose();
  void Close();
  void OnCreated() override;
  void OnEnabled() override;
  /// The fight goes on behind it.
  void OnFrame() override;

private:
  void ExplainLeaving();

  bool mayGiveUp = false;
};

/// For those who build the game: ends the fight at once. Never on a release server.
class UIFightSettingsAdmin : public Component, public UIRootNode {
public:
  static inline Event<> OnWinFast;
  Ref<Toggle> token_visualization_token;
  Ref<Label> version_label;
  Ref<Sprite> leave_btn_sprite;
  FIELDS(UIFightSettingsAdmin, token_visualization_token, version_label, leave_btn_sprite, OnKillAll, OnKillFast,
         OnLeave, OnNormalSettingsOpen, OnClose)

  /// As the switch was left; off on a new device.
  static bool TokenVisualization();

  void OnKillAll();
  void OnKillFast();
  void OnLeave();
  void OnNormalSettingsOpen();
  void OnClose();
  void Close();
  void OnCreated() override;
  void OnEnabled() override;
};
