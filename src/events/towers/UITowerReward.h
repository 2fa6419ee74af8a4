#pragma once

#include "events/towers/TowerData.h"
#include "fight/lobby/result/UIFightDefeatShield.h"
#include "fight/lobby/result/UIFightWinShield.h"
#include "shell/PanelPool.h"

/// How a tower's fight has ended. A floor goes on to its reward by itself; a defeat, and a whole tower with its
/// statistics, wait for a touch.
class UITowerReward : public Component, public UIRootNode {
public:
  Ref<UIFightWinShield> winShield;
  Ref<UIFightDefeatShield> defeatShield;
  Ref<TweenAlpha> defeatInfoAlpha, statsAlpha;
  Ref<Label> appealsValue, killsValue, roundsValue;
  Ref<Object> tapHint;
  float showDuration = 2;
  FIELDS(UITowerReward, winShield, defeatShield, defeatInfoAlpha, statsAlpha, appealsValue, killsValue, roundsValue,
         tapHint, showDuration, OnTouch)

  void Set(bool victory) { isVictory = victory; }
  bool WithStats() const { return towerStats.show; }
  void ShowReward();
  /// Back to the same tower, as it stands now.
  void OnClose();
  void OnTouch();

  void OnEnabled() override;
  void OnFrame() override;

private:
  void SetStats();
  void ShowSplash();

  TowerData::Stats towerStats;
  JSONObject reward = JSONObject::None();
  bool isVictory = false, waitControls = false;
  double openTime = 0;
};
