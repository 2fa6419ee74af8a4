#pragma once

#include "engine/widgets/Controls.h"
#include "engine/widgets/Tween.h"
#include "reward/screen/RewardData.h"

class SmallCard;

/// A card that flies out of a chest on its back, turns over, and may be picked. The chests of the tournament and the
/// championship each have their kind, with its layout and what a pick does.
class ChestCard : public Component {
public:
  Ref<Sprite> card_back;
  Ref<Label> exp_label;
  Ref<TweenAlpha> exp_label_alpha, card_alpha_tween;
  Ref<TweenScale> card_scale_tween;
  float show_duration = 1;
  FIELDS(ChestCard, card_back, exp_label, exp_label_alpha, card_alpha_tween, card_scale_tween, show_duration, OnCard)

  CardPtr my_data;
  Ref<SmallCard> my_card;

  /// It will fly to where it stands now.
  void Set(CardPtr data);
  void SetStartState();
  void ShowCard();
  void HideCard(bool fast);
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
