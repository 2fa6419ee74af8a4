#pragma once

#include "engine/layout/Fields.h"
#include "engine/widgets/Tween.h"
#include "shell/PanelPool.h"

/// The castle at night behind the main menu. It can carry the player away toward the adventures.
class UIMainBackground : public Component, public UIRootNode {
public:
  Ref<Object> visualRoot;
  Ref<Object> land;                 // grows with tall screens
  Ref<Object> animations;           // birds, and stars that twinkle
  Ref<Object> tournament_radiance;  // while the player can fight in a tournament
  FIELDS(UIMainBackground, visualRoot, land, animations, tournament_radiance, AnimateToAdventures, OnFinishAnimation)
  Ref<TweenPosition> tweenPos;
  Ref<TweenScale> tweenScale;
  Ref<TweenAlpha> tweenAlpha;

  void SetTournamentRadiance(bool hasStarted, int lives);
  void AnimateToAdventures();
  /// The map waits for the end of the flight.
  static bool IsFlying();
  void OnFinishAnimation();
  void ResetAnims() {}

  void OnCreated() override;
  void OnEnabled() override;
  void OnFrame() override;
};
