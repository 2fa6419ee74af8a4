#pragma once

#include <functional>
#include <string>

/// Tells item views apart by the very item that they show, to take repeated entries out of a list.
struct UIItemComparer {
  template <class View>
  static bool Equals(const View& x, const View& y) {
    return x.Current_data == y.Current_data;
  }
  template <class View>
  static std::size_t GetHashCode(const View& view) {
    return std::hash<std::string>()(view.object().name);
  }
};
