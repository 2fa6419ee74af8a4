#pragma once

#include "shell/GameState.h"

/// Brings panels, header, footer, music and format into the shape of a state, as its row of the table says.
/// False: the change ends here and the old state stays.
bool ConfigureScreen(GameState state);
