#pragma once

#include <concepts>
#include <stdexcept>
#include <utility>

/// What is left of an object or component once it is destroyed: enough to know that it is.
struct LifeMark {
  bool alive = true;
  int holders = 1;
};

/// Something that others may refer to beyond a frame.
class Living {
public:
  Living() : mark(new LifeMark) {}
  virtual ~Living() {
    mark->alive = false;
    if (--mark->holders == 0) delete mark;
  }
  Living(const Living&) = delete;
  Living& operator=(const Living&) = delete;

  bool IsAlive() const { return mark->alive; }

protected:
  /// From now on every reference reads as none.
  void MarkDead() { mark->alive = false; }

private:
  template <class T>
  friend class Ref;
  LifeMark* mark;
};

/// Code used a reference to something that is no longer, or was never, there.
struct GoneError : std::logic_error {
  GoneError() : std::logic_error("used something that is not there (any more)") {}
};

/// Refers to an object or component that may be destroyed meanwhile: it then reads as none.
template <class T>
class Ref {
public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  /// To a component or object, or to an interface of one.
  Ref(T* target) : Ref(target, dynamic_cast<const Living*>(target)) {}
  Ref(T& target) : Ref(&target) {}
  Ref(T* target, const Living* life) : target(target), mark(target && life ? life->mark : nullptr) { Hold(); }
  Ref(const Ref& other) : target(other.target), mark(other.mark) { Hold(); }
  Ref(Ref&& other) noexcept : target(other.target), mark(std::exchange(other.mark, nullptr)) {}
  template <std::derived_from<T> U>
    requires(!std::same_as<T, U>)
  Ref(const Ref<U>& other) : target(other.target), mark(other.mark) {
    Hold();
  }
  Ref& operator=(Ref other) noexcept {
    std::swap(target, other.target);
    std::swap(mark, other.mark);
    return *this;
  }
  ~Ref() {
    if (mark && --mark->holders == 0) delete mark;
  }

  /// The target, or null.
  T* get() const { return mark && mark->alive ? target : nullptr; }
  explicit operator bool() const { return get() != nullptr; }
  T* operator->() const { return &**this; }
  T& operator*() const {
    if (T* present = get()) return *present;
    throw GoneError();
  }
  template <class U>
  bool operator==(const Ref<U>& other) const {
    return get() == other.get();
  }
  bool operator==(const T* other) const { return get() == other; }
  bool operator==(std::nullptr_t) const { return get() == nullptr; }

private:
  template <class U>
  friend class Ref;
  void Hold() {
    if (mark) ++mark->holders;
  }

  T* target = nullptr;
  LifeMark* mark = nullptr;
};
