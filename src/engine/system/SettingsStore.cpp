/*
 * Keeps the settings in a sorted map in memory and loads them from a JSON file at the first
 * access. Reads and changes go through `TheSettings`, which loads again when the data folder has
 * become another one. Changes only set `isChanged`; `Save` writes the whole map when that is set.
 * It puts each setting on its own line, and the rescue of a damaged file depends on that.
 */
#include "engine/system/SettingsStore.h"

#include <cstdio>
#include <map>
#include <optional>

#include "base/Json.h"
#include "base/Lines.h"
#include "engine/system/Console.h"
#include "engine/system/Files.h"

namespace {

struct Settings {
  std::string path;
  // `std::less<>` lets `FindSetting` search by a string view without making a string.
  std::map<std::string, JSONValue, std::less<>> values;
  bool isChanged = false;
};

std::string Path() { return Files::DataFolder() + "/settings.json"; }

/// The settings that damage has left: each has a line of its own, and one of them is the player's session.
JSONObject WholeLines(std::string_view text) {
  JSONObject all;
  for (std::string_view line : Split(text, '\n')) {
    if (line.ends_with(',')) line.remove_suffix(1);
    // In braces a line is an object of its own: `"a": 1,` loses its comma and is parsed as `{"a":
    // 1}`.
    for (const JSONMember& member : JSONObject::Parse("{" + std::string(line) + "}")) all.Add(member);
  }
  return all;
}

Settings Load(const std::string& path) {
  Settings settings{path, {}, false};
  if (!Files::Exists(path)) return settings;
  std::string text = Files::Read(path).value_or("");
  JSONObject object = JSONObject::Parse(text);
  if (!object) {
    // Moved away before `Save` can write to this path; the text is already in memory.
    std::rename(path.c_str(), (path + ".damaged").c_str());
    object = WholeLines(text);
    // The next `Save` then writes a whole file again, even if no setting is touched.
    settings.isChanged = true;
    Console::Warning(
        "The settings file is damaged: the game starts with what can still be read of it, the old file is kept as "
        "settings.json.damaged");
  }
  for (const JSONMember& member : object) settings.values[member.key] = member.value;
  return settings;
}

std::optional<Settings>& Loaded() {
  static std::optional<Settings> settings;
  return settings;
}

Settings& TheSettings() {
  auto& settings = Loaded();
  if (!settings || settings->path != Path()) settings = Load(Path());
  return *settings;
}

const JSONValue* FindSetting(std::string_view key) {
  auto& values = TheSettings().values;
  auto found = values.find(key);
  return found == values.end() ? nullptr : &found->second;
}

void Set(std::string_view key, JSONValue value) {
  JSONValue& stored = TheSettings().values[std::string(key)];
  // An equal value leaves `isChanged` alone, which spares `Save` the writing.
  if (stored == value) return;
  stored = std::move(value);
  TheSettings().isChanged = true;
}

}  // namespace

int SettingsStore::GetInt(std::string_view key, int otherwise) {
  const JSONValue* value = FindSetting(key);
  return value && value->IsNumber() ? value->AsInt() : otherwise;
}

float SettingsStore::GetFloat(std::string_view key, float otherwise) {
  const JSONValue* value = FindSetting(key);
  return value && value->IsNumber() ? static_cast<float>(value->AsNumber()) : otherwise;
}

std::string SettingsStore::GetString(std::string_view key, std::string_view otherwise) {
  const JSONValue* value = FindSetting(key);
  return value && value->IsText() ? value->AsString() : std::string(otherwise);
}

void SettingsStore::SetInt(std::string_view key, int value) { Set(key, value); }
void SettingsStore::SetFloat(std::string_view key, float value) { Set(key, static_cast<double>(value)); }
void SettingsStore::SetString(std::string_view key, std::string_view value) { Set(key, value); }

bool SettingsStore::Has(std::string_view key) { return FindSetting(key) != nullptr; }

void SettingsStore::Delete(std::string_view key) {
  if (!Has(key)) return;
  TheSettings().values.erase(std::string(key));
  TheSettings().isChanged = true;
}

void SettingsStore::DeleteAll() {
  TheSettings().values.clear();
  TheSettings().isChanged = true;
}

bool SettingsStore::Save() {
  Settings& settings = TheSettings();
  if (!settings.isChanged) return true;
  std::string text = "{";
  for (const auto& [key, value] : settings.values) {
    // Only the opening brace is there before the first setting, so a length of 1 means no comma
    // yet.
    if (text.size() > 1) text += ",";
    text += "\n  " + JSONValue(key).ToString() + ": " + value.ToString();
  }
  // `isChanged` stays set after a failure, so a later `Save` tries again.
  if (!Files::Write(settings.path, text + "\n}\n")) return false;
  settings.isChanged = false;
  return true;
}

// Only empties the store; the file is read when `TheSettings` is next called.
void SettingsStore::Reload() { Loaded().reset(); }
