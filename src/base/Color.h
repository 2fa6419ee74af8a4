#pragma once

#include <cstdint>

/// A colour with 8 bits a channel.
struct Color {
  std::uint8_t r = 255, g = 255, b = 255, a = 255;

  /// From 0xRRGGBB.
  static constexpr Color Hex(std::uint32_t rgb, std::uint8_t alpha = 255) {
    return {static_cast<std::uint8_t>(rgb >> 16), static_cast<std::uint8_t>(rgb >> 8), static_cast<std::uint8_t>(rgb),
            alpha};
  }
  constexpr bool operator==(const Color&) const = default;
};
