#pragma once

#include "ui/toolkit/effects/idle/AnimationIdle.h"

/// Makes the idle animation of a gold card under an object. There is none for a card without one, or when the player
/// switched them off. An animation grows and shrinks with the card that it is on. Which card has which stands in
/// `tables/idle_animations.txt`, how they look in `IdleAnimations.xml`.
namespace AnimationIdleController {

/// In a fight; `target` is the card's art.
Ref<AnimationIdle> SetIdleAnimation(Object& target, int id, bool isFlipped, bool isEnabled);
/// For art that is 181 wide. Small cards leave this to their `IdleContainer`.
Ref<AnimationIdle> SetSmallCardIdleAnimation(Object& target, int id);
/// On a whole card; `artSize` is the width of its art. The main switch counts even with `ignoreSettings`.
Ref<AnimationIdle> SetBaseCardIdleAnimation(Object& target, int id, Vec2 position, bool ignoreSettings, float artSize);

/// By the player's settings.
bool AreSmallCardsAnimated();

}  // namespace AnimationIdleController
