/*
 * Drives the upgrade sheet in its two modes. OpenOffer shows one kind of upgrade with a buy
 * button, and OpenRunning shows the upgrade on the player's timer; both record kind, card and
 * timer and set the buyAction that OnBuy runs. OpenedType is the shared switch: NONE means closed
 * or sliding out, and OnBuy, OnInfo, the frame check and the timer tick test it before they act.
 * Clear resets it, so comparisons with the former panel have to come before that call.
 */
#include "cards/upgrades/panel/UICardInfoUpgradeBase.h"

#include "base/Format.h"
#include "cards/collection/info/UIBigCardInfo.h"
#include "cards/upgrades/NextStep.h"
#include "cards/upgrades/panel/UICardInfoUpgradeButtons.h"
#include "data/CardDataCollection.h"
#include "data/Player.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "shell/Timers.h"
#include "shop/UINeedResources.h"
#include "text/Emphasis.h"
#include "text/Loc.h"
#include "ui/toolkit/controls/BlockScreen.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/objects/GameTools.h"
#include "ui/toolkit/timers/UpgradeTimerHelper.h"

void UICardInfoUpgradeBase::OnEnabled() {
  HearWhileShown(TimerWatcher::Tick, [this](float time) { OnTimerUpdate(time); });
}

void UICardInfoUpgradeBase::OnFrame() {
  // The buy button is active for an offer and hidden for a running upgrade, so this asks for new
  // prices for offers alone.
  bool isOffering = OpenedType != NONE && buttonSprite->object().IsActive();
  if (isOffering && prices.MustBeAsked()) object().GetAbove<UIBigCardInfo>()->OpenUpgradePanel(OpenedType);
}

void UICardInfoUpgradeBase::ShowLevelUp(const UICardInfoUpgradeLevelUp::PanelData& data) {
  OpenOffer(LEVELUP, data.cardId, *levelUpObject, [this] { levelUpObject->OnLevelUpCheck(true); });
  levelUpObject->Set(data);
}

void UICardInfoUpgradeBase::ShowQuality(const UICardInfoUpgradeQuality::PanelData& data) {
  OpenOffer(QUALITY, data.cardData.id, *qualityObject, [this] { qualityObject->OnQuality(true); });
  qualityObject->Set(data);
}

void UICardInfoUpgradeBase::ShowEvolution(const UICardInfoUpgradeEvolution::PanelData& data) {
  OpenOffer(EVOLUTION, data.cardData.id, *evolutionObject, [this] { evolutionObject->OnEvolve(true); });
  evolutionObject->Set(data);
}

void UICardInfoUpgradeBase::OpenOffer(Type kind, int cardId, UpgradeOffer& offer, std::function<void()> check) {
  // Worked out before Clear and the reset of prices wipe what it reads. It holds when the same
  // kind is offered again for the same card after its prices ran out; another kind or card counts
  // as a fresh opening.
  bool hasNewPrice = OpenedType == kind && OpenedCardId == cardId && prices.AreOver();
  if (hasNewPrice) {
    UINeedResources::CloseAll();  // it may ask for the rest of the old one
    BlockScreenTimed::LetNewPricesBeSeen();
  }
  // With new prices the tweens are left alone, so the sheet doesn't drop and rise again.
  Clear(!hasNewPrice);
  OpenedType = kind;
  OpenedCardId = cardId;
  timerData = Player::UpgradeTimer();
  prices = {};
  offer.SetActive(true);
  title->SetTerm(TraitsOf(kind).title);
  if (!hasNewPrice) Show();  // else it stays where it is
  SetButtons(false);
  buyAction = std::move(check);
}

void UICardInfoUpgradeBase::ShowLevelUpActive(const std::optional<UICardInfoUpgradeLevelUp::PanelData>& data,
                                              bool show_anim) {
  OpenRunning(LEVELUP, show_anim);
  if (data) levelUpObject->Set(*data);
}

void UICardInfoUpgradeBase::ShowQualityActive(const std::optional<UICardInfoUpgradeQuality::PanelData>& data,
                                              bool show_anim) {
  OpenRunning(QUALITY, show_anim);
  if (data) qualityObject->Set(*data);
}

void UICardInfoUpgradeBase::ShowEvolutionActive(const std::optional<UICardInfoUpgradeEvolution::PanelData>& data,
                                                bool show_anim) {
  OpenRunning(EVOLUTION, show_anim);
  bool isOnScreen = data && data->cardData.id == object().GetAbove<UIBigCardInfo>()->GetCardID();
  if (isOnScreen) evolutionObject->Set(*data);  // else the sheet names the card instead of its gain
}

void UICardInfoUpgradeBase::OpenRunning(Type kind, bool show_anim) {
  timerData = Player::UpgradeTimer();
  // The gain that the panel names may be that of an offer which has to wait for this timer.
  if (OpenedType != kind || OpenedCardId != timerData.cardId) {
    // If the open panel already matches the timer's kind and card, title2 stays. Otherwise it gets
    // the card's name, set in a phrase about another card when the timer's card isn't the one on
    // screen, and the growth shown for a former offer is hidden.
    Ref<UIBigCardInfo> info = object().GetAbove<UIBigCardInfo>();
    std::string name = CardDataCollection::GetCard(OwnedCard(timerData.cardId)).name;
    bool isOnScreen = timerData.cardId == info->GetCardID();
    title2->SetText(isOnScreen ? name : Format(Loc::Get("Улучшается другая карта 0"), Emphasis::Gain(name)));
    info->upgradeStats->Hide();
  }
  Clear(show_anim);
  OpenedType = kind;
  // This can differ from the card on screen, as the timer may run for another one.
  OpenedCardId = timerData.cardId;
  title->SetTerm(TraitsOf(kind).runningTitle);
  if (show_anim) Show();
  SetButtons(true);
  viewConsumableButton->Set(timerData.haveBoost);
  goldCostTimer->Set(timerData.timeToComplete, true);
  timeLeft->SetText(TimeLine("Осталось", timerData.timeToComplete));
  buyAction = [this] { OnCompleteByGold(); };
}

void UICardInfoUpgradeBase::Show() {
  ShowSheet(true);
  GameTools::ProgressTweenAnimationForward(sheet->GetAll<Tween>());
}

void UICardInfoUpgradeBase::Hide() {
  // Set at once, while the sheet is still sliding out, so that OnBuy and the timer tick do nothing
  // in the meantime.
  OpenedType = NONE;
  // Looks at OpenedType when the tween ends, not now: if a panel was opened again in between, the
  // sheet stays up. The same test keeps it up if this callback fires at the end of a later rise.
  sheet->Get<TweenPosition>()->onFinish.Set([this] { ShowSheet(OpenedType != NONE); });
  GameTools::ProgressTweenAnimationReverse(sheet->GetAll<Tween>());
  Ref<UIBigCardInfo> info = object().GetAbove<UIBigCardInfo>();
  info->upgradeStats->Hide();
  // The buttons are about to come back into view, so they are redrawn from the current card, if
  // there is one.
  if (info->card_data_short) info->upgradeButtons->Set(info->currentSettings.data, &info->currentSettings);
}

void UICardInfoUpgradeBase::Clear(bool clear_tweens) {
  OpenedType = NONE;
  levelUpObject->SetActive(false);
  qualityObject->SetActive(false);
  evolutionObject->SetActive(false);
  // Stopping here leaves the sheet on screen with its tweens as they are, though its three offers
  // are already hidden.
  if (!clear_tweens) return;
  GameTools::SetTweensToNull(true, sheet->GetAll<Tween>());
  ShowSheet(false);
}

void UICardInfoUpgradeBase::ShowSheet(bool isShown) {
  sheet->SetActive(isShown);
  // The sheet and the row of buttons take turns: showing one hides the other.
  object().GetAbove<UIBigCardInfo>()->upgradeButtons->row->SetActive(!isShown);
}

void UICardInfoUpgradeBase::SetButtons(bool upgrade_active) {
  buttonSprite->SetActive(!upgrade_active);
  buttonFinishSprite->SetActive(false);
  buttonUseConsumables->SetActive(false);
  upgradeInProgress->SetActive(upgrade_active);
}

void UICardInfoUpgradeBase::OnBuy() {
  if (OpenedType == NONE) return;  // on its way out, with an offer that is spent
  // The timer may have changed since the panel opened, and OnCompleteByGold sends what is stored
  // here.
  timerData = Player::UpgradeTimer();
  // Runs a copy, because the action may open another panel, which assigns buyAction.
  if (auto action = buyAction) action();
}

void UICardInfoUpgradeBase::OnCompleteByGold() {
  if (OpenedType == NONE || !TimerTaps::CanPay(goldCostTimer->GetValue(), nullptr)) return;
  // Hiding first sets OpenedType to NONE, so a second tap stops at the check above and the request
  // isn't sent twice. Hide leaves timerData alone, so it can still be sent.
  Hide();
  UpgradeTimerHelper::Send(timerData, true, true);
}

void UICardInfoUpgradeBase::OnUseConsumable() {
  if (TimerTaps::CanBoost(timerData)) UpgradeTimerHelper::ShowConsumableSpeedUp();
}

void UICardInfoUpgradeBase::OnInfo() {
  if (OpenedType == NONE) return PlayClick();
  const UpgradeTraits& traits = TraitsOf(OpenedType);
  Taps::Help(traits.helpFilter, traits.helpTitle, traits.helpTag);
}

void UICardInfoUpgradeBase::OnClose() {
  PlayClose();
  Hide();
}

void UICardInfoUpgradeBase::OnTimerUpdate(float time) {
  if (OpenedType == NONE) return;
  timeLeft->SetText(TimeLine("Осталось", time));
  goldCostTimer->Set(time, false);
  // An offer can be open while the timer runs for another card or kind; the end of that timer
  // isn't handled here.
  bool isOwnTimer = OpenedCardId == timerData.cardId && OpenedType == UpgradeKindOf(timerData.upgradeType);
  // Zero or less counts as finished, but nothing is sent while the speed-up screen is up. The last
  // argument is false here and true when gold was paid.
  if (isOwnTimer && time <= 0 && StateMachine::State() != GameState::ItemConsumableSpeedUp)
    UpgradeTimerHelper::Send(timerData, true, false);
}

void UICardInfoUpgradeStats::Set(int attack, int skill, int health) {
  for (auto [label, growth] : {std::pair(attackLabel, attack), {skillLabel, skill}, {healthLabel, health}}) {
    label->SetText(Format("+{0}", growth));
    // A value that doesn't grow has no label: attack 3, skill 0 and health 5 show +3 and +5.
    label->SetActive(growth != 0);
  }
  GameTools::JustPlayTweenAnimationForward(object().GetAll<Tween>());
}

void UICardInfoUpgradeStats::Hide() {
  for (const Ref<Label>& label : {attackLabel, skillLabel, healthLabel}) label->SetActive(false);
}
