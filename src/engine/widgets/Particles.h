#pragma once

#include <string>
#include <vector>

#include "base/Color.h"
#include "base/Random.h"
#include "engine/widgets/Widget.h"

/// Sparks, coins, dust: small pictures that fly out of a point and fade. Code may read and move the living ones.
class ParticleEffect : public Widget {
public:
  struct Particle {
    Vec2 place, speed;
    float age = 0, life = 1;
    float size = 16, angle = 0, spin = 0;
    Color color;
  };

  std::string art = "effects/spark";
  float rate = 0;  // particles a second while it plays
  int burst = 0;   // at once when it begins
  float life = 0.8f;
  float speed = 120;  // units a second, in all directions within `spread` around `angle`
  float angle = 90, spread = 360;
  float gravity = 0;
  float size = 16;
  float seconds = 1;  // how long it plays; looping ones begin anew
  bool loop = false;
  std::vector<Particle> live;

  void Play();
  void Stop();  // no new ones; the living fly on
  void Clear();
  void Emit(int count);
  bool IsPlaying() const { return playing; }
  float Time() const { return time; }

  void OnFrame() override;
  void Draw(Painter& painter) override;
  Area DrawnArea() const override;

private:
  bool playing = false;
  float time = 0, owed = 0;
};
