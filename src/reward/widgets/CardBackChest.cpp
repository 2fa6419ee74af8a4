/*
 * Plays the opening of a chest that may hold a card back. Fill resets the widgets, Show starts the
 * derived Show_Process, and OpenChest either reveals the back or, with none inside, ends at once
 * with Finish(true). After a reveal, the next click that finds IsBusy false sends the back off and
 * ends with Finish(false) a second later.
 */
#include "reward/widgets/CardBackChest.h"

#include <utility>

#include "app/hud/CommonPanelHeader.h"
#include "net/Raised.h"

void CardBackChest::Fill(std::optional<CardBack> prize) {
  cardBack = std::move(prize);
  chest->SetChest(1);
  chest->Close();
  chest->SetCounter(1);
  chest->SetActive(false);
  card_floating->StartState();
  top_tape->Reset();
}

void CardBackChest::Show() {
  SetActive(true);
  Show_Process();
}

void CardBackChest::OpenChest() {
  if (cardBack) NewCardBackShow();
  else Finish(true);
}

Routine CardBackChest::NewCardBackShow() {
  CommonPanelHeader::SlideAway(*this);  // the tape takes its place
  chest->Open();
  chest->SpendOneItem();
  card_floating->fire_flies->rate = 100;
  card_floating->fire_flies->Clear();
  card_floating->fire_flies->Play();
  // Takes the back out and leaves cardBack empty, so another OpenChest would go to Finish(true).
  // cardBack must hold a value here, which OpenChest checks.
  newCardBackId = std::exchange(cardBack, std::nullopt)->backId;
  card_floating->ShowCardBack(newCardBackId);
  top_tape->Show_NewCard(false, true);
  new_cardBack_showning = true;
  Raised blocked{blockScreen};
  co_await Seconds{1};
}

void CardBackChest::OnClick() {
  if (!IsBusy() && new_cardBack_showning) NewCardBackClick();
}

Routine CardBackChest::NewCardBackClick() {
  // Lowered first, so a second tap during the flight can't start it again.
  new_cardBack_showning = false;
  CommonPanelHeader::SlideInOver(*this);
  top_tape->HideReverse();
  card_floating->StartState();
  FloatingCardBack::FlowCardBack(newCardBackId);
  co_await Seconds{1};
  Finish(false);
}

void CardBackChest::OnDisabled() { new_cardBack_showning = false; }
