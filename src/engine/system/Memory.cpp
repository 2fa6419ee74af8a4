/*
 * Gives pixel buffers a reserved stretch of address space and tunes the glibc heap to keep what it
 * has freed. TakePixels tries the shelf first and falls back to operator new; ReturnPixels tells
 * by the address which of the two a block came from. Where glibc isn't used or the address
 * sanitizer runs, plain operator new and delete do all the work.
 */
#include "engine/system/Memory.h"

#include <algorithm>
#include <cstdint>
#include <cstdlib>

// A gap of 256 at address 0 asked for 64 hands out 0 and leaves 192 at 64. An exact fit leaves no
// gap.
char* Memory::Shelf::Take(std::size_t size) {
  auto gap = std::ranges::find_if(gaps, [size](const auto& one) { return one.second >= size; });
  if (gap == gaps.end()) return nullptr;
  auto [block, room] = *gap;
  gaps.erase(gap);
  if (room > size) gaps.emplace(block + size, room - size);
  return block;
}

// Size must be the one given to Take. Joins the gaps on both sides, so no two gaps ever touch:
// with gaps 0 to 64 and 128 to 256, returning 64 to 128 leaves one gap from 0 to 256.
void Memory::Shelf::Return(char* block, std::size_t size) {
  if (auto above = gaps.extract(block + size)) size += above.mapped();
  auto next = gaps.lower_bound(block), below = next == gaps.begin() ? gaps.end() : std::prev(next);
  if (below != gaps.end() && below->first + below->second == block) below->second += size;
  else gaps.emplace(block, size);
}

#if defined(__GLIBC__) && !__has_feature(address_sanitizer)

#include <malloc.h>
#include <sys/mman.h>

#include <mutex>
#include <thread>

namespace {

constexpr int kLargestBlock = 32 << 20, kSpareHeap = 256 << 20, kLargePage = 2 << 20;
constexpr int kFetched = 64 << 20;  // of the heap, and of the shelf
constexpr std::size_t kShelf = 1 << 30, kSmallestOnShelf = 4096, kLine = 64;

/// Where the heap's unused room begins.
char* GrowHeap() {
  constexpr std::uintptr_t kPage = 4096;
  mallopt(M_MMAP_THRESHOLD, kLargestBlock);
  mallopt(M_TRIM_THRESHOLD, 2 * kSpareHeap);
  mallopt(M_TOP_PAD, kSpareHeap);
  // Volatile, so that the compiler can't drop the unused allocation.
  void* volatile block = std::malloc(kLargestBlock / 2);  // more than the heap has left, so that it grows by the pad
  // Rounded down, since madvise wants the start of a page.
  char* begin = reinterpret_cast<char*>(reinterpret_cast<std::uintptr_t>(block) / kPage * kPage);
  madvise(begin, kSpareHeap, MADV_HUGEPAGE);
  std::free(block);
  return begin;
}

char* Heap() {
  static char* const begin = GrowHeap();
  return begin;
}

/// Null when the system has no such room.
char* ShelfBegin() {
  static char* const begin = []() -> char* {
    // Only addresses are reserved; a page takes up memory once it is touched.
    void* room = mmap(nullptr, kShelf, PROT_READ | PROT_WRITE, MAP_PRIVATE | MAP_ANONYMOUS | MAP_NORESERVE, -1, 0);
    if (room == MAP_FAILED) return nullptr;
    madvise(room, kShelf, MADV_HUGEPAGE);
    return static_cast<char*>(room);
  }();
  return begin;
}

Memory::Shelf& PixelShelf() {
  static auto& shelf = *new Memory::Shelf(ShelfBegin(), ShelfBegin() ? kShelf : 0);  // outlives all images
  return shelf;
}

std::mutex shelfMutex;

// 4097 bytes become 65 lines, 4160 bytes. Taking and returning must round alike, or the gaps would
// drift.
std::size_t InWholeLines(std::size_t bytes) { return (bytes + kLine - 1) / kLine * kLine; }

}  // namespace

void Memory::KeepAtHand() { Heap(); }

void Memory::FetchAhead() {
  // The captures are evaluated before the thread starts, so both areas are set up by the caller.
  // Populating leaves contents unchanged, so the memory can be in use meanwhile.
  std::thread([heap = Heap(), shelf = ShelfBegin()] {
    for (int done = 0; done < kFetched; done += kLargePage)
      for (char* begin : {shelf, heap})
        if (begin) madvise(begin + done, kLargePage, MADV_POPULATE_WRITE);
  }).detach();
}

void* Memory::TakePixels(std::size_t bytes) {
  if (bytes >= kSmallestOnShelf) {
    std::lock_guard lock(shelfMutex);
    if (char* block = PixelShelf().Take(InWholeLines(bytes))) return block;
  }
  return operator new(bytes);
}

void Memory::ReturnPixels(void* block, std::size_t bytes) {
  // For an address below the shelf the unsigned difference wraps to a huge number, so one
  // comparison checks both ends.
  auto place = reinterpret_cast<std::uintptr_t>(block) - reinterpret_cast<std::uintptr_t>(ShelfBegin());
  if (!ShelfBegin() || place >= kShelf) return operator delete(block);
  std::lock_guard lock(shelfMutex);
  PixelShelf().Return(static_cast<char*>(block), InWholeLines(bytes));
}

#else

void Memory::KeepAtHand() {}
void Memory::FetchAhead() {}
void* Memory::TakePixels(std::size_t bytes) { return operator new(bytes); }
void Memory::ReturnPixels(void* block, std::size_t) { operator delete(block); }

#endif
