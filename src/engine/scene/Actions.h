#pragma once

#include <functional>
#include <utility>
#include <vector>

/// The things to do when something happens to a widget, in order. Whoever keeps a reference to the widget sees them
/// change.
class Actions {
public:
  using Action = std::function<void()>;

  void Set(Action action) {
    actions.clear();
    Add(std::move(action));
  }
  void Add(Action action) {
    if (action) actions.push_back(std::move(action));
  }
  void Clear() { actions.clear(); }
  bool IsEmpty() const { return actions.empty(); }
  int Count() const { return static_cast<int>(actions.size()); }
  /// An action may change the list: the change counts from the next time on.
  void Run() const {
    auto present = actions;
    for (const Action& action : present) action();
  }

private:
  std::vector<Action> actions;
};
