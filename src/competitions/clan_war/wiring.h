#pragma once

/// The clan war's screens, and the way back into a running war.
void WireClanWar();
