/*
 * Clones a particle effect's settings onto a new child object, so that one pattern can serve many
 * flights.
 */
#include "app/hud/UIParticles.h"

ParticleEffect& UIParticles::Copy(const ParticleEffect& effect, Object& parent) {
  auto& copy = parent.AddChild(effect.object().name).Add<ParticleEffect>();
  // A setting added to ParticleEffect must be copied here too.
  copy.color = effect.color;
  copy.art = effect.art;
  copy.rate = effect.rate;
  copy.burst = effect.burst;
  copy.life = effect.life;
  copy.speed = effect.speed;
  copy.angle = effect.angle;
  copy.spread = effect.spread;
  copy.gravity = effect.gravity;
  copy.size = effect.size;
  copy.seconds = effect.seconds;
  copy.loop = effect.loop;
  return copy;
}
