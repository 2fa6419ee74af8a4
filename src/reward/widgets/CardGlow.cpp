/*
 * Runs the particle effects around a card: a burst from all effects below one object, and a glow
 * whose sparks grow denser for a set time while a halo swells and then fades back.
 */
#include "reward/widgets/CardGlow.h"

void LevelUpParticle::Play() {
  if (particles.empty()) particles = object().GetAllBelow<ParticleEffect>();
  for (const Ref<ParticleEffect>& effect : particles) effect->Play();
}

void LevelUpParticle::Clear() {
  for (const Ref<ParticleEffect>& effect : particles) {
    effect->Stop();
    effect->Clear();
  }
}

void NewCardGlowAnimation::Show() {
  glow->rate = 5;
  glow->life = 2;
  glow->Play();
}

void NewCardGlowAnimation::TurnCardGlow(float duration) { TurnGlowProcess(duration, 100); }

Routine NewCardGlowAnimation::TurnGlowProcess(float duration, float emissionRate) {
  glow->life = 0.7f;
  glow->rate = emissionRate;
  if (!glow->IsPlaying()) glow->Play();
  halo->PlayForward();
  co_await Seconds{duration};
  // With rate 0 no new sparks come, while the effect itself isn't stopped.
  glow->rate = 0;
  halo->PlayReverse();
}

void NewCardGlowAnimation::Hide() {
  // A turn still waiting would otherwise play the halo back after the hide.
  StopRoutines();
  glow->Stop();
  halo->ToStart();
}
