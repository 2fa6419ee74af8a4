#pragma once

#include <concepts>
#include <functional>
#include <source_location>
#include <utility>
#include <vector>

/// What all hooks share: they know of each other, so that a test can name those that nobody has set.
class HookBase {
public:
  /// Where each of them is declared; for a member, where its struct is.
  static std::vector<std::source_location> Unset();

  HookBase(const HookBase&) = delete;
  HookBase& operator=(const HookBase&) = delete;

protected:
  explicit HookBase(std::source_location origin);
  ~HookBase();
  /// Throws when another line has set the hook already.
  void Claim(std::source_location setter);

  bool isSet = false;

private:
  std::source_location origin, owner;
};

/// A call from a lower room up to the one room that sets it, in its `wiring.cpp`. Unset, it does nothing and answers
/// with an empty value. What several want to hear is an `Event`.
template <class Signature>
class Hook;

template <class Result, class... Args>
class Hook<Result(Args...)> : private HookBase {
public:
  using Function = std::function<Result(Args...)>;

  /// A function and the line that sets it.
  struct Setting {
    template <std::convertible_to<Function> Callable>
    Setting(Callable callable, std::source_location place = std::source_location::current())
        : function(std::move(callable)), place(place) {}
    Function function;
    std::source_location place;
  };

  Hook(std::source_location place = std::source_location::current()) : HookBase(place) {}

  void operator=(Setting setting) {
    Claim(setting.place);
    Replace(std::move(setting.function));
  }
  /// For a test that takes the owner's place.
  void Replace(Function other) {
    function = std::move(other);
    isSet = static_cast<bool>(function);
  }

  explicit operator bool() const { return isSet; }
  Result operator()(Args... args) const { return isSet ? function(std::forward<Args>(args)...) : Result(); }

private:
  Function function;
};
