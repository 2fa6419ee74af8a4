#pragma once

#include "cards/collection/info/BigCard.h"
#include "cards/upgrades/UpgradeKind.h"

/// The three buttons under the big card. Each opens its offer, or says why it can't.
class UICardInfoUpgradeButtons : public Component {
public:
  Ref<Button> buttonLevelUp, buttonEvolution, buttonQuality;
  Ref<Label> labelLevelUp, labelEvolution, labelQuality;
  Ref<Object> levelUpHighlight, evolutionHighlight, qualityHighlight;  // it can be had now
  Ref<Object> levelUpClock, evolutionClock, qualityClock;              // kept hidden: the panel tells what is running
  Ref<Object> row;                                                     // hidden while the panel lies over it
  FIELDS(UICardInfoUpgradeButtons, row, buttonLevelUp, buttonEvolution, buttonQuality, labelLevelUp, labelEvolution,
         labelQuality, levelUpHighlight, evolutionHighlight, qualityHighlight, levelUpClock, evolutionClock,
         qualityClock, OnLevelUpInfo, OnEvolveInfo, OnQualityInfo)

  /// `settings` may be null.
  void Set(const DataPool::Card& card, const BigCardSettings* settings);

  void OnLevelUpInfo() { Open(UpgradeKind::LEVELUP); }
  void OnEvolveInfo() { Open(UpgradeKind::EVOLUTION); }
  void OnQualityInfo() { Open(UpgradeKind::QUALITY); }

private:
  void Draw(UpgradeKind kind, Button& face, Label& caption, Object& highlight);
  void Open(UpgradeKind kind);
  bool IsMax(UpgradeKind kind) const;
  bool IsPossible(UpgradeKind kind) const;

  DataPool::CardDataShort cardData;
  bool IsFree = false, enoughQualityForLevelUp = false;
};
