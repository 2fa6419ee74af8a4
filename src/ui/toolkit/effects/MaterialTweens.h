#pragma once

#include "engine/drawing/Material.h"
#include "engine/scene/Object.h"
#include "engine/widgets/Tween.h"

/// Changes how the picture of its object is lit up. The next time that it is drawn shows it.
class MaterialTween : public Tween {
public:
  float from = 1, to = 1;
  float Value() const { return cur_val; }
  void SetValue(float value) { cur_val = value; }
  void SetStartToCurrentValue() { from = cur_val; }
  void SetEndToCurrentValue() { to = cur_val; }

  void OnCreated() override;

protected:
  void Show(float eased, bool finished) override;
  virtual void OnRenderCallback(Material& material) = 0;

  template <class T>
  static T& BeginOn(Object& object, float duration, float alpha) {
    T& tween = object.GetOrAdd<T>();
    tween.from = tween.cur_val;
    tween.to = alpha;
    tween.duration = duration;
    if (duration > 0) tween.Restart();
    else tween.ToEnd();
    return tween;
  }

private:
  float cur_val = 0;
};

/// The colour that it shines in: from none to white.
class TweenEmission : public MaterialTween {
public:
  static TweenEmission& Begin(Object& object, float duration, float alpha) {
    return BeginOn<TweenEmission>(object, duration, alpha);
  }

protected:
  void OnRenderCallback(Material& material) override;
};

/// How far it is lit up: from 0, as it is, to 1.
class TweenHighlight : public MaterialTween {
public:
  static TweenHighlight& Begin(Object& object, float duration, float alpha) {
    return BeginOn<TweenHighlight>(object, duration, alpha);
  }

protected:
  void OnRenderCallback(Material& material) override;
};

/// How hot it is: from 0, as it is, to 1, glowing orange.
class TweenHeat : public MaterialTween {
public:
  static TweenHeat& Begin(Object& object, float duration, float alpha) {
    return BeginOn<TweenHeat>(object, duration, alpha);
  }

protected:
  void OnRenderCallback(Material& material) override;
};
