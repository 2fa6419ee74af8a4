/*
 * Raises a shield and breaks it, with sounds, particles and a shadow. Breaking leaves the object 5
 * seconds to fade before it is destroyed.
 */
#include "fight/animation/effects/AnimationShield.h"

#include "fight/animation/FightAnimation.h"
#include "fight/animation/FightSounds.h"
#include "fight/animation/effects/FightEffect.h"
#include "shell/AudioManager.h"

void AnimationShield::OnEnabled() {
  // A shield hidden while it was breaking goes as soon as it is shown again.
  if (is_disable) FightEffect::DestroyAfter(object(), 0);
}

void AnimationShield::ActivateShield() {
  AudioManager::Play(FightSounds::ShieldUp);
  is_disable = false;
  shadow->from = 0;
  shadow->Restart();
  Activating();
}

Routine AnimationShield::Activating() {
  co_await Seconds{2};
  for (const Ref<ParticleEffect>& particles : activation_particles) particles->Stop();
}

void AnimationShield::DisableShield() {
  AudioManager::Play(FightSounds::Shatter);
  is_disable = true;
  for (const auto* list : {&activation_particles, &core_particles})
    for (const Ref<ParticleEffect>& particles : *list) particles->Stop();
  shadow->Restart(false);
  FightEffect::DestroyAfter(object(), 5);
  // Handed over just now, so that stopping the animation clears a broken shield but leaves a whole
  // one.
  FightAnimation::Collect(object());
}
