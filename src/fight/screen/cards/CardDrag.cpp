/*
 * Turns a drag from a card into the OnChoose calls that select it and its target, with a dotted
 * arc to the finger meanwhile. The first drag event tries to select the card, later ones move the
 * arc, and the release chooses the card below. The arc belongs to the fight, so each drag hides it
 * at its end.
 */
#include "fight/screen/cards/CardDrag.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/drawing/Painter.h"
#include "engine/drawing/Picture.h"
#include "engine/layout/Layout.h"
#include "engine/widgets/Touch.h"
#include "fight/screen/table/UIFight.h"
#include "shell/StateMachine.h"

LAYOUT_COMPONENT(CardDrag)

// The line -----------------------------------------------------------------------------------------------------------

void AimLine::Show(Vec2 newFrom, Vec2 newTo) {
  from = newFrom;
  to = newTo;
  object().SetActive(true);
}

Area AimLine::DrawnArea() const {
  // Leaves room for the bow and the dots: a line of 600 strays by up to 42 from the straight way,
  // and the last dot adds 30.
  constexpr float kBend = 90;
  return {std::min(from.x, to.x) - kBend, std::min(from.y, to.y) - kBend, std::max(from.x, to.x) + kBend,
          std::max(from.y, to.y) + kBend};
}

void AimLine::Draw(Painter& painter) {
  constexpr float kStep = 26;
  Vec2 way = to - from;
  float length = std::hypot(way.x, way.y);
  Vec2 bend = (from + to) * 0.5f + Vec2{way.y, -way.x} * 0.14f;
  PictureRef dot = Pictures::Get("effects/orb");
  // At least one dot, so that a very short line still shows its end and t has no division by zero.
  int dots = std::max(1, static_cast<int>(length / kStep));
  for (int i = 1; i <= dots; ++i) {
    float t = static_cast<float>(i) / static_cast<float>(dots);
    Vec2 at = Mix(Mix(from, bend, t), Mix(bend, to, t), t);
    float half = i == dots ? 30.f : 7 + 5 * t;
    painter.DrawPicture(dot, {at.x - half, at.y - half, at.x + half, at.y + half}, {Color::Hex(0xffe08a)});
  }
}

// The finger ---------------------------------------------------------------------------------------------------------

void CardDrag::OnDrag(Vec2) {
  Ref<UIFight> fight = PanelOf<UIFight>();
  Ref<UIFightCard> card = object().GetAbove<UIFightCard>();
  if (!fight || !card) return;
  // Begin runs once per drag, even if it refuses the card; the check of Selected then keeps the
  // arc away.
  if (!std::exchange(isDragged, true)) Begin(*fight, *card);
  if (!card->Selected()) return;
  Object& table = *fight->table_root;
  fight->aim->Show(table.ToLocal(card->object().WorldPosition()), table.ToLocal(Touch::Place()));
}

/// Drawing a card takes it in hand, in place of another one.
void CardDrag::Begin(UIFight& fight, UIFightCard& card) {
  if (card.Selected() || !card.Friendly() || !fight.MyTurn()) return;
  if (fight.selected_card) fight.OnBackgroundClick();
  card.OnChoose();
}

void CardDrag::OnPress(bool pressed) {
  if (pressed || !isDragged) return;
  End();
  Ref<UIFightCard> card = object().GetAbove<UIFightCard>();
  Ref<Object> below = Touch::Hit(Touch::PlaceInPixels());
  Ref<UIFightCard> target = below ? below->GetAbove<UIFightCard>() : nullptr;
  if (card->Selected() && target && target != card && target->CanBeTargeted() && !target->Glow()) target->OnChoose();
}

void CardDrag::End() {
  // OnDisabled comes here too, so without a drag of its own the card leaves the shared arc alone.
  if (!std::exchange(isDragged, false)) return;
  if (Ref<UIFight> fight = PanelOf<UIFight>()) fight->aim->Hide();
}
