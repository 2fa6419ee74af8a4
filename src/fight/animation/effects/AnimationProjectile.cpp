/*
 * Runs one shot in order: flare, flight, impact with its sound, then the finish action. The parts
 * are children looked up on creation and hidden until their turn. A missing part skips its step,
 * so without a projectile the impact follows at once.
 */
#include "fight/animation/effects/AnimationProjectile.h"

#include "engine/layout/Layout.h"
#include "engine/widgets/Particles.h"
#include "fight/animation/Motion.h"
#include "fight/animation/effects/AnimationSoundPlayer.h"
#include "fight/animation/effects/FightEffect.h"

LAYOUT_COMPONENT(AnimationRemovableCore)

namespace {

constexpr float kFlareLife = 2, kTrailLife = 0.4f, kImpactLife = 4;  // seconds

void Show(Object& part, Vec2 place, float angle) {
  part.position = place;
  part.rotation.z = angle;
  part.SetActive(true);
}

}  // namespace

void AnimationProjectile::OnCreated() {
  flare_object = object().Find("flare");
  projectile_template = object().Find("projectile");
  impact_template = object().Find("impact");
  for (const Ref<Object>& part : object().Children()) part->SetActive(false);
}

Routine AnimationProjectile::Play(FightShootingRange::Settings settings) {
  Vec2 start = object().ToLocal(settings.start_point->WorldPosition());
  Vec2 origin = start + settings.offset, finish = settings.finish_point;
  // The direction from the finish back to the origin; parts that don't need rotation are shown at
  // 0 instead.
  float backward = Motion::AngleOf(origin - finish);
  if (flare_object) {
    Show(*flare_object, start, need_rotation_flare ? backward : 0);
    FightEffect::DestroyAfter(*flare_object, kFlareLife);
  }
  if (Ref<Object> flying = projectile_template) {
    Show(*flying, origin, need_rotation ? backward : 0);
    co_await Motion::Play(time, [=](float part) { flying->position = Mix(origin, finish, part); });
    // The core vanishes at once, but particles are stopped rather than hidden, so those already
    // out can fade during the trail's life.
    if (auto core = flying->GetBelow<AnimationRemovableCore>()) core->SetActive(false);
    for (const Ref<ParticleEffect>& trail : flying->GetAllBelow<ParticleEffect>()) trail->Stop();
    FightEffect::DestroyAfter(*flying, kTrailLife);
  }
  ShowImpact(finish, settings.rotateImpactZ);
  // FightShootingRange::Play spawns the shot with no lifetime, as the flight's length is known
  // here. Its end is set once the impact shows.
  FightEffect::DestroyAfter(object(), kImpactLife);
  if (settings.finish_action) settings.finish_action();
}

void AnimationProjectile::ShowImpact(Vec2 place, float angle) {
  if (impact_template) Show(*impact_template, place, angle);
  if (auto sounds = object().Get<AnimationSoundPlayer>()) sounds->PlayAttachedAnimation();
}
