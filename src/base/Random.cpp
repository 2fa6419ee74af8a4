/*
 * One lazily seeded generator, shared by the whole program, feeds the plain draws; ids bypass it.
 */
#include "base/Random.h"

#include <random>

#include <fmt/format.h>

namespace {

std::mt19937_64& Generator() {
  static std::mt19937_64 generator{std::random_device{}()};
  return generator;
}

}  // namespace

void Random::Seed(std::uint64_t seed) { Generator().seed(seed); }

// The top 53 bits fill a double exactly, so the largest result is 1 - 2^-53.
double Random::Value() { return static_cast<double>(Generator()() >> 11) * 0x1.0p-53; }

int Random::Below(int count) { return count > 0 ? static_cast<int>(Value() * count) : 0; }

double Random::Between(double from, double to) { return from + (to - from) * Value(); }

std::string Random::Guid() {
  std::random_device system;
  std::uniform_int_distribution<std::uint64_t> any;
  std::uint64_t high = any(system), low = any(system);
  // The third group of the id now starts with 4, the fourth with 8, 9, a or b.
  high = (high & ~0xF000ull) | 0x4000ull;                // a random id ...
  low = (low & ~(0xC000ull << 48)) | (0x8000ull << 48);  // ... of the common layout
  return fmt::format("{:08x}-{:04x}-{:04x}-{:04x}-{:012x}", high >> 32, (high >> 16) & 0xFFFF, high & 0xFFFF, low >> 48,
                     low & 0xFFFFFFFFFFFFull);
}
