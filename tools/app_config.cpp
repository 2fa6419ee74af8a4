/*
 * Edits a settings file of KEY=VALUE lines from the command line. main turns the arguments into a
 * map where nullopt marks a key to take out, and points Packaged::text at the file on disk before
 * anything is loaded. UpdateAppData then lays those changes over the settings that Conf loads, and
 * SetAppData writes the merged map back whole.
 */
#include <filesystem>
#include <fstream>
#include <iostream>
#include <iterator>
#include <map>
#include <optional>
#include <string>

#include "data/Conf.h"
#include "data/Packaged.h"

namespace {

const std::filesystem::path kFile = "assets/config/app_config.txt";

using Settings = std::map<std::string, std::optional<std::string>>;

void SetAppData(const Settings& data) {
  std::string text;
  for (const auto& [key, value] : data)
    if (value) text += (text.empty() ? "" : "\n") + key + "=" + *value;
  std::filesystem::remove(kFile);
  std::ofstream(kFile, std::ios::binary) << text;
}

/// Sets the given keys; one without a value is taken out.
void UpdateAppData(const Settings& data) {
  Settings all;
  for (const auto& [key, value] : Conf::LoadAppDataToDictionary()) all[key] = value;
  for (const auto& [key, value] : data) all[key] = value;
  SetAppData(all);
}

}  // namespace

int main(int count, char** words) {
  if (count < 2) {
    std::cout << "dornvale-app_config KEY=VALUE ...\nSets what a build of the game is packaged with: server_url, "
                 "server_data. KEY alone takes it out. Run it in the project's folder.\n";
    return 2;
  }
  Packaged::text = [](std::string_view) -> std::optional<std::string> {
    std::ifstream file(kFile, std::ios::binary);
    return std::string(std::istreambuf_iterator<char>(file), {});
  };
  Settings changes;
  for (int i = 1; i < count; ++i) {
    std::string word = words[i];
    auto sign = word.find('=');
    // Only the first '=' splits, so A=b=c sets A to b=c. KEY= keeps the key with an empty value.
    changes[word.substr(0, sign)] = sign == word.npos ? std::nullopt : std::optional(word.substr(sign + 1));
  }
  UpdateAppData(changes);
}
