/*
 * Gathers a frame's strokes and redraws only where the picture differs from the frame before.
 * Begin starts a new list; the drawing calls go through Note, which mixes each visible stroke into
 * the hash of every square it touches; End compares these hashes with the last frame's and replays
 * the strokes over the changed squares into `memory`. Images are kept by pointer, so they must
 * live until End.
 */
#include "engine/drawing/PatchCanvas.h"

#include <algorithm>
#include <bit>
#include <span>

namespace {

constexpr int kTile = 32;  // pixels
constexpr int kBand = 64;  // rows that are finished together, while the processor has them at hand

int TilesOver(int pixels) { return (pixels + kTile - 1) / kTile; }

// The order of the values counts, as strokes that swap places may look different.
std::uint64_t Mixed(std::uint64_t hash, std::uint64_t value) {
  hash = (hash ^ value) * 0x9e3779b97f4a7c15;
  return hash ^ hash >> 29;
}

}  // namespace

void PatchCanvas::Begin(int width, int height) {
  tilesBefore.swap(tiles);
  if (width != whole.right || height != whole.bottom) {
    memory.Begin(width, height);
    tilesBefore.clear();
  }
  clip = whole = {0, 0, width, height};
  columns = TilesOver(width);
  tiles.assign(static_cast<std::size_t>(columns) * TilesOver(height), 1);
  // After a change of size these are all 0, while new squares begin at 1, so even those without
  // strokes count as changed.
  tilesBefore.resize(tiles.size());
  strokes.clear();
}

void PatchCanvas::Put(const Image& image, int x, int y, const PixelArea& part, Tint tint) {
  Note({.seen = {x + part.left, y + part.top, x + part.right, y + part.bottom},
        .image = &image,
        .part = part,
        .place = {.tx = static_cast<float>(x), .ty = static_cast<float>(y)},
        .tint = tint});
}

void PatchCanvas::PutStretched(const Image& image, const Transform& place, const PixelArea& part, Tint tint) {
  Note({StretchedOver(place, part), &image, part, place, true, tint});
}

void PatchCanvas::Fill(const PixelArea& area, Tint color) { Note({.seen = area, .tint = color}); }

void PatchCanvas::Note(Stroke stroke) {
  // Cut before hashing, so that the same stroke under a clip that shows less of it counts as a
  // change.
  stroke.seen = stroke.seen.Cut(clip);
  const auto& [seen, image, part, place, isStretched, tint] = stroke;
  if (seen.IsEmpty() || tint.a == 0) return;
  std::uint64_t hash = Mixed(isStretched, std::bit_cast<std::uint32_t>(tint));
  // An image counts by its number, not its pixels: new pixels under an old number would go
  // unnoticed.
  for (int number : {image ? image->number : 0, seen.left, seen.top, seen.right, seen.bottom, part.left, part.top,
                     part.right, part.bottom})
    hash = Mixed(hash, static_cast<std::uint32_t>(number));
  for (float number : {place.a, place.b, place.c, place.d, place.tx, place.ty})
    hash = Mixed(hash, std::bit_cast<std::uint32_t>(number));
  for (int row = seen.top / kTile; row < TilesOver(seen.bottom); ++row)
    for (int column = seen.left / kTile; column < TilesOver(seen.right); ++column)
      tiles[row * columns + column] = Mixed(tiles[row * columns + column], hash);
  strokes.push_back(stroke);
}

void PatchCanvas::End() {
  FindPatches();
  for (const PixelArea& patch : patches)
    for (int top = patch.top; top < patch.bottom; top += kBand)
      Draw({patch.left, top, patch.right, std::min(top + kBand, patch.bottom)});
}

/// Changed squares side by side make one patch, which grows downwards while the next row has the same ones.
void PatchCanvas::FindPatches() {
  patches.clear();
  for (int row = 0; row < TilesOver(whole.bottom); ++row) {
    auto hasChanged = [&](int column) { return tiles[row * columns + column] != tilesBefore[row * columns + column]; };
    for (int column = 0; column < columns; ++column) {
      int first = column;
      while (column < columns && hasChanged(column)) ++column;
      if (column == first) continue;
      // The last squares can reach past the picture: at a height of 600, row 18 ends at 600
      // instead of 608.
      PixelArea run = PixelArea{first * kTile, row * kTile, column * kTile, (row + 1) * kTile}.Cut(whole);
      auto above = std::ranges::find_if(patches, [&](const PixelArea& patch) {
        return patch.bottom == run.top && patch.left == run.left && patch.right == run.right;
      });
      if (above != patches.end()) above->bottom = run.bottom;
      else patches.push_back(run);
    }
  }
}

void PatchCanvas::Draw(const PixelArea& patch) {
  auto hidesAll = [&](const Stroke& stroke) {
    bool isOpaque = stroke.tint.a == 255 && !stroke.isStretched && (!stroke.image || stroke.image->isOpaque);
    return isOpaque && stroke.seen.Cut(patch) == patch;
  };
  // What lies under the topmost covering stroke needn't be drawn. base() points one past it: if
  // stroke 6 covers the patch, this is 7, and drawing starts at 6 after the step back.
  auto first = std::find_if(strokes.rbegin(), strokes.rend(), hidesAll).base();
  memory.SetClip(patch);
  // The last frame's pixels are still here, so with no covering stroke they must be blackened
  // first.
  if (first == strokes.begin()) memory.Fill(patch, {0, 0, 0, 255});
  else --first;
  for (const auto& [seen, image, part, place, isStretched, tint] : std::span(first, strokes.end())) {
    PixelArea here = seen.Cut(patch);
    if (here.IsEmpty()) continue;
    // This also brings back the clip that held when the stroke was noted.
    memory.SetClip(here);
    if (!image) memory.Fill(here, tint);
    else if (isStretched) memory.PutStretched(*image, place, part, tint);
    else memory.Put(*image, static_cast<int>(place.tx), static_cast<int>(place.ty), part, tint);
  }
}
