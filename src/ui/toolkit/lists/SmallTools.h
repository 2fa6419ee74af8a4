#pragma once

#include <string>

#include "engine/Fields.h"
#include "engine/Label.h"

/// Copies another label as it changes: for a shadow, or a second layer above something.
class VandrelTextClonner : public Component {
public:
  Ref<Label> labelParent;
  int depthController = -1;  // below 0: that of the other label
  FIELDS(VandrelTextClonner, depthController)
  void OnFrame() override;
};

/// Tints its widget by the colour of another one.
class VandrelColorMixer : public Component {
public:
  Color defaultColor;
  Ref<Widget> target;
  void OnFrame() override;
};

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
