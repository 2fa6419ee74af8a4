#pragma once

#include "engine/scene/Routine.h"
#include "ui/toolkit/effects/idle/AnimationIdle.h"

/// Holds the idle animation of a small card. Small cards come in long lists, so it makes the animation a moment after
/// the card appears, and hides it while the card is under a `HideParticles` zone, or the player wants none.
class IdleContainer : public Component {
public:
  /// Set by the collection while it scrolls by itself at a player's first visit.
  static inline bool first_looking_in_process = false;

  /// `artSize` is the width of the card's art.
  void Set(int id, Vec2 artPosition, float artSize);

  void OnEnabled() override;
  void OnFrame() override;

private:
  void CreateSoon();
  Routine CreateDelayed();
  void Create();
  void Place();

  Ref<AnimationIdle> animIdle;
  int currentIdleId = 0, tempIdleId = 0;
  bool isHidden = false;
  float holderScale = 1;
  Vec2 pos;
  Routine creation;
};

/// Small cards under this widget show no idle animation: `<widget add="HideParticles" size="640 120"/>`.
class HideParticles : public Component {
public:
  static bool Covers(const Object& object);
  void OnEnabled() override;
  void OnDisabled() override;
};
