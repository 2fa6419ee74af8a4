#pragma once

#include <functional>

#include "engine/scene/Object.h"
#include "engine/scene/Routine.h"

class UIFightCard;

// The ways in which a card on the table moves. Each is added to the card's object when it is first needed:
// `card.object().GetOrAdd<AnimationObjectKick>().Play(card, other)`.

/// Turns a card over; at the half its other side may be shown.
class AnimationObjectFlip : public Component {
public:
  static constexpr float time = 0.5f;  // seconds, as all times here

  Routine Play(Ref<UIFightCard> card, std::function<void()> OnHalf);
};

/// Lifts a card off the table, or lays it back.
class AnimationObjectAssend : public Component {
public:
  static constexpr float scale = 1.15f, time = 0.15f;
  static constexpr Vec2 position{-24, -13};  // of the shadow

  /// To a part of the full height, from where it is now.
  void Play(UIFightCard& card, float progress);
  /// The same at once.
  void Set(UIFightCard& card, float progress);

private:
  Routine Lifting(Ref<UIFightCard> card, float progress);
  void Show(UIFightCard& card, float progress);
  float animation_progress = 0;
};

/// A leap at another card and back.
class AnimationObjectKick : public Component {
public:
  static constexpr float time = 0.5f;
  /// From its beginning to the hit that follows it.
  static constexpr float kUntilHit = (time + 0.1f) * 0.5f;

  Routine Play(Ref<UIFightCard> attacker, Ref<UIFightCard> defender);
};

/// A swing at another card, with a wind-up.
class AnimationHardKick : public Component {
public:
  Routine Play(Ref<UIFightCard> att, Ref<UIFightCard> def);
};

/// Slides a card to a new place of rest; then this component is gone.
class AnimationObjectMove : public Component {
public:
  float time = 0.3f;

  Routine Play(Ref<UIFightCard> go, Vec2 new_pos);
};

/// Slides anything in from the nearer side of the screen.
struct AnimationSideJump {
  static void Play(Object& go);
};

/// One card's way at another, pose by pose.
class Lunge {
public:
  /// It stops this far from the other's middle.
  static constexpr float kReach = 150;

  Lunge(UIFightCard& card, Vec2 defender);
  /// From the present pose to a part of the way (0: at home, 1: at the other card) and an angle.
  Task<> To(float way, float angle, float seconds);
  /// Home, and down among the others.
  Task<> Back(float seconds);

private:
  Ref<UIFightCard> card;
  Vec2 start, hit;
  float nowWay = 0, nowAngle = 0;
};
