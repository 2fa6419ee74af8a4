#pragma once

#include <cstdint>
#include <vector>

#include "events/common/SeasonWidgets.h"
#include "net/Exchange.h"
#include "shell/PanelPool.h"
#include "ui/text/VUILabel.h"

struct HalloweenData {
  struct Pack {
    int id = 0, keys = 0, pumpkins = 0;
  };
  struct RewardPumpkins {
    int pumpkins = 0;  // collected
    bool found = false;
  };

  int pumpkins = 0, pumpkinsAll = 0;
  std::int64_t start = 0, end = 0;         // a start below 1: there is no event
  JSONObject reward = JSONObject::None();  // granted with this answer
  bool haveReward = false;
  std::vector<Pack> items;
  std::vector<RewardPumpkins> rewardPumpkins;

  HalloweenData() = default;
  explicit HalloweenData(const JSONObject& json);
  bool IsActive() const;
};

class UIHalloweenKeys_Item : public TokenPackView {
public:
  void Set(const HalloweenData::Pack& pack);
  void OnBuy() override;

private:
  HalloweenData::Pack mData;
};

class UIHalloweenRewardPumpkins_Item : public MilestoneView {
public:
  void Set(const HalloweenData::RewardPumpkins& data);
};

/// Keys for pumpkins, and the chests that come as pumpkins are collected.
class UIHalloween : public Component, public UIRootNode {
public:
  using Data = HalloweenData;
  using Pack = Data::Pack;
  using RewardPumpkins = Data::RewardPumpkins;
  static inline Data data;

  std::vector<Ref<UIHalloweenKeys_Item>> items;
  std::vector<Ref<UIHalloweenRewardPumpkins_Item>> rewards;
  Ref<VUILabel> pumpkinsLabel, pumpkinsAllLabel;
  Ref<Object> content;
  FIELDS(UIHalloween, items, rewards, pumpkinsLabel, pumpkinsAllLabel, content, OnInfo, OnClose, OnAdminGetPumpkins)

  void Set();
  void OnInfo();
  void OnClose();
  void OnAdminGetPumpkins();
  /// The New Year's chest shares its state, and takes its place while it is open.
  void OnLateFrame() override;
};

class HalloweenRequest : public Component {
public:
  enum class RequestType { NONE, PUMPKIN_CHANGE, CHOOSE_CARD };
  using OnComplete = std::function<void(bool)>;

  void Send();
  void SendChangePumpkins(int packId);
  void SendChooseCard(int cardId, OnComplete onComplete);
  void SendAdminGetPumpkins(int count);

private:
  Routine Process(ApiCall call, RequestType type = RequestType::NONE, OnComplete onComplete = nullptr);
};
