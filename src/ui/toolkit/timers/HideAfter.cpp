#include "ui/toolkit/timers/HideAfter.h"

#include "engine/scene/Clock.h"

namespace {

/// Counts on its object, so that it ends with it.
class Farewell : public Component {
public:
  void Begin(double seconds, HideClock newClock, bool destroys) {
    clock = newClock;
    isLast = destroys;
    end = Now() + seconds;
    SetEnabled(true);
  }
  void OnFrame() override {
    if (Now() < end) return;
    SetEnabled(false);
    if (isLast) object().Destroy();
    else object().SetActive(false);
  }
  void OnDisabled() override { SetEnabled(false); }  // hidden by somebody else

private:
  double Now() const { return clock == HideClock::Real ? Clock::Real() : Clock::Now(); }
  HideClock clock = HideClock::Game;
  double end = 0;
  bool isLast = false;
};

}  // namespace

void HideAfter(Object& object, double seconds, HideClock clock) {
  object.GetOrAdd<Farewell>().Begin(seconds, clock, false);
}
void DestroyAfter(Object& object, double seconds, HideClock clock) {
  object.GetOrAdd<Farewell>().Begin(seconds, clock, true);
}
