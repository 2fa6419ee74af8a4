#include "platform/Billing.h"

#include <algorithm>

#include "base/Json.h"
#include "base/Random.h"
#include "platform/StandIn.h"

namespace {

constexpr const char* kService = "billing";
constexpr std::int64_t kMicros = 1'000'000;

std::vector<StorePurchase> owned;

/// Prices follow the order in which the game asks: 0.99, 1.99 ...
StoreProduct ProductOf(const std::string& id, std::size_t place) {
  StoreProduct product{.id = id, .title = id, .description = id, .currency = "USD"};
  product.price = "$" + std::to_string(place) + ".99";
  product.micros = static_cast<std::int64_t>(place) * kMicros + 990'000;
  return product;
}

auto Find(const std::string& productId) { return std::ranges::find(owned, productId, &StorePurchase::productId); }

}  // namespace

Billing::Events Billing::events;

void Billing::Init(const std::string&) {
  StandIn::Record("billing init");
  StandIn::Answer(kService, StandIn::Outcome::Success, [](bool success) {
    if (success) events.supported.Raise();
    else events.notSupported.Raise("billing is unavailable");
  });
}

void Billing::QueryInventory(const std::vector<std::string>& productIds) {
  StandIn::Record("billing inventory of " + std::to_string(productIds.size()));
  StandIn::Answer(kService, StandIn::Outcome::Success, [productIds](bool success) {
    if (!success) return events.inventoryFailed.Raise("the store doesn't answer");
    std::vector<StoreProduct> products;
    for (const std::string& id : productIds) products.push_back(ProductOf(id, products.size()));
    events.inventory.Raise(std::vector(owned), products);
  });
}

void Billing::Purchase(const std::string& productId, const std::string& payload) {
  StandIn::Record("billing purchase " + productId);
  StandIn::Answer(kService, StandIn::Outcome::Success, [productId, payload](bool success) {
    if (!success) return events.purchaseFailed.Raise("the player cancelled", kCancelled);
    if (Find(productId) != owned.end()) return events.purchaseFailed.Raise("already owned", kAlreadyOwned);
    StorePurchase purchase{.productId = productId, .orderId = "ORDER-" + Random::Guid(), .payload = payload};
    purchase.receipt = JSONObject()
                           .Add("orderId", purchase.orderId)
                           .Add("productId", productId)
                           .Add("developerPayload", payload)
                           .ToString();
    purchase.signature = "desktop";
    owned.push_back(purchase);
    events.bought.Raise(purchase);
  });
}

void Billing::Consume(const std::string& productId) {
  StandIn::Record("billing consume " + productId);
  StandIn::Answer(kService, StandIn::Outcome::Success, [productId](bool success) {
    auto found = Find(productId);
    if (!success || found == owned.end()) return events.consumeFailed.Raise("not owned: " + productId);
    StorePurchase purchase = *found;
    owned.erase(found);
    events.consumed.Raise(purchase);
  });
}
