#include "clan/wiring.h"

#include "clan/UIDialogLeaveClan.h"

void WireClans() { Overlays::Announce<UIDialogLeaveClan>(); }
