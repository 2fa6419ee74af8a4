/*
 * Lays out cards in rows of three within a scroll view, for the player's remaining cards and for
 * the candidates of a reward. Both lists are filled in the same order: Clear, then Place for each
 * card the player owns, then FitScroller, which needs the final count. The length of
 * card_instances doubles as the number of the next free cell.
 */
#include "competitions/championship/CardGrids.h"

#include "base/Format.h"
#include "cards/collection/views/SmallCard.h"
#include "competitions/championship/rewards/UIChampionshipCardLevelReward.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"

namespace {
constexpr int kGridColumns = 3;
}

void ChampionshipCardGrid::Clear() {
  // The member is emptied before the first card is destroyed, so it never holds a card that is
  // already gone.
  for (const Ref<Object>& card : std::exchange(card_instances, {})) card->Destroy();
}

void ChampionshipCardGrid::Place(Object& card) {
  int index = static_cast<int>(card_instances.size());
  // Rows grow downwards, hence the minus. With cells of 170 by 224 the fifth card has index 4, so
  // column 1 and row 1, and lands at (170, -224).
  card.position = {static_cast<float>(width * (index % kGridColumns)),
                   static_cast<float>(-height * (index / kGridColumns))};
  card_instances.emplace_back(card);
}

void ChampionshipCardGrid::FitScroller() {
  // Seven cards take 7 / 3 + 1 = 3 rows, and an empty list still keeps the height of one.
  scroller->SetSize(525, height * (static_cast<int>(card_instances.size()) / kGridColumns + 1));
  scroll->Reset();
}

void UIChampionshipCardList::Set(PanelData data) {
  constexpr int kDepth = 47;
  panel_data = std::move(data);
  // Counts the ids that were given, including any that are skipped below.
  footer_text->SetText(Format(Loc::Get("У вас осталось 0 карт"), panel_data.cards.size()));
  Clear();
  for (int id : panel_data.cards) {
    DataPool::Card owned = DataPool::MyCards.GetCard(id);
    // A skipped card leaves no gap, since only Place moves on to the next cell.
    if (!owned) continue;
    SmallCard& card = SmallCard::Make(*list_root);
    card.Set(owned, true, false);
    card.ChangeDepth(kDepth);
    Place(card.object());
  }
  FitScroller();
}

void UIChampionshipCardList::OnClose() {
  PlayClose();
  StateMachine::SetState(GameState::ChampionshipEnter);
}

void UICardSelector::Set(const RewardCards& data) {
  Clear();
  for (const CardPtr& candidate : data) {
    DataPool::Card owned = DataPool::MyCards.GetCard(candidate->id);
    if (!owned) continue;
    // Created inactive and switched on only after it is filled and placed, so it can't be seen
    // half done. The names run from card1 and count only cards that were added.
    auto& card =
        list_root->AddInactiveChild(Format("card{0}", card_instances.size() + 1)).Add<UIChampionshipChestReward_Card>();
    InitCard(owned, candidate, card);
    Place(card.object());
    card.SetActive(true);
  }
  FitScroller();
}

// Gives the view its reward card first, then hides the back and the experience label and shows the
// player's own copy of the card instead.
void UICardSelector::InitCard(DataPool::Card data, CardPtr reward_card, UIChampionshipChestReward_Card& card) {
  card.Set(std::move(reward_card));
  card.card_back->SetActive(false);
  card.exp_label_alpha->SetActive(false);
  card.my_card->Set(std::move(data), false);
  card.my_card->SetActive(true);
}
