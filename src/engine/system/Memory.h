#pragma once

/// Images come and go by the megabyte, and the first touch of a page of memory costs more than drawing on it.
namespace Memory {

/// Freed memory stays with the game, and new memory comes in large pages.
void KeepAtHand();
/// Also has the system hand out, in the background, as much as the first screens will need.
void FetchAhead();

}  // namespace Memory
