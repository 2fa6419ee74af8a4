#pragma once

#include <random>
#include <string>

/// An answer as a faulty server might give it: a key is missing, a value is of the wrong type, a list is empty or huge,
/// a number is extreme, or the body is cut.
struct Damage {
  std::string text;
  std::string what;  // was done to it

  Damage(const std::string& answer, std::mt19937& chance);
};
