/*
 * Finds packaged files by short names in an index of the assets folder. Lookups go through
 * Present, which builds the index on first use and again when the assets folder has changed. Find
 * and Under try the shelves in order and stop at the first match; file contents are read from the
 * disk on each request.
 */
#include "engine/system/Resources.h"

#include <algorithm>
#include <filesystem>
#include <map>

#include "engine/system/Files.h"

namespace fs = std::filesystem;

namespace {

// The empty entry comes first, so a full path wins over a shortened one.
constexpr std::string_view kShelves[] = {"", "config/", "tables/", "sounds/", "art/"};

/// All packaged paths, with extension, in order. Looked up instead of the disk, so that a name from outside finds
/// what is packaged or nothing.
struct Index {
  std::string folder;
  std::map<std::string, std::string, std::less<>> byName;  // path without extension → path
  std::vector<std::string> paths;
};

Index Build() {
  Index index{Files::AssetsFolder(), {}, {}};
  // The added slash makes the length right for cutting: "/g/assets/art/a.png" becomes "art/a.png".
  fs::path folder = fs::path(index.folder) / "";
  std::error_code error;
  for (fs::recursive_directory_iterator entry(folder, error), end; !error && entry != end; entry.increment(error)) {
    std::error_code ignored;
    if (!entry->is_regular_file(ignored)) continue;
    index.paths.push_back(entry->path().generic_string().substr(folder.native().size()));
  }
  std::ranges::sort(index.paths);
  for (const std::string& path : index.paths) {
    std::size_t dot = path.rfind('.');
    // A dot in a folder's name is no extension. As the paths are sorted and emplace keeps the
    // first, "art/a" means "art/a.jpg" even when "art/a.png" exists.
    if (dot != std::string::npos && path.find('/', dot) == std::string::npos)
      index.byName.emplace(path.substr(0, dot), path);
  }
  return index;
}

// A rebuild replaces the strings, so pointers from Find and spans from Under end with it.
Index& Present() {
  static Index index = Build();
  if (index.folder != Files::AssetsFolder()) index = Build();
  return index;
}

const std::string* Find(std::string_view path) {
  const Index& index = Present();
  for (std::string_view shelf : kShelves) {
    // "app_config" fails as it stands, then "config/app_config" is found in byName.
    std::string full = std::string(shelf).append(path);
    auto exact = std::ranges::lower_bound(index.paths, full);
    if (exact != index.paths.end() && *exact == full) return &*exact;
    if (auto named = index.byName.find(full); named != index.byName.end()) return &named->second;
  }
  return nullptr;
}

}  // namespace

bool Resources::Exists(std::string_view path) { return Find(path) != nullptr; }

std::string Resources::File(std::string_view path) {
  const std::string* found = Find(path);
  return found ? Present().folder + "/" + *found : "";
}

std::optional<std::string> Resources::Bytes(std::string_view path) {
  std::string file = File(path);
  return file.empty() ? std::nullopt : Files::Read(file);
}

std::optional<std::string> Resources::Text(std::string_view path) {
  auto text = Bytes(path);
  if (!text) return text;
  if (text->starts_with("\xEF\xBB\xBF")) text->erase(0, 3);
  std::erase(*text, '\r');
  return text;
}

std::span<const std::string> Resources::Under(std::string_view folder) {
  const auto& paths = Present().paths;
  for (std::string_view shelf : kShelves) {
    std::string start = std::string(shelf).append(folder);
    // The slash keeps "art/ui" from matching "art/ui2/a.png". An empty folder stays empty and
    // matches all paths.
    if (!start.empty() && !start.ends_with('/')) start += '/';
    // Sorting puts paths with the same start side by side, so one span holds them without copying.
    auto first = std::ranges::lower_bound(paths, start);
    auto last = std::find_if(first, paths.end(), [&](const std::string& path) { return !path.starts_with(start); });
    if (first != last) return {first, last};
  }
  return {};
}

void Resources::Refresh() { Present() = Build(); }
