#pragma once

#include "ui/toolkit/lists/VandrelUnlimitedList.h"

/// The paged list of a chat or of letters, to which somebody may add at any time.
class MessageList : public VandrelUnlimitedList {
public:
  /// Adds a page and moves to its newest element, or with `isToStart` to its first.
  void JumpTo(const Elements& page, bool isToStart, bool isForced);

  /// An empty list has no end at which it would ask for more: this one asks every few seconds all the same.
  void OnLateFrame() override;

private:
  float emptyFor = 0;  // seconds
};
