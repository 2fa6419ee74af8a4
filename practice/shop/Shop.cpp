#include "practice/shop/Orders.h"

namespace practice {
namespace {

const Area shop{{{"/api/shop", TellPrices}}};

}  // namespace
}  // namespace practice
