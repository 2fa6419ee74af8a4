#include "fight/lobby/league/LeagueRewardRequest.h"

#include <algorithm>

#include "data/Player.h"
#include "fight/lobby/UIFightWait_v02.h"
#include "fight/lobby/league/UILeagueReward.h"
#include "net/Queue.h"
#include "net/Raised.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/AnalyticManager.h"
#include "shell/StateMachine.h"
#include "text/TimeTools.h"

void LeagueRewardRequest::Send() { ProcessRequest(Get("/api/pvp/leagues"), List, false); }

void LeagueRewardRequest::SendAtOnce() {
  ProcessRequest(Get("/api/pvp/leagues"), Renewal, false,
                 {.beside = true, .answered = Frees::Nothing, .unanswered = Frees::Nothing});
}

void LeagueRewardRequest::SendSeasonReward() { ProcessRequest(Get("/api/pvp/rewardSeason"), Season, true); }

void LeagueRewardRequest::SendLeagueReward(int id, int rating, bool withRewardScreen, int cardId) {
  league_id = id;
  legend_rating = rating;
  HttpForm query{{"leagueId", id}, {"rating", rating}};
  if (cardId != 0) query.AddField("cardId", std::to_string(cardId));
  ProcessRequest(Get("/api/pvp/rewardLeague", query), League, withRewardScreen);
}

void LeagueRewardRequest::SendChooseCard(int cardId) {
  Queue("choose_league_card", &LeagueRewardRequest::SendLeagueReward, league_id, legend_rating, true, cardId);
}

Routine LeagueRewardRequest::ProcessRequest(ApiCall call, Kind kind, bool withRewardScreen, ExchangeOptions options) {
  Raised busy{in_process};
  std::string requestId = ActionManager::GetLastRequestUniqueID();
  Answer answer =
      co_await Exchange(std::move(call), kind == List || kind == Renewal ? kRead : kWrite, std::move(options));
  if (!answer) co_return;
  // Gold flies off its row; whoever has left the rows sees it arrive like all else.
  if (kind == League && StateMachine::HasMovedOn()) withRewardScreen = true;
  if (answer.ContainsKey("league")) LeagueData::SetPlayerLeagueFromJSON(answer.GetObject("league"));
  UILeagueReward::PanelData data(answer);
  Ref<UILeagueReward> screen = PanelOf<UILeagueReward>();
  if (kind == League) {
    if (withRewardScreen) screen->keysCount->SetText(std::to_string(data.keys));
    screen->LeagueRewardTaked(league_id, legend_rating, !withRewardScreen);
  } else {
    screen->Set(data);
  }
  if (kind == Season) {
    screen->ScrollToInterestingElement();
    if (AnalyticManager::ValidateId("ArenaSeasonReward" + requestId))
      TournamentRatingPlayer::ReportOwnPrize(PanelOf<UIFightWait_v02>()->panel_data.rating_list, ItemType::Arena,
                                             "Arena Top100");
  }
  if (kind != Renewal) StateMachine::SetState(GameState::LeagueReward);
  if (!withRewardScreen || !answer.ContainsKey("reward")) co_return;

  auto row = std::ranges::find_if(data.item_list, [this](const auto& row) { return row.Is(league_id, legend_rating); });
  bool isChest = kind == League && row != data.item_list.end() && row->rewardType == "chest";
  UIReward_v03::Show(answer.GetObject("reward"), RewardSource::LeagueRewards,
                     isChest ? Chest(Chest::SHOP, row->rewardValue) : Chest::DefaultChest);
}

std::optional<LeagueRewardNotification::Data> LeagueRewardNotification::data;

void LeagueRewardNotification::UpdateNotificationData(const JSONObject& jsonData) {
  data = Data{jsonData.GetLong("timeEnd"), jsonData.GetInt("gold"), jsonData.GetInt("silver")};
  if (data->timeEnd < TimeTools::ServerTime || data->gold == 0) data.reset();
}
