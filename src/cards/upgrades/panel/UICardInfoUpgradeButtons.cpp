/*
 * Draws the level, evolution and quality buttons for a card and decides what a tap on one does.
 * Set copies the card and greys what can't be had; Open applies the same limits again, then gives
 * the reason in a bubble or has the big card open the panel.
 */
#include "cards/upgrades/panel/UICardInfoUpgradeButtons.h"

#include "cards/collection/info/UIBigCardInfo.h"
#include "cards/upgrades/NextStep.h"
#include "shell/AudioManager.h"
#include "text/Loc.h"
#include "ui/toolkit/effects/MaterialsCollection.h"
#include "ui/toolkit/hints/Bubble.h"

void UICardInfoUpgradeButtons::Set(const DataPool::Card& card, const BigCardSettings* settings) {
  if (!card) return;
  cardData = *card;
  IsFree = settings && settings->freeUpgrade;
  enoughQualityForLevelUp = cardData.quality >= PriceAfterLevel(cardData.level).requiredQuality;
  // The maximum is read from the big card above, not from cardData, so that one must already hold
  // this card when Set is called.
  Draw(*buttonLevelUp, *labelLevelUp, isMaxLevel() || IsFreeAndCantLevelUp());
  Draw(*buttonEvolution, *labelEvolution, isMaxEvolution() || IsFreeAndCantEvolutionUp());
  Draw(*buttonQuality, *labelQuality, isMaxQuality() || IsFreeAndCantQualityUp());
  levelUpHighlight->SetActive(cardData.canLevel);
  evolutionHighlight->SetActive(cardData.canEvolution);
  qualityHighlight->SetActive(cardData.canQuality);
  for (const Ref<Object>& clock : {levelUpClock, evolutionClock, qualityClock}) clock->SetActive(false);
}

void UICardInfoUpgradeButtons::Draw(Button& face, Label& caption, bool isGrey) {
  MaterialsCollection::SetGrayScale({face}, isGrey);
  MaterialsCollection::SetWidgetColorGrayscale(caption, isGrey);
}

void UICardInfoUpgradeButtons::Open(UpgradeKind kind, bool isFreeAndCant) {
  auto refuse = [](const std::string& why) { Bubble::Set(nullptr, why, 3, Bubble::UpLeft); };
  PlayClick();
  if (IsMax(kind)) return refuse(Loc::Get("Улучшено на максимум"));
  // Comes before the general refusal, which would otherwise hide the advice to raise the quality
  // first.
  if (IsFree && kind == UpgradeKind::LEVELUP && !enoughQualityForLevelUp)
    return refuse(Loc::Get("Для повышения уровня требуется сначала поднять качество карты"));
  if (isFreeAndCant) return refuse(Loc::Get("Улучшение недоступно"));
  object().GetAbove<UIBigCardInfo>()->OpenUpgradePanel(kind);
}

bool UICardInfoUpgradeButtons::IsMax(UpgradeKind kind) const {
  const DataPool::Card& shown = object().GetAbove<UIBigCardInfo>()->GetCurrentCard().card_data_short;
  // Without a current card nothing counts as being at its maximum.
  return shown && IsAtMaximum(*shown, kind);
}
