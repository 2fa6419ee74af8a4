#include "events/wiring.h"

void WireEvents() {}
