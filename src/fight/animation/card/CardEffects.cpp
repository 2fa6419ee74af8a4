/*
 * Runs short changes of a card's look as routines that write tint, offset, bars or picture anew
 * each frame. The dodge stops its own earlier run first; the others are routines handed to the
 * caller.
 */
#include "fight/animation/card/CardEffects.h"

#include "base/SafeMath.h"
#include "fight/animation/Motion.h"
#include "fight/screen/cards/UIFightCard.h"
#include "ui/toolkit/effects/AnimationCurvesCollection.h"

Routine AnimationCardColor::Play(Color new_color, Curve curve, float time) {
  Ref<UIFightCard> card = object().Get<UIFightCard>();
  co_await Motion::Play(
      time, [&](float part) { card->SetTokenColor(Motion::Between(card->DefaultColor(), new_color, curve.At(part))); });
  // The curve need not end at zero, so the card's own colour is put back here.
  card->SetTokenColor(card->DefaultColor());
}

void AnimationEvade::Play() {
  StopRoutines();
  Dodging(object().Get<UIFightCard>());
}

Routine AnimationEvade::Dodging(Ref<UIFightCard> card) {
  Curve away = AnimationCurvesCollection::Evade(), pale = AnimationCurvesCollection::Tremor();
  co_await Motion::Play(duration, [&](float part) {
    card->card_root->object().position.x = 30 * away.At(part);
    if (!card->Dead()) card->card_root->alpha = Mix(1.f, 0.5f, std::abs(pale.At(part)));
  });
}

Routine AnimationHealthbar::Play(Ref<UIFightCard> card, int value) {
  float health = card->PartOfHealth(value), poison = card->PartOfHealth(SafeAdd(value, card->Data()->poison));
  co_await Motion::Play(time, [=](float part) {
    // Each frame starts from where the bars stand now, not where they began, so they slow down
    // towards the target. They still arrive, because the last part is exactly 1.
    card->ShowHealthBar(Mix(card->healthbar->Value(), health, part), Mix(card->poisonbar->Value(), poison, part));
  });
}

Routine AnimationChangeCardArt::Play(Ref<UIFightCard> card_from, Ref<UIFightCard> card_to) {
  Ref<Sprite> art = card_to->art_top_sprite;
  co_await Motion::Play(time / 2, [art](float part) { art->alpha = 1 - part; });
  // The swap falls where the picture is fully faded, after half a second, and takes what card_from
  // shows at that moment.
  art->SetArt(card_from->art_top_sprite->Art());
  co_await Motion::Play(time / 2, [art](float part) { art->alpha = part; });
}
