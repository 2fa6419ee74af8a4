#pragma once

#include "engine/layout/Fields.h"

/// Locks the screen while a heavy panel loads its pictures.
class UISceneLoading : public Component {
public:
  Ref<Object> lock_screen;
  FIELDS(UISceneLoading, lock_screen)

  static void Show() {
    if (instance) instance->lock_screen->SetActive(true);
  }
  static void Hide() {
    if (instance) instance->lock_screen->SetActive(false);
  }

  void OnCreated() override {
    instance = this;
    Hide();
  }

private:
  static inline Ref<UISceneLoading> instance;
};
