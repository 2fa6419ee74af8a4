#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "base/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

struct StoreProduct;

/// Knows of every product of the store what the server says it holds and what the store says it costs. It asks both
/// once in a run, in the background; until they answer, the prices of the last run stand in.
class PurchaseDataCollector : public Component {
public:
  struct ProductData {
    std::string id;
    float price = -1;  // -1 unknown, 0 free
    int gold = 0, bonus = 0;
    std::string tag;
    int sort = 0;  // its place among those of its tag
    static inline std::string currency_code;

    /// As it stands on a button.
    std::string price_string() const;
  };
  using Products = std::map<std::string, ProductData>;

  struct ProductTag {
    static constexpr const char* gold = "gold";
    static constexpr const char* starterPack = "starterPack";
    static constexpr const char* dailySale = "dailySale";
    static constexpr const char* specialSale = "specialSale";
  };

  /// Null while its price is unknown. Copy what must outlast the frame.
  static const ProductData* GetData(const std::string& id);
  /// The product of that tag at that place, from 1. Null while its price is unknown, and for a free one.
  static const ProductData* GetDataViaTag(const std::string& tag, int number = 1);
  static std::string GetPriceString(const std::string& cur_code, float value);
  static inline Event<> PricesCame;

  /// Reports a purchase that the server has confirmed.
  static void TrackData(const std::string& id, const std::string& transaction_id, const std::string& receipt,
                        const std::string& signature, bool isUserFirstBuy);
  /// Another player has the device now.
  static void ResetCollector();

  void OnCreated() override;
  void OnFrame() override;

private:
  void CollectData();
  void Send();
  Routine ProcessRequest(std::string url);
  void DrawPurchaseList(const std::vector<StoreProduct>& list);
  /// Null when there is none in the player's currency.
  Products* Cached();

  static constexpr double update_interval = 60;
  static inline Ref<PurchaseDataCollector> instance;
  Products data;
  std::optional<Products> data_cache;
  double update_timer = 0;
  bool isDataSet = false, awaitsToken = false;
};

/// The prices of the last run, in the device's settings.
struct PurchaseDataCache {
  static void Put(const PurchaseDataCollector::Products& data);
  /// None when anything in it is amiss. It sets the currency code.
  static std::optional<PurchaseDataCollector::Products> Get();
};

/// Tells the server in which currency the player's store sells.
class ShopSetCurrencyRequest : public Component {
public:
  Routine Send(std::string currency);
};
