#pragma once

#include <cstddef>
#include <map>

/// Images come and go by the megabyte, and the first touch of a page of memory costs more than drawing on it.
namespace Memory {

/// Freed memory stays with the game, and new memory comes in large pages.
void KeepAtHand();
/// Also has the system hand out, in the background, as much as the first screens will need.
void FetchAhead();

/// Shares out a stretch of memory, always from its lowest gap that is large enough.
class Shelf {
public:
  Shelf(char* begin, std::size_t size) : gaps{{begin, size}} {}
  /// Null when no gap is large enough.
  char* Take(std::size_t size);
  void Return(char* block, std::size_t size);

private:
  std::map<char*, std::size_t> gaps;
};

/// Pixels have a shelf of their own: on the heap, small things that stay would settle in the gaps that they leave, and
/// the game would grow with every screen. For any thread.
void* TakePixels(std::size_t bytes);
void ReturnPixels(void* block, std::size_t bytes);

template <class T>
struct PixelAllocator {
  using value_type = T;
  T* allocate(std::size_t count) { return static_cast<T*>(TakePixels(count * sizeof(T))); }
  void deallocate(T* block, std::size_t count) { ReturnPixels(block, count * sizeof(T)); }
  bool operator==(const PixelAllocator&) const = default;
};

}  // namespace Memory
