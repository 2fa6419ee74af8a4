#include "ui/toolkit/dialogs/PopUp.h"

#include "base/Cause.h"
#include "shell/AudioManager.h"
#include "shell/EventList.h"
#include "shell/StateMachine.h"
#include "ui/toolkit/objects/GameTools.h"

void PopUp::OnCreated() {
  GameTools::SetObjActive(mainPanel, false);
  GameTools::SetObjActive(shadow, false);
}

void PopUp::Open() {
  isOpen = true;
  StateMachine::NoteWindow();
  // It may open while its screen is still being filled, by the same tap that leads there.
  states = EventList::ChangeState.Subscribe([this, opener = Cause::Share()](GameState) {
    if (Cause::Current() != *opener) Deactivate();
  });
  GameTools::SetObjActive(shadow);
  mainPanel->Show();
}

void PopUp::OnClose() {
  PlayClose();
  Deactivate();
}

void PopUp::Deactivate() {
  if (!isOpen) return;
  isOpen = false;
  GameTools::SetObjActive(shadow, false);
  mainPanel->Hide();
}
