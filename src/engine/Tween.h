#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/Color.h"
#include "base/Vector.h"
#include "engine/Actions.h"
#include "engine/Component.h"

/// How a change runs over its time: 0..1 in, about 0..1 out. An empty curve is a straight line.
class Curve {
public:
  struct Key {
    float time = 0, value = 0, in = 0, out = 0;  // slopes before and after
  };
  Curve() = default;
  explicit Curve(std::vector<Key> keys) : keys(std::move(keys)) {}
  float At(float time) const;
  bool IsEmpty() const { return keys.empty(); }

private:
  std::vector<Key> keys;
};

/// Curves by name: "Normal", "jumping", "fast_to_slow", and what the screens add.
namespace Curves {
Curve Get(std::string_view name);
bool Has(std::string_view name);
void Add(std::string name, Curve curve);
}  // namespace Curves

/// Changes a value of its object over time. Its factor runs 0..1 forward and back again in reverse; at either end it
/// switches itself off and then runs its finishing actions, so that they may start it again.
class Tween : public Component {
public:
  enum class Style { Once, Loop, PingPong };

  float duration = 0.25f;
  float delay = 0;
  Curve curve;
  Style style = Style::Once;
  Actions onFinish;
  bool realTime = false;

  /// Go on from where it is, toward the end or back to the start.
  void PlayForward();
  void PlayReverse();
  /// From the very start (or end).
  void Restart(bool forward = true);
  /// Shows the value at this factor now; runs no finishing action.
  void Sample(float factor, bool finished = false);
  void ToStart() { Stop(0); }
  void ToEnd() { Stop(1); }
  float Factor() const { return factor; }
  void SetFactor(float value) { factor = value; }
  bool IsPlaying() const { return IsEnabled(); }
  bool IsForward() const { return forward; }

  Tween() { SetEnabled(false); }
  void OnFrame() override;

protected:
  /// Shows the value at an eased factor, which may leave 0..1.
  virtual void Show(float eased, bool finished) = 0;

private:
  void Play(bool isForward);
  void Stop(float at);
  float factor = 0;
  float waited = 0;
  double lastReal = 0;
  bool forward = true;
};

class TweenPosition : public Tween {
public:
  Vec2 from, to;
  Vec2 Value() const;
  static TweenPosition& Begin(Object& object, float duration, Vec2 to);

protected:
  void Show(float eased, bool finished) override;
};

class TweenScale : public Tween {
public:
  Vec2 from{1, 1}, to{1, 1};
  Vec2 Value() const;
  static TweenScale& Begin(Object& object, float duration, Vec2 to);

protected:
  void Show(float eased, bool finished) override;
};

/// In degrees about each axis.
class TweenRotation : public Tween {
public:
  Vec3 from, to;
  Vec3 Value() const;
  static TweenRotation& Begin(Object& object, float duration, Vec3 to);

protected:
  void Show(float eased, bool finished) override;
};

/// Fades the object's widget or panel, and all below it.
class TweenAlpha : public Tween {
public:
  float from = 1, to = 1;
  float Value() const;
  static TweenAlpha& Begin(Object& object, float duration, float to);

protected:
  void Show(float eased, bool finished) override;
};

class TweenWidth : public Tween {
public:
  int from = 100, to = 100;
  int Value() const;
  static TweenWidth& Begin(Object& object, float duration, int to);

protected:
  void Show(float eased, bool finished) override;
};

class TweenHeight : public Tween {
public:
  int from = 100, to = 100;
  int Value() const;
  static TweenHeight& Begin(Object& object, float duration, int to);

protected:
  void Show(float eased, bool finished) override;
};

class TweenColor : public Tween {
public:
  Color from, to;
  Color Value() const;
  static TweenColor& Begin(Object& object, float duration, Color to);

protected:
  void Show(float eased, bool finished) override;
};
