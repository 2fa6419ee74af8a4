/*
 * Holds small effects that need no caller: tweens that restart whenever their object is enabled,
 * and a material number that climbs while a particle effect plays.
 */
#include "ui/toolkit/effects/SelfPlaying.h"

#include "engine/drawing/Material.h"
#include "engine/layout/Layout.h"
#include "engine/scene/Clock.h"
#include "engine/widgets/Particles.h"
#include "engine/widgets/Tween.h"
#include "ui/toolkit/effects/LevelProgresShine.h"
#include "ui/toolkit/objects/GameTools.h"

LAYOUT_COMPONENT(StartTween)
LAYOUT_COMPONENT(MaterialPulse)
LAYOUT_COMPONENT(LevelProgresShine)

void StartTween::OnEnabled() {
  GameTools::Tweens tweens = object().GetAll<Tween>();
  GameTools::SetTweensToNull(true, tweens);
  GameTools::JustPlayTweenAnimationForward(tweens);
}

void MaterialPulse::OnStart() {
  Ref<ParticleEffect> effect = object().Get<ParticleEffect>();
  if (!effect) return;
  // The copy keeps the pulse from showing on whatever else uses the same material.
  effect->material = effect->material ? effect->material->Copy() : std::make_shared<Material>();
  prpValue = prpValueBck = effect->material->Number(prpName);
}

void MaterialPulse::OnFrame() {
  Ref<ParticleEffect> effect = object().Get<ParticleEffect>();
  if (!effect || !effect->material) return;
  // A clock that hasn't moved forward since the last frame means that the effect has started over,
  // so the number returns to its first value.
  bool beganAnew = effect->Time() <= particleTimeBck;
  particleTimeBck = effect->Time();
  if (!effect->IsPlaying() || beganAnew) {
    prpValue = prpValueBck;
    particleTimeBck = 0;
  } else if (prpValue <= prpValueMax) {
    // The limit is checked before adding, so the last step may end slightly above `prpValueMax`.
    prpValue += prpValueDynSpd * static_cast<float>(Clock::Delta());
  }
  effect->material->numbers[prpName] = prpValue;
}
