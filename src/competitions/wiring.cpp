#include "competitions/wiring.h"

#include "competitions/common/wiring.h"

void WireCompetitions() { WireSchedules(); }
