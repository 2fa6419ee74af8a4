/*
 * Reads and writes bundle files and keeps fetched ones in a cache folder. Opening a bundle checks
 * its list against the file's size and keeps the descriptor, from which Load reads one asset at a
 * time. A fetch opens the cached file or starts a transfer into a part file. Asking it for isDone,
 * error or bundle polls that transfer; the poll that finds it finished checks the part file and
 * renames it into place.
 */
#include "engine/system/Bundles.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <charconv>
#include <filesystem>

#include <fmt/format.h>
#include <openssl/evp.h>

#include "engine/system/Files.h"
#include "engine/system/Http.h"

namespace fs = std::filesystem;

namespace {

constexpr std::string_view kFirstLine = "dornvale bundle 1";
constexpr long long kLongestList = 4 << 20;
constexpr long long kLargestBundle = 512ll << 20;
constexpr auto kKept = std::chrono::hours(24 * 30);

// pread may give fewer bytes than asked, hence the loop; at the end of the file or on an error the
// result is shorter than size.
std::string ReadAt(int file, long long offset, long long size) {
  std::string bytes(static_cast<std::size_t>(size), '\0');
  std::size_t filled = 0;
  while (filled < bytes.size()) {
    ssize_t got = pread(file, bytes.data() + filled, bytes.size() - filled, offset + static_cast<long long>(filled));
    if (got <= 0) break;
    filled += static_cast<std::size_t>(got);
  }
  bytes.resize(filled);
  return bytes;
}

std::string Folder() { return Files::CacheFolder() + "/bundles"; }

/// The file's name is a digest: an address never steers a path.
std::string PathOf(const std::string& address, int version) {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned size = 0;
  // The blank keeps version and address apart: version 1 with 2/x and version 12 with /x give
  // different keys.
  std::string key = std::to_string(version) + " " + address;
  EVP_Digest(key.data(), key.size(), digest, &size, EVP_sha256(), nullptr);
  std::string name;
  for (unsigned i = 0; i < 16; ++i) name += fmt::format("{:02x}", digest[i]);
  return Folder() + "/" + name + ".bundle";
}

/// Bundles that nobody opened for long, and what a killed game left half fetched; looked for once a start.
void DropOldFiles() {
  static std::string tidied;
  if (tidied == Folder()) return;
  tidied = Folder();
  std::error_code error;
  auto now = fs::file_time_type::clock::now();
  for (const std::string& name : Files::List(Folder())) {
    fs::path path = Folder() + "/" + name;
    auto age = now - fs::last_write_time(path, error);
    // Part files end in a process id and a number, not in .bundle, so they go after a day instead
    // of 30.
    if (!error && age > (name.ends_with(".bundle") ? kKept : std::chrono::hours(24))) fs::remove(path, error);
  }
}

}  // namespace

std::shared_ptr<Bundle> Bundle::Open(const std::string& path) {
  // Owned from here on, so that an early return closes the file through the destructor.
  std::shared_ptr<Bundle> bundle(new Bundle);
  bundle->file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
  struct stat facts{};
  if (bundle->file < 0 || fstat(bundle->file, &facts) != 0) return nullptr;
  std::string list = ReadAt(bundle->file, 0, 4096);
  if (!list.starts_with(kFirstLine)) return nullptr;
  if (list.find("\n\n") == std::string::npos)
    list = ReadAt(bundle->file, 0, std::min<long long>(kLongestList, facts.st_size));
  std::size_t end = list.find("\n\n");
  if (end == std::string::npos) return nullptr;

  long long offset = static_cast<long long>(end) + 2;
  // The last line keeps its newline, so every line ends in one. With the single entry "5 a" the
  // empty line is found at 21, the list takes 22 characters and the bytes start at 23; the whole
  // file has 28.
  std::string_view lines = std::string_view(list).substr(0, end + 1);
  lines.remove_prefix(lines.find('\n') + 1);
  while (!lines.empty()) {
    std::string_view line = lines.substr(0, lines.find('\n'));
    lines.remove_prefix(line.size() + 1);
    long long size = -1;
    auto [rest, problem] = std::from_chars(line.data(), line.data() + line.size(), size);
    // Comparing with what is left of the file avoids an overflowing sum. In a line without a name
    // rest points at the newline, so the line is refused.
    if (problem != std::errc() || size < 0 || size > facts.st_size - offset || *rest != ' ') return nullptr;
    bundle->names.emplace_back(rest + 1, line.data() + line.size());
    bundle->places.emplace_back(offset, size);
    offset += size;
  }
  return offset == facts.st_size ? bundle : nullptr;
}

// Names must hold no line break, which would end their line early, and Open finds the end of the
// list only within kLongestList.
std::string Bundle::Pack(const std::vector<std::pair<std::string, std::string>>& assets) {
  std::string list = std::string(kFirstLine) + "\n", all;
  for (const auto& [name, bytes] : assets) {
    list += std::to_string(bytes.size()) + " " + name + "\n";
    all += bytes;
  }
  return list + "\n" + all;
}

Bundle::~Bundle() { Unload(); }

void Bundle::Unload() {
  if (file >= 0) close(file);
  // Makes a second Unload harmless and tells Load that the file is closed.
  file = -1;
}

std::optional<std::string> Bundle::Load(std::string_view name) const {
  auto found = std::ranges::find(names, name);
  if (found == names.end() || file < 0) return std::nullopt;
  auto [offset, size] = places[static_cast<std::size_t>(found - names.begin())];
  return ReadAt(file, offset, size);
}

struct BundleFetch::State {
  std::string address;
  std::string path;
  std::string partPath;
  HttpTransfer transfer;
  bool isDone = false;
  std::string error;
  std::shared_ptr<Bundle> bundle;

  void Open() {
    bundle = Bundle::Open(path);
    std::error_code ignored;
    // DropOldFiles measures age by this time, so opening a bundle through a fetch starts the 30
    // days anew.
    if (bundle) fs::last_write_time(path, fs::file_time_type::clock::now(), ignored);
  }

  void Poll() {
    if (isDone || !transfer.isDone()) return;
    isDone = true;
    error = transfer.error();
    transfer.Release();
    if (!error.empty()) return;
    // The part file is checked before the rename, which replaces the target in one go, so a half
    // fetched file never gets the final name.
    if (Bundle::Open(partPath) && std::rename(partPath.c_str(), path.c_str()) == 0) Open();
    else std::remove(partPath.c_str());
    if (!bundle) error = "The answer is no bundle";
  }
};

BundleFetch::BundleFetch(std::unique_ptr<State> state) : state(std::move(state)) {}
BundleFetch::~BundleFetch() = default;
const std::string& BundleFetch::address() const { return state->address; }
double BundleFetch::progress() const { return state->isDone ? 1 : state->transfer.progress(); }

bool BundleFetch::isDone() {
  state->Poll();
  return state->isDone;
}

const std::string& BundleFetch::error() {
  state->Poll();
  return state->error;
}

std::shared_ptr<Bundle> BundleFetch::bundle() {
  state->Poll();
  return state->bundle;
}

bool BundleCache::Has(const std::string& address, int version) {
  DropOldFiles();
  return Bundle::Open(PathOf(address, version)) != nullptr;
}

std::unique_ptr<BundleFetch> BundleCache::Fetch(const std::string& address, int version) {
  auto state = std::make_unique<BundleFetch::State>();
  state->address = address;
  state->path = PathOf(address, version);
  if (Has(address, version)) state->Open();
  state->isDone = state->bundle != nullptr;
  if (!state->isDone) {
    static std::atomic<int> number = 0;
    std::error_code ignored;
    fs::create_directories(Folder(), ignored);
    HttpOptions options;
    options.totalSeconds = 0;
    options.largestBody = kLargestBundle;
    options.leavesServer = true;
    // Process id and counter keep two fetches of the same bundle from writing to one file.
    state->partPath = options.file = fmt::format("{}.{}-{}", state->path, getpid(), ++number);
    state->transfer = HttpTransfer::Get(address, options);
  }
  return std::unique_ptr<BundleFetch>(new BundleFetch(std::move(state)));
}

void BundleCache::Clear() { Files::Delete(Folder()); }
