// Putting a card of the collection into the squad.

#include <algorithm>

#include "cards/collection/SquadRequests.h"
#include "cards/collection/screen/UICardColl.h"
#include "engine/widgets/Tween.h"
#include "shell/AudioManager.h"
#include "shell/SaveManager.h"
#include "ui/toolkit/effects/AnimationCurvesCollection.h"

// Either the place or the card can be chosen first. If a card already waits in the fifth place,
// the tap on a place completes the choice and goes to Pick. Otherwise the place is kept in
// card_switch_pos, and the next card chosen goes there through OnCardPickChoice.
void UICardColl::SquadCard_Add(int pos) {
  if (pos < 1 || pos >= kFifthSlot) return;
  card_switch_pos = pos;
  if (card_to_squad_state) return Pick(temp_card->card_data);
  show_choose_buttons = true;
  MoveScrollView(HeaderDockPosition->position.y);
  // Places 1 and 2 share one saved tab, with 1 as its default; the later places share the other,
  // with 2. The clamp keeps a stored number from selecting a tab outside 0 to 3.
  int tab = pos < 3 ? SaveManager::GetSaveInt(SaveManager::Keys::TabForMeelee, 1)
                    : SaveManager::GetSaveInt(SaveManager::Keys::TabForRange, 2);
  SelectCollectionTab(std::clamp(tab, 0, 3));
}

void UICardColl::OnCardPickChoice(DataPool::Card data) {
  if (card_switch_pos != 0) return Pick(data);
  if (data->is_new) RemoveNewCardMark(data);
  card_to_squad_state = true;
  SetFifthCard(data);
  MoveCard(*fifth_card, PlaceOf(kFifthSlot), PlaceOf(kFifthSlot));  // ends a flight that is still on its way
  collider_for_cancel->SetActive(true);
  MoveScrollView(SquadPanelAtTop());
  // Needs card_to_squad_state and the card in temp_card to be set already: with them it finds
  // same_card, which the last step here reads, and shows that slot as empty.
  UpdateCardsView();
  for (const Ref<SquadCard>& slot : squad_card_objects) {
    slot->Wobble(true);
    slot->SetOnPick([this](int position) { SquadCard_Add(position); });
  }
  collection_table_root->SetActive(false);
  type_menu_object->SetActive(false);
  footer->SetActive(false);  // on a short phone it would cover the waiting card
  fifth_card->SetActive(true);
  // A card that is already in the squad flies up from its own slot instead of appearing in the
  // fifth place.
  if (same_card) MoveCard(*fifth_card, PlaceOf(same_card->my_pos), PlaceOf(kFifthSlot));
}

void UICardColl::Pick(DataPool::Card data) {
  // Kept in a local because card_switch_pos is back at 0 before the flights below end.
  int target = card_switch_pos;
  if (target == 0) return;
  AudioManager::Play(AudioList::TeamSet);
  if (data->is_new) RemoveNewCardMark(data);
  Ref<SquadCard> source = same_card ? nullptr : SlotShowing(data->id);
  // The card's old place is overwritten with an empty entry, so that moving from place 1 to place
  // 3 doesn't leave it in both. The slots still show the old cards until UpdateCardsView runs.
  if (source) UpdateSquadPool({}, source->my_pos);

  // The card being replaced flies out of sight. When it has landed, the slot's object returns to
  // its place, or the new card would be shown off the screen.
  if (Ref<SquadCard> slot = squad_card_objects[target - 1]; slot->CardId() != 0) {
    slot->my_card->ChangeDepthUp(2);
    MoveCard(slot->object(), PlaceOf(target), OutOfSight(), [slot, target] {
      slot->RestDepth();
      slot->object().position = PlaceOf(target);
    });
  }

  if (card_to_squad_state) {
    for (const Ref<SquadCard>& slot : squad_card_objects) slot->SetOnPick([](int) {});  // it has its place
    footer->SetActive(true);  // now: the back key serves what came last, and a refusal may come during the flight
    UpdateSquadPool(*data, target);
    MoveCard(*fifth_card, PlaceOf(kFifthSlot), PlaceOf(target), [this] {
      ResetScreen();
      UpdateCardsView();
    });
  } else if (source) {
    // Refreshed before the target is written, so the vacated slot is redrawn first and the new
    // card isn't seen in the target before it lands.
    UpdateCardsView();
    FlyIntoSlot(data, PlaceOf(source->my_pos), target);
  } else {
    constexpr Vec2 kLowestStart{0, -386};
    Ref<SmallCard> inGrid = GetCollectionCard(data->id);
    Vec2 cell = inGrid ? inGrid->object().Parent()->position : kLowestStart;
    // A grid cell far down would start the flight too low: a cell at y -500 is replaced by {0,
    // -386}, while one at y -200 is used as it is.
    FlyIntoSlot(data, cell.y < kLowestStart.y ? kLowestStart : cell, target);
  }
  // The request is built from the squad's current data, so it has to come after the branches that
  // put the card in.
  SaveDeck(ShownSquad());

  collider_for_cancel->SetActive(false);
  show_choose_buttons = false;
  UpdateCardList();
  card_switch_pos = 0;
  if (ScrollHeight() > 25) scroll_view->Reset();
}

// The squad's data changes at once, but the slot is redrawn only on landing; until then the
// temporary card stands in for it.
void UICardColl::FlyIntoSlot(const DataPool::Card& card, Vec2 from, int position) {
  UpdateSquadPool(*card, position);
  SetFifthCard(card);
  fifth_card->SetActive(true);
  MoveCard(*fifth_card, from, PlaceOf(position), [this] {
    fifth_card->SetActive(false);
    UpdateCardsView();
  });
}

// A card that came from the squad first flies back to its slot. In both cases ResetScreen goes
// before UpdateCardsView, which would otherwise still leave the waiting card out of its slot.
void UICardColl::CancelAction() {
  if (!same_card) {
    ResetScreen();
    return UpdateCardsView();
  }
  MoveCard(*fifth_card, fifth_card->position, PlaceOf(same_card->my_pos), [this] {
    ResetScreen();
    UpdateCardsView();
  });
}

void UICardColl::SetFifthCard(const DataPool::Card& data) {
  temp_card->ResetDepth();
  // ChangeDepthUp adds to the present depth, so without the reset before it each new card would
  // rise by another 10.
  temp_card->ChangeDepthUp(10);
  temp_card->Set(
      {.data = data, .show_details = CardsDetailedView, .show_exp = true, .tournamentLimit = TournamentView});
  auto waiting = std::make_shared<DataPool::CardDataShort>(data->CopyOutsideFight());
  // Set on a separate copy, so the card's own position isn't changed to the waiting place.
  waiting->position = kFifthSlot;
  temp_card->SetMoveAgent(false, true, waiting);
}

// Clears the state of a choice but doesn't redraw the slots; callers follow it with
// UpdateCardsView.
void UICardColl::ResetScreen(ResetSettings settings) {
  collider_for_cancel->SetActive(false);
  card_switch_pos = 0;
  show_choose_buttons = card_to_squad_state = false;
  collection_table_root->SetActive(true);
  type_menu_object->SetActive(true);
  footer->SetActive(true);
  if (settings.resetScrollView) scroll_view->Reset();
  fifth_card->SetActive(false);
  for (const Ref<SquadCard>& slot : squad_card_objects) {
    slot->Wobble(false);
    slot->SetOnPick(nullptr);
  }
}

/// The screen can be left at any moment: nothing hangs in the air.
void UICardColl::Settle() {
  if (!temp_card) return;
  ResetScreen({.resetScrollView = false});
  for (int i = 0; i < std::ssize(squad_card_objects); ++i) {
    // A move of no duration takes the slot home, and clearing onFinish drops the action of a
    // flight that was cut short.
    TweenPosition::Begin(squad_card_objects[i]->object(), 0, card_object_positions[i]).onFinish.Clear();
    squad_card_objects[i]->RestDepth();
  }
  UpdateCardsView();
}

void UICardColl::UpdateSquadPool(const DataPool::CardDataShort& data, int pos) {
  PutIntoSquad(*GetDeck(ShownSquad()), data, pos);
}

void UICardColl::MoveCard(Object& card_trans, Vec2 from_pos, Vec2 to_pos, std::function<void()> after_action) {
  // The flight starts at from_pos wherever the object was, and the finishing action is set anew
  // for each flight.
  card_trans.position = from_pos;
  TweenPosition& flight = TweenPosition::Begin(card_trans, 0.4f, to_pos);
  flight.curve = AnimationCurvesCollection::FastToSlow();
  flight.onFinish.Set(std::move(after_action));
}
