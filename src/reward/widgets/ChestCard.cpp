#include "reward/widgets/ChestCard.h"

#include "base/Format.h"
#include "cards/collection/views/SmallCard.h"
#include "data/ArtCollection.h"
#include "data/Player.h"
#include "net/Raised.h"
#include "text/Loc.h"

void ChestCard::Set(CardPtr data) {
  my_data = std::move(data);
  target_position = object().position;
  exp_label->SetText(Format(Loc::Get("0 опыта"), Format("+{0}", my_data->exp_after)));
  if (!my_card) my_card = SmallCard::Make(card_scale_tween->object());
  my_card->Set(
      std::make_shared<DataPool::CardDataShort>(my_data->id, my_data->exp_before, my_data->level, my_data->isGold),
      false);
  my_card->on_pick = [this](int) { OnCard(); };
  card_back->SetArt(ArtCollection::GetCardBackHD(Player::activeCardBackId));
  SetStartState();
}

void ChestCard::SetStartState() {
  my_card->SetActive(false);
  card_back->SetActive(true);
  SetActive(false);
  HostOf().isCardSelected = false;
  object().position = HostOf().from;
  card_scale_tween->duration = show_duration / 2;
  card_scale_tween->ToStart();
  exp_label_alpha->ToStart();
  card_alpha_tween->ToStart();
}

void ChestCard::ShowCard() {
  SetActive(true);
  FlyIn();
}

Routine ChestCard::FlyIn() {
  Raised flying{HostOf().isAnimating};
  TweenPosition::Begin(object(), show_duration, target_position);
  card_scale_tween->Restart();
  while (card_scale_tween->IsPlaying()) co_await NextFrame();
  my_card->SetActive(true);
  card_back->SetActive(false);
  card_scale_tween->Restart(false);
  co_await Seconds{card_scale_tween->duration};
  exp_label_alpha->Restart();
}

void ChestCard::HideCard(bool fast) {
  fast ? card_alpha_tween->ToEnd() : card_alpha_tween->Restart();
  my_card->HideIdleAnimation();
}
