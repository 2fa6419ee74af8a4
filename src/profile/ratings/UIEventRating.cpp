/*
 * Shows the ranking of one event at a time, page by page. EventRatingRequest fetches a page and
 * makes its rows through makeRow, so that each row reads its value under its event's key; Set then
 * turns them into entries for WindowedRanking. In return, the overrides here make row objects, ask
 * for further pages through requestAction and fill the button with the player's own place. The
 * event's address ties it together: it picks the value's icon and tells whether an answer still
 * belongs to the screen.
 */
#include "profile/ratings/UIEventRating.h"

#include "engine/layout/Layout.h"
#include "engine/scene/Clock.h"
#include "engine/widgets/Dock.h"
#include "profile/ProfileRequest.h"
#include "profile/ratings/RankingRow.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "ui/toolkit/controls/Taps.h"

namespace {

// Place 1000 is still written out; 1001 is the first to become "1000+".
std::string EventPlace(int place) { return place > 1000 ? "1000+" : FormatStringTool::ToStringWithSpaces(place); }

}  // namespace

void EventRatingUser::Read(const JSONObject& json, const char* valueKey) {
  // An empty object leaves the defaults, so the row has place 0 and value 0.
  if (!json) return;
  id = json.GetInt("id");
  userId = json.GetLong("userId");
  userName = json.GetString("name");
  avatarId = json.GetInt("avatarId");
  value = json.GetInt(valueKey);
}

const char* UIEventRating::ValueIcon() const {
  if (requestsAddres == "valentineRating") return heartIcon;
  if (requestsAddres == "newYearRating") return ornamentIcon;
  if (requestsAddres == "halloweenRating") return pumpkinIcon;
  // Any address not named here gets the festival icon, the default "cardFestRating" among them.
  return requestsAddres == "goblinRating" ? goblinIcon : festIcon;
}

void UIEventRating::Reset() {
  WindowedRanking::Reset();
  resetTime = Clock::Real();
  currentDelay = 0;
}

void UIEventRating::Set(const PanelData& data) {
  // Stored before TakePage, because OnFirstPage looks up the player's row in this list by its
  // index.
  tempRatingList = data.ratingList;
  std::vector<Entry> page;
  // Each entry holds its own share of the rating and a copy of the icon, so it can still fill a
  // row after a later page has replaced tempRatingList.
  for (const auto& rating : data.ratingList)
    page.push_back({rating->id, rating->userId == Player::id, [rating, icon = ValueIcon()](Object& row) {
                      row.Get<RatingHalloweenContainer>()->SetRating(*rating, icon);
                    }});
  TakePage(std::move(page), data.from);
}

Object& UIEventRating::MakeRow(Object& holder) {
  return Layout::Make<RatingHalloweenContainer>(holder, "UIEventRating", "row").object();
}

void UIEventRating::AskForPage(int from, int way, Reason reason) {
  if (!requestAction) return;
  // The true marks an update, so further pages don't open the screen again. For way 0, a jump and
  // from 0 the filter is "RatingHalloween_Up_ByMoveTo_From:0".
  requestAction(from, way, limit, true,
                Format("RatingHalloween_{0}_{1}_From:{2}", way == 0 ? "Up" : "Down",
                       reason == Reason::Jump ? "ByMoveTo" : "ByScroll", from));
}

void UIEventRating::OnFirstPage(int ownIndex) {
  // A negative index means that the player isn't on the page, and hides the button. This comes
  // before ResizePanel because RoomForList checks whether the button is active; the areas are
  // docked first so that their heights are current.
  btnBig->SetActive(ownIndex >= 0);
  Dock::PlaceNow(listArea->object());
  Dock::PlaceNow(scrollView->object());
  ResizePanel(RoomForList());
  if (ownIndex < 0) return;
  playerName->SetText(Player::name_static);
  playerPosition->SetText(EventPlace(tempRatingList[ownIndex]->id));
  pumpkinLabel->SetText(FormatStringTool::ToStringWithSpaces(tempRatingList[ownIndex]->value));
}

int UIEventRating::RoomForList() const {
  // With an area 600 high and a button of 90, the list gets 600 - 92 = 508; with the button
  // hidden, all 600.
  return listArea->Height() - (btnBig->object().IsActive() ? btnBig->Height() + 2 : 0);
}

void UIEventRating::OnMoveTo() {
  // While the countdown runs, taps do nothing and Jump isn't called. Only a Jump that returns
  // false starts it, at 2.
  if (currentDelay <= 0 && !Jump()) currentDelay = 2;
}

void UIEventRating::OnClose() {
  Reset();
  Taps::CloseTo();
}

void RatingHalloweenContainer::SetRating(const EventRatingUser& rating, const char* icon) {
  userId = rating.userId;
  uiAvatar->SetArt(RankingRow::AvatarOf(userId, rating.avatarId));
  uiNickname->SetText(RankingRow::NameOf(userId, rating.userName));
  bool hasTitle = !rating.festTitle.empty();
  uiFestTitle->SetText(rating.festTitle);
  uiFestTitle->SetActive(hasTitle);
  // With a festival title the name moves up to make room for it; without one both return to 0, as
  // the row may have held another player.
  uiNickname->object().position.y = hasTitle ? 14 : 0;
  uiFestTitle->object().position.y = hasTitle ? -16 : 0;
  RankingRow::ShowPlace(rating.id, EventPlace(rating.id), *uiPlace, *uiPlace123);
  uiPumpkin->SetText(FormatStringTool::ToStringWithSpaces(rating.value));
  valueIcon->SetArt(icon);
  RankingRow::Highlight(object(), userId == Player::id);
}

void RatingHalloweenContainer::OnProfile() { ProfileRequest::Open(userId); }

Routine EventRatingRequest::Process(std::string ranking, int from, int way, int limit, bool isUpdate,
                                    std::shared_ptr<EventRatingUser> (*makeRow)()) {
  Answer answer =
      co_await Exchange(Get("/api/main/" + ranking, {{"from", from}, {"way", way}, {"limit", limit}}), kReadResend);
  Ref<UIEventRating> screen = PanelOf<UIEventRating>();
  // The screen may have turned to another event during the wait; an answer for the earlier one is
  // dropped, or its rows would appear under the wrong title and icon.
  if (!answer || ranking != screen->requestsAddres) co_return;
  UIEventRating::PanelData page{.from = from};
  for (const JSONValue& row : answer.GetArray("rating"))
    page.ratingList.emplace_back(makeRow())->SetJson(JSONObject(row));
  screen->Set(page);
  // The screen opens only after Set has given it the page.
  if (!isUpdate) StateMachine::SetState(GameState::RatingHalloween);
}
