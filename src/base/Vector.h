/*
 * Plain value types for coordinates, with arithmetic that works on each component, and a linear
 * blend for types that have such arithmetic.
 */
#pragma once

/// A place or a size in UI units: x to the right, y up.
struct Vec2 {
  float x = 0, y = 0;

  constexpr bool operator==(const Vec2&) const = default;
  constexpr Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
  constexpr Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
  constexpr Vec2 operator*(float f) const { return {x * f, y * f}; }
  constexpr Vec2 operator*(Vec2 o) const { return {x * o.x, y * o.y}; }
  constexpr Vec2& operator+=(Vec2 o) { return *this = *this + o; }
  constexpr Vec2& operator-=(Vec2 o) { return *this = *this - o; }
};

struct Vec3 {
  float x = 0, y = 0, z = 0;
  constexpr bool operator==(const Vec3&) const = default;
};

// `factor` is not limited: from 10 to 20, 1.5 gives 25. Vec3 lacks the operators needed here.
template <class T>
constexpr T Mix(T from, T to, float factor) {
  return from + (to - from) * factor;
}
