#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/layout/Fields.h"

/// Layout files (`assets/layouts/ROOM/*.xml`) say how a component looks; the component says what it does.
namespace Layout {

/// Builds the layout of the component's class under its object and fills its fields. A field that the layout doesn't
/// name gets a plain widget of its kind in a default place. A mistake in the file is reported with file, line and what
/// was expected, and the rest is built.
void Fill(Component& component, const FieldList& fields);

/// Builds one `<template name="...">` of a layout file under a parent: for rows and other things that come in numbers.
Object& Make(Object& parent, std::string_view layout, std::string_view templateName,
             const std::function<void(Object&)>& add = nullptr, bool namesFields = false);
/// The same with a component on it, which takes what it names in its `FIELDS` from the template.
template <class T>
T& Make(Object& parent, std::string_view layout, std::string_view templateName) {
  auto add = [](Object& object) { object.GetOrAdd<T>(); };
  return Make(parent, layout, templateName, add, requires { T::Fields(); }).template GetOrAdd<T>();
}

/// The names of the templates right below a file's first element.
const std::vector<std::string>& Templates(std::string_view layout);

/// "UIMainMenu/chat": every field that had to be given a default place so far.
const std::vector<std::string>& Unplaced();
/// Every mistake found so far, as reported.
const std::vector<std::string>& Mistakes();

/// Turns the key of a `term="..."` into the text of the player's language; set by the text room.
inline std::function<std::string(const std::string&)> translate;

/// Lets a layout add a component to an object by its name: `<sprite add="HardButtonsCloseButton"/>`.
void Register(std::string name, std::function<Component&(Object&)> add);
template <class T>
struct Registered {
  explicit Registered(const char* name) {
    Register(name, [](Object& object) -> Component& { return object.GetOrAdd<T>(); });
  }
};

}  // namespace Layout

/// In a .cpp file: makes a component known to layouts under the name of its class.
#define LAYOUT_COMPONENT(T) static const Layout::Registered<T> registered##T{#T};

/// Rows made from one template, named row1, row2 ... after it: grows, fills and hides the surplus. They are a field of
/// a component, and become the children of an object that its layout has:
///
///     Ref<Object> list;
///     Rows<ClanRow> rows{list, "UIClan", "row"};
template <class T>
class Rows {
public:
  template <class Holder>
  Rows(const Ref<Holder>& holder, std::string layout, std::string templateName)
      : Rows(
            [&holder]() -> Object& {
              if constexpr (requires { holder->object(); }) return holder->object();
              else return *holder;
            },
            std::move(layout), std::move(templateName)) {}
  /// For an object that is no such field.
  Rows(std::function<Object&()> holder, std::string layout, std::string templateName)
      : holder(std::move(holder)), layout(std::move(layout)), templateName(std::move(templateName)) {}

  /// Shows as many rows as there are items and fills each: `fill(row, item)`.
  template <class Items, class Fill>
  void Show(const Items& items, Fill fill) {
    int shown = 0;
    for (const auto& item : items) {
      T& row = At(shown++);
      row.object().SetActive(true);
      fill(row, item);
    }
    for (std::size_t i = shown; i < rows.size(); ++i)
      if (rows[i]) rows[i]->object().SetActive(false);
    count = shown;
  }
  /// The same, one below the other from `y` on: `fill(row, item)` gives the height that its row takes. Returns the
  /// place below the last.
  template <class Items, class Fill>
  float Stack(const Items& items, Fill fill, float y = 0) {
    Show(items, [&](T& row, const auto& item) {
      row.object().position.y = y;
      y -= static_cast<float>(fill(row, item));
    });
    return y;
  }
  int Count() const { return count; }
  T& At(int index) {
    while (static_cast<int>(rows.size()) <= index) {
      T& row = Layout::Make<T>(holder(), layout, templateName);
      row.object().name = templateName + std::to_string(rows.size() + 1);
      rows.push_back(row);
    }
    return *rows[index];
  }

private:
  std::function<Object&()> holder;
  std::string layout, templateName;
  std::vector<Ref<T>> rows;
  int count = 0;
};
