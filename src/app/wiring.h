#pragma once

/// Ties the rooms below to what the game is packaged with, and the state machine to header, footer and panels.
void WireApp();
