#include "shop/wiring.h"

void WireShop() {}
