/*
 * Runs effects that last for an open number of events, and a cross-fade between pictures. A loop
 * animation starts its sound and its own Play together; stopping calls its Stop, waits out the
 * delay and then hides the object, which also silences the sound. The controller finds such
 * animations by tag, while the portal runs by itself from its list of art.
 */
#include "ui/toolkit/effects/LoopAnimation.h"

#include <algorithm>
#include <cmath>

#include "base/Lines.h"
#include "engine/layout/Layout.h"
#include "engine/scene/Clock.h"
#include "shell/AudioManager.h"

LAYOUT_COMPONENT(TweenerLoopAnimation)
LAYOUT_COMPONENT(ParticlesLoopAnimation)
LAYOUT_COMPONENT(FightLoopAnimationController)
LAYOUT_COMPONENT(PortalAnimation)

void LoopAnimation::SetCounter(int left) {
  counter = left;
  if (counter < 1) StopPlaying();
}

void LoopAnimation::StartPlaying(Vec2 position) {
  object().position = position;
  object().SetActive(false);  // so that all below begins anew
  object().SetActive(true);
  // A wind-down left over from the last run would otherwise hide the object in the middle of this
  // one.
  ending.Stop();
  sound.SetClip(AudioManager::ClipOf(soundName));
  sound.SetLoop(true);
  sound.SetVolume(AudioManager::SoundsVolume());
  sound.Play();
  Play();
}

void LoopAnimation::StopPlaying() {
  ending.Stop();
  ending = WindDown();
}

Routine LoopAnimation::WindDown() {
  Stop();
  co_await Seconds{stopDelay};
  object().SetActive(false);
}

void LoopAnimation::OnDisabled() {
  sound.Stop();
  // This also runs when a parent is hidden; switching the object itself off keeps the effect from
  // coming back when the parent is shown again.
  object().SetActive(false);
}

void TweenerLoopAnimation::Play() {
  if (tweens.empty()) tweens = object().GetAllBelow<Tween>(false);
  GameTools::SetTweensToNull(true, tweens);
  GameTools::JustPlayTweenAnimationForward(tweens);
}
void TweenerLoopAnimation::Stop() { GameTools::JustPlayTweenAnimationReverse(tweens); }

void ParticlesLoopAnimation::SetLooping(bool loops) {
  for (const Ref<ParticleEffect>& effect : object().GetAllBelow<ParticleEffect>()) {
    // With looping off the effect isn't cut short: particles already out can finish during
    // `stopDelay`.
    effect->loop = loops;
    if (loops) effect->Play();
  }
}

Ref<LoopAnimation> FightLoopAnimationController::GetAnimation(std::string_view tag) {
  if (animations.empty()) animations = object().GetAllBelow<LoopAnimation>();
  if (tag.empty()) return nullptr;
  for (const Ref<LoopAnimation>& animation : animations)
    if (animation && animation->animationTag == tag) return animation;
  return nullptr;
}

void FightLoopAnimationController::Hide() {
  for (const Ref<LoopAnimation>& animation : animations) GameTools::SetObjActive(animation, false);
}

void PortalAnimation::OnStart() {
  uiSprFirst = object().Get<Sprite>();
  for (std::string_view art : Split(frames, ' '))
    if (!art.empty()) sprFrames.emplace_back(art);
  if (sprFrames.size() < 2 || !uiSprFirst) return object().Destroy();
  ShowFrames();
}

void PortalAnimation::ShowFrames() {
  uiSprFirst->SetArt(sprFrames[currentFrame]);
  uiSprSecond->SetArt(sprFrames[(currentFrame + 1) % sprFrames.size()]);
}

void PortalAnimation::OnFrame() {
  if (speedOfAnimation <= 0) return;
  frameProgress += static_cast<float>(Clock::Delta()) / speedOfAnimation;
  if (frameProgress >= 1) {
    frameProgress -= std::floor(frameProgress);
    // The second picture was fully opaque here and now becomes the first, also opaque, so the
    // change can't be seen. A long frame still moves on by one picture only.
    currentFrame = (currentFrame + 1) % sprFrames.size();
    ShowFrames();
  }
  float left = 1 - frameProgress;
  // Both curves stay high in the middle, so the pair never looks thin: halfway, each alpha is 1 -
  // 0.25 = 0.75.
  uiSprSecond->alpha = 1 - left * left;
  uiSprFirst->alpha = 1 - frameProgress * frameProgress;
}
