/*
 * Draws one card at full size and plays the changes of its numbers, gem and level. `Set` is the
 * entry: it derives `card_data` from the record, fills the labels and art from it, and starts the
 * idle animation of a gold card. `card_data_short` stays the opener's own record, and the upgrade
 * animations are handed over with it to the panels of `UIBigCardInfo`. That screen also decides
 * the button's text, so its `button_action` has to be set before a card is.
 * `BigCardLevelProgressor` is added to a card on demand and raises its level in a timed flash.
 */
#include "cards/collection/info/BigCard.h"

#include <algorithm>

#include "base/Format.h"
#include "base/SafeMath.h"
#include "cards/collection/info/UIBigCardInfo.h"
#include "cards/collection/views/ShownCard.h"
#include "cards/collection/views/SmallCardEffects.h"
#include "cards/upgrades/results/UpgradeResults.h"
#include "data/ArtCollection.h"
#include "data/CardDataCollection.h"
#include "data/CollectionView.h"
#include "engine/layout/Layout.h"
#include "screens/menu/settings/UIMainMenuSettings.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "ui/toolkit/effects/idle/AnimationIdle.h"
#include "ui/toolkit/effects/idle/AnimationIdleController.h"
#include "ui/toolkit/widgets/UISharedPrefabs.h"

namespace {

// Gives the localisation term of the button, or null for an action without a button, which
// `SetBtnText` takes as the sign to hide it.
const char* ButtonTermOf(SmallCard::OnClickActions action) {
  switch (action) {
    case SmallCard::OnClickActions::choose: return "Использовать";
    case SmallCard::OnClickActions::change: return "Заменить";
    case SmallCard::OnClickActions::reward: return "Забрать";
    case SmallCard::OnClickActions::reward_level: return "Улучшить";
    default: return nullptr;
  }
}

/// The table of levels can be reached only from where its close button leads back to.
bool IsOverCardScreen() {
  Ref<PanelPool> pool = StateMachine::PanelPool();
  return pool->IsShown("UICardColl") || pool->IsShown("UIShop_v02") || pool->IsShown("UIItems");
}

// Scale and colour are put back first, so that a call during a running swell starts from the
// resting look. The curve peaks at 0.3 of the 0.6 seconds, after 0.18 seconds, and returns to 0,
// which leaves the label as it began.
void ShowGrown(Label& stat, int value) {
  const Curve kThereAndBack({{0, 0}, {0.3f, 1}, {1, 0}});
  stat.SetText(std::to_string(value));
  stat.object().scale = {1, 1};
  stat.color = Color::Hex(0xfff6e0);
  TweenScale::Begin(stat.object(), 0.6f, {1.6f, 1.6f}).curve = kThereAndBack;
  TweenColor::Begin(stat.object(), 0.6f, Color::Hex(0x6cff5a)).curve = kThereAndBack;
}

}  // namespace

BigCard& BigCard::Make(Object& parent) {
  BigCard& card = UISharedPrefabs::big_card_prefab.Make<BigCard>(parent);
  // Playing the tween forward therefore ends with invisible controls, and playing it backwards
  // brings them in.
  card.controls_tween->to = 0;
  return card;
}

void BigCard::OnEnabled() {
  if (card_data_short) ShowIdleAnimation();  // the player may come from the settings
}

void BigCard::Set(DataPool::Card data, SmallCard::OnClickActions action, bool showed_exp) {
  Set({.data = std::move(data), .action = action, .showedExp = showed_exp});
}

void BigCard::Set(const BigCardSettings& settings) {
  // `card` may differ from the opener's record under a tournament limit. Level, art and stars come
  // from it, while `card_data_short` keeps the record as given. A capped level also hides the
  // experience bar.
  auto [card, isLevelCapped] = ShownCard(*settings.data, settings.tournamentLimit);
  isTornamentState = settings.tournamentLimit && CollectionView::TournamentView;
  card_data = CardDataCollection::GetCard(card.id, card.exp, card.level, 0, 0);
  card_data_short = settings.data;
  showed_exp_bar = settings.showedExp && !isLevelCapped;
  current_action = settings.action;
  // An id of 0 means that there is no such card: the fields above are already replaced, but the
  // widgets keep what they showed.
  if (card_data.id == 0) return;

  name->SetText(card_data.name);
  UpdateExpAndLevel(card_data);
  ShowValues();
  art->SetArt(ArtCollection::GetBigSprite(settings.unassembledCard ? 0 : card.id));
  form_card->SetArt(ArtCollection::GetBaseCardForm(card.is_gold));
  no_skill->SetArt(ArtCollection::GetBaseCardSkillCap(card.is_gold));
  level_frame->SetArt(ArtCollection::GetBaseCardLevelFrame(card.is_gold));
  level_progress_cap->SetActive(!showed_exp_bar);
  exp_text->SetActive(showed_exp_bar);
  // This reads the progress bar, so it must stay after `UpdateExpAndLevel`, which fills it. When a
  // free upgrade is being chosen, the shine also needs a full bar.
  shine_animation->SetActive(showed_exp_bar && card.canLevel &&
                             (!settings.freeUpgrade || level_progress->Value() >= 1));
  details_button->SetActive(!settings.unassembledCard && (settings.freeUpgrade || IsOverCardScreen()));
  SetBtnText();

  evolutionStars->Set(card.evolution);
  quality_nest->SetActive(card.quality > 0);
  quality_sprite->SetArt(ArtCollection::GetCardQualityGem(card.quality));
  descriptionScroll->Set(card_data, card);
  unassembledBlock->Set(settings.unassembledCard);
  unassembledBlock->SetActive(settings.unassembledCard.has_value());
  ShowIdleAnimation();
}

// An override in the record wins over the base value when it is at least 1; with 0 the base value
// is shown. The skill has no override: it shows `castPower`, and its place is covered when that is
// below 1 or marked as hidden.
void BigCard::ShowValues() {
  const DataPool::CardDataShort& own = *card_data_short;
  stat_damage->SetText(std::to_string(own.overrideAttack >= 1 ? own.overrideAttack : card_data.baseAttack));
  stat_health->SetText(std::to_string(own.overrideHealth >= 1 ? own.overrideHealth : card_data.baseHealth));
  bool hasSkill = card_data.castPower >= 1 && !card_data.hidePower;
  stat_skill->SetText(std::to_string(card_data.castPower));
  stat_skill->SetActive(hasSkill);
  skill_active_area->SetActive(hasSkill);
  no_skill->SetActive(!hasSkill);
  blanket_attack->SetActive(own.id == kCardWithoutAttack);
}

void BigCard::ShowIdleAnimation() {
  bool isGold = card_data_short->is_gold;
  // The running animation is kept when the same gold card is set again, so a refresh doesn't
  // restart it. Otherwise it is destroyed before a new one is made, or two would lie over each
  // other.
  if (animIdle && isGold && animIdle->CardId() == card_data.id && UIMainMenuSettings::AnimateCards()) return;
  if (animIdle) animIdle->object().Destroy();
  if (isGold)
    animIdle = AnimationIdleController::SetBaseCardIdleAnimation(*art->object().Parent(), card_data.id,
                                                                 art->object().position, true, art->Size().x);
}

// Changes the labels and the bar alone. `card_data` stays as it is, so a lasting change of level
// needs `Set` as well.
void BigCard::UpdateExpAndLevel(const CardData& definition) {
  SetLevel(definition.level);
  level_progress->SetValue(definition.level_progress);
  // At the highest level there is no next threshold to subtract from, so the text ends here.
  if (CardDataCollection::IsLevelMax(definition.level)) return exp_text->SetText(Loc::Get("Максимальный уровень"));
  int reached = CardDataCollection::ReturnExpToLevel(definition.level);
  // Both numbers count from the start of the present level. With 700 experience, a level that
  // begins at 500 and a next one at 1200, `gained` is 200 and `span` is 700.
  int span = SafeSub(CardDataCollection::ReturnExpToLevel(SafeAdd(definition.level, 1)), reached);
  int gained = SafeSub(definition.exp, reached);
  // Two numbers of the same thousand must not read alike.
  const char* format = gained < span && gained / 1000 == span / 1000 ? "#.0" : "";
  // 12100 of 12900 gets the decimal format, as both divide to 12; 8000 of 12900 doesn't.
  exp_text->SetText(Loc::Get("Опыт") + Format(": {0} / {1}", StringTools::CookNumStringShort(gained, format, 10000),
                                              StringTools::CookNumStringShort(span, format, 10000)));
}

void BigCard::SetBtnText() {
  const char* term = ButtonTermOf(PanelOf<UIBigCardInfo>()->button_action);
  button->SetActive(term != nullptr);
  if (term) button_text->SetTerm(term);
}

void BigCard::SetLevel(int value) { level->SetText(std::to_string(value)); }
void BigCard::DamageAnimated(int value) { ShowGrown(*stat_damage, value); }
void BigCard::HealthAnimated(int value) { ShowGrown(*stat_health, value); }
void BigCard::SkillAnimated(int value) { ShowGrown(*stat_skill, value); }

void BigCard::ChangeQualityGem(int quality) {
  quality_nest->SetActive(quality > 0);
  quality_sprite->SetArt(ArtCollection::GetCardQualityGem(quality));
  PopGem(*quality_sprite, true);
}

void BigCard::LevelUpAnimation(int new_level) { PanelOf<UIBigCardInfo>()->ui_card_level_up->Show(card_data_short); }

void BigCard::QualityUpAnimation(const DataPool::Card& updatedCardData) {
  PanelOf<UIBigCardInfo>()->ui_card_quality_up->Show(card_data_short, updatedCardData);
}

void BigCard::EvolutionUpAnimation(const DataPool::Card& updatedCardData) {
  PanelOf<UIBigCardInfo>()->ui_card_evolution_up->Show(card_data_short, updatedCardData);
}

BigCardLevelProgressor& BigCardLevelProgressor::Of(BigCard& card) {
  if (auto present = card.object().GetBelow<BigCardLevelProgressor>()) return *present;
  return Layout::Make<BigCardLevelProgressor>(*card.form_card->object().Parent(), "BigCard", "progressor");
}

// Runs on the card that it hangs below. The particles play for 0.6 seconds, then white fades in
// for 0.4, and the numbers change behind it one second after the start.
Routine BigCardLevelProgressor::ProgressTo(int new_level) {
  Ref<BigCard> card = object().GetAbove<BigCard>();
  CardData raised = CardDataCollection::GetCard(card->card_data.id, card->card_data.exp, new_level, 0, 0);
  tween_white_blure->from = 0;
  tween_white_blure->duration = 0.4f;
  AudioManager::Play(AudioList::RewardCardLevel);
  lvlup_particles->Play();
  co_await Seconds{0.6};
  tween_white_blure->Restart();
  co_await Seconds{0.4};
  tween_white_blure->ToStart();
  lvlup_explosion->Play();
  // Shows the new level even when the collection has no record of the card, in which case
  // `ActualizeCard` below does nothing.
  card->UpdateExpAndLevel(raised);
  card->shine_animation->SetActive(false);
  PanelOf<UIBigCardInfo>()->ActualizeCard();
}
