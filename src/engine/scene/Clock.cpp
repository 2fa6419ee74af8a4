#include "engine/scene/Clock.h"

#include <algorithm>
#include <ctime>

namespace {

constexpr long long kManualDate = 1'749'556'800;  // a Tuesday in June, at noon
constexpr double kLongestFrame = 1.0 / 3;         // after a pause the game goes on, it does not catch up

/// Seconds that run on while the phone sleeps, which the standard library's steady clock leaves out.
double Uptime() {
#ifdef CLOCK_BOOTTIME
  constexpr clockid_t kClock = CLOCK_BOOTTIME;
#else
  constexpr clockid_t kClock = CLOCK_MONOTONIC;  // elsewhere it counts sleep
#endif
  std::timespec now{};
  clock_gettime(kClock, &now);
  return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

struct {
  bool manual = false;
  double manualReal = 0;
  double lastReal = 0;
  double now = 0;
  double delta = 0;
  double smooth = 1.0 / 60;
  double scale = 1;
  int frames = 0;
  double start = Uptime();
} clock_;

}  // namespace

double Clock::Now() { return clock_.now; }
double Clock::Delta() { return clock_.delta; }
double Clock::SmoothDelta() { return clock_.smooth; }
int Clock::FrameCount() { return clock_.frames; }
void Clock::SetScale(double scale) { clock_.scale = std::max(0.0, scale); }

double Clock::Real() {
  if (clock_.manual) return clock_.manualReal;
  return Uptime() - clock_.start;
}

long long Clock::LocalDateTime() {
  if (clock_.manual) return kManualDate + static_cast<long long>(clock_.manualReal);
  std::time_t utc = std::time(nullptr);
  std::tm local{};
  localtime_r(&utc, &local);
  return static_cast<long long>(utc) + local.tm_gmtoff;
}

void Clock::Tick() {
  double real = Real();
  clock_.delta = std::clamp(real - clock_.lastReal, 0.0, kLongestFrame) * clock_.scale;
  clock_.lastReal = real;
  clock_.now += clock_.delta;
  clock_.smooth += (clock_.delta - clock_.smooth) * 0.2;
  ++clock_.frames;
}

void Clock::SetManual() {
  if (!clock_.manual) clock_.manualReal = clock_.lastReal = 0;
  clock_.manual = true;
}

void Clock::Advance(double seconds) { clock_.manualReal += seconds; }
