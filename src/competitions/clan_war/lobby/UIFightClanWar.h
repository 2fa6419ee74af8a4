#pragma once

#include "competitions/clan_war/ClanWarData.h"
#include "competitions/clan_war/ClanWarWidgets.h"
#include "engine/scene/Countdown.h"
#include "engine/scene/Routine.h"
#include "shell/PanelPool.h"
#include "ui/toolkit/controls/TabMenuCommon.h"
#include "ui/toolkit/labels/CountdownLabel.h"

class UIFightClanWarPreparing;

/// Slides in when a clan mate has given the player a card, and goes by itself.
class UIFightClanWarGiftCardNotif : public Component {
public:
  Ref<Label> textLabel;
  Ref<Sprite> cardAvatar;
  Ref<Object> movableObject;
  Ref<TweenScale> tweenScale;  // backwards, with `tweenPos`, it takes the notice away
  Ref<TweenPosition> tweenPos, parentTweenPos;
  float closeTime = 6;
  FIELDS(UIFightClanWarGiftCardNotif, textLabel, cardAvatar, movableObject, tweenScale, tweenPos, parentTweenPos,
         closeTime)

  void SetAndShow(const ClanWarData::GiftCard& gift_card);
  void Hide();
  void SetActive(bool state) { movableObject->SetActive(state); }
  void AnimationFinished();

  void OnCreated() override;
  void OnFrame() override;

private:
  Countdown closeTimer;
};

/// Where a player who is in the war waits for the next fight, with tabs for the preparation, the clan's chat and the
/// history. It asks the server again and again, and starts the fight when that is ready.
class UIFightClanWar : public Component, public UIRootNode {
public:
  Ref<UIClanWarTopInfo> topInfo;
  Ref<Object> waitingScreen;
  Ref<UIFightClanWarGiftCardNotif> giftNotification;
  Ref<Panel> menuPanel;
  Ref<TabMenuCommon> menu;
  Ref<Label> menuTitle;
  Ref<CountdownLabel> underTitleLabel;
  FIELDS(UIFightClanWar, topInfo, waitingScreen, giftNotification, menuPanel, menu, menuTitle, underTitleLabel,
         OnTimeout, OnCloseReward)

  static UIFightClanWarPreparing& prepareToFight();
  /// Whatever was fought or watched there is over.
  static void EmptyTheTable();

  void Set(const ClanWarData& data);
  /// All that may lie over the lobby when a fight begins.
  void CloseAnotherWindows();
  void OnMenu(int num);
  void OnTimeout();
  void OnCloseReward();

  void OnCreated() override;
  void OnEnabled() override;
  void OnFrame() override;

private:
  enum Tab { kPreparation, kChat, kHistory };

  static bool MayChangeTab();
  Routine ShowMenuSoon();

  Countdown timer_request_fight;
  Countdown menuRests;  // until then a tap on a tab does nothing
};
