#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Particles.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/Tween.h"

class FlyingResourceContainer;

/// Sits on a reward: the reward bursts, and what was won flies to its place in the header, where the number counts up.
class FlyingResource : public Component {
public:
  std::string type;               // "gold", "silver", "keys", "exp", "gems", "avatar", "heart", "snowflake", "pumpkin"
  int sybType = 0, subType2 = 0;  // type and size of a gem
  Ref<ParticleEffect> firework;
  Ref<TweenAlpha> data_tween_alpha;  // the reward fades out as it bursts
  Ref<TweenScale> icon_tween_scale;  // and its icon blows up
  FIELDS(FlyingResource, type, sybType, subType2, firework, data_tween_alpha, icon_tween_scale)

  // In place of what belongs to the type.
  Ref<Object> another_target;
  Ref<Label> another_target_label;

  bool is_flying = false;

  void PlayWithExplosion(int res_count, bool auto_animate_label);
  /// Without a burst; what is none stays as it was.
  void Play(int res_count, Ref<ParticleEffect> particle, Ref<Object> trgt);
  /// The reward looks as if it had never burst.
  void Reset();

  /// Whether anything that this object holds is still on its way.
  static bool FliesFrom(const Object& holder);
  static void ChangeTextureGems(int type, int size, ParticleEffect& effect);

private:
  friend class FlyingResourceContainer;
  void ChooseByType(bool auto_animate_label);
  void ImplodeStarter(int res_count, bool with_explosion);
  Routine Explosion();

  Ref<ParticleEffect> particleSystem;
  Ref<Object> target;
  Ref<Label> target_label;
  std::function<void(ParticleEffect&)> _configureParticleSystem;
  Ref<FlyingResourceContainer> flyingContainer;
};

/// Carries the particles of one flight above all screens; the flight ends with it.
class FlyingResourceContainer : public Component {
public:
  void Set(FlyingResource& own);
  void StartProcess(int res_count, bool with_explosion);
  /// Cuts all flights short.
  static void DestroyAll();

  void OnCreated() override;
  void OnDestroyed() override;

private:
  struct Landing;
  Routine Implode(Ref<FlyingResource> resource, int res_count, bool with_explosion);
  Ref<TweenScale> CopyTarget(Object& target);

  Ref<FlyingResource> owner;
  static std::vector<Ref<Object>> registeredObjects;
};
