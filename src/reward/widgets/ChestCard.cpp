/*
 * Brings a card out of a chest: Set fills it and puts it at the host's start point, and ShowCard
 * lets it fly and turn at the same time. HostOf gives references into the panel, so the cards of
 * one panel can share its flags.
 */
#include "reward/widgets/ChestCard.h"

#include "base/Format.h"
#include "data/ArtCollection.h"
#include "data/Player.h"
#include "net/Raised.h"
#include "text/Loc.h"

void ChestCard::Set(CardPtr data) {
  my_data = std::move(data);
  // Saved before SetStartState moves the object to the chest.
  target_position = object().position;
  exp_label->SetText(Format(Loc::Get("0 опыта"), Format("+{0}", my_data->exp_after)));
  my_card->Set(
      std::make_shared<DataPool::CardDataShort>(my_data->id, my_data->exp_before, my_data->level, my_data->isGold),
      false);
  my_card->my_button->SetActive(false);  // it lies over this one's
  touch->choice = std::to_string(my_data->id);
  card_back->SetArt(ArtCollection::GetCardBackHD(Player::activeCardBackId));
  SetStartState();
}

void ChestCard::SetStartState() {
  LieDown();
  HostOf().isCardSelected = false;
  object().position = HostOf().from;
  exp_label_alpha->ToStart();
}

void ChestCard::ShowCard() {
  SetActive(true);
  FlyIn();
}

Routine ChestCard::FlyIn() {
  // Held until the routine ends, so it covers both flight and turn.
  Raised flying{HostOf().isAnimating};
  TweenPosition::Begin(object(), show_duration, target_position);
  co_await Turn([this] { ShowFace(true); });
  exp_label_alpha->Restart();
}
