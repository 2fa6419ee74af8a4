#pragma once

#include "engine/scene/Ref.h"

class UIFightCard;

/// Decides how a card dies: executioners, sacrifices and blows that have grown in the fight break it to pieces.
struct DeathAnimation {
  Ref<UIFightCard> attacker, target;  // none for a spell

  bool IsEpicAnimation() const;
};
