#include "tutorial/wiring.h"

void WireTutorials() {}
