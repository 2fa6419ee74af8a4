#pragma once

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "ui/toolkit/effects/Motion.h"

/// Lets the server make the player's moves.
class UIFight_AutoFightButton : public Component {
public:
  Ref<Sprite> sprite_on, sprite_off;
  Ref<Label> label;
  Ref<RotateObject> particlesRotator;
  FIELDS(UIFight_AutoFightButton, sprite_on, sprite_off, label, particlesRotator, OnToggle)

  bool Value() const { return status; }
  void SetValue(bool value);
  void OnToggle() { SetValue(!status); }
  void SetParticles(bool isOn);

  void OnEnabled() override;

private:
  bool status = false;
};

/// Remembers for which step of the fight the server was asked to move: once for each.
class AutoFightManager {
public:
  explicit AutoFightManager(const Ref<UIFight_AutoFightButton>& button) : button(button) {}

  bool IsOn() const { return button && button->Value(); }
  bool CanAutoMove(int round, int countStep) const { return IsOn() && lastCountStep < countStep; }
  void DoAutoMove(int round, int countStep);
  /// A new fight begins; not every kind offers it.
  void Reset();

private:
  static bool IsOffered();

  const Ref<UIFight_AutoFightButton>& button;
  int lastRound = -1, lastCountStep = -1;
};
