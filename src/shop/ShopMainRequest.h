#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "net/Exchange.h"

/// Loads the shop, and buys what it sells for the game's own money. Every answer brings the whole shop, and with it
/// what was bought: that is shown here too.
class ShopMainRequest : public Component {
public:
  /// How the answer's "reward" is shown.
  enum class RequestOptions {
    None,
    IsSaleReward,
    IsSpecialSaleReward,
    IsDailyReward,
    IsWeeklyReward,
    Halloween,
    SilverBuy,
    KeyBuy,
    GemBuy,
    GachaBuy,
    BigBundleBuy,
    ModerReward,
    SafeBuy,
  };

  /// What a purchase remembers for its answer.
  struct RequestArgs {
    int gold_spend, silver_spend;
    int boosterId, boosterArt;
    int premiumType, premiumHours;
  };

  /// Opens the shop; with an action it runs that instead. A reward that waits for the player goes before both.
  void Send(std::function<void()> action = nullptr);
  /// Brings the shop up to date, and changes no screen.
  void Refresh();
  /// With other cards to train.
  void SendWithShuffle();

  // With `addition` or `price_in_gold`, missing silver or keys are paid in gold.
  void SendBuyBuster(int id, int gold, int buster_type);
  void SendBuyBusters(int id, int gold, int buster_type);
  /// `card_id` is the key of the offer.
  void SendTrainCard(int card_id, bool price_in_gold, bool x100, int gold, int silver);
  void SendBuyAbility(int type_id, bool price_in_gold);
  void SendBuyPremium(int id, int hours, int gold);
  void SendBuySilver(int packId);
  void SendBuyKeys(int packId);
  void SendBuyGems(int packId, bool addition);
  void SendBuyBigBundle();
  /// With 0 it fetches what was drawn earlier.
  void SendBuyGacha(int count, bool addition);
  void SendBuySaleForResources(bool pay_in_gold, int gold, int silver);

  void SendGetDaily(int type);
  void SendGetDailyGold();
  void SendGetWeeklyChest(std::string BoosterID);
  void SendGetSaleReward();
  void SendGetSpecialSaleReward();
  void SendGetSpecialSaleReward(const std::vector<int>& cards);
  void SendGetModerReward();

  // The cards that the player picked on the reward screen.
  void SendGetSaleReward_ChooseCard(int id, OnAnswer onAnswer = {}) {
    SendGetSaleReward_ChooseCard(std::vector{id}, std::move(onAnswer));
  }
  void SendGetSaleReward_ChooseCard(const std::vector<int>& card_ids, OnAnswer onAnswer = {});
  void SendGetSpecialSaleReward_ChooseCard(int id, OnAnswer onAnswer = {}) {
    SendGetSpecialSaleReward_ChooseCard(std::vector{id}, std::move(onAnswer));
  }
  void SendGetSpecialSaleReward_ChooseCard(const std::vector<int>& card_ids, OnAnswer onAnswer = {});

  /// Opens the reward screen for the answer's "reward", if it has one.
  static void SetReward(const JSONObject& response, RequestOptions shop_options, int multiplier = 1);

private:
  Routine ProcessRequest(ApiCall call, ExchangeKind kind, RequestOptions shop_options = RequestOptions::None,
                         RequestArgs args = {}, std::function<void()> end_action = nullptr);
  Routine ProcessRequest_Notify(ApiCall call, OnAnswer onAnswer);
};
