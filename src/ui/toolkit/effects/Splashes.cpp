/*
 * Plays short one-off effects: a victory title, cards appearing, a clock that speeds up and a
 * trail that is cleared at the start. Most just pass their tweens on to shared helpers, while the
 * clock's boost is a timed routine.
 */
#include "ui/toolkit/effects/Splashes.h"

#include "engine/layout/Layout.h"

LAYOUT_COMPONENT(TrailFix)

void EpicWinSplash::Show(const std::string& text) {
  title->SetText(text);
  object().SetActive(true);
}

void Championship_Anim3CardsShow::Init() {
  for (const Ref<Tween>& tween : GameTools::Tweens{tweens_alpha, tweens_scale}) tween->duration = duration;
}

void Championship_Anim3CardsShow::Play() {
  Init();
  GameTools::JustPlayTweenAnimationForward({tweens_alpha, tweens_scale});
}

void Championship_Anim3CardsShow::Skip() { GameTools::SetTweensToNull(false, {tweens_alpha, tweens_scale}); }

void ClockAnimation::Init() { hands.AddTweeners({arrow.begin(), arrow.end()}); }

void ClockAnimation::PlayTimeBoost() {
  // A second boost replaces the first, whose end would otherwise slow the hands too early.
  clockBoost.Stop();
  clockBoost = ClockBoost();
}

Routine ClockAnimation::ClockBoost() {
  constexpr float kFourTimesAsFast = 0.25f;
  for (const Ref<ParticleEffect>& effect : particles) effect->Play();
  // The factor scales durations, so a quarter means four times the speed, kept for 0.3 + 0.6 = 0.9
  // seconds.
  hands.SetScaleFactor(kFourTimesAsFast);
  scaleClockAnimation->PlayForward();
  co_await Seconds{0.3};
  scaleClockAnimation->PlayReverse();
  co_await Seconds{0.6};
  ResetArrowsSpeed();
}

void TrailFix::OnStart() {
  if (Ref<ParticleEffect> trail = object().Get<ParticleEffect>()) trail->Clear();
}
