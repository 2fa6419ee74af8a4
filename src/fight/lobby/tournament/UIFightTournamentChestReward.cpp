/*
 * Shows the reward chest over the lobby: it arrives, opens, lays out the offered cards, and
 * enlarges the one that is tapped while the others hide. Set or ShowCardBackAlone loads the data,
 * Show_Process brings the chest in, and OpenChest either reveals cards or, when none are left,
 * hands over to the card back of CardBackChest. A tap on a card queues the request and starts
 * ShowDetailedCard; a later tap goes to OnClick, which opens the chest again. The flags
 * card_is_selected and animation_in_process are shared between the chest and its cards.
 */
#include "fight/lobby/tournament/UIFightTournamentChestReward.h"

#include "app/hud/CommonPanelHeader.h"
#include "base/Format.h"
#include "base/SafeMath.h"
#include "cards/collection/views/SmallCard.h"
#include "data/Player.h"
#include "fight/lobby/tournament/TournamentRequests.h"
#include "net/Queue.h"
#include "net/Raised.h"
#include "shell/AnalyticManager.h"

// One card -----------------------------------------------------------------------------------------------------------

UIFightTournamentChestReward& UITournamentChestReward_Card::Chest() const {
  return *object().GetAbove<UIFightTournamentChestReward>();
}

ChestCard::Host UITournamentChestReward_Card::HostOf() const {
  return {Chest().cards_from_transform->position, Chest().animation_in_process, Chest().card_is_selected};
}

void UITournamentChestReward_Card::OnCard() {
  // Sets the flag and reads its former value in one step, so only the first tap sends a request;
  // further taps on any card count as clicks on the chest.
  if (std::exchange(Chest().card_is_selected, true)) return Chest().OnClick();
  Queue("TOURNAMENT_TAKE_REWARD", &FightTournamentRequest::SendTakeReward, my_data->id, nullptr);
  Chest().ShowDetailedCard(object().position, my_data);
}

// The chest ----------------------------------------------------------------------------------------------------------

void UIFightTournamentChestReward::SetData() {
  current_data = TournamentData::current;
  cardBack = current_data.rewardCardBack;
}

void UIFightTournamentChestReward::Set() {
  SetData();
  Fill(cardBack);
  chest->SetCounter(current_data.count_reward);
  title_tween_alpha->ToStart();
  SetCards(current_data.drop_cards);
  Report(current_data);
}

void UIFightTournamentChestReward::Report(const TournamentData& data) {
  // The id carries the tournament's start, so each tournament is checked under its own id. Both
  // the chest and the lobby's choice button come here, and a refused id ends the report before
  // anything is sent.
  if (!AnalyticManager::ValidateId(Format("TournamentReward{0}", data.start))) return;
  AnalyticManager::ResourceGet(ItemType::Tournament, Format("Tournament Chest {0}", data.factor), Currency::expcard,
                               SafeMul(data.card_count, data.card_exp), 1);
  // By now the rating may be that of the next tournament.
  TournamentRatingPlayer own(data.reward_json);
  own.user_id = Player::id;
  // The place stored with the reward is preferred; the rating list serves only when that place
  // isn't above 0.
  TournamentRatingPlayer::ReportOwnPrize(own.place > 0 ? std::vector{own} : data.rating_list, ItemType::Tournament,
                                         "Tournament Top 100");
}

void UIFightTournamentChestReward::ShowCardBackAlone() {
  SetData();
  Fill(cardBack);
  title_tween_alpha->ToStart();
  // Has to follow SetData, which loads the offers: emptying them is what sends OpenChest down its
  // card back branch.
  SetCards({});
  Show();
}

void UIFightTournamentChestReward::SetCards(const RewardCards& list) {
  constexpr float kStep = 205;
  current_data.drop_cards = list;
  detailed_card_container->SetActive(false);
  // Views are added but never removed, and each new one gets its card in the loop below, so none
  // stays without data. Those beyond a shorter list are just hidden.
  while (cards_list.size() < list.size())
    cards_list.emplace_back(
        cards_holder->AddInactiveChild(Format("card{0}", cards_list.size() + 1)).Add<UITournamentChestReward_Card>());
  for (std::size_t i = 0; i < cards_list.size(); ++i) {
    cards_list[i]->SetActive(false);
    // Centres a row of three: x is -205, 0 and 205.
    cards_list[i]->object().position = {kStep * static_cast<float>(i) - kStep, 0};
    if (i < list.size()) cards_list[i]->Set(list[i]);
  }
}

Routine UIFightTournamentChestReward::Show_Process() {
  {
    // `opening` lives only for the arrival; the block closes before OpenChest is called.
    Raised opening{animation_in_process};
    chest->SetChest(::Chest(::Chest::TOURNAMENT, 1));
    co_await chest->ArriveUnder(*splash, *this);
  }
  OpenChest();
}

void UIFightTournamentChestReward::OpenChest() {
  CommonPanelHeader::SlideAway(*this);
  if (current_data.drop_cards.empty()) {
    detailed_card_container->SetActive(false);
    return CardBackChest::OpenChest();
  }
  SetCards(current_data.drop_cards);
  chest->Open();
  chest->SpendOneItem();
  title_tween_alpha->Restart();
  // Counts by the offers, not by cards_list, which may still hold views from a longer list.
  for (std::size_t i = 0; i < current_data.drop_cards.size(); ++i) cards_list[i]->ShowCard();
}

Routine UIFightTournamentChestReward::ShowDetailedCard(Vec2 from, CardPtr data) {
  if (data->silver > 0) CommonPanelHeader::SlideInOver(*this);
  Raised growing{animation_in_process};
  // Set before the tweens restart, so the large card flies out from the spot of the tapped one.
  detailed_card_container->Get<TweenPosition>()->from = from;
  detailed_card_container->SetActive(true);
  detailed_card->Set(*data, std::nullopt);
  title_tween_alpha->Restart(false);
  for (const Ref<Tween>& tween : detailed_card_container->GetAll<Tween>()) tween->Restart();
  co_await NextFrame();
  HideAnotherCards(data->id);
  co_await Seconds{0.4};
  // The bar runs to the sum of old and gained experience: 120 before and 30 gained gives 150.
  detailed_card->object().GetOrAdd<SmallCardLevelProgressor>().ProgressTo(SafeAdd(data->exp_before, data->exp_after), 1,
                                                                          false, data->exp_after);
  // Keeps `growing` alive for another second while the progress plays.
  co_await Seconds{1};
}

void UIFightTournamentChestReward::HideAnotherCards(int not_hide_id) {
  for (const auto& card : cards_list) card->HideCard(card->my_data->id == not_hide_id);
}

void UIFightTournamentChestReward::OnClick() {
  // A card back on show takes the click first. Otherwise the chest opens again only after a card
  // was picked and nothing is busy, so a tap can't cut the animation short.
  if (new_cardBack_showning) CardBackChest::OnClick();
  else if (card_is_selected && !IsBusy()) OpenChest();
}
