/*
 * Sets the header's gold, silver and key labels at once or counts them to a new value. For a label
 * that is counting, aims holds a weak pointer to the final number; the running routine owns that
 * number, so it disappears when the count ends. Changes are reckoned from this aim rather than
 * from the number on show, and a newer count on a label makes the older one stop.
 */
#include "app/hud/HeaderResources.h"

#include <algorithm>

#include "app/popups/UINewLevel.h"
#include "base/SafeMath.h"
#include "engine/scene/Clock.h"

namespace {

// Clamping part makes the last step land exactly on the end value, even when a frame overshoots
// the time.
int MixWhole(int from, int to, double part) {
  return static_cast<int>(from + (static_cast<double>(to) - from) * std::clamp(part, 0.0, 1.0));
}

int NumberIn(const Label& label) {
  int number = 0;
  FormatStringTool::TryParseWithSpaces(label.PlainText(), number);
  return number;
}

}  // namespace

int HeaderResources::GoldToShow() { return SafeSub(PanelData::current.gold, UINewLevel::PendingGold()); }

void HeaderResources::UpdateResources() {
  if (lvl_prog_txt_tween) lvl_prog_txt_tween->ToStart();
  // Also stops running counts: their next step no longer finds its own aim and returns, instead of
  // overwriting the values set here.
  aims.clear();
  goldLabel->SetValue(GoldToShow());
  silverLabel->SetValue(PanelData::current.silver);
  keysLabel->SetValue(PanelData::current.keys);
}

void HeaderResources::UpdateResourcesSpend(const PanelData& data) {
  constexpr float kTime = 0.1f;
  if (data.gold < goldLabel->Value()) SetGold(data.gold, kTime);
  if (data.silver < silverLabel->Value()) SetSilver(data.silver, kTime);
  if (data.keys < keysLabel->Value()) SetKeys(data.keys, kTime);
}

void HeaderResources::CountTo(Ref<IntLabel> label, int value, float time) {
  if (int aim = AimOf(*label); value != aim) UpdateLabel(label, SafeSub(value, aim), time);
}

void HeaderResources::CountUp(Ref<IntLabel> label, int won, int held, float time) {
  // Adds no more than is still missing: with 50 won, 120 held and an aim of 100, it counts up by
  // 20.
  int missing = SafeSub(held, AimOf(*label));
  if (won > 0 && missing > 0) UpdateLabel(label, std::min(won, missing), time);
}

int HeaderResources::AimOf(const IntLabel& label) const {
  auto found = aims.find(&label);
  std::shared_ptr<int> aim = found == aims.end() ? nullptr : found->second.lock();
  return aim ? *aim : label.Value();
}

void HeaderResources::UpdateLabel(Ref<IntLabel> label, int delta, float time) {
  if (object().IsActiveInScene()) UpdateLabelProcess(label, delta, time);
  else label->SetValue(SafeAdd(label->Value(), delta));
}

Routine HeaderResources::UpdateLabelProcess(Ref<IntLabel> label, int delta, float time) {
  const int start = label->Value();
  // Built on the earlier aim, so overlapping counts add up: 110 on show, an aim of 150 and a delta
  // of 30 run from 110 to 180.
  const auto aim = std::make_shared<int>(SafeAdd(AimOf(*label), delta));
  aims[label.get()] = aim;
  for (double elapsed = 0; elapsed < time;) {
    elapsed += Clock::SmoothDelta();
    if (!label || aims[label.get()].lock() != aim) co_return;  // another count has taken over
    label->SetValue(MixWhole(start, *aim, elapsed / time));
    co_await NextFrame();
  }
}

Routine HeaderResources::EnergyLabelUpdateProcess(Ref<Label> label_cur, int cur_new_count, Ref<Label> label_max,
                                                  int max_new_count) {
  constexpr double kTime = 0.5;
  int current = NumberIn(*label_cur), maximum = NumberIn(*label_max);
  for (double elapsed = 0; elapsed < kTime;) {
    elapsed += Clock::SmoothDelta();
    if (!label_cur || !label_max) co_return;
    label_cur->SetText(std::to_string(MixWhole(current, cur_new_count, elapsed / kTime)));
    label_max->SetText(std::to_string(MixWhole(maximum, max_new_count, elapsed / kTime)));
    co_await NextFrame();
  }
}
