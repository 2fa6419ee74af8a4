/*
 * Fills a window with the cards that the player can still be given and sends the one that is
 * tapped. Set gathers the cards, opens the window and lays the cells out; a tap leads to
 * OnCardChoose, which queues the gift, asks for the collection and closes the window. The
 * collection's screen is set again from that request's callback. Cells stay in card_instances
 * between openings and are reused.
 */
#include "staff/controls/ModerCardContainer.h"

#include "cards/collection/CollectionRequest.h"
#include "cards/collection/screen/UICardColl.h"
#include "data/CardDataCollection.h"
#include "net/Queue.h"
#include "reward/widgets/CardChoice.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "staff/ModerControllsRequest.h"

namespace {

RewardCards CardsNotOwned() {
  RewardCards cards;
  const auto& known = CardDataCollection::CardList;
  // Ids that have no card, cards with view set and cards already owned are left out. Without a
  // card list the result is empty.
  for (int id = 1; known && id < known->Count(); ++id)
    if (const CardData* card = known->Find(id); card && !card->view && !DataPool::MyCards.GetCard(id))
      cards.push_back(
          std::make_shared<RewardCard>(DataPool::CardDataShort(id, static_cast<int>(card->exp), 1), false, 0));
  return cards;
}

}  // namespace

void ModerCardContainer::Set() {
  RewardCards offered = CardsNotOwned();
  SetActive(true);
  screen = StateMachine::NoteWindow([this] { Close(); });
  nothing->SetActive(offered.empty());
  while (card_instances.size() < offered.size())
    card_instances.emplace_back(
        scrollView->object().AddChild("card" + std::to_string(card_instances.size() + 1)).Add<UIChooseCard_Card>());
  for (int i = 0; i < std::ssize(card_instances); ++i) {
    UIChooseCard_Card& cell = *card_instances[i];
    // Cells left over from a longer list are hidden, not removed: after 12 cards and then 9, cells
    // 9 to 11 go dark.
    cell.SetActive(i < std::ssize(offered));
    if (i >= std::ssize(offered)) continue;
    // Three columns centred on 0, with rows going down. With the default size, i = 5 gives x = 170
    // * (2 - 1) = 170 and y = -300 * 1 = -300.
    cell.object().position = {static_cast<float>(width * (i % 3 - 1)), static_cast<float>(-height * (i / 3))};
    cell.Set(offered[i], [this](CardPtr card) { OnCardChoose(card->id); }, 1);
    cell.ShowInPlace();
  }
  scrollView->Reset();
}

void ModerCardContainer::OnCardChoose(int cardId) {
  PlayClick();
  Queue("MODER_GIVE_CARD", &ModerControllsRequest::SendGiveCard, cardId, {});
  CollectionUpdate();
  Close();
}

void ModerCardContainer::CollectionUpdate() {
  Queue("COLLECTION_UPDATE", &CollectionRequest::Send, false, CardCollectionUpdate);
}

void ModerCardContainer::CardCollectionUpdate() { UICardColl::inst()->Set(); }

void ModerCardContainer::OnClose() {
  PlayClose();
  Close();
}
