#pragma once

#include <algorithm>
#include <cstddef>
#include <initializer_list>

/// A list of a few small values without any allocation. What doesn't fit any more is left out, but still counted, so
/// that a list from outside that is too long can be recognised.
template <class T, std::size_t Room>
class ShortList {
public:
  using value_type = T;
  using const_iterator = const T*;

  ShortList() {}  // leaves the room as it is: these lists are made many times in every move
  ShortList(std::initializer_list<T> values) {
    for (const T& value : values) push_back(value);
  }
  template <class Range>
    requires requires(const Range& range) { static_cast<T>(*std::begin(range)); }
  explicit ShortList(const Range& range) {
    for (const auto& value : range) push_back(static_cast<T>(value));
  }

  void push_back(const T& value) {
    if (count < Room) items[count] = value;
    ++count;
  }
  void clear() { count = 0; }
  std::size_t size() const { return count; }
  bool empty() const { return count == 0; }
  bool IsCutShort() const { return count > Room; }

  T* begin() { return items; }
  T* end() { return items + std::min(count, Room); }
  const T* begin() const { return items; }
  const T* end() const { return items + std::min(count, Room); }
  T& operator[](std::size_t index) { return items[index]; }
  const T& operator[](std::size_t index) const { return items[index]; }
  const T& front() const { return items[0]; }

  bool Contains(const T& value) const { return std::find(begin(), end(), value) != end(); }
  bool operator==(const ShortList& other) const {
    return count == other.count && std::equal(begin(), end(), other.begin());
  }

private:
  std::size_t count = 0;
  T items[Room];
};
