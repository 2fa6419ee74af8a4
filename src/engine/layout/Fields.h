#pragma once

#include <functional>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/scene/Object.h"

/// What a component shows its layout file: the widgets that it wants to hold, the methods that a tap may call, and
/// plain values that the layout may set. Filled by `FIELDS`.
class FieldList {
public:
  struct Child {
    std::string name;
    /// Takes the component of the field's class on this object into the field, adding it when it isn't there.
    std::function<void(Component& owner, Object& found)> take;
    bool isList = false;  // takes every child called name, name1, name2 ...
    /// What the field's own class names, when it names something.
    const FieldList& (*inner)() = nullptr;
  };
  struct Handler {
    std::string name;
    std::function<void(Component& owner, int number)> call;
  };
  struct Value {
    std::string name;
    std::function<bool(Component& owner, const std::string& text)> set;  // false: not a value of this kind
  };

  std::string owner;                // the class, and the layout file, that these fields belong to
  const FieldList* base = nullptr;  // what the class above names: it is filled too
  std::vector<Child> children;
  std::vector<Handler> handlers;
  std::vector<Value> values;

  template <class C, class W>
  void Add(const char* name, Ref<W> C::* field) {
    children.push_back(
        {name, [field](Component& owner, Object& found) { static_cast<C&>(owner).*field = TakeFrom<W>(found); }, false,
         InnerOf<W>()});
  }
  template <class C, class W>
  void Add(const char* name, std::vector<Ref<W>> C::* field) {
    children.push_back(
        {name,
         [field](Component& owner, Object& found) { (static_cast<C&>(owner).*field).push_back(TakeFrom<W>(found)); },
         true, InnerOf<W>()});
  }
  template <class C, class Result>
  void Add(const char* name, Result (C::*method)()) {
    handlers.push_back({name, [method](Component& owner, int) { (static_cast<C&>(owner).*method)(); }});
  }
  template <class C, class Result>
  void Add(const char* name, Result (C::*method)(int)) {
    handlers.push_back({name, [method](Component& owner, int number) { (static_cast<C&>(owner).*method)(number); }});
  }
  template <class C, class V>
    requires(std::is_arithmetic_v<V> || std::is_same_v<V, std::string>)
  void Add(const char* name, V C::* field) {
    values.push_back({name, [field](Component& owner, const std::string& text) {
                        return ReadValue(text, static_cast<C&>(owner).*field);
                      }});
  }

  /// Here or in a class above; null without one.
  const Child* FindChild(const std::string& name) const;
  const Handler* FindHandler(const std::string& name) const;
  const Value* FindValue(const std::string& name) const;

  /// The whole text must be a value of the kind.
  static bool ReadValue(const std::string& text, bool& value);
  static bool ReadValue(const std::string& text, int& value);
  static bool ReadValue(const std::string& text, float& value);
  static bool ReadValue(const std::string& text, double& value);
  static bool ReadValue(const std::string& text, std::string& value);

private:
  template <class W>
  static Ref<W> TakeFrom(Object& found) {
    if constexpr (std::is_same_v<W, Object>) return Ref<Object>(found);
    else if constexpr (std::is_abstract_v<W>) return found.Get<W>();
    else return Ref<W>(found.GetOrAdd<W>());
  }
  template <class W>
  static constexpr auto InnerOf() -> const FieldList& (*)() {
    if constexpr (requires { W::Fields(); }) return &W::Fields;
    else return nullptr;
  }
};

/// What the nearest class above `Self` names; null when none does.
template <class Self>
const FieldList* FieldsAbove() {
  constexpr Self* self = nullptr;
  if constexpr (requires { FieldsOf(self, self); }) return &FieldsOf(self, self);
  else return nullptr;
}

#define DV_PARENS ()
#define DV_EXPAND(...) DV_EXPAND3(DV_EXPAND3(DV_EXPAND3(DV_EXPAND3(__VA_ARGS__))))
#define DV_EXPAND3(...) DV_EXPAND2(DV_EXPAND2(DV_EXPAND2(DV_EXPAND2(__VA_ARGS__))))
#define DV_EXPAND2(...) DV_EXPAND1(DV_EXPAND1(DV_EXPAND1(DV_EXPAND1(__VA_ARGS__))))
#define DV_EXPAND1(...) __VA_ARGS__
#define DV_FIELD(Self, name, ...) \
  list.Add(#name, &Self::name);   \
  __VA_OPT__(DV_FIELD_NEXT DV_PARENS(Self, __VA_ARGS__))
#define DV_FIELD_NEXT() DV_FIELD

/// One line in a component's class that names its widgets, the methods that taps call and the values that its layout
/// may set: `FIELDS(UIMainMenuExitGame, question, yes, no, OnExit, OnStay)`. Its layout is the file of the same name.
#define FIELDS(Self, ...)                                             \
  static const FieldList& Fields() {                                  \
    static const FieldList fields = [] {                              \
      FieldList list;                                                 \
      list.owner = #Self;                                             \
      list.base = FieldsAbove<Self>();                                \
      __VA_OPT__(DV_EXPAND(DV_FIELD(Self, __VA_ARGS__)))              \
      return list;                                                    \
    }();                                                              \
    return fields;                                                    \
  }                                                                   \
  const FieldList* NamedFields() const override { return &Fields(); } \
  template <class Derived>                                            \
    requires(!std::is_same_v<Derived, Self>)                          \
  friend const FieldList& FieldsOf(Derived*, Self*) {                 \
    return Self::Fields();                                            \
  }
