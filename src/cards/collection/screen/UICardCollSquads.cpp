// The collection's squads: their tabs, their four slots, and saving them.

#include <algorithm>

#include "base/Format.h"
#include "cards/collection/SquadRequests.h"
#include "cards/collection/screen/UICardColl.h"
#include "net/Queue.h"
#include "pve/raids/UIRaidSquad.h"
#include "shell/AudioManager.h"
#include "text/Loc.h"

// Creates the squad when there is none, with an empty entry for each place, and adds it to the
// player's decks. Callers can therefore use the result without a null check.
DataPool::Squad UICardColl::GetDeck(int id) {
  if (DataPool::Squad present = FindSquad(id)) return present;
  auto squad = std::make_shared<DataPool::MyCardsClass>(DataPool::MyCardsClass{id, id, Loc::Get("Моя команда")});
  for (int position = 1; position < kFifthSlot; ++position) squad->cards.push_back(SquadCard::EmptyEntry(position));
  DataPool::MyDeck.decks.push_back(squad);
  return squad;
}

std::string UICardColl::GetDeckJSON(int id) { return SquadJson(*GetDeck(id)); }

void UICardColl::SaveDeck(int id) {
  // Exactly one of the two flags is true, depending on whether the screen is choosing for a raid.
  RequestOf<SquadSaveRequest>()->Send(id, GetDeckJSON(id),
                                      {.changeDeck = !IsChangingForRaid, .raidSquad = IsChangingForRaid});
}

// A number outside the tabs falls back to the first one, so squad_tabs must not be empty.
CustomSlot& UICardColl::TabOf(int squad) const {
  return *squad_tabs[squad >= 0 && squad < std::ssize(squad_tabs) ? squad : 0];
}

// Returns a reference so that SelectSquadTab can assign through it. The raid's choice and the
// ordinary one are kept apart.
int& UICardColl::ShownSquad() { return IsChangingForRaid ? UIRaidSquad::squadNumber : DataPool::MyDeck.deck_current; }

void UICardColl::OnSquadTab(int index) {
  PlayClick();
  SelectSquadTab(index, true);
}

void UICardColl::SelectSquadTab(int index, bool save) {
  Build();
  ShownSquad() = index;
  show_choose_buttons = false;
  // A place chosen in the previous squad is forgotten, or the next card picked would go to that
  // place in this one.
  card_switch_pos = 0;
  if (save) SaveDeck(index);
  ShowSquads();
}

void UICardColl::ShowSquads() {
  for (int id = 0; id < std::ssize(squad_tabs); ++id) {
    // FindSquad rather than GetDeck: drawing the tabs shouldn't create squads. A missing one shows
    // its own index as the icon and an empty title.
    DataPool::Squad squad = FindSquad(id);
    squad_tabs[id]->Set(squad ? squad->iconId : id, squad ? squad->slotName : "");
    squad_tabs[id]->Deselect();
  }
  CustomSlot& selected = TabOf(ShownSquad());
  selected.Select();
  collectionSquadTitle->label->SetText(selected.SlotName());
  SlideMarker(*squad_active_btn, selected.object().position + Vec2{0.4f, 0.2f});
  UpdateCardsView();
}

// Rebuilds the four slots from the shown squad's entries and finds same_card again. Places without
// an entry get an empty one, so each slot is set on each call.
void UICardColl::UpdateCardsView() {
  std::array<DataPool::Card, 4> shown;
  same_card = nullptr;
  for (const DataPool::Card& entry : GetDeck(ShownSquad())->cards) {
    int position = entry->position;
    if (position < 1 || position >= kFifthSlot) continue;
    DataPool::Card owned = DataPool::MyCards.GetCard(entry->id);
    // The player's own card is preferred to the squad's entry, which serves only when GetCard
    // finds none.
    DataPool::Card card = owned ? owned : entry;
    card->position = position;
    // The waiting card is seen in the fifth place, so its slot is left out here and drawn empty.
    // Place 3 is index 2 in both arrays.
    if (card_to_squad_state && temp_card->card_data->id == card->id) same_card = squad_card_objects[position - 1];
    else shown[position - 1] = card;
  }
  for (int i = 0; i < std::ssize(shown); ++i)
    squad_card_objects[i]->Set(shown[i] ? shown[i] : SquadCard::EmptyEntry(i + 1));
  UpdateCardList();
}

// Searches what the slots show, not the squad's data; the two differ between a change of the data
// and the next UpdateCardsView.
Ref<SquadCard> UICardColl::SlotShowing(int cardId) const {
  auto found = std::ranges::find_if(squad_card_objects, [&](const auto& slot) { return slot->CardId() == cardId; });
  return found == squad_card_objects.end() ? nullptr : *found;
}

void UICardColl::OnAutoTeam() {
  PlayClick();
  int squad = ShownSquad();
  // The callback asks inst() for the screen when it runs, so it doesn't hold a pointer to this
  // one.
  Queue(Format("Auto_Team {0}", squad), &AutoTeamRequest::Send, squad, [] { inst()->ScreenUpdate(); }, -1);
}

void UICardColl::OnCustomization() {
  PlayClick();
  int squad = ShownSquad();
  customization->Set(squad, TabOf(squad).iconId, collectionSquadTitle->label->Text(),
                     std::bind_front(&UICardColl::ChangeSlot, this));
}

// Takes the icon and title back from the customization panel and selects that squad. Passing false
// redraws the tabs without sending the squad through SaveDeck.
void UICardColl::ChangeSlot(int slotId, int iconId, const std::string& slotTitle) {
  DataPool::Squad squad = DataPool::MyDeck.GetDeck(slotId);
  squad->iconId = iconId;
  squad->slotName = slotTitle;
  SelectSquadTab(slotId, false);
}
