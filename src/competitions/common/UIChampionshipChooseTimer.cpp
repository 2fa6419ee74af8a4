/*
 * Shows the countdown to a fight as text and fires callbacks when it runs low or out.
 */
#include "competitions/common/UIChampionshipChooseTimer.h"

#include <cmath>

#include "text/Loc.h"

void UIChampionshipChooseTimer::Set(float time, bool force) {
  // With 20 seconds left and a `delta` of 2, 21 is taken and 25 ignored unless forced; a timer
  // that has run out takes any time.
  if (force || timer <= 0 || std::abs(time - timer) < delta) timer = time;
  UpdateText();
}

void UIChampionshipChooseTimer::OnFrame() {
  if (timer < time_edge && OnTimeEdge) OnTimeEdge();
  UpdateText();
}

void UIChampionshipChooseTimer::UpdateText() {
  CheckTimeout();
  label->SetText(Loc::Get("До начала боя осталось") + delimeter + TimeText());
}

void UIChampionshipChooseTimer::CheckTimeout() {
  if (timer >= 0) return;
  timer = 0;
  if (OnTimeout) OnTimeout();
}

std::string UIChampionshipChooseTimer::TimeText() const {
  // 65 seconds give 1:05, and so do 3665, as whole hours are dropped.
  auto seconds = static_cast<std::int64_t>(timer);
  return fmt::format("{}:{:02}", seconds / 60 % 60, seconds % 60);
}

void UIChampionshipChooseTimer_ForFight::UpdateText() {
  CheckTimeout();
  bool isNearEnd = timer < time_edge_f;
  if (!isNearEnd) timer_edge_scale->ToStart();
  else if (!timer_edge_scale->IsPlaying()) timer_edge_scale->Restart();
  timer_label->color = Color::Hex(isNearEnd ? 0xff8a7a : 0xffffff);
  timer_label->SetText(TimeText());
}
