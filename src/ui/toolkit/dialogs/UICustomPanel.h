#pragma once

#include <functional>
#include <string>

#include "engine/widgets/Controls.h"
#include "shell/StateMachine.h"
#include "ui/toolkit/dialogs/PopUp.h"

/// One or two things to do with what was tapped: a message in a chat, a letter, a ticket.
class UICustomPanel : public PopUp {
public:
  using Action = std::function<void()>;

  Ref<Button> buttonGreen, buttonRed;
  Ref<Label> labelGreen, labelRed;
  Ref<Sprite> frame;
  FIELDS(UICustomPanel, buttonGreen, buttonRed, labelGreen, labelRed, frame)

  static Ref<UICustomPanel> inst() { return PanelOf<UICustomPanel>(); }

  /// A button without an action doesn't show; without any, nothing happens.
  void Set(const std::string& greenBtnLabel, Action greenBtnAction, const std::string& redBtnLabel,
           Action redBtnAction);

private:
  void SetButton(Button& button, Label& label, const std::string& text, Action action, float place);
};
