#include "engine/widgets/Particles.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/drawing/Painter.h"
#include "engine/drawing/Picture.h"
#include "engine/scene/Clock.h"

namespace {

constexpr int kMost = 500;

float Chance() { return static_cast<float>(Random::Value()); }

/// How strongly a particle shows: it comes quickly and fades over its second half.
float Strength(const ParticleEffect::Particle& particle) {
  float part = particle.life > 0 ? particle.age / particle.life : 1;
  return std::clamp(std::min(part * 10, (1 - part) * 2), 0.0f, 1.0f);
}

}  // namespace

void ParticleEffect::Play() {
  playing = true;
  time = owed = 0;
  Emit(burst);
}

void ParticleEffect::Stop() { playing = false; }

void ParticleEffect::Clear() {
  live.clear();
  owed = 0;
}

void ParticleEffect::Emit(int count) {
  for (int i = 0; i < count && live.size() < kMost; ++i) {
    float way = (angle + spread * (Chance() - 0.5f)) * std::numbers::pi_v<float> / 180;
    float fast = speed * (0.5f + Chance());
    Particle particle;
    particle.speed = {std::cos(way) * fast, std::sin(way) * fast};
    particle.life = life * (0.7f + 0.6f * Chance());
    particle.size = size * (0.7f + 0.6f * Chance());
    particle.angle = 360 * Chance();
    particle.spin = 180 * (Chance() - 0.5f);
    particle.color = color;
    live.push_back(particle);
  }
}

void ParticleEffect::OnFrame() {
  float passed = static_cast<float>(Clock::Delta());
  for (Particle& particle : live) {
    particle.age += passed;
    particle.speed.y -= gravity * passed;
    particle.place += particle.speed * passed;
    particle.angle += particle.spin * passed;
  }
  std::erase_if(live, [](const Particle& particle) { return particle.age >= particle.life; });
  if (!playing) return;
  time += passed;
  owed += rate * passed;
  int due = static_cast<int>(owed);
  owed -= static_cast<float>(due);
  Emit(due);
  if (time < seconds) return;
  if (loop) Play();
  else Stop();
}

void ParticleEffect::Draw(Painter& painter) {
  PictureRef picture = Pictures::Get(art);
  for (const Particle& particle : live) {
    float half = particle.size / 2;
    PictureLook look{particle.color};
    look.color.a = static_cast<std::uint8_t>(static_cast<float>(look.color.a) * Strength(particle));
    look.angle = particle.angle;
    Vec2 at = particle.place;
    painter.DrawPicture(picture, {at.x - half, at.y - half, at.x + half, at.y + half}, look);
  }
}

Area ParticleEffect::DrawnArea() const {
  Area all;
  for (const Particle& one : live)
    all = all.Joined({one.place.x - one.size, one.place.y - one.size, one.place.x + one.size, one.place.y + one.size});
  return all;
}
