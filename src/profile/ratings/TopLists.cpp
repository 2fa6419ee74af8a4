/*
 * Fills two tables: the best of an arena season or of the last tournament, and the rewards
 * promised for places in a ranking. Both go through ShowRows, which fills a row and then stacks it
 * by its height. The caller brings the players, but season, dates and player counts are read from
 * the lobby panel and TournamentData::current, so those must be up to date before
 * UIRatingTournament::Set. A row keeps its player's id for the tap that opens the profile.
 */
#include "profile/ratings/TopLists.h"

#include <algorithm>
#include <span>

#include "fight/lobby/UIFightWait_v02.h"
#include "fight/lobby/tournament/TournamentData.h"
#include "profile/ProfileRequest.h"
#include "profile/ratings/RankingRow.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "text/TimeTools.h"
#include "ui/toolkit/controls/Taps.h"

namespace {

std::string DayAndMonth(std::int64_t moment) {
  // The server's moment is turned into local time first, so the day shown can differ from the
  // server's near midnight.
  DateTime local = TimeTools::GetLocalTimeFromServerTimestamp(moment);
  return fmt::format("{:02}.{:02}", local.Day(), local.Month());
}

/// Fills the rows of a scroll view, edge to edge.
template <class Row>
void ShowRows(Rows<Row>& rows, const auto& items, auto fill) {
  rows.Stack(items, [&](Row& row, const auto& item) {
    fill(row, item);
    // Read after the fill, so a height that the content changes is the one used for stacking.
    return row.object().widget()->Height();
  });
}

}  // namespace

void UIRatingTournament::OnEnabled() {
  // This title is the same for arena and tournament, so it doesn't wait for Set.
  ratingMiddleLineTitle->SetText(Loc::Get("Игрок") + " / " + Loc::Get("Награда"));
}

void UIRatingTournament::Set(bool arena, const std::vector<TournamentRatingPlayer>& rating) {
  const TournamentData& tournament = TournamentData::current;
  ratingRightLineTitle->SetTerm(arena ? "Рейтинг игрока" : "Слава");
  ratingTitle->SetText(arena ? Format(Loc::Get("Лучшие за сезон 0"), PanelOf<UIFightWait_v02>()->panel_data.season)
                             : Format("{0} ({1} - {2})", Loc::Get("Турнир Славы"), DayAndMonth(tournament.startPrev),
                                      DayAndMonth(tournament.endPrev)));
  ratingSubTitle->SetTerm(arena ? "Топ 100 сильнейших легенд" : "Топ 100 сильнейших");
  // The number who took part, not the number of rows; it is hidden below when it isn't above 0.
  int count = arena ? PanelOf<UIFightWait_v02>()->panel_data.bestsCount : tournament.bestsCount;
  const char* counted =
      arena ? "За звание Легенды на Арене сражалось игроков: 0" : "В Турнире поучаствовало игроков: 0";
  playersCounter->SetText(Format(Loc::Get(counted), FormatStringTool::ToStringWithSpaces(count)));
  playersCounter->SetActive(count > 0);

  // first() must not ask for more than the span holds: 37 players give 37 rows, 250 give 100.
  ShowRows(ratingContainers, std::span(rating).first(std::min<std::size_t>(rating.size(), max)),
           [](RatingTournamentContainer& row, const TournamentRatingPlayer& player) { row.Set(player); });
  scrollView->Reset();
}

void UIRatingTournament::OnClose() { Taps::CloseTo(); }

void RatingTournamentContainer::Set(const TournamentRatingPlayer& rating) {
  auto show = [](Label& label, int value, bool isShown) {
    label.SetText(FormatStringTool::ToStringWithSpaces(value));
    label.SetActive(isShown);
  };
  userId = rating.user_id;
  uiNickname->SetText(rating.name);
  // The optional league picks one of three values. Without a league the honor shows; league 0
  // shows the rating with the cup; a league above 0 shows its number with the banner. An empty
  // optional equals no number and isn't greater than 0, so the cases don't overlap.
  show(*uiHonor, rating.honor, !rating.league);
  show(*uiLegendRating, rating.rating, rating.league == 0);
  show(*uiLeague, rating.league.value_or(0), rating.league > 0);
  uiCup->SetActive(rating.league == 0);
  uiBanner->SetActive(rating.league > 0);
  uiAvatar->SetArt(RankingRow::AvatarOf(userId, rating.avatar_id));
  // Set in both cases, so a row refilled for a player without gold gets its name back at 0.
  uiNickname->object().position.y = rating.gold != 0 ? 13 : 0;
  show(*uiGold, rating.gold, true);
  show(*uiSilver, rating.silver, true);
  goldIco->SetActive(rating.gold != 0);
  silverIco->SetActive(rating.silver != 0);
  RankingRow::ShowPlace(rating.place, FormatStringTool::ToStringWithSpaces(rating.place), *uiPlace, *uiPlace123);
  RankingRow::Highlight(object(), userId == Player::id);
}

void RatingTournamentContainer::OnProfile() { ProfileRequest::Open(userId); }

void UIPromisedRatingRewards::Set(const std::string& ratingText, const std::string& rewardText,
                                  const std::vector<PromisedRatingReward>& ratingRewards) {
  RatingText->SetText(ratingText);
  RewardText->SetText(rewardText);
  // Medal and place text exclude each other: a reward with an empty RatingSprite shows its text,
  // any other the medal. Both are set each time, so nothing stays from an earlier fill.
  ShowRows(RatingRewards, ratingRewards, [](Row& row, const PromisedRatingReward& reward) {
    row.medal->SetArt(reward.RatingSprite);
    row.medal->SetActive(reward.ShowRatingSprite());
    row.place->SetText(reward.RatingText);
    row.place->SetActive(reward.ShowRatingText());
    row.icon->SetArt(reward.RewardSprite);
    row.amount->SetText(reward.RewardText);
  });
}
