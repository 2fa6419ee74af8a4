#include "cards/upgrades/wiring.h"

void WireUpgrades() {}
