/*
 * Runs the lobby where a player waits for the next fight of a war. OnFrame polls the server on a
 * timer, and Set turns the war's data into what is on screen: the list of mates, the waiting
 * screen, the countdown, and the search for an opponent once a fight is ready. Tabs work by
 * changing the state of StateMachine, and the same state decides whether to poll and whether to
 * show the menu. The countdown menuRests is shared by OnEnabled, OnMenu and Set to keep the menu
 * still for a moment. The notice of a gift at the end runs on its own timer and tweens.
 */
#include "competitions/clan_war/lobby/UIFightClanWar.h"

#include "base/Format.h"
#include "competitions/clan_war/ClanWarRequest.h"
#include "competitions/clan_war/lobby/UIClanWarPrepareLog.h"
#include "competitions/clan_war/lobby/UIFightClanWarPreparing.h"
#include "data/ArtCollection.h"
#include "fight/screen/requests/FightPvPRequest.h"
#include "fight/screen/table/UIFight.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "social/chat/ChatRequestV2.h"
#include "social/chat/UIChatV2.h"
#include "text/Loc.h"
#include "ui/toolkit/dialogs/BackShadow.h"
#include "ui/toolkit/dialogs/ScreenChanger.h"
#include "ui/toolkit/dialogs/UIInformation.h"

UIFightClanWarPreparing& UIFightClanWar::prepareToFight() { return *PanelOf<UIFightClanWarPreparing>(); }

void UIFightClanWar::EmptyTheTable() { PanelOf<UIFight>()->InitAsBackground(FightFacts::FightBackgrounds::ClanWar); }

void UIFightClanWar::OnCreated() {
  // The condition is asked on each choice of a tab, so a tap is refused while the menu rests and
  // also when a fight is about to take over the screen.
  menu->SelectCondition = [this](int) { return menuRests <= 0 && MayChangeTab(); };
  Hear(menu->SelectEvent, [this](int num) { OnMenu(num); });
}

void UIFightClanWar::OnEnabled() {
  if (FightFacts::fightView.isOnlineView) EmptyTheTable();  // the player has stopped watching
  giftNotification->SetActive(false);
  menu->SelectVisual(kPreparation);
  menu->SetActive(false);
  menuTitle->SetText(Loc::Get("Этап подготовки"));
  ShowMenuSoon();
}

void UIFightClanWar::OnFrame() {
  constexpr int kNearStart = 15;  // seconds
  // With 15 seconds or less to the start it asks every second, before that every two: at 16
  // seconds the interval is 2, at 15 it is 1.
  double log_interval = ClanWarData::Current().SecondsToStart() <= kNearStart ? 1 : 2;
  // During a fight nothing is asked from here, as the state is then FightPvP.
  if (StateMachine::State() != GameState::FightPvP && timer_request_fight.Every(log_interval))
    Queue("ClanWar_waiting_withLog", &ClanWarRequest::SendWithLog);
  menuPanel->SetActive(StateMachine::State() != GameState::CardSelectionGiveClanWar);
  // The panel is lifted from 53 to 502 while ScreenChanger plays, and falls back on the first
  // frame after it.
  menuPanel->depth = ScreenChanger::IsPlaying() ? 502 : 53;
}

void UIFightClanWar::Set(const ClanWarData& data) {
  topInfo->Set(false, true);
  if (data.phase == data.kPreparation) prepareToFight().Set(data.clanUsers);
  waitingScreen->SetActive(data.phase != data.kPreparation && data.status == data.kBetweenFights);
  // The test of the state keeps an answer that comes during a fight from closing windows and
  // searching again.
  if (data.status == data.kFightIsReady && StateMachine::State() != GameState::FightPvP) {
    CloseAnotherWindows();
    Queue("try_find_pvp", &FightPvPRequest::SendPVP);
  }
  // While menuRests runs, ShowMenuSoon has yet to show the menu, and an answer that arrives in
  // that time must not show it earlier.
  if (data.inPreparePhase() && menuRests <= 0) menu->SetActive(true);
  // Once a fight is ready, the start is that of the next one.
  if (data.status != data.kFightIsReady) CountToStart(*underTitleLabel, "До начала боя: 0");
}

void UIFightClanWar::CloseAnotherWindows() {
  if (auto help = BuiltPanelOf<UIInformation>(); help && help->scroll->IsActiveInScene()) help->OnClose();
  if (auto history = ShownPanelOf<UIClanWarPrepareLog>()) history->SetActive(false);
  if (auto chat = ShownPanelOf<UIChatV2>()) chat->SetActive(false);
  if (auto preparation = ShownPanelOf<UIFightClanWarPreparing>()) preparation->SetActive(false);
  BackShadow::Hide();
  menu->SetActive(false);
}

Routine UIFightClanWar::ShowMenuSoon() {
  constexpr double kWait = 0.4;
  // The countdown equals the wait below, so taps are accepted from about the moment when the menu
  // appears.
  menuRests = kWait;
  co_await Seconds{kWait};
  menu->SetActive(true);
}

bool UIFightClanWar::MayChangeTab() {
  const ClanWarData& war = ClanWarData::Current();
  // Tabs lock in the last second before the start: with 2 seconds left a change is allowed, with 1
  // it is not.
  return war.SecondsToStart() > 1 && war.status != war.kFightIsReady && StateMachine::State() != GameState::FightPvP;
}

void UIFightClanWar::OnMenu(int num) {
  PlayClick();
  // The chat is prepared and its request opened before the state changes to it.
  if (num == kChat) {
    PanelOf<UIChatV2>()->SetFrameSize();
    ChatRequestV2::Open(true);
  }
  StateMachine::SetState(num == kChat      ? GameState::ChatClanWar
                         : num == kHistory ? GameState::ClanWarPrepareLog
                                           : GameState::FightClanWar);
  menuTitle->SetText(Loc::Get(num == kChat ? "Чат клана" : num == kHistory ? "История битвы" : "Этап подготовки"));
  // The next choice of a tab is refused for three quarters of a second, by the condition set in
  // OnCreated.
  menuRests = 0.75;
}

void UIFightClanWar::OnTimeout() { Queue("ClanWar_main_timeout", &ClanWarRequest::SendTimeout); }

void UIFightClanWar::OnCloseReward() { ClanWarRequest::Open(); }

// The notice of a gift -----------------------------------------------------------------------------------------------

void UIFightClanWarGiftCardNotif::OnCreated() {
  tweenScale->onFinish.Add([this] { AnimationFinished(); });
}

void UIFightClanWarGiftCardNotif::SetAndShow(const ClanWarData::GiftCard& gift_card) {
  const DataPool::CardDataShort& card = gift_card.data;
  cardAvatar->SetArt(ArtCollection::GetCardAvatar(card.id));
  textLabel->SetText(Format(Loc::Get("0 подарил вам карту!"), gift_card.giverName, NameOfCard(card.id), card.level));
  // Both tweens are put at their end, since Hide plays them backwards from there and refuses to
  // start while the scale is anywhere else.
  tweenScale->ToEnd();
  tweenPos->ToEnd();
  SetActive(true);
  parentTweenPos->Restart();
  closeTimer = closeTime;
}

void UIFightClanWarGiftCardNotif::OnFrame() {
  // This holds on every frame after the time has run out, so Hide is called again and again and
  // has to bear it.
  if (closeTimer < 0) Hide();
}

void UIFightClanWarGiftCardNotif::Hide() {
  // Once the scale has left 1, further calls return here and don't restart the way back.
  if (tweenScale->Factor() != 1) return;
  tweenScale->PlayReverse();
  tweenPos->PlayReverse();
}

void UIFightClanWarGiftCardNotif::AnimationFinished() {
  // The tween may also finish at its far end; the notice is switched off when the scale has come
  // back to 0.
  if (tweenScale->Factor() == 0) SetActive(false);
}
