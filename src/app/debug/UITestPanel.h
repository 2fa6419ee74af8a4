#pragma once

#include "app/debug/TestEffects.h"
#include "shell/PanelPool.h"
#include "shell/StateMachine.h"

/// The developers' window of test builds, over the main menu. It holds the effect viewer.
class UITestPanel : public Component, public UIRootNode {
public:
  Ref<TestEffects> effects;
  FIELDS(UITestPanel, effects, OnClose)

  /// Its state is left too, or the next window's way back would open it again.
  void OnClose() {
    object().SetActive(false);
    if (StateMachine::State() == GameState::TestListPanel) StateMachine::SetState(GameState::MainMenu);
  }
};
