#pragma once

#include "ui/toolkit/lists/VandrelUnlimitedList.h"

/// The paged list of a chat, of letters or of tickets, to which somebody may add at any time.
class MessageList : public VandrelUnlimitedList {
public:
  /// Adds a page and moves to its newest element.
  void JumpTo(const Elements& page, bool isForced);

  /// An empty list has no end at which it would ask for more: this one asks every few seconds all the same.
  void OnLateFrame() override;

private:
  float emptyFor = 0;  // seconds
};
