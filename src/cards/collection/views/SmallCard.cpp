/*
 * Draws a small card and decides what a tap on it does. Set keeps the settings, takes the values
 * to show from a ShownCard, and passes them on to the methods for the gem, form, art and marks.
 * The marks exclude one another by reading which of them are active, so the order of those calls
 * matters. A tap goes to the pick handler if there is one, and otherwise to a custom action or the
 * big card's panel.
 */
#include "cards/collection/views/SmallCard.h"

#include "base/Format.h"
#include "cards/collection/info/UIBigCardInfo.h"
#include "cards/collection/screen/CollectionTouchControl.h"
#include "cards/collection/views/ShownCard.h"
#include "cards/collection/views/SmallCardEffects.h"
#include "data/ArtCollection.h"
#include "data/CardDataCollection.h"
#include "data/CollectionView.h"
#include "engine/layout/Layout.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/hints/Bubble.h"
#include "ui/toolkit/widgets/UISharedPrefabs.h"

SmallCard& SmallCard::Make(Object& parent) { return UISharedPrefabs::small_card_prefab.Make<SmallCard>(parent); }

void SmallCard::Set(DataPool::Card data) { Set(std::move(data), CollectionView::CardsDetailedView); }

void SmallCard::Set(DataPool::Card data, bool show_details, bool show_exp, bool isEnabled, bool isUnknownArt) {
  Set(Settings{std::move(data), show_details, show_exp, isEnabled, isUnknownArt});
}

void SmallCard::Set(Settings settings) {
  // Without data the card keeps what it showed before.
  if (!settings.data) return;
  m_settings = std::move(settings);
  card_data = m_settings.data;
  detail_cards = m_settings.show_details;
  // Only the copy is capped. card_data remains the card that was passed in, so taps and marks work
  // with its real values.
  auto [card, isLevelCapped] = ShownCard(*card_data, m_settings.tournamentLimit);
  bool showsExperience = m_settings.show_exp && !isLevelCapped;
  CardData definition = CardDataCollection::GetCard(card.id, card.exp, card.level, 0, 0);

  stat_damage->SetText(std::to_string(definition.baseAttack));
  stat_health->SetText(std::to_string(definition.baseHealth));
  stat_skill->SetText(definition.castPower >= 1 ? std::to_string(definition.castPower) : "");
  SetLevel(definition.level);
  level_progress->SetValue(definition.level_progress);
  level_progress->SetActive(true);
  // The bar stays on even when experience isn't shown; the cap is laid over it.
  level_progress_cap->SetActive(!showsExperience);
  shine_animation->SetActive(showsExperience && card.canLevel && show_lvlup_shine);

  evolutionStars->SetActive(!m_settings.withoutStars);
  evolutionStars->Set(card.evolution);
  SetQualityGem(card.quality, false);

  // Only in the collection is the new mark shown, and only there does SetIsNew write the flag back
  // to the player's cards.
  if (in_collection) {
    SetIsNew(card.is_new);
  } else {
    choosed_card_mark->SetActive(false);
    new_card_mark->SetActive(false);
  }

  art->SetArt(ArtCollection::GetBigSprite(m_settings.isUnknownArt ? 0 : card.id));
  SetCardView(definition.castPower > 0, card.is_gold, detail_cards, definition.hidePower);
  if (button_pick) button_pick->SetActive(true);
  if (label_no_pick) label_no_pick->SetActive(false);
  ShowIdleAnimation();
}

void SmallCard::ShowIdleAnimation() {
  idle->SetActive(card_data->is_gold);
  // The idle animation is placed by the art's position and size, so it has to run after
  // SetCardView has set them.
  if (card_data->is_gold && m_settings.isEnabled) idle->Set(card_data->id, art->object().position, art->Size().x);
}

void SmallCard::SetLevel(int value) { level->SetText(std::to_string(value)); }

void SmallCard::SetQualityGem(int quality, bool isAnimate) {
  quality_nest->SetActive(quality > 0);
  quality_diamond->SetArt(ArtCollection::GetCardQualityGem(quality));
  PopGem(*quality_diamond, isAnimate);
}

void SmallCard::SetCardView(bool can_cast, bool is_gold, bool det, bool hidePower) {
  card_form->SetArt(ArtCollection::GetSmallCardForm(is_gold, det));
  card_form_skill->SetArt(ArtCollection::GetSmallCardSkillCap(is_gold));
  level_progress_border->SetArt(ArtCollection::GetSmallCardExpBorder(is_gold));
  stats->SetActive(det);
  // The cap stands where the skill number is missing or hidden: a card that can cast but has
  // hidePower gets the cap and no number.
  card_form_skill->SetActive(det && (!can_cast || hidePower));
  stat_skill->SetActive(det && !hidePower);
  // card_data is checked because the form can be drawn before any card has been set.
  blanket_attack->SetActive(det && card_data && card_data->id == kCardWithoutAttack);
  UpdateArtPosition(det);
}

// Without details the stats are hidden, so the bar moves down and the art grows from 147 to 181
// wide.
void SmallCard::UpdateArtPosition(bool det) {
  level_progress->object().position.y = det ? -27.2f : -79.4f;
  art->object().position = {0, det ? 27.f : 10.f};
  SetArtSize(det ? 147 : 181);
}

// Multiplied before dividing, since 4 / 3 in integers would be 1: a width of 147 gives a height of
// 196.
void SmallCard::SetArtSize(int size) { art->SetSize(size, size * 4 / 3); }

void SmallCard::SetIsNew(bool is_new) {
  card_data->is_new = is_new;
  DataPool::MyCards.SetCard(card_data->id, card_data);
  new_card_mark->SetActive(is_new);
  if (is_new) choosed_card_mark->SetActive(false);
}

void SmallCard::SetIsChoosed(bool is_choosed) {
  // The new and raid marks take precedence, so they must be up to date before this is called.
  choosed_card_mark->SetActive(is_choosed && !new_card_mark->IsActive() && !in_raid_mark->IsActive());
}

void SmallCard::SetInRaidMark(bool clanWarOverride) {
  bool isAway = clanWarOverride || (card_data && card_data->isCantSetDeck);
  // The other marks are hidden only when the card is away; when it isn't, they stay as they are
  // and aren't brought back.
  if (isAway) HideMarks();
  in_raid_mark->SetActive(isAway);
}

void SmallCard::HideMarks() {
  for (const Ref<Object>& mark : {choosed_card_mark, new_card_mark, in_raid_mark}) mark->SetActive(false);
}

void SmallCard::MarkAsChosen() {
  if (!button_pick) return;
  button_pick->SetActive(false);
  if (label_no_pick) label_no_pick->SetActive(true);
}

void SmallCard::HideIdleAnimation() { idle->SetActive(false); }

// The panel stays one above the art. ChangeDepthUp shifts both by the same amount and so keeps
// that gap.
void SmallCard::ChangeDepth(int count) {
  art_panel->depth = count;
  my_panel->depth = count + 1;
}

void SmallCard::ChangeDepthUp(int count) {
  art_panel->depth += count;
  my_panel->depth += count;
}

// Reuses the button's agent if it already has one, so it can be called for each new card. The data
// must not be null.
void SmallCard::SetMoveAgent(bool is_collection, bool is_squad, DataPool::Card data) {
  moving_agent = my_button->GetOrAdd<CollTouchControl_Agent>();
  moving_agent->is_squad_card = is_squad;
  moving_agent->is_collection_card = is_collection;
  // Read before data is moved into the agent on the next step; afterwards the pointer would be
  // empty.
  moving_agent->is_squad_part_up = data->position < 3;
  moving_agent->card_data = std::move(data);
}

void SmallCard::AnimateNewQuality(int newQuality) {
  // Made at the first use and kept, so later upgrades play on the same object. AnimateNewEvolution
  // does the same.
  if (!qualityUpAnimator)
    qualityUpAnimator = Layout::Make<UISmallCardQualityUp>(my_panel->object(), "SmallCard", "qualityUp");
  qualityUpAnimator->Show(*this, newQuality);
}

void SmallCard::AnimateNewEvolution(int newEvolution) {
  if (!evolutionUpAnimator)
    evolutionUpAnimator = Layout::Make<UISmallCardEvolutionUp>(my_panel->object(), "SmallCard", "evolutionUp");
  evolutionUpAnimator->Show(*this, newEvolution);
}

// The first matching case takes the tap: a disabled card shows its bubble even without data, and a
// pick handler works even while is_animated holds back the ordinary action.
void SmallCard::OnCardClick() {
  if (with_disabled_bubble)
    return Bubble::Set(card_form, Loc::Get("Откроется позже"), 5, Bubble::Up_HorizontalAuto, {0, -60});
  if (!card_data) return;
  // Called through a copy, because the handler may replace on_pick while it is still running.
  if (auto pick = on_pick) return pick(card_data->position);
  if (CollectionTouchControl::is_animated) return;
  OnCardAction(card_data, on_click, base_info_level_showing, m_settings);
}

void SmallCard::OnCardAction(DataPool::Card data, OnClickActions action, bool level_show, const Settings& settings) {
  // Checked before customAction, so null_action silences that too.
  if (action == OnClickActions::null_action) return;
  if (auto custom = customAction) return custom();
  PanelOf<UIBigCardInfo>()->Set({.data = std::move(data),
                                 .action = action,
                                 .showedExp = level_show,
                                 .collectionAround = *listColletion,
                                 .unassembledCard = settings.unassembledCard,
                                 .tournamentLimit = settings.tournamentLimit});
}

std::string SmallCard::ToString() const {
  if (!card_data) return "[SmallCard: NULL]";
  // The arguments are numbered from 0, so {4} prints the name first although it is passed last.
  return Format("[SmallCard: {4} Level={0} ID={1} Exp={2} IsNew={3}]", card_data->level, card_data->id, card_data->exp,
                card_data->is_new, CardDataCollection::GetCard(card_data->id, 0, 1, 0, 0).name);
}
