/*
 * Drives the main reward as a chain of stages, with one part of the panel for the cards, one for
 * the amounts and one for the card back. Set resets the parts and gives them the same callback,
 * NextStage, which decides by stage_current alone what follows. OnFrame starts the chain, repeats
 * the claim while it is pending, and waits for a touch before the amounts fly. The claim stage
 * ends when Set is called again with reward_claimed raised; the chain then goes on through the
 * card back, if there is one, to the amounts, and Leave returns to the reward table.
 */
#include "competitions/championship/rewards/UIChampionshipMainReward.h"

#include <algorithm>

#include "app/hud/CommonPanelHeader.h"
#include "base/SafeMath.h"
#include "competitions/championship/rewards/RewardRequests.h"
#include "competitions/championship/rewards/UIChampionshipRewardPanel.h"
#include "engine/widgets/Touch.h"
#include "net/Queue.h"
#include "net/Raised.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/AudioManager.h"
#include "shell/Deferred.h"
#include "shell/StateMachine.h"

// The stages ---------------------------------------------------------------------------------------------------------

void UIChampionshipMainReward::Set(PanelData data) {
  panel_data = std::move(data);
  stage_current = AnimationStage::start;
  choosen_card = 0;
  // Filling the row shows only amounts above zero and hides nothing, so tokens of an earlier
  // reward have to go first.
  resource_reward->Clear();
  resource_reward->SetActive(false);
  card_level_reward->Close();
  card_back_reward->Close();
  auto next = [this] { NextStage(); };
  resource_reward->Set(panel_data, next);
  card_level_reward->Set(panel_data, next);
  card_back_reward->Set(panel_data, next);
  // Before the claim the stage stays at start, and the next OnFrame moves it on.
  if (!panel_data.reward_claimed) return;
  // The card back is played only while this screen is the current state; otherwise the amounts
  // come straight away.
  if (!panel_data.rewardCardBack || StateMachine::State() != GameState::ChampionshipMainReward) return ShowClaimed();
  stage_current = AnimationStage::cardBack;
  card_back_reward->Show();
}

void UIChampionshipMainReward::OnFrame() {
  constexpr double kClaimAgainAfter = 5;
  if (stage_current == AnimationStage::start || (stage_current == AnimationStage::claimed && Touch::IsHeld()))
    return NextStage();
  // The claim is queued again at each interval for as long as the stage remains claim.
  if (stage_current == AnimationStage::claim && claim_timer.Every(kClaimAgainAfter)) SendClaim();
}

void UIChampionshipMainReward::NextStage() {
  using enum AnimationStage;
  switch (stage_current) {
    // The stage changes before the call, because NextStage calls itself when there are no cards:
    // one call then goes from start through card to claim and sends the claim.
    case start: stage_current = card; return panel_data.drop_cards.empty() ? NextStage() : card_level_reward->Show();
    case card: stage_current = claim; return SendClaim();
    case claimed: stage_current = resources; return resource_reward->Show();
    // The card back comes after the claim, so its end leads back to claimed, where a touch
    // releases the amounts.
    case cardBack: return ShowClaimed();
    case resources: stage_current = done; return Leave();
    default: return Leave();
  }
}

void UIChampionshipMainReward::ShowClaimed() {
  stage_current = AnimationStage::claimed;
  resource_reward->SetActive(true);
  card_level_reward->Close();
  card_back_reward->Close();
}

void UIChampionshipMainReward::SendClaim() {
  // A choosen_card of 0 means that none was picked, and the claim goes out without an id. The
  // collection is queued behind the claim, since a card may have changed.
  Queue("championship_reward", &ChampionshipRewardPanelRequest::SendGetReward, choosen_card);
  Queue(RequestTypes::Collection);
}

void UIChampionshipMainReward::Leave() {
  PanelOf<UIChampionshipRewardPanel>()->Set();
  StateMachine::SetState(GameState::ChampionshipRewardPanel);
}

// The amounts --------------------------------------------------------------------------------------------------------

void UIChampionshipResourceReward::Set(const ChampionshipMainRewardData& data, std::function<void()> handler) {
  OnComplete = std::move(handler);
  // The data holds days, while this part counts in hours: 3 days become 72.
  premiumHours = SafeMul(data.heroism, 24);
  ShowResources(data.gold, data.silver, data.exp, 0, premiumHours);
}

void UIChampionshipResourceReward::Show() {
  MoveResourcesToHeader(existsResources.gold, existsResources.silver, existsResources.exp, 0, premiumHours, true);
}

void UIChampionshipResourceReward::Clear() {
  for (const auto& token : {gold_reward, silver_reward, exp_reward, energy_reward, heroism_reward, brave_reward})
    token->Hide();
  res_background->ToStart();
}

void UIChampionshipResourceReward::ShowResources(int gold, int silver, int exp, int energy, int premium) {
  using Self = UIChampionshipResourceReward;
  // The row is chosen by the number of tokens, the column by their order. With premium 24, exp 20,
  // energy 0, silver 0 and gold 500, three remain and stand at -200, 0 and 200.
  constexpr int xpositions[][5] = {{0}, {-140, 140}, {-200, 0, 200}, {-220, -65, 65, 220}, {-250, -125, 0, 125, 250}};
  // Show later sends these amounts to the header; premium has no place here and is kept in
  // premiumHours.
  existsResources = {gold, silver, exp, energy};
  AudioManager::Play(AudioList::RewardResources);
  std::vector<std::pair<int, void (Self::*)(int, int)>> tokens{{premium, &Self::ShowHeroismReward},
                                                               {exp, &Self::ShowExpReward},
                                                               {energy, &Self::ShowEnergyReward},
                                                               {silver, &Self::ShowSilverReward},
                                                               {gold, &Self::ShowGoldReward}};
  // This must come before the placing, or empty amounts would take up places in the row. If
  // nothing is left, the loop doesn't run and the table isn't read.
  std::erase_if(tokens, [](const auto& token) { return token.first < 1; });
  for (std::size_t i = 0; i < tokens.size(); ++i)
    (this->*tokens[i].second)(tokens[i].first, xpositions[tokens.size() - 1][i]);
  res_background->PlayForward();
}

void UIChampionshipResourceReward::ShowToken(UIResourcesReward& token, int count, int pos, const char* kind) {
  if (Ref<UIReward_v03> common = BuiltPanelOf<UIReward_v03>()) common->card_floating->StartState();
  token.Show(count, {static_cast<float>(pos), 0}, kind, {tokenScale, tokenScale}, false);
}

void UIChampionshipResourceReward::ShowExpReward(int count, int pos) {
  ShowToken(*exp_reward, count, pos, "exp");
  CommonPanelHeader::Instance()->lvl_prog_txt_tween->PlayForward();
}

void UIChampionshipResourceReward::MoveResourcesToHeader(int gold, int silver, int exp, int energy, int premium,
                                                         bool close_after) {
  constexpr float kFlight = 1.5f;
  AudioManager::DumpOnlyEffects(0.1f);
  AudioManager::Play(AudioList::RewardResourcesPick);
  res_background->PlayReverse();
  // Premium is cut to 1, so 72 hours don't count as 72 pieces in flight.
  for (auto [token, count] : {std::pair{gold_reward, gold},
                              {silver_reward, silver},
                              {exp_reward, exp},
                              {energy_reward, energy},
                              {heroism_reward, std::min(premium, 1)}})
    if (count > 0) token->FlyParticlesToObj(count);

  // The header's update hangs on the state machine's object and holds its own copy of the silver,
  // so it doesn't need this part when it runs.
  StateMachine::Instance()->object().GetOrAdd<WaitAndExecute>().Set(kFlight, [won = existsResources.silver] {
    CommonPanelHeader::AnimatedGoldUpdate(0, false);
    CommonPanelHeader::AnimatedSilverUpdate(std::max(won, 0), won > 0);
    CommonPanelHeader::AnimatedExpUpdate();
  });
  if (close_after) CompleteWhenLanded();
}

Routine UIChampionshipResourceReward::CompleteWhenLanded() {
  // After the first second the flight is checked every half second, so OnComplete can come up to
  // about half a second after the last piece has landed.
  co_await Seconds{1};
  while (FlyingResource::FliesFrom(object())) co_await Seconds{0.5};
  OnComplete();
}

// The card back ------------------------------------------------------------------------------------------------------

void UIChampionshipCardBackReward::Set(const ChampionshipMainRewardData& data, std::function<void()> handler) {
  OnComplete = std::move(handler);
  Fill(data.rewardCardBack);
}

Routine UIChampionshipCardBackReward::Show_Process() {
  // The flag stays up for the whole routine, the wait for the touch included. A touch counts only
  // from the end of the first second, but one already held by then is enough.
  Raised opening{animation_in_process};
  chest->ChestJumping(*this, 0);
  co_await Seconds{1};
  while (!Touch::IsHeld()) co_await NextFrame();
  co_await Seconds{0.5};
  OpenChest();
}

void UIChampionshipCardBackReward::Finish(bool wasEmpty) {
  // An empty chest has nothing to look at, so a second passes before the next stage; otherwise it
  // follows at once.
  if (wasEmpty) CompleteSoon();
  else OnComplete();
}

Routine UIChampionshipCardBackReward::CompleteSoon() {
  co_await Seconds{1};
  OnComplete();
}
