#include "engine/system/Memory.h"

#include <cstdint>
#include <cstdlib>

#if defined(__GLIBC__) && !__has_feature(address_sanitizer)

#include <malloc.h>
#include <sys/mman.h>

#include <thread>

namespace {

constexpr int kLargestBlock = 32 << 20, kSpareHeap = 256 << 20, kFetched = 96 << 20, kLargePage = 2 << 20;

/// Where the heap's unused room begins.
char* GrowHeap() {
  constexpr std::uintptr_t kPage = 4096;
  mallopt(M_MMAP_THRESHOLD, kLargestBlock);
  mallopt(M_TRIM_THRESHOLD, 2 * kSpareHeap);
  mallopt(M_TOP_PAD, kSpareHeap);
  void* volatile block = std::malloc(kLargestBlock / 2);  // more than the heap has left, so that it grows by the pad
  char* begin = reinterpret_cast<char*>(reinterpret_cast<std::uintptr_t>(block) / kPage * kPage);
  madvise(begin, kSpareHeap, MADV_HUGEPAGE);
  std::free(block);
  return begin;
}

char* Heap() {
  static char* const begin = GrowHeap();
  return begin;
}

}  // namespace

void Memory::KeepAtHand() { Heap(); }

void Memory::FetchAhead() {
  std::thread([begin = Heap()] {
    for (int done = 0; done < kFetched; done += kLargePage) madvise(begin + done, kLargePage, MADV_POPULATE_WRITE);
  }).detach();
}

#else

void Memory::KeepAtHand() {}
void Memory::FetchAhead() {}

#endif
