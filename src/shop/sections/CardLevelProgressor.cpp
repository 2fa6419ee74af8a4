/*
 * Animates the experience bar of a small card from an old to a new amount, with sparks, a shine
 * and a rising number. Play starts Process and, for ordinary experience, the number beside it; for
 * a bonus within one level, BonusXP shows its effect first and the number after it. The card may
 * vanish during a wait, so its Ref is tested again after each one.
 */
#include "shop/sections/CardLevelProgressor.h"

#include <cmath>

#include "base/SafeMath.h"
#include "cards/collection/views/SmallCard.h"
#include "data/CardDataCollection.h"
#include "engine/layout/Layout.h"
#include "engine/scene/Clock.h"
#include "reward/widgets/UICardBase.h"
#include "ui/toolkit/effects/once/AnimationBonusXP.h"

namespace {

// Frame steps rarely add up to exactly the given seconds, so the end value is set once more after
// the loop. With zero seconds the bar jumps straight to it.
Task<> RunExperienceBar(Ref<SmallCard> card, float from, float to, float seconds) {
  for (float time = 0; card && time < seconds;) {
    time += static_cast<float>(Clock::Delta());
    card->level_progress->SetValue(std::lerp(from, to, FillOf(time, seconds)));
    co_await NextFrame();
  }
  if (card) card->level_progress->SetValue(to);
}

}  // namespace

Routine UIShopSmallCardsParticles::LevelUpProcess() {
  level_up_particle->Play();
  co_await Seconds(0.6);
  level_up_glow->PlayForward();
  co_await Seconds(0.4);
  level_up_glow->ToStart();
  level_up_explosion->Play();
}

void CardLevelProgressor::Play(Ref<SmallCard> card, int oldExp, int newExp, Particles particles, bool isBonusXP) {
  Process(card, oldExp, newExp, particles, isBonusXP);
  if (!isBonusXP) ProcessNumber(card, SafeSub(newExp, oldExp), false);
}

Routine CardLevelProgressor::Process(Ref<SmallCard> card, int oldExp, int newExp, Particles particles, bool isBonusXP) {
  constexpr float kSeconds = 0.35f;
  auto at = [&](int exp) {
    return CardDataCollection::GetCard(card->card_data->id, exp, card->card_data->level, 0, 0);
  };
  CardData start = at(oldExp), finish = at(newExp);
  bool keepsLevel = start.level == finish.level;
  if (keepsLevel && isBonusXP) co_await BonusXP(SafeSub(newExp, oldExp), card, particles, 0.4f);
  else if (keepsLevel && particles) particles->new_exp_particle->Play();

  // A step into the next level shares kSeconds between two stretches by their length: from 0.75 to
  // 0.25 of the next level, rest is 0.25 and whole 0.5, so each stretch takes half of the 0.35
  // seconds.
  float rest = 1 - start.level_progress, whole = rest + finish.level_progress;
  for (int level = start.level; card && level <= finish.level; ++level) {
    card->SetLevel(level);
    if (keepsLevel) co_await RunExperienceBar(card, start.level_progress, finish.level_progress, kSeconds);
    else if (level == start.level) co_await RunExperienceBar(card, 1 - rest, 1, kSeconds * FillOf(rest, whole));
    else co_await RunExperienceBar(card, 0, finish.level_progress, kSeconds * FillOf(finish.level_progress, whole));
    // The waits of LevelUpProcess, 0.6 and 0.4 seconds, add up to this pause of one second, so the
    // explosion comes about when the next pass raises the level on the card.
    if (card && particles && level + 1 == finish.level && card->level_progress->Value() >= 1) {
      particles->LevelUp();
      co_await Seconds(1);
    }
    if (card) card->shine_animation->SetActive(card->level_progress->Value() >= 1 && card->show_lvlup_shine);
  }

  // With show_lvlup_shine the loop has already left the shine on over a full bar. Without it, a
  // full bar shines for 1.2 seconds and goes dark again.
  if (!card || card->level_progress->Value() < 1 || card->show_lvlup_shine) co_return;
  card->shine_animation->SetActive(true);
  co_await Seconds(1.2);
  if (card) card->shine_animation->SetActive(false);
}

Task<> CardLevelProgressor::BonusXP(int difExp, Ref<SmallCard> card, Particles particles, float duration) {
  if (particles) {
    AnimationBonusXP::ShowTripleXP(particles->object(), {0, -110}, 0.6f);
    co_await Seconds(duration);
    if (particles) particles->new_exp_particle_bonus->Play();
  }
  ProcessNumber(card, difExp, true);
}

void CardLevelProgressor::ProcessNumber(Ref<SmallCard> card, int value, bool isBonusXP) {
  if (!showsNumber || !card) return;
  Label& gain = Layout::Make<Label>(card->level_progress->object(), "UIShopSmallCardsParticles", "gain");
  gain.SetText(GainInWords("0 опыта", value));
  gain.SetFontSize(isBonusXP ? 38 : 32);
  FloatUp(gain, 100);
}
