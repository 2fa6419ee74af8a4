#pragma once

/// Purchases for real money, energy, the safe, the starter pack, and the staff's screens of the shop.
void WireStore();
