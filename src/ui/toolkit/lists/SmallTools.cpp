/*
 * Components that follow another label, widget or effect frame by frame, and one that replays
 * tweens when enabled. Text and colour are read afresh each time, so a change in the source shows
 * without any notice. MaterialPulse keeps the start value and the last seen time to recognise a
 * restart.
 */
#include "ui/toolkit/lists/SmallTools.h"

#include "engine/Clock.h"
#include "engine/Layout.h"
#include "engine/Material.h"
#include "engine/Particles.h"
#include "ui/toolkit/layout/GameTools.h"

LAYOUT_COMPONENT(VandrelTextClonner)
LAYOUT_COMPONENT(VandrelColorMixer)
LAYOUT_COMPONENT(StartTween)
LAYOUT_COMPONENT(MaterialPulse)

void VandrelTextClonner::OnFrame() {
  if (!labelParent) return;
  Label& own = object().GetOrAdd<Label>();
  own.SetFontSize(labelParent->FontSize());
  own.SetText(labelParent->Text());
  own.SetSize(labelParent->Width(), labelParent->Height());
  own.color = labelParent->color;
  own.depth = depthController < 0 ? labelParent->depth : depthController;
  object().position = labelParent->object().position;
}

void VandrelColorMixer::OnFrame() {
  if (!target || !object().widget()) return;
  // The product is scaled back to 0 to 255: 200 and 128 give about 100, and 255 leaves the other
  // value as it is.
  auto mix = [](auto a, auto b) { return static_cast<decltype(a)>(a * b / 255); };
  const Color &a = defaultColor, &b = target->color;
  object().widget()->color = {mix(a.r, b.r), mix(a.g, b.g), mix(a.b, b.b), mix(a.a, b.a)};
}

void StartTween::OnEnabled() {
  GameTools::Tweens tweens = object().GetAll<Tween>();
  GameTools::SetTweensToNull(true, tweens);
  GameTools::JustPlayTweenAnimationForward(tweens);
}

void MaterialPulse::OnStart() {
  Ref<ParticleEffect> effect = object().Get<ParticleEffect>();
  if (!effect) return;
  // A copy of its own, so that the changing number doesn't reach others that share the material.
  effect->material = effect->material ? effect->material->Copy() : std::make_shared<Material>();
  prpValue = prpValueBck = effect->material->Number(prpName);
}

void MaterialPulse::OnFrame() {
  Ref<ParticleEffect> effect = object().Get<ParticleEffect>();
  if (!effect || !effect->material) return;
  // A time that is not beyond the last one seen counts as a restart.
  bool beganAnew = effect->Time() <= particleTimeBck;
  particleTimeBck = effect->Time();
  if (!effect->IsPlaying() || beganAnew) {
    prpValue = prpValueBck;
    // With 0 here, a time above 0 counts as progress on the next frame.
    particleTimeBck = 0;
  } else if (prpValue <= prpValueMax) {
    // The limit is tested before the step, so the last step may end a little beyond it.
    prpValue += prpValueDynSpd * static_cast<float>(Clock::Delta());
  }
  effect->material->numbers[prpName] = prpValue;
}
