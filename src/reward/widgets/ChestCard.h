#pragma once

#include "reward/widgets/CardChoice.h"

/// A card that flies out of a chest on its back, turns over, and may be picked. The chests of the tournament and the
/// championship each have their kind, with its layout and what a pick does.
class ChestCard : public TurningCard {
public:
  Ref<TweenAlpha> exp_label_alpha;
  Ref<Button> touch;
  FIELDS(ChestCard, exp_label_alpha, touch, OnCard)

  CardPtr my_data;

  /// It will fly to where it stands now.
  void Set(CardPtr data);
  void SetStartState();
  void ShowCard();
  void HideCard(bool fast) { Fade(fast); }
  virtual void OnCard() = 0;

protected:
  /// What the cards know of the panel that they are in.
  struct Host {
    Vec2 from;
    bool &isAnimating, &isCardSelected;
  };
  virtual Host HostOf() const = 0;

private:
  Routine FlyIn();

  Vec2 target_position;
};
