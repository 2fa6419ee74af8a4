#pragma once

#include "cards/collection/views/SmallCard.h"
#include "engine/widgets/Tween.h"
#include "reward/screen/RewardData.h"

/// A pile of cards on their backs, of which the top one turns over.
class UIDeck : public Component {
public:
  struct CardFromDeck : Component {
    Ref<Sprite> back, shadow;
    Ref<SmallCard> CardPrefab;
    FIELDS(CardFromDeck, back, shadow, CardPrefab)
    void ShowFace(bool isFaceUp);
  };

  Ref<TweenAlpha> glow_animation;
  FIELDS(UIDeck, glow_animation)

  std::vector<Ref<CardFromDeck>> card_objects;

  void CreateDeck(const RewardCards& data);
  Routine FlipNext();
  /// The top card lies on its back again.
  void HideLast();
  void ShowGlow() { glow_animation->Restart(); }
  void HideGlow() { glow_animation->ToStart(); }
};

/// A movement with a curve of its own for each axis.
class TweenXY : public Tween {
public:
  Curve MoveX, MoveY;
  Vec2 From, To;

  TweenXY() { duration = 1; }
  void PlayFromStart() {
    if (!MoveX.IsEmpty() && !MoveY.IsEmpty()) Restart();
  }

protected:
  void Show(float eased, bool) override {
    object().position = {Mix(From.x, To.x, MoveX.At(eased)), Mix(From.y, To.y, MoveY.At(eased))};
  }
};
