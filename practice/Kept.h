#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <tuple>
#include <type_traits>
#include <utility>
#include <vector>

#include "base/Json.h"

/// The one list of a struct's fields. By these names it is stored, and read from situations and data files:
///
///   struct Membership { int clanId = 0, rank = 0; KEPT(clanId, rank) };
///
/// A field is a number, flag, enum, text, JSONObject or JSONArray, another such struct, or an optional, vector, deque,
/// set, array or map of those. A type that needs more has `JSONValue ToJson() const` and `void FromJson(JSONValue)`.
#define KEPT(...)                                              \
  static std::string_view KeptNames() { return #__VA_ARGS__; } \
  auto KeptFields() { return std::tie(__VA_ARGS__); }

namespace practice {
namespace kept {

template <class T>
constexpr bool kIsList = requires(T value) { value.begin(); };

std::vector<std::string> SplitNames(std::string_view list);
/// These throw JSONTypeError for a value of another kind.
void Expect(bool isRight, const char* what, const JSONValue& json);
std::int64_t WholeNumber(const JSONValue& json);
std::int64_t WholeNumberOfKey(const std::string& key);
const JSONList& Elements(const JSONValue& json);

template <class T>
void ForEachField(T& value, auto visit) {
  static const std::vector<std::string> names = SplitNames(T::KeptNames());
  auto name = names.begin();
  std::apply([&](auto&... field) { (visit(*name++, field), ...); }, value.KeptFields());
}

}  // namespace kept

template <class T>
JSONValue ToJson(const T& value) {
  if constexpr (requires { value.ToJson(); }) {
    return value.ToJson();
  } else if constexpr (requires { T::KeptNames(); }) {
    JSONObject object;
    kept::ForEachField(const_cast<T&>(value),
                       [&](const std::string& name, const auto& field) { object.Add(name, ToJson(field)); });
    return object;
  } else if constexpr (std::is_enum_v<T>) {
    return static_cast<std::int64_t>(value);
  } else if constexpr (std::is_same_v<T, JSONObject>) {
    return value ? JSONValue(value) : JSONValue();
  } else if constexpr (std::is_convertible_v<T, JSONValue>) {
    return value;
  } else if constexpr (requires { value.has_value(); }) {
    return value ? ToJson(*value) : JSONValue();
  } else if constexpr (requires { typename T::mapped_type; }) {
    JSONObject object;
    for (const auto& [key, element] : value) {
      if constexpr (std::is_same_v<typename T::key_type, std::string>) object.Add(key, ToJson(element));
      else object.Add(std::to_string(static_cast<std::int64_t>(key)), ToJson(element));
    }
    return object;
  } else {
    static_assert(kept::kIsList<T>, "this struct needs a line KEPT(...) with all its fields");
    JSONArray list;
    for (const auto& element : value) list.Add(ToJson(element));
    return list;
  }
}

/// A field that `json` doesn't name stays as it is. Throws JSONTypeError for a value of the wrong kind.
template <class T>
void FromJson(const JSONValue& json, T& value) {
  if constexpr (requires { value.FromJson(json); }) {
    value.FromJson(json);
  } else if constexpr (requires { T::KeptNames(); }) {
    kept::Expect(json.IsObject(), "an object", json);
    JSONObject object(json);
    kept::ForEachField(value, [&](const std::string& name, auto& field) {
      if (object.ContainsKey(name)) FromJson(object.Get(name), field);
    });
  } else if constexpr (std::is_same_v<T, bool>) {
    kept::Expect(json.IsBoolean(), "true or false", json);
    value = json.AsBoolean();
  } else if constexpr (std::is_enum_v<T> || std::is_integral_v<T>) {
    std::int64_t number = kept::WholeNumber(json);
    value = static_cast<T>(number);
    kept::Expect(static_cast<std::int64_t>(value) == number, "a smaller number", json);
  } else if constexpr (std::is_floating_point_v<T>) {
    kept::Expect(json.IsNumber(), "a number", json);
    value = static_cast<T>(json.AsNumber());
  } else if constexpr (std::is_same_v<T, std::string>) {
    kept::Expect(json.IsText(), "a text", json);
    value = json.AsString();
  } else if constexpr (std::is_same_v<T, JSONValue>) {
    value = json;
  } else if constexpr (std::is_same_v<T, JSONObject>) {
    kept::Expect(json.IsObject() || json.IsNull(), "an object", json);
    value = json.IsNull() ? JSONObject::None() : JSONObject(json);
  } else if constexpr (std::is_same_v<T, JSONArray>) {
    value = JSONArray(std::make_shared<JSONList>(kept::Elements(json)));
  } else if constexpr (requires { value.has_value(); }) {
    value.reset();
    if (!json.IsNull()) FromJson(json, value.emplace());
  } else if constexpr (requires { typename T::mapped_type; }) {
    using Key = typename T::key_type;
    kept::Expect(json.IsObject(), "an object", json);
    value.clear();
    for (const JSONMember& member : JSONObject(json)) {
      if constexpr (std::is_same_v<Key, std::string>) FromJson(member.value, value[member.key]);
      else FromJson(member.value, value[static_cast<Key>(kept::WholeNumberOfKey(member.key))]);
    }
  } else if constexpr (requires { value.clear(); }) {
    value.clear();
    for (const JSONValue& each : kept::Elements(json)) {
      typename T::value_type element{};
      FromJson(each, element);
      value.insert(value.end(), std::move(element));
    }
  } else {
    static_assert(kept::kIsList<T>, "this struct needs a line KEPT(...) with all its fields");
    const JSONList& elements = kept::Elements(json);
    kept::Expect(elements.size() == value.size(), "a list of another length", json);
    for (std::size_t i = 0; i < value.size(); ++i) FromJson(elements[i], value[i]);
  }
}

/// `Read<Reward>(chest.Get("reward"))`. What is missing altogether reads as an empty one.
template <class T>
T Read(const JSONValue& json) {
  T value{};
  if (!json.IsNull()) FromJson(json, value);
  return value;
}

}  // namespace practice
