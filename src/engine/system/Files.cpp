/*
 * Keeps the paths of the data, cache and assets folders behind one mutex, and handles whole files
 * for the rest of the game. The paths are worked out together when one is first needed, from
 * environment variables, the home folder and the program's own place; the setters can replace them
 * later. Failures that are reported go through Fail, which writes to the console and hands back
 * the false that callers return. Scratch folders take the place of data and cache, and an exit
 * handler removes them.
 */
#include "engine/system/Files.h"

#include <fcntl.h>
#include <unistd.h>

#include <SDL.h>

#include <algorithm>
#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <mutex>

#include "engine/system/Console.h"

namespace fs = std::filesystem;

namespace {

std::string Environment(const char* name) {
  const char* value = std::getenv(name);
  return value ? value : "";
}

/// The place that a desktop gives a program for one kind of its files.
std::string UserFolder(const char* own, const char* desktop, const char* belowHome) {
  if (auto folder = Environment(own); !folder.empty()) return folder;
  // A relative path is passed over here. With XDG_CACHE_HOME=/var/me the cache is
  // /var/me/dornvale; with only HOME=/home/me it is /home/me/.cache/dornvale.
  if (auto folder = Environment(desktop); folder.starts_with('/')) return folder + "/dornvale";
  if (auto home = Environment("HOME"); !home.empty()) return home + belowHome + "/dornvale";
  return (fs::temp_directory_path() / "dornvale").string();
}

std::string FindAssets() {
  if (auto folder = Environment("DORNVALE_ASSETS"); !folder.empty()) return folder;
  std::error_code ignored;
  char* base = SDL_GetBasePath();
  // SDL can answer null; the places below are then relative to the working directory.
  fs::path beside = base ? base : "";
  SDL_free(base);
  for (const fs::path& place :
       {beside / "assets", beside / "../assets", beside / "../../assets", beside / "../share/dornvale"})
    if (fs::is_directory(place, ignored)) return place.lexically_normal().string();
  return "assets";
}

// The initializers run once, in the first call of Shared, so an environment variable changed after
// that has no effect.
struct Folders {
  std::mutex mutex;
  std::string data = UserFolder("DORNVALE_DATA", "XDG_DATA_HOME", "/.local/share");
  std::string cache = UserFolder("DORNVALE_CACHE", "XDG_CACHE_HOME", "/.cache");
  std::string assets = FindAssets();
  std::string scratch;
};

// Never destroyed, so that the exit handler can still use it.
Folders& Shared() {
  static Folders& folders = *new Folders;
  return folders;
}

std::string Read(std::string Folders::* folder) {
  std::lock_guard lock(Shared().mutex);
  return Shared().*folder;
}

// Callers append "/name", so closing slashes go: "/a//" becomes "/a", while "/" stays.
void Set(std::string Folders::* folder, std::string path) {
  while (path.size() > 1 && path.ends_with('/')) path.pop_back();
  std::lock_guard lock(Shared().mutex);
  Shared().*folder = std::move(path);
}

bool Fail(const char* what, const std::string& path, const std::string& reason) {
  Console::Error(std::string(what) + " " + fs::path(path).filename().string() + ": " + reason);
  return false;
}

// One call may take fewer bytes than offered: if 4 of 10 go out, the next turn offers the other 6.
bool WriteAll(int file, std::string_view bytes) {
  while (!bytes.empty()) {
    ssize_t written = write(file, bytes.data(), bytes.size());
    if (written < 0 && errno == EINTR) continue;
    if (written <= 0) return false;
    bytes.remove_prefix(static_cast<std::size_t>(written));
  }
  return true;
}

}  // namespace

// Within Files a plain Read would mean Files::Read, hence the leading colons.
std::string Files::DataFolder() { return ::Read(&Folders::data); }
std::string Files::CacheFolder() { return ::Read(&Folders::cache); }
std::string Files::AssetsFolder() { return ::Read(&Folders::assets); }
void Files::SetDataFolder(std::string folder) { Set(&Folders::data, std::move(folder)); }
void Files::SetCacheFolder(std::string folder) { Set(&Folders::cache, std::move(folder)); }
void Files::SetAssetsFolder(std::string folder) { Set(&Folders::assets, std::move(folder)); }

void Files::UseScratchFolders() {
  std::string scratch = (fs::temp_directory_path() / "dornvale-XXXXXX").string();
  if (!mkdtemp(scratch.data())) {
    Fail("no scratch folder", scratch, std::strerror(errno));
    return;
  }
  // The exit handler is registered once and looks up the path when it runs, so a later call has to
  // delete the earlier folder itself.
  bool isFirst = Shared().scratch.empty();
  if (!isFirst) Delete(Shared().scratch);
  Set(&Folders::scratch, scratch);
  Set(&Folders::data, scratch + "/data");
  Set(&Folders::cache, scratch + "/cache");
  if (isFirst) std::atexit([] { Delete(Shared().scratch); });
}

bool Files::Exists(const std::string& path) {
  std::error_code ignored;
  return fs::exists(path, ignored);
}

std::optional<std::string> Files::Read(const std::string& path) {
  int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0) {
    // A missing file is an ordinary answer and isn't reported.
    if (errno != ENOENT) Fail("can't open", path, std::strerror(errno));
    return std::nullopt;
  }
  std::string bytes;
  std::error_code ignored;
  auto size = fs::file_size(path, ignored);
  std::size_t filled = 0;
  bytes.resize(ignored ? 4096 : size + 1);  // one more: the end is seen without growing
  // A file of 100 bytes gets a buffer of 101: one read brings 100, the next brings 0 and ends the
  // loop. A file that fills the buffer makes it double.
  for (;;) {
    ssize_t got = read(file, bytes.data() + filled, bytes.size() - filled);
    if (got < 0 && errno == EINTR) continue;
    if (got < 0) Fail("can't read", path, std::strerror(errno));
    if (got <= 0) {
      close(file);
      if (got < 0) return std::nullopt;
      bytes.resize(filled);
      return bytes;
    }
    filled += static_cast<std::size_t>(got);
    if (filled == bytes.size()) bytes.resize(bytes.size() * 2);
  }
}

bool Files::Write(const std::string& path, std::string_view bytes) {
  std::error_code ignored;
  fs::create_directories(fs::path(path).parent_path(), ignored);
  // The temporary file lies beside the target, because a rename can't cross file systems.
  std::string next = path + ".XXXXXX";
  int file = mkostemp(next.data(), O_CLOEXEC);
  if (file < 0) return Fail("can't write", path, std::strerror(errno));
  // The bytes must reach the disk before the rename, or a power cut could leave the final name on
  // incomplete content.
  bool isWhole = WriteAll(file, bytes) && fsync(file) == 0;
  int reason = errno;
  isWhole = close(file) == 0 && isWhole;
  if (isWhole && rename(next.c_str(), path.c_str()) == 0) return true;
  if (isWhole) reason = errno;
  unlink(next.c_str());
  return Fail("can't write", path, std::strerror(reason));
}

bool Files::Delete(const std::string& path) {
  std::error_code error;
  fs::remove_all(path, error);
  // A path that wasn't there gives no error and counts as deleted.
  return !error || Fail("can't delete", path, error.message());
}

std::vector<std::string> Files::List(const std::string& folder) {
  std::vector<std::string> names;
  std::error_code error;
  for (fs::directory_iterator entry(folder, error), end; !error && entry != end; entry.increment(error)) {
    std::error_code ignored;
    if (entry->is_regular_file(ignored)) names.push_back(entry->path().filename().string());
  }
  std::ranges::sort(names);
  return names;
}
