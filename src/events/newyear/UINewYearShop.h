/*
 * Declares the shop where snowflakes buy packs, and the request behind it. A lot's OnBuy and the
 * admin buttons reach the server through NewYearShopRequest, whose private Process brings the
 * answer back to UINewYearShop::Set. The shop data is static, so it can be read without the panel.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "events/common/SeasonWidgets.h"
#include "net/Exchange.h"
#include "shell/PanelPool.h"
#include "ui/text/VUILabel.h"

class UINewYearShop_Lot : public TokenPackView {
public:
  Ref<Label> toysValue;
  FIELDS(UINewYearShop_Lot, toysValue)

  void Set(const SeasonShopData::Pack& shown, const std::string& tokenArt);
  void OnBuy() override;
};

/// Keys and toys for snowflakes, and the chests that come as snowflakes are collected.
class UINewYearShop : public Component, public UIRootNode {
public:
  static inline SeasonShopData data;

  std::vector<Ref<UINewYearShop_Lot>> items;
  std::vector<Ref<MilestoneView>> rewards;
  Ref<VUILabel> countLabel, countAllLabel;
  Ref<Label> title;
  FIELDS(UINewYearShop, items, rewards, countLabel, countAllLabel, title, OnInfo, OnAdminGetToys, OnAdminGetSnowflake,
         OnClose)

  /// Asks the server, whose answer shows it.
  static void Open();

  void Set(SeasonShopData shopData);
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
  // The parameters are taken by value because the coroutine goes on after the Send method that
  // started it has returned; references to that method's locals would dangle.
  Routine Process(ApiCall call, RequestType type = RequestType::NONE, OnComplete onComplete = nullptr);
};
