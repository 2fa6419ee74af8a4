#include "cards/collection/wiring.h"

void WireCollection() {}
