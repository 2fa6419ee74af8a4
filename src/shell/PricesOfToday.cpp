/*
 * Turns the times left of the raid, upgrade and energy offers into one shared moment on the
 * engine's clock, which the checks in the header compare with.
 */
#include "shell/PricesOfToday.h"

#include <algorithm>
#include <optional>

#include "data/Sales.h"

void PricesOfToday::SetOffers(const JSONArray& offers) {
  constexpr int kEnergy = 7, kRaids = 27, kUpgrades = 28;
  constexpr double kSurelyOver = 1;  // seconds after its time, the server has new prices
  std::optional<std::int64_t> left;
  for (const SaleToken& offer : ReadList<SaleToken>(offers))
    if (offer.typeId == kEnergy || offer.typeId == kRaids || offer.typeId == kUpgrades)
      left = std::min(left.value_or(offer.end), offer.end);
  offersToldAt = Clock::Real();
  // The earliest end counts: 50 and 20 seconds left at clock 100 give 121. With no such offer the
  // old end stays.
  if (left) end = Clock::Real() + static_cast<double>(*left) + kSurelyOver;
}
