#include "pve/wiring.h"

void WireAdventures() {}
