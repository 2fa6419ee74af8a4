#pragma once

#include <vector>

#include "engine/layout/Fields.h"
#include "engine/widgets/Particles.h"
#include "engine/widgets/Sprite.h"

/// The stars of a card's evolution: two steps are a star, one is half a star.
class UIFightCardStars : public Component {
public:
  std::vector<Ref<Sprite>> goldStars;
  Ref<ParticleEffect> shine;
  Ref<Sprite> boost;  // its criticals come more often
  FIELDS(UIFightCardStars, goldStars, shine, boost)

  void Set(int evolution);
  void PlayStars();
  void SetColor(Color color);
  void SetCritBoostParticles(bool hasCritBoost, bool cardIsEnable);
};
