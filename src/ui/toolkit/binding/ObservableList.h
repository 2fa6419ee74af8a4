#pragma once

#include <utility>
#include <vector>

#include "base/Event.h"

/// A list that tells when it changes. Those who follow it look at it anew.
template <class T>
class ObservableList {
public:
  Event<> OnChanged;

  void Add(T item) { Insert(Count(), std::move(item)); }
  void Insert(int index, T item) {
    items.insert(items.begin() + index, std::move(item));
    OnChanged.Raise();
  }
  void Replace(int index, T item) {
    items.at(index) = std::move(item);
    OnChanged.Raise();
  }
  void RemoveAt(int index) {
    items.erase(items.begin() + index);
    OnChanged.Raise();
  }
  void Set(std::vector<T> all) {
    items = std::move(all);
    OnChanged.Raise();
  }
  void Clear() { Set({}); }

  int Count() const { return static_cast<int>(items.size()); }
  const T& operator[](int index) const { return items.at(index); }
  auto begin() const { return items.begin(); }
  auto end() const { return items.end(); }

private:
  std::vector<T> items;
};
