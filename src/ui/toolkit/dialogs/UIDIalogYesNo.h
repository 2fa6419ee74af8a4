#pragma once

#include <functional>
#include <string>

#include "engine/widgets/Controls.h"
#include "shell/StateMachine.h"
#include "ui/toolkit/dialogs/PopUp.h"

/// Asks before something is deleted.
class UIDIalogYesNo : public PopUp {
public:
  Ref<Label> mainText;
  FIELDS(UIDIalogYesNo, mainText, OnYes, OnNo)

  static Ref<UIDIalogYesNo> inst() { return PanelOf<UIDIalogYesNo>(); }

  /// After a "yes" it stays open until whoever asked closes it, usually when the server has answered.
  void Set(const std::string& text, std::function<void()> act);
  /// The same, but a "yes" closes it.
  static void Ask(const std::string& text, std::function<void()> onYes);
  void OnYes();
  void OnNo();

private:
  std::function<void()> actionYes;
};
