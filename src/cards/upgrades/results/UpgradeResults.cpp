/*
 * Plays the result of an upgrade over the big card's screen. Each `Show` calls `Open`, which keeps
 * the records and starts `Flip`; that hands over to `Gain`, which awaits the kind's own `PlayGain`
 * and then calls `Finish`. `playing` holds the current routine and `current_animation_state` tells
 * a touch what to cut short. `SkipGain` sets at once what `PlayGain` would have reached step by
 * step, so a change to one usually needs the same change in the other.
 */
#include "cards/upgrades/results/UpgradeResults.h"

#include "base/Format.h"
#include "base/SafeMath.h"
#include "cards/collection/info/UIBigCardInfo.h"
#include "cards/collection/views/SmallCardEffects.h"
#include "data/ArtCollection.h"
#include "data/CardDataCollection.h"
#include "data/Player.h"
#include "engine/widgets/Touch.h"
#include "shell/AudioManager.h"
#include "text/Emphasis.h"
#include "text/Loc.h"

namespace {

enum StatRow { kAttackRow, kSkillRow, kHealthRow };
constexpr float kGapToStats = 225, kGapToCritical = 280;
// `kGain` in brackets makes a complete colour tag, while the critical's parameters take it bare.
const std::string kGrownQuality = "[" + std::string(Emphasis::kGain) + "]";

TweenScale& PopOf(const Ref<Label>& label) { return *label->object().Get<TweenScale>(); }

}  // namespace

void UpgradeResult::OnFrame() {
  if (Touch::WentDown()) NextAction();
}

void UpgradeResult::OnDisabled() {
  card_glow->Hide();
  SetActive(false);  // one that is cut off with the screen doesn't go on
}

UIBigCardInfo& UpgradeResult::info() const { return *object().GetAbove<UIBigCardInfo>(); }

bool UpgradeResult::Open(const DataPool::Card& before, const DataPool::Card& after) {
  // On false the callers return at once, so a result that is already playing keeps its records and
  // labels.
  if (object().IsActive() || !info().IsActive()) return false;  // the player may have been called to a battle
  old_data = before;
  new_data = after;
  SetActive(true);
  tape->Reset();
  tapToGoOn->SetActive(false);
  // The big card is built on the first opening and used again afterwards, so its scale and hidden
  // controls are set only here.
  if (!big_card) {
    big_card = BigCard::Make(card_container->object());
    big_card->object().scale = {0.8f, 0.8f};
    big_card->controls_tween->SetActive(false);
    description().UpdateCardTweenPosition();
  }
  big_card->Set(before, SmallCard::OnClickActions::null_action, true);
  description().Reset(true);
  card_back->SetArt(ArtCollection::GetCardBackHD(Player::activeCardBackId));
  card_glow->Show();
  playing = Flip();
  return true;
}

void UpgradeResult::ShowFace(bool isFace) {
  big_card->SetActive(isFace);
  card_back->SetActive(!isFace);
}

Routine UpgradeResult::Flip() {
  constexpr float kQuarterTurn = 0.15f;
  current_animation_state = AnimationState::ShowCard;
  card_container->duration = kQuarterTurn;
  card_glow->TurnCardGlow(1);
  ShowFace(true);
  // Each pass turns the card, swaps the side, then turns on: first to the back, then to the face
  // again. Two passes of two quarter turns at 0.15 s take 0.6 s in all.
  for (bool isFace : {false, true}) {
    card_container->Restart();
    co_await Seconds{kQuarterTurn};
    ShowFace(isFace);
    card_container->Restart(false);
    co_await Seconds{kQuarterTurn};
  }
  // `playing` now holds the gain, so the next touch stops that and not the finished turn.
  playing = Gain();
}

Routine UpgradeResult::Gain() {
  current_animation_state = AnimationState::ShowGain;
  co_await PlayGain();
  Finish();
}

void UpgradeResult::StartGain() {
  playing.Stop();
  // The turn may have been stopped with the back showing or the container half turned; both are
  // put right before the gain begins.
  ShowFace(true);
  card_container->ToStart();
  playing = Gain();
}

void UpgradeResult::Finish() {
  current_animation_state = AnimationState::Finish;
  tapToGoOn->SetActive(true);
}

void UpgradeResult::SetDescriptionScrollPosition(float gap) {
  // The words move down 45 for each line of the description: 4 lines and a gap of 225 give y =
  // -405. It has to be called again whenever the number of lines may have changed.
  statsLabelObject->position = {0, -45 * static_cast<float>(description().StringsCount()) - gap};
}

void UpgradeResult::NextAction() {
  // The routine is stopped first, or it would go on changing the card after the skip had set the
  // final state.
  playing.Stop();
  switch (current_animation_state) {
    case AnimationState::Start: return;
    case AnimationState::ShowCard: return StartGain();
    case AnimationState::ShowGain:
      // The player's card is brought up to date before `SkipGain`. A late touch may repeat the
      // call that `PlayGain` has already made.
      info().ActualizeCard();
      SkipGain();
      return Finish();
    case AnimationState::Finish: return CloseScreen();
  }
}

void UpgradeResult::CloseScreen() {
  SetActive(false);
  // `UICardLevelUp` opens without a new record, so this runs for quality and evolution only.
  if (new_data) info().UpdateDescriptionScroll(true);
  info().OnLevelUpComplete();
}

// Level.

void UICardLevelUp::Show(const DataPool::Card& before) {
  if (!Open(before, nullptr)) return;
  AudioManager::PlayBackground(*this, AudioList::BackgroundReward);
  // Both states are worked out from the record before the upgrade, which is why this kind needs no
  // second one.
  levels = NextLevel(*before);
  SetStatLabels();
  description().Play(true, false);
  SetDescriptionScrollPosition(kGapToStats);
}

void UICardLevelUp::SetStatLabels() {
  const int growth[] = {levels.Attack(), levels.Skill(), levels.Health()};
  float y = 0;
  for (int row : {kAttackRow, kSkillRow, kHealthRow}) {
    // The active flag of the name also serves as the row's memory: `HasGrown` reads it here and
    // throughout `PlayGain`, so it must be set first.
    statNames[row]->SetActive(growth[row] > 0);
    if (!HasGrown(row)) continue;
    statGains[row]->SetText(Format("+{0}", growth[row]));
    statNames[row]->object().position.y = y;
    // Only a row that has grown takes up space. If attack and health grow but skill doesn't, they
    // stand at 0 and -60 with no hole between them.
    y -= 60;
    PopOf(statNames[row]).ToStart();
    PopOf(statGains[row]).ToStart();
  }
}

Task<> UICardLevelUp::PlayGain() {
  BigCardLevelProgressor::Of(*big_card).ProgressTo(SafeAdd(old_data->level, 1));
  co_await Seconds{1.7};
  // First the names and gains pop up row by row, 0.8 s for each row that has grown; the second
  // loop then changes the numbers on the card.
  for (int row : {kAttackRow, kSkillRow, kHealthRow}) {
    if (!HasGrown(row)) continue;
    co_await Seconds{0.4};
    PopOf(statNames[row]).PlayForward();
    co_await Seconds{0.4};
    PopOf(statGains[row]).PlayForward();
  }
  info().ActualizeCard();
  co_await Seconds{0.1};

  for (int row : {kAttackRow, kSkillRow, kHealthRow}) {
    if (!HasGrown(row)) continue;
    co_await Seconds{0.5};
    AudioManager::Play(AudioList::CardStatUp);
    // Attack has to come before skill: `told` still carries the old skill, so setting it after
    // `OverrideSkill` would bring the old value back.
    if (row == kAttackRow) {
      big_card->DamageAnimated(levels.new_state.baseAttack);
      CardData told = levels.old_state;  // the skill's line changes in its own turn
      told.baseAttack = levels.new_state.baseAttack;
      description().Set(told, *old_data);
    }
    if (row == kHealthRow) big_card->HealthAnimated(levels.new_state.baseHealth);
    if (row != kSkillRow) continue;
    big_card->SkillAnimated(levels.new_state.castPower);
    description().OverrideSkill(levels.new_state);
  }
}

void UICardLevelUp::SkipGain() {
  for (const Ref<Label>& name : statNames) PopOf(name).ToEnd();
  for (const Ref<Label>& gain : statGains) PopOf(gain).ToEnd();
  // There is no new record to draw from, so the card is looked up among the player's own; if it
  // isn't found, the big card stays as it is.
  if (DataPool::Card owned = DataPool::MyCards.GetCard(old_data->id))
    big_card->Set(owned, SmallCard::OnClickActions::null_action, true);
}

// Quality.

void UICardQualityUp::Show(const DataPool::Card& before, const DataPool::Card& after) {
  if (!Open(before, after)) return;
  SetDescriptionScrollPosition(kGapToStats);
  // The gain is the difference of the two records: from quality 2 to 3 it reads +1.
  stat_labels[1]->SetText(Format("+{0}", SafeSub(after->quality, before->quality)));
  for (const Ref<Label>& label : stat_labels) PopOf(label).ToStart();
}

Task<> UICardQualityUp::PlayGain() {
  int quality = new_data->quality;
  // Light and bursts take the colour of the new quality, so they are coloured before any of them
  // plays.
  particle_bright->colorOverLife = UISmallCardQualityUp::GetGemGradient(quality);
  for (const Ref<ParticleEffect>& burst : particle_explosions)
    burst->color = UISmallCardQualityUp::GetGemColor(quality);
  co_await Seconds{0.4};
  AudioManager::Play(AudioList::RewardArenaStarIncLight);
  particle_bright->Play();
  co_await Seconds{0.8};
  AudioManager::Play(AudioList::RewardArenaStarInc);
  for (const Ref<ParticleEffect>& burst : particle_explosions) burst->Play();
  big_card->ChangeQualityGem(quality);
  co_await Seconds{0.5};

  // The first gem brings a new line; a later one changes the number in it.
  const DataPool::CardDataShort& told = quality == 1 ? *new_data : *old_data;
  CardData definition = CardDataCollection::GetCard(told);
  description().Set(definition, told);
  description().Play(true, false);
  SetDescriptionScrollPosition(kGapToStats);
  for (const Ref<Label>& label : stat_labels) {
    co_await Seconds{0.4};
    PopOf(label).PlayForward();
  }
  // From the second gem on, the text first appears with the old number and changes 0.6 s after the
  // labels. Going from 2 to 3, the player sees the line for 2 and then the grown one in colour.
  if (quality >= 2) {
    co_await Seconds{0.6};
    description().Set(definition, *new_data, {}, kGrownQuality);
    description().PlayQualityDescription();
  }
  info().ActualizeCard();
}

void UICardQualityUp::SkipGain() {
  big_card->Set(new_data, SmallCard::OnClickActions::null_action, true);
  // As in the full animation, the first gem's line stays uncoloured, since the whole line is new;
  // later ones mark the number.
  description().Set(CardDataCollection::GetCard(*new_data), *new_data, {}, new_data->quality == 1 ? "" : kGrownQuality);
  description().SetScroll(true);
  SetDescriptionScrollPosition(kGapToStats);
  for (const Ref<Label>& label : stat_labels) PopOf(label).ToEnd();
}

// Evolution.

void UICardEvolutionUp::Show(const DataPool::Card& before, const DataPool::Card& after) {
  if (!Open(before, after)) return;
  SetDescriptionScrollPosition(kGapToCritical);
  // The old numbers are laid out now; from the second star on, `PlayGain` reveals these and then
  // replaces them.
  SetDescription(*before, {});
  evolutionStats->ToStart();
  // The curve ends at the value it starts from, so the label pops and returns, and `ToStart` and
  // `ToEnd` leave it at the same scale. Whether it can be seen depends on `evolutionStats`.
  PopOf(evolutionStats_label).curve = Curve({{0, 0}, {0.3f, 1}, {1, 0}});
  PopOf(evolutionStats_label).ToStart();
}

Crit::DescriptionParams UICardEvolutionUp::GetDescriptionParams() const {
  auto color = [this](bool hasGrown) {
    // At evolution 1 both numbers are coloured without comparing. Later only those that grew are:
    // at evolution 3 with a higher value and an equal chance, the value alone.
    return new_data->evolution == 1 || (new_data->evolution >= 2 && hasGrown) ? std::string(Emphasis::kGain) : "";
  };
  return {color(new_data->critValue > old_data->critValue), color(new_data->critChance > old_data->critChance)};
}

void UICardEvolutionUp::SetDescription(const DataPool::CardDataShort& cardData,
                                       const Crit::DescriptionParams& descriptionParams) {
  evolutionStats_label->SetText(Crit::GetCritDescription(cardData, false, descriptionParams));
}

Task<> UICardEvolutionUp::PlayGain() {
  int evolution = new_data->evolution;
  co_await big_card->evolutionStars->ShineStarsAnimation(evolution, false);

  // The first star brings a new line; a later one changes the numbers in it.
  const DataPool::CardDataShort& told = evolution == 1 ? *new_data : *old_data;
  CardData definition = CardDataCollection::GetCard(told);
  description().Set(definition, told);
  description().Play(true, false);
  co_await Seconds{0.4};
  SetDescriptionScrollPosition(kGapToCritical);
  // With the first star the new numbers must be in place before the label fades in; later stars
  // fade in the old ones and swap them 0.4 s afterwards.
  if (evolution == 1) SetDescription(*new_data, GetDescriptionParams());
  evolutionStats->PlayForward();
  if (evolution >= 2) {
    co_await Seconds{0.4};
    SetDescription(*new_data, GetDescriptionParams());
    PopOf(evolutionStats_label).PlayForward();
    co_await Seconds{0.6};
    description().Set(definition, *new_data, GetDescriptionParams());
    description().PlayEvolutionDescription();
  }
  info().ActualizeCard();
}

void UICardEvolutionUp::SkipGain() {
  big_card->Set(new_data, SmallCard::OnClickActions::null_action, true);
  description().Set(CardDataCollection::GetCard(*new_data), *new_data,
                    new_data->evolution == 1 ? Crit::DescriptionParams() : GetDescriptionParams());
  description().SetScroll(true);
  SetDescriptionScrollPosition(kGapToCritical);
  SetDescription(*new_data, GetDescriptionParams());
  evolutionStats->ToEnd();
  PopOf(evolutionStats_label).ToEnd();
}
