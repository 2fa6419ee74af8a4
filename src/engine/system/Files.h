#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// The game's folders and whole files. Main thread or any other; a failure is said in the console and answered with
/// false or nothing.
namespace Files {

/// What must not be lost: settings, saved states. DORNVALE_DATA, or the desktop's usual place.
std::string DataFolder();
/// What can be fetched again; the device may empty it. DORNVALE_CACHE, or the desktop's usual place.
std::string CacheFolder();
/// What the game is packaged with. DORNVALE_ASSETS, or "assets" beside the program or above it.
std::string AssetsFolder();

void SetDataFolder(std::string folder);
void SetCacheFolder(std::string folder);
void SetAssetsFolder(std::string folder);
/// For tests and pictures: a fresh data and cache folder of this process alone, deleted when it ends.
void UseScratchFolders();

bool Exists(const std::string& path);
std::optional<std::string> Read(const std::string& path);
/// Makes missing folders. Whoever reads the path finds the old bytes or the new ones, never a part, also when the game
/// is killed in the middle.
bool Write(const std::string& path, std::string_view bytes);
/// A file, or a folder with all it holds. True when it is gone.
bool Delete(const std::string& path);
/// Names of the files right in the folder, in order.
std::vector<std::string> List(const std::string& folder);

}  // namespace Files
