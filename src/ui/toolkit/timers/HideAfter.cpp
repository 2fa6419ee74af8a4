#include "ui/toolkit/timers/HideAfter.h"

#include "engine/scene/Clock.h"
#include "engine/scene/Routine.h"

namespace {

/// Counts on its object, so that it ends with it.
class HideObject : public Component {
public:
  void Set(double seconds, HideClock newClock) {
    clock = newClock;
    end = Now() + seconds;
    SetEnabled(true);
  }
  void OnFrame() override {
    if (Now() >= end) object().SetActive(false);
  }
  void OnDisabled() override { SetEnabled(false); }  // by itself or by somebody else

private:
  double Now() const { return clock == HideClock::Real ? Clock::Real() : Clock::Now(); }
  HideClock clock = HideClock::Game;
  double end = 0;
};

/// Belongs to the game as a whole, so that hiding the object doesn't save it.
Routine DestroyLater(Ref<Object> object, double seconds, HideClock clock) {
  if (clock == HideClock::Real) co_await RealSeconds{seconds};
  else co_await Seconds{seconds};
  if (object) object->Destroy();
}

}  // namespace

void HideAfter(Object& object, double seconds, HideClock clock) { object.GetOrAdd<HideObject>().Set(seconds, clock); }
void DestroyAfter(Object& object, double seconds, HideClock clock) { DestroyLater(object, seconds, clock); }
