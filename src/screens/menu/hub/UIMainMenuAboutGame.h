#pragma once

#include <functional>

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"

/// A page of the settings: which version this is, who plays, and the rules.
class UIMainMenuAboutGame : public Component {
public:
  Ref<Label> name_label, version_label, build_label, user_id_label, privacy_label, terms_label;
  FIELDS(UIMainMenuAboutGame, name_label, version_label, build_label, user_id_label, privacy_label, terms_label,
         OnClose, OnPrivacy, OnTermsOfUse, OnGameRules, OnCommunionRules)

  /// Brings the settings back when the page is closed.
  std::function<void()> onClosed;

  void OnEnabled() override;

  void OnClose();
  void OnPrivacy();
  void OnTermsOfUse();
  void OnGameRules();
  void OnCommunionRules();
};
