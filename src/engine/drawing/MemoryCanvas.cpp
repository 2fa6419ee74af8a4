/*
 * Draws images and plain colours into an image in memory, row by row. Begin makes that image and
 * sets the clip, so it has to come first; the drawing calls then cut their target to the clip
 * before they touch a pixel. Unstretched images are copied or blended straight from their rows,
 * while stretched ones are read through the inverse transform into a line buffer and blended from
 * there.
 */
#include <algorithm>
#include <cmath>

#include "engine/drawing/Canvas.h"
#include "engine/drawing/PixelRows.h"

namespace {

/// Reads between the pixels at the edge of an image's part; beyond it there is nothing, which smooths the edge.
struct EdgeSampler {
  const Image& image;
  PixelArea part;

  /// Both in 1/65536 pixels.
  bool IsAtEdge(int x, int y) const {
    // One read mixes 2 by 2 pixels, so the last column and row count as edge too: with part.right
    // 10, x 9 would need pixel 10.
    return x >> 16 < part.left || y >> 16 < part.top || (x >> 16) + 1 >= part.right || (y >> 16) + 1 >= part.bottom;
  }
  std::uint32_t At(int x, int y) const {
    int left = x >> 16, top = y >> 16;
    unsigned across = x >> 8 & 255, down = y >> 8 & 255;
    return MixPixels(MixPixels(Pixel(left, top), Pixel(left + 1, top), across),
                     MixPixels(Pixel(left, top + 1), Pixel(left + 1, top + 1), across), down);
  }
  std::uint32_t Pixel(int x, int y) const {
    return x < part.left || y < part.top || x >= part.right || y >= part.bottom ? 0 : image.Row(y)[x];
  }
};

/// Narrows begin..end to where from < start + i * step < to.
void Narrow(float start, float step, float from, float to, float& begin, float& end) {
  // A walk that hardly moves along this axis lies wholly inside or wholly outside, and dividing by
  // its step could give huge or infinite bounds.
  if (std::abs(step) < 1e-6f) {
    if (start <= from || start >= to) end = begin;
    return;
  }
  // With start 10, step -0.5, from -1 and to 100 this gives 22 and -180; swapped, they narrow
  // 0..50 to 0..22.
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

// Kept inside the image, since the drawing calls check their target against the clip alone.
void MemoryCanvas::SetClip(const PixelArea& area) { clip = area.Cut({0, 0, pixels->width, pixels->height}); }

void MemoryCanvas::Put(const Image& image, int x, int y, const PixelArea& part, Tint tint) {
  PixelArea seen = PixelArea{x + part.left, y + part.top, x + part.right, y + part.bottom}.Cut(clip);
  if (seen.IsEmpty() || tint.a == 0) return;
  bool isCopy = image.isOpaque && tint == Tint{};
  for (int row = seen.top; row < seen.bottom; ++row) {
    std::uint32_t* to = pixels->Row(row) + seen.left;
    const std::uint32_t* from = image.Row(row - y) + (seen.left - x);
    if (isCopy) std::copy_n(from, seen.Width(), to);
    else PixelRows::Blend(to, from, seen.Width(), tint);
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
    // The calls below find at most kColumn columns in their clip and so don't split again: 300
    // columns become 128, 128 and 44.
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
  // The determinant is the factor by which areas grow: 250 by 250 pixels at double size cover
  // 250000, which is large.
  const bool isLarge =
      std::abs(place.a * place.d - place.b * place.c) * part.Width() * (part.bottom - part.top) > kLargeArea;
  const EdgeSampler edge{image, part};
  line.resize(std::max<std::size_t>(line.size(), seen.Width()));
  for (int row = seen.top; row < seen.bottom; ++row) {
    // Pixels are read at their middles: unstretched, column 7 becomes 7.5 and then 7 again,
    // exactly on an image pixel.
    Vec2 start = back.Apply({seen.left + 0.5f, row + 0.5f}) - Vec2{0.5f, 0.5f};
    float begin = 0, end = static_cast<float>(seen.Width());
    // One pixel further out on each side, where the outermost pixels still fade into nothing.
    Narrow(start.x, back.a, part.left - 1.0f, static_cast<float>(part.right), begin, end);
    Narrow(start.y, back.b, part.top - 1.0f, static_cast<float>(part.bottom), begin, end);
    // Both ends round up, as last is exclusive: 2.3 to 9.2 draws columns 3 to 9.
    int first = static_cast<int>(std::ceil(begin)), last = std::min(seen.Width(), static_cast<int>(std::ceil(end)));
    if (first >= last) continue;
    // The limit times 65536 is 2^30, which still fits an int.
    auto fine = [](float pixels) { return static_cast<int>(std::clamp(pixels, -16384.0f, 16384.0f) * 65536); };
    PixelRows::Walk walk{fine(start.x + back.a * first), fine(start.y + back.b * first), fine(back.a), fine(back.b)};
    // Counts from walk's starting point, so walk may move on only after both edges are done.
    auto takeEdge = [&](int i) {
      int x = walk.x + (i - first) * walk.stepX, y = walk.y + (i - first) * walk.stepY;
      if (!edge.IsAtEdge(x, y)) return false;
      line[i] = edge.At(x, y);
      return true;
    };
    // The part is a rectangle and the walk is straight, so edge pixels lie at the two ends, and
    // what remains between them has its four neighbours inside the part.
    int firstInside = first, lastInside = last;
    while (firstInside < lastInside && takeEdge(firstInside)) ++firstInside;
    while (firstInside < lastInside && takeEdge(lastInside - 1)) --lastInside;
    if (firstInside < lastInside) {
      walk.x += (firstInside - first) * walk.stepX, walk.y += (firstInside - first) * walk.stepY;
      (isLarge ? PixelRows::ReadNearest : PixelRows::ReadSmooth)(&line[firstInside], lastInside - firstInside, image,
                                                                 walk);
    }
    PixelRows::Blend(pixels->Row(row) + seen.left + first, &line[first], last - first, tint);
  }
}

void MemoryCanvas::Fill(const PixelArea& area, Tint color) {
  PixelArea seen = area.Cut(clip);
  if (seen.IsEmpty() || color.a == 0) return;
  // Alpha is widened first, because 255 << 24 doesn't fit an int; opaque black becomes 0xff000000.
  std::uint32_t pixel = static_cast<std::uint32_t>(color.a) << 24 | color.r << 16 | color.g << 8 | color.b;
  for (int row = seen.top; row < seen.bottom; ++row)
    PixelRows::Cover(pixels->Row(row) + seen.left, seen.Width(), pixel);
}
