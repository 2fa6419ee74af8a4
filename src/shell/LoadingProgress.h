#pragma once

#include "base/Hook.h"

/// The bar of the login screen, as the loaders below it move it: the real value, and a cap up to which the bar may
/// creep on its own.
struct LoadingProgress {
  static inline float progress_value = 0;  // how full it shows
  struct Hooks {
    Hook<void(float real, float cap)> show;
    Hook<void()> jump;  // the bar to its real value at once
  };
  static inline Hooks hooks;

  static void SetLoadProgress(float real, float cap) { hooks.show(real, cap); }
  static void SetForcedRealValue() { hooks.jump(); }
};
