#include "cards/collection/wiring.h"

#include "cards/collection/UICopySquad.h"

void WireCollection() { Overlays::Announce<UICopySquad>(); }
