#pragma once

#include <cstdint>
#include <vector>

#include "events/common/SeasonWidgets.h"
#include "net/Exchange.h"
#include "shell/PanelPool.h"
#include "ui/text/VUILabel.h"

struct HalloweenData : SeasonShopData {
  int pumpkins = 0, pumpkinsAll = 0;

  HalloweenData() = default;
  explicit HalloweenData(const JSONObject& json);
  /// A start below 1: there is no event.
  bool IsActive() const;
};

class UIHalloweenKeys_Item : public TokenPackView {
public:
  void OnBuy() override;
};

/// Keys for pumpkins, and the chests that come as pumpkins are collected.
class UIHalloween : public Component, public UIRootNode {
public:
  using Data = HalloweenData;
  static inline Data data;

  std::vector<Ref<UIHalloweenKeys_Item>> items;
  std::vector<Ref<MilestoneView>> rewards;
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
