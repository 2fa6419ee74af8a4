#pragma once

#include <cstdint>
#include <utility>
#include <vector>

#include "base/Event.h"

/// What has just happened to an `ObservableList`.
struct ListChange {
  enum Action { Add, Remove, Replace, Move, Reset };
  Action action;
  int index = 0;
  int from = 0;  // where a moved item was

  static inline std::uint64_t lastSerial = 0;
};

/// A list that tells its followers when it changes. A copy takes the items, not the followers.
template <class T>
class ObservableList {
public:
  Event<const ListChange&> OnChanged;

  ObservableList(std::vector<T> all = {}) : items(std::move(all)) {}
  ObservableList(const ObservableList& other) : items(other.items) {}
  ObservableList& operator=(const ObservableList& other) {
    Set(other.items);
    return *this;
  }

  void Add(T item) { Insert(Count(), std::move(item)); }
  void Insert(int index, T item) {
    items.insert(items.begin() + index, std::move(item));
    OnChanged.Raise({ListChange::Add, index});
  }
  void Replace(int index, T item) {
    items.at(index) = std::move(item);
    OnChanged.Raise({ListChange::Replace, index});
  }
  void RemoveAt(int index) {
    items.erase(items.begin() + index);
    OnChanged.Raise({ListChange::Remove, index});
  }
  void Move(int from, int to) {
    T item = std::move(items.at(from));
    items.erase(items.begin() + from);
    items.insert(items.begin() + to, std::move(item));
    OnChanged.Raise({ListChange::Move, to, from});
  }
  void Set(std::vector<T> all) {
    items = std::move(all);
    OnChanged.Raise({ListChange::Reset});
  }
  void Clear() { Set({}); }

  int Count() const { return static_cast<int>(items.size()); }
  const T& operator[](int index) const { return items.at(index); }
  auto begin() const { return items.begin(); }
  auto end() const { return items.end(); }
  /// No two lists have the same, not even at the same address.
  std::uint64_t Serial() const { return serial; }

private:
  std::vector<T> items;
  std::uint64_t serial = ++ListChange::lastSerial;
};
