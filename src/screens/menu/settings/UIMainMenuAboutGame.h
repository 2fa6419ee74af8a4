#pragma once

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "screens/menu/settings/SettingsPage.h"

/// A page of the settings: which version this is, who plays, and the rules.
class UIMainMenuAboutGame : public SettingsPage {
public:
  Ref<Label> name_label, version_label, build_label, user_id_label, privacy_label, terms_label;
  FIELDS(UIMainMenuAboutGame, name_label, version_label, build_label, user_id_label, privacy_label, terms_label,
         OnClose, OnPrivacy, OnTermsOfUse, OnGameRules, OnCommunionRules)

  void Open() { SetWindowActive(true); }
  void OnEnabled() override;

  void OnPrivacy();
  void OnTermsOfUse();
  void OnGameRules();
  void OnCommunionRules();
};
