/*
 * Runs the main menu's buttons for the Valentine, New Year and Halloween events. `OnCreated` ties
 * buttons straight to the methods of their own widget; `Set` then shows or hides them and fills in
 * counts and marks from the event's data. Taps send a queued request, open a shop, tree or rating,
 * or tell how long the wait is. New Year and the Halloween timer read data kept by other screens,
 * which must be up to date before `Set` is called.
 */
#include "events/common/MenuButtons.h"

#include "base/Format.h"
#include "events/common/SeasonRating.h"
#include "events/common/SeasonWidgets.h"
#include "events/halloween/UIHalloween.h"
#include "events/newyear/UINewYearShop.h"
#include "events/newyear/UINewYearTree.h"
#include "events/valentine/ValentineData.h"
#include "events/valentine/ValentineRequest.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "text/TimeTools.h"
#include "text/Times.h"
#include "ui/toolkit/hints/Bubble.h"

namespace {

/// A layout's `tap` looks for its method above the button, and in the menu's column would find another event's.
template <class Widget>
void BindTap(Object& button, Widget* widget, void (Widget::*method)()) {
  // The widget is held as a bare pointer, so it must live as long as the button can be tapped. The
  // object must have a `Button`.
  button.Get<Button>()->onTap.Set(std::bind_front(method, widget));
}

}  // namespace

// Valentine ----------------------------------------------------------------------------------------------------------

void UIMainMenuValentine::OnCreated() {
  rewardsMenuElement->name = "valentineRewards";  // the goblins' buttons in the column have the fields' names
  ratingMenuElement->name = "valentineRating";
  BindTap(*rewardsMenuElement, this, &UIMainMenuValentine::OnRewards);
  BindTap(*ratingMenuElement, this, &UIMainMenuValentine::OnRating);
}

void UIMainMenuValentine::Set(const ValentineMainMenuData& data) {
  ShowInMenuColumn({rewardsMenuElement, ratingMenuElement}, data.IsRun());
  // Gift and heart share one condition, so exactly one of them is switched on.
  GiftSprite->SetActive(data.haveReward);
  HeartSprite->SetActive(!data.haveReward);
  heartsLabel->SetText(FormatStringTool::ToStringWithSpaces(data.hearts));
}

void UIMainMenuValentine::OnRewards() {
  PlayClick();
  Queue("OPEN_VALENTINE_SCREEN", &ValentineRequest::SendOpenShop);
}

void UIMainMenuValentine::OnRating() { UIEventRating_Valentine.Open(); }

// New Year -----------------------------------------------------------------------------------------------------------

void UIMainMenuNewYear::OnCreated() {
  BindTap(*chestButton, this, &UIMainMenuNewYear::OnChest);
  BindTap(*ratingButton, this, &UIMainMenuNewYear::OnRating);
}

// Takes no data of its own but reads what `UINewYearTree` holds at this moment.
void UIMainMenuNewYear::Set() {
  const NewYearData& data = UINewYearTree::data;
  ShowInMenuColumn({chestButton, ratingButton}, data.IsRun());
  treeProgress->SetActive(data.IsRun());
  snowflakePicture->SetActive(!data.haveReward);
  presentPicture->SetActive(data.haveReward);
  // Shown as soon as there is any data, also while the event isn't running: `OnTree` then tells
  // when it starts.
  newYearTree->SetActive(!data.IsNull());
  giftMark->SetActive(data.canTakePrize);
  // With no toys to hang `Fill` isn't asked, and the bar keeps its last value.
  if (data.newYearTree.maxToys != 0) treeProgress->SetValue(data.newYearTree.Fill());
  snowflakesLabel->SetText(FormatStringTool::ToStringWithSpaces(data.snowflake));
}

void UIMainMenuNewYear::OnChest() {
  PlayClick();
  UINewYearShop::Open();
}

void UIMainMenuNewYear::OnTree() {
  const NewYearData& data = UINewYearTree::data;
  if (!data.IsRun()) {
    std::string wait = StringTools::SecondsToLongCooldown(static_cast<double>(TimeTools::SecondsUntil(data.start)));
    return Bubble::Set(newYearTree, Format(Loc::Get("Событие начнётся через 0"), wait), 3, Bubble::UpLeft);
  }
  // Filled before the state changes, so that the screen doesn't open with old contents.
  PanelOf<UINewYearTree>()->Set();
  StateMachine::SetState(GameState::NewYearTree);
}

void UIMainMenuNewYear::OnRating() { UIEventRating_NewYear.Open(); }

// Halloween ----------------------------------------------------------------------------------------------------------

void UIMainMenuHalloween::OnCreated() {
  BindTap(*halloween_btn, this, &UIMainMenuHalloween::OnClickPumpkin);
  BindTap(*halloweenRating_btn, this, &UIMainMenuHalloween::OnHalloweenRating);
}

void UIMainMenuHalloween::Set(const HalloweenData& data) {
  ShowInMenuColumn({halloween_btn, halloweenRating_btn}, data.IsActive());
  halloween_plus->SetActive(data.haveReward);
  label_pumpkins->SetText(FormatStringTool::ToStringWithSpaces(data.pumpkins));
  halloweenRating_timer->SetActive(SecondsLeft() > 0);
  // Set before the start, so that even a countdown of 0 finds it in place.
  label_timer->onEnd = [this] { halloweenRating_timer->SetActive(false); };
  label_timer->Start(static_cast<double>(SecondsLeft()));
}

// Halloween's end comes first, then New Year's if only that one runs; with neither it is 0. An end
// already past counts as 0 too, -90 becoming 0. It goes by the shared `UIHalloween::data`, not by
// the data handed to `Set`.
std::int64_t UIMainMenuHalloween::SecondsLeft() {
  const bool isHalloween = UIHalloween::data.IsActive();
  if (!isHalloween && !UINewYearTree::data.IsRun()) return 0;
  return std::max<std::int64_t>(TimeTools::SecondsUntil(isHalloween ? UIHalloween::data.end : UINewYearTree::data.end),
                                0);
}

void UIMainMenuHalloween::OnClickPumpkin() { Queue("OPEN_HALLOWEEN_SCREEN", &HalloweenRequest::Send); }

void UIMainMenuHalloween::OnHalloweenRating() { UIEventRating_Halloween.Open(); }
