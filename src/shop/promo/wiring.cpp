#include "shop/promo/wiring.h"

void WirePromotions() {}
