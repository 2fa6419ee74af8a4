#include "fight/lobby/wiring.h"

void WireLobby() {}
