#include "reward/wiring.h"

void WireReward() {}
