#pragma once

#include "base/Color.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Tween.h"

class UIFightCard;

// The ways in which a card on the table changes its look over time. Each sits on the card's object.

/// Tints the card for a moment.
class AnimationCardColor : public Component {
public:
  Routine Play(Color new_color, Curve curve, float time);
};

/// The card's face dodges to the side and pales.
class AnimationEvade : public Component {
public:
  float duration = 0.6f;  // seconds, as all times here

  void Play();

private:
  Routine Dodging(Ref<UIFightCard> card);
};

/// Slides the bars of life and poison.
class AnimationHealthbar : public Component {
public:
  static constexpr float time = 0.5f;

  Routine Play(Ref<UIFightCard> card, int value);
};

/// Fades a card's picture out, and that of another card in.
class AnimationChangeCardArt : public Component {
public:
  static constexpr float time = 1;

  Routine Play(Ref<UIFightCard> card_from, Ref<UIFightCard> card_to);
};

/// Only marks a card.
class AnimationCardLined : public Component {};
