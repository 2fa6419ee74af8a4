#pragma once

#include "base/Json.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

/// Asks what the safe holds after a reward; when that has grown, the reward screen shows it before it closes.
class SafeRequest : public Component {
public:
  Routine SendSafeRequest();

  // For testers.
  Routine SendResetSafe();
  Routine SendResetNominalSafe(int nominal);
};
