/*
 * Draws a series of frames on one PatchCanvas that lives through them all and on a new
 * MemoryCanvas each time, and expects equal pixels. Drawing the same frame again must then leave
 * no patches.
 */
#include "engine/drawing/PatchCanvas.h"

#include <gtest/gtest.h>

namespace {

// Values not given fall back to these defaults, so "wider" also brings the alpha back to 255.
struct Frame {
  const char* change;
  int x = 10, width = 200;
  std::uint8_t alpha = 255;
  int clipRight = 200;
  float scale = 2;
  bool hasVeil = true;
};

void Draw(Canvas& canvas, const Image& image, const Frame& frame) {
  canvas.Begin(frame.width, 150);
  canvas.Fill({0, 0, 190, 140}, {20, 30, 60, 255});
  canvas.Put(image, frame.x, 20, {0, 0, 40, 40}, {frame.alpha, frame.alpha, frame.alpha, frame.alpha});
  // The clip comes after the first image, so it cuts only the stretched one and the veil.
  canvas.SetClip({0, 0, frame.clipRight, 150});
  canvas.PutStretched(image, {frame.scale, 0, 0, frame.scale, 100, 60}, {0, 0, 40, 40}, {});
  if (frame.hasVeil) canvas.Fill({30, 30, 120, 90}, {50, 0, 0, 100});
  canvas.End();
}

}  // namespace

TEST(PatchCanvas, ShowsWhatAWholeDrawingWouldAndRestsWhileNothingChanges) {
  Image image(40, 40);
  // Alpha is 0x80 and no colour byte exceeds 0x7f, so none is greater than its alpha.
  for (std::size_t i = 0; i < image.pixels.size(); ++i) image.pixels[i] = 0x80000000 | (i * 2654435761u & 0x7f7f7f);
  PatchCanvas patched;
  for (const Frame& frame : {Frame{"first"},
                             {"moved", 47},
                             {"faded", 47, 200, 90},
                             {"wider", 47, 230},
                             {"clipped", 47, 230, 255, 140},
                             {"shrunk", 47, 230, 255, 140, 0.5f},
                             {"one thing less", 47, 230, 255, 140, 0.5f, false}}) {
    MemoryCanvas whole;
    Draw(whole, image, frame);
    Draw(patched, image, frame);
    EXPECT_TRUE(patched.Drawn()->pixels == whole.Drawn()->pixels) << frame.change;
    Draw(patched, image, frame);
    EXPECT_TRUE(patched.Patches().empty()) << frame.change;
  }
}
