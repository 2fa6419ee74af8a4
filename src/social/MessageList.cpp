/*
 * Adds pages to a message list, jumping to the bottom only for news, and keeps an empty list
 * asking for more.
 */
#include "social/MessageList.h"

#include <algorithm>

#include "engine/scene/Clock.h"

void MessageList::JumpTo(const Elements& page, bool isForced) {
  int lastShown = listOfObjects.empty() ? 0 : listOfObjects.back()->GetElement()->id;
  // One id above the last shown is enough: after 40, a page of 39 and 41 jumps, one of 38 and 39
  // doesn't.
  bool leadsOn = std::ranges::any_of(page, [&](const Element& one) { return one->id > lastShown; });
  if (listOfObjects.empty() || !leadsOn) {
    for (const Element& element : page) AddElement(element);
    return;
  }
  for (const Element& element : page) AddElementJump(element);
  Jump(ToBottom, isForced);
}

void MessageList::OnLateFrame() {
  constexpr float kAsksEvery = 4;
  VandrelUnlimitedList::OnLateFrame();
  emptyFor = listOfElements.empty() ? emptyFor + static_cast<float>(Clock::Delta()) : 0;
  if (emptyFor < kAsksEvery) return;
  emptyFor = 0;
  onLoadDown.Run();
}
