/*
 * Runs the ranking screen for arena players, cards and clans, and draws its rows and the player's
 * own line. The chosen sort and tagRating decide what is asked for: a change of either empties the
 * list and sends a new request from 0. The answer comes to Set, which turns the ratings into
 * entries and hands them to TakePage of the base class. That calls back here for row objects, for
 * the button once the first page is known, and for more pages while the player scrolls or jumps.
 */
#include "profile/ratings/UIRating.h"

#include "clan/requests/ClanRequest.h"
#include "data/ArtCollection.h"
#include "engine/layout/Layout.h"
#include "net/Queue.h"
#include "profile/ProfileRequest.h"
#include "profile/ratings/RankingRow.h"
#include "shell/AudioManager.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "ui/toolkit/controls/Taps.h"

namespace {

using FormatStringTool::ToStringWithSpaces;

// In the clan ranking membership is checked first, so the clan ids are compared only while the
// player has a clan. The other two rankings compare player ids.
bool IsOwnRow(const RatingData& row, int sort) {
  return sort == UIRating::kClans ? Player::inClan() && row.clanId == Player::clanUser.clan_id
                                  : row.userId == Player::id;
}

}  // namespace

std::string UIRating::GetColumn2Text(int index) { return Loc::Get(index == kClans ? "Клан" : "Игрок"); }

std::string UIRating::GetColumn3Text(int index) {
  return Loc::Get(index == kClans ? "Уровень клана" : index == kCards ? "Уровни карт" : "Рейтинг игрока");
}

std::string UIRating::GetSubTitleText(int index) {
  return Loc::Get(index == kClans   ? "Лучшие Кланы"
                  : index == kCards ? "Самые прокачанные карты"
                                    : "Лучшие игроки Арены");
}

void UIRating::Open(int sort) {
  PanelOf<UIRating>()->Show(sort, SaveManager::GetSaveString(SaveManager::Keys::RatingHeaderTab));
}

void UIRating::Show(int _sort, std::string _tagRating) {
  Reset();
  sort = _sort;
  // An empty tag, as when no scope was saved, falls back to the local ranking.
  tagRating = _tagRating.empty() ? LOCAL_RATING : std::move(_tagRating);
  // Reset has left the base waiting for a page asked with 0, so this request must use 0 too, or
  // TakePage would drop the answer.
  Send(0, 1, "Show", false);
}

void UIRating::Send(int _from, int _way, const std::string& _additional, bool _isUpdate) {
  // The name tells requests apart by ranking, scope, start and direction: the clans near the
  // player, on opening, give "Rating_CLAN_LOC_From:0_Dir:DOWN_Show".
  std::string filter =
      Format("Rating_{0}_{1}_From:{2}_Dir:{3}{4}",
             sort == kClans   ? "CLAN"
             : sort == kArena ? "ARENA"
                              : "CARDS",
             GetBottomTabString(), _from, _way != 0 ? "DOWN" : "UP", _additional.empty() ? "" : "_" + _additional);
  Queue(filter, sort == kClans ? &RatingRequest::SendClanRating : &RatingRequest::Send, _from, _way, sort, limit,
        tagRating, _isUpdate);
}

void UIRating::AskForPage(int from, int way, Reason reason) {
  Send(from, way, reason == Reason::Jump ? "ByMoveTo" : "ByScroll", true);
}

void UIRating::Set(const PanelData& data, int answer_sort, const std::string& answer_tag) {
  // The tab may have changed while the request was under way. TakePage can't notice that by
  // itself, since the first page of every ranking is asked with 0.
  if (answer_sort != sort || answer_tag != tagRating) return;
  // Must come before TakePage, which calls OnFirstPage with an index into this list.
  tempRatingList = data.ratingList;
  std::vector<Entry> page;
  for (const RatingData& rating : data.ratingList)
    page.push_back({rating.id, IsOwnRow(rating, sort), [rating, answer_sort](Object& row) {
                      row.Get<RatingContainer>()->SetRating(rating, answer_sort);
                    }});
  TakePage(std::move(page), data.from);
}

Object& UIRating::MakeRow(Object& holder) { return Layout::Make<RatingContainer>(holder, "UIRating", "row").object(); }

// Without an own entry in the first page the button stays hidden, and the list gets its room. The
// index stays valid after TakePage has cut a long page, since it cuts only the end.
void UIRating::OnFirstPage(int ownIndex) {
  moveButton->SetActive(ownIndex >= 0);
  if (ownIndex >= 0) moveButton->Set(tempRatingList[ownIndex], sort);
  // RoomForList looks at whether the button is active, so the size is taken after that is settled.
  ResizePanel(RoomForList());
}

int UIRating::RoomForList() const {
  // With a list area of 800 the rows get 708 while the own line shows, and all 800 while it
  // doesn't.
  return listArea->Height() - (moveButton->object().IsActive() ? UIRatingButton::GetHeight : 0);
}

void UIRating::Reset() {
  WindowedRanking::Reset();
  moveButton->Reset();
  moveButton->SetActive(false);
}

void UIRating::OnEnabled() {
  // Select only paints the tabs and raises no event, so showing the screen sends no second
  // request.
  topTabs->Select(sort);
  bottomTabs->Select(GetBottomTabIndex());
  ShowTitles();
  HearWhileShown(topTabs->OnSelectTab, [this](int index) { ChangeSort(index); });
  HearWhileShown(bottomTabs->OnSelectTab, [this](int index) { ChangeScope(index); });
  HearWhileShown(moveButton->OnClickAction, [this] {
    // Jump returns true when it needs no page, and the button is unlocked at once. Otherwise the
    // press keeps it locked for its delay, while the page is on its way.
    if (Jump()) moveButton->Reset();
  });
}

void UIRating::ShowTitles() {
  subTitle->SetText(GetSubTitleText(sort));
  column2->SetText(GetColumn2Text(sort));
  column3->SetText(GetColumn3Text(sort));
}

void UIRating::ChangeSort(int index) {
  if (index == sort) return;
  // The new sort has to be in place before the titles are drawn and the request is sent, since
  // both read it.
  sort = index;
  SaveManager::SetSaveInt(SaveManager::Keys::RatingTab, sort);
  ShowTitles();
  Reset();
  Send(0, 1, "ByTab", true);
}

void UIRating::ChangeScope(int index) {
  // Tab 0 is the whole world and tab 1 the local scope; a tag other than GLOBAL_RATING counts as
  // tab 1.
  if (index == GetBottomTabIndex()) return;
  tagRating = index == 0 ? GLOBAL_RATING : LOCAL_RATING;
  SaveManager::SetSaveString(SaveManager::Keys::RatingHeaderTab, tagRating);
  Reset();
  Send(0, 1, "ByTab", true);
}

void UIRating::OnClose() {
  Reset();
  Taps::CloseTo();
}

// Rows are reused for other places and other rankings, so each text and each visibility is set
// anew, also where the part is then hidden.
void RatingContainer::SetRating(const RatingData& rating, int sort) {
  data = rating;
  my_sort = sort;
  bool isClan = sort == UIRating::kClans, isArena = sort == UIRating::kArena, isOwn = IsOwnRow(rating, sort);
  // The player's own crest comes from their clan data, that of other clans from the page.
  Avatar->SetArt(isClan ? ArtCollection::GetCrestAvatar(isOwn ? Player::clanUser.avatar_id : rating.clanAvatarId)
                        : RankingRow::AvatarOf(rating.userId, rating.avatarId));
  PlayerName->SetText(isClan ? rating.clanName : RankingRow::NameOf(rating.userId, rating.userName));
  ClanName->SetText(isClan ? "" : rating.clanName);
  // The name moves up by 14 to make room for the clan name below it. Without one, as in the clan
  // ranking, it stays at 0.
  PlayerName->object().position.y = ClanName->Text().empty() ? 0 : 14;
  RankingRow::ShowPlace(rating.id, ToStringWithSpaces(rating.id), *Place, *Place123Sprite);

  Level->SetText(ToStringWithSpaces(isClan ? rating.clanLevel : rating.rating));
  Level->SetActive(!isArena);
  Rating->SetText(ToStringWithSpaces(rating.league));
  // In the arena one of two parts shows: league 5 shows the 5 here, league 0 shows the legend
  // rating instead. The parent is switched, so that what surrounds the number goes with it.
  Rating->object().Parent()->SetActive(isArena && rating.league != 0);
  LegendRating->SetText(ToStringWithSpaces(rating.legendRating));
  LegendRating->object().Parent()->SetActive(isArena && rating.league == 0);
  RankingRow::Highlight(object(), isOwn);
}

void RatingContainer::OnProfile() {
  // Follows the ranking the row was last drawn for. A clan row without a clan id does nothing.
  if (my_sort != UIRating::kClans) ProfileRequest::Open(data.userId);
  else if (data.clanId != 0) ClanRequest::Open("NOT_MY_CLAN", data.clanId);
}

void UIRatingButton::Set(const RatingData& data, int sort) {
  bool isClan = sort == UIRating::kClans, isArena = sort == UIRating::kArena;
  playerName->SetText(isClan ? data.clanName : Player::name_static);
  playerPosition->SetText(ToStringWithSpaces(data.id));
  uiLevel->SetText(ToStringWithSpaces(isClan ? data.clanLevel : data.rating));
  // One of three parts shows: the level for clans and cards, the banner for an arena league, the
  // cup for arena league 0.
  uiLevel->SetActive(isClan || sort == UIRating::kCards);
  uiRating->SetText(ToStringWithSpaces(data.league));
  uiBanner->SetActive(isArena && data.league != 0);
  uiLegendRating->SetText(ToStringWithSpaces(data.legendRating));
  uiCup->SetActive(isArena && data.league == 0);
}

void UIRatingButton::SetButtonArrows(bool isBelowCenter) {
  // A negative height mirrors the arrows, so the same pictures serve both directions.
  arrowLeft->scale = arrowRight->scale = {1, isBelowCenter ? -1.f : 1.f};
}

void UIRatingButton::OnClick() {
  // A press during the delay is ignored, without a sound, unless Reset has unlocked the button.
  if (!CurrentDelay.Every(clickDelay)) return;
  PlayClick();
  OnClickAction.Raise();
}

void UIRatingTabs::OnButton(int index) {
  PlayClick();
  // Painted before the event, so listeners find the new tab already selected.
  Select(index);
  OnSelectTab.Raise(index);
}

// Needs a label for each tab. An index without a tab paints all labels as normal and leaves the
// highlight where it was.
void UIRatingTabsCommon::Select(int index) {
  for (int i = 0; i < std::ssize(tabs); ++i) {
    tabsLabel[i]->color = i == index ? labelColorSelected : labelColorNormal;
    if (i == index) highlight->position = tabs[i]->position;
  }
}
