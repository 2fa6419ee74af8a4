/*
 * Shows the player's four cards and signs up for the war with them. Set chooses between a first
 * sign-up and a squad that is already held, builds the card views, and leaves its findings in
 * firstSet, has4Cards and hasRaidCards. OnFight relies on these flags alone, so Set has to run
 * each time the dialog opens.
 */
#include "competitions/clan_war/UIClanWarSquadDialog.h"

#include <algorithm>

#include "cards/collection/CollectionRequest.h"
#include "cards/collection/views/SmallCard.h"
#include "competitions/clan_war/ClanWarRequest.h"
#include "competitions/clan_war/ClanWarWidgets.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "text/Loc.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"

namespace {

constexpr Vec2 cardsPositions[] = {{-255, 0}, {-85, 0}, {85, 0}, {255, 0}};

void SayWhyNot(const char* term) {
  UICommonDialog::ShowDialog(
      {.text = Loc::Get(term), .OnOK = [] {}, .text_ok = Loc::Get("Закрыть"), .auto_close = true});
}

std::string SquadAsJson(const DataPool::MyCardsClass& squad) {
  JSONArray cards;
  // Empty places are left out, so the array can be shorter than the squad. A card with id 7 at
  // position 2 becomes an entry with position 2 and cardId 7.
  for (const DataPool::Card& card : squad.cards)
    if (card && card->id != 0) cards.Add(JSONObject().Add("position", card->position).Add("cardId", card->id));
  return JSONValue(cards).ToString();
}

}  // namespace

void UIClanWarSquadDialog::Set(const std::vector<int>& deck, const std::vector<int>& raidCards) {
  // An empty `deck` means that no squad is signed up yet, so the present one is offered for
  // confirmation.
  firstSet = deck.empty();
  title->SetText(Loc::Get(firstSet ? "Подтвердите команду" : "Ваш отряд"));
  bottomTextLabel->SetText(Loc::Get(firstSet ? "ClanWar_MyCommand_Info" : "ClanWar_MyCommand_Info2"));
  buttons1block->SetActive(!firstSet);
  buttons2block->SetActive(firstSet);

  std::vector<DataPool::Card> cards;
  if (firstSet) cards = DataPool::MyDeck.GetDeck()->cards;
  for (int id : deck) cards.push_back(DataPool::MyCards.GetCard(id));
  // The loop below reads four elements without a check. A shorter list is replaced as a whole by
  // four empty places, and has4Cards then ends up false.
  if (cards.size() < std::size(cardsPositions)) cards.assign(std::size(cardsPositions), nullptr);

  // The exchange empties cardsList before the old views are destroyed, and the loop below needs it
  // empty to count from 0.
  for (const Ref<SmallCard>& view : std::exchange(cardsList, {})) view->object().Destroy();
  hasRaidCards = false;
  has4Cards = true;
  for (Vec2 place : cardsPositions) {
    // Each pass adds one view, so the size before the addition is the index of the place being
    // filled.
    const DataPool::Card& card = cards[cardsList.size()];
    SmallCard& view = *cardsList.emplace_back(SmallCard::Make(*container));
    view.object().position = place;
    if (!card || card->id == 0) {
      view.Set(std::make_shared<DataPool::CardDataShort>(), false, false, true, true);
      has4Cards = false;
      continue;
    }
    view.Set(card);
    view.on_click = SmallCard::OnClickActions::none;
    view.base_info_level_showing = false;
    // One card that is away on a raid is enough to make OnFight refuse the whole squad.
    if (std::ranges::count(raidCards, card->id) == 0) continue;
    view.SetInRaidMark(true);
    hasRaidCards = true;
  }
  CountToStart(*timeoutLabel, "У вас осталось: 0");
}

void UIClanWarSquadDialog::OnFight() {
  PlayClick();
  if (!has4Cards) return SayWhyNot("Установите 4 карты в Команду чтобы начать Бой");
  if (hasRaidCards) return SayWhyNot("Выберите карты, не занятые в Набеге, чтобы начать Бой");
  Close();
  // A squad that is already held is entered without sending its cards. Only the first sign-up
  // sends them.
  if (!firstSet) return Queue("ClanWar_main_enter", [] { RequestOf<ClanWarRequest>()->SendBattleEnter(); });
  DataPool::Squad squad = DataPool::MyDeck.GetDeck();
  // The id and the cards are captured at the tap, so a change of deck before the queue gets to
  // this request does not alter what is sent.
  Queue("ClanWar_main_enter",
        [id = squad->id, cards = SquadAsJson(*squad)] { RequestOf<ClanWarRequest>()->SendBattleEnter(id, cards); });
}

void UIClanWarSquadDialog::OnChangeSquad() {
  PlayClick();
  Close();
  Queue("COLLECTION_REQUEST_AND_OPEN", &CollectionRequest::SendAndOpen, nullptr);
}

void UIClanWarSquadDialog::OnClose() {
  PlayClose();
  Close();
}
