#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "net/Exchange.h"
#include "reward/screen/RewardData.h"

// The steps that offer cards know nothing of the server: a handler gives them the sets, and sends each pick to the
// operation of its source.

/// One set, one pick.
class CommonCardRequestHandler {
public:
  using OnComplete = std::function<void(bool)>;
  using ChooseRequest = std::function<void(int cardId, OnComplete)>;

  CommonCardRequestHandler(RewardCards card_set, ChooseRequest chooseRequest)
      : card_set(std::move(card_set)), chooseRequest(std::move(chooseRequest)) {}

  void OnCardSelect(const CardPtr& card, const OnComplete& onAnswer);
  std::optional<RewardCards> GetCardSet(int) const { return card_set; }

  int GetRewardCount() const { return 1; }

private:
  RewardCards card_set;
  ChooseRequest chooseRequest;
};

struct HalloweenCardRequestHandler : CommonCardRequestHandler {
  explicit HalloweenCardRequestHandler(RewardCards card_set);
};

struct ValentineCardRequestHandler : CommonCardRequestHandler {
  explicit ValentineCardRequestHandler(RewardCards card_set);
};

struct ChampionshipCardRequestHandler : CommonCardRequestHandler {
  explicit ChampionshipCardRequestHandler(RewardCards card_set);
};

struct ClanChestCardHandler : CommonCardRequestHandler {
  explicit ClanChestCardHandler(RewardCards card_set);
};

/// Tells only of a refusal: else its answer starts the next reward.
struct LeagueRewardCardRequestHandler : CommonCardRequestHandler {
  explicit LeagueRewardCardRequestHandler(RewardCards card_set);
};

/// The answer to each pick brings the next set.
class TournamentCardRequestHandler : public std::enable_shared_from_this<TournamentCardRequestHandler> {
public:
  TournamentCardRequestHandler(std::optional<RewardCards> card_set_first, int reward_count);

  void OnCardSelect(const CardPtr& card, const std::function<void(bool isTaken)>& onAnswer);
  void OnCardsFromRequest(RewardCards cards);
  /// None until it has come.
  std::optional<RewardCards> GetCardSet(int index) const;
  int GetRewardCount() const;

private:
  std::vector<RewardCards> reward_lists;
  int maxIndex;
  bool isAsking = false;
};

/// The picks that have no handler of their own: a `ChooseRequest` for cards, a `GemPick` for gems.
struct RewardPicks {
  using OnComplete = CommonCardRequestHandler::OnComplete;

  static void NewYear(int cardId, OnComplete onComplete);
  static void NewYearTree(int cardId, OnComplete onComplete);

  static void ChampionshipGem(int slotId, OnAnswer onAnswer);
  static void ClanWarGem(int slotId, OnAnswer onAnswer);
};
