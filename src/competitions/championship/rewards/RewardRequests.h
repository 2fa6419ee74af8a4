#pragma once

#include <functional>
#include <optional>
#include <string>

#include "competitions/championship/rewards/ChampionshipPrize.h"
#include "net/Exchange.h"

/// The table of the championship's rewards, and the claim of the player's own.
class ChampionshipRewardPanelRequest : public Component {
public:
  void Send();
  /// 0: no card was picked.
  void SendGetReward(int card_id);
  /// The reward that is due, if there is one; the table will open on its tab.
  static std::optional<ChampionshipPrize> GetRewardData(const JSONObject& champ);

private:
  Routine Process(ApiCall call, ExchangeKind kind);
};

/// What the player picks while the reward is being shown.
class ChampionshipMainRewardRequest : public Component {
public:
  using OnComplete = std::function<void(bool)>;

  /// Beside the queue. `onComplete` hears whether the card has gained something.
  Routine Send(int card_id, OnComplete onComplete);
  Routine SendChooseGem_Notify(int slotId, OnAnswer onAnswer);
  static void ProcessResponce(const JSONObject& answer, const OnComplete& onComplete);
};

/// The standings of the last championship.
class ChampionshipRatingRequest : public Component {
public:
  Routine Send();
};
