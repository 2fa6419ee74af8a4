/*
 * Shows a running upgrade and the ways to finish it. `UICardUpgradeTimer` listens to the shared
 * `TimerWatcher` and, when time is up, waits for a tap on OK. `CardTimerScreen` counts with a
 * `TimerObject` of its own and sends the completion itself at zero, while a `ShowCard` for each
 * kind of upgrade lays out the card. Tapped or not, completion goes through
 * `UpgradeTimerHelper::Send` with the `timerData` kept by `Set`.
 */
#include "cards/upgrades/timers/TimerScreens.h"

#include "app/hud/CommonPanelHeader.h"
#include "base/Format.h"
#include "base/SafeMath.h"
#include "cards/collection/info/UIBigCardInfo.h"
#include "cards/upgrades/NextStep.h"
#include "cards/upgrades/items/InventoryRequests.h"
#include "cards/upgrades/items/UIItems.h"
#include "cards/upgrades/panel/UICardInfoUpgradeBase.h"
#include "data/ArtCollection.h"
#include "data/CardDataCollection.h"
#include "data/Player.h"
#include "engine/layout/Layout.h"
#include "net/Queue.h"
#include "shell/MainMenu.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/objects/GameTools.h"
#include "ui/toolkit/timers/UpgradeTimerHelper.h"

LAYOUT_COMPONENT(UIMainMenu_LevelupIndicator)

void UICardUpgradeTimer::OnEnabled() {
  HearWhileShown(TimerWatcher::Tick, [this](float time) { OnTimerUpdate(time); });
  CommonPanelHeader::ServeOver(*this, 160);
}

void UICardUpgradeTimer::Set() {
  timerData = Player::UpgradeTimer();
  cardArt->SetArt(ArtCollection::GetBigSprite(timerData.cardId));
  cardName->SetText(Format("{0} - {1}", CardDataCollection::GetCard({timerData.cardId, 0, 1}).name,
                           GetUpgradeName(timerData.upgradeType)));
  timer->SetActive(timerData.timeToComplete > 0);
  SetTitle(timerData.isComplete);
  SetButtons(timerData.isComplete);
  // Forced, because the button's colour depends on the player's gold as well: the same price may
  // have to be drawn differently now.
  buttonGoldCost->Set(timerData.timeToComplete, true);
  viewConsumableButton->Set(timerData.haveBoost);
}

std::string UICardUpgradeTimer::GetUpgradeName(int upgradeType) {
  // An unknown type gives an empty name, so the title then ends after the dash.
  UpgradeKind kind = UpgradeKindOf(upgradeType);
  return kind == UpgradeKind::NONE ? "" : Loc::Get(TraitsOf(kind).newTitle);
}

void UICardUpgradeTimer::SetTitle(bool isComplete) {
  title->SetText(isComplete ? Loc::Get("Улучшение завершено") + "!" : Loc::Get("Улучшение уже идет"));
}

void UICardUpgradeTimer::SetButtons(bool isComplete) {
  // OK takes the place of the other three: once the upgrade is complete there is nothing left to
  // hurry, and the panel is left by confirming.
  buttonOK->SetActive(isComplete);
  buttonGoldCost->SetActive(!isComplete);
  viewConsumableButton->SetActive(!isComplete);
  buttonClose->SetActive(!isComplete);
}

void UICardUpgradeTimer::OnTimerUpdate(float time) {
  if (time > 0) {
    timer->SetText(TimeLine("Осталось", time));
    // Not forced, so the ticks redraw the button only when the price has changed.
    return buttonGoldCost->Set(time, false);
  }
  timer->SetActive(false);
  SetButtons(true);
  SetTitle(true);
}

void UICardUpgradeTimer::OnOK() { UpgradeTimerHelper::Send(timerData, true, false); }

void UICardUpgradeTimer::OnBackCollider() {
  if (timerData.isComplete) OnOK();
}

void UICardUpgradeTimer::OnCompleteByGold() {
  // The price tested is the one on the button, so the player is held to what is shown. The last
  // argument of `Send` marks a completion paid in gold; `OnOK` passes false there.
  if (TimerTaps::CanPay(buttonGoldCost->GetValue(), nullptr)) UpgradeTimerHelper::Send(timerData, true, true);
}

void UICardUpgradeTimer::OnUseConsumable() {
  if (TimerTaps::CanBoost(timerData)) UpgradeTimerHelper::ShowConsumableSpeedUp();
}

void UICardUpgradeTimer::OnClose() {
  Taps::CloseTo({GameState::CardInfo, GameState::ItemsList});
  SetActive(false);
}

void UICardUpgradeTimer::Close() {
  // All four timer screens are hidden without asking which one is showing, and the upgrade panel
  // of the big card goes with them.
  GameTools::SetObjActive(BuiltPanelOf<UICardUpgradeTimer>(), false);
  GameTools::SetObjActive(BuiltPanelOf<UICardLevelUpTimer>(), false);
  GameTools::SetObjActive(BuiltPanelOf<UICardQualityUpTimer>(), false);
  GameTools::SetObjActive(BuiltPanelOf<UICardEvolutionTimer>(), false);
  PanelOf<UIBigCardInfo>()->upgradePanel->Hide();
}

void CardTimerScreen::OnEnabled() {
  // There is no timer until the first `Set`, and the screen may be enabled before that.
  if (timer) timer->Ping();
  // The sparks depend on the flag from the last `Set`, so it has to be given before the screen is
  // enabled to count for this showing.
  DecreaseTimerAnimation();
}

void CardTimerScreen::Set(const UpgradeTimerData& data, bool timerAnimation) {
  timerData = data;
  withTimerAnimation = timerAnimation;
  // If the player's card isn't found, the title and picture stay as they were, but the price and
  // the countdown are still set.
  if (DataPool::Card owned = DataPool::MyCards.GetCard(data.cardId)) {
    cardTitle->SetText(CardDataCollection::GetCard(*owned).name);
    ShowCard(owned);
  }
  viewConsumableButton->Set(data.haveBoost);
  goldCost->Set(data.timeToComplete, true);

  // A second `Set` takes the same timer again, so two countdowns don't run side by side. The
  // handler is given before the time, so that it is in place from the first tick.
  timer = object().GetOrAdd<TimerObject>();
  timer->StopOnZero = true;
  timer->OnTick = [this](float time) { OnTimerUpdate(time); };
  timer->Set(data.timeToComplete, 2);
}

void CardTimerScreen::DecreaseTimerAnimation() {
  if (!withTimerAnimation) return;
  for (const Ref<ParticleEffect>& sparks : timerParticles) sparks->Play();
}

void CardTimerScreen::OnTimerUpdate(float time) {
  label_timer->SetText(time > 0 ? TimeLine("Время", time) : "");
  // At zero the completion is sent without a tap and without gold.
  if (time > 0) goldCost->Set(time, false);
  else UpgradeTimerHelper::Send(timerData, true, false);
}

void CardTimerScreen::OnCompleteByGold() {
  if (TimerTaps::CanPay(PriceToPay(), goldCost->buttonSprite)) UpgradeTimerHelper::Send(timerData, true, true);
}

void CardTimerScreen::OnViewConsumables() {
  if (TimerTaps::CanBoost(timerData))
    Queue("INVENTORY_CONSUMABLES_REQUEST", &ItemInventoryRequest::Send, UIItems::kConsumables);
}

void CardTimerScreen::OnClose() {
  Taps::CloseTo({GameState::CardInfo, GameState::MainMenu, GameState::ItemsList});
  SetActive(false);
}

void UICardLevelUpTimer::ShowCard(const DataPool::Card& owned) {
  // The frame grows by 50 for each line that `ShowLines` reports: two lines make 654.
  frame->SetHeight(554 + 50 * NextLevel(*owned).ShowLines(stat_diff_labels));
  card->object().scale = {1.12f, 1.12f};
  card->Set(owned, false);
}

void UICardQualityUpTimer::ShowCard(const DataPool::Card& owned) {
  card->Set({.data = owned, .show_exp = true, .withoutStars = true});
  // The gem is that of the quality being reached: a card of quality 2 shows gem 3. The evolution
  // screen differs, its stars showing what the card has now.
  qualityGem->SetArt(ArtCollection::GetCardQualityGem(SafeAdd(owned->quality, 1)));
}

void UICardEvolutionTimer::ShowCard(const DataPool::Card& owned) {
  card->Set({.data = owned, .show_exp = true, .withoutStars = true});
  stars->Set(owned->evolution);
}

bool UIMainMenu_LevelupIndicator::CheckStates() {
  GameState state = StateMachine::State();
  return SeesMainMenu() || state == GameState::Collection || state == GameState::Exploration;
}

void UIMainMenu_LevelupIndicator::OnTimerInfo() {
  // The second argument follows the ready animation, so a tap before it shows sends false. This
  // way never pays in gold.
  UpgradeTimerHelper::Send(Player::UpgradeTimer(), animation_ready->IsActive(), false);
}
