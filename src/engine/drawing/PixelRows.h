#pragma once

#include <array>
#include <cstdint>

#include "engine/drawing/Image.h"

/// The innermost loops of drawing in memory, eight pixels at a time. Pixels are those of `Image`.
namespace PixelRows {

/// `from`, each channel times the tint's, over `to`.
void Blend(std::uint32_t* to, const std::uint32_t* from, int count, Color tint);
/// One colour over `to`.
void Cover(std::uint32_t* to, int count, std::uint32_t pixel);
/// `part` of 256 of `other`, the rest of `one`.
void Mix(std::uint32_t* to, const std::uint32_t* one, const std::uint32_t* other, int count, unsigned part);

/// A straight way through an image, in 1/65536 pixels. All of it has a pixel to its right and one below.
struct Walk {
  int x, y, stepX, stepY;
};
void ReadNearest(std::uint32_t* to, int count, const Image& image, Walk walk);
void ReadSmooth(std::uint32_t* to, int count, const Image& image, Walk walk);

/// A gradient's colours from 0 to 1, and a straight way over it: how far right, or how far from the middle, counts.
using Shades = std::array<std::uint32_t, 256>;
struct Slope {
  float x, y, stepX, stepY;
  bool isRound;
};
void ReadShades(std::uint32_t* to, int count, const Shades& shades, Slope slope);

/// Each channel times `part` of 255.
inline std::uint32_t Weakened(std::uint32_t pixel, unsigned part) {
  std::uint32_t even = (pixel & 0xff00ff) * part + 0x800080, odd = (pixel >> 8 & 0xff00ff) * part + 0x800080;
  return ((even + (even >> 8 & 0xff00ff)) >> 8 & 0xff00ff) | ((odd + (odd >> 8 & 0xff00ff)) & 0xff00ff00);
}
inline std::uint32_t Over(std::uint32_t above, std::uint32_t below) {
  return above + Weakened(below, 255 - (above >> 24));
}

}  // namespace PixelRows
