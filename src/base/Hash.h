#pragma once

#include <cstdint>
#include <string_view>

/// The same number for the same text in every run and on every device (FNV-1a). It keeps no secret.
constexpr std::uint32_t StableHash(std::string_view text) {
  std::uint32_t hash = 2166136261u;
  for (unsigned char byte : text) hash = (hash ^ byte) * 16777619u;
  return hash;
}
