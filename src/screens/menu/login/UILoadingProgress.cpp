/*
 * Moves the login bar quickly up to the progress that was reported and then slowly on to the cap.
 * SetLoadProgress only stores these two goals; ProcessLoadIndicator does the moving, frame by
 * frame, through Creep. The static calls find the bar through the login panel and do nothing
 * without it.
 */
#include "screens/menu/login/UILoadingProgress.h"

#include <algorithm>

#include "base/Format.h"
#include "engine/scene/Clock.h"
#include "screens/menu/login/UILogin.h"
#include "shell/LoadingProgress.h"
#include "shell/StateMachine.h"

namespace {

/// The nearer the cap, the longer the bar waits for its next step.
double DelayBefore(float left) {
  constexpr struct {
    float left;
    double delay;
  } kDelays[] = {{0.03f, 2}, {0.06f, 0.8}, {0.09f, 0.4}, {0.12f, 0.2}};
  // The limits rise, so the first match is the tightest: 0.05 left gives 0.8 seconds, 0.5 left
  // falls through to 0.1.
  for (auto [upTo, delay] : kDelays)
    if (left <= upTo) return delay;
  return 0.1;
}

}  // namespace

Ref<UILoadingProgress> UILoadingProgress::Instance() {
  Ref<UILogin> login = PanelOf<UILogin>();
  return login ? login->loading_bar : nullptr;
}

void UILoadingProgress::SetLoadProgress(float real, float cap) {
  if (Ref<UILoadingProgress> bar = Instance()) bar->_SetLoadProgress(real, cap);
}

void UILoadingProgress::_SetLoadProgress(float real, float cap) {
  indicator_real = real;
  // A cap below the real value is lifted to it, so the bar never has to aim backwards.
  indicator_cap = std::max(real, cap);
  indicator_last_update = 0;
}

void UILoadingProgress::SetForcedRealValue() {
  Ref<UILoadingProgress> bar = Instance();
  if (!bar) return;
  bar->Set_fill_sv(bar->indicator_real);
  bar->indicator_last_update = 0.01;
}

void UILoadingProgress::Set_fill_sv(float value) {
  if (value == 0) return progress_bar->SetActive(false);
  if (value < V_cur_value) return;
  V_cur_value = LoadingProgress::progress_value = std::min(value, 1.0f);
  progress_bar->SetActive(true);
  progress_bar->SetValue(V_cur_value);
  progress_label->SetText(Format("{0}%", static_cast<int>(V_cur_value * 100)));
}

Routine UILoadingProgress::ProcessLoadIndicator() {
  while (V_cur_value != 1) {
    indicator_last_update -= Clock::Delta();
    if (indicator_last_update <= 0) Creep();
    co_await NextFrame();
  }
}

void UILoadingProgress::Creep() {
  // With 0.10 shown and 0.17 real, the bar steps to 0.15, waits 0.01 seconds, steps to 0.17 and
  // rests 0.25 before it creeps.
  if (indicator_real > V_cur_value) {
    Set_fill_sv(std::min(V_cur_value + 0.05f, indicator_real));
    indicator_last_update = V_cur_value < indicator_real ? 0.01 : 0.25;
  } else if (indicator_cap > V_cur_value) {
    Set_fill_sv(std::min(V_cur_value + 0.01f, indicator_cap));
    indicator_last_update += DelayBefore(indicator_cap - V_cur_value);
  } else {
    indicator_last_update += 1;
  }
}

void UILoadingProgress::ResetProgress() {
  StopRoutines();
  // Written directly, because Set_fill_sv refuses to go back.
  V_cur_value = LoadingProgress::progress_value = 0;
  SetLoadProgress(constLoadingStart, constLoadingStart);
}
