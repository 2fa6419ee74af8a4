#pragma once

#include "base/Event.h"
#include "cards/upgrades/items/GemAnimations.h"
#include "cards/upgrades/timers/TimerGoldCost.h"
#include "data/Gems.h"
#include "shell/PanelPool.h"
#include "ui/toolkit/controls/ButtonLooks.h"

/// Gems that are being combined: the time left, the ways to hurry it, and the new gem when it comes.
class UIItemGemCombineTimer : public Component, public UIRootNode {
public:
  Ref<Label> title, label_timer;
  Ref<Sprite> sprite_icon_from, sprite_icon_to;
  Ref<Object> combineStatic, buttonClose;
  Ref<Object> buttonOK, finishTap;  // the button stays hidden: a touch anywhere takes the gem
  Ref<GemCombineAnimation> combineAnimation;
  Ref<TimerGoldCost> goldCost;
  Ref<ViewConsumableButton> viewConsumableButton;
  std::vector<Ref<ParticleEffect>> timerParticles;
  FIELDS(UIItemGemCombineTimer, title, label_timer, sprite_icon_from, sprite_icon_to, combineStatic, buttonClose,
         buttonOK, finishTap, combineAnimation, goldCost, viewConsumableButton, timerParticles, OnOK, OnCompleteByGold,
         OnViewConsumables, OnClose)

  void OnEnabled() override;

  /// Shows the player's timer, and finishes it when it is complete.
  void Set(bool timerAnimation, bool isStartUpgrade);
  void AnimateCombineProcess();
  void DecreaseTimerAnimation();

  void OnOK();
  void OnCompleteByGold();
  void OnViewConsumables();
  void OnClose();

private:
  void SetTitle(bool isComplete, bool isStartUpgrade);
  void SetButtons(bool isComplete);
  void OnTimerUpdate(float time);
  Routine OnAnimationEnd();

  UpgradeTimerData timerData;
  bool withTimerAnimation = false, canPress = false;
};

/// One stack of gems at full size.
class UIItemGemDetailed : public Component, public UIRootNode {
public:
  Ref<Label> label_title, label_counter;
  Ref<Label> label_help, label_activeTimer;  // `Set` leaves both without words
  Ref<Sprite> sprite_icon;
  Ref<Object> buttons_holder;
  Ref<GemCombineAnimation> gemAnimation;
  Ref<GemAuraAnimation> gemAuraAnimation;
  FIELDS(UIItemGemDetailed, label_title, label_counter, label_help, label_activeTimer, sprite_icon, buttons_holder,
         gemAnimation, gemAuraAnimation, OnScrap, OnClose)

  bool isActiveTimerComplete = false;

  void OnEnabled() override;

  /// A gem that has just been made is shown being combined.
  void Set(const GemData& data, bool playCombineAnimation);
  void SetHelpText() { label_help->SetText(""); }
  /// A running upgrade has a window of its own.
  void SetTimerText() {}
  void OnScrap();
  void OnClose();

private:
  GemData panel_data;
};
