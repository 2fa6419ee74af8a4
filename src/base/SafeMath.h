#pragma once

#include <algorithm>
#include <concepts>
#include <limits>
#include <type_traits>

// Arithmetic for numbers that come from the server, which can be any numbers. A result that doesn't fit its type stops
// at the type's limit. The first argument gives the type:
//
//     int total = SafeAdd(gold, reward.gold, bonus);
//     std::int64_t left = SafeSub(end, now);

template <std::signed_integral Number>
constexpr Number SafeAdd(Number a, std::type_identity_t<Number> b, std::signed_integral auto... more) {
  using Limits = std::numeric_limits<Number>;
  Number sum = 0;
  if (__builtin_add_overflow(a, b, &sum)) sum = b > 0 ? Limits::max() : Limits::min();
  if constexpr (sizeof...(more) > 0) return SafeAdd(sum, more...);
  return sum;
}

template <std::signed_integral Number>
constexpr Number SafeSub(Number a, std::type_identity_t<Number> b) {
  using Limits = std::numeric_limits<Number>;
  Number difference = 0;
  if (__builtin_sub_overflow(a, b, &difference)) return b < 0 ? Limits::max() : Limits::min();
  return difference;
}

template <std::signed_integral Number>
constexpr Number SafeMul(Number a, std::type_identity_t<Number> b) {
  using Limits = std::numeric_limits<Number>;
  Number product = 0;
  if (__builtin_mul_overflow(a, b, &product)) return (a < 0) == (b < 0) ? Limits::max() : Limits::min();
  return product;
}

/// Division by zero gives 0.
template <std::signed_integral Number>
constexpr Number SafeDiv(Number a, std::type_identity_t<Number> b) {
  if (b == 0) return 0;
  return b == -1 ? SafeSub(Number{0}, a) : a / b;
}

/// How full a bar is, 0 to 1. Empty when there is no whole.
constexpr float FillOf(double part, double whole) {
  return whole > 0 && part > 0 ? static_cast<float>(std::min(part / whole, 1.0)) : 0;
}

/// The player's gold, silver, experience and other amounts are kept within this, so that any two of them can be added
/// or subtracted with plain arithmetic, and turned into a float and back.
constexpr int kLargestAmount = 999'999'999;
constexpr int BoundedAmount(int amount) { return std::clamp(amount, -kLargestAmount, kLargestAmount); }
