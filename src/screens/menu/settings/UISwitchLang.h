#pragma once

#include <vector>

#include "base/Event.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "shell/PanelPool.h"
#include "text/VUI_Localization.h"

/// The administrators' quick choice of a language: a button for each, the current one green.
class UISwitchLang : public Component, public UIRootNode {
public:
  Ref<Object> buttons;  // each holds a label that is named as the server calls its language
  FIELDS(UISwitchLang, buttons, Hide)

  /// "Language: English", for the administrators' panel, whenever the buttons were brought up to date.
  static inline Event<const std::string&> Updated;

  static Ref<UISwitchLang> inst();

  void OnCreated() override;

  void Show();
  void Hide();
  void UpdateState();

private:
  void PrepareButton(Label& label, const VUI_Localization_Element& language);
  std::vector<Ref<Label>> langButtonsLabels;
};
