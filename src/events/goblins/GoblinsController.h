#pragma once

#include <functional>
#include <memory>

#include "events/goblins/GoblinInvasionData.h"

struct GoblinRatingPage;

/// Where the invasion's data meets its screens: hands each snapshot to all of them, opens them, starts fights and plays
/// rewards.
class GoblinsController {
public:
  using Snapshot = std::shared_ptr<const GoblinInvasionData>;

  static GoblinsController& Instance();
  /// None when it can't be read; the screens then keep what they have.
  static Snapshot Read(const JSONObject& invasion);

  /// With every main state; none when there is no invasion.
  void OnMainState(const JSONObject& invasion);
  /// All screens show this invasion from now on. False for one that can't be read.
  bool Take(const JSONObject& invasion);

  // Answers.
  void OnRatingReceived(const JSONArray& ratingArray, const GoblinRatingPage& page);
  void OnTokensExchanged(const JSONObject& reward);
  void OnReceivedTokenCollectionReward(int rewardId, const JSONObject& reward);
  void OnFinalRewardReceived(const JSONObject& reward);

  // What the player asks for.
  void StartOpenEventScreen();
  void StartOpenRewardScreen();
  void StartOpenRatingScreen();
  /// A price with the multiplier 1 is that of more fights, in gold; any other is that of this fight, in keys.
  void TryStartFight(int multiplier, int price);
  void ReceiveFinalReward();
  void StartAdminFight();

private:
  void ShowInMenu(bool isShown);
};
