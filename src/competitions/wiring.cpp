#include "competitions/wiring.h"

void WireCompetitions() {}
