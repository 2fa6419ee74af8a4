#include "fight/animation/AnimationSeries.h"

#include "engine/scene/Clock.h"
#include "engine/scene/Scene.h"
#include "fight/animation/card/CardMotions.h"
#include "fight/screen/cards/UIFightCard.h"
#include "fight/screen/panels/UIFightPlayBackControls.h"

void AnimationSeries::AddAssendAnimation(UIFightCard& target, float progress, float time) {
  AddFreeAction(
      [card = Ref(target), progress] {
        if (card) card->object().GetOrAdd<AnimationObjectAssend>().Play(*card, progress);
      },
      time);
}

void AnimationSeries::AddKickAnimation(UIFightCard& attacker, UIFightCard& defender, float time) {
  AddFreeAction(
      [from = Ref(attacker), to = Ref(defender)] {
        if (from) from->object().GetOrAdd<AnimationObjectKick>().Play(from, to);
      },
      time);
}

void AnimationSeries::InsertWait(int index, float time) {
  if (index >= 0 && index <= Count()) series.insert(series.begin() + index, {.wait_for_next = time});
}

Routine AnimationSeries::Start() {
  while (AnimationInProcess || isRunning) co_await NextFrame{};
  StopRoutines();  // this one too, but it still gets to the next line
  Run();
}

Routine AnimationSeries::Run() {
  int run = ++runs;
  AnimationInProcess = isRunning = true;
  while (!series.empty()) {
    while (UIFightPlayBackControls::IsPaused()) co_await NextFrame{};
    if (auto condition = series.front().condition; condition && !condition()) {
      series.pop_front();
      continue;
    }
    // What happens may add further steps, or end them all; an error in it must not hold up the fight.
    if (Action action = series.front().action) Guarded(this, "step of the fight", action);
    if (run != runs) co_return;
    while (series.front().wait_for_next > 0) {
      series.front().wait_for_next -= static_cast<float>(Clock::Delta());
      co_await NextFrame{};
    }
    series.pop_front();
  }
  Finish();
}

void AnimationSeries::Finish() { AnimationInProcess = isRunning = false; }

void AnimationSeries::Skip() {
  if (series.empty() || !series.front().skipAction) return;
  series.front().wait_for_next = 0;
  Action skip = series.front().skipAction;
  skip();
}

void AnimationSeries::Stop() {
  ++runs;
  StopRoutines();
  series.clear();
  Finish();
}

void AnimationSeries::OnEnabled() {
  if (clean_on_enable) series.clear();
}

/// Its routines end with it, so nobody else would let the others go on.
void AnimationSeries::OnDisabled() {
  if (isRunning) Finish();
}
