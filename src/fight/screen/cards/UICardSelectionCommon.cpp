/*
 * Runs a dialog that offers up to four cards. Set fills the items, enabling the dialog turns them
 * over in sequence, and Choose reports the pick. Set drops the flight target and the timer, so
 * both must be given after it; the labels must be set before the dialog is enabled, which uses up
 * their flags. Disabling empties the list, and IsSet turns false.
 */
#include "fight/screen/cards/UICardSelectionCommon.h"

#include <algorithm>
#include <utility>

#include "base/Format.h"
#include "engine/layout/Layout.h"
#include "fight/screen/table/AnimationFightTimer.h"
#include "text/Loc.h"
#include "text/Times.h"

void UICardSelectionCommon::Set(std::vector<DataPool::CardDataShort> list, Choice choose, Choice afterAnimation) {
  constexpr int kMostPlaces = 4;
  cardDataList = std::move(list);
  if (std::ssize(cardDataList) > kMostPlaces)
    cardDataList.erase(cardDataList.begin() + kMostPlaces, cardDataList.end());
  chooseAction = std::move(choose);
  chooseActionAfterAnimation = std::move(afterAnimation);
  target.reset();
  shadowTweenAlpha->from = 0;
  shadowTweenAlpha->ToStart();
  // Runs to the longer of the two lists, so leftover items get hidden: after four cards, a list of
  // two switches off items 2 and 3.
  for (std::size_t i = 0; i < std::max(cardsList.size(), cardDataList.size()); ++i) {
    CardSelectionCommon_Item& item = Item(static_cast<int>(i));
    item.object().SetActive(i < cardDataList.size());
    if (i < cardDataList.size()) item.Set(cardDataList[i], object().IsActiveInScene());
  }
  BuildCardsPositions();
  withTimer = false;
}

CardSelectionCommon_Item& UICardSelectionCommon::Item(int index) {
  // Items are made on demand and kept for later lists.
  while (static_cast<int>(cardsList.size()) <= index)
    cardsList.push_back(Layout::Make<CardSelectionCommon_Item>(*container, "UICardSelectionCommon", "item"));
  return *cardsList[index];
}

void UICardSelectionCommon::BuildCardsPositions() {
  static const std::vector<std::vector<Vec2>> kPlaces = {{},
                                                         {{0, 0}},
                                                         {{-100, 0}, {100, 0}},
                                                         {{-175, 0}, {0, 0}, {175, 0}},
                                                         {{-100, 170}, {100, 170}, {-100, -160}, {100, -160}}};
  // The row is picked by the number of cards, and an empty list places nothing.
  const auto& places = kPlaces[std::min(cardDataList.size(), kPlaces.size() - 1)];
  for (std::size_t i = 0; i < places.size(); ++i) cardsList[i]->object().position = places[i];
  topLabel->object().position = {0, cardDataList.size() > 3 ? 350.f : 180.f};
}

void UICardSelectionCommon::SetLabel(const std::string& text) {
  topLabel->SetText(text);
  isTopLabelSet = true;
}

void UICardSelectionCommon::SetBottomLabel(const std::string& text) {
  bottomLabel->SetText(text);
  isBottomLabelSet = true;
}

void UICardSelectionCommon::SetBottomLabelAsTimer(int milliseconds) {
  withTimer = isBottomLabelSet = true;
  UpdateTimer(milliseconds);
}

void UICardSelectionCommon::UpdateTimer(int milliseconds) {
  // Ticks arrive in untimed showings too, and must not overwrite a fixed label.
  if (!withTimer) return;
  // Part seconds are dropped, so 1999 milliseconds count as 1, and a negative rest as 0.
  int seconds = std::max(0, milliseconds / 1000);
  bottomLabel->SetText(
      Format(Loc::Get("До конца хода осталось: 0"), StringTools::SecondsToCooldownTwoFullWord(seconds)));
}

void UICardSelectionCommon::OnEnabled() {
  HearWhileShown(AnimationFightTimer::OnTick, [this](int milliseconds) { UpdateTimer(milliseconds); });
  topLabelTween->from = 0;
  topLabelTween->ToStart();
  // Reading the flag also clears it, so a label doesn't return in the next showing unless it is
  // set again.
  if (std::exchange(isTopLabelSet, false)) topLabelTween->Restart();
  bottomLabel->SetActive(std::exchange(isBottomLabelSet, false));
  Showing();
}

void UICardSelectionCommon::OnDisabled() { cardDataList.clear(); }

Routine UICardSelectionCommon::Showing() {
  co_await NextFrame{};  // the cards are there a moment after their dialog
  // The bound is read anew on each pass, so a list emptied during the waits ends the loop. The
  // turns overlap, as they start 0.1 seconds apart without being awaited.
  for (std::size_t i = 0; i < std::min(cardsList.size(), cardDataList.size()); ++i) {
    cardsList[i]->PlayShowAnimation();
    co_await Seconds{0.1};
  }
}

void UICardSelectionCommon::Choose(const DataPool::CardDataShort& data) {
  // The flight isn't awaited, so chooseAction doesn't wait for it. Without a target there is no
  // flight, and chooseActionAfterAnimation isn't called.
  if (target) Choosing(data);
  if (chooseAction) chooseAction(data);
}

// Takes the card by value, because a reference might not outlive the waits.
Routine UICardSelectionCommon::Choosing(DataPool::CardDataShort data) {
  shadowTweenAlpha->Restart();
  topLabelTween->ToStart();
  bottomLabel->SetActive(false);
  Ref<CardSelectionCommon_Item> chosen;
  for (const Ref<CardSelectionCommon_Item>& item : cardsList) {
    if (item->card.id == data.id) chosen = item;
    else item->SetActive(false);
  }
  if (chosen) {
    co_await chosen->PlayChoose_Process(*target);
    chosen->SetActive(false);
  }
  target.reset();
  if (chooseActionAfterAnimation) chooseActionAfterAnimation(data);
}

void UICardSelectionCommon::PrepareToWaiting(int cardId) {
  for (const Ref<CardSelectionCommon_Item>& item : cardsList) {
    // The waiting item's button stays enabled, but OnButtonClick refuses it while it is loading.
    if (item->card.id == cardId) item->SetLoading(true);
    else item->SetButtonEnable(false);
  }
}

void UICardSelectionCommon::EndWaiting() {
  for (const Ref<CardSelectionCommon_Item>& item : cardsList) item->SetButtonEnable(true), item->SetLoading(false);
}
