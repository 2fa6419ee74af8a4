#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include <fmt/format.h>

#include "engine/layout/Fields.h"

/// A piece of a screen's data as its layout reads it: a text, a thing with members, or a list. It refers to the data.
struct BoundValue {
  std::string text;  // numbers and switches too
  std::function<BoundValue(std::string_view name)> member;
  std::function<BoundValue(int index)> element;
  int count = 0;  // of elements

  /// "reward/count", from here on. Throws when there is no such member; what isn't there now gives an empty value.
  BoundValue At(std::string_view path) const;
  /// Neither absent, nor empty, false or 0.
  bool HasSomething() const { return member || count > 0 || !(text.empty() || text == "false" || text == "0"); }
};

/// What a class shows of itself, by name.
template <class Self>
class BoundMembers {
public:
  template <class Member>
  void Add(std::string name, Member member);
  BoundValue Get(const Self& thing, std::string_view name) const {
    for (const auto& [known, read] : members)
      if (known == name) return read(thing);
    throw std::invalid_argument(fmt::format("it has no \"{}\" among its BINDABLE members", name));
  }

private:
  std::vector<std::pair<std::string, std::function<BoundValue(const Self&)>>> members;
};

#define DV_BINDABLE(Self, name, ...) \
  list.Add(#name, &Self::name);      \
  __VA_OPT__(DV_BINDABLE_NEXT DV_PARENS(Self, __VA_ARGS__))
#define DV_BINDABLE_NEXT() DV_BINDABLE

/// One line in a struct that names what layouts may show of it, fields and simple getters:
/// `BINDABLE(PromoData, title, price, IsNew)`.
#define BINDABLE(Self, ...)                                 \
  static const BoundMembers<Self>& Bindables() {            \
    static const BoundMembers<Self> members = [] {          \
      BoundMembers<Self> list;                              \
      __VA_OPT__(DV_EXPAND(DV_BINDABLE(Self, __VA_ARGS__))) \
      return list;                                          \
    }();                                                    \
    return members;                                         \
  }

template <class T>
BoundValue Bind(const T& value) {
  BoundValue bound;
  if constexpr (std::is_same_v<T, bool>) bound.text = value ? "true" : "false";
  else if constexpr (std::is_arithmetic_v<T>) bound.text = fmt::format("{}", value);
  else if constexpr (std::is_convertible_v<const T&, std::string_view>) bound.text = std::string_view(value);
  else if constexpr (requires { T::Bindables(); }) {
    bound.member = [&value](std::string_view name) { return T::Bindables().Get(value, name); };
  } else if constexpr (requires { *value; }) {
    if (value) return Bind(*value);
  } else {
    bound.count = static_cast<int>(std::distance(value.begin(), value.end()));
    bound.element = [&value](int index) { return Bind(*(value.begin() + index)); };
  }
  return bound;
}

template <class Self>
template <class Member>
void BoundMembers<Self>::Add(std::string name, Member member) {
  static_assert(std::is_member_object_pointer_v<Member> ||
                    std::is_constructible_v<std::string, std::invoke_result_t<Member, const Self&>> ||
                    std::is_arithmetic_v<std::invoke_result_t<Member, const Self&>>,
                "a getter gives a text, a number or a switch");
  members.emplace_back(std::move(name), [member](const Self& thing) { return Bind(std::invoke(member, thing)); });
}
