#pragma once

#include <cstdint>
#include <vector>

#include "engine/drawing/Canvas.h"

/// Draws into memory, but only where a frame differs from the one before, so that a still screen costs next to nothing.
/// It notes what is put on it and draws at `End`: the images must last until then.
class PatchCanvas : public Canvas {
public:
  void Begin(int width, int height) override;
  void End() override;
  void SetClip(const PixelArea& area) override { clip = area.Cut(whole); }
  void Put(const Image& image, int x, int y, const PixelArea& part, Tint tint) override;
  void PutStretched(const Image& image, const Transform& place, const PixelArea& part, Tint tint) override;
  void Fill(const PixelArea& area, Tint color) override;

  ImageRef Drawn() const { return memory.Drawn(); }
  /// What the last frame drew anew.
  const std::vector<PixelArea>& Patches() const { return patches; }

private:
  struct Stroke {
    PixelArea seen;                // all that it may change
    const Image* image = nullptr;  // none: a fill
    PixelArea part;
    Transform place;
    bool isStretched = false;
    Tint tint;
  };
  void Note(Stroke stroke);
  void FindPatches();
  void Draw(const PixelArea& patch);

  MemoryCanvas memory;
  PixelArea whole, clip;
  int columns = 0;
  std::vector<Stroke> strokes;
  std::vector<std::uint64_t> tiles, tilesBefore;  // for each square, a hash of the strokes on it
  std::vector<PixelArea> patches;
};
