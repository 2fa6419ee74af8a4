/*
 * Averages the frame rate and stores animation settings chosen from it. A device that fails the
 * system requirements is settled in `OnCreated` without measuring; on others `StartFPS` starts
 * `Sample`, and the fight or the collection turns the average into settings. The stored detected
 * flag then makes further calls return at once.
 */
#include "app/services/FPS.h"

#include "data/Conf.h"
#include "engine/scene/Clock.h"
#include "engine/system/SettingsStore.h"
#include "net/Hooks.h"
#include "shell/SaveManager.h"
#include "text/Loc.h"

using Keys = SaveManager::Keys;

namespace {
constexpr double kLongest = 60;  // seconds of measuring
constexpr int kSmoothFight = 24, kFairFight = 21, kSmoothCollection = 18;
Ref<FPS> theProbe;
}  // namespace

bool FPS::Detected() { return SettingsStore::GetInt(Keys::detected_FPS) == 1; }

void FPS::SetDetected(bool value) {
  SettingsStore::SetInt(Keys::detected_FPS, value ? 1 : 0);
  SettingsStore::Save();
}

void FPS::SetMainAnimation(bool on) { SettingsStore::SetInt(Keys::AnimationPerformance, on ? 1 : 0); }

void FPS::OnCreated() {
  theProbe = this;
  if (Detected()) return;
  bool isStrong = Conf::CheckSystemRequirements();
  SetMainAnimation(isStrong);
  // The flag is the reverse of the check: a weak device counts as decided, a strong one still has
  // to be measured.
  SetDetected(!isStrong);
}

void FPS::StartFPS() {
  if (!theProbe || Detected()) return;
  theProbe->StopRoutines();
  theProbe->totalFPS = theProbe->frames = theProbe->avgFPS = 0;
  theProbe->Sample();
}

Routine FPS::Sample() {
  double end = Clock::Now() + kLongest;
  while (Clock::Now() < end) {
    co_await NextFrame();
    // A frame without elapsed time would divide by zero below.
    if (Clock::Delta() <= 0) continue;
    // Each frame's rate is cut to a whole number: 0.03 seconds count as 33.
    totalFPS += static_cast<int>(1 / Clock::Delta());
    avgFPS = totalFPS / ++frames;
  }
  SetAnimationSettingsInBattle();
}

void FPS::SetAnimationSettingsInBattle() {
  if (!theProbe || Detected()) return;
  theProbe->StopRoutines();
  int rate = theProbe->avgFPS;
  // An average of 24 or more turns the main animation on and one below 21 turns it off. From 21 to
  // 23 the main setting stays as it was and only the idle animations are set.
  if (rate >= kSmoothFight || rate < kFairFight) {
    SetMainAnimation(rate >= kSmoothFight);
  } else {
    SettingsStore::SetInt(Keys::AnimationIdleSmallCards, 0);
    SettingsStore::SetInt(Keys::AnimationIdleBaseCards, 1);
    SettingsStore::SetInt(Keys::AnimationIdleBattleCards, 1);
  }
  SetDetected(true);
}

void FPS::SetAnimationSettingsInCollection() {
  if (!theProbe || Detected()) return;
  theProbe->StopRoutines();
  SetMainAnimation(theProbe->avgFPS >= kSmoothCollection);
  SetDetected(true);
  NetHooks::windows.showDialog(
      {.text = Loc::Get("Настройки производительности были изменены на рекомендуемые"), .closesAfter = 5});
}
