#pragma once

#include "engine/scene/Routine.h"
#include "engine/widgets/Tween.h"

class UIFightCard;

/// Lets its object hop about its place by chance.
class AnimationObjectTremor : public Component {
public:
  float delta = 0.2f;  // seconds for a hop
  float power = 5;     // how far

  void Play();
  void Stop();
  void OnCreated() override { Init(); }
  void OnFrame() override;

private:
  void Init();

  Ref<TweenPosition> tween;
  Vec2 start_pos;
  bool isPlaying = false;
  float timer = 0;
};

/// Lets its object quiver and rock: a card that can be aimed at, or was hit.
class AnimationObjectTremor_v02 : public Component {
public:
  float delta = 0.2f;  // seconds for a swing

  void Play();
  void Stop();
  bool IsPlaying() const { return tween && tween->IsPlaying(); }
  Routine PlayTimeDelta(float time);
  /// The angles between which it rocks.
  void SetTweenRotation(float from, float to);
  void OnCreated() override { Init(); }

private:
  void Init();
  void Rebase();

  Ref<TweenPosition> tween;
  Ref<TweenRotation> tween_rotation;
  Ref<UIFightCard> fight_card;
};
