#pragma once

#include "engine/layout/Fields.h"
#include "engine/scene/Object.h"
#include "events/goblins/GoblinInvasionData.h"

/// The controls by which testers steer the invasion without waiting for time and players.
class ModerGoblinsMethods : public Component {
public:
  Ref<Object> controls;
  FIELDS(ModerGoblinsMethods, controls, OnToggle, OnAddTokens, OnDecreaseHealthTokens, OnSetStage, OnEndStage,
         OnResetRewards, OnSetTries, OnStartFight)

  void OnToggle() { controls->SetActive(!controls->IsActive()); }
  void OnAddTokens();
  void OnDecreaseHealthTokens();
  void OnSetStage();
  void OnEndStage();
  void OnResetRewards();
  void OnSetTries();
  void OnStartFight();
};

/// Shows the camp and the main screen in each state of the invasion, without a server.
class UIGoblinsTest : public Component {
public:
  FIELDS(UIGoblinsTest, ShowCampBeforeInvasion, ShowCampInvasion, ShowCampInvasionFinished, ShowCampEventFinished)

  void ShowCampBeforeInvasion() { Show(GoblinInvasionData::GetBeforeInvasionTestData(), 100000); }
  void ShowCampInvasion() { Show(GoblinInvasionData::GetInvasionTestData()); }
  void ShowCampInvasionFinished() { Show(GoblinInvasionData::GetInvasionFinishedTestData()); }
  void ShowCampEventFinished() { Show(GoblinInvasionData::GetEventFinishedTestData()); }

private:
  void Show(GoblinInvasionData data, std::int64_t timeBeforeStart = 0);
};
