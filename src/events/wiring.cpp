#include "events/wiring.h"

#include "events/goblins/wiring.h"

void WireEvents() { WireGoblins(); }
