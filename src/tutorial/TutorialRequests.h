#pragma once

#include <functional>
#include <memory>
#include <string>

#include "base/Json.h"
#include "engine/scene/Routine.h"
#include "shell/AnalyticManager.h"

struct RewardData;

/// The server decides what each holds, and pays it once.
enum class TutorialRewardID {
  UpgradeCard_1_5gold = 2,
  UpgradeCard_2_5gold = 3,
  UpgradeCard2_1_5gold = 5,
  UpgradeCard2_2_5gold = 6,
  ChangeCard_1_5gold = 7,
  BuyGold_1_20gold = 11,
  BuyGold_2_5gold = 12,
  BuyPremium_Chest = 14,
  BuyCardExp_Before = 15,
  BuyCardExp_After = 16,
  BuyDaily_Chest = 17,
  Complete = 18,
  UpgradeQuality_Chest = 20,
  UpgradeQuality_Cards = 21,
  UpgradeEvolution_Chest = 22,
  UpgradeEvolution_Cards = 24,
  UpgradeEvolution_Gold = 25,
};

/// Tells the server a stage: beside the queue, in one attempt, and without reading the answer.
class TutorialHistoryRequest : public Component {
public:
  Routine Send(int step, int substep, bool skip);
  Routine SendSkipAll(int step, int substep);
};

/// Tells it a milestone in the same way.
class TutorialTrackingRequest : public Component {
public:
  Routine Send(int step, std::string data);
};

/// The provider of analytics that does so.
class TutorialAnalytic : public IAnalytic {
public:
  void TutorialFinish(int tutorial_id, Text data) override;
};

/// Asks for a lesson's reward. The callback gets none when there is none, and isn't called without an answer.
///
///     Queue(TutorialRewardRequest::FilterOf(id), &TutorialRewardRequest::Send, id, callback);
class TutorialRewardRequest : public Component {
public:
  using Callback = std::function<void(std::shared_ptr<RewardData>)>;

  /// Each reward has its own: the queue would drop the second of two equal ones.
  static std::string FilterOf(TutorialRewardID id);
  Routine Send(TutorialRewardID id, Callback callback);
};

/// The same for a reward that isn't made of goods: the callback gets it as the server wrote it.
class TutorialAbstractRewardRequest : public Component {
public:
  using Callback = std::function<void(const JSONObject&)>;

  Routine Send(TutorialRewardID id, Callback callback);
};
