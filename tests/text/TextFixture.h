#pragma once

#include <fstream>
#include <sstream>

#include "text/Loc.h"

/// Loads the game's own tables, the Russian one first.
inline void LoadTables() {
  for (auto [language, file] : {std::pair("Russian", "ru"), {"English", "en"}}) {
    std::ostringstream content;
    content << std::ifstream(std::string("assets/texts/") + file + ".txt").rdbuf();
    Loc::AddTable(language, content.str());
  }
}
