#pragma once

#include <concepts>
#include <functional>
#include <source_location>
#include <utility>
#include <vector>

/// Where a hook is declared, and which room is to set it if that room is still being built.
struct HookOrigin {
  const char* file;
  unsigned line;
  const char* room = "";
};

/// `Hook<void()> openShop = FILLED_BY("shop");`. The mark stays when the room has set the hook.
#define FILLED_BY(room) (HookOrigin{__FILE__, __LINE__, room})

/// What all hooks share: they know of each other, so that a test can name those that nobody has set.
class HookBase {
public:
  static std::vector<HookOrigin> Unset();

  HookBase(const HookBase&) = delete;
  HookBase& operator=(const HookBase&) = delete;

protected:
  explicit HookBase(HookOrigin origin);
  ~HookBase();
  /// Throws when another line has set the hook already.
  void Claim(std::source_location setter);

  bool isSet = false;

private:
  HookOrigin origin;
  std::source_location owner;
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

  Hook(std::source_location place = std::source_location::current()) : HookBase({place.file_name(), place.line()}) {}
  Hook(HookOrigin origin) : HookBase(origin) {}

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
