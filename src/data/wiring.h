#pragma once

/// Tells the rooms below what they ask about cards.
void WireData();

/// Reads the packaged tables: servers, leagues, attack kinds and art. `Packaged` must be filled by then.
void LoadPackagedData();
