#pragma once

#include <deque>

#include "engine/scene/Routine.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/Tween.h"
#include "shell/Deferred.h"

/// A picture that fades where it was left, and goes back to the pool.
class EchoSprite : public Component {
public:
  void Set(const Sprite& source, Color color, int depth, float life);
  void UnloadSprite();
  /// Back to the pool.
  void Deactivate();

  void OnCreated() override;
  void OnEnabled() override;
  void OnFrame() override;

private:
  Ref<Sprite> currentSprite;
  Ref<TweenAlpha> fade;
  float timer = 0, lifeTime = 0;
};

/// With a largest size, the oldest echo is taken back for a new one.
class EchoPool : public Pool<EchoSprite> {
public:
  int maxSize = 0;  // 0: as many as are needed

  Ref<EchoSprite> Spawn() override;
  void ReturnToPool(Ref<EchoSprite> used) override;
  void OnCreated() override;

private:
  std::deque<Ref<EchoSprite>> fading;  // the oldest first
};

/// Leaves echoes of a moving picture behind.
class EchoEffect : public Component {
public:
  float timeBtwSpawns = 0.1f, startDelay = 0;
  Color spriteColor{255, 255, 255, 140};

  void StartEcho(Ref<Sprite> originalArt, float time);

private:
  Routine EchoEffectAnimation(float time);
  void SpawnEcho();
  Ref<Sprite> echoArt;
  Routine echoAnimation;
};
