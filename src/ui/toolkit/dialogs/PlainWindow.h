#pragma once

#include "engine/scene/Component.h"
#include "shell/AudioManager.h"

/// A window whose close button hides it, and does nothing else.
class PlainWindow : public Component {
public:
  void OnClose() {
    PlayClose();
    SetActive(false);
  }
};
