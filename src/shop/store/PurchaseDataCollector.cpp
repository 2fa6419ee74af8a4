/*
 * Joins the server's product list with the store's prices and serves the result to the shop and to
 * purchase reports. OnFrame asks the server, ProcessRequest fills `data` and passes the ids to the
 * store, and DrawPurchaseList receives the prices through the inventory event. Once a price has
 * changed and the player's currency is known, the prices are cached and announced, and the asking
 * stops until ResetCollector. The static lookups go through `instance` and fall back on the cached
 * prices, which count only in the player's currency.
 */
#include "shop/store/PurchaseDataCollector.h"

#include <algorithm>

#include "base/Format.h"
#include "base/Hash.h"
#include "base/SafeMath.h"
#include "data/Conf.h"
#include "data/Player.h"
#include "engine/scene/Clock.h"
#include "engine/system/SettingsStore.h"
#include "net/JSONWWW.h"
#include "net/NetHelper.h"
#include "net/Queue.h"
#include "net/QueueWWW.h"
#include "net/Raised.h"
#include "platform/Attribution.h"
#include "platform/Device.h"
#include "shell/AnalyticManager.h"
#include "shell/EventList.h"
#include "shell/Log.h"
#include "shell/StateMachine.h"
#include "shop/store/IAPModule_v02.h"
#include "text/Loc.h"

namespace {

using ProductData = PurchaseDataCollector::ProductData;

constexpr const char* kPriceCache = "PRICE_DATA";
constexpr double kAfterCurrency = 5;  // seconds for the server to take note of it
// Stands in for an unknown price in builds that aren't releases.
constexpr float kTestPrice = 666;

// Divides as double and narrows only the quotient, so that a large count isn't rounded beforehand:
// 1990000 gives 1.99.
float ConvertPriceToNumber(std::int64_t millionths) {
  return static_cast<float>(static_cast<double>(millionths) / 1e6);
}

}  // namespace

std::string ProductData::price_string() const {
  // The exact comparison with 0 works because a free product's price is assigned, not calculated.
  // An unknown price of -1 isn't caught here; GetData holds such products back.
  return price == 0 ? Loc::Get("Бесплатно") : GetPriceString(currency_code, price);
}

std::string PurchaseDataCollector::GetPriceString(const std::string& cur_code, float value) {
  return Format("{0} {1}", cur_code, value);
}

void PurchaseDataCollector::OnCreated() {
  instance = this;
  // The shop asks for prices too, and of two questions the store may answer only the later.
  Hear(Billing::events.inventory, [this](const auto&, const auto& list) { DrawPurchaseList(list); });
}

void PurchaseDataCollector::OnFrame() {
  IAPModule_v02::Awake();
  // Checked after Awake, so the store gets connected even when no prices are needed.
  if (isDataSet) return;
  update_timer -= Clock::Delta();
  if (update_timer >= 0) return;
  // Adds the interval instead of setting it, so the overshoot isn't lost: -0.02 becomes 59.98. The
  // timer starts at 0, which puts the first question at the start of the run.
  update_timer += update_interval;
  CollectData();
}

void PurchaseDataCollector::CollectData() {
  // While a coroutine still waits for the token, another would only queue up beside it, one more
  // each minute.
  if (!awaitsToken) Send();
}

void PurchaseDataCollector::Send() { ProcessRequest(Conf::Address("/api/shop?market=google")); }

Routine PurchaseDataCollector::ProcessRequest(std::string url) {
  {
    // The block ends the guard together with the wait, so the flag doesn't cover the request
    // itself.
    Raised waiting{awaitsToken};
    while (Player::token.empty()) co_await NextFrame();
  }
  // Remembered to recognise an answer that comes after the player has changed; it is dropped
  // below, or the old player's products would land in the new one's list.
  std::string token = Player::token;
  BackgroundAnswer answer = co_await AskInBackground("purchase_data_collector", url);
  if (JSONObject error = answer.json.GetObject("error"))
    Log::Write(Format("{0}: {1}", error.GetString("description"), error.GetString("message")));
  if (answer.json.ContainsKey("error") || token != Player::token) co_return;
  // Comes before the check for prices, so that an answer without them still passes on its player
  // data.
  JSONWWW::TakePlayer(answer.json, answer.asked);
  if (!answer.json.ContainsKey("goldPrices")) co_return;

  std::vector<std::string> ids;
  for (const JSONValue& value : answer.json.GetArray("goldPrices")) {
    JSONObject told(value);
    ProductData product{told.GetString("id"), -1, told.GetInt("gold"), told.GetInt("bonus"), told.GetString("tag"),
                        told.GetInt("sort")};
    // A product already known keeps its entry, so a repeated answer doesn't set a price from the
    // store back to -1.
    ProductData& known = data.try_emplace(product.id, product).first->second;
    // Free products need no price from the store, so their ids aren't sent to it.
    if (product.tag == "free") known.price = 0;
    else ids.push_back(product.id);
  }
  // Passes no handler: the prices come back through the inventory event that OnCreated listens to.
  IAPModule_v02::RequestProductData(std::move(ids));
}

void PurchaseDataCollector::DrawPurchaseList(const std::vector<StoreProduct>& list) {
  // An empty list has no first product to take the currency from, and without the server's
  // products there is nothing to price.
  if (list.empty() || data.empty()) return;
  ProductData::currency_code = list.front().currency;
  bool isNews = false;
  for (const StoreProduct& product : list)
    if (auto known = data.find(product.id); known != data.end()) {
      float price = ConvertPriceToNumber(product.micros);
      // Exchange stores the new price and returns the old one: -1 to 1.99 is news, 1.99 to 1.99
      // isn't.
      isNews |= std::exchange(known->second.price, price) != price;
    }

  if (Player::currency.empty()) {
    // The prices must go too. Were they kept, the next answer from the store would bring no
    // change, and the cache, the event and isDataSet would all be left out. After the clearing,
    // the next round starts from -1 again.
    data.clear();
    update_timer = kAfterCurrency;
    RequestOf<ShopSetCurrencyRequest>()->Send(ProductData::currency_code);
  } else if (isNews) {
    PurchaseDataCache::Put(data);
    isDataSet = true;
    PricesCame.Raise();
  }
}

PurchaseDataCollector::Products* PurchaseDataCollector::Cached() {
  if (!data_cache) data_cache = PurchaseDataCache::Get();
  // The comparison must follow the loading, because Get sets currency_code to that of the cache.
  return data_cache && ProductData::currency_code == Player::currency ? &*data_cache : nullptr;
}

const ProductData* PurchaseDataCollector::GetData(const std::string& id) {
  if (!instance) return nullptr;
  // A fresh price of 0 counts as known, since it means free; from the cache only a price above 0
  // is accepted.
  if (auto fresh = instance->data.find(id); fresh != instance->data.end() && fresh->second.price >= 0)
    return &fresh->second;
  Products* cache = instance->Cached();
  return cache && cache->contains(id) && cache->at(id).price > 0 ? &cache->at(id) : nullptr;
}

const ProductData* PurchaseDataCollector::GetDataViaTag(const std::string& tag, int number) {
  if (!instance) return nullptr;
  // The cache supplies the list only while the server's products are missing; GetData can still
  // take a single price from it.
  Products* source = instance->data.empty() ? instance->Cached() : &instance->data;
  if (!source) return nullptr;

  std::vector<const ProductData*> tagged;
  for (auto& [id, product] : *source) {
    if (product.tag != tag) continue;
    const ProductData* priced = GetData(id);
    if (!priced && Conf::isReleaseVersion()) continue;
    product.price = priced ? priced->price : kTestPrice;
    if (!priced && ProductData::currency_code.empty()) ProductData::currency_code = "RUB";
    tagged.push_back(&product);
  }
  if (tagged.empty()) return nullptr;
  std::ranges::sort(tagged, {}, &ProductData::sort);
  // Places out of range go to the nearest end: of three products, 0 gives the first and 7 the
  // third. The check for an empty list above is needed, as clamp requires its lower bound not to
  // exceed the upper.
  const ProductData* chosen = tagged[std::clamp(number, 1, static_cast<int>(tagged.size())) - 1];
  return chosen->price != 0 ? chosen : nullptr;
}

void PurchaseDataCollector::TrackData(const std::string& id, const std::string& transaction_id,
                                      const std::string& receipt, const std::string& signature, bool isUserFirstBuy) {
  const std::string currency = ProductData::currency_code;
  // Reports only products in the fresh list; a cached entry isn't enough.
  if (!instance || !instance->data.contains(id) || currency.empty()) return;
  // Copied before the event is raised, so that a listener that clears the list can't take the
  // product away from the reports below.
  const ProductData product = instance->data.at(id);
  EventList::PurchaseComplete.Raise(id);

  Attribution::ValidateReceipt(IAPModule_v02::public_key, receipt, signature, Format("{0}", product.price), currency,
                               {{"af_receipt_id", transaction_id}});
  Attribution::ReportEvent("af_purchase_optimize",
                           {{"af_currency", currency}, {"af_quantity", "1"}, {"af_receipt_id", transaction_id}});
  if (isUserFirstBuy) Attribution::ReportEvent("af_purchase_unic", {{"af_receipt_id", transaction_id}});

  auto reportPack = [&](const std::string& event) { Attribution::ReportEvent(event, {{"item_id", id}}); };
  if (product.tag == ProductTag::gold) {
    reportPack("af_payment" + std::to_string(product.gold));
    // With 100 gold and a bonus of 20 this books 120, while the event above is named after the 100
    // alone. The hash ties the entry to its receipt.
    AnalyticManager::ResourceGet(ItemType::Donate, "Gold Packs " + id, Currency::gold,
                                 SafeAdd(product.gold, product.bonus), 1,
                                 "BuyGold" + std::to_string(StableHash(receipt)));
  }
  if (product.gold >= 1 && product.gold <= 500) reportPack("af_payment_low");
  if (product.gold >= 500 && product.gold <= 10000) reportPack("af_payment_middle");
  if (product.gold >= 1000) reportPack("af_payment_high");
  AnalyticManager::Purchase(currency, product.price, product.tag, id, "shop", receipt, signature, transaction_id);
}

// A timer of 0 brings a new question at once. The cache in the settings stays, but Cached
// withholds it until the new player's currency is known and matches.
void PurchaseDataCollector::ResetCollector() {
  if (!instance) return;
  instance->update_timer = 0;
  instance->isDataSet = false;
  instance->data.clear();
  instance->data_cache.reset();
  ProductData::currency_code.clear();
  Player::currency.clear();
}

void PurchaseDataCache::Put(const PurchaseDataCollector::Products& data) {
  // An empty list would overwrite the prices of an earlier run.
  if (data.empty()) return;
  JSONObject cache;
  for (const auto& [id, product] : data) {
    JSONObject entry;
    entry.Add("p", product.price).Add("g", product.gold).Add("b", product.bonus);
    cache.Add(id, entry.Add("s", product.sort).Add("t", product.tag));
  }
  // The currency lies beside the products under "c", which is why Get skips that key among the
  // ids.
  SettingsStore::SetString(kPriceCache, cache.Add("c", ProductData::currency_code).ToString());
  SettingsStore::Save();
}

std::optional<PurchaseDataCollector::Products> PurchaseDataCache::Get() try {
  JSONObject cache = JSONObject::Parse(SettingsStore::GetString(kPriceCache));
  if (!cache.ContainsKey("c")) return std::nullopt;
  ProductData::currency_code = cache.GetString("c");
  PurchaseDataCollector::Products products;
  for (const auto& [id, value] : cache) {
    if (id.empty() || id == "c") continue;
    JSONObject entry(value);
    for (const char* key : {"p", "g", "b", "s", "t"})
      if (!entry.ContainsKey(key)) return std::nullopt;
    products[id] = {
        id, entry.GetFloat("p"), entry.GetInt("g"), entry.GetInt("b"), entry.GetString("t"), entry.GetInt("s")};
  }
  return products;
} catch (const JSONTypeError&) {
  return std::nullopt;
}

// The answer is only logged. The collector asks for its products again by itself, kAfterCurrency
// seconds after sending this.
Routine ShopSetCurrencyRequest::Send(std::string currency) {
  const char* market = Device::IsAndroid() ? "google" : "appstore";
  std::string address = NetHelper::With(Conf::Address("/api/shop"), {{"market", market}, {"currency", currency}});
  Log::Write(Format("ShopSetCurrencyRequest, url = {0}", address));
  BackgroundAnswer answer = co_await AskInBackground("shop_set_currency", address);
  Log::Write(answer.error.empty() ? answer.json.ToString()
                                  : Format("ShopSetCurrencyRequest error : {0}", answer.error));
}
