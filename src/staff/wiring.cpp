#include "staff/wiring.h"

#include "staff/ModerAddDialog.h"

void WireStaff() { Overlays::Announce<ModerAddDialog>(); }
