#pragma once

#include <concepts>
#include <cstdint>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

class JSONObject;
class JSONArray;
struct JSONValue;

/// A number or a switch was asked of a value that is none.
struct JSONTypeError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

using JSONList = std::vector<JSONValue>;

/// The entries of an object, in the order of the JSON text.
struct JSONMembers;

/// One JSON value as the server writes it. Numbers without a point are 64-bit integers, all others doubles.
struct JSONValue {
  std::variant<std::monostate, bool, std::int64_t, std::int32_t, double, std::string, std::shared_ptr<JSONMembers>,
               std::shared_ptr<JSONList>>
      data;

  JSONValue() = default;
  JSONValue(std::nullptr_t) {}
  JSONValue(bool value) : data(value) {}
  template <std::integral T>
    requires(!std::same_as<T, bool>)
  JSONValue(T value) {
    if constexpr (sizeof(T) < 8 && std::signed_integral<T>) data = static_cast<std::int32_t>(value);
    else data = static_cast<std::int64_t>(value);
  }
  JSONValue(double value) : data(value) {}
  JSONValue(const char* text) : data(std::string(text)) {}
  JSONValue(std::string text) : data(std::move(text)) {}
  JSONValue(std::string_view text) : data(std::string(text)) {}
  JSONValue(const JSONObject& object);
  JSONValue(const JSONArray& array);

  /// Reads any JSON text; a null value when it is not valid.
  static JSONValue Parse(std::string_view text);

  bool IsNull() const { return data.index() == 0; }
  bool IsBoolean() const { return std::holds_alternative<bool>(data); }
  bool IsNumber() const;
  bool IsText() const { return std::holds_alternative<std::string>(data); }
  bool IsObject() const { return std::holds_alternative<std::shared_ptr<JSONMembers>>(data); }
  bool IsList() const { return std::holds_alternative<std::shared_ptr<JSONList>>(data); }

  /// The same lenient readings that an object offers for its keys.
  std::string AsString() const;
  double AsNumber() const;
  std::int32_t AsInt() const;
  std::int64_t AsLong() const;
  bool AsBoolean() const;

  /// The value as JSON text.
  std::string ToString() const;

  bool operator==(const JSONValue& other) const;
};

struct JSONMember {
  std::string key;
  JSONValue value;
};

/// A parsed JSON object with lenient getters: a missing key reads as an empty text, 0, false, no object or an
/// empty array. An object can itself be "none" (`if (!object)`); none reads like an empty one.
class JSONObject {
public:
  JSONObject();
  /// Takes the entries of an object value; any other value gives an empty object.
  explicit JSONObject(const JSONValue& value);
  static JSONObject None();

  /// None for a text that is not a JSON object.
  static JSONObject Parse(std::string_view text);

  explicit operator bool() const { return members != nullptr; }
  int Length() const;
  bool ContainsKey(std::string_view key) const;

  std::string GetString(std::string_view key) const;
  double GetNumber(std::string_view key) const;
  std::int32_t GetInt(std::string_view key) const;
  std::int64_t GetLong(std::string_view key) const;
  float GetFloat(std::string_view key) const;
  bool GetBoolean(std::string_view key) const;
  /// None when the key is missing; empty when its value is no object.
  JSONObject GetObject(std::string_view key) const;
  JSONArray GetArray(std::string_view key) const;
  /// The raw value; null when the key is missing.
  const JSONValue& Get(std::string_view key) const;

  JSONObject& Add(std::string_view key, JSONValue value);
  JSONObject& Add(const JSONMember& pair) { return Add(pair.key, pair.value); }
  void Remove(std::string_view key);

  std::vector<std::string> GetKeys() const;
  std::string ToString() const;

  /// Every key with its raw value, in map order.
  const JSONMember* begin() const;
  const JSONMember* end() const;

private:
  friend struct JSONValue;
  std::shared_ptr<JSONMembers> members;  // shared until the first change
};

/// An ordered list of JSON values; read by enumeration.
class JSONArray {
public:
  JSONArray() : list(std::make_shared<JSONList>()) {}
  /// Keeps the given list; none gives an empty one.
  explicit JSONArray(std::shared_ptr<JSONList> values);
  JSONArray(const JSONArray& other) : list(std::make_shared<JSONList>(*other.list)) {}
  JSONArray(JSONArray&& other) noexcept : list(other.list) {}
  JSONArray& operator=(JSONArray other) noexcept {
    list = std::move(other.list);
    return *this;
  }

  /// Empty for a text that is not a JSON array.
  static JSONArray Parse(std::string_view text);

  int Length() const { return static_cast<int>(list->size()); }
  /// The first element; a null value when there is none.
  JSONValue First() const { return list->empty() ? JSONValue() : list->front(); }
  JSONArray& Add(JSONValue value);
  bool Remove(const JSONValue& value);
  std::string ToString() const;

  JSONList::const_iterator begin() const { return list->begin(); }
  JSONList::const_iterator end() const { return list->end(); }

private:
  friend struct JSONValue;
  std::shared_ptr<JSONList> list;
};

/// One `T` for each element, each built from its object.
template <class T>
std::vector<T> ReadList(const JSONArray& array) {
  std::vector<T> list;
  list.reserve(array.Length());
  for (const JSONValue& element : array) list.emplace_back(JSONObject(element));
  return list;
}
