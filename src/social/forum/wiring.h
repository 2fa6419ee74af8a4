#pragma once

/// Announces the forum's screens, and lets links lead there.
void WireForum();
