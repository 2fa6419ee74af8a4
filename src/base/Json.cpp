/*
 * Turns JSON text into a tree of values and back, and reads the tree by key. While parsing,
 * rapidjson reports each piece to Builder, which stores it in the innermost open container.
 * JSONMembers keeps the entries of an object in order and speeds up the search for keys. Copies
 * share their contents: JSONObject makes its own copy before it changes shared members, but
 * JSONArray changes the shared list in place. An absent key reads as null.
 */
#include "base/Json.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <unordered_map>

#include <fmt/format.h>

#include <rapidjson/reader.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include "base/Numbers.h"

namespace {

constexpr std::size_t kIndexedFrom = 64;            // below that, comparing keys in a row is faster than hashing
constexpr rapidjson::SizeType kMostExpected = 128;  // entries made room for in advance
constexpr int kDeepest = 200;                       // nesting of a text from outside

std::string NumberText(double value) {
  std::string text = fmt::format("{}", value);
  return text;
}

}  // namespace

// Find moves `next` and may build `index`, so even a lookup through a const JSONObject writes
// here. Threads that read the same object at once need a lock.
struct JSONMembers {
  std::vector<JSONMember> entries;
  std::size_t next = 0;  // answers are mostly read in the order in which they were written
  std::unique_ptr<std::unordered_map<std::string_view, std::size_t>> index;  // views into `entries`, if there are many

  JSONMembers() = default;
  // Leaves the index behind, since its views point to the keys of the other object. It is built
  // anew when needed.
  JSONMembers(const JSONMembers& other) : entries(other.entries) {}

  JSONValue* Find(std::string_view key) {
    std::size_t count = entries.size();
    // Keys asked for in their written order are found with one comparison each. A miss costs only
    // this one and falls through to the full search.
    if (next < count && entries[next].key == key) return &entries[next++].value;
    if (count >= kIndexedFrom) {
      if (!index) {
        index = std::make_unique<std::unordered_map<std::string_view, std::size_t>>();
        for (std::size_t i = 0; i < count; ++i) index->emplace(entries[i].key, i);
      }
      auto found = index->find(key);
      return found == index->end() ? nullptr : At(found->second);
    }
    for (std::size_t i = 0; i < count; ++i)
      if (entries[i].key == key) return At(i);
    return nullptr;
  }

  void Set(std::string key, JSONValue value) {
    if (JSONValue* present = Find(key)) {
      *present = std::move(value);
      return;
    }
    // Must go before the entry is added: when the vector grows, its strings move and the views in
    // the index would dangle. Replacing a value above moves no key, so the index may stay there.
    index = nullptr;
    entries.push_back({std::move(key), std::move(value)});
  }

  /// A repeated key keeps its first place and its last value.
  void DropRepeats() {
    // One bit for each kind of key: as long as none comes twice, nothing repeats.
    std::uint64_t seen = 0;
    bool doubtful = false;
    for (const JSONMember& entry : entries) {
      const std::string& key = entry.key;
      // Equal keys get the same bit, so without a clash there is no repeat. A clash proves
      // nothing: "ab" and "b_" both give 403 and share bit 19, and the exact comparison below has
      // to decide.
      std::size_t kind = key.empty() ? 0 : key.size() * 7 + static_cast<unsigned char>(key.front()) * 3 + key.back();
      std::uint64_t bit = std::uint64_t{1} << (kind % 64);
      doubtful |= (seen & bit) != 0;
      seen |= bit;
    }
    if (!doubtful) return;

    std::unordered_map<std::string_view, std::size_t> first;
    if (entries.size() >= kIndexedFrom) first.reserve(entries.size());
    std::vector<std::size_t> repeats;
    for (std::size_t i = 0; i < entries.size(); ++i) {
      std::size_t place = i;
      if (entries.size() >= kIndexedFrom) {
        // When the key is there already, emplace changes nothing and returns the earlier entry, so
        // `place` becomes the first position of the key.
        place = first.emplace(entries[i].key, i).first->second;
      } else {
        for (std::size_t earlier = 0; earlier < i && place == i; ++earlier)
          if (entries[earlier].key == entries[i].key) place = earlier;
      }
      if (place == i) continue;
      // For a=1, b=2, a=3 the third entry finds place 0, hands its value over and is marked, which
      // leaves a=3, b=2. Only values move here, so the views in `first` stay valid.
      entries[place].value = std::move(entries[i].value);
      repeats.push_back(i);
    }
    // From the back, because each erasure shifts the entries behind it and would make later
    // positions wrong.
    for (auto repeat = repeats.rbegin(); repeat != repeats.rend(); ++repeat)
      entries.erase(entries.begin() + static_cast<std::ptrdiff_t>(*repeat));
  }

private:
  JSONValue* At(std::size_t place) {
    next = place + 1;
    return &entries[place].value;
  }
};

namespace {

/// Puts every value where it belongs as soon as it is read: into the innermost object or list that is still open.
struct Builder : rapidjson::BaseReaderHandler<rapidjson::UTF8<>, Builder> {
  // Exactly one of the two is set. The tree owns the containers through shared pointers, so these
  // plain ones stay valid even when the parent's vector grows and moves its values.
  struct Open {
    JSONMembers* members;
    JSONList* list;
  };

  JSONValue top;
  std::vector<Open> open;
  // In a list of objects with 12 members each, the first one closed leaves 12 at its depth, and
  // the next one makes room for 12 at once. The depth check in StartObject and StartArray keeps
  // the place within the array.
  std::array<rapidjson::SizeType, kDeepest> expected{};  // by depth: neighbours are mostly of one size

  // In an object Key has already added the entry, and its value is filled now; in a list a new
  // element is added. The reference holds only until that container grows.
  JSONValue& Next() {
    if (open.empty()) return top;
    return open.back().members ? open.back().members->entries.back().value : open.back().list->emplace_back();
  }
  bool Null() {
    // The call is needed though nothing is assigned: in a list it adds the element, which is null
    // from the start.
    Next();
    return true;
  }
  bool Bool(bool value) {
    Next().data = value;
    return true;
  }
  bool String(const char* text, rapidjson::SizeType length, bool) {
    Next().data.emplace<std::string>(text, length);
    return true;
  }
  bool Key(const char* text, rapidjson::SizeType length, bool) {
    open.back().members->entries.emplace_back().key.assign(text, length);
    return true;
  }
  /// A number with a point is a double, one without is an integer; what does not fit reads as 0.
  bool RawNumber(const char* text, rapidjson::SizeType length, bool) {
    const char* end = text + length;
    std::int64_t whole = 0;
    // "12" is read to its end. So is a number too large for 64 bits, but with an error, which
    // gives 0. "1.5" stops at the point and is read again as a double, while "1e3" has no point
    // and becomes 0.
    auto [stop, error] = std::from_chars(text, end, whole);
    if (stop == end) {
      Next().data = error == std::errc() ? whole : std::int64_t{0};
    } else if (std::string_view(text, length).find('.') != std::string_view::npos) {
      double number = 0;
      std::from_chars(text, end, number);
      Next().data = number;
    } else {
      Next().data = std::int64_t{0};
    }
    return true;
  }
  bool StartObject() {
    // Returning false makes the reader stop with an error, so a text nested deeper than this is
    // refused as a whole.
    if (open.size() >= kDeepest) return false;
    auto members = std::make_shared<JSONMembers>();
    members->entries.reserve(expected[open.size()]);
    JSONMembers* opened = members.get();
    Next().data = std::move(members);
    open.push_back({opened, nullptr});
    return true;
  }
  bool EndObject(rapidjson::SizeType count) {
    // Repeats go once the object is complete, so Key can append without searching.
    open.back().members->DropRepeats();
    open.pop_back();
    expected[open.size()] = std::min(count, kMostExpected);
    return true;
  }
  bool StartArray() {
    if (open.size() >= kDeepest) return false;
    auto list = std::make_shared<JSONList>();
    list->reserve(expected[open.size()]);
    JSONList* opened = list.get();
    Next().data = std::move(list);
    open.push_back({nullptr, opened});
    return true;
  }
  bool EndArray(rapidjson::SizeType count) {
    open.pop_back();
    expected[open.size()] = std::min(count, kMostExpected);
    return true;
  }
};

using Writer = rapidjson::Writer<rapidjson::StringBuffer>;

void Write(Writer& writer, const JSONValue& value) {
  struct {
    Writer& out;
    void operator()(std::monostate) { out.Null(); }
    void operator()(bool flag) { out.Bool(flag); }
    void operator()(std::int64_t number) { out.Int64(number); }
    void operator()(std::int32_t number) { out.Int(number); }
    void operator()(double number) {
      // JSON has no notation for infinity or for what is not a number.
      if (!std::isfinite(number)) return void(out.Null());
      // Always with a point: without one the reader would take it for an integer.
      std::string text = fmt::format("{:.17g}", number);
      // 17 digits bring back every double exactly; the shorter form does so too and is taken when
      // it saves letters.
      if (std::string shortest = fmt::format("{}", number); shortest.size() < text.size()) text = shortest;
      // The point goes before an exponent, else to the end: "5" becomes "5.0" and "1e+30" becomes
      // "1.0e+30".
      if (auto exponent = text.find('e'); text.find('.') == std::string::npos)
        text.insert(exponent == std::string::npos ? text.size() : exponent, ".0");
      out.RawValue(text.data(), text.size(), rapidjson::kNumberType);
    }
    void operator()(const std::string& text) { out.String(text.data(), static_cast<rapidjson::SizeType>(text.size())); }
    void operator()(const std::shared_ptr<JSONMembers>& members) {
      out.StartObject();
      for (const JSONMember& member : members->entries) {
        out.Key(member.key.data(), static_cast<rapidjson::SizeType>(member.key.size()));
        Write(out, member.value);
      }
      out.EndObject();
    }
    void operator()(const std::shared_ptr<JSONList>& list) {
      out.StartArray();
      for (const JSONValue& element : *list) Write(out, element);
      out.EndArray();
    }
  } visitor{writer};
  std::visit(visitor, value.data);
}

// Get returns a reference, so an absent key needs a null value that outlives the call.
const JSONValue kNull;

}  // namespace

JSONValue::JSONValue(const JSONObject& object) {
  // None has no members and becomes null, while an empty object stays an object and is written as
  // {}.
  if (object.members) data = object.members;
}
JSONValue::JSONValue(const JSONArray& array) : data(array.list) {}

JSONValue JSONValue::Parse(std::string_view text) {
  std::string copy(text);  // the reader decodes texts in their place
  rapidjson::InsituStringStream stream(copy.data());
  rapidjson::Reader reader;
  Builder builder;
  constexpr unsigned kFlags = rapidjson::kParseNumbersAsStringsFlag | rapidjson::kParseInsituFlag;
  // A zero byte within the text ends the stream early; Tell then falls short of the size, and the
  // result is null as for any malformed text.
  if (reader.Parse<kFlags>(stream, builder).IsError() || stream.Tell() != text.size()) return {};
  return std::move(builder.top);
}

bool JSONValue::IsNumber() const {
  return std::holds_alternative<std::int64_t>(data) || std::holds_alternative<std::int32_t>(data) ||
         std::holds_alternative<double>(data);
}

std::string JSONValue::AsString() const {
  struct {
    std::string operator()(std::monostate) { return ""; }
    std::string operator()(bool flag) { return flag ? "True" : "False"; }
    std::string operator()(std::int64_t number) { return std::to_string(number); }
    std::string operator()(std::int32_t number) { return std::to_string(number); }
    std::string operator()(double number) { return NumberText(number); }
    std::string operator()(const std::string& text) { return text; }
    std::string operator()(const std::shared_ptr<JSONMembers>&) { return "JSONObject"; }
    std::string operator()(const std::shared_ptr<JSONList>&) { return "JSONArray"; }
  } visitor;
  return std::visit(visitor, data);
}

double JSONValue::AsNumber() const {
  // Null counts as 0, so an absent key does too. Texts and switches throw, even a text such as
  // "12".
  if (IsNull()) return 0;
  if (auto* number = std::get_if<std::int64_t>(&data)) return static_cast<double>(*number);
  if (auto* number = std::get_if<std::int32_t>(&data)) return *number;
  if (auto* number = std::get_if<double>(&data)) return *number;
  throw JSONTypeError("a number was expected, not " + ToString().substr(0, 60));
}

std::int32_t JSONValue::AsInt() const { return ToInt(AsNumber()); }
// The way through a double costs precision above 2^53: 9007199254740993 becomes 9007199254740992.
std::int64_t JSONValue::AsLong() const { return ToLong(AsNumber()); }

bool JSONValue::AsBoolean() const {
  if (auto* flag = std::get_if<bool>(&data)) return *flag;
  if (IsNull()) throw JSONTypeError("a switch was expected, not null");
  // Everything but a switch is judged by its text: a whole 0 and an empty text are false, but the
  // text "false" is true.
  std::string text = AsString();
  return !text.empty() && text != "0";
}

std::string JSONValue::ToString() const {
  rapidjson::StringBuffer buffer;
  Writer writer(buffer);
  Write(writer, *this);
  return {buffer.GetString(), buffer.GetSize()};
}

bool JSONValue::operator==(const JSONValue& other) const {
  // Comparing `data` directly would compare the shared pointers, not what they hold. The order of
  // keys counts here, and so does the kind of number: 1 and 1.0 differ.
  if (IsObject() && other.IsObject()) {
    const auto& left = std::get<std::shared_ptr<JSONMembers>>(data)->entries;
    const auto& right = std::get<std::shared_ptr<JSONMembers>>(other.data)->entries;
    return std::ranges::equal(
        left, right, [](const JSONMember& a, const JSONMember& b) { return a.key == b.key && a.value == b.value; });
  }
  if (IsList() && other.IsList())
    return *std::get<std::shared_ptr<JSONList>>(data) == *std::get<std::shared_ptr<JSONList>>(other.data);
  return data == other.data;
}

JSONObject::JSONObject() : members(std::make_shared<JSONMembers>()) {}

JSONObject::JSONObject(const JSONValue& value) {
  // Shares the members with the value. Anything but an object gives a new empty object, not None.
  if (auto* present = std::get_if<std::shared_ptr<JSONMembers>>(&value.data)) members = *present;
  else members = std::make_shared<JSONMembers>();
}

JSONObject JSONObject::None() {
  JSONObject none;
  none.members = nullptr;
  return none;
}

JSONObject JSONObject::Parse(std::string_view text) {
  JSONValue value = JSONValue::Parse(text);
  // None tells a malformed text, or one that holds something else, from an empty object.
  return value.IsObject() ? JSONObject(value) : None();
}

int JSONObject::Length() const { return members ? static_cast<int>(members->entries.size()) : 0; }

bool JSONObject::ContainsKey(std::string_view key) const { return members && members->Find(key); }

const JSONValue& JSONObject::Get(std::string_view key) const {
  // The reference points into the entries, so it must not be kept across an Add or Remove on this
  // object.
  JSONValue* value = members ? members->Find(key) : nullptr;
  return value ? *value : kNull;
}

std::string JSONObject::GetString(std::string_view key) const { return Get(key).AsString(); }

double JSONObject::GetNumber(std::string_view key) const {
  try {
    return Get(key).AsNumber();
  } catch (const JSONTypeError& error) {
    // Thrown again to put the key in front, since the value itself doesn't know under which one it
    // stands.
    throw JSONTypeError("\"" + std::string(key) + "\": " + error.what());
  }
}

std::int32_t JSONObject::GetInt(std::string_view key) const { return ToInt(GetNumber(key)); }

/// Large ids only lose their lowest digits. All stop short of half the range, so that any two moments or amounts can be
/// added or subtracted.
std::int64_t JSONObject::GetLong(std::string_view key) const {
  // Twice this is 2^63 - 2^11, which still fits 64 bits.
  constexpr double kLargest = 0x1p62 - 0x1p10;
  return ToLong(std::clamp(GetNumber(key), -kLargest, kLargest));
}

/// Factors and seconds: they stop where their whole part still fits an int.
float JSONObject::GetFloat(std::string_view key) const {
  // Below 2147483647 and exact as a float, so rounding can't lift it out of the range of an int.
  constexpr double kLargest = 2e9;
  return static_cast<float>(std::clamp(GetNumber(key), -kLargest, kLargest));
}

bool JSONObject::GetBoolean(std::string_view key) const {
  // An absent key is false, but a key that is present with null goes on to AsBoolean and throws.
  if (!ContainsKey(key)) return false;
  return Get(key).AsBoolean();
}

JSONObject JSONObject::GetObject(std::string_view key) const {
  return ContainsKey(key) ? JSONObject(Get(key)) : None();
}

JSONArray JSONObject::GetArray(std::string_view key) const {
  auto* present = std::get_if<std::shared_ptr<JSONList>>(&Get(key).data);
  // A list that is present is shared, so adding to the result changes this object too. Otherwise
  // the result is a new list that belongs to nothing here.
  return present ? JSONArray(*present) : JSONArray();
}

JSONObject& JSONObject::Add(std::string_view key, JSONValue value) {
  if (!members) members = std::make_shared<JSONMembers>();
  else if (members.use_count() > 1) members = std::make_shared<JSONMembers>(*members);
  members->Set(std::string(key), std::move(value));
  return *this;
}

void JSONObject::Remove(std::string_view key) {
  if (!ContainsKey(key)) return;
  if (members.use_count() > 1) members = std::make_shared<JSONMembers>(*members);
  // The index holds positions and views that the erasure makes invalid. `next` may end up behind
  // the last entry, which Find checks for.
  members->index = nullptr;
  std::erase_if(members->entries, [&](const JSONMember& member) { return member.key == key; });
}

std::vector<std::string> JSONObject::GetKeys() const {
  std::vector<std::string> keys;
  for (const JSONMember& member : *this) keys.push_back(member.key);
  return keys;
}

std::string JSONObject::ToString() const { return JSONValue(*this).ToString(); }

const JSONMember* JSONObject::begin() const { return members ? members->entries.data() : nullptr; }
// For None both ends are null and the length is 0, so loops over it simply don't run.
const JSONMember* JSONObject::end() const { return begin() + Length(); }

JSONArray::JSONArray(std::shared_ptr<JSONList> values)
    : list(values ? std::move(values) : std::make_shared<JSONList>()) {}

JSONArray JSONArray::Parse(std::string_view text) {
  JSONValue value = JSONValue::Parse(text);
  return value.IsList() ? JSONArray(std::get<std::shared_ptr<JSONList>>(value.data)) : JSONArray();
}

JSONArray& JSONArray::Add(JSONValue value) {
  // No copy is made first, unlike in JSONObject::Add: all arrays and values that share this list
  // see the new element.
  list->push_back(std::move(value));
  return *this;
}

bool JSONArray::Remove(const JSONValue& value) {
  // Takes out the first equal element only; later ones stay.
  auto found = std::ranges::find(*list, value);
  if (found == list->end()) return false;
  list->erase(found);
  return true;
}

std::string JSONArray::ToString() const { return JSONValue(*this).ToString(); }
