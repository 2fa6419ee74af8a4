/*
 * Plays a window's growing and fading, and turns a waiting sign in steps. Showing an inactive
 * object only activates it, and OnEnabled then calls Show again to start the tweens; Hide plays
 * the same two backwards. Both tweens are made at first use and kept.
 */
#include "ui/toolkit/dialogs/VandrelShowEffect.h"

#include <algorithm>

#include "engine/layout/Layout.h"
#include "engine/scene/Clock.h"
#include "shell/AudioManager.h"
#include "ui/toolkit/objects/GameTools.h"

LAYOUT_COMPONENT(VandrelShowEffect)
LAYOUT_COMPONENT(VandrelLoaderSpiner)

TweenScale& VandrelShowEffect::scaleTween() {
  if (!scale) {
    scale = object().Add<TweenScale>();
    scale->from = {0.25f, 0.25f};
    scale->to = {1, 1};
  }
  return *scale;
}

TweenAlpha& VandrelShowEffect::alphaTween() {
  if (!alpha) {
    alpha = object().Add<TweenAlpha>();
    alpha->from = 0;
    alpha->to = 1;
    alpha->onFinish.Add([this] {
      // The same handler runs after fading in and after fading out; only a value near 0 means the
      // object has gone and may be switched off.
      if (isDeactivateOnClose && alpha->Value() < 0.01f) object().SetActive(false);
    });
  }
  return *alpha;
}

void VandrelShowEffect::Show() {
  if (!object().IsActive()) {
    AudioManager::Play(AudioList::WindowOpen);
    object().SetActive(true);  // which shows it
    return;
  }
  GameTools::PlayTweenAnimationForward(Curves::Get("jumping"), animationSpeed, scaleTween());
  GameTools::PlayTweenAnimationForward(Curves::Get("fast_to_slow"), animationSpeed, alphaTween());
}

void VandrelShowEffect::Hide() { GameTools::JustPlayTweenAnimationReverse({scaleTween(), alphaTween()}); }

void VandrelShowEffect::HideWithSound() {
  PlayClose();
  Hide();
}

bool VandrelShowEffect::isOpenedStat() {
  return object().IsActive() && !scaleTween().IsPlaying() && object().scale == scaleTween().to;
}

void VandrelLoaderSpiner::OnFrame() {
  timer += static_cast<float>(Clock::Delta()) * speed;
  // A long frame makes up for several steps: at speed 10, a quarter of a second adds 2.5, which is
  // two steps with 0.5 left over. Step 3 of 12 stands at 90 degrees.
  while (timer > 1) {
    timer -= 1;
    step = (step + 1) % std::max(1, spinPositions);
    float turn = 360.f * static_cast<float>(step) / static_cast<float>(std::max(1, spinPositions));
    object().rotation.z = spinForward ? turn : -turn;
  }
}
