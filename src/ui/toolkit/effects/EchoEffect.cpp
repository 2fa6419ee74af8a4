/*
 * Leaves fading copies of a moving sprite behind it, taken from a shared pool. Starting the effect
 * runs a routine that spawns a copy at a set interval until its time is up. Every copy fades
 * through its own tween, counts its own life and then hands itself back. The pool keeps the
 * showing copies in order of age, so that a full pool can give up the oldest.
 */
#include "ui/toolkit/effects/EchoEffect.h"

#include <algorithm>

#include "engine/scene/Clock.h"

void EchoSprite::OnCreated() {
  currentSprite = object().GetOrAdd<Sprite>();
  fade = object().GetOrAdd<TweenAlpha>();
  fade->to = 0;
}

void EchoSprite::Set(const Sprite& source, Color color, int depth, float life) {
  currentSprite->SetPicture(source.picture());
  currentSprite->SetSize(source.Width(), source.Height());
  currentSprite->mirror = source.mirror;
  currentSprite->color = color;
  currentSprite->depth = depth;
  fade->duration = lifeTime = life;
}

void EchoSprite::UnloadSprite() {
  if (currentSprite) currentSprite->SetPicture(nullptr);
}

void EchoSprite::OnEnabled() {
  timer = 0;
  fade->Restart();
}

void EchoSprite::OnFrame() {
  timer += static_cast<float>(Clock::Delta());
  if (timer > lifeTime) Deactivate();
}

void EchoSprite::Deactivate() {
  if (auto pool = EchoPool::Instance()) pool->ReturnToPool(*this);
}

void EchoPool::OnCreated() {
  Pool::OnCreated();
  if (!make) make = [](Object& parent) -> EchoSprite& { return parent.AddChild("echo").Add<EchoSprite>(); };
}

Ref<EchoSprite> EchoPool::Spawn() {
  // Echoes destroyed along with their parent are dropped first, or they would still count towards
  // `maxSize`.
  std::erase_if(fading, [](const Ref<EchoSprite>& echo) { return !echo; });
  if (maxSize > 0 && static_cast<int>(fading.size()) >= maxSize) ReturnToPool(fading.front());
  Ref<EchoSprite> echo = Pool::Spawn();
  fading.push_back(echo);
  return echo;
}

void EchoPool::ReturnToPool(Ref<EchoSprite> used) {
  if (!used) return;
  std::erase(fading, used);
  used->UnloadSprite();
  Pool::ReturnToPool(used);
}

void EchoEffect::StartEcho(Ref<Sprite> originalArt, float time) {
  echoArt = originalArt;
  echoAnimation.Stop();
  echoAnimation = EchoEffectAnimation(time);
}

Routine EchoEffect::EchoEffectAnimation(float time) {
  co_await Seconds{startDelay};
  for (float sinceLast = 0; time > 0;) {
    float delta = static_cast<float>(Clock::SmoothDelta());
    time -= delta;
    sinceLast += delta;
    // Counting restarts from zero, so a frame spawns one echo at most: with 0.1 between spawns and
    // frames of 0.04, one appears every third frame.
    if (sinceLast >= timeBtwSpawns) {
      SpawnEcho();
      sinceLast = 0;
    }
    co_await NextFrame();
  }
}

/// Beside its own object, where that is now.
void EchoEffect::SpawnEcho() {
  constexpr int kDepth = 10;
  constexpr float kLife = 0.6f;
  auto pool = Pool<EchoSprite>::Instance();
  if (!pool || !echoArt || !object().Parent()) return;
  Ref<EchoSprite> echo = pool->Spawn();
  echo->Set(*echoArt, spriteColor, kDepth, kLife);
  // Hanging it on the moving object for a moment gives it the same place, turn and size; under the
  // parent it then stays where it is while the object moves on.
  echo->object().SetParent(object(), false);
  echo->object().position = {};
  echo->object().rotation = {};
  echo->object().scale = {1, 1};
  echo->object().SetParent(*object().Parent(), true);
  echo->SetActive(true);
}
