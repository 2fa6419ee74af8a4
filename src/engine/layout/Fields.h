#pragma once

#include <span>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/scene/Object.h"

/// One name of a `FIELDS` line: a widget to hold, a method that a tap may call, or a plain value that the layout may
/// set. Only the function of its kind is there.
struct Field {
  const char* name = nullptr;
  /// Takes the component of the field's class on this object into the field, adding it when it isn't there.
  void (*take)(Component& owner, Object& found) = nullptr;
  void (*call)(Component& owner, int number) = nullptr;
  bool (*set)(Component& owner, const std::string& text) = nullptr;  // false: not a value of this kind
  bool isList = false;                                               // takes every child called name, name1, name2 ...
  bool namesFields = false;                                          // the widget's own class has a `FIELDS` line
};

/// What a component shows its layout file: the table that `FIELDS` makes.
class FieldList {
public:
  const char* owner;      // the class, and the layout file, that these fields belong to
  const FieldList* base;  // what the class above names: it is filled too
  std::span<const Field> fields;

  /// Here or in a class above; null without one.
  const Field* FindChild(const std::string& name) const;
  const Field* FindHandler(const std::string& name) const;
  const Field* FindValue(const std::string& name) const;

  /// The whole text must be a value of the kind.
  static bool ReadValue(const std::string& text, bool& value);
  static bool ReadValue(const std::string& text, int& value);
  static bool ReadValue(const std::string& text, float& value);
  static bool ReadValue(const std::string& text, double& value);
  static bool ReadValue(const std::string& text, std::string& value);

  // The table's row for each kind of member.
  template <auto field, class C, class W>
  static constexpr Field Row(const char* name, Ref<W> C::*) {
    return {.name = name,
            .take = [](Component& owner, Object& found) { static_cast<C&>(owner).*field = TakeFrom<W>(found); },
            .namesFields = kNamesFields<W>};
  }
  template <auto field, class C, class W>
  static constexpr Field Row(const char* name, std::vector<Ref<W>> C::*) {
    return {
        .name = name,
        .take = [](Component& owner, Object& found) { (static_cast<C&>(owner).*field).push_back(TakeFrom<W>(found)); },
        .isList = true,
        .namesFields = kNamesFields<W>};
  }
  template <auto method, class C, class Result>
  static constexpr Field Row(const char* name, Result (C::*)()) {
    return {.name = name, .call = [](Component& owner, int) { (static_cast<C&>(owner).*method)(); }};
  }
  template <auto method, class C, class Result>
  static constexpr Field Row(const char* name, Result (C::*)(int)) {
    return {.name = name, .call = [](Component& owner, int number) { (static_cast<C&>(owner).*method)(number); }};
  }
  template <auto field, class C, class V>
    requires(std::is_arithmetic_v<V> || std::is_same_v<V, std::string>)
  static constexpr Field Row(const char* name, V C::*) {
    return {.name = name, .set = [](Component& owner, const std::string& text) {
              return ReadValue(text, static_cast<C&>(owner).*field);
            }};
  }

private:
  template <class W>
  static constexpr bool kNamesFields = requires { W::Fields(); };

  template <class W>
  static Ref<W> TakeFrom(Object& found) {
    if constexpr (std::is_same_v<W, Object>) return Ref<Object>(found);
    else if constexpr (std::is_abstract_v<W>) return found.Get<W>();
    else return Ref<W>(found.GetOrAdd<W>());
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
#define DV_FIELD(name, ...) \
  FieldList::Row<&Owner::name>(#name, &Owner::name), __VA_OPT__(DV_FIELD_NEXT DV_PARENS(__VA_ARGS__))
#define DV_FIELD_NEXT() DV_FIELD

/// One line in a component's class that names its widgets, the methods that taps call and the values that its layout
/// may set: `FIELDS(UIDialogLeaveClan, btn_yes, OnYes, OnNo)`. Its layout is the file of the same name.
/// Both functions are templates, so that only a file that makes such a component pays for compiling the table.
#define FIELDS(Self, ...)                                                                     \
  template <class Owner = Self>                                                               \
  static const FieldList& Fields() {                                                          \
    static constexpr Field table[] = {Field{}, __VA_OPT__(DV_EXPAND(DV_FIELD(__VA_ARGS__)))}; \
    static const FieldList list{#Self, FieldsAbove<Owner>(), {table + 1, std::end(table)}};   \
    return list;                                                                              \
  }                                                                                           \
  template <class Derived>                                                                    \
    requires(!std::is_same_v<Derived, Self>)                                                  \
  friend const FieldList& FieldsOf(Derived*, Self*) {                                         \
    return Self::template Fields<std::conditional_t<true, Self, Derived>>();                  \
  }
