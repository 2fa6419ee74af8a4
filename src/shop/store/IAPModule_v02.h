#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "base/Event.h"
#include "platform/Billing.h"

/// A product as the store describes it.
struct IAPProduct {
  std::string productId, title;
  std::string price;  // as the store shows it
  std::string description, currencyCode;
  std::int64_t price_amount_micros = 0;

  std::string ToString() const;
};

/// The one door to the phone's store: every purchase for real money begins here. What the store has sold stays in its
/// inventory until the server has credited it, and is handed in again whenever anybody asks for that inventory.
class IAPModule_v02 {
public:
  using ProductsHandler = std::function<void(const std::vector<IAPProduct>&)>;

  /// Connects to the store, once; the other operations do so by themselves.
  static void Awake();

  /// `onSuccess` runs when the store has consumed a purchase; only that of the newest call is kept.
  static void PurchaseProduct(const std::string& sku, const std::string& payload, std::function<void()> onSuccess = {});
  /// The payload by which the server knows what kind of offer is bought.
  static std::string PayloadOf(int saleType);
  /// Asks for prices and for the inventory. Only the newest handler is kept.
  static void RequestProductData(std::vector<std::string> product_ids, ProductsHandler completionHandler = {});
  /// Hands a purchase to the server; `restore`: without the player looking on.
  static void ProcessGooglePurchase(const StorePurchase& purchase, bool restore);
  /// The store has forgotten this purchase, and may have sold the product anew since.
  static bool IsConsumed(const std::string& receipt) { return consumedReceipts.contains(receipt); }

  /// The setting that counts the player's purchases which the server has yet to confirm.
  static std::string PendingKey();
  static void CountPending(int change);
  static void OnPurchaseCanceledAction() { OnPurchaseCanceled.Raise(); }

  static inline Event<> OnPurchaseCanceled;  // or failed, or never answered

  static inline std::vector<StorePurchase> androidPurchasedItems;
  static inline std::optional<std::vector<std::string>> product_sku_buffer;  // what was asked for last
  static inline std::string public_key;
  static inline bool is_awaken = false, is_billing_supported = false;

private:
  static void OnInventory(const std::vector<StorePurchase>& purchases, const std::vector<StoreProduct>& products);
  static void OnBought(const StorePurchase& purchase);
  static void InvokeUserOnSuccessAction();

  static inline ProductsHandler _productListReceivedAction;
  static inline std::function<void()> _userActionOnPurchaseSuccessful;
  static inline std::set<std::string> consumedReceipts;
  static inline bool isUnsupported = false;  // the store has said so
};
