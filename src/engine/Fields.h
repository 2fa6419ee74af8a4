#pragma once

#include <functional>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/Object.h"

/// What a component shows its layout file: the widgets that it wants to hold, the methods that a tap may call, and
/// plain values that the layout may set. Filled by `FIELDS`.
class FieldList {
public:
  struct Child {
    std::string name;
    /// Takes the component of the field's class on this object into the field, adding it when it isn't there.
    std::function<void(Component& owner, Object& found)> take;
    bool isList = false;  // takes every child called name, name1, name2 ...
  };
  struct Handler {
    std::string name;
    std::function<void(Component& owner, int number)> call;
  };
  struct Value {
    std::string name;
    std::function<bool(Component& owner, const std::string& text)> set;  // false: not a value of this kind
  };

  std::string owner;  // the class, and the layout file, that these fields belong to
  std::vector<Child> children;
  std::vector<Handler> handlers;
  std::vector<Value> values;

  template <class C, class W>
  void Add(const char* name, Ref<W> C::* field) {
    children.push_back({name, [field](Component& owner, Object& found) {
                          static_cast<C&>(owner).*field = TakeFrom<W>(found);
                        }});
  }
  template <class C, class W>
  void Add(const char* name, std::vector<Ref<W>> C::* field) {
    children.push_back({name,
                        [field](Component& owner, Object& found) {
                          (static_cast<C&>(owner).*field).push_back(TakeFrom<W>(found));
                        },
                        true});
  }
  template <class C>
  void Add(const char* name, void (C::*method)()) {
    handlers.push_back({name, [method](Component& owner, int) { (static_cast<C&>(owner).*method)(); }});
  }
  template <class C>
  void Add(const char* name, void (C::*method)(int)) {
    handlers.push_back({name, [method](Component& owner, int number) { (static_cast<C&>(owner).*method)(number); }});
  }
  template <class C, class V>
    requires(std::is_arithmetic_v<V> || std::is_same_v<V, std::string>)
  void Add(const char* name, V C::* field) {
    values.push_back({name, [field](Component& owner, const std::string& text) {
                        return ReadValue(text, static_cast<C&>(owner).*field);
                      }});
  }

private:
  template <class W>
  static Ref<W> TakeFrom(Object& found) {
    if constexpr (std::is_same_v<W, Object>) return Ref<Object>(found);
    else if constexpr (std::is_abstract_v<W>) return found.Get<W>();
    else return Ref<W>(found.GetOrAdd<W>());
  }
  static bool ReadValue(const std::string& text, bool& value);
  static bool ReadValue(const std::string& text, int& value);
  static bool ReadValue(const std::string& text, float& value);
  static bool ReadValue(const std::string& text, double& value);
  static bool ReadValue(const std::string& text, std::string& value);
};

#define DV_PARENS ()
#define DV_EXPAND(...) DV_EXPAND3(DV_EXPAND3(DV_EXPAND3(DV_EXPAND3(__VA_ARGS__))))
#define DV_EXPAND3(...) DV_EXPAND2(DV_EXPAND2(DV_EXPAND2(DV_EXPAND2(__VA_ARGS__))))
#define DV_EXPAND2(...) DV_EXPAND1(DV_EXPAND1(DV_EXPAND1(DV_EXPAND1(__VA_ARGS__))))
#define DV_EXPAND1(...) __VA_ARGS__
#define DV_FIELD(Self, name, ...) list.Add(#name, &Self::name); __VA_OPT__(DV_FIELD_NEXT DV_PARENS(Self, __VA_ARGS__))
#define DV_FIELD_NEXT() DV_FIELD

/// One line in a component's class that names its widgets, the methods that taps call and the values that its layout
/// may set: `FIELDS(UIMainMenuExitGame, question, yes, no, OnExit, OnStay)`. Its layout is the file of the same name.
#define FIELDS(Self, ...)                                    \
  static const FieldList& Fields() {                         \
    static const FieldList fields = [] {                     \
      FieldList list;                                        \
      list.owner = #Self;                                    \
      __VA_OPT__(DV_EXPAND(DV_FIELD(Self, __VA_ARGS__)))     \
      return list;                                           \
    }();                                                     \
    return fields;                                           \
  }
