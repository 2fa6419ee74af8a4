#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

/// An open bundle of assets. A bundle file is a list in plain text, an empty line, then the assets' bytes one after
/// another, in the order of the list:
///
///     dornvale bundle 1
///     5 greeting.txt
///     2048 cards/12/top.png
///
///     hello...
///
/// Each line holds the size in bytes and the name, which may contain blanks. Names only tell assets apart: nothing is
/// ever written or looked up under them on the device.
class Bundle {
public:
  /// None when the file is missing or isn't a whole bundle.
  static std::shared_ptr<Bundle> Open(const std::string& path);
  /// The bytes of a bundle file.
  static std::string Pack(const std::vector<std::pair<std::string, std::string>>& assets);

  ~Bundle();
  /// In the order of the file.
  const std::vector<std::string>& Names() const { return names; }
  /// One asset's bytes, read from the disk; none for an unknown name and after `Unload`.
  std::optional<std::string> Load(std::string_view name) const;
  void Unload();

private:
  Bundle() = default;

  int file = -1;
  std::vector<std::string> names;
  std::vector<std::pair<long long, long long>> places;  // offset and size, beside the names
};

/// A bundle on its way, from the cache or the server. Polled; letting go of it ends it.
class BundleFetch {
public:
  ~BundleFetch();
  const std::string& address() const;
  bool isDone();
  /// Empty when all went well.
  const std::string& error();
  double progress() const;
  /// None until it is there.
  std::shared_ptr<Bundle> bundle();

private:
  friend class BundleCache;
  struct State;
  explicit BundleFetch(std::unique_ptr<State> state);
  std::unique_ptr<State> state;
};

/// Bundles that were fetched once stay on the disk under their address and version, until 30 days pass without use.
class BundleCache {
public:
  static bool Has(const std::string& address, int version);
  static std::unique_ptr<BundleFetch> Fetch(const std::string& address, int version);
  static void Clear();
};
