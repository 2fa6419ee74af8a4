/*
 * Passes on a room's request if it can be sent; otherwise a bubble says that the room opens later.
 */
#include "screens/menu/hub/MenuDoors.h"

#include "text/Loc.h"
#include "ui/toolkit/hints/Bubble.h"

void MenuDoors::Enter(ActionManager::RequestTypes request) {
  if (ActionManager::CanSend(request)) ActionManager::RequestClass_add(request);
  else OpensLater();
}

void MenuDoors::OpensLater() { Bubble::Set(nullptr, Loc::Get("Откроется позже"), 3, Bubble::Up_HorizontalAuto); }
