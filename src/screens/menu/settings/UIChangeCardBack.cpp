/*
 * Shows the card backs in two groups, found and not yet found, and lets the player take a found
 * one. Open() clears the list and queues the request, whose answer fills `cardBacks` and calls
 * Set(). That builds the rows, places both groups and selects the active back; OnChange() then
 * queues whatever SelectCardBack() left in `Selected`.
 */
#include "screens/menu/settings/UIChangeCardBack.h"

#include <algorithm>

#include "data/ArtCollection.h"
#include "data/Player.h"
#include "net/Queue.h"
#include "profile/ProfileRequest.h"
#include "screens/menu/settings/SettingsRequests.h"
#include "screens/menu/settings/UIMainMenuSettings.h"
#include "shell/AudioManager.h"
#include "ui/toolkit/hints/Bubble.h"

namespace {

constexpr float kColumns[] = {-160, 0, 160};
constexpr float kBacksRowHeight = 210, kBelowTitle = 150;

}  // namespace

void UICardBack::Set(const CardBack& cardBack, std::function<void(int)> selectAction) {
  cardBackData = cardBack;
  backSprite->SetArt(ArtCollection::GetCardBack(cardBack.backId));
  backSprite->color = cardBack.found ? Color() : Color::Hex(0x6f78a0);
  lock->SetActive(!cardBack.found);
  backSprite->onTap.Set([id = cardBack.backId, selectAction] {
    PlayClick();
    selectAction(id);
  });
}

void UIChangeCardBack::ShowList(bool shown) {
  wait->SetActive(!shown);
  cardName->SetActive(shown);
  for (const Ref<Object>& part : {radiance, list_title_founded, list_title_notFound}) part->SetActive(shown);
}

void UIChangeCardBack::Open() {
  SetWindowActive(true);
  ShowList(false);
  buttonChange->SetActive(false);
  cardBackObjects.Show(std::vector<CardBack>(), [](UICardBack&, const CardBack&) {});
  Queue("Card_Backs", &CardBacksRequest::Send);
}

void UIChangeCardBack::Set() {
  if (!IsOpen() || cardBacks.empty()) return;
  // Comes before PlaceCardBacks(), which may hide the second title again when nothing is left to
  // find.
  ShowList(true);
  cardBackObjects.Show(cardBacks, [this](UICardBack& item, const CardBack& cardBack) {
    item.Set(cardBack, [this](int id) { SelectCardBack(id); });
  });
  PlaceCardBacks();
  SelectCardBack(Player::activeCardBackId);
}

void UIChangeCardBack::PlaceCardBacks() {
  list_title_founded->position = {};
  // With four found backs the rows stand at -150 and -360, so `last` is -360, the second title
  // goes to -510 and its rows begin at -660.
  float last = PlaceInRows(true, -kBelowTitle);
  list_title_notFound->position = {0, last - kBelowTitle};
  list_title_notFound->SetActive(std::ranges::any_of(cardBacks, [](const CardBack& back) { return !back.found; }));
  PlaceInRows(false, last - 2 * kBelowTitle);
  scrollView->ResetSoon();
}

float UIChangeCardBack::PlaceInRows(bool found, float top) {
  int placed = 0;
  float row = top;
  for (int i = 0; i < cardBackObjects.Count(); ++i) {
    UICardBack& item = cardBackObjects.At(i);
    if (item.IsFounded() != found) continue;
    // `placed` counts just this group, so skipped backs leave no gaps; with none in the group,
    // `top` is returned.
    row = top - kBacksRowHeight * static_cast<float>(placed / 3);
    item.object().position = {kColumns[placed++ % 3], row};
  }
  return row;
}

void UIChangeCardBack::SelectCardBack(int id) {
  // An id that isn't listed falls back to the first entry, so the list must not be empty; Set()
  // sees to that.
  int index = 0;
  for (int i = 0; i < cardBackObjects.Count(); ++i)
    if (cardBackObjects.At(i).GetBackId() == id) index = i;
  UICardBack& item = cardBackObjects.At(index);
  if (!item.IsFounded()) {
    Bubble::Set(item.backSprite, item.GetDescription(), 5, Bubble::UpLeft, {0, 20});
    return;
  }
  Selected = item.GetBackId();
  radiance->position = item.object().position;
  cardName->SetText(item.GetBackName());
  // `id == Selected` fails after the fallback to the first entry, which keeps the button hidden.
  buttonChange->SetActive(id == Selected && Selected != Player::activeCardBackId);
}

void UIChangeCardBack::OnChange() {
  PlayClick();
  QueueChoice("Change_CardsBack", &ProfileRequest::SendCardBack, Selected);
  settingsMenu()->SetCardBack(Selected);
  SetWindowActive(false);
}
