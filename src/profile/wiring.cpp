#include "profile/wiring.h"

void WireProfile() {}
