/*
 * Holds the one raid in a static member and shows it. SetData replaces it and refreshes the open
 * screens, Set draws the whole screen, and the buttons only queue requests whose answers come back
 * through SetData. RaidTimeManager runs each frame beside this: it writes the remaining time on
 * the open screens and, once the end has passed, asks for the raid's new state.
 */
#include "pve/raids/UIRaid.h"

#include "app/services/MenuCountdowns.h"
#include "data/Player.h"
#include "net/Queue.h"
#include "pve/exploration/BossRequests.h"
#include "pve/exploration/UIExploration.h"
#include "pve/raids/RaidRequest.h"
#include "pve/raids/RaidTexts.h"
#include "pve/raids/UIRaidSquad.h"
#include "screens/menu/hub/UIMainMenu.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "text/TimeTools.h"
#include "text/Times.h"
#include "ui/toolkit/controls/BlockScreen.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/dialogs/HelpData.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"
#include "ui/toolkit/effects/ColorsCollection.h"
#include "ui/toolkit/effects/MaterialsCollection.h"
#include "ui/toolkit/hints/Bubble.h"

void UIRaid::SetData(RaidData data) {
  // Must be read before the move below, since the expired prices belong to the data that is being
  // replaced.
  const bool hasNewPrices = raidData.prices.AreOver();
  raidData = std::move(data);
  auto running = ShownPanelOf<UIRaid>();
  auto squad = ShownPanelOf<UIRaidSquad>();
  if (running && raidData.IsRun()) running->ShowBoost();
  if (squad) squad->SetMultiply(squad->Multiply());
  // The pause is for players who have prices before them; with neither screen open there is
  // nothing to misread.
  if (hasNewPrices && (running || squad)) BlockScreenTimed::LetNewPricesBeSeen();
}

void UIRaid::OpenOverMap() {
  // A finished raid shows nothing until its reward comes, so the map must not lie over the present screen.
  Ref<UIExploration> map = UIExploration::Instance();
  // Whatever Set does to the map's visibility is undone afterwards, so only its content is
  // refreshed.
  bool wasShown = map->object().IsActive();
  map->Set();
  map->SetActive(wasShown);
  PanelOf<UIRaid>()->Set();
}

void UIRaid::Set() {
  if (!raidData.IsRun()) return;
  bool isOver = raidData.finish;
  // A finished raid asks for its loot at once and leaves the screen as it is. A temporary user
  // goes on instead and gets the reward button.
  if (isOver && !Player::TempUser()) return OnReward();
  BossPtr boss = UIExploration::GetBossDataByBossId(raidData.bossId);
  // Without the boss there are no enemies or name to draw, so the map is shown instead.
  if (!boss) return StateMachine::SetState(GameState::Exploration);

  rewardButton->SetActive(isOver);
  boostButton->SetActive(!isOver);
  escapeButton->SetActive(!isOver);
  timeLabel->SetActive(!isOver);
  title->SetText(isOver ? Loc::Get("Набег завершен") : Loc::Get("Идет Набег"));
  timerPanel->position = {0, isOver ? -70.f : -28.f};
  if (isOver) {
    simulation->Stop();
  } else {
    // The end may already have passed: three seconds late would be -3, which is shown as 0.
    ShowTimeLeft(StringTools::SecondsToCooldown(std::max<std::int64_t>(0, TimeTools::SecondsUntil(raidData.time))));
    ShowBoost();
  }
  title2->SetText(Format("{0}: {1}", Loc::Get("Босс"), boss->name));
  simulation->Set(boss->cards, raidData.cards);
  footerInfo->SetText(RaidTexts::Bonus(raidData.itemsDropBonus, raidData.raidBonusAll, raidData.cards, *boss));
  StateMachine::SetState(GameState::RaidFight);
}

void UIRaid::ShowTimeLeft(const std::string& time) { timeLabel->SetText(Loc::Get("Осталось времени:") + " " + time); }

void UIRaid::ShowBoost() {
  // A discount counts only while boosts are left. With none, the button turns grey and loses its
  // price.
  bool hasBoosts = raidData.boostCount > 0, isDiscount = hasBoosts && raidData.isDiscount();
  boostCountLabel->SetText(Format("{0} {1}", Loc::Get("Сегодня ускорений:"), raidData.boostCount));
  discountLabel->SetActive(isDiscount);
  boostButtonLabel->object().widget()->color =
      hasBoosts ? ColorsCollection::ColorBtnGreen : ColorsCollection::ColorBtnGray;
  MaterialsCollection::SetGrayScale({boostButton}, !hasBoosts);
  if (!hasBoosts) return boostButtonLabel->GenerateLabelObjects("[center]" + Loc::Get("Ускорить") + "[/center]");
  boostButtonLabel->GenerateLabelObjects(
      RaidTexts::WithPrice(Loc::Get("Ускорить за 0"), raidData.boostPrice, raidData.oldBoostPrice));
}

void UIRaid::OnBoost() {
  // The grey button still takes taps, so that it can tell why nothing happens.
  if (raidData.boostCount == 0)
    return Bubble::Set(boostButton, Loc::Get("Ускорения на сегодня закончились. Приходите завтра"), 3, Bubble::UpLeft);
  PlayClick();
  // A price that has run out is not paid: the click sounds, but no request goes out until new data
  // is there.
  if (!raidData.prices.AreOver()) Queue("RAID_REQUEST_BOOST", &RaidRequest::SendRaidBoost);
}

void UIRaid::OnReward() {
  PlayClick();
  Queue("RAID_REQUEST_REWARD", &RaidRequest::SendReward);
}

void UIRaid::OnEscape() {
  PlayClick();
  // The request sits in the callback, so a tap on the button alone doesn't end the raid.
  UICommonDialog::Ask(Loc::Get("Вы уверены, что хотите завершить Набег?"), [] {
    PlayClose();
    Queue("RAID_REQUEST_CANCEL", &RaidRequest::SendCancel);
  });
}

void UIRaid::OnClose() {
  PlayClose();
  StateMachine::SetState(GameState::Exploration);
}

void UIRaid::OnInfo() { Taps::Help("information_raid", "СПРАВКА_НАБЕГ", HelpData::RaidInfoServer); }

// The main menu counts the seconds down and shows them on its tile.

void RaidTimeManager::Set() {
  // The raid stores a moment, the countdown wants seconds left. Call this after raidData has
  // changed, or it counts towards the old end.
  MenuCountdowns::Raid().UpdateTimeData(static_cast<double>(TimeTools::SecondsUntil(UIRaid::raidData.time)));
}

double RaidTimeManager::endTime() { return MenuCountdowns::Raid().time_to_start; }

void RaidTimeManager::OnFrame() {
  const RaidData& raid = UIRaid::raidData;
  // The plus needs seven beaten bosses, and then either a waiting reward or a free squad. With six
  // beaten it stays hidden even if a reward waits.
  if (UIMainMenu::inst)
    UIMainMenu::inst->explorationPlus->SetActive(!raid.IsEarlyToShow() && (raid.finish || raid.IsAvailable()));
  // Has to come before the return below, which leaves for finished and run-out raids, the very
  // ones this step deals with.
  if (raid.IsRun()) NoticeTheEnd();
  if (!raid.IsRun() || raid.finish || endTime() <= 0) return;
  std::string text = StringTools::SecondsToCooldownTwoShortWord(static_cast<std::int64_t>(endTime()));
  if (auto screen = ShownPanelOf<UIRaid>()) screen->ShowTimeLeft(text);
  if (auto map = ShownPanelOf<UIExploration>()) map->raidTimerLabel->SetText(text);
}

/// Only the server ends a raid. Who watches its last second would be offered a boost for ever, so it is asked, once.
void RaidTimeManager::NoticeTheEnd() {
  constexpr int kClockSlack = 2;  // seconds
  const RaidData& raid = UIRaid::raidData;
  GameState state = StateMachine::State();
  // In other states nothing is asked or marked, so the question waits until the player is back on
  // the map or the raid screen.
  if (state != GameState::RaidFight && state != GameState::Exploration) return;
  // The clocks of player and server may differ a little. One second after the end gives -1 and
  // nothing happens; at -2 the question goes out.
  if (!raid.finish && raid.time != askedAboutEnd && TimeTools::SecondsUntil(raid.time) <= -kClockSlack) {
    // Marked before the answer arrives, because the next frame would otherwise queue the same
    // question again. A new raid has another end time and is asked about anew.
    askedAboutEnd = raid.time;
    Queue("RAID_TIME_OVER", &ExplorationRequest::Send, true);
  } else if (raid.finish && std::exchange(askedAboutEnd, 0) == raid.time) {
    // The exchange above has cleared the mark, so this happens in one frame only. A raid that was
    // already finished when first loaded has no mark and doesn't come here.
    if (state == GameState::RaidFight) PanelOf<UIRaid>()->Set();
    else UIExploration::Instance()->UpdateRaidData();
  }
}
