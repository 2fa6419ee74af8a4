#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

/// Keeps a callback subscribed for as long as it lives.
class Subscription {
public:
  Subscription() = default;
  explicit Subscription(std::shared_ptr<void> link) : link(std::move(link)) {}
  Subscription(Subscription&&) noexcept = default;
  Subscription& operator=(Subscription&&) noexcept = default;
  void End() { link = nullptr; }

private:
  std::shared_ptr<void> link;
};

/// Callbacks that run in the order in which they subscribed. One that unsubscribes while the event is being raised
/// is not called any more; one that subscribes then waits for the next time.
template <class... Args>
class Event {
public:
  using Callback = std::function<void(Args...)>;

  [[nodiscard]] Subscription Subscribe(Callback callback) {
    auto link = std::make_shared<Callback>(std::move(callback));
    callbacks.push_back(link);
    return Subscription(link);
  }

  /// For subscribers that live as long as the process.
  void SubscribeForever(Callback callback) {
    auto link = std::make_shared<Callback>(std::move(callback));
    callbacks.push_back(link);
    kept.push_back(std::move(link));
  }

  void Raise(Args... args) {
    std::erase_if(callbacks, [](const auto& link) { return link.expired(); });
    auto present = callbacks;
    for (const auto& link : present)
      if (auto callback = link.lock()) (*callback)(args...);
  }

  bool IsEmpty() const {
    return std::ranges::all_of(callbacks, [](const auto& link) { return link.expired(); });
  }

  void Clear() {
    callbacks.clear();
    kept.clear();
  }

private:
  std::vector<std::weak_ptr<Callback>> callbacks;
  std::vector<std::shared_ptr<Callback>> kept;
};
