#pragma once

#include <string>

#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Particles.h"
#include "ui/toolkit/objects/GameTools.h"
#include "ui/toolkit/timers/Countdowns.h"

/// A title over everything after a splendid victory.
class EpicWinSplash : public Component {
public:
  Ref<Label> title;
  FIELDS(EpicWinSplash, title)
  void Show(const std::string& text);
  void Hide() { object().SetActive(false); }
};

/// Three cards to choose from appear together.
class Championship_Anim3CardsShow : public Component {
public:
  float duration = 0.25f;
  GameTools::Tweens tweens_alpha, tweens_scale;
  FIELDS(Championship_Anim3CardsShow, duration)
  /// Gives every tween the duration.
  void Init();
  void Play();
  /// They are there at once.
  void Skip();
  bool IsPlaying() const { return !tweens_alpha.empty() && tweens_alpha.front()->IsPlaying(); }
};

/// Fades in while a fight is being waited for.
class Championship_AnimStart : public Component {
public:
  Ref<TweenAlpha> tween_alpha;
  FIELDS(Championship_AnimStart, tween_alpha)
  void Play() { tween_alpha->Restart(); }
};

/// A clock whose hands race for a moment when its time is shortened.
class ClockAnimation : public Component {
public:
  Ref<TweenScale> scaleClockAnimation;
  std::vector<Ref<TweenRotation>> arrow;
  std::vector<Ref<ParticleEffect>> particles;
  FIELDS(ClockAnimation, scaleClockAnimation, arrow, particles)

  void PlayTimeBoost();
  void Init();
  void ResetArrowsSpeed() { hands.ResetScaleFactor(); }
  void OnCreated() override { Init(); }
  void OnEnabled() override { ResetArrowsSpeed(); }

private:
  Routine ClockBoost();
  ScaleableTweenerGroup hands;
  Routine clockBoost;
};

/// Sparks that its object drew before it was moved here are gone.
class TrailFix : public Component {
public:
  void OnStart() override;
};
