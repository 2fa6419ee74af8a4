#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>

/// What the game is packaged with, by path below the assets folder. The file's extension may be left out, and so may
/// the first folder of "config", "tables", "sounds" and "art": "app_config" finds "config/app_config.txt". What isn't
/// there is none, never an error, and no path leads out of the assets folder.
namespace Resources {

bool Exists(std::string_view path);
std::optional<std::string> Bytes(std::string_view path);
/// The same for texts: without byte order mark, lines end with a line feed alone.
std::optional<std::string> Text(std::string_view path);
/// All paths below a folder, in order, with extensions and ready for `Bytes`. Good until `Refresh`.
std::span<const std::string> Under(std::string_view folder);
/// The file itself, for libraries that open files on their own; empty when there is none.
std::string File(std::string_view path);

/// Looks again at what is there.
void Refresh();

}  // namespace Resources
