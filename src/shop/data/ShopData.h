#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "base/Json.h"
#include "data/PremiumInfo.h"
#include "data/Sales.h"

/// The texts of the buttons that lead to a running sale.
struct SalesInfo {
  std::string boostersText, goldPricesText, premiumsText, buyCardsText, topText;

  SalesInfo() = default;
  explicit SalesInfo(const JSONObject& json);
};

/// A chest for gold.
struct BusterInfo {
  int id = 0;  // also its picture
  int count = 0, level = 0;
  int gold = 0, silver = 0;
  int goldOld = 0;  // before a discount
  int exp = 0, expWithoutBonus = 0;
  int level_min = 0;
  int min_card_level = 0;  // a card of this level unlocks it
  bool available = false;
  std::string description;
  int trophies = 0, chapter = 0, art_type = 0, particlesCount = 0;

  BusterInfo() = default;
  explicit BusterInfo(const JSONObject& json);
};

/// A time in which chests hold `profit` times as much.
struct BoosterEventInfo {
  std::int64_t start = 0, end = 0;
  int profit = 0;

  BoosterEventInfo() = default;
  explicit BoosterEventInfo(const JSONObject& json);
};

/// Items that the player buys for gold, or that a trader buys from the player.
struct BigBundleInfo {
  static constexpr int kPileOfItems = 1, kItemTrader = 2;

  int typeId = 0, saleId = 0;
  std::int64_t start = 0, end = 0;
  int purchaseCount = 0, maxPurchaseCount = 0;
  int gold = 0;
  std::map<int, int> items;  // id → count

  BigBundleInfo() = default;
  explicit BigBundleInfo(const JSONObject& json);
};

/// The offer to train one of the player's cards.
struct TrainingInfo {
  int key = 0;  // its place in the server's list, by which it is bought
  int id = 0, exp = 0, level = 0, evolution = 0, quality = 0;
  int exp_new = 0;               // what one training gives
  int price = 0, price_old = 0;  // silver; no price: no more training today
  int exp_new100 = 0, price100 = 0;
  int gold = 0, gold100 = 0;  // in place of the missing silver
  bool isGold = false, tutorTrain = false;

  TrainingInfo() = default;
  TrainingInfo(const JSONObject& json, int key);
};

/// Gold for money.
struct GoldInfo {
  std::string id;  // the store's product
  int gold = 0, bonus = 0, bonusGold = 0, bonusSilver = 0, bonusParts = 0, bonusKeys = 0, bonusDays = 0;
  double price = 0;
  std::string currency, tag, product_id, price_str;

  GoldInfo() = default;
  explicit GoldInfo(const JSONObject& json);
};

struct SilverInfo {
  int id = 0, gold = 0, silver = 0, bonus = 0;

  SilverInfo() = default;
  explicit SilverInfo(const JSONObject& json);
};

struct KeysInfo {
  int id = 0, gold = 0, keys = 0, bonus = 0;

  KeysInfo() = default;
  explicit KeysInfo(const JSONObject& json);
};

struct GemChance {
  int type = 0;
  int chance = 0;  // percent

  GemChance() = default;
  explicit GemChance(const JSONObject& json);
};

/// Gems of a kind that chance picks.
struct GemBundleInfo {
  int id = 0, silver = 0, gold = 0, count = 0;
  std::vector<GemChance> chances;

  GemBundleInfo() = default;
  explicit GemBundleInfo(const JSONObject& json);
};

/// The caskets that keys open, and the least and the most that one holds.
struct GachaInfo {
  int keys = 0;  // for one
  int dayLimit = 0;
  int count = 0;  // opened today
  std::string expCardMin, expCardMax, gemsMin, gemsMax, goldMin, goldMax, itemMin, itemMax, particlesMin, particlesMax,
      silverMin, silverMax;

  GachaInfo() = default;
  explicit GachaInfo(const JSONObject& json);
};

/// Today's free gold and gifts; what is taken reads 0.
struct DailyInfo {
  int gold = 0, remainingTimeGold = 0;
  int silver = 0, particles = 0, keys = 0, exp = 0;
  int lastDailyTake = 0, timeAccess = 0;  // moments of the server: the last gift, the next
  int remainingTimeGift = 0;

  DailyInfo() = default;
  /// From the whole answer.
  explicit DailyInfo(const JSONObject& answer);
  bool HasGift() const { return particles > 0 || keys > 0 || silver > 0 || exp > 0; }
};

/// The next level of one of the player's talents.
struct AbilityInfo {
  int typeId = 0, currentLvl = 0, nextLvl = 0;
  int value1 = 0, value2 = 0, nextValue1 = 0, nextValue2 = 0;
  int gold = 0;
  int gold_addition = 0;  // in place of the missing silver
  int silver = 0, levelMax = 0;
};

/// All that the shop offers. Every answer of the shop brings it anew; what that leaves out is none.
struct ShopData {
  template <class T>
  using List = std::optional<std::vector<T>>;

  std::optional<BusterInfo> nextAvailableBooster;
  List<BusterInfo> busters;
  std::optional<BoosterEventInfo> boosterEvent;
  List<TrainingInfo> cards;
  List<GoldInfo> golds;
  List<SilverInfo> silvers;
  List<KeysInfo> keys;
  List<AbilityInfo> abilities;
  List<PremiumInfo> premiums;
  List<GemBundleInfo> gems;
  std::optional<DailyInfo> daily;
  std::optional<GachaInfo> gacha;
  int cards_update_timer = 0;  // seconds until the shop's next day
  std::int64_t dayEnd = 0;     // the same moment by the server's clock
  std::string event_text;
  int my_gold = 0;
  std::vector<SaleToken> sales;
  std::optional<SaleSpecialInfo> sale_special;
  std::optional<BigBundleInfo> bigBundle;
  int tutorialDoubleGoldTime = 0;  // seconds
  bool moderReward = false;        // one waits for the player

  ShopData() = default;
  explicit ShopData(const JSONObject& answer);

  /// The lists that an answer may leave out stay as they were.
  void KeepMissing(const ShopData& previous);
};
