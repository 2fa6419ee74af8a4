#pragma once

#include "app/debug/TestEffects.h"
#include "shell/PanelPool.h"

/// The developers' window of test builds, over the main menu. It holds the effect viewer.
class UITestPanel : public Component, public UIRootNode {
public:
  Ref<TestEffects> effects;
  FIELDS(UITestPanel, effects, OnClose)

  void OnClose() { object().SetActive(false); }
};
