/*
 * Moves a value along a curve, frame by frame. `OnFrame` turns the elapsed time into a factor from
 * 0 to 1, `Curve::At` eases it, and `Show` of the concrete tween writes the mix of `from` and `to`
 * into the object. Play calls reset the delay and switch the component on; the end of a run, or
 * `Stop`, switches it off. The named curves live in one shared table.
 */
#include "engine/widgets/Tween.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "engine/scene/Clock.h"
#include "engine/widgets/Widget.h"

// A cubic Hermite piece between the two neighbouring keys, which must be sorted by time. Outside
// the keys the end values hold. "Normal" at 0.25 gives 3 * 0.0625 - 2 * 0.015625 = 0.156.
float Curve::At(float time) const {
  if (keys.empty()) return time;
  if (time <= keys.front().time) return keys.front().value;
  if (time >= keys.back().time) return keys.back().value;
  // The first key later than `time`; the two checks above ensure that it exists and has one before
  // it, so `length` is above 0.
  auto right = std::ranges::upper_bound(keys, time, {}, &Key::time);
  const Key &a = right[-1], &b = *right;
  float length = b.time - a.time, t = (time - a.time) / length;
  float t2 = t * t, t3 = t2 * t;
  return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * length * a.out + (3 * t2 - 2 * t3) * b.value +
         (t3 - t2) * length * b.in;
}

namespace {

// "tremor", "tremor_v02" and "evade" end at value 0, so a tween with one of them finishes back at
// `from`.
std::map<std::string, Curve, std::less<>>& AllCurves() {
  static std::map<std::string, Curve, std::less<>> curves{
      {"Normal", Curve({{0, 0, 0, 0}, {1, 1, 0, 0}})},
      {"jumping", Curve({{0, 0, 0, 3.2f}, {0.55f, 1.08f, 0, 0}, {1, 1, 0, 0}})},
      {"tremor", Curve({{0, 0}, {0.2f, 1}, {0.5f, -0.5f}, {0.78f, 0.25f}, {1, 0}})},
      {"tremor_v02",
       Curve({{0, 0}, {0.12f, 1}, {0.32f, -0.8f}, {0.52f, 0.6f}, {0.7f, -0.35f}, {0.86f, 0.15f}, {1, 0}})},
      {"evade", Curve({{0, 0, 0, 6}, {0.3f, 1}, {0.55f, 1}, {1, 0}})},
      {"fast_to_slow", Curve({{0, 0, 0, 2}, {1, 1, 0, 0}})},
  };
  return curves;
}

}  // namespace

// An unknown name gives the empty curve, which runs straight.
Curve Curves::Get(std::string_view name) {
  auto found = AllCurves().find(name);
  return found == AllCurves().end() ? Curve() : found->second;
}
bool Curves::Has(std::string_view name) { return AllCurves().contains(name); }
void Curves::Add(std::string name, Curve curve) { AllCurves()[std::move(name)] = std::move(curve); }

void Tween::OnFrame() {
  auto delta = static_cast<float>(realTime ? Clock::Real() - lastReal : Clock::Delta());
  lastReal = Clock::Real();
  if (waited < delay) {
    waited += delta;
    if (waited < delay) return;
    // Only what is left over after the delay counts: delay 0.5, waited 0.53, frame 0.05 gives
    // 0.03.
    delta = std::min(delta, waited - delay);
  }

  float step = duration > 0 ? delta / duration : 1;
  factor += forward ? step : -step;
  bool finished = false;
  if (style == Style::Loop) {
    factor -= std::floor(factor);
  } else if (forward ? factor >= 1 : factor <= 0) {
    if (style == Style::PingPong) {
      // Reflects the overshoot, 1.1 becoming 0.9 on the way back; the clamp catches a frame longer
      // than the whole run.
      factor = std::clamp(forward ? 2 - factor : -factor, 0.f, 1.f);
      forward = !forward;
    } else {
      finished = true;
      factor = forward ? 1 : 0;
      SetEnabled(false);
    }
  }
  Show(curve.At(factor), finished);
  if (finished) onFinish.Run();
}

void Tween::PlayForward() { Play(true); }
void Tween::PlayReverse() { Play(false); }

void Tween::Restart(bool isForward) {
  factor = isForward ? 0 : 1;
  Play(isForward);
}

void Tween::Play(bool isForward) {
  forward = isForward;
  waited = 0;
  // Otherwise the first real-time step would contain all the time the tween was off.
  lastReal = Clock::Real();
  SetEnabled(true);
  Sample(factor);  // what is seen until the next frame
}

void Tween::Sample(float at, bool finished) { Show(curve.At(at), finished); }

// Goes by the factor, not the value: the curve still decides what is shown at 0 or 1.
void Tween::Stop(float at) {
  factor = at;
  SetEnabled(false);
  Sample(at, true);
}

namespace {

int MixWhole(int from, int to, float factor) { return static_cast<int>(std::lround(Mix<float>(from, to, factor))); }

/// Where an object's alpha is kept: its panel, its widget, or the first widget below it.
float* AlphaOf(Object& object) {
  if (Ref<Panel> panel = object.Get<Panel>()) return &panel->alpha;
  if (Ref<Widget> widget = object.GetBelow<Widget>()) return &widget->alpha;
  return nullptr;
}

}  // namespace

Vec2 TweenPosition::Value() const { return object().position; }
void TweenPosition::Show(float eased, bool) { object().position = Mix(from, to, eased); }

Vec2 TweenScale::Value() const { return object().scale; }
void TweenScale::Show(float eased, bool) { object().scale = Mix(from, to, eased); }

Vec3 TweenRotation::Value() const { return object().rotation; }
void TweenRotation::Show(float eased, bool) {
  object().rotation = {Mix(from.x, to.x, eased), Mix(from.y, to.y, eased), Mix(from.z, to.z, eased)};
}

float TweenAlpha::Value() const {
  float* alpha = AlphaOf(object());
  return alpha ? *alpha : 1;
}
void TweenAlpha::Show(float eased, bool) {
  // A curve may overshoot, as "jumping" does with 1.08.
  if (float* alpha = AlphaOf(object())) *alpha = std::clamp(Mix(from, to, eased), 0.f, 1.f);
}

int TweenWidth::Value() const { return object().widget() ? object().widget()->Width() : 0; }
void TweenWidth::Show(float eased, bool) {
  if (Widget* widget = object().widget()) widget->SetWidth(MixWhole(from, to, eased));
}

int TweenHeight::Value() const { return object().widget() ? object().widget()->Height() : 0; }
void TweenHeight::Show(float eased, bool) {
  if (Widget* widget = object().widget()) widget->SetHeight(MixWhole(from, to, eased));
}

Color TweenColor::Value() const { return object().widget() ? object().widget()->color : Color(); }
void TweenColor::Show(float eased, bool) {
  // Clamped before the narrowing: 275 would wrap round to 19.
  auto mix = [&](int a, int b) { return static_cast<std::uint8_t>(std::clamp(MixWhole(a, b, eased), 0, 255)); };
  if (Widget* widget = object().widget())
    widget->color = {mix(from.r, to.r), mix(from.g, to.g), mix(from.b, to.b), mix(from.a, to.a)};
}
