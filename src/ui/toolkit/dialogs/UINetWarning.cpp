/*
 * Decides when the mark of a slow connection shows and what time stands in it. Static calls
 * collect reports and push back the moment when the mark goes out; OnFrame compares it with the
 * clock and lets ShowPing turn the collected times into an average.
 */
#include "ui/toolkit/dialogs/UINetWarning.h"

#include <numeric>

#include "base/Format.h"
#include "engine/scene/Clock.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/objects/GameTools.h"

namespace {
constexpr std::size_t kWarnings = 3;
constexpr double kWithinSeconds = 15;
constexpr double kGraceSeconds = 2;
constexpr float kAsleep = 60;  // no line is that slow: the phone was put away meanwhile
}  // namespace

void UINetWarning::KeepShown() {
  timer_show_warning = Clock::Real() + show_time;
  PanelOf<UINetWarning>();  // from now on there is one
}

void UINetWarning::ShowWarning(bool is_uniq) {
  auto& times = timer_last_warnings;
  if (is_uniq) times.push_back(Clock::Real());
  if (times.size() > kWarnings) times.erase(times.begin(), times.end() - kWarnings);
  // Reports at 0, 7 and 15 seconds show the mark, those at 0, 7 and 16 don't. A call that isn't
  // unique adds no time but can still prolong the mark.
  if (times.size() == kWarnings && times.back() - times.front() <= kWithinSeconds) KeepShown();
}

void UINetWarning::SetPing(float value) {
  if (value > kAsleep) return;
  KeepShown();
  ping_values.push_back(value);
}

void UINetWarning::OnCreated() { GameTools::SetObjActive(label, false); }

void UINetWarning::OnFrame() {
  bool isOn = Clock::Real() < timer_show_warning;
  if (isOn) ShowPing();
  GameTools::SetObjActive(label, isOn && !showBlock);
}

void UINetWarning::ShowPing() {
  if (ping_values.empty()) {
    // The last average stays for a while: shown at 10, it gives way to the waiting sign only after
    // 10 + 2 + 2 = 14.
    if (Clock::Real() - timer_next_reset <= kGraceSeconds) return;
    ping_label->SetText("");
    GameTools::SetObjActive(wait_indicator);
    return;
  }
  // Values of 3.5 and 4.5 seconds give 4000 ms; then the collection starts anew.
  double average =
      std::accumulate(ping_values.begin(), ping_values.end(), 0.0) / static_cast<double>(ping_values.size());
  ping_values.clear();
  ping_label->SetText(Format(Loc::Get("({0} мс)"), static_cast<int>(average * 1000)));
  GameTools::SetObjActive(wait_indicator, false);
  timer_next_reset = Clock::Real() + show_time;
}
