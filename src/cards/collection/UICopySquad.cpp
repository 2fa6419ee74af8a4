/*
 * Copies a squad shown in a message into one of the player's own slots. `Set` takes a private
 * copy, fills the slot tabs, selects the current squad's slot and opens the popup. Taps then move
 * `slotId`, and `OnChange` hands it to `SaveDeck`, which changes `DataPool::MyDeck` first and
 * sends the request after that.
 */
#include "cards/collection/UICopySquad.h"

#include "cards/collection/SquadRequests.h"
#include "data/PanelData.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "text/Loc.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"
#include "ui/toolkit/objects/GameTools.h"

namespace {

/// With cards of its own, so that later changes of one squad leave the other alone.
DataPool::Squad Copy(const DataPool::MyCardsClass& squad) {
  // Copying the record copies just the pointers to its cards, so the loop has to give the copy new
  // ones.
  auto copy = std::make_shared<DataPool::MyCardsClass>(squad);
  for (DataPool::Card& card : copy->cards) card = std::make_shared<DataPool::CardDataShort>(card->CopyOutsideFight());
  return copy;
}

}  // namespace

void UICopySquad::Set(const DataPool::MyCardsClass& alienDeck) {
  currentDeck = *Copy(alienDeck);
  InitCustomSquadTabs();
  SelectSlot(DataPool::MyDeck.deck_current);
  Open();
}

void UICopySquad::InitCustomSquadTabs() {
  constexpr int kFourthFrom = 5, kAllFrom = 10;  // levels of the player
  int level = PanelData::current.level;
  // Below level 5 three slots are open, from 5 to 9 four, and from 10 on the whole row.
  int open = level < kFourthFrom ? 3 : level < kAllFrom ? 4 : static_cast<int>(squadSlot.size());
  for (int i = 0; i < static_cast<int>(squadSlot.size()); ++i) {
    DataPool::Squad own = FindSquad(i);
    squadSlot[i]->Set(own ? own->iconId : i, own ? own->slotName : "");
    GameTools::SetObjActive(squadSlot[i], i < open);
  }
  slotsHolder->position.x = level < kFourthFrom ? 140 : level < kAllFrom ? 105 : 0;
}

void UICopySquad::SelectSlot(int id) {
  // An id without a slot falls back to the first one, since it indexes `squadSlot` below.
  if (id < 0 || id >= static_cast<int>(squadSlot.size())) id = 0;
  slotId = id;
  activeIcon->position = squadSlot[id]->object().position;
  squadTitle->SetText(squadSlot[id]->SlotName());
  for (const Ref<CustomSlot>& slot : squadSlot) slot->Deselect();
  squadSlot[id]->Select();
}

void UICopySquad::OnSlot(int id) {
  PlayClick();
  SelectSlot(id);
}

void UICopySquad::OnChange() {
  PlayClick();
  SaveDeck(slotId);
  Deactivate();
}

bool UICopySquad::CheckDeck(int id) { return FindSquad(id) != nullptr; }

void UICopySquad::SaveDeck(int id) {
  currentDeck.id = id;
  if (DataPool::Squad own = FindSquad(id)) {
    // An existing squad takes over the cards but keeps its own name and icon here.
    for (const DataPool::Card& card : currentDeck.cards)
      if (card->position >= 1 && card->position <= 4) PutIntoSquad(*own, *card, card->position);
  } else {
    currentDeck.iconId = id;
    DataPool::MyDeck.decks.push_back(Copy(currentDeck));
  }
  RequestOf<SquadSaveRequest>()->Send(
      id, SquadJson(currentDeck),
      {.changeDeck = false, .action = [] { UICommonDialog::Notice(Loc::Get("Команда успешно скопирована")); }});
}
