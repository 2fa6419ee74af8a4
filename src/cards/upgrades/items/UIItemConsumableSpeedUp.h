#pragma once

#include <optional>

#include "cards/collection/views/SmallCard.h"
#include "cards/upgrades/items/PiecesSlider.h"
#include "data/ItemData.h"
#include "data/UpgradeTimerData.h"
#include "reward/widgets/ArtHolders.h"
#include "shell/PanelPool.h"
#include "ui/text/VUILabel.h"
#include "ui/toolkit/effects/Splashes.h"

/// Spends accelerators on the running upgrade: a slider chooses how many, and the time left then races down.
class UIItemConsumableSpeedUp : public Component, public UIRootNode {
public:
  Ref<Label> label_upgradeType, label_time_left, label_time_slider;
  Ref<VUILabel> bbLabel_time_speedup;
  Ref<Object> artRoot;
  Ref<GemArt> gemArt;
  Ref<SmallCard> cardArt;
  Ref<PiecesSlider> slider;
  Ref<ClockAnimation> clockSpeedUpAnimation;
  FIELDS(UIItemConsumableSpeedUp, label_upgradeType, label_time_left, label_time_slider, bbLabel_time_speedup, artRoot,
         gemArt, cardArt, slider, clockSpeedUpAnimation, OnSpeedUp, OnClose)

  void OnCreated() override;
  void OnEnabled() override;

  /// The stack to spend from; `isAnimated` after some were spent.
  void Set(const std::optional<ItemData::ShortData>& data, bool isAnimated);
  static void Close();
  /// The window is about to leave by itself.
  bool CantPress() const { return !timerAnimation.IsDone() && (timerData.isComplete || !timerData.haveBoost); }

  void OnChange();
  void OnSpeedUp();
  void OnClose();

private:
  void ShowSubject();
  void UpdateSlider(float secondsLeft);
  void OnTimerUpdate(float secondsLeft);
  void GoBack();
  Routine CountDown();
  int SecondsEach() const;

  std::optional<ItemData::ShortData> item;
  UpgradeTimerData timerData;
  float timeToComplete = 0;
  float timeBoost = 0;  // what the last purchase should have taken off
  Routine timerAnimation;
};
