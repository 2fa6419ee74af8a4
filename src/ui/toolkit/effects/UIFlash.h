#pragma once

#include <vector>

#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Tween.h"
#include "shell/GameState.h"

/// Rushes from the main menu into the gate of the next screen, with a flash that covers the change.
class UIFlash : public Component {
public:
  struct Gate {
    Ref<Object> target;
    Ref<TweenAlpha> flash;
  };
  Gate exploration, arena;
  std::vector<Ref<Object>> objects_for_tunnel;  // what comes nearer

  /// Screens without a gate change as always.
  static void Play(GameState newstate);

  void OnCreated() override;
  void OnFrame() override;

private:
  Routine Process(Gate gate);
  void Gather();
  void PutBack();

  std::vector<Ref<Object>> old_parents;
  Vec2 position_difference;
  static inline Ref<UIFlash> instance;
};
