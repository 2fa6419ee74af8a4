#pragma once

#include <optional>

#include "engine/layout/Layout.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Scroll.h"
#include "events/towers/TowerData.h"
#include "shell/PanelPool.h"

/// One floor of a tower: its boss, what it pays, and whether it can be fought.
class UITowerStage : public Component {
public:
  Ref<Sprite> enemyArt;
  Ref<Widget> background;
  Ref<Label> stageLabel, silverLabel, goldLabel, cardExpLabel, userExpLabel;
  Ref<Object> locker, swords, glow, completeLabel, levelForCardObject, rewardedMark, numberFrameGreen,
      numberFrameNormal, resourcesObject;
  FIELDS(UITowerStage, enemyArt, background, stageLabel, silverLabel, goldLabel, cardExpLabel, userExpLabel, locker,
         swords, glow, completeLabel, levelForCardObject, rewardedMark, numberFrameGreen, numberFrameNormal,
         resourcesObject, OnClick, OnClickBoss)

  void Set(TowerPtr ownTower, const TowerData::Stage& data);
  /// A passed floor can be fought again.
  void OnClick();
  void OnClickBoss();

private:
  void ShowBoss();
  void ShowReward();
  void WithLevelForCard(bool hasIt);

  TowerPtr tower;
  TowerData::Stage m_data;
};

/// A tower from the inside: its floors from the bottom up, and below them what it takes to open or to pass it.
class UITowerDetailed : public Component, public UIRootNode {
public:
  Ref<Label> timeLeftValue, stagesValue, attemptsValue, title, priceLabel, towerCompleteLabel, towerOpenedLabel,
      buttonLabel;
  Ref<Object> container, buttonGlow;
  Ref<Sprite> button, difficultSprite, wall, summit, portrait;
  Ref<ScrollView> scrollView;
  FIELDS(UITowerDetailed, timeLeftValue, stagesValue, attemptsValue, title, priceLabel, towerCompleteLabel,
         towerOpenedLabel, buttonLabel, container, buttonGlow, button, difficultSprite, wall, summit, portrait,
         scrollView, OnOpenTower, OnAppealsValue, OnClose)

  bool CanOpen() const { return priceString.empty(); }

  void Set(TowerPtr data);
  /// Fills in the same tower as the server has last told it; false when it is gone.
  bool Refresh();
  /// Shows it so, or the map when it is gone.
  void ResetTower();
  void OnOpenTower();
  void OnAppealsValue();
  void OnClose();
  void OnEnabled() override { scrollView->ResetSoon(); }

private:
  void SetFooter();
  void SetStages();

  Rows<UITowerStage> stages{container, "UITowerDetailed", "stage"};
  TowerPtr m_data;
  std::string priceString;
};

/// A window over a tower that has nothing to tell yet.
class UITowerStageDetailed : public Component, public UIRootNode {
public:
  FIELDS(UITowerStageDetailed, OnClose)

  void OnClose();
};
