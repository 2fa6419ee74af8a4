#pragma once

#include <cstdint>
#include <vector>

#include "events/common/SeasonWidgets.h"
#include "net/Exchange.h"
#include "shell/PanelPool.h"
#include "ui/text/VUILabel.h"

struct NewYearShopData {
  struct Pack {
    int id = 0, keys = 0, toys = 0, price = 0;
  };
  struct RewardItem {
    int price = 0;  // snowflakes collected
    bool found = false;
  };

  std::int64_t start = 0, end = 0;
  JSONObject reward = JSONObject::None();  // granted with this answer
  bool haveReward = false;
  std::vector<Pack> items;
  std::vector<RewardItem> rewardItems;

  NewYearShopData() = default;
  explicit NewYearShopData(const JSONObject& json);
};

class UINewYearShop_Lot : public TokenPackView {
public:
  Ref<Label> toysValue;
  FIELDS(UINewYearShop_Lot, toysValue)

  void Set(const NewYearShopData::Pack& keys);
  void OnBuy() override;

private:
  NewYearShopData::Pack mData;
};

class UINewYearShop_RewardItem : public MilestoneView {
public:
  void Set(const NewYearShopData::RewardItem& data);
};

/// Keys and toys for snowflakes, and the chests that come as snowflakes are collected.
class UINewYearShop : public Component, public UIRootNode {
public:
  using Data = NewYearShopData;
  using Pack = Data::Pack;
  using RewardItem = Data::RewardItem;
  static inline Data data;

  std::vector<Ref<UINewYearShop_Lot>> items;
  std::vector<Ref<UINewYearShop_RewardItem>> rewards;
  Ref<VUILabel> countLabel, countAllLabel;
  Ref<Label> title;
  FIELDS(UINewYearShop, items, rewards, countLabel, countAllLabel, title, OnInfo, OnAdminGetToys, OnAdminGetSnowflake,
         OnClose)

  /// Asks the server, whose answer shows it.
  static void Open();

  void Set(Data shopData);
  void OnInfo();
  void OnAdminGetToys();
  void OnAdminGetSnowflake();
  void OnClose();
};

class NewYearShopRequest : public Component {
public:
  enum class RequestType { NONE, SNOWFLAKE_CHANGE, CHOOSE_CARD };
  using OnComplete = std::function<void(bool)>;

  void Send();
  void SendChooseCard(int card_id, OnComplete onComplete);
  void SendChangeSnowflakes(int packId);
  void SendAdminGetToys(int count);
  void SendAdminGetSnowflake(int count);

private:
  Routine Process(ApiCall call, RequestType type = RequestType::NONE, OnComplete onComplete = nullptr);
};
