/*
 * Each frame the sensors' turn and tilt become a view offset, which is blended with a slow
 * circular drift and published in the static V_parallax. Every layer reads that one value and
 * multiplies it by its own depth. Alongside, one sample a second is gathered to learn the
 * gyroscope's error at rest, which is stored on the device and read back at creation.
 */
#include "ui/toolkit/scenery/VUI_Paralax.h"

#include <algorithm>
#include <cmath>

#include "engine/layout/Layout.h"
#include "engine/scene/Clock.h"
#include "engine/system/SettingsStore.h"
#include "engine/widgets/Widget.h"
#include "platform/Sensors.h"

LAYOUT_COMPONENT(VUI_parallax_object)

namespace {

constexpr float V_max_prlx = 30;
constexpr float V_max_prlx_acceleration = 0.14f;
constexpr double kSecondsBetweenSamples = 1;
constexpr int kFramesOfSilence = 5;
constexpr int kQuietestSamples = 10;
constexpr float kLargestCorrection = 0.01f, kLargestError = 0.1f;

float Passed() { return static_cast<float>(Clock::Delta()); }
float Toward(float from, float to) { return from + std::clamp(to - from, -kLargestCorrection, kLargestCorrection); }

}  // namespace

void VUI_Paralax::OnCreated() {
  GyroColibrCenter = SettingsStore::GetFloat("GyroColibrCenter");
  GyroColibrDifference = SettingsStore::GetFloat("GyroColibrDifference");
}

void VUI_Paralax::OnFrame() {
  if (ReturnNullPos) {
    V_parallax = {};
    return;
  }
  float rate = Sensors::rotationRate.y;
  if (Clock::Now() - Time_last_memory_save > kSecondsBetweenSamples) {
    Time_last_memory_save = Clock::Now();
    GyroMemory[memory_pos++] = rate;
    // Calibrate sets memory_pos back to 0, which keeps the next write inside the array; at one
    // sample a second it runs about every 100 seconds.
    if (memory_pos == GyroMemoryNumber) Calibrate();
  }
  // Both are read before they are combined, so that each keeps its count of silent frames up to
  // date.
  bool isTurned = ReadTurn(rate), isTilted = ReadTilt(Sensors::acceleration.y);

  // The sensors take over fully within 2 seconds, and the drift returns over 20.
  float change = isTurned || isTilted ? -0.5f : 0.05f;
  V_default_factor = RoutineIgnoreGyro ? 1 : std::clamp(V_default_factor + change * Passed(), 0.f, 1.f);
  double angle = Clock::Now() * V_auto_paralax_speed;
  Vec2 drift{static_cast<float>(std::cos(angle)), static_cast<float>(std::sin(angle))};
  V_parallax = drift * V_default_factor + V_parallax_cur * (1 - V_default_factor);
}

/// What the sensor says while the phone is at rest is its error: the ten quietest samples tell.
void VUI_Paralax::Calibrate() {
  memory_pos = 0;
  auto quietest = GyroMemory.begin() + kQuietestSamples;
  // Sorts by size regardless of sign. The order of the rest doesn't matter, as new samples
  // overwrite them.
  std::ranges::partial_sort(GyroMemory, quietest, {}, [](float sample) { return std::abs(sample); });
  float sum = 0, least = 0, most = 0;
  for (auto sample = GyroMemory.begin(); sample != quietest; ++sample) {
    sum += *sample;
    least = sample == GyroMemory.begin() ? sum : std::min(least, sum);
    most = sample == GyroMemory.begin() ? sum : std::max(most, sum);
  }
  // One round moves the centre by at most 0.01: from 0 with a mean of 0.05 it goes to 0.01, so a
  // single bad batch does little harm.
  GyroColibrCenter = std::clamp(Toward(GyroColibrCenter, sum / kQuietestSamples), -kLargestError, kLargestError);
  GyroColibrDifference = std::min(Toward(GyroColibrDifference, (most - least) / 2), kLargestError);
  SettingsStore::SetFloat("GyroColibrCenter", GyroColibrCenter);
  SettingsStore::SetFloat("GyroColibrDifference", GyroColibrDifference);
}

bool VUI_Paralax::ReadTurn(float rate) {
  V_x_zero_count = rate == 0 ? V_x_zero_count + 1 : 0;
  // Five zeros in a row still pass as a report; the sixth is silence.
  if (V_x_zero_count > kFramesOfSilence) return false;
  // Rates within the learnt error are ignored, or the angle would creep while the phone lies
  // still.
  if (std::abs(rate - GyroColibrCenter) > GyroColibrDifference) GetGyro_last += rate - GyroColibrCenter;

  float way = GetGyro_last - V_prlx_center, side = way < 0 ? -1.f : 1.f;
  if (way == 0) {
    V_prlx_accelereation = 0;
  } else {
    // After a change of direction the centre starts from rest.
    if (V_prlx_accelereation * side < 0) V_prlx_accelereation = 0;
    V_prlx_accelereation = side * std::min(std::abs(V_prlx_accelereation) + 0.02f * Passed(), V_max_prlx_acceleration);
    // Keeps the gap at 30 or less: an angle of 50 with its centre at 0 pulls the centre to 20.
    if (std::abs(way) > V_max_prlx) V_prlx_center = GetGyro_last - side * V_max_prlx;
    V_prlx_center += V_prlx_accelereation;
    // A step past the angle stops on it, so the centre doesn't swing to and fro.
    if ((GetGyro_last - V_prlx_center) * side < 0) V_prlx_center = GetGyro_last;
  }
  V_parallax_cur.x = std::clamp((GetGyro_last - V_prlx_center) / V_max_prlx, -1.f, 1.f);
  return true;
}

bool VUI_Paralax::ReadTilt(float y) {
  V_y_zero_count = y == 0 ? V_y_zero_count + 1 : 0;
  if (V_y_zero_count > kFramesOfSilence) return false;
  // A y of -0.5 is the middle and gives 0; -1 gives 1, and 0 or above gives -1.
  float held = 2 * (-0.5f - std::min(y, 0.f));
  V_parallax_cur.y = std::clamp(0.85f * V_parallax_cur.y + 0.15f * held, -1.f, 1.f);
  return true;
}

void VUI_parallax_object::OnStart() {
  // Overwrites a place given by SetStartPos before the start.
  Start_pos = FixStartPos == Vec2{1, 1} ? object().position : FixStartPos;
  if (SetDepthAuto && object().widget()) object().widget()->depth = static_cast<int>(ParallaxDepth());
}

void VUI_parallax_object::OnFrame() {
  Vec2 shift = VUI_Paralax::V_parallax * ParallaxDepth();
  // Counted from the resting place, so shifts don't add up.
  object().position = {Start_pos.x + shift.x, Start_pos.y + (OnlyHorizontalMove ? 0 : shift.y)};
}

float VUI_Paralax::Get_max_prlx() { return V_max_prlx; }
