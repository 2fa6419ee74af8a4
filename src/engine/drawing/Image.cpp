/*
 * Keeps the images made for the screen, makes slow ones on a thread, and scales and converts
 * pixels. The store notes the frame in which each key was last found or kept, and EndFrame drops
 * the longest unseen when room runs short. Slow images are queued by MakeAside, started by
 * EndFrame one at a time, and stored by a later EndFrame or by FinishAside. The store has no lock,
 * so a maker running on the thread must not touch it.
 */
#include "engine/drawing/Image.h"

#include <algorithm>
#include <atomic>
#include <bit>
#include <cmath>
#include <cstring>
#include <future>
#include <thread>
#include <unordered_map>
#include <utility>

namespace {

constexpr std::size_t kRoom = 64 << 20;          // bytes of images that may stay though nothing shows them
constexpr int kLongUnseen = 512, kJustSeen = 8;  // frames

struct Kept {
  ImageRef image;
  int seen = 0;
};

struct {
  std::unordered_map<std::string, Kept> images;
  std::size_t bytes = 0;
  int frame = 0;
} store;

/// Images that take long: one at a time, in the order in which the last frame asked for them.
struct {
  std::vector<std::pair<std::string, std::function<ImageRef()>>> wanted;
  std::string key;
  std::future<ImageRef> image;
  bool hasCome = false;
} aside;

void KeepMadeAside() {
  ImageRef image;
  try {
    // Taking the result also leaves the future invalid, which marks the place as free. After a
    // bad_alloc a null image is kept, so the key isn't tried again.
    image = aside.image.get();
  } catch (const std::bad_alloc&) {  // it shows nothing, like a damaged one
  }
  Images::Keep(aside.key, std::move(image));
  aside.hasCome = true;
}

void GoOnAside() {
  // Waiting zero seconds only asks, so a frame is never held up.
  if (aside.image.valid() && aside.image.wait_for(std::chrono::seconds(0)) == std::future_status::ready)
    KeepMadeAside();
  // Empties the list: wishes that don't get their turn now are forgotten unless asked for again.
  for (auto& [key, make] : std::exchange(aside.wanted, {})) {
    if (aside.image.valid()) return;
    // It may have been asked for while it was still being made, and have come just now.
    if (store.images.contains(key)) continue;
    std::packaged_task<ImageRef()> task(std::move(make));
    aside.key = key;
    aside.image = task.get_future();
    std::thread(std::move(task)).detach();  // a game that ends doesn't wait for it
  }
}

std::uint32_t Weakened(const std::uint8_t* rgba) {
  std::uint32_t a = rgba[3];
  // Rounds to the nearest, and never above alpha: 200 at alpha 128 gives 25727 / 255 = 100.
  auto part = [a](std::uint32_t c) { return (c * a + 127) / 255; };
  return a << 24 | part(rgba[0]) << 16 | part(rgba[1]) << 8 | part(rgba[2]);
}

// The four channels of a pixel, worked on at once.
using Channels = float __attribute__((vector_size(16)));
using Bytes4 = std::uint8_t __attribute__((vector_size(4)));

/// Which source pixels make one new pixel along a line, and how much each counts.
struct Weights {
  std::vector<int> first;
  std::vector<std::vector<float>> parts;

  Weights(int from, int to) {
    float step = static_cast<float>(from) / to, reach = std::max(1.0f, step);
    // When shrinking, the reach grows with the step so that no source pixel is skipped; when
    // enlarging, it stays at 1 and mixes neighbours.
    for (int i = 0; i < to; ++i) {
      // The new pixel's centre in source pixels. From 4 to 2, pixel 0 has its middle at 0.5 and a
      // reach of 2; pixels 0, 1 and 2 weigh 0.75, 0.75 and 0.25, which become 3/7, 3/7 and 1/7.
      float middle = (i + 0.5f) * step - 0.5f;
      int begin = std::max(0, static_cast<int>(std::ceil(middle - reach)));
      int end = std::min(from - 1, static_cast<int>(std::floor(middle + reach)));
      std::vector<float> line;
      float sum = 0;
      for (int s = begin; s <= end; ++s) {
        line.push_back(std::max(0.0f, 1 - std::abs(s - middle) / reach));
        sum += line.back();
      }
      if (sum <= 0) line = {sum = 1};
      // At the borders part of the reach is cut off; dividing by the sum keeps edges from
      // darkening.
      for (float& part : line) part /= sum;
      first.push_back(begin);
      parts.push_back(std::move(line));
    }
  }
};

}  // namespace

Image::Image(int width, int height) : width(width), height(height), pixels(static_cast<std::size_t>(width) * height) {}
// A copy gets its own number and no texture, since its pixels may be changed afterwards.
Image::Image(const Image& other)
    : width(other.width), height(other.height), isOpaque(other.isOpaque), pixels(other.pixels) {}
Image::~Image() = default;

int Image::NextNumber() {
  // Atomic, because images are made on the thread aside as well.
  static std::atomic<int> count = 0;
  return ++count;
}

void Image::FindOpaque() {
  isOpaque = std::ranges::all_of(pixels, [](std::uint32_t pixel) { return pixel >> 24 == 255; });
}

const ImageRef* Images::Find(const std::string& key) {
  auto place = store.images.find(key);
  if (place == store.images.end()) return nullptr;
  // Asking counts as being seen. The pointer leads into the store and holds until the entry is
  // dropped.
  place->second.seen = store.frame;
  return &place->second.image;
}

const ImageRef& Images::Keep(const std::string& key, ImageRef image) {
  Kept& kept = store.images[key];
  if (image) store.bytes += image->Bytes();
  kept = {std::move(image), store.frame};
  return kept.image;
}

void Images::MakeAside(const std::string& key, std::function<ImageRef()> make) {
  aside.wanted.emplace_back(key, std::move(make));
}

bool Images::FinishAside() {
  // Blocks until the maker is done, but starts none of those still waiting.
  if (aside.image.valid()) KeepMadeAside();
  return std::exchange(aside.hasCome, false);
}

void Images::EndFrame() {
  GoOnAside();
  ++store.frame;
  // Short of room, what is longest unseen goes first, and enough that the next frames are left in peace.
  if (store.bytes < kRoom) return;
  // Halves the limit from 512 frames down to 8 until at most 48 MB remain. Images seen in the last
  // 8 frames stay, even if that is too much.
  for (int unseen = kLongUnseen; unseen >= kJustSeen && store.bytes > kRoom * 3 / 4; unseen /= 2)
    std::erase_if(store.images, [unseen](const auto& entry) {
      const Kept& kept = entry.second;
      if (store.frame - kept.seen <= unseen) return false;
      if (kept.image) store.bytes -= kept.image->Bytes();
      return true;
    });
}

void Images::Clear() {
  // An image still being made aside isn't stopped, and is kept when it comes.
  store.images.clear();
  store.bytes = 0;
}

std::size_t Images::Bytes() { return store.bytes; }

ImageRef Images::Resampled(const Image& image, int width, int height) {
  auto result = std::make_shared<Image>(width, height);
  Weights across(image.width, width), down(image.height, height);
  std::vector<Channels> line(image.width);
  for (int y = 0; y < height; ++y) {
    // Each new row first mixes its source rows into one line of floats, then mixes that line
    // across.
    std::memset(line.data(), 0, line.size() * sizeof(Channels));
    int row = down.first[y];
    for (float part : down.parts[y]) {
      const std::uint32_t* from = image.Row(row++);
      for (Channels& sum : line) sum += part * __builtin_convertvector(std::bit_cast<Bytes4>(*from++), Channels);
    }
    std::uint32_t* out = result->Row(y);
    for (int x = 0; x < width; ++x) {
      // Converting to bytes cuts off the fraction, so starting at a half rounds to the nearest.
      Channels sum = {0.5f, 0.5f, 0.5f, 0.5f};
      const Channels* from = &line[across.first[x]];
      for (float part : across.parts[x]) sum += part * *from++;
      out[x] = std::bit_cast<std::uint32_t>(__builtin_convertvector(sum, Bytes4));  // the parts add up to 1
    }
  }
  result->isOpaque = image.isOpaque;
  return result;
}

ImageRef Images::FromRgba(const void* pixels, int width, int height, int pitch) {
  auto image = std::make_shared<Image>(width, height);
  for (int y = 0; y < height; ++y) {
    // Rows lie `pitch` bytes apart, which may be more than width * 4.
    const auto* from = static_cast<const std::uint8_t*>(pixels) + static_cast<std::ptrdiff_t>(y) * pitch;
    for (int x = 0; x < width; ++x, from += 4) image->Row(y)[x] = Weakened(from);
  }
  image->FindOpaque();
  return image;
}
