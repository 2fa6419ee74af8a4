/*
 * Passes flipping, greying, hiding and scaling from one holder to the particle and picture parts
 * below it. AnimationIdle looks its parts up on the first call and keeps that list, so the parts
 * have to be in place before then. Particle parts change their effect and object directly, while
 * picture parts also have tweens running, whose ends must be changed along with the object. Both
 * remember their first colour so that they can come back from grey.
 */
#include "ui/toolkit/effects/idle/AnimationIdle.h"

#include "data/Conf.h"
#include "engine/layout/Layout.h"
#include "engine/system/SettingsStore.h"
#include "shell/SaveManager.h"
#include "ui/toolkit/effects/AnimationCurvesCollection.h"

LAYOUT_COMPONENT(IdleParticle)
LAYOUT_COMPONENT(IdleTween)

namespace {

constexpr Color kDeactivated{102, 102, 102, 255};

bool IsDeviceSpared() {
  return !Conf::CheckSystemRequirements() || SettingsStore::GetInt(SaveManager::Keys::ResourcesEconomyMod, 1) != 1;
}

Pivot Mirrored(Pivot pivot) {
  int index = static_cast<int>(pivot);  // in rows of three
  // The row stays and the column is turned round: index 3 becomes 5, and 4 stays 4.
  return static_cast<Pivot>(index / 3 * 3 + 2 - index % 3);
}

void ToAndFro(Tween& tween) {
  tween.style = Tween::Style::PingPong;
  tween.curve = AnimationCurvesCollection::Normal();
}

}  // namespace

void AnimationIdle::Set(bool flip, bool isEnable, bool isHidden, float scale) {
  // Flip turns over what it finds instead of setting a side, so a second call with `true` turns
  // the parts back.
  Flip(flip);
  Enable(isEnable);
  Hidden(isHidden);
  SetScale(scale);
}

void AnimationIdle::Flip(bool isFlip) {
  for (const auto& part : Parts()) part->Flip(isFlip);
}
void AnimationIdle::Enable(bool isEnable) {
  for (const auto& part : Parts()) part->Enable(isEnable);
}
void AnimationIdle::Hidden(bool isHidden) {
  for (const auto& part : Parts()) part->Hidden(isHidden);
}
void AnimationIdle::SetScale(float scale) {
  for (const auto& part : Parts()) part->SetScale(scale);
}

const std::vector<Ref<IAnimationIdle>>& AnimationIdle::Parts() {
  if (!idleAnimations) idleAnimations = object().GetAllBelow<IAnimationIdle>(false);
  return *idleAnimations;
}

void IdleParticle::OnCreated() {
  notShowThisAnimation = isHide && IsDeviceSpared();
  // The flag outlives this call: the other methods check it, or Hidden(false) would bring the part
  // back.
  if (notShowThisAnimation) object().SetActive(false);
}

void IdleParticle::Flip(bool isFlip) {
  if (notShowThisAnimation || !isFlip) return;
  object().position.x *= -1;
  if (flipVelocityOverLifetime) Particles().wind = Particles().wind * -1.f;
  if (flipParticleObject) object().scale.x *= -1;
  if (flipParticleObjectRotation) object().rotation.z *= -1;
}

void IdleParticle::Enable(bool isEnable) {
  if (notShowThisAnimation || !deactivateColorOverLifetime) return;
  // Taken before the first greying, and once only, or a second Enable(false) would save the grey
  // as the default.
  if (!defaultStartColor) {
    defaultStartColor = Particles().color;
    defaultGradientOverLifetime = Particles().colorOverLife;
  }
  Particles().colorOverLife = isEnable ? defaultGradientOverLifetime : ParticleEffect::Gradient();
  Particles().color = isEnable ? *defaultStartColor : kDeactivated;
}

void IdleParticle::Hidden(bool isHidden) {
  if (!notShowThisAnimation) object().SetActive(!isHidden);
}

void IdleParticle::SetScale(float scale) {
  // Keeps the sign that Flip may have given: a flipped part at scale 2 gets -2 across and 2 down.
  if (!notShowThisAnimation) object().scale = {object().scale.x < 0 ? -scale : scale, scale};
}

void IdleTween::Prepare() {
  // `sprite` also marks that the set-up is done. Flip and Enable may come before OnStart, and they
  // need the tweens and the default colour.
  if (sprite) return;
  sprite = object().Get<Sprite>();
  defaultColor = sprite->color;
  if (driftX != 0 || driftY != 0)
    ToAndFro(TweenPosition::Begin(object(), period, object().position + Vec2{driftX, driftY}));
  if (swing != 0) {
    // Begin is given only the end of the turn, so the start is set here: a swing of 5 goes from -5
    // to 5.
    object().rotation.z = -swing;
    ToAndFro(TweenRotation::Begin(object(), period, {0, 0, swing}));
  }
  if (faintest != 1) ToAndFro(TweenAlpha::Begin(object(), period, faintest));
}

void IdleTween::Flip(bool isFlip) {
  if (!isFlip) return;
  Prepare();
  object().position.x *= -1;
  object().rotation.z *= -1;
  sprite->mirror = sprite->mirror == Mirror::Horizontal ? Mirror::None : Mirror::Horizontal;
  sprite->pivot = Mirrored(sprite->pivot);
  // The tween has its own ends, so mirroring the position alone wouldn't last: a drift from 10 to
  // 14 becomes one from -10 to -14.
  if (Ref<TweenPosition> drift = object().Get<TweenPosition>()) {
    drift->from.x *= -1;
    drift->to.x *= -1;
  }
  // The ends lie equally far to either side, so swapping them is the same as mirroring both.
  if (Ref<TweenRotation> turn = object().Get<TweenRotation>()) std::swap(turn->from.z, turn->to.z);
}

void IdleTween::Enable(bool isEnable) {
  Prepare();
  sprite->color = isEnable ? defaultColor : kDeactivated;
}
