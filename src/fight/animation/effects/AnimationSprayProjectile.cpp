/*
 * Shows one jet for its time, then stops its particles and leaves them 2 seconds to fade before
 * the whole effect is destroyed.
 */
#include "fight/animation/effects/AnimationSprayProjectile.h"

#include "engine/widgets/Particles.h"
#include "fight/animation/effects/FightEffect.h"

void AnimationSprayProjectile::OnEnabled() {
  // Both directions start hidden; Spray shows the one it is given.
  for (const Ref<Object>& jet : object().Children()) jet->SetActive(false);
  if (hasBegun) FightEffect::DestroyAfter(object(), 0);  // it was hidden while it ran
}

Routine AnimationSprayProjectile::Spray(Ref<Object> jet) {
  hasBegun = true;
  jet->SetActive(true);
  co_await Seconds{time};
  for (const Ref<ParticleEffect>& particles : jet->GetAllBelow<ParticleEffect>()) particles->Stop();
  FightEffect::DestroyAfter(object(), 2);
}
