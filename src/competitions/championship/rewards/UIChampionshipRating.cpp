/*
 * Sorts the last championship's standings into champions and juniors and draws one of the two
 * lists under a header for each place. PanelData parses the answer, and SetList then stores it,
 * sets the titles and stacks the rows. The order matters, because ShowTitles and ShowRows both
 * read the stored panel_data. A tap on a tab runs the same path again with the data already held,
 * without a new request.
 */
#include "competitions/championship/rewards/UIChampionshipRating.h"

#include <algorithm>

#include "base/Format.h"
#include "base/Utf8.h"
#include "competitions/championship/ChampionshipData.h"
#include "data/Player.h"
#include "profile/ProfileRequest.h"
#include "profile/ratings/RankingRow.h"
#include "shell/AudioManager.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "ui/toolkit/controls/Taps.h"

void ChampionshipRatingContainer::SetRating(const RatingData& rating) {
  id = rating.id;
  uiAvatar->SetArt(RankingRow::AvatarOf(rating.userId, rating.avatarId));
  uiNickname->SetText(rating.userName);
  RankingRow::ShowPlace(id, std::to_string(id), *uiPlace, *uiPlace123);
  // League 0 stands for the cup, any other for the banner, so exactly one of the two is visible.
  uiBanner->SetActive(rating.league != 0);
  uiCup->SetActive(rating.league == 0);
  uiRating->SetText(std::to_string(rating.league));
  uiLegendRating->SetText(FormatStringTool::ToStringWithSpaces(rating.legendRating));
  RankingRow::Highlight(uiButton->object(), rating.userId == Player::id);
  // The handler keeps a copy of the id, because `rating` is only a reference and may be gone by
  // the time of the tap.
  uiButton->onTap.Set([playerId = rating.userId] { OnProfile(playerId); });
}

void ChampionshipRatingContainer::OnProfile(std::int64_t playerId) { ProfileRequest::Open(playerId); }

UIChampionshipRating::PanelData::PanelData(const JSONObject& champ)
    : lastType(champ.GetInt("lastType")), bestsCount(champ.GetInt("bestsCount")) {
  constexpr int kDefaultAvatar = 5;
  int place = 0;
  // The order of the groups gives the place: winners get 1, finalists 2 and semi-finalists 3. Both
  // lists therefore come out sorted by `id`, which ShowRows relies on.
  for (const char* group : {"winners", "finalist", "halfFinalist"}) {
    ++place;
    for (const JSONObject& row : ReadList<JSONObject>(champ.GetArray(group)))
      (row.GetInt("type") == ChampionshipData::kJuniors ? juniors : players)
          .push_back({.id = place,
                      .userId = row.GetLong("userId"),
                      .userName = row.GetString("name"),
                      .avatarId = row.GetInt("avatarId") != 0 ? row.GetInt("avatarId") : kDefaultAvatar,
                      .rating = row.GetInt("rating"),
                      .league = row.GetInt("league"),
                      .legendRating = row.GetInt("legendRating"),
                      .lastGet = row.GetInt("lastGet"),
                      .level = row.GetInt("level"),
                      .exp = row.GetInt("exp")});
  }
}

void UIChampionshipRating::SetList(PanelData data, int tab) {
  panel_data = std::move(data);
  ShowTitles(tab != 0);
  ShowRows(tab != 0 ? panel_data.juniors : panel_data.players);
  scroll->ResetSoon();
}

void UIChampionshipRating::ShowTitles(bool isJuniors) {
  bool isFinal = panel_data.lastType != ChampionshipData::kQualifying;
  frame_1->SetActive(!isFinal);
  title->SetActive(!isFinal);
  frame_2->SetActive(isFinal);
  title_2->SetActive(isFinal);
  playersCounter->SetText(Format(Loc::Get("В Чемпионате поучаствовало игроков: 0"), panel_data.bestsCount));
  playersCounter->SetActive(panel_data.bestsCount > 0);
  // Counts the rows whose `id` is 1, the winners. The qualifying day ends here, so the tab marks
  // below are left as they were.
  if (!isFinal)
    return winner_type->SetText(
        Format("{0} ({1})", Loc::Get("Победители"), std::ranges::count(panel_data.players, 1, &RatingData::id)));

  constexpr int kBlack = 0x000000, kWhite = 0xffffff;
  champ_type->SetTerm(isJuniors ? "Битва Юниоров" : "Битва Чемпионов");
  winner_type->SetText(utf8text::Upper(Loc::Get(isJuniors ? "Победители" : "Чемпионы")));
  tab_selector->position.x = isJuniors ? 80 : 0;
  tab_label_1->color = Color::Hex(isJuniors ? kWhite : kBlack);
  tab_label_2->color = Color::Hex(isJuniors ? kBlack : kWhite);
}

void UIChampionshipRating::ShowRows(const std::vector<RatingData>& players) {
  constexpr float kFillerHeight = 50;
  // `y` is where the next line goes, and `place` lowers it by the height of the line just put
  // there. With the defaults, after a final, the filler stands at 255, the first header at 205 and
  // the first row at 125.
  float y = start_PosY;
  auto place = [&](Object& line, float height) {
    line.position = {0, std::exchange(y, y - height)};
    line.SetActive(true);
  };
  list_title_filler->SetActive(false);
  for (const Ref<Object>& header : list_title_) header->SetActive(false);
  if (!players.empty() && panel_data.lastType != ChampionshipData::kQualifying)
    place(*list_title_filler, kFillerHeight);

  int headers = 0;
  // Before a row come all headers up to its place that are not yet shown. If the first player has
  // place 2, the headers of places 1 and 2 both appear. The list must have a header for each place
  // in use, as `at` throws otherwise.
  items.Show(players, [&](ChampionshipRatingContainer& row, const RatingData& player) {
    while (headers < player.id) place(*list_title_.at(headers++), Y_delta);
    place(row.object(), Y_delta);
    row.SetRating(player);
  });
}

void UIChampionshipRating::ChooseTab(int tab) {
  PlayClick();
  // SetList takes its data by value, so it moves from a copy and not from the member it assigns
  // to.
  SetList(panel_data, tab);
}

void UIChampionshipRating::OnClose() { Taps::CloseTo({GameState::ChampionshipEnter}); }
