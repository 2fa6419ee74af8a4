/*
 * Simulates and draws a crowd of short-lived pictures in the object's own units. OnFrame ages and
 * moves the living through Advance, then counts down the delay and the playing time; Emit brings
 * new ones, as a burst or by the rate. OnLateFrame shifts the living when trails are on. Draw and
 * DrawnArea read the same list, `live`, and change nothing in it.
 */
#include "engine/widgets/Particles.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/drawing/Painter.h"
#include "engine/drawing/Picture.h"
#include "engine/scene/Clock.h"

namespace {

constexpr int kMost = 500;
constexpr float kRadians = std::numbers::pi_v<float> / 180;
constexpr float kWarmingStep = 0.05f;  // seconds

float Chance() { return static_cast<float>(Random::Value()); }

float PartOfLife(const ParticleEffect::Particle& particle) {
  return particle.life > 0 ? std::min(1.0f, particle.age / particle.life) : 1;
}

}  // namespace

void ParticleEffect::OnEnabled() {
  // Without this, trails would carry the living by the whole way that the object went while it was
  // disabled.
  lastPlace = object().WorldTransform();
  if (!playOnEnabled) return;
  Clear();
  Play();
}

void ParticleEffect::Play() {
  playing = true;
  time = owed = 0;
  waiting = delay;
  if (waiting <= 0) Begin();
}

void ParticleEffect::Begin() {
  if (prewarm) {
    // Emit stretches a plain life to 1.3 times at most, so this covers the longest: 0.8 makes 1.04
    // seconds, or 21 steps. Advance gives birth here because `playing` is set and the delay is
    // over.
    for (float left = std::max(life * 1.3f, lifeMax); left > 0; left -= kWarmingStep) Advance(kWarmingStep);
  }
  Emit(burst);
}

void ParticleEffect::Stop() { playing = false; }

void ParticleEffect::Clear() {
  live.clear();
  owed = 0;
}

void ParticleEffect::Emit(int count) {
  for (int i = 0; i < count && live.size() < kMost; ++i) {
    float turn = (angle + spread * (Chance() - 0.5f)) * kRadians;
    Vec2 way{std::cos(turn), std::sin(turn)};
    Particle particle;
    particle.place = way * radius + area * Vec2{Chance() - 0.5f, Chance() - 0.5f};
    particle.speed = way * (speed * (0.5f + Chance()));
    particle.speed.x += Mix(wind.x, wind.y, Chance());
    particle.life = lifeMax > 0 ? Mix(life, lifeMax, Chance()) : life * (0.7f + 0.6f * Chance());
    particle.size = size * (0.7f + 0.6f * Chance());
    if (facing == Facing::Any) {
      particle.angle = 360 * Chance();
      particle.spin = 180 * (Chance() - 0.5f);
    }
    particle.color = color;
    live.push_back(particle);
  }
}

void ParticleEffect::Advance(float passed) {
  // Held at 0, so that a strong drag in a long frame can't turn the speed around.
  float kept = std::max(0.0f, 1 - drag * passed);
  for (Particle& particle : live) {
    particle.age += passed;
    particle.speed = particle.speed * kept - Vec2{0, gravity * passed};
    particle.place += particle.speed * passed;
    particle.angle += particle.spin * passed;
  }
  // The dead go before Emit, so that they free room below kMost.
  std::erase_if(live, [](const Particle& particle) { return particle.age >= particle.life; });
  if (!playing || waiting > 0) return;
  // The fraction waits for later frames: at 10 a second and 0.016 seconds a frame, the seventh
  // reaches 1.12, so one is born and 0.12 stays.
  owed += rate * passed;
  int due = static_cast<int>(owed);
  owed -= static_cast<float>(due);
  Emit(due);
}

void ParticleEffect::OnFrame() {
  float passed = static_cast<float>(Clock::Delta());
  Advance(passed);
  if (!playing) return;
  if (waiting > 0) {
    waiting -= passed;
    if (waiting <= 0) Begin();
    return;
  }
  time += passed;
  if (time < seconds) return;
  if (!loop) return Stop();
  time = 0;
  Emit(burst);
}

void ParticleEffect::OnLateFrame() {
  if (!trails) return;
  // Leads from the object's former units to its present ones: if it went 10 to the right, a
  // particle at 0 goes to -10 and so stands still in the scene.
  Transform now = object().WorldTransform(), back = now.Inverse() * lastPlace;
  for (Particle& particle : live) particle.place = back.Apply(particle.place);
  lastPlace = now;
}

Color ParticleEffect::ColorOf(const Particle& particle) const {
  float part = PartOfLife(particle);
  Color from, to;
  float between = 0;
  if (!colorOverLife.empty()) {
    // With three colours and part 0.75, step is 1.5: halfway from the second to the third. At part
    // 1 the index is already the last, so the one after it is held in range.
    float step = part * static_cast<float>(colorOverLife.size() - 1);
    auto index = static_cast<std::size_t>(step);
    from = colorOverLife[index];
    to = colorOverLife[std::min(index + 1, colorOverLife.size() - 1)];
    between = step - static_cast<float>(index);
  }
  auto channel = [&](std::uint8_t Color::* of, float strength = 1) {
    return static_cast<std::uint8_t>(Mix<float>(from.*of, to.*of, between) * (particle.color.*of) / 255 * strength);
  };
  // It comes quickly and fades over its second half.
  float strength = std::clamp(std::min(part * 10, (1 - part) * 2), 0.0f, 1.0f);
  return {channel(&Color::r), channel(&Color::g), channel(&Color::b), channel(&Color::a, strength)};
}

void ParticleEffect::Draw(Painter& painter) {
  if (live.empty()) return;
  PictureRef picture = Pictures::Get(art);
  float usual = size * std::max(1.0f, (1 + grow) / 2);
  for (const Particle& particle : live) {
    float half = particle.size * Mix(1.0f, grow, PartOfLife(particle)) / 2;
    PictureLook look{ColorOf(particle)};
    look.angle = facing == Facing::Ahead ? std::atan2(particle.speed.y, particle.speed.x) / kRadians : particle.angle;
    // Turned ones are resampled anyway, so they share one image. Upright ones of a steady size are simply copied.
    if (facing != Facing::Upright || grow != 1) look.imageSize = {usual, usual};
    Vec2 at = particle.place;
    painter.DrawPicture(picture, {at.x - half, at.y - half, at.x + half, at.y + half}, look);
  }
}

Area ParticleEffect::DrawnArea() const {
  Area all;
  for (const Particle& one : live) {
    // The full size, not half of it, leaves room for the corners of a turned square: at size 16
    // they reach about 11.3.
    float reach = one.size * std::max(1.0f, grow);
    all = all.Joined({one.place.x - reach, one.place.y - reach, one.place.x + reach, one.place.y + reach});
  }
  return all;
}
