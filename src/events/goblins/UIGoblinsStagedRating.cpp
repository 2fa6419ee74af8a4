/*
 * Shows either the defenders of a wave or the rewards promised for its places, in two windows of
 * which each Set opens one and hides the other. Selecting a tab clears the list and queues a
 * request for its first page, and the list gets the same request method as its callback for
 * further pages. The tab shown is remembered, since those later requests take their stage from it.
 */
#include "events/goblins/UIGoblinsStagedRating.h"

#include "engine/scene/Clock.h"
#include "events/goblins/GoblinInvasionData.h"
#include "events/goblins/GoblinsRequest.h"
#include "net/ActionManager.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "ui/toolkit/controls/Taps.h"

namespace {

// Silver is looked at first, so it wins if both keys are there.
ITokens PromisedTokens(const JSONObject& json) {
  if (json.ContainsKey("silver")) return SilverTokens(json.GetInt("silver"));
  if (json.ContainsKey("gold")) return GoldTokens(json.GetInt("gold"));
  throw std::runtime_error("No tokens provided in promised reward");
}

}  // namespace

GoblinsPromisedRewards::GoblinsPromisedRewards(const JSONObject& json)
    : Id(json.GetInt("id")), Tokens(PromisedTokens(json)) {}

void UIGoblinsStagedRating::OnCreated() {
  // OnTabSelect is a list of handlers, so this one is added beside those already there.
  for (const Ref<TabButton>& tab : TabsController->Tabs)
    tab->OnTabSelect.push_back([this](int index) { OnTabSelected(index); });
  EventRating->title->SetTerm("goblins_best_defenders");
  EventRating->valueTitle->SetTerm("goblins_heads");
  EventRating->bottomButtonValueIcon->SetArt(UIEventRating::goblinIcon);
}

void UIGoblinsStagedRating::SendRequest() {
  EventRating->Reset();
  TabsController->ShowSelection();
  shownTab = TabsController->SelectedTab();
  SendRatingRequest(0, 1, UIEventRating::limit, false, "GoblinsRating");
}

void UIGoblinsStagedRating::SendRatingRequest(int from, int way, int limit, bool isUpdate, const std::string& filter) {
  // Tabs count from 0 and stages from 1: tab 0 asks for stage 1, and a tab at or past kWaves asks
  // for stage 0.
  int stage = shownTab < GoblinInvasionData::kWaves ? shownTab + 1 : 0;
  std::string name = Format("{0}_Stage:{1}", filter, stage);
  // One that waits since before the last reset will be dropped, so it can't stand for this one.
  while (ActionManager::HasRequest(name)) name += "+";
  Queue(name, &GoblinsRequest::SendGetRating, GoblinRatingPage{from, way, limit, stage, isUpdate, Clock::Real()});
}

void UIGoblinsStagedRating::Set(std::vector<std::shared_ptr<EventRatingUser>> rating, int from) {
  // Bound again with each page, so the list can ask for more with its own offsets, direction and
  // filter.
  EventRating->requestAction = std::bind_front(&UIGoblinsStagedRating::SendRatingRequest, this);
  EventRating->requestsAddres = "goblinRating";
  EventRating->Set({.ratingList = std::move(rating), .from = from});
  promisedWindow->SetActive(false);
  EventRating->SetActive(true);
}

void UIGoblinsStagedRating::Set(const std::vector<GoblinsPromisedRewards>& promisedRating) {
  const std::string medals[] = {FirstPlaceSprite, SecondPlaceSprite, ThirdPlaceSprite};
  std::vector<PromisedRatingReward> rows;
  // The pair unpacks by declaration order, so Id must stay ahead of Tokens. Place 2 takes
  // medals[1]; a place outside 1 to 3 gets an empty sprite and only its number.
  for (const auto& [place, tokens] : promisedRating)
    rows.push_back({place >= 1 && place <= std::ssize(medals) ? medals[place - 1] : "", std::to_string(place),
                    tokens.Sprite(), FormatStringTool::ToStringWithSpaces(tokens.Amount)});
  PromisedRewards->Set(Loc::Get("Место"), Loc::Get("Награда"), rows);
  PromisedRewards->ScrollToTop();
  promisedWindow->SetActive(true);
  EventRating->SetActive(false);
}

void UIGoblinsStagedRating::OnTabSelected(int) {
  // The exchange returns the old flag, so the first call only sets it and leaves without a click
  // or a request; later calls go through.
  if (!std::exchange(_isTabControllersStartMethodCalled, true)) return;
  PlayClick();
  SendRequest();
}

void UIGoblinsStagedRating::OnClose() {
  EventRating->Reset();
  Taps::CloseTo();
}
