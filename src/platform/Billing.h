#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/Event.h"

/// The store's record of something bought and paid for.
struct StorePurchase {
  std::string receipt;  // JSON as the store signed it
  std::string signature;
  std::string productId, orderId, payload;
};

struct StoreProduct {
  std::string id, title, description;
  std::string price;  // as the store shows it
  std::string currency;
  std::int64_t micros = 0;  // the price in millionths of the currency
};

/// The phone's store: asks what there is and what the player owns, sells, and forgets what was handed out. Answers come
/// as events, on the main thread.
namespace Billing {

struct Events {
  Event<> supported;
  Event<std::string> notSupported;
  Event<const std::vector<StorePurchase>&, const std::vector<StoreProduct>&> inventory;
  Event<std::string> inventoryFailed;
  Event<const StorePurchase&> bought;
  Event<std::string, int> purchaseFailed;  // why, and the store's code
  Event<const StorePurchase&> consumed;
  Event<std::string> consumeFailed;
};
extern Events events;

inline constexpr int kCancelled = 1, kUnknownProduct = 4, kStoreFailed = 6, kAlreadyOwned = 7;

void Init(const std::string& publicKey);
void QueryInventory(const std::vector<std::string>& productIds);
void Purchase(const std::string& productId, const std::string& payload);
void Consume(const std::string& productId);

}  // namespace Billing

/// What stands in for the store on a desktop. It sells the products of the table "desktop_store" for nothing, and keeps
/// what is paid and not yet consumed in a file, as a store keeps it on its own servers.
namespace DesktopStore {

/// How a purchase ends: the setting "desktop_purchase", by these names in lower case. Unless told otherwise the store
/// asks the player, as a phone's does.
enum class Outcome { Asks, Paid, Cancelled, Failed, Silent, Owned };
void SetOutcome(Outcome outcome);

std::vector<StorePurchase> Unconsumed();

}  // namespace DesktopStore
