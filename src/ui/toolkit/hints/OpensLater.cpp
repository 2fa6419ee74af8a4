/*
 * Shows a three-second hint at the object touched last, in place of a request that ActionManager
 * says cannot be sent.
 */
#include "ui/toolkit/hints/OpensLater.h"

#include "text/Loc.h"
#include "ui/toolkit/hints/Bubble.h"

void OpensLater() { Bubble::Set(nullptr, Loc::Get("Откроется позже"), 3, Bubble::Up_HorizontalAuto); }

void QueueIfOpen(RequestTypes kind) {
  if (ActionManager::CanSend(kind)) Queue(kind);
  else OpensLater();
}
