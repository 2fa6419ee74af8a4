#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/scene/Object.h"
#include "engine/scene/Routine.h"

class AnimationShield;

// A range plays one kind of effect by its tag. `soundHit` and `soundSwing` choose from the effect's lists of clips; -1
// leaves it the ones that it has.

/// What flies from card to card (EffectShots.xml). An unknown tag gives any shot.
class FightShootingRange : public Component {
public:
  struct Settings {
    std::string type;
    Ref<Object> start_point;
    Vec2 finish_point;                    // in the container
    std::function<void()> finish_action;  // when it arrives
    Vec2 offset;                          // of the start
    float rotateImpactZ = 0;
    int soundHit = 0, soundSwing = 0;
    Ref<Object> container;  // none: the table. With one it also plays while the table is hidden
  };

  void Play(Settings settings);
  void Play(std::string_view type, Object& start_point, const Object& finish_point, int soundHit = 0,
            int soundSwing = 0);
  /// Only the impact of a shot, for some seconds; none for an unknown tag.
  Ref<Object> PlayImpact(std::string_view type, const Object& at, float seconds);
  /// Where something stands, as a `finish_point`.
  Vec2 PlaceOf(const Object& thing) const { return object().ToLocal(thing.WorldPosition()); }
};

/// What happens on one card (EffectEnchants.xml). An unknown tag gives any.
class FightEnchantRange : public Component {
public:
  /// With `reparent` it stays where it appeared; else it goes along with the card.
  void Play(std::string_view type, Object& start_point, int soundHit = -1, bool reparent = false) {
    Play(type, start_point, {}, 0, nullptr, soundHit, reparent);
  }
  void Play(std::string_view type, Object& start_point, Vec2 pos_offset, float rot_offset = 0,
            const std::function<void()>& start_action = nullptr, int soundHit = -1, bool reparent = false);
};

/// What a card strikes with (EffectWeapons.xml). The weapon lies beside its card, so it also plays on other screens.
class FightHardAnimRange : public Component {
public:
  void Play(std::string_view type, Ref<Object> attacker, Ref<Object> target, int soundHit = -1, int soundSwing = -1);
};

/// The shields that cards wear.
struct FightShieldRange {
  /// None for an unknown tag.
  static Ref<AnimationShield> GetAnimation(Object& target, std::string_view type);
};

/// A card goes up to another, sprays it and returns.
class FightSprayRange : public Component {
public:
  float time = 0.8f;  // seconds

  Routine Play(Ref<Object> actor, Ref<Object> target, std::string type, bool reversed);
};
