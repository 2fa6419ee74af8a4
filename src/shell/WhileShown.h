#pragma once

#include <utility>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Object.h"

/// What windows ask of something they share, such as the music or the header's depth. A window's wish counts while it
/// shows. Of several the latest counts; when its window goes, the one before it does again, so nobody puts anything
/// back.
template <class T>
class WhileShown {
public:
  /// A window that shows already may change its wish, and keeps its place.
  void Set(Component& window, T value) {
    ForgetClosed();
    for (Wish& wish : wishes)
      if (wish.window.get() == &window) {
        wish.value = std::move(value);
        return;
      }
    wishes.push_back({window, std::move(value), false});
  }

  void Drop(const Component& window) {
    std::erase_if(wishes, [&](const Wish& other) { return other.window.get() == &window; });
  }

  /// `otherwise`: when no window that shows has a wish.
  T Latest(T otherwise) {
    ForgetClosed();
    for (auto wish = wishes.rbegin(); wish != wishes.rend(); ++wish)
      if (wish->hasShown) return wish->value;
    return otherwise;
  }

private:
  /// One that is still about to open stays.
  void ForgetClosed() {
    std::erase_if(wishes, [](Wish& wish) {
      bool isShown = wish.window && wish.window->object().IsActiveInScene();
      return !wish.window || (std::exchange(wish.hasShown, wish.hasShown || isShown) && !isShown);
    });
  }

  struct Wish {
    Ref<Component> window;
    T value;
    bool hasShown;
  };
  std::vector<Wish> wishes;  // the latest last
};
