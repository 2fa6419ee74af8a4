#pragma once

#include <vector>

#include "ui/toolkit/effects/once/IAnimation.h"

/// Arrows that rise from its object when something has improved.
class UpgradeAnima : public Component, public IAnimation {
public:
  FIELDS(UpgradeAnima)
  void Play() override { Play(0); }
  void Play(float delay);
  /// Arrows that have left fly on.
  void Stop() override {}
  void OnFrame() override;

private:
  float curDelay = 0;
};

/// One flight of three arrows and two clouds. It destroys itself.
class UpgradeAnimProcess : public Component {
public:
  std::vector<Ref<Object>> arrow, cloud;
  float time_scale = 1;  // 2: twice as long
  FIELDS(UpgradeAnimProcess, arrow, cloud, time_scale)
  void OnStart() override;
};
