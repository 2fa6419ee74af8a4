/*
 * Plays the phone's store on a desktop. Requests go through StandIn::Answer, which settles whether
 * the store responds at all, and come back as Billing events. A purchase then runs through Sell,
 * which applies the chosen outcome, may ask the player with a sheet, and writes the receipt to a
 * file before the game is told. The purchase stays in that file, and in each inventory, until
 * Consume removes it, and the same product can't be bought again before then.
 */
#include "platform/Billing.h"

#include <algorithm>
#include <array>
#include <optional>

#include "base/Format.h"
#include "base/Hash.h"
#include "base/Json.h"
#include "base/Lines.h"
#include "base/Random.h"
#include "data/Packaged.h"
#include "engine/system/Files.h"
#include "engine/system/SettingsStore.h"
#include "platform/DesktopStoreSheet.h"
#include "platform/StandIn.h"
#include "text/TimeTools.h"
#include "text/VUI_Localization.h"

namespace {

constexpr const char* kService = "billing";
constexpr const char* kPurchaseSetting = "desktop_purchase";
// The order must match DesktopStore::Outcome, because names and values are turned into each other
// by position: "cancelled" is at index 2, as Cancelled is.
constexpr std::array<std::string_view, 6> kPurchaseOutcomes = {"asks",   "paid",   "cancelled",
                                                               "failed", "silent", "owned"};

std::string PurchasesFile() { return Files::DataFolder() + "/desktop-store.json"; }

void KeepPurchases(const std::vector<StorePurchase>& purchases) {
  JSONArray receipts;
  // Only the receipts are stored; PurchaseOf works out the signature and the ids from them again
  // when the file is read.
  for (const StorePurchase& purchase : purchases) receipts.Add(purchase.receipt);
  Files::Write(PurchasesFile(), receipts.ToString());
}

/// In place of the store's signature stands a checksum, which the practice server knows.
StorePurchase PurchaseOf(const std::string& receipt) {
  JSONObject bill = JSONObject::Parse(receipt);
  return {receipt, "desktop-" + std::to_string(StableHash(receipt)), bill.GetString("productId"),
          bill.GetString("orderId"), bill.GetString("developerPayload")};
}

std::optional<StoreProduct> ProductOf(const std::string& id) {
  // A row is id, currency, cents, Russian title, other title; shorter rows are skipped and the
  // first with the id wins.
  std::size_t title = VUI_Localization::GetCurrentCulture() == "ru-RU" ? 3 : 4;
  for (const auto& line : ReadTableLines(Packaged::text("desktop_store").value_or(""), ':')) {
    if (line.size() < 5 || line[0] != id) continue;
    std::int64_t cents = std::stoll(line[2]);
    // A price of 499 cents is divided by 100.0, which keeps the fraction, to 4.99, and becomes
    // 4,990,000 micros. The id also serves as the description.
    return StoreProduct{id, line[title], id, Format("{0} {1}", line[1], cents / 100.0), line[1], cents * 10'000};
  }
  return std::nullopt;
}

DesktopStore::Outcome PurchaseOutcome() {
  auto found = std::ranges::find(kPurchaseOutcomes, SettingsStore::GetString(kPurchaseSetting));
  // A setting that is missing or unknown falls back to index 0, Asks.
  return DesktopStore::Outcome(found == kPurchaseOutcomes.end() ? 0 : found - kPurchaseOutcomes.begin());
}

void Sell(const std::string& productId, const std::string& payload, DesktopStore::Outcome outcome) {
  using enum DesktopStore::Outcome;
  auto& failed = Billing::events.purchaseFailed;
  std::vector<StorePurchase> owned = DesktopStore::Unconsumed();
  std::optional<StoreProduct> product = ProductOf(productId);
  // Silent raises no event at all, so the game goes on waiting as with a store that never answers.
  if (outcome == Silent) return;
  if (outcome == Cancelled) return failed.Raise("the player cancelled", Billing::kCancelled);
  if (outcome == Failed) return failed.Raise("the payment failed", Billing::kStoreFailed);
  if (!product) return failed.Raise("no such product", Billing::kUnknownProduct);
  // A product with an unconsumed purchase is refused whatever the setting says, even when it is
  // Paid.
  if (outcome == Owned || std::ranges::count(owned, productId, &StorePurchase::productId))
    return failed.Raise("already owned", Billing::kAlreadyOwned);
  // The player is asked only about a product that exists and isn't owned. The answer calls Sell
  // again with Paid or Cancelled, so the file is read and ownership tested afresh after the wait.
  // The lambda copies both texts, since this call has ended by then.
  if (outcome == Asks)
    return DesktopStoreSheet::Ask(*product, [=](bool buys) { Sell(productId, payload, buys ? Paid : Cancelled); });

  JSONObject bill;
  bill.Add("orderId", "ORDER-" + Random::Guid()).Add("productId", productId).Add("developerPayload", payload);
  bill.Add("purchaseTime", TimeTools::ServerTime * 1000);
  owned.push_back(PurchaseOf(bill.ToString()));
  // If the game ends before the event below is raised, the purchase still turns up in the next
  // inventory.
  KeepPurchases(owned);
  // The money is gone a moment before the game hears of it.
  StandIn::Answer(kService, StandIn::Outcome::Success,
                  [purchase = owned.back()](bool) { Billing::events.bought.Raise(purchase); });
}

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
    for (const std::string& id : productIds)
      if (auto product = ProductOf(id)) products.push_back(*product);
    // Ids that the table doesn't have are left out without an error. The purchases are all that
    // are unconsumed, not just those asked for.
    events.inventory.Raise(DesktopStore::Unconsumed(), products);
  });
}

void Billing::Purchase(const std::string& productId, const std::string& payload) {
  StandIn::Record("billing purchase " + productId);
  StandIn::Answer(kService, StandIn::Outcome::Success, [productId, payload](bool success) {
    // The outcome setting is read when the store answers, so a change made after the call to
    // Purchase still counts.
    if (success) Sell(productId, payload, PurchaseOutcome());
    else events.purchaseFailed.Raise("the store doesn't answer", kStoreFailed);
  });
}

void Billing::Consume(const std::string& productId) {
  StandIn::Record("billing consume " + productId);
  StandIn::Answer(kService, StandIn::Outcome::Success, [productId](bool success) {
    std::vector<StorePurchase> owned = DesktopStore::Unconsumed();
    auto found = std::ranges::find(owned, productId, &StorePurchase::productId);
    if (!success || found == owned.end()) return events.consumeFailed.Raise("not owned: " + productId);
    // Copied first, because erasing makes found invalid. The file is rewritten before the event,
    // so a listener that buys the product again at once isn't told that it is already owned.
    StorePurchase purchase = *found;
    owned.erase(found);
    KeepPurchases(owned);
    events.consumed.Raise(purchase);
  });
}

void DesktopStore::SetOutcome(Outcome outcome) {
  SettingsStore::SetString(kPurchaseSetting, kPurchaseOutcomes[static_cast<int>(outcome)]);
}

std::vector<StorePurchase> DesktopStore::Unconsumed() {
  std::vector<StorePurchase> purchases;
  if (!Files::Exists(PurchasesFile())) return purchases;
  for (const JSONValue& receipt : JSONArray::Parse(Files::Read(PurchasesFile()).value_or("")))
    purchases.push_back(PurchaseOf(receipt.AsString()));
  return purchases;
}
