#include "tutorial/wiring.h"

#include "app/hud/Hooks.h"
#include "shell/EventList.h"
#include "shell/StateMachine.h"
#include "tutorial/TutorialHistory.h"
#include "tutorial/UITutorial.h"

void WireTutorials() {
  Overlays::Announce<UITutorial>();
  // The lessons have to listen before the first screen behind the login opens.
  EventList::ChangeState.SubscribeForever([](GameState state) {
    if (state == GameState::Login) PanelOf<UITutorial>()->Reset();
  });
  HudHooks::tutorial.setProgress = [](int step, int substep) {
    TutorialHistory::LoadTutorialStage(step, substep, false);
  };
  AnalyticManager::AddProvider(std::make_unique<TutorialAnalytic>());
}
