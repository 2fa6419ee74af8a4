#include "social/wiring.h"

void WireSocial() {}
