/*
 * Keeps the panel and its shadow hidden until Open, then lets the close button, or a screen change
 * through the noted callback, hide both again.
 */
#include "ui/toolkit/dialogs/PopUp.h"

#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "ui/toolkit/objects/GameTools.h"

void PopUp::OnCreated() {
  GameTools::SetObjActive(mainPanel, false);
  GameTools::SetObjActive(shadow, false);
}

void PopUp::Open() {
  isOpen = true;
  screen = StateMachine::NoteWindow([this] {
    if (isOpen) OnScreenChange();
  });
  GameTools::SetObjActive(shadow);
  mainPanel->Show();
}

void PopUp::OnClose() {
  PlayClose();
  Deactivate();
}

void PopUp::Deactivate() {
  // A second closing mustn't play the hiding again.
  if (!isOpen) return;
  isOpen = false;
  GameTools::SetObjActive(shadow, false);
  mainPanel->Hide();
}
