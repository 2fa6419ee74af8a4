#pragma once

#include "engine/widgets/Controls.h"
#include "shell/EventList.h"
#include "shell/Overlays.h"

/// Knows when the screen last changed, so that a tap meant for the old screen doesn't hit the new one.
class UIMisclickProtectionSingleton : public Singleton<UIMisclickProtectionSingleton> {
public:
  float DisableInteractivityPeriodSec = 0.5f;
  bool IsInteractivityAllowed() const;
  void OnCreated() override;

private:
  double _lastChangeStateTime = 0;  // of the game's clock
};

/// Beside a button: swallows its taps right after a change of the screen, and right after the button has appeared.
class UIMisclickProtection : public Component {
public:
  Ref<Button> Target;  // the one of its own object without one
  void OnCreated() override;
  void OnEnabled() override;

private:
  void OnClick();

  Actions guarded;
  double shownAt = 0;                             // by the game's clock
  bool _isSimpleImplementationNotEnough = false;  // the button got more to do than is guarded here
};
