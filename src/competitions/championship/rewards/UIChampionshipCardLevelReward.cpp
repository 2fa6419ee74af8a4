/*
 * Runs the chest from which the player picks the card that gains a level. Set loads the candidates
 * and resets the chest, Show lets it arrive, and OpenChest then chooses by their number: one is
 * raised at once, two or three appear as single cards, more go to the selector. A tapped card
 * stores its id in the main reward panel, which sends it with the claim, and the big card's button
 * reports the end through OnComplete.
 */
#include "competitions/championship/rewards/UIChampionshipCardLevelReward.h"

#include "base/Format.h"
#include "cards/collection/info/UIBigCardInfo.h"
#include "competitions/championship/rewards/UIChampionshipMainReward.h"
#include "net/Raised.h"
#include "shell/StateMachine.h"

namespace {

// Three candidates still appear one by one; a fourth sends them all to the selector.
constexpr std::size_t kMostThatFly = 3;

/// The player's own card with the experience that the reward gives it; one that isn't owned is only shown.
DataPool::Card WithRewardedExperience(const RewardCard& candidate) {
  DataPool::Card card = DataPool::MyCards.GetCard(candidate.id);
  if (!card) card = candidate.GetCardDataShort();
  card->exp = candidate.exp_after;
  return card;
}

}  // namespace

// One card -----------------------------------------------------------------------------------------------------------

UIChampionshipCardLevelReward& UIChampionshipChestReward_Card::ChestPanel() const {
  return *object().GetAbove<UIChampionshipCardLevelReward>();
}

ChestCard::Host UIChampionshipChestReward_Card::HostOf() const {
  return {ChestPanel().cards_from_transform->position, ChestPanel().animation_in_process,
          ChestPanel().card_is_selected};
}

void UIChampionshipChestReward_Card::OnCard() {
  // After a selection a tap no longer picks a card but counts as a click on the chest.
  if (ChestPanel().card_is_selected) return ChestPanel().OnClick();
  PanelOf<UIChampionshipMainReward>()->choosen_card = my_data->id;
  ChestPanel().LevelUpCard(*my_data);
}

void UIChampionshipChestReward_Card::OnCardLevelUp() {
  // The flag is tested and raised in one step, so a second press can't start the level-up again.
  if (std::exchange(ChestPanel().card_is_selected, true)) return ChestPanel().OnClick();
  PanelOf<UIChampionshipMainReward>()->choosen_card = my_data->id;
  ChestPanel().LevelUpCardNow(*my_data);
}

// The chest ----------------------------------------------------------------------------------------------------------

void UIChampionshipCardLevelReward::Set(const ChampionshipMainRewardData& data, std::function<void()> handler) {
  OnComplete = std::move(handler);
  chest->SetChest(1);
  chest->Close();
  chest->SetCounter(1);
  chest->SetActive(false);
  title_tween_alpha->ToStart();
  SetCards(data.drop_cards);
}

void UIChampionshipCardLevelReward::SetCards(RewardCards list) {
  constexpr float kStep = 205;
  constexpr int kDepth = 47;
  candidates = std::move(list);
  card_selector->SetActive(false);
  // cards_list never shrinks, so cards left from a longer list must be reset too.
  for (const auto& card : cards_list) card->SetStartState();
  if (candidates.size() > kMostThatFly) return card_selector->Set(candidates);
  for (std::size_t i = 0; i < candidates.size(); ++i) {
    // Cards are made on demand and used again by later calls. Since i rises by one, it can reach
    // the list's size but not pass it.
    if (i == cards_list.size())
      cards_list.emplace_back(
          cards_holder->AddInactiveChild(Format("card{0}", i + 1)).Add<UIChampionshipChestReward_Card>());
    // Three cards stand at x = -205, 0 and 205.
    cards_list[i]->object().position = {kStep * static_cast<float>(i) - kStep, 0};
    cards_list[i]->Set(candidates[i]);
    cards_list[i]->my_card->ChangeDepth(kDepth);
  }
}

void UIChampionshipCardLevelReward::Show() {
  SetActive(true);
  Opening();
}

Routine UIChampionshipCardLevelReward::Opening() {
  {
    // The block ends the guard's life once the chest has arrived, before OpenChest runs; OnClick
    // does nothing while the flag is up.
    Raised opening{animation_in_process};
    co_await chest->ArriveUnder(*splash, *this);
  }
  OpenChest();
}

void UIChampionshipCardLevelReward::OpenChest() {
  // An empty list closes this part without calling OnComplete. UIChampionshipMainReward::NextStage
  // therefore skips Show when there are no cards.
  if (candidates.empty()) return Close();
  // The parameter is taken by value, so SetCards moves a copy back into candidates and not the
  // list into itself.
  SetCards(candidates);
  chest->Open();
  chest->SpendOneItem();
  title_tween_alpha->Restart();
  if (candidates.size() == 1) return LevelUpCardNow(*candidates.front());
  if (candidates.size() > kMostThatFly) return card_selector->SetActive(true);
  for (std::size_t i = 0; i < candidates.size(); ++i) cards_list[i]->ShowCard();
}

void UIChampionshipCardLevelReward::OnClick() {
  if (card_is_selected && !animation_in_process) OpenChest();
}

void UIChampionshipCardLevelReward::LevelUpCard(const RewardCard& data) {
  PanelOf<UIBigCardInfo>()->Set(WithRewardedExperience(data), UIBigCardInfo::Action::reward_level, false);
}

void UIChampionshipCardLevelReward::LevelUpCardNow(const RewardCard& data) {
  Ref<UIBigCardInfo> info = PanelOf<UIBigCardInfo>();
  DataPool::Card card = WithRewardedExperience(data);
  info->Set(card, UIBigCardInfo::Action::none, false);
  // The big card's button takes over the handler, so pressing it moves the main reward to its next
  // stage.
  info->OnActionButtonClick = OnComplete;
  info->AutoCloseAfterLevelUp = true;
  info->GetCurrentCard().LevelUpAnimation(card->level);
}

void UIChampionshipCardLevelReward::HideAnotherCards(int not_hide_id) {
  // Only the card with this id gets true.
  for (const auto& card : cards_list) card->HideCard(card->my_data->id == not_hide_id);
  card_selector->SetActive(false);
}
