#pragma once

#include "base/Event.h"
#include "data/Conf.h"

/// A switch of test builds: the server reports it with every answer, an administrator can turn it.
class TestingMode {
public:
  static inline Event<bool> OnChangeMode;

  static bool IsModeActive() { return isModeActive && !Conf::isReleaseVersion(); }
  /// Without telling anybody.
  static void SetModeActive(bool value) { isModeActive = value; }
  static void SetMode(bool value) {
    if (value == isModeActive) return;
    isModeActive = value;
    OnChangeMode.Raise(value);
  }

private:
  static inline bool isModeActive = false;
};
