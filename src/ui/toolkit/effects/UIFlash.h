#pragma once

#include <utility>
#include <vector>

#include "engine/scene/Routine.h"
#include "engine/widgets/Tween.h"
#include "shell/GameState.h"

/// Rushes from the main menu into the gate of the next screen, with a flash that covers the change.
class UIFlash : public Component {
public:
  /// Only the map and the arena have a gate; other screens change as always.
  static void Play(GameState newstate);

  void OnCreated() override { instance = this; }
  void OnFrame() override;

private:
  /// False when there is no gate to rush into.
  bool InitFlash(GameState state);
  void TunnelAnimation();
  Routine Process();
  void PutBack();

  Ref<TweenAlpha> flash;
  std::vector<std::pair<Ref<Object>, Ref<Object>>> objects_for_tunnel;  // what comes nearer, each with its parent
  Vec2 position_difference;
  static inline Ref<UIFlash> instance;
};
