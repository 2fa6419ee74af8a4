#pragma once

#include <functional>
#include <optional>

#include "base/Event.h"
#include "cards/upgrades/panel/UpgradeOffers.h"
#include "cards/upgrades/timers/TimerGoldCost.h"
#include "data/UpgradeTimerData.h"
#include "shell/PricesOfToday.h"
#include "ui/toolkit/controls/ButtonLooks.h"

/// The panel that rises under the big card: the offer of one kind of upgrade with its button, or the upgrade that is
/// running with the ways to hurry it.
class UICardInfoUpgradeBase : public Component {
public:
  using Type = UpgradeKind;
  using enum UpgradeKind;

  Ref<Object> sheet;  // all that is seen; it carries the tweens
  Ref<Label> title, title2, timeLeft;
  Ref<Button> buttonSprite;
  Ref<Button> buttonFinishSprite, buttonUseConsumables;  // kept hidden: `upgradeInProgress` has its own
  Ref<UICardInfoUpgradeLevelUp> levelUpObject;
  Ref<UICardInfoUpgradeQuality> qualityObject;
  Ref<UICardInfoUpgradeEvolution> evolutionObject;
  Ref<Object> upgradeInProgress;
  Ref<TimerGoldCost> goldCostTimer;
  Ref<ViewConsumableButton> viewConsumableButton;
  FIELDS(UICardInfoUpgradeBase, sheet, title, title2, timeLeft, buttonSprite, buttonFinishSprite, buttonUseConsumables,
         levelUpObject, qualityObject, evolutionObject, upgradeInProgress, goldCostTimer, viewConsumableButton, OnBuy,
         OnCompleteByGold, OnUseConsumable, OnInfo, OnClose)

  Type OpenedType = NONE;
  int OpenedCardId = 0;
  UpgradeTimerData timerData;  // as it was when the panel was shown, or its button pressed

  void OnEnabled() override;
  void OnFrame() override;

  void ShowLevelUp(const UICardInfoUpgradeLevelUp::PanelData& data);
  void ShowQuality(const UICardInfoUpgradeQuality::PanelData& data);
  void ShowEvolution(const UICardInfoUpgradeEvolution::PanelData& data);
  // Without `show_anim` the panel stays where it is.
  void ShowLevelUpActive(const std::optional<UICardInfoUpgradeLevelUp::PanelData>& data, bool show_anim);
  void ShowQualityActive(const std::optional<UICardInfoUpgradeQuality::PanelData>& data, bool show_anim);
  void ShowEvolutionActive(const std::optional<UICardInfoUpgradeEvolution::PanelData>& data, bool show_anim);
  void Show();
  void Hide();
  void Clear(bool clear_tweens);
  void SetButtons(bool upgrade_active);
  /// The new one is on its way.
  bool IsPriceOver() const { return prices.AreOver(); }
  void SetTimer(const UpgradeTimerData& upgradeTimerData) { timerData = upgradeTimerData; }

  void OnBuy();
  void OnCompleteByGold();
  void OnUseConsumable();
  void OnInfo();
  void OnClose();

private:
  void OpenOffer(Type kind, int cardId, UpgradeOffer& offer, std::function<void()> check);
  void OpenRunning(Type kind, bool show_anim);
  void ShowSheet(bool isShown);
  void OnTimerUpdate(float time);

  std::function<void()> buyAction;
  PricesOfToday prices;
};

/// Under the big card's values: how much each grows with the next level.
class UICardInfoUpgradeStats : public Component {
public:
  Ref<Label> attackLabel, skillLabel, healthLabel;
  FIELDS(UICardInfoUpgradeStats, attackLabel, skillLabel, healthLabel)

  void Set(int attack, int skill, int health);
  void Hide();
};
