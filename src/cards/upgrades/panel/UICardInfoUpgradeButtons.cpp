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
  Draw(UpgradeKind::LEVELUP, *buttonLevelUp, *labelLevelUp, *levelUpHighlight);
  Draw(UpgradeKind::EVOLUTION, *buttonEvolution, *labelEvolution, *evolutionHighlight);
  Draw(UpgradeKind::QUALITY, *buttonQuality, *labelQuality, *qualityHighlight);
  for (const Ref<Object>& clock : {levelUpClock, evolutionClock, qualityClock}) clock->SetActive(false);
}

void UICardInfoUpgradeButtons::Draw(UpgradeKind kind, Button& face, Label& caption, Object& highlight) {
  bool isGrey = IsMax(kind) || (IsFree && !IsPossible(kind));
  if (isGrey) MaterialsCollection::SetGrayScale({face});
  else MaterialsCollection::ResetMaterial({face});
  MaterialsCollection::SetWidgetColorGrayscale(caption, isGrey);
  highlight.SetActive(IsPossible(kind));
}

void UICardInfoUpgradeButtons::Open(UpgradeKind kind) {
  auto refuse = [](const std::string& why) { Bubble::Set(nullptr, why, 3, Bubble::UpLeft); };
  PlayClick();
  if (IsMax(kind)) return refuse(Loc::Get("Улучшено на максимум"));
  if (IsFree && kind == UpgradeKind::LEVELUP && !enoughQualityForLevelUp)
    return refuse(Loc::Get("Для повышения уровня требуется сначала поднять качество карты"));
  if (IsFree && !IsPossible(kind)) return refuse(Loc::Get("Улучшение недоступно"));
  object().GetAbove<UIBigCardInfo>()->OpenUpgradePanel(kind);
}

bool UICardInfoUpgradeButtons::IsMax(UpgradeKind kind) const {
  const DataPool::Card& shown = object().GetAbove<UIBigCardInfo>()->GetCurrentCard().card_data_short;
  return shown && IsAtMaximum(*shown, kind);
}

bool UICardInfoUpgradeButtons::IsPossible(UpgradeKind kind) const {
  return kind == UpgradeKind::LEVELUP     ? cardData.canLevel
         : kind == UpgradeKind::EVOLUTION ? cardData.canEvolution
                                          : cardData.canQuality;
}
