#pragma once

#include <string>
#include <string_view>

/// The device's settings: small values under text keys, kept in one readable file. A value of another kind than the one
/// asked for reads as the default. Main thread only.
namespace SettingsStore {

int GetInt(std::string_view key, int otherwise = 0);
float GetFloat(std::string_view key, float otherwise = 0);
std::string GetString(std::string_view key, std::string_view otherwise = "");

void SetInt(std::string_view key, int value);
void SetFloat(std::string_view key, float value);
void SetString(std::string_view key, std::string_view value);

bool Has(std::string_view key);
void Delete(std::string_view key);
void DeleteAll();

/// Puts all changes on the disk. Until then they live only as long as the game runs.
bool Save();
/// Forgets what was not saved and reads the file again, as the next start would.
void Reload();

}  // namespace SettingsStore
