/*
 * Blends, mixes and samples rows of 0xAARRGGBB pixels whose colours are already multiplied by
 * their alpha. The functions at the end pass their arguments to the `Wide` ones, which work
 * through whole groups of eight and then finish the rest without touching memory past `count`.
 * `Eight` does the arithmetic: it splits the pixels into blue with red and green with alpha, so
 * that each channel has 16 bits to be multiplied in. Nothing here checks ranges; callers must keep
 * rows and walks inside their images.
 */
#include "engine/drawing/PixelRows.h"

#include <algorithm>
#include <cstring>

// The compiler makes vector instructions of these types on every processor. A desktop's wider ones are chosen when the
// game starts, if it has them.
#if defined(__x86_64__) && defined(__GLIBC__)
#define WIDEST __attribute__((target_clones("avx2", "default")))
#else
#define WIDEST
#endif
// Forced, because a helper left as a call of its own would not be compiled with the wider
// instructions of the clone that uses it.
#define INLINED [[gnu::always_inline]] inline

namespace {

using Pixels8 = std::uint32_t __attribute__((vector_size(32)));
using Numbers8 = std::int32_t __attribute__((vector_size(32)));
using Floats8 = float __attribute__((vector_size(32)));
using Halves16 = std::uint16_t __attribute__((vector_size(32)));

constexpr Numbers8 kCounted{0, 1, 2, 3, 4, 5, 6, 7};

/// Eight pixels, with room to multiply their channels.
struct Eight {
  Halves16 blueRed, greenAlpha;

  // Each 16-bit half of a pixel holds two channels: the low byte is blue or red, the high byte
  // green or alpha.
  INLINED static Eight Of(const Pixels8& pixels) { return {Halves16(pixels) & 255, Halves16(pixels) >> 8}; }
  // Copied rather than cast, since rows may start at an address that isn't a multiple of 32.
  INLINED static Eight Of(const std::uint32_t* from) {
    Pixels8 pixels;
    std::memcpy(&pixels, from, sizeof pixels);
    return Of(pixels);
  }
  /// One number for all channels of each pixel.
  INLINED static Eight Spread(const Pixels8& numbers) {
    // The number must fit 16 bits, as it is written into both halves of the pixel.
    Halves16 both = Halves16(numbers | numbers << 16);
    return {both, both};
  }
  // No channel may exceed 255 here, or its upper bits spill into the one beside it.
  INLINED void Save(std::uint32_t* to) const {
    Halves16 pixels = blueRed | greenAlpha << 8;
    std::memcpy(to, &pixels, sizeof pixels);
  }
  /// Of 255, rounded.
  INLINED Eight Times(const Eight& other) const {
    // Divides by 255 without a division. 200 * 100 + 128 is 20128; adding its upper byte, 78,
    // gives 20206, and >> 8 gives 78, as 20000 / 255 is 78.4. The largest sum, 65407, still fits
    // 16 bits.
    Halves16 one = blueRed * other.blueRed + 128, two = greenAlpha * other.greenAlpha + 128;
    return {(one + (one >> 8)) >> 8, (two + (two >> 8)) >> 8};
  }
  INLINED Eight Over(const Eight& below) const {
    // The shift leaves each pixel's alpha. The sum stays within 255 as long as no colour in the
    // upper pixel exceeds its alpha.
    Eight rest = below.Times(Spread(255 - (Pixels8(greenAlpha) >> 16)));
    return {blueRed + rest.blueRed, greenAlpha + rest.greenAlpha};
  }
  /// `part` of 256 of the other.
  INLINED Eight Mixed(const Eight& other, const Eight& part) const {
    // The two weights add up to 256, so the largest sum is 255 * 256 = 65280 and fits. `part` may
    // be 0 to 256.
    Halves16 rest = 256 - part.blueRed;
    return {(blueRed * rest + other.blueRed * part.blueRed) >> 8,
            (greenAlpha * rest + other.greenAlpha * part.blueRed) >> 8};
  }
};

template <bool kTinted>
INLINED void BlendEight(std::uint32_t* to, const std::uint32_t* from, const Eight& tint) {
  // Most of a picture is either empty or solid, in long runs.
  std::uint64_t pairs[4];
  std::memcpy(pairs, from, sizeof pairs);
  // Pixels that are all zero add nothing and hide nothing, so `to` stays as it is.
  if (!(pairs[0] | pairs[1] | pairs[2] | pairs[3])) return;
  constexpr std::uint64_t kSolid = 0xff000000ff000000;
  // Skipped with a tint, which may change or weaken even solid pixels.
  if (!kTinted && (pairs[0] & pairs[1] & pairs[2] & pairs[3] & kSolid) == kSolid)
    return void(std::memcpy(to, from, 32));
  Eight above = Eight::Of(from);
  if constexpr (kTinted) above = above.Times(tint);
  above.Over(Eight::Of(to)).Save(to);
}

template <bool kTinted>
INLINED void BlendAll(std::uint32_t* to, const std::uint32_t* from, int count, const Eight& tint) {
  int i = 0;
  for (; i + 8 <= count; i += 8) BlendEight<kTinted>(to + i, from + i, tint);
  if (i == count) return;
  if constexpr (kTinted) {
    // The last pixels are padded with empty ones to a full eight, so they get the same arithmetic
    // as the others and nothing is read or written behind the row.
    std::uint32_t above[8]{}, below[8]{};
    std::copy(from + i, from + count, above);
    std::copy(to + i, to + count, below);
    BlendEight<true>(below, above, tint);
    std::copy_n(below, count - i, to + i);
  } else {
    for (; i < count; ++i) to[i] = PixelRows::Over(from[i], to[i]);
  }
}

WIDEST void BlendWide(std::uint32_t* to, const std::uint32_t* from, int count, std::uint32_t tint) {
  // White at full alpha would multiply by one, so the cheaper version without a tint does.
  if (tint == 0xffffffff) BlendAll<false>(to, from, count, {});
  else BlendAll<true>(to, from, count, Eight::Of(Pixels8{} + tint));
}

WIDEST void CoverWide(std::uint32_t* to, int count, std::uint32_t pixel) {
  const Eight above = Eight::Of(Pixels8{} + pixel);
  int i = 0;
  // A solid pixel needs no look at what is below. `i` goes on from here, so for such a pixel the
  // blending loop after it has nothing left.
  if (pixel >> 24 == 255)
    for (; i + 8 <= count; i += 8) above.Save(to + i);
  for (; i + 8 <= count; i += 8) above.Over(Eight::Of(to + i)).Save(to + i);
  for (; i < count; ++i) to[i] = PixelRows::Over(pixel, to[i]);
}

WIDEST void MixWide(std::uint32_t* to, const std::uint32_t* one, const std::uint32_t* other, int count, unsigned part) {
  const Eight parts = Eight::Spread(Pixels8{} + part);
  int i = 0;
  for (; i + 8 <= count; i += 8) Eight::Of(one + i).Mixed(Eight::Of(other + i), parts).Save(to + i);
  for (; i < count; ++i) to[i] = MixPixels(one[i], other[i], part);
}

// Mixes the four pixels around each point: first left with right in both rows, then upper with
// lower. Of a position, the bits above 16 are the pixel and the next 8 the weight: 0x28000 is
// pixel 2 and 128 of 256 of pixel 3.
WIDEST void ReadSmoothWide(std::uint32_t* to, int count, const std::uint32_t* pixels, int width, PixelRows::Walk walk) {
  int i = 0;
  for (; i + 8 <= count; i += 8) {
    Numbers8 x = walk.x + (kCounted + i) * walk.stepX, y = walk.y + (kCounted + i) * walk.stepY;
    Numbers8 at = (y >> 16) * width + (x >> 16);
    std::uint32_t upper[16], lower[16];  // each pixel with the one to its right
#pragma unroll
    for (int k = 0; k < 8; ++k)
      std::memcpy(upper + 2 * k, pixels + at[k], 8), std::memcpy(lower + 2 * k, pixels + at[k] + width, 8);
    const Eight across = Eight::Spread(Pixels8(x >> 8 & 255));
    // The pairs lie as left, right, left, right; the even places gather the left pixels and the
    // odd ones the right.
    auto between = [&](const std::uint32_t* pairs) __attribute__((always_inline)) {
      Pixels8 one, two;
      std::memcpy(&one, pairs, 32), std::memcpy(&two, pairs + 8, 32);
      return Eight::Of(__builtin_shufflevector(one, two, 0, 2, 4, 6, 8, 10, 12, 14))
          .Mixed(Eight::Of(__builtin_shufflevector(one, two, 1, 3, 5, 7, 9, 11, 13, 15)), across);
    };
    between(upper).Mixed(between(lower), Eight::Spread(Pixels8(y >> 8 & 255))).Save(to + i);
  }
  for (; i < count; ++i) {
    int x = walk.x + i * walk.stepX, y = walk.y + i * walk.stepY;
    const std::uint32_t *upper = pixels + (y >> 16) * width + (x >> 16), *lower = upper + width;
    to[i] = MixPixels(MixPixels(upper[0], upper[1], x >> 8 & 255), MixPixels(lower[0], lower[1], x >> 8 & 255),
                      y >> 8 & 255);
  }
}

WIDEST void ReadShadesWide(std::uint32_t* to, int count, const std::uint32_t* shades, PixelRows::Slope slope) {
  for (int i = 0; i < count; i += 8) {
    Floats8 steps = __builtin_convertvector(kCounted + i, Floats8), far = slope.x + steps * slope.stepX;
    if (slope.isRound) {
      Floats8 y = slope.y + steps * slope.stepY;
      far = __builtin_elementwise_sqrt(far * far + y * y);
    }
    // To the nearest of 256 shades: 0.5 becomes 127.5 + 0.5, shade 128.
    far = far * 255 + 0.5f;
    // Clamped before it becomes a whole number, so the index stays in the table. The comparison is
    // written so that NaN ends at 0 too.
    far = far > 0 ? far : Floats8{};
    Numbers8 at = __builtin_convertvector(far < 255 ? far : Floats8{} + 255, Numbers8);
    // The last group may be short: eight shades are worked out, but just those up to `count` are
    // stored.
    if (i + 8 > count)
      for (int k = 0; i + k < count; ++k) to[i + k] = shades[at[k]];
    else
#pragma unroll
      for (int k = 0; k < 8; ++k) to[i + k] = shades[at[k]];
  }
}

}  // namespace

// The tint is used as given, not multiplied by its alpha first. To fade a row by half, all four
// channels have to be 128.
void PixelRows::Blend(std::uint32_t* to, const std::uint32_t* from, int count, Color tint) {
  BlendWide(to, from, count, static_cast<std::uint32_t>(tint.a) << 24 | tint.r << 16 | tint.g << 8 | tint.b);
}

void PixelRows::Cover(std::uint32_t* to, int count, std::uint32_t pixel) { CoverWide(to, count, pixel); }

void PixelRows::Mix(std::uint32_t* to, const std::uint32_t* one, const std::uint32_t* other, int count, unsigned part) {
  MixWide(to, one, other, count, part);
}

void PixelRows::ReadNearest(std::uint32_t* to, int count, const Image& image, Walk walk) {
  const std::uint32_t* pixels = image.pixels.data();
  const int width = image.width;
  // Half a pixel more turns cutting off into rounding: 0x18000, or 1.5, becomes pixel 2. Rounding
  // can therefore reach the right and lower neighbours that a `Walk` promises.
  unsigned x = walk.x + 0x8000, y = walk.y + 0x8000;
#pragma unroll 4
  for (int i = 0; i < count; ++i, x += walk.stepX, y += walk.stepY) to[i] = pixels[(y >> 16) * width + (x >> 16)];
}

void PixelRows::ReadSmooth(std::uint32_t* to, int count, const Image& image, Walk walk) {
  ReadSmoothWide(to, count, image.pixels.data(), image.width, walk);
}

void PixelRows::ReadShades(std::uint32_t* to, int count, const Shades& shades, Slope slope) {
  ReadShadesWide(to, count, shades.data(), slope);
}

#undef WIDEST
#undef INLINED
