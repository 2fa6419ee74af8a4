#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/Color.h"
#include "base/Vector.h"
#include "engine/scene/Actions.h"
#include "engine/scene/Object.h"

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

/// Changes one value of its object from here to there.
template <class Kind, class V>
class ValueTween : public Tween {
public:
  V from{}, to{};
  virtual V Value() const = 0;

  /// Starts from the present value; without a duration it is there at once.
  static Kind& Begin(Object& object, float duration, V to) {
    Kind& tween = object.GetOrAdd<Kind>();
    tween.from = tween.Value();
    tween.to = to;
    tween.duration = duration;
    tween.delay = 0;
    tween.style = Style::Once;
    if (duration > 0) tween.Restart();
    else tween.ToEnd();
    return tween;
  }
};

class TweenPosition : public ValueTween<TweenPosition, Vec2> {
public:
  Vec2 Value() const override;

protected:
  void Show(float eased, bool finished) override;
};

class TweenScale : public ValueTween<TweenScale, Vec2> {
public:
  TweenScale() { from = to = {1, 1}; }
  Vec2 Value() const override;

protected:
  void Show(float eased, bool finished) override;
};

/// In degrees about each axis.
class TweenRotation : public ValueTween<TweenRotation, Vec3> {
public:
  Vec3 Value() const override;

protected:
  void Show(float eased, bool finished) override;
};

/// Fades the object's widget or panel, and all below it.
class TweenAlpha : public ValueTween<TweenAlpha, float> {
public:
  TweenAlpha() { from = to = 1; }
  float Value() const override;

protected:
  void Show(float eased, bool finished) override;
};

class TweenWidth : public ValueTween<TweenWidth, int> {
public:
  TweenWidth() { from = to = 100; }
  int Value() const override;

protected:
  void Show(float eased, bool finished) override;
};

class TweenHeight : public ValueTween<TweenHeight, int> {
public:
  TweenHeight() { from = to = 100; }
  int Value() const override;

protected:
  void Show(float eased, bool finished) override;
};

class TweenColor : public ValueTween<TweenColor, Color> {
public:
  Color Value() const override;

protected:
  void Show(float eased, bool finished) override;
};
