#pragma once

#include "text/Loc.h"

/// Loads the game's own tables, the Russian one first.
inline void LoadTables() { Loc::AddTables("assets/texts"); }
