#pragma once

#include <string>

#include "base/Json.h"
#include "data/RewardCommon.h"
#include "fight/lobby/result/UIFightFinishCommon.h"
#include "reward/widgets/RewardTokens.h"
#include "shell/PanelPool.h"

/// The result of one fight of the war. It prepares the reward screen and gives it its words; shown by itself, it goes
/// from the prestige to the resources and the festival's points, tap by tap.
class UIClanWarFinish : public UIFightFinishCommon, public UIRootNode {
public:
  enum class State { BEGIN, PRESTIGE, RESOURCE, TAKING_RESOURCE, PUMPKINS, TAKING_PUMPKINS };

  Ref<Label> prestigeLabel;
  Ref<Object> prestigeObject;
  Ref<UIResourcesReward> goldReward, silverReward, expReward, pumpkinReward;
  FIELDS(UIClanWarFinish, prestigeLabel, prestigeObject, goldReward, silverReward, expReward, pumpkinReward)

  State state = State::BEGIN;
  RewardCommon currentReward;
  bool isWinner = false, isDraw = false;
  bool isSkiped = false;  // the opponent didn't come

  /// With the outcome of the fight on the table.
  void Set(int fight_num, const JSONObject& clanWar);
  void Set(int fight_num, bool is_winner, bool is_draw, const JSONObject& clanWar);
  static void ShowOnRewardScreen();

  /// The word for the outcome; for one who watched, the winner's name.
  std::string TapeText() const;
  void SetUndertapeText(Label& label) const;
  /// Why the last round decided as it did; empty for a fight that ended before.
  std::string Set7roundLabel() const;
  static int GetIndex(bool winner) { return winner ? 0 : 1; }

  void Reset() override;
  void OnClick() override;
  void Close();

  void OnEnabled() override;

private:
  Routine ShowProcess();
  void ShowResources();
  void ShowPumpkins();
  Routine TakeResources();
  Routine TakePumpkins();
  void AnalyticReward(const JSONObject& clanWar) const;

  std::string watchedWinner;  // of a fight of others
};
