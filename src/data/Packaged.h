#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Hook.h"

/// What data needs of the files that the game is packaged with. Tests and the practice server may fill it on their own.
struct Packaged {
  static Hook<std::optional<std::string>(std::string_view path)> text;
  static Hook<bool(std::string_view path)> exists;
  static Hook<std::vector<std::string>(std::string_view folder)> under;  // all paths below a folder, in order
};
