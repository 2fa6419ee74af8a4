#pragma once

#include "engine/widgets/Widget.h"

class UIFight;
class UIFightCard;

/// A dotted arc from a card in hand to the finger.
class AimLine : public Widget {
public:
  void Show(Vec2 from, Vec2 to);
  void Hide() { object().SetActive(false); }
  void Draw(Painter& painter) override;
  Area DrawnArea() const override;

private:
  Vec2 from, to;
};

/// Lets a card be drawn onto its target, beside the two taps.
class CardDrag : public Component {
public:
  void OnDrag(Vec2 moved) override;
  void OnPress(bool pressed) override;
  void OnDisabled() override { End(); }

private:
  void Begin(UIFight& fight, UIFightCard& card);
  void End();
  bool isDragged = false;
};
