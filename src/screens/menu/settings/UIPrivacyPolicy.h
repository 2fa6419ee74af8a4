#pragma once

#include "engine/layout/Fields.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Tween.h"
#include "screens/menu/accounts/RulesPages.h"
#include "shell/PanelPool.h"

/// What the player agrees to before the first purchase, with the rules to read.
class UIPrivacyPolicy : public Component, public UIPopUpWindow {
public:
  Ref<Label> text;
  Ref<Widget> frame;  // as high as the text needs
  FIELDS(UIPrivacyPolicy, text, frame, OnOK, OnGameRules, OnCommunionRules, OnTermsOfUse)

  void Set();
  void OnOK();
  void OnGameRules() { OpenRules(RulesPage::Game); }
  void OnCommunionRules() { OpenRules(RulesPage::Communication); }
  void OnTermsOfUse() { OpenRules(RulesPage::TermsOfUse); }

  void OnEnabled() override { Set(); }
};
