/*
 * Shows a question and runs a stored function on "yes".
 */
#include "ui/toolkit/dialogs/UIDIalogYesNo.h"

#include "shell/AudioManager.h"

void UIDIalogYesNo::Set(const std::string& text, std::function<void()> act) {
  mainText->SetText(text);
  actionYes = std::move(act);
  Open();
}

void UIDIalogYesNo::Ask(const std::string& text, std::function<void()> onYes) {
  inst()->Set(text, [onYes = std::move(onYes)] {
    inst()->Deactivate();
    onYes();
  });
}

void UIDIalogYesNo::OnYes() {
  PlayClick();
  // The copy keeps the running function alive if it calls Set, which replaces actionYes.
  if (auto action = actionYes) action();
}

void UIDIalogYesNo::OnNo() {
  PlayClick();
  Deactivate();
}
