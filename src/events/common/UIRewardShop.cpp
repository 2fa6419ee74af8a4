/*
 * Draws an event's token track and its lots, and plays what follows when a step is collected.
 * UIRewardShop::Set passes the steps to the progress view and each lot to its own view. A tap on a
 * step only calls CollectReward; the view waits for OnRewardReceived, which either lets the prizes
 * fly from that step or opens the reward screen. Set has to come before OnRewardReceived, which
 * uses the data without a check.
 */
#include "events/common/UIRewardShop.h"

#include <algorithm>
#include <stdexcept>

#include "app/hud/CommonPanelHeader.h"
#include "base/Format.h"
#include "events/common/TokenTexts.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "ui/toolkit/controls/Taps.h"

// A step -------------------------------------------------------------------------------------------------------------

void UIRewardForTokensView::Set(std::shared_ptr<RewardForTokensData> elementData, ProgressViewElementContext context) {
  _elementData = std::move(elementData);
  const RewardForTokensData& step = *_elementData;
  TokensAmountLabel->SetText(FormatStringTool::ToStringWithSpaces(step.tokens.Amount));
  tokenIcon->SetArt(step.tokens.Sprite());
  RewardReceivedText->SetActive(step.received);
  Resources->SetActive(true);

  // With CurrentProgress 2, step 2 gets the glow and the highlight even if it was received, while
  // an uncollected step 0 gets the highlight, the button and the sparks.
  const bool isPending = step.achieved && !step.received,
             isLastReached = context.CurrentProgress == context.ElementIndex;
  CollectButton->SetActive(isPending);
  Highlight->SetActive(isLastReached || isPending);
  LastElementGlow->SetActive(isLastReached);
  Sparks->SetActive(isPending);

  // The view has two places for prizes, and the code below reads the first prize without a check.
  if (step.prizes.empty() || step.prizes.size() > 2)
    throw std::runtime_error(Format("Unsupported reward of {0} prizes", step.prizes.size()));
  // Remembered once, before anything is moved. A later Set would otherwise take the shifted place
  // of the first prize for the layout's.
  if (!prizePlaces) prizePlaces = {ResourceReward1->object().position, ResourceReward2->object().position};
  const auto [first, second] = *prizePlaces;
  const bool hasTwo = step.prizes.size() == 2;
  // A lone prize stands midway between the two places: x of 100 and 200 give 150.
  ResourceReward1->object().position = hasTwo ? first : (first + second) * 0.5f;
  ResourceReward1->Set(step.prizes[0], step.received);
  ResourceReward2->SetActive(hasTwo);
  if (hasTwo) ResourceReward2->Set(step.prizes[1], step.received);
}

void UIRewardForTokensView::OnTakeReward() {
  PlayClick();
  _elementData->CollectReward();
}

void UIRewardForTokensView::TakingReward(bool withAnim) {
  CollectButton->SetActive(false);
  // The step is shared with the event's data, so a later Set from the same object no longer finds
  // it pending.
  _elementData->achieved = false;
  // FlyPrizes is started and not awaited. It shows the received text itself, 0.7 seconds later, so
  // this path must return before the text is shown below.
  if (withAnim && object().IsActiveInScene()) return void(FlyPrizes());
  RewardReceivedText->SetActive(true);
  CommonPanelHeader::Instance()->UpdateResources();  // nothing flies there from a screen that was left
}

Routine UIRewardForTokensView::FlyPrizes() {
  AudioManager::Play(AudioList::RewardResourcesPick);
  // With a single prize the second view is inactive and may still hold the prize of an earlier
  // Set, which must not fly.
  for (const Ref<UIPrizeView>& prize : {ResourceReward1, ResourceReward2})
    if (prize->IsActive()) prize->FlyResources();
  co_await Seconds{0.2};
  co_await Seconds{0.5};
  RewardReceivedText->SetActive(true);
}

// A lot --------------------------------------------------------------------------------------------------------------

void UIRewardShopLot::Set(std::shared_ptr<IRewardShopLot> lot) {
  // Stored even when it is null, so that OnBuy does nothing for a lot that is not offered.
  RewardShopData = lot;
  SetActive(lot != nullptr);
  if (!lot) return;
  rewardArt->SetArt(lot->Reward.Sprite());
  rewardAmount->SetText(FormatStringTool::ToStringWithSpaces(lot->Reward.Amount));
  price->Set(lot->Price.Sprite(), lot->Price.Amount);
}

void UIRewardShopLot::OnBuy() {
  std::string error;
  // A bubble appears only on refusal, with the reason that the lot wrote into error.
  if (RewardShopData && !RewardShopData->OnBuy(error))
    Bubble::Set(BubbleTarget, error, 5, Bubble::Down_HorizontalAuto, {0, -14});
}

// The whole ----------------------------------------------------------------------------------------------------------

void UIRewardShop::Set(std::shared_ptr<IRewardShopData> shown) {
  constexpr int kIconSize = 32;
  data = std::move(shown);
  auto tokens = [](const ITokens& some) {
    return TokenTexts::WithIcon(some.LabelCode(), kIconSize, std::to_string(some.Amount));
  };
  tokensLabel->GenerateLabelObjects(TokenTexts::Held(tokens(data->Tokens)));
  tokensAllLabel->GenerateLabelObjects(TokenTexts::Collected(tokens(data->TokensAll)));
  // An empty track is not passed on, so the progress view then keeps the rows it had.
  if (const int steps = static_cast<int>(data->Rewards.size()); steps > 0) {
    // Searches from the end for the last achieved step, whatever the flags before it. Flags of
    // true, true, false give 1; if none is achieved the result is -1, which leaves the progress
    // line empty.
    int reached = steps - 1;
    while (reached >= 0 && !data->Rewards[reached]->achieved) --reached;
    progressView->Set(reached, steps, data->Rewards);
  }
  Lot1->Set(data->Lot1);
  Lot2->Set(data->Lot2);
  Lot3->Set(data->Lot3);
}

void UIRewardShop::OnRewardReceived(int rewardId, const JSONObject& reward, GivenReward::PickCard pickCard) {
  // Throws for an unknown or repeated id. The rows are stacked from Rewards in order, so the same
  // index serves both the data and the views.
  const int index = data->IndexOf(rewardId);
  if (data->Rewards[index]->FliesOff()) return progressView->Elements.At(index).TakingReward(true);
  // The next state is copied into the callback, so that it does not depend on the event's data
  // once the reward screen is done.
  UIReward_v03::Show({.json = reward,
                      .source = data->RewardInitiator,
                      .chest = data->GetChestToDisplayReward(rewardId),
                      .pickCard = std::move(pickCard),
                      .then = [state = data->AfterBuyState] { StateMachine::SetState(state); }});
}

void UIRewardShop::OnClose() { Taps::CloseTo(); }

void UIRewardShop::OnInfo() {
  // A tap on the info button before the first Set is ignored.
  if (data) data->ShowInfo();
}
