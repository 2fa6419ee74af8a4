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
  /// Colours at even steps from birth to death.
  using Gradient = std::vector<Color>;
  /// How the pictures are turned: by chance and spinning, not at all, or with their right side ahead.
  enum class Facing { Any, Upright, Ahead };

  // When they come
  float rate = 0;     // particles a second while it plays
  int burst = 0;      // at once when it begins
  float seconds = 1;  // how long it plays; looping ones begin anew
  bool loop = false;
  float delay = 0;             // seconds between `Play` and its beginning
  bool prewarm = false;        // it begins as if it had played for a particle's life already
  bool playOnEnabled = false;  // nobody needs to call `Play`

  // Where they go
  Vec2 area;          // they are born anywhere in a rectangle of this size
  float radius = 0;   // ... and this far along their way; with a speed below 0 they fly inward from there
  float speed = 120;  // units a second, in all directions within `spread` around `angle`
  float angle = 90, spread = 360;
  Vec2 wind;  // each drifts sideways at a speed between these two
  float gravity = 0;
  float drag = 0;       // the part of their speed that they lose in a second, roughly
  bool trails = false;  // the living stay behind when the object moves

  // How they look; the widget's colour is the one that they are born with
  std::string art = "effects/spark";
  float life = 0.8f;  // seconds, give or take a third
  float lifeMax = 0;  // above 0: each lives between `life` and this
  float size = 16;
  float grow = 1;  // the size at death, as a part of that at birth
  Facing facing = Facing::Any;
  Gradient colorOverLife;  // times their own colour

  std::vector<Particle> live;

  void Play();
  void Stop();  // no new ones; the living fly on
  void Clear();
  void Emit(int count);
  bool IsPlaying() const { return playing; }
  /// It plays, or some still fly.
  bool HasLife() const { return playing || !live.empty(); }
  float Time() const { return time; }
  /// As it is drawn now.
  Color ColorOf(const Particle& particle) const;

  void OnEnabled() override;
  void OnFrame() override;
  void OnLateFrame() override;
  void Draw(Painter& painter) override;
  Area DrawnArea() const override;

private:
  void Begin();
  void Advance(float passed);

  bool playing = false;
  float time = 0, owed = 0, waiting = 0;
  Transform lastPlace;  // in the scene
};
