#pragma once

#include <string>
#include <string_view>
#include <vector>

/// Cuts a text at every `separator`; two in a row leave an empty part between them.
std::vector<std::string_view> Split(std::string_view text, char separator);

/// The lines of a packaged table, cut into their parts. Empty lines and carriage returns are left out.
std::vector<std::vector<std::string>> ReadTableLines(std::string_view text, char separator);
