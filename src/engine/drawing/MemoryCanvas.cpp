#include <algorithm>
#include <cmath>
#include <cstring>

#include "engine/drawing/Canvas.h"

namespace {

// Two pixels at a time: the compiler makes vector instructions of these on every processor.
using Bytes = std::uint8_t __attribute__((vector_size(8)));
using Words = std::uint16_t __attribute__((vector_size(16)));

Words Widen(Bytes bytes) { return __builtin_convertvector(bytes, Words); }
Bytes Narrow(Words words) { return __builtin_convertvector(words, Bytes); }
/// a * b / 255, rounded.
Words Times(Words a, Words b) {
  Words product = a * b + 128;
  return (product + (product >> 8)) >> 8;
}
Words Alphas(Words pixels) { return __builtin_shufflevector(pixels, pixels, 3, 3, 3, 3, 7, 7, 7, 7); }
Bytes Over(Words above, Bytes below) { return Narrow(above + Times(Widen(below), 255 - Alphas(above))); }

Words Spread(Tint tint) {
  Words all{};
  for (int i = 0; i < 8; i += 4) {
    all[i] = tint.b;
    all[i + 1] = tint.g;
    all[i + 2] = tint.r;
    all[i + 3] = tint.a;
  }
  return all;
}

Bytes Load(const std::uint32_t* from) {
  Bytes bytes;
  std::memcpy(&bytes, from, 8);
  return bytes;
}
void Save(std::uint32_t* to, Bytes bytes) { std::memcpy(to, &bytes, 8); }

template <bool kTinted>
void MixTwo(std::uint32_t* to, const std::uint32_t* from, Words tint) {
  Words above = Widen(Load(from));
  if constexpr (kTinted) above = Times(above, tint);
  Save(to, Over(above, Load(to)));
}

template <bool kTinted>
void BlendRow(std::uint32_t* to, const std::uint32_t* from, int count, Words tint) {
  int i = 0;
  // Most of a picture is either empty or solid, in long runs.
  for (; i + 8 <= count; i += 8) {
    std::uint32_t any = 0, all = ~0u;
    for (int k = 0; k < 8; ++k) any |= from[i + k], all &= from[i + k];
    if (!any) continue;
    if (!kTinted && all >= 0xff000000) std::memcpy(to + i, from + i, 32);
    else
      for (int k = i; k < i + 8; k += 2) MixTwo<kTinted>(to + k, from + k, tint);
  }
  for (; i + 2 <= count; i += 2) MixTwo<kTinted>(to + i, from + i, tint);
  if (i == count) return;
  std::uint32_t above[2] = {from[i], 0}, below[2] = {to[i], 0};
  MixTwo<kTinted>(below, above, tint);
  to[i] = below[0];
}

/// Reads between an image's pixels; beyond its edges there is nothing, which also smooths them.
struct Sampler {
  const Image& image;
  PixelArea part;

  std::uint32_t Pixel(int x, int y) const {
    return x < part.left || y < part.top || x >= part.right || y >= part.bottom ? 0 : image.Row(y)[x];
  }
  /// Both in 1/65536 pixels.
  std::uint32_t Nearest(int x, int y) const {
    unsigned left = ((x + 0x8000) >> 16) - part.left, top = ((y + 0x8000) >> 16) - part.top;
    bool isInside = left < static_cast<unsigned>(part.Width()) && top < static_cast<unsigned>(part.bottom - part.top);
    return isInside ? image.Row(part.top + top)[part.left + left] : 0;
  }
  std::uint32_t At(int x, int y) const {
    int left = x >> 16, top = y >> 16;
    unsigned across = x >> 8 & 255, down = y >> 8 & 255;
    if (left >= part.left && top >= part.top && left + 1 < part.right && top + 1 < part.bottom) {
      const std::uint32_t* upper = image.Row(top) + left;
      const std::uint32_t* lower = upper + image.width;
      return MixPixels(MixPixels(upper[0], upper[1], across), MixPixels(lower[0], lower[1], across), down);
    }
    return MixPixels(MixPixels(Pixel(left, top), Pixel(left + 1, top), across),
                     MixPixels(Pixel(left, top + 1), Pixel(left + 1, top + 1), across), down);
  }
};

/// Narrows begin..end to where from < start + i * step < to.
void Narrow(float start, float step, float from, float to, float& begin, float& end) {
  if (std::abs(step) < 1e-6f) {
    if (start <= from || start >= to) end = begin;
    return;
  }
  float first = (from - start) / step, last = (to - start) / step;
  if (first > last) std::swap(first, last);
  begin = std::max(begin, first);
  end = std::min(end, last);
}

}  // namespace

PixelArea PixelArea::Cut(const PixelArea& o) const {
  return {std::max(left, o.left), std::max(top, o.top), std::min(right, o.right), std::min(bottom, o.bottom)};
}

PixelArea StretchedOver(const Transform& place, const PixelArea& part) {
  float left = 1e9f, top = 1e9f, right = -1e9f, bottom = -1e9f;
  for (int corner = 0; corner < 4; ++corner) {
    Vec2 at = place.Apply({static_cast<float>(corner & 1 ? part.right : part.left),
                           static_cast<float>(corner & 2 ? part.bottom : part.top)});
    left = std::min(left, at.x), right = std::max(right, at.x);
    top = std::min(top, at.y), bottom = std::max(bottom, at.y);
  }
  // A little wider, for the smooth edge.
  auto whole = [](float value) { return static_cast<int>(std::clamp(value, -30000.0f, 30000.0f)); };
  return {whole(left) - 1, whole(top) - 1, whole(right) + 2, whole(bottom) + 2};
}

void MemoryCanvas::Begin(int width, int height) {
  if (!pixels || pixels->width != width || pixels->height != height) pixels = std::make_shared<Image>(width, height);
  clip = {0, 0, width, height};
  Fill(clip, {0, 0, 0, 255});
}

void MemoryCanvas::SetClip(const PixelArea& area) { clip = area.Cut({0, 0, pixels->width, pixels->height}); }

void MemoryCanvas::Put(const Image& image, int x, int y, const PixelArea& part, Tint tint) {
  PixelArea seen = PixelArea{x + part.left, y + part.top, x + part.right, y + part.bottom}.Cut(clip);
  if (seen.IsEmpty() || tint.a == 0) return;
  bool isTinted = tint != Tint{};
  Words wide = Spread(tint);
  for (int row = seen.top; row < seen.bottom; ++row) {
    std::uint32_t* to = pixels->Row(row) + seen.left;
    const std::uint32_t* from = image.Row(row - y) + (seen.left - x);
    if (isTinted) BlendRow<true>(to, from, seen.Width(), wide);
    else if (image.isOpaque) std::memcpy(to, from, static_cast<std::size_t>(seen.Width()) * 4);
    else BlendRow<false>(to, from, seen.Width(), wide);
  }
}

void MemoryCanvas::PutStretched(const Image& image, const Transform& place, const PixelArea& part, Tint tint) {
  Transform back = place.Inverse();
  if (tint.a == 0 || (back.a == 0 && back.c == 0)) return;
  PixelArea seen = StretchedOver(place, part).Cut(clip);
  if (seen.IsEmpty()) return;
  // A turned image is read aslant: in narrow columns, what one row has fetched serves the next rows too.
  constexpr int kColumn = 128;
  if (back.b != 0 && seen.Width() > kColumn) {
    const PixelArea whole = clip;
    for (int left = seen.left; left < seen.right; left += kColumn) {
      clip = {left, seen.top, std::min(left + kColumn, seen.right), seen.bottom};
      PutStretched(image, place, part, tint);
    }
    clip = whole;
    return;
  }

  // What is large and stretched is either moving, or soft, or only mirrored: nobody sees that it isn't smoothed.
  constexpr float kLargeArea = 450 * 450;
  const bool isLarge =
      std::abs(place.a * place.d - place.b * place.c) * part.Width() * (part.bottom - part.top) > kLargeArea;
  const Sampler sampler{image, part};
  Words wide = Spread(tint);
  std::vector<std::uint32_t> line(seen.Width());
  for (int row = seen.top; row < seen.bottom; ++row) {
    Vec2 start = back.Apply({seen.left + 0.5f, row + 0.5f}) - Vec2{0.5f, 0.5f};
    float begin = 0, end = static_cast<float>(seen.Width());
    Narrow(start.x, back.a, part.left - 1.0f, static_cast<float>(part.right), begin, end);
    Narrow(start.y, back.b, part.top - 1.0f, static_cast<float>(part.bottom), begin, end);
    int first = static_cast<int>(std::ceil(begin)), last = std::min(seen.Width(), static_cast<int>(std::ceil(end)));
    if (first >= last) continue;
    int x = static_cast<int>((start.x + back.a * first) * 65536),
        y = static_cast<int>((start.y + back.b * first) * 65536);
    int stepX = static_cast<int>(back.a * 65536), stepY = static_cast<int>(back.b * 65536);
    if (isLarge)
      for (int i = first; i < last; ++i, x += stepX, y += stepY) line[i] = sampler.Nearest(x, y);
    else
      for (int i = first; i < last; ++i, x += stepX, y += stepY) line[i] = sampler.At(x, y);
    (tint == Tint{} ? BlendRow<false> : BlendRow<true>)(pixels->Row(row) + seen.left + first, line.data() + first,
                                                        last - first, wide);
  }
}

void MemoryCanvas::Fill(const PixelArea& area, Tint color) {
  PixelArea seen = area.Cut(clip);
  if (seen.IsEmpty() || color.a == 0) return;
  std::uint32_t pixel = static_cast<std::uint32_t>(color.a) << 24 | color.r << 16 | color.g << 8 | color.b;
  if (color.a == 255) {
    for (int row = seen.top; row < seen.bottom; ++row) std::fill_n(pixels->Row(row) + seen.left, seen.Width(), pixel);
    return;
  }
  std::vector<std::uint32_t> line(seen.Width(), pixel);
  for (int row = seen.top; row < seen.bottom; ++row)
    BlendRow<false>(pixels->Row(row) + seen.left, line.data(), seen.Width(), {});
}
