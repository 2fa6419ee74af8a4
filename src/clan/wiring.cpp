#include "clan/wiring.h"

void WireClans() {}
