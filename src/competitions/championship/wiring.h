#pragma once

/// The championship's screens, and the ways into it from the banner and after a restart.
void WireChampionship();
