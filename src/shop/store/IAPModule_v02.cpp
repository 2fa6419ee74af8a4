/*
 * Connects the store's events to the shop, the purchase monitor and the server request, and keeps
 * the state they share in static fields. A sale goes from PurchaseProduct through OnBought and
 * ProcessGooglePurchase to GoldBuyRequest; a purchase still in the store's inventory joins that
 * path in OnInventory, with `restore` set. The caller's action runs at the far end, on the
 * consumed event. PurchaseProduct and RequestProductData call Awake first, because the answers
 * arrive through the subscriptions made there.
 */
#include "shop/store/IAPModule_v02.h"

#include "app/services/InstallAttribution.h"
#include "data/Conf.h"
#include "data/Player.h"
#include "engine/system/SettingsStore.h"
#include "net/Queue.h"
#include "shell/Log.h"
#include "shop/screen/UIShop_v02.h"
#include "shop/store/GoldBuyRequest.h"
#include "shop/store/PurchaseDataCollector.h"
#include "shop/store/PurchaseMonitor.h"

std::string IAPProduct::ToString() const {
  return Format("[IAPProduct[: productId: {0}, title: {1}, price: {2}, description: {3}, priceCurrencyCode: {4}]",
                productId, title, price, description, currencyCode);
}

// The flag keeps a second call from subscribing everything twice, which would count and hand in
// each purchase double. Init follows the subscriptions, so that an event raised during it finds
// its listeners.
void IAPModule_v02::Awake() {
  if (is_awaken) return;
  public_key = Conf::LoadAppDataToDictionary()["store_public_key"];
  Billing::Events& events = Billing::events;
  events.supported.SubscribeForever([] { is_billing_supported = true; });
  events.notSupported.SubscribeForever([](const std::string& error) {
    Log::Write("Billing is not supported: " + error);
    isUnsupported = true;
  });
  events.inventory.SubscribeForever(OnInventory);
  events.inventoryFailed.SubscribeForever(PurchaseMonitor::queryInventoryFailedEvent);
  events.bought.SubscribeForever(OnBought);
  events.purchaseFailed.SubscribeForever([](const std::string& error, int code) {
    PurchaseMonitor::PurchaseFailedEvent(error, code);
    UIShop_v02::ConnectingToGP(false);
    OnPurchaseCanceledAction();
  });
  events.consumed.SubscribeForever([](const StorePurchase& purchase) {
    // Noted first, so that IsConsumed already holds when the caller's action runs.
    consumedReceipts.insert(purchase.receipt);
    PurchaseMonitor::PurchaseConsumeSucceededEvent(purchase);
    InvokeUserOnSuccessAction();
  });
  events.consumeFailed.SubscribeForever(PurchaseMonitor::PurchaseConsumeFailedEvent);
  Billing::Init(public_key);
  is_awaken = true;
}

void IAPModule_v02::PurchaseProduct(const std::string& sku, const std::string& payload,
                                    std::function<void()> onSuccess) {
  Awake();
  // Refuses only once the store has said no; while it hasn't answered yet, the purchase still goes
  // to Billing.
  if (isUnsupported && !is_billing_supported) return OnPurchaseCanceledAction();
  _userActionOnPurchaseSuccessful = std::move(onSuccess);
  Log::WriteToScreen("PurchaseProduct id={0}", sku);
  PurchaseMonitor::PurchaseStart(sku);
  UIShop_v02::ConnectingToGP(true);
  Billing::Purchase(sku, payload);
  SettingsStore::SetString("payload_" + sku, payload);
}

std::string IAPModule_v02::PayloadOf(int saleType) { return JSONObject().Add("type", saleType).ToString(); }

void IAPModule_v02::RequestProductData(std::vector<std::string> product_ids, ProductsHandler completionHandler) {
  Awake();
  _productListReceivedAction = std::move(completionHandler);
  // Kept so that PurchaseMonitor can repeat the same question when the store calls a product
  // already owned.
  product_sku_buffer = std::move(product_ids);
  Billing::QueryInventory(*product_sku_buffer);
}

void IAPModule_v02::ProcessGooglePurchase(const StorePurchase& purchase, bool restore) {
  // Restarts the monitor's wait for this product, so its next retry is timed from this handing in.
  PurchaseMonitor::PurchaseProcessStart(purchase);
  RequestOf<GoldBuyRequest>()->SendBuy(purchase.receipt, purchase.signature, purchase.productId, purchase.orderId,
                                       purchase.payload, restore);
  if (const auto* product = PurchaseDataCollector::GetData(purchase.productId))
    AttributionEvents::InitiatedCheckout(purchase.productId, product->price, product->currency_code);
}

// One counter for each player on the device: id 42 gives "42_purchase".
std::string IAPModule_v02::PendingKey() { return std::to_string(Player::id) + "_purchase"; }

void IAPModule_v02::CountPending(int change) {
  SettingsStore::SetInt(PendingKey(), SettingsStore::GetInt(PendingKey()) + change);
  SettingsStore::Save();
}

void IAPModule_v02::OnInventory(const std::vector<StorePurchase>& purchases,
                                const std::vector<StoreProduct>& products) {
  androidPurchasedItems = purchases;
  // Copied before the call, because a handler that asks for products again replaces the field
  // while it runs.
  if (ProductsHandler handler = _productListReceivedAction; handler && !products.empty()) {
    std::vector<IAPProduct> list;
    for (const StoreProduct& one : products)
      list.push_back({one.id, one.title, one.price, one.description, one.currency, one.micros});
    handler(list);
  }
  if (purchases.empty()) SettingsStore::Delete(PendingKey());
  for (const StorePurchase& purchase : purchases) {
    // Opens the monitor's record first, since ProcessGooglePurchase only moves on a record that
    // exists.
    PurchaseMonitor::PurchaseRestore(purchase);
    ProcessGooglePurchase(purchase, true);
  }
  PurchaseMonitor::queryInventorySucceededEvent(purchases);
}

void IAPModule_v02::OnBought(const StorePurchase& purchase) {
  PurchaseMonitor::PurchaseCompleteEvent(purchase);
  UIShop_v02::ConnectingToGP(false);
  // Saved before the receipt goes out, so that the count outlasts a run that ends without the
  // server's answer.
  CountPending(+1);
  ProcessGooglePurchase(purchase, false);
}

void IAPModule_v02::InvokeUserOnSuccessAction() {
  try {
    // Works on a copy, since the action may start another purchase and so replace the field.
    if (auto action = _userActionOnPurchaseSuccessful) action();
  } catch (const std::exception& failure) {
    Log::WriteToScreen("IAP Success user action exception {0}", failure.what());
  }
}
