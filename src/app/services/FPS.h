#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

/// Measures once on a device how smoothly the game runs, in the first fight or at the first look at the collection, and
/// then chooses how much the cards move. The fight and the collection say when they begin and end.
class FPS : public Component {
public:
  static void StartFPS();
  static void SetAnimationSettingsInBattle();
  static void SetAnimationSettingsInCollection();

  void OnCreated() override;

private:
  static bool Detected();
  static void SetDetected(bool value);
  static void SetMainAnimation(bool on);
  Routine Sample();

  int totalFPS = 0, frames = 0, avgFPS = 0;
};
