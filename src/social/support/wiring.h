#pragma once

/// Announces the support's screens.
void WireSupport();
