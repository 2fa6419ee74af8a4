/*
 * Reads JSON files and puts situations together out of several of them. A situation is merged from
 * the bottom up: what it is based on, its own file, then its area files, each laid over the result
 * so far. Languages and moments are handled by one recursive replacement that walks a whole tree.
 * Trouble with a file or a name is reported by throwing std::runtime_error.
 */
#include "practice/DataFiles.h"

#include <filesystem>
#include <fstream>
#include <optional>
#include <set>
#include <sstream>

#include "practice/Kept.h"

namespace practice {
namespace {

namespace fs = std::filesystem;

// Ends a circle of "basedOn" with an error instead of endless recursion.
constexpr int kDeepestBase = 16;

/// `value` with every object in it replaced for which `replace` has something.
JSONValue Replaced(const JSONValue& value, const auto& replace) {
  if (value.IsList()) {
    JSONArray list;
    for (const JSONValue& element : kept::Elements(value)) list.Add(Replaced(element, replace));
    return list;
  }
  if (!value.IsObject()) return value;
  JSONObject object(value), result;
  // What `replace` returns is taken as it is and not searched again.
  if (std::optional<JSONValue> other = replace(object)) return *other;
  for (const JSONMember& member : object) result.Add(member.key, Replaced(member.value, replace));
  return result;
}

/// Objects are joined key by key, null takes a key away, all else replaces.
JSONObject LaidOver(JSONObject base, const JSONObject& changes) {
  // {"a": {"x": null, "z": 3}} over {"a": {"x": 1, "y": 2}} gives {"a": {"y": 2, "z": 3}}.
  for (const auto& [key, value] : changes) {
    if (value.IsNull()) base.Remove(key);
    else if (value.IsObject()) base.Add(key, LaidOver(JSONObject(base.Get(key)), JSONObject(value)));
    else base.Add(key, value);
  }
  return base;
}

fs::path SituationFolder(const std::string& dataFolder) { return fs::path(dataFolder) / ".." / "situations"; }

// The stem loses just ".json", so an area file keeps its dot: NAME.AREA. The set is sorted, which
// fixes the order in which area files are laid over.
std::set<std::string> SituationFiles(const std::string& dataFolder) {
  std::set<std::string> names;
  for (const auto& file : fs::directory_iterator(SituationFolder(dataFolder)))
    if (file.path().extension() == ".json") names.insert(file.path().stem());
  return names;
}

JSONObject ReadWithBases(const std::string& dataFolder, const std::string& name, int depth = 0) {
  std::set<std::string> files = SituationFiles(dataFolder);
  if (!files.contains(name)) throw std::runtime_error("there is no situation \"" + name + "\"");
  if (depth > kDeepestBase) throw std::runtime_error("the situation \"" + name + "\" is based on itself");
  auto read = [&](const std::string& file) { return ReadDataFile(SituationFolder(dataFolder) / (file + ".json")); };

  JSONObject own = read(name);
  JSONObject whole;
  // The base comes back with its own area files joined, so everything of this situation lies above
  // them.
  if (own.ContainsKey("basedOn")) whole = ReadWithBases(dataFolder, own.GetString("basedOn"), depth + 1);
  whole = LaidOver(whole, own);
  for (const std::string& file : files)
    if (file.starts_with(name + ".")) whole = LaidOver(whole, read(file));
  return whole;
}

}  // namespace

JSONObject ReadDataFile(const std::string& path) {
  std::stringstream text;
  text << std::ifstream(path).rdbuf();
  JSONObject object = JSONObject::Parse(text.str());
  if (!object) throw std::runtime_error(path + " is missing or is no JSON object");
  return object;
}

JSONObject InLanguage(const JSONObject& data, const std::string& code) {
  return JSONObject(Replaced(data, [&](const JSONObject& object) {
    // Exactly these two keys: an object that has others besides them is data, and is only searched
    // further.
    bool isText = object.Length() == 2 && object.ContainsKey("ru") && object.ContainsKey("en");
    return isText ? std::optional(object.Get(code)) : std::nullopt;
  }));
}

JSONObject ReadSituation(const std::string& dataFolder, const std::string& name, std::int64_t now) {
  JSONObject situation = ReadWithBases(dataFolder, name), others;
  for (const JSONMember& other : situation.GetObject("others")) {
    JSONObject keys(other.value);
    std::string like = keys.ContainsKey("like") ? keys.GetString("like") : "beginner";
    // Only the "player" of the other situation is taken, not its world; without "like" it is the
    // one of "beginner".
    others.Add(other.key, LaidOver(ReadWithBases(dataFolder, like).GetObject("player"), keys));
  }
  // Done last, so moments inside "others" are turned too, all from the same `now`: at 1000, {"in":
  // 60} becomes 1060, and a negative number lies in the past.
  return JSONObject(Replaced(situation.Add("others", others), [&](const JSONObject& object) {
    bool isMoment = object.Length() == 1 && object.ContainsKey("in");
    return isMoment ? std::optional<JSONValue>(now + object.GetLong("in")) : std::nullopt;
  }));
}

// A dot in the name marks an area file, which is no situation of its own.
std::vector<std::string> SituationNames(const std::string& dataFolder) {
  std::vector<std::string> names;
  for (const std::string& file : SituationFiles(dataFolder))
    if (file.find('.') == file.npos) names.push_back(file);
  return names;
}

}  // namespace practice
