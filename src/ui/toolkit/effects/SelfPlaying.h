#pragma once

#include <string>

#include "engine/layout/Fields.h"

/// Plays the tweens of its object from their start whenever it is shown.
class StartTween : public Component {
public:
  void OnEnabled() override;
};

/// Lets a number of a particle effect's material grow while the effect plays, and begin anew with it.
class MaterialPulse : public Component {
public:
  std::string prpName;                        // "_highlight"
  float prpValueDynSpd = 1, prpValueMax = 1;  // a second; how far
  FIELDS(MaterialPulse, prpName, prpValueDynSpd, prpValueMax)

  void OnStart() override;
  void OnFrame() override;

private:
  float prpValue = 0, prpValueBck = 0;
  float particleTimeBck = 0;
};
