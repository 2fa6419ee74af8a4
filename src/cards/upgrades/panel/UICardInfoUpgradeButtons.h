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

  bool isMaxLevel() const { return IsMax(UpgradeKind::LEVELUP); }
  bool isMaxEvolution() const { return IsMax(UpgradeKind::EVOLUTION); }
  bool isMaxQuality() const { return IsMax(UpgradeKind::QUALITY); }
  bool IsFreeAndCantLevelUp() const { return IsFree && !cardData.canLevel; }
  bool IsFreeAndCantEvolutionUp() const { return IsFree && !cardData.canEvolution; }
  bool IsFreeAndCantQualityUp() const { return IsFree && !cardData.canQuality; }

  void OnLevelUpInfo() { Open(UpgradeKind::LEVELUP, IsFreeAndCantLevelUp()); }
  void OnEvolveInfo() { Open(UpgradeKind::EVOLUTION, IsFreeAndCantEvolutionUp()); }
  void OnQualityInfo() { Open(UpgradeKind::QUALITY, IsFreeAndCantQualityUp()); }

private:
  static void Draw(Button& face, Label& caption, bool isGrey);
  void Open(UpgradeKind kind, bool isFreeAndCant);
  bool IsMax(UpgradeKind kind) const;

  DataPool::CardDataShort cardData;
  bool IsFree = false, enoughQualityForLevelUp = false;
};
