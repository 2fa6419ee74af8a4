#pragma once

#include <vector>

#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Particles.h"
#include "engine/widgets/Sprite.h"

class SmallCard;

/// A card's gem swells and settles; without `isAnimate` it only comes to rest.
void PopGem(Sprite& gem, bool isAnimate);

/// Light gathers on a small card and bursts; in that moment the card changes.
class SmallCardBurst : public Component {
public:
  Ref<Object> particlesHolder;
  Ref<ParticleEffect> particle_bright;
  std::vector<Ref<ParticleEffect>> particle_explosions;
  FIELDS(SmallCardBurst, particlesHolder, particle_bright, particle_explosions)

protected:
  void Burst(std::function<void()> change);

private:
  Routine Play(std::function<void()> change);
};

class UISmallCardQualityUp : public SmallCardBurst {
public:
  void Show(Ref<SmallCard> card, int newQuality);
  static Color GetGemColor(int quality);
  static ParticleEffect::Gradient GetGemGradient(int quality);
};

class UISmallCardEvolutionUp : public SmallCardBurst {
public:
  void Show(Ref<SmallCard> card, int newEvolution);
};
