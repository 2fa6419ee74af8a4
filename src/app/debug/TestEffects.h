#pragma once

#include <string>

#include "engine/layout/Fields.h"
#include "engine/widgets/Label.h"

/// For developers: shows one effect after another against a target. The space key plays the present one again.
class TestEffects : public Component {
public:
  enum class TypeOfEffects { FireBall, AOE };  // flies from below to the target; plays in the middle

  Ref<Object> Target, Bottom, Middle;
  Ref<Label> caption;
  int FirstFortTest = 0;  // the effect that shows first
  FIELDS(TestEffects, Target, Bottom, Middle, caption, FirstFortTest, Spawn, Next, Prev, BackToGame)

  void OnCreated() override;
  void OnFrame() override;

  void Spawn();
  void Next();
  void Prev();
  void BackToGame();

private:
  int current = 0;
  Ref<Object> currentGo;
};
