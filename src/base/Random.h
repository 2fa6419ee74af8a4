#pragma once

#include <cstdint>
#include <string>

/// Chance for everything that only the player sees: sounds, tips, sparks. A test sets the seed.
/// Fights have a generator of their own.
namespace Random {

void Seed(std::uint64_t seed);
/// From 0 up to, not including, 1.
double Value();
/// A whole number from 0 up to, not including, `count`; 0 when there is nothing to choose from.
int Below(int count);
double Between(double from, double to);

/// A new unique id: 36 characters, lower case with hyphens. It comes from the system's randomness, whatever the seed.
std::string Guid();

}  // namespace Random
