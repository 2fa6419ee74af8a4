#pragma once

#include <algorithm>
#include <array>
#include <memory>
#include <string>
#include <vector>

#include "base/Format.h"
#include "data/Chest.h"
#include "events/common/Prizes.h"
#include "reward/screen/RewardSource.h"
#include "reward/screen/Tokens.h"
#include "shell/GameState.h"

// What an event hands to `UIRewardShop`. events/valentine/ValentineData.h derives from all three.

/// One step of a token track.
class RewardForTokensData {
public:
  using IPrize = ::IPrize;

  int rewardId = 0;
  ITokens tokens = GoldTokens(0);  // that it needs
  bool achieved = false, received = false;
  std::vector<IPrize> prizes;  // one or two

  virtual ~RewardForTokensData() = default;
  /// Throws for an unknown kind of prize.
  void Parse(const JSONObject& json);
  /// Asks the server; the event passes its answer to `UIRewardShop::OnRewardReceived`.
  virtual void CollectReward() = 0;
  /// All that it gives flies into the header; anything else has the reward screen to itself.
  bool FliesOff() const { return std::ranges::all_of(prizes, IsResourcePrize); }

protected:
  /// For the queue: steps that fly off can be taken in a row.
  std::string FilterOf(const std::string& event) const {
    return FliesOff() ? Format("{0} {1}", event, rewardId) : event;
  }
  virtual ITokens ParseTokens(const JSONObject& json) const = 0;
};

/// Something that is sold for tokens.
struct IRewardShopLot {
  int Id = 0;
  ITokens Price = GoldTokens(0), Reward = SilverTokens(0);

  virtual ~IRewardShopLot() = default;
  /// Queues the purchase, or says why not.
  virtual bool OnBuy(std::string& error) = 0;
};

/// An event's track, its three lots and the player's tokens.
struct IRewardShopData {
  std::vector<std::shared_ptr<RewardForTokensData>> Rewards;
  std::shared_ptr<IRewardShopLot> Lot1, Lot2, Lot3;
  ITokens Tokens = GoldTokens(0), TokensAll = GoldTokens(0);  // held; collected during the event
  // For a step that goes to the reward screen.
  RewardSource RewardInitiator = RewardSource::None;
  GameState AfterBuyState = GameState::MainMenu;

  virtual ~IRewardShopData() = default;
  virtual void ShowInfo() = 0;
  virtual Chest GetChestToDisplayReward(int rewardId) const = 0;

  /// The place of a step in `Rewards`. Throws unless exactly one has that id.
  int IndexOf(int rewardId) const;

protected:
  template <class Step>
  void ReadSteps(const JSONArray& steps) {
    for (const JSONValue& step : steps) Rewards.emplace_back(std::make_shared<Step>())->Parse(JSONObject(step));
  }
};
