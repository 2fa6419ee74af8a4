#pragma once

/// Announces this room's screens and services, and fills the hooks that lower rooms keep for it.
void WireUpgrades();
