/*
 * Fetches the league list, the season's reward or one league's reward, and hands the answer to the
 * league screen and the player's league. Taking a reward can also end on the reward screen, which
 * gets the raw JSON with a chest and, for a league, a way to pick a card. The routines share
 * `in_process`, which the league screen reads to ignore taps on the season's reward while a
 * request is out. `SendLeagueReward` also leaves its league and rating behind, so that
 * `SendChooseCard` can repeat the request with a card.
 */
#include "fight/lobby/league/LeagueRewardRequest.h"

#include <algorithm>

#include "data/Player.h"
#include "fight/lobby/UIFightWait_v02.h"
#include "fight/lobby/league/UILeagueReward.h"
#include "net/Queue.h"
#include "net/Raised.h"
#include "reward/parse/ParserTool.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/AnalyticManager.h"
#include "shell/StateMachine.h"
#include "text/TimeTools.h"

namespace {

void TakeLeague(const JSONObject& answer) {
  // An answer that carries no league leaves the player's league as it was.
  if (answer.ContainsKey("league")) LeagueData::SetPlayerLeagueFromJSON(answer.GetObject("league"));
}

void TakeList(const JSONObject& answer) {
  TakeLeague(answer);
  PanelOf<UILeagueReward>()->Set(UILeagueReward::PanelData(answer));
}

GivenReward Given(const JSONObject& answer, Chest chest) {
  JSONObject reward = answer.GetObject("reward");
  // They fly off their row, so a league's reward is read without them; but the player may have left the rows.
  return {.json = reward, .source = RewardSource::LeagueRewards, .chest = chest, .adjust = [reward](RewardData& data) {
            ParserTool::ParseGems(data, reward);
          }};
}

}  // namespace

Routine LeagueRewardRequest::Send() {
  Raised busy{in_process};
  Answer answer = co_await Exchange(Get("/api/pvp/leagues"), kRead);
  if (!answer.Succeeded()) co_return;
  TakeList(answer);
  StateMachine::SetState(GameState::LeagueReward);
}

Routine LeagueRewardRequest::SendAtOnce() {
  Raised busy{in_process};
  Answer answer = co_await Exchange(Get("/api/pvp/leagues"), kRead,
                                    {.beside = true, .answered = Frees::Nothing, .unanswered = Frees::Nothing});
  // It would cut off what still flies; the rows are asked for again when that has landed.
  if (answer.Succeeded() && !PanelOf<UILeagueReward>()->IsAnyRowTaking()) TakeList(answer);
}

Routine LeagueRewardRequest::SendSeasonReward() {
  Raised busy{in_process};
  Answer answer = co_await Exchange(Get("/api/pvp/rewardSeason"), kWrite);
  if (!answer.Succeeded()) co_return;
  TakeList(answer);
  // Comes after the list is set, since the scroll picks its row by what the fresh data says is
  // available.
  PanelOf<UILeagueReward>()->ScrollToInterestingElement();
  if (AnalyticManager::ValidateId(answer.ReportId("ArenaSeasonReward")))
    TournamentRatingPlayer::ReportOwnPrize(PanelOf<UIFightWait_v02>()->panel_data.rating_list, ItemType::Arena,
                                           "Arena Top100");
  StateMachine::SetState(GameState::LeagueReward);
  UIReward_v03::Show(Given(answer, Chest::DefaultChest));
}

Routine LeagueRewardRequest::SendLeagueReward(int id, int rating, bool withRewardScreen, int cardId,
                                              std::function<void(bool)> onRefused) {
  Raised busy{in_process};
  // Kept before the wait, because a later card pick has to name the same league and rating.
  league_id = id;
  legend_rating = rating;
  HttpForm query{{"leagueId", id}, {"rating", rating}};
  // 0 stands for no card picked, and then the field is left out of the query.
  if (cardId != 0) query.AddField("cardId", std::to_string(cardId));
  Answer answer = co_await Exchange(Get("/api/pvp/rewardLeague", query), kWrite);
  if (!answer.Succeeded()) {
    if (!onRefused) co_return;
    SendAtOnce();  // the row shows as taken, but its card is still to be picked
    co_return onRefused(false);
  }
  // Gold flies off its row; whoever has left the rows sees it arrive like all else.
  if (StateMachine::HasMovedOn()) withRewardScreen = true;
  // Only the league is taken here, not the whole list: setting the rows anew would cut off the
  // reward about to fly off this one.
  TakeLeague(answer);
  UILeagueReward::PanelData data(answer);
  Ref<UILeagueReward> screen = PanelOf<UILeagueReward>();
  if (withRewardScreen) screen->keysCount->SetText(std::to_string(data.keys));
  // The flight and the reward screen exclude each other, hence the negation.
  screen->LeagueRewardTaked(id, rating, !withRewardScreen);
  StateMachine::SetState(GameState::LeagueReward);
  if (!withRewardScreen) co_return;

  // The id alone can't find a legend's tier, as they share id 0 and differ by rating. A row that
  // isn't in the new list gets the default chest.
  auto row = std::ranges::find_if(data.item_list, [=](const auto& row) { return row.Is(id, rating); });
  bool isChest = row != data.item_list.end() && row->rewardType == "chest";
  GivenReward given = Given(answer, isChest ? Chest(Chest::SHOP, row->rewardValue) : Chest::DefaultChest);
  given.isSequel = cardId != 0;
  // Id and rating are captured by value, since this routine is over when the player picks. The
  // lambda's own `cardId` and `onRefused` hide the outer ones, so the new pick is what gets sent.
  given.pickCard = [=](int cardId, std::function<void(bool)> onRefused) {
    Queue("choose_league_card", &LeagueRewardRequest::SendLeagueReward, id, rating, true, cardId, onRefused);
  };
  UIReward_v03::Show(std::move(given));
}

void LeagueRewardRequest::SendChooseCard(int cardId, std::function<void(bool)> onRefused) {
  Queue("choose_league_card", &LeagueRewardRequest::SendLeagueReward, league_id, legend_rating, true, cardId,
        onRefused);
}

std::optional<LeagueRewardNotification::Data> LeagueRewardNotification::data;

void LeagueRewardNotification::UpdateNotificationData(const JSONObject& jsonData) {
  data = Data{jsonData.GetLong("timeEnd"), jsonData.GetInt("gold"), jsonData.GetInt("silver")};
  // No gold means no notice, even when there is silver: gold 0 with silver 50 is dropped. An end
  // equal to the server's time still counts.
  if (data->timeEnd < TimeTools::ServerTime || data->gold == 0) data.reset();
}
