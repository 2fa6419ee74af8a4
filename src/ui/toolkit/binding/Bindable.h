#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <ranges>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <vector>

#include "base/Event.h"
#include "engine/layout/Fields.h"

struct BoundType;
struct ListChange;

/// A value as a binding sees it: where it is and of what type. It refers to the data, so it is read and then dropped.
struct BoundValue {
  const BoundType* type = nullptr;  // null: the value is absent
  void* at = nullptr;
  std::shared_ptr<const void> kept;  // what a getter made, or a shared owner

  explicit operator bool() const { return type != nullptr; }
  /// Empty for an absent value.
  std::string Text() const;
  /// Throws for anything but a number or a flag.
  double Number() const;
  /// Neither absent, nor empty, false or 0.
  bool HasSomething() const;
  bool IsList() const;
  int Count() const;
  /// Throws outside the list.
  BoundValue Element(int index) const;
};

/// A field, a getter or a method that bindings may name.
struct MemberInfo {
  using TypeOf = const BoundType& (*)();

  std::string name;
  TypeOf type = nullptr;   // null for a method
  bool isBindable = true;  // named by `BINDABLE`; the engine's own members are not
  std::function<BoundValue(void* owner)> get;
  std::function<void(void* owner, const BoundValue& value)> set;  // empty: read-only
  std::vector<TypeOf> parameters;
  std::function<void(void* owner, const std::vector<BoundValue>& arguments)> call;
};

/// What bindings know of a C++ type. Whatever doesn't apply to it stays null.
struct BoundType {
  std::string name;
  const std::type_info* id = nullptr;
  std::vector<MemberInfo> members;
  bool isDisplayed = false;  // it says `static constexpr bool DisplayInTypeInspector = true`: a node may show it

  std::string (*text)(const void*) = nullptr;
  double (*number)(const void*) = nullptr;
  // Of a list.
  int (*count)(const void*) = nullptr;
  BoundValue (*element)(const void*, int index) = nullptr;
  Event<const ListChange&>* (*changes)(void*) = nullptr;
  std::uint64_t (*serial)(const void*) = nullptr;
  // Of a component.
  void* (*fromComponent)(Component&) = nullptr;
  Component& (*toComponent)(void*) = nullptr;
  BoundValue (*instance)() = nullptr;  // of a screen that exists once

  const MemberInfo* Find(std::string_view member) const;
};

/// Every class with a `BINDABLE` line, and the engine's widgets.
namespace BoundTypes {
bool Add(MemberInfo::TypeOf type);
/// In the order of their names.
const std::vector<const BoundType*>& All();
/// Null when there is none.
const BoundType* Find(std::string_view name);
/// A type without members for a class that nobody described.
const BoundType& Of(const std::type_info& id);

[[noreturn]] void ThrowMismatch(const BoundValue& value, const BoundType& wanted);
std::string NumberText(double number);
}  // namespace BoundTypes

template <class T>
concept BoundPointer = !std::is_convertible_v<T, std::string_view> && requires(const T& pointer) {
  *pointer;
  static_cast<bool>(pointer);
};
template <class T>
concept BoundList = std::ranges::random_access_range<T> && !std::is_convertible_v<T, std::string_view>;

template <class T>
BoundValue Bind(const T& value);

template <class T>
const BoundType& BoundTypeOf() {
  if constexpr (requires { T::Bindables(); }) {
    return T::Bindables();
  } else if constexpr (BoundPointer<T>) {
    return BoundTypeOf<std::remove_cvref_t<decltype(*std::declval<T&>())>>();
  } else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>) {
    static const BoundType type{
        .name = TypeName(typeid(T)),
        .id = &typeid(T),
        .text = [](const void* at) -> std::string {
          const T& value = *static_cast<const T*>(at);
          if constexpr (std::is_same_v<T, bool>) return value ? "true" : "false";
          else if constexpr (std::is_floating_point_v<T>) return BoundTypes::NumberText(value);
          else return std::to_string(static_cast<std::int64_t>(value));
        },
        .number = [](const void* at) { return static_cast<double>(*static_cast<const T*>(at)); }};
    return type;
  } else if constexpr (BoundList<T>) {
    static const BoundType type = [] {
      BoundType list{.name = "list", .id = &typeid(T)};
      list.count = [](const void* at) { return static_cast<int>(std::ranges::distance(*static_cast<const T*>(at))); };
      list.element = [](const void* at, int index) { return Bind(static_cast<const T*>(at)->begin()[index]); };
      if constexpr (requires(T& observable) { observable.OnChanged; }) {
        list.changes = [](void* at) { return &static_cast<T*>(at)->OnChanged; };
        list.serial = [](const void* at) { return static_cast<const T*>(at)->Serial(); };
      }
      return list;
    }();
    return type;
  } else {
    return BoundTypes::Of(typeid(T));
  }
}

template <class T>
BoundValue Bind(const T& value) {
  if constexpr (std::is_same_v<T, BoundValue>) {
    return value;
  } else if constexpr (BoundPointer<T>) {
    BoundValue bound = value ? Bind(*value) : BoundValue();
    if constexpr (std::is_convertible_v<T, std::shared_ptr<const void>>) bound.kept = value;
    return bound;
  } else if constexpr (requires { typename T::BindableClass; }) {
    return {&T::Bindables(), const_cast<typename T::BindableClass*>(static_cast<const T::BindableClass*>(&value))};
  } else {
    return {&BoundTypeOf<T>(), const_cast<T*>(&value)};
  }
}

/// Binds a value that has no other owner.
template <class T>
BoundValue BindCopy(T value) {
  auto kept = std::make_shared<const T>(std::move(value));
  BoundValue bound = Bind(*kept);
  if (!bound.kept) bound.kept = kept;
  return bound;
}

/// A bound value as a `T`: anything can be a text, numbers and flags can be each other, an absent one is empty.
template <class T>
T Unbind(const BoundValue& value) {
  if constexpr (std::is_same_v<T, std::string>) return value.Text();
  else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>) {
    if (!value) return T{};
    if (*value.type->id == typeid(T)) return *static_cast<const T*>(value.at);
    if constexpr (std::is_floating_point_v<T> || std::is_same_v<T, bool>) return static_cast<T>(value.Number());
    else
      return static_cast<T>(std::stoll(*value.type->id == typeid(bool) ? (value.Number() ? "1" : "0") : value.Text()));
  } else {
    if constexpr (std::is_copy_constructible_v<T>)
      if (value && *value.type->id == typeid(T)) return *static_cast<const T*>(value.at);
    BoundTypes::ThrowMismatch(value, BoundTypeOf<T>());
  }
}

/// Collects what a `BINDABLE` line names.
template <class Self>
struct BoundMembers {
  BoundType type{.name = TypeName(typeid(Self)), .id = &typeid(Self)};

  BoundMembers() {
    type.name.erase(0, type.name.rfind(':') + 1);
    type.isDisplayed = requires { requires Self::DisplayInTypeInspector; };
    if constexpr (std::is_base_of_v<Component, Self>) {
      type.fromComponent = [](Component& component) -> void* { return dynamic_cast<Self*>(&component); };
      type.toComponent = [](void* at) -> Component& { return *static_cast<Self*>(at); };
      if constexpr (requires { Self::Instance(); }) type.instance = [] { return Bind(Self::Instance()); };
    }
  }

  template <class C, class V>
    requires(!std::is_function_v<V>)
  void Add(const char* name, V C::* field) {
    MemberInfo member{name, &BoundTypeOf<std::remove_const_t<V>>};
    member.get = [field](void* owner) { return Bind(static_cast<Self*>(owner)->*field); };
    if constexpr (std::is_copy_assignable_v<V> && !BoundList<V>)
      member.set = [field](void* owner, const BoundValue& value) {
        static_cast<Self*>(owner)->*field = Unbind<V>(value);
      };
    type.members.push_back(std::move(member));
  }

  template <class C, class R>
  void Add(const char* name, R (C::*getter)() const) {
    static_assert(std::is_reference_v<R> || !BoundList<R>, "a list is given by reference or by a pointer");
    MemberInfo member{name, &BoundTypeOf<std::remove_cvref_t<R>>};
    member.get = [getter](void* owner) {
      if constexpr (std::is_reference_v<R>) return Bind((static_cast<Self*>(owner)->*getter)());
      else return BindCopy((static_cast<Self*>(owner)->*getter)());
    };
    type.members.push_back(std::move(member));
  }

  template <class C, class R, class... Args>
  void Add(const char* name, R (C::*method)(Args...)) {
    MemberInfo member{.name = name, .parameters = {&BoundTypeOf<std::remove_cvref_t<Args>>...}};
    member.call = [method](void* owner, const std::vector<BoundValue>& arguments) {
      [&]<std::size_t... i>(std::index_sequence<i...>) {
        (static_cast<Self*>(owner)->*method)(Unbind<std::remove_cvref_t<Args>>(arguments.at(i))...);
      }(std::index_sequence_for<Args...>());
    };
    type.members.push_back(std::move(member));
  }
};

#define DV_BOUND(Self, name, ...) \
  list.Add(#name, &Self::name);   \
  __VA_OPT__(DV_BOUND_NEXT DV_PARENS(Self, __VA_ARGS__))
#define DV_BOUND_NEXT() DV_BOUND

/// One line in the public part of a screen or of its data that names what layouts may bind to: fields, getters (const,
/// without arguments) and methods. `BINDABLE(PromoData, title, price, IsNew)`
#define BINDABLE(Self, ...)                              \
  using BindableClass = Self;                            \
  static const BoundType& Bindables() {                  \
    static const BoundType type = [] {                   \
      BoundMembers<Self> list;                           \
      __VA_OPT__(DV_EXPAND(DV_BOUND(Self, __VA_ARGS__))) \
      return list.type;                                  \
    }();                                                 \
    return type;                                         \
  }                                                      \
  [[maybe_unused]] static inline const bool isKnownToBindings = BoundTypes::Add(&Bindables);
