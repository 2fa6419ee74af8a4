#pragma once

#include <vector>

#include "cards/collection/views/SmallCard.h"
#include "cards/upgrades/timers/TimerGoldCost.h"
#include "shell/PanelPool.h"
#include "shell/Timers.h"
#include "ui/toolkit/controls/ButtonLooks.h"

// Windows for the running upgrade of a card. The game shows it in the big card's panel; whoever enters the state of one
// of these calls its `Set` first.

/// For any kind of upgrade; when the time is up, a button takes the result.
class UICardUpgradeTimer : public Component, public UIRootNode {
public:
  Ref<Sprite> cardArt;
  Ref<Label> cardName, title, timer;
  Ref<TimerGoldCost> buttonGoldCost;
  Ref<ViewConsumableButton> viewConsumableButton;
  Ref<Object> buttonOK, buttonClose;
  FIELDS(UICardUpgradeTimer, cardArt, cardName, title, timer, buttonGoldCost, viewConsumableButton, buttonOK,
         buttonClose, OnOK, OnBackCollider, OnCompleteByGold, OnUseConsumable, OnClose)

  void OnEnabled() override;

  void Set();
  /// It shows the player's own timer, whatever it is given.
  void SetTimer(const UpgradeTimerData&) {}
  static std::string GetUpgradeName(int upgradeType);
  /// After a finish: this window and the big card's panel go.
  static void Close();

  void OnOK();
  void OnBackCollider();
  void OnCompleteByGold();
  void OnUseConsumable();
  void OnClose();

private:
  void SetTitle(bool isComplete);
  void SetButtons(bool isComplete);
  void OnTimerUpdate(float time);

  UpgradeTimerData timerData;
};

/// For one kind, with a countdown of its own that finishes the upgrade.
class CardTimerScreen : public Component, public UIRootNode {
public:
  Ref<Sprite> frame;
  Ref<Object> cardContainer;
  Ref<SmallCard> card;
  Ref<Label> cardTitle, label_timer;
  Ref<TimerGoldCost> goldCost;
  Ref<ViewConsumableButton> viewConsumableButton;
  std::vector<Ref<ParticleEffect>> timerParticles;
  FIELDS(CardTimerScreen, frame, cardContainer, card, cardTitle, label_timer, goldCost, viewConsumableButton,
         timerParticles, OnCompleteByGold, OnViewConsumables, OnClose)

  void OnEnabled() override;

  /// With `timerAnimation`, sparks show that time was just taken off.
  void Set(const UpgradeTimerData& data, bool timerAnimation);
  void DecreaseTimerAnimation();

  void OnCompleteByGold();
  void OnViewConsumables();
  void OnClose();

protected:
  /// The small card, and what the upgrade will give it.
  virtual void ShowCard(const DataPool::Card& owned) = 0;
  virtual int PriceToPay() const { return goldCost->GetValue(); }

  UpgradeTimerData timerData;

private:
  void OnTimerUpdate(float time);

  Ref<TimerObject> timer;
  bool withTimerAnimation = false;
};

class UICardLevelUpTimer : public CardTimerScreen {
public:
  std::vector<Ref<Label>> stat_diff_labels;
  FIELDS(UICardLevelUpTimer, stat_diff_labels)

private:
  void ShowCard(const DataPool::Card& owned) override;
};

class UICardQualityUpTimer : public CardTimerScreen {
public:
  Ref<Sprite> qualityGem;
  FIELDS(UICardQualityUpTimer, qualityGem)

private:
  void ShowCard(const DataPool::Card& owned) override;
};

class UICardEvolutionTimer : public CardTimerScreen {
public:
  Ref<UICardStarsBig> stars;
  FIELDS(UICardEvolutionTimer, stars)

private:
  void ShowCard(const DataPool::Card& owned) override;
  int PriceToPay() const override { return timerData.goldPrice; }
};

/// A button of the main menu that shows the running upgrade, or finishes it once its mark says that it is ready. The
/// menu keeps it hidden: it takes a finished upgrade by itself.
class UIMainMenu_LevelupIndicator : public Component {
public:
  Ref<Object> visual_root, animation_ready;
  Ref<Label> label_timer;
  FIELDS(UIMainMenu_LevelupIndicator, visual_root, animation_ready, label_timer, OnTimerInfo)

  // It follows no timer: a tap acts on the player's own.
  void Set(const UpgradeTimerData&) {}
  void OnTimerUpdate(float) {}

  /// Whether the present screen is one that it belongs on.
  static bool CheckStates();
  void OnTimerInfo();
};
