#pragma once

#include <array>

#include "cards/collection/views/SmallCard.h"
#include "engine/scene/Routine.h"

class UICardColl;

/// Drags a card over the squad while the others make room, and swaps two cards when it is dropped or a row is swiped.
class CollectionTouchControl : public Component {
public:
  /// Cards are on their way to new places: no card takes a touch.
  static inline bool is_animated = false;

  Ref<UICardColl> card_coll;
  bool is_moving = false;

  void OnFrame() override;
  void OnDisabled() override { EndDrag(); }

  void ClickOnCollection(DataPool::Card card_data);
  void StartMoving(int pos);
  void FinishMoving();
  void TryToSwypeTwoCards(bool up, bool right);
  void ChangeCollTab(bool right);

private:
  void CollectMovingObjects(bool withFifth);
  void FollowFinger();
  void EndDrag();
  void FlyHome();
  Routine ApplyMoving(int from, int to);

  std::array<Ref<Object>, 5> moving_transforms;  // by position; none for an empty slot
  int choosed_pos = 1, hover_part = 1;
};

/// Tells a long press and a swipe on a card, or on the ground between cards, from a tap.
class CollTouchControl_Agent : public Component {
public:
  bool is_collection_card = false, is_squad_card = false;
  bool is_squad_part = false, is_squad_part_up = false;  // covers a row of the squad; the upper one
  bool is_collection_part = false;
  FIELDS(CollTouchControl_Agent, is_squad_part, is_squad_part_up, is_collection_part)

  DataPool::Card card_data;

  void OnFrame() override;
  void OnDisabled() override { pressed_on = false; }
  void OnPress(bool pressed) override;
  void OnDrag(Vec2 moved) override;
  void TapOff();

private:
  void TapOn();
  void LongPress();
  Ref<CollectionTouchControl> TouchControl() const { return object().GetAbove<CollectionTouchControl>(); }

  Vec2 start_touch_position;  // in pixels
  float pressed_timer = 0;
  bool pressed_on = false, long_typing = false;
  SmallCard::OnClickActions saved_action = SmallCard::OnClickActions::null_action;
};
