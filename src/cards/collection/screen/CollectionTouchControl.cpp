/*
 * Turns touches on the collection screen into card moves. The agent judges a press by time and
 * distance: a long press starts a drag in CollectionTouchControl, a sideways swipe swaps a row or
 * changes the tab. During a drag OnFrame moves the cards and keeps hover_part current;
 * FinishMoving then hands both positions to ApplyMoving, which writes the squad, waits for the
 * flight and saves. CollectMovingObjects has to run before a drag or a swap, as the later steps
 * read moving_transforms.
 */
#include "cards/collection/screen/CollectionTouchControl.h"

#include <algorithm>
#include <cmath>

#include "cards/collection/screen/UICardColl.h"
#include "engine/layout/Layout.h"
#include "engine/scene/Clock.h"
#include "engine/widgets/Touch.h"
#include "engine/widgets/Tween.h"
#include "net/Raised.h"
#include "net/session/Reports.h"
#include "ui/toolkit/controls/BlockScreen.h"

LAYOUT_COMPONENT(CollTouchControl_Agent)

namespace {

constexpr float kLongPress = 0.5f;                                      // seconds
constexpr float kTremble = 10, kShortestSwipe = 50, kSwipeSlant = 130;  // pixels

// A drag is measured in half screens from the middle of a phone of the usual height, so that the squad's rows are hit
// alike on every phone.
constexpr float kHalfScreen = 568;
constexpr Vec2 kSquadMiddle{-12, 181};

// Slot 1 at {-118, 121} gives y (121 + 181) / 568 = 0.53 and a negative x, so position 1; slot 4
// gives y 0.02 and x 0.23, so 3 + 1 = 4.
int PositionAt(Vec2 place) {
  if (place.y < -0.2f) return UICardColl::kFifthSlot;
  return (place.y >= 0.3f ? 1 : 3) + (place.x < 0 ? 0 : 1);
}

}  // namespace

void CollectionTouchControl::ClickOnCollection(DataPool::Card card_data) {
  if (card_coll->card_switch_pos != 0) return;
  card_coll->OnCardPickChoice(std::move(card_data));
  StartMoving(UICardColl::kFifthSlot);
}

void CollectionTouchControl::CollectMovingObjects(bool withFifth) {
  moving_transforms = {};
  for (int i = 0; i < 4; ++i) {
    SquadCard& slot = *card_coll->squad_card_objects[i];
    if (slot.CardId() == 0) continue;
    moving_transforms[i] = slot.object();
    slot.RestDepth();
    slot.my_card->ChangeDepthUp(2 * (i + 1));
  }
  if (withFifth) moving_transforms.back() = card_coll->fifth_card;
}

void CollectionTouchControl::StartMoving(int pos) {
  CollectMovingObjects(pos == UICardColl::kFifthSlot);
  for (const Ref<SquadCard>& slot : card_coll->squad_card_objects)
    if (slot->my_pos == pos) slot->my_card->ChangeDepthUp(8);
    else slot->Wobble(true);
  card_coll->scroll_view->SetEnabled(false);
  // With both equal, a release before the finger moves ends in FlyHome and leaves the squad as it
  // was.
  choosed_pos = hover_part = pos;
  is_moving = true;
  card_coll->MoveScrollView(card_coll->SquadPanelAtTop());
}

void CollectionTouchControl::OnFrame() {
  if (!is_moving) return;
  // A drag that began in the grid has lost its agent: the grid is hidden.
  if (!Touch::IsHeld() || !moving_transforms[choosed_pos - 1]) return FinishMoving();
  FollowFinger();
  // At 60 frames a second this is about 0.12 of the remaining way; the cap of 1 keeps a frame
  // longer than 1/7 second from carrying a card past its goal.
  float share = std::min(1.f, 7 * static_cast<float>(Clock::Delta()));
  for (int position = 1; position <= UICardColl::kFifthSlot; ++position) {
    const Ref<Object>& other = moving_transforms[position - 1];
    if (!other || position == choosed_pos) continue;
    // Dragging card 1 over slot 4 sends card 4 toward place 1, while cards 2 and 3 go toward their
    // own places.
    other->position = Mix(other->position, UICardColl::PlaceOf(position == hover_part ? choosed_pos : position), share);
  }
}

void CollectionTouchControl::FollowFinger() {
  Vec2 place = (card_coll->squadCardsHolder->ToLocal(Touch::Place()) + kSquadMiddle) * (1 / kHalfScreen);
  // Without a waiting card y can't fall below 0, so PositionAt can't answer the fifth slot, and
  // the card stops at the edge of the squad.
  if (!card_coll->card_to_squad_state) place = {std::clamp(place.x, -0.3f, 0.3f), std::clamp(place.y, 0.f, 0.5f)};
  TweenPosition::Begin(*moving_transforms[choosed_pos - 1], 0, place * kHalfScreen - kSquadMiddle);
  hover_part = PositionAt(place);
}

// Leaves the squad unchanged, so it also serves when the component is disabled in the middle of a
// drag.
void CollectionTouchControl::EndDrag() {
  if (!std::exchange(is_moving, false)) return;
  for (const Ref<SquadCard>& slot : card_coll->squad_card_objects) slot->Wobble(false);
  card_coll->scroll_view->SetEnabled(true);
}

// Both OnFrame and TapOff call this when the finger lifts; the second call finds is_moving
// cleared, so the move is applied once.
void CollectionTouchControl::FinishMoving() {
  if (!is_moving) return;
  EndDrag();
  ApplyMoving(choosed_pos, hover_part);
}

void CollectionTouchControl::TryToSwypeTwoCards(bool up, bool right) {
  CollectMovingObjects(false);
  int left = up ? 1 : 3;
  ApplyMoving(right ? left : left + 1, right ? left + 1 : left);
}

void CollectionTouchControl::ChangeCollTab(bool right) {
  // Adding 3 modulo 4 is one step back without a negative number: from tab 0 it gives 3.
  card_coll->SelectCollectionTab((UICardColl::current_coll_tab + (right ? 1 : 3)) % 4);
}

void CollectionTouchControl::FlyHome() {
  for (const Ref<SquadCard>& slot : card_coll->squad_card_objects) slot->RestDepth();
  for (int position = 1; position <= UICardColl::kFifthSlot; ++position)
    if (const Ref<Object>& card = moving_transforms[position - 1])
      UICardColl::MoveCard(*card, card->position, UICardColl::PlaceOf(position));
}

Routine CollectionTouchControl::ApplyMoving(int from, int to) {
  if (from != to && to == UICardColl::kFifthSlot) {
    ExceptionManager::SendExeptionRequest("P2: a card of the squad was dropped below its slots", "");
    to = from;
  }
  if (from == to) co_return FlyHome();

  // The block ends by itself when the screen changes.
  Raised animated{is_animated};
  BlockScreen::SetBlock(true);
  bool isFifth = from == UICardColl::kFifthSlot;
  auto cardAt = [this](int position) {
    const Ref<SquadCard>& slot = card_coll->squad_card_objects[position - 1];
    // That of the waiting card only looks empty.
    return *(slot == card_coll->same_card ? card_coll->temp_card : slot->my_card)->card_data;
  };
  // A copy taken before the writes below, so that the first of them can't change what the second
  // one stores.
  DataPool::CardDataShort moving = isFifth ? *card_coll->temp_card->card_data : cardAt(from);
  if (!isFifth) UICardColl::UpdateSquadPool(cardAt(to), from);
  UICardColl::UpdateSquadPool(moving, to);

  for (int position = 1; position <= UICardColl::kFifthSlot; ++position) {
    const Ref<Object>& card = moving_transforms[position - 1];
    if (!card) continue;
    // For a move from 1 to 3, card 1 flies to place 3 and card 3 to place 1. A card pushed out by
    // the waiting one leaves the screen instead.
    Vec2 goal = UICardColl::PlaceOf(position == from ? to : position == to ? from : position);
    UICardColl::MoveCard(*card, card->position, isFifth && position == to ? card_coll->OutOfSight() : goal);
  }
  auto isFlying = [](const Ref<Object>& card) {
    return card && card->IsActive() && card->Get<TweenPosition>()->IsPlaying();
  };
  while (std::ranges::any_of(moving_transforms, isFlying)) co_await NextFrame();

  // The slot objects themselves flew, so they return to their fixed places before UpdateCardsView
  // shows the squad anew.
  for (const Ref<SquadCard>& slot : card_coll->squad_card_objects) {
    slot->RestDepth();
    slot->object().position = UICardColl::PlaceOf(slot->my_pos);
  }
  UICardColl::SaveDeck(UICardColl::ShownSquad());
  if (card_coll->card_to_squad_state) card_coll->ResetScreen();
  card_coll->UpdateCardsView();
  BlockScreen::SetBlock(false);
}

void CollTouchControl_Agent::OnPress(bool pressed) {
  if (CollectionTouchControl::is_animated) return;
  if (pressed) TapOn();
  else TapOff();
}

void CollTouchControl_Agent::TapOn() {
  start_touch_position = Touch::PlaceInPixels();
  // The action comes back at the next press, not at the release, whose click must still meet
  // null_action.
  if (Ref<SmallCard> card = is_squad_card ? object().GetAbove<SmallCard>() : nullptr)
    if (card->on_click == SmallCard::OnClickActions::null_action) card->on_click = saved_action;
  pressed_on = true;
  long_typing = false;
  pressed_timer = kLongPress;
}

void CollTouchControl_Agent::OnDrag(Vec2) {
  Vec2 way = Touch::PlaceInPixels() - start_touch_position;
  // Measured from where the press began, so slow drift adds up: 6 by 9 pixels is 10.8 and cancels
  // the long press.
  if (std::hypot(way.x, way.y) > kTremble) pressed_on = false;
}

void CollTouchControl_Agent::OnFrame() {
  if (!pressed_on) return;
  pressed_timer -= static_cast<float>(Clock::Delta());
  if (pressed_timer < 0) LongPress();
}

void CollTouchControl_Agent::LongPress() {
  long_typing = true;
  pressed_on = false;
  if (is_squad_card) {
    TouchControl()->StartMoving(card_data->position);
    // Lifting the finger must not open the big card.
    saved_action = std::exchange(object().GetAbove<SmallCard>()->on_click, SmallCard::OnClickActions::null_action);
  } else if (is_collection_card) {
    TouchControl()->ClickOnCollection(card_data);
  }
}

void CollTouchControl_Agent::TapOff() {
  Vec2 way = Touch::PlaceInPixels() - start_touch_position;
  // Worked out before long_typing is cleared below, so a finished drag is not taken for a swipe as
  // well. A move of 60 by 40 pixels counts, 60 by 140 doesn't.
  bool isSwipe = std::abs(way.y) < kSwipeSlant && std::abs(way.x) >= kShortestSwipe && !long_typing;
  pressed_on = long_typing = false;
  Ref<CollectionTouchControl> control = TouchControl();
  if (isSwipe) control->card_coll->scroll_view->Catch();
  if (is_squad_card || is_squad_part) {
    control->FinishMoving();
    if (isSwipe) control->TryToSwypeTwoCards(is_squad_part_up, way.x > 0);
  } else if (isSwipe) {
    control->ChangeCollTab(way.x < 0);
  }
}
