#pragma once

#include <string_view>

#include "engine/scene/Routine.h"
#include "engine/widgets/Sprite.h"

/// What flies from card to card. One projectile serves all kinds, in the colour of its tag.
class FightShootingRange : public Component {
public:
  static constexpr float kFlight = 0.42f;  // seconds; it arrives just before the next step of the fight

  void Play(std::string_view tag, Object& from, Object& to);
  void Clear();

private:
  Routine Fly(Color color, Ref<Object> from, Ref<Object> to);
};

/// What happens on a card: a cut, a blessing, a curse. One flash serves all of them, in the colour of its tag.
class FightEnchantRange : public Component {
public:
  void Play(std::string_view tag, Object& at, Vec2 offset = {});
  void Clear();

private:
  Routine Cut(Ref<Object> at);
  Routine Flash(Color color, Ref<Object> at, Vec2 offset);
};
