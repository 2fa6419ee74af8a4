/*
 * Fetches the tournament, turns the answer into TournamentData and passes it to the lobby. The
 * calls of FightTournamentRequest meet in ProcessRequest, which tells the caller, cooks the data,
 * reports progress, fills the lobby and switches the game state, in that order.
 * TournamentCardRequest takes a pick in the background instead and returns only the remaining
 * cards through a callback, leaving lobby and state alone.
 */
#include "fight/lobby/tournament/TournamentRequests.h"

#include "base/Format.h"
#include "base/SafeMath.h"
#include "cards/collection/CollectionRequest.h"
#include "fight/lobby/tournament/UIFightTournament.h"
#include "fight/lobby/tournament/UIFightTournamentChestReward.h"
#include "net/Queue.h"
#include "net/QueueWWW.h"
#include "reward/screen/RewardData.h"
#include "shell/AnalyticManager.h"
#include "shell/Log.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Loc.h"

namespace {

RewardCards ReadPicks(const JSONObject& reward, bool addsToExperience) {
  RewardCards cards;
  for (const JSONValue& card : reward.GetArray("dropCards"))
    cards.push_back(std::make_shared<RewardCard>(JSONObject(card), addsToExperience, false));
  return cards;
}

// Compares two states of the chest: from factor 0 to 1 a step has started, from 1 to 2 step 2 is
// finished.
void ReportProgress(const TournamentData& before, const TournamentData& now) {
  AnalyticManager::ResourceSink(ItemType::Fight, "Tournament Lose", Currency::live, SafeSub(before.live, now.live), 1);
  // Data that was never set also has factor 0, so without dataIsSet the first answer could pass
  // for progress.
  if (before.factor == 0 && now.factor == 1 && UIFightTournament::dataIsSet)
    AnalyticManager::TournamentProgressStart(1);
  if (before.factor > 0 && before.factor < now.factor) AnalyticManager::TournamentProgressFinish(now.factor);
}

}  // namespace

float TournamentData::ChestFill() const {
  // A goal below 1 gives 0 and avoids a division by zero. The casts keep the fraction: 30 of 120
  // is 0.25, where whole numbers would give 0. Honour beyond the goal stops at 1.
  return chest_honor_goal < 1
             ? 0
             : std::clamp(static_cast<float>(chest_honor_cur) / static_cast<float>(chest_honor_goal), 0.f, 1.f);
}

std::string TournamentData::PrizeText() const {
  // The chest's own JSON is read as a rating entry, so place, gold and silver come from the same
  // object as the chest's fields.
  TournamentRatingPlayer own(reward_json);
  if (own.place < 1) return "";
  return Format(Loc::Get("Ваше место 0, награда 1 и 2"), own.place, FormatStringTool::ToStringWithSpaces(own.gold),
                FormatStringTool::ToStringWithSpaces(own.silver));
}

void FightTournamentRequest::Send() { ProcessRequest(Get("/api/pvp/enter", {{"type", "1"}}), kReadResend); }

void FightTournamentRequest::SendTakeReward(int id, OnAnswer onAnswer) {
  // Remembered until the answer is handled, when ProcessRequest refreshes the reward panel and
  // queues a new collection.
  with_collection_update = true;
  ProcessRequest(Get("/api/pvp/rewardTournament", {{"cardId", id}}), kWrite, std::move(onAnswer));
}

void FightTournamentRequest::SendStartTournir() { ProcessRequest(Get("/api/admin/startTournament"), kWrite); }
void FightTournamentRequest::SendFinishTournir() { ProcessRequest(Get("/api/admin/finishTournament"), kWrite); }
void FightTournamentRequest::SendChangeTournament() { ProcessRequest(Get("/api/admin/changeTournament"), kWrite); }

Routine FightTournamentRequest::ProcessRequest(ApiCall call, ExchangeKind kind, OnAnswer onAnswer) {
  Answer answer = co_await Exchange(std::move(call), kind);
  // The caller hears of the answer first, even of one that fails the check below and changes
  // nothing in the lobby.
  answer.Tell(onAnswer);
  if (!answer || !answer.ContainsKey("tournament")) co_return;
  TournamentData data = CookTournamentData(answer.GetObject("tournament"));
  // Cooked data isn't animated by default; only an answer from here lets the chest show its
  // change.
  data.animated = true;
  if (JSONObject back = answer.GetObject("reward").GetObject("cardsBack")) data.rewardCardBack.emplace(back);
  // The report needs the earlier state and the new one side by side, so it comes before data is
  // moved into the lobby.
  if (AnalyticManager::ValidateId(answer.ReportId("TournamentRequest"))) ReportProgress(TournamentData::current, data);

  Ref<UIFightTournament> lobby = PanelOf<UIFightTournament>();
  lobby->Set(std::move(data));
  if (with_collection_update && lobby->chest_reward) lobby->chest_reward->SetData();
  StateMachine::SetState(GameState::FightTournament);
  // The exchange clears the flag, so one taken reward leads to one update of the collection.
  if (std::exchange(with_collection_update, false))
    Queue("COLLECTION_UPDATING_AFTER_TOURNIR", [] { RequestOf<CollectionRequest>()->Send(); });
}

TournamentData FightTournamentRequest::CookTournamentData(const JSONObject& tournament) {
  // An empty object gives the defaults of TournamentData, among them a live_max of 3.
  if (!tournament) return {};
  JSONObject chest = tournament.GetObject("reward");
  // Designated initialisers must follow the order in which TournamentData declares its fields.
  // Those not named here, animated and rewardCardBack, are left to ProcessRequest.
  return {.honor = tournament.GetInt("honor"),
          .win_streak = tournament.GetInt("winStreak"),
          .tournamentType = tournament.GetInt("type"),
          .rules_text = tournament.GetString("text"),
          .level = tournament.GetInt("level"),
          .evolution = tournament.GetInt("evolution"),
          .quality = tournament.GetInt("quality"),
          .live = tournament.GetInt("live"),
          .live_max = tournament.GetInt("liveMax"),
          .start = tournament.GetInt("start"),
          .end = tournament.GetInt("end"),
          .startPrev = tournament.GetInt("startPrev"),
          .endPrev = tournament.GetInt("endPrev"),
          .start_today = tournament.GetInt("startToday"),
          .end_today = tournament.GetInt("endToday"),
          .started = tournament.GetBoolean("started"),
          .factor = chest.GetInt("factor"),
          .chest_honor_cur = chest.GetInt("honor"),
          .chest_honor_goal = chest.GetInt("honorChest"),
          .card_exp = chest.GetInt("exp"),
          .card_count = chest.GetInt("count"),
          .has_reward = chest.GetBoolean("reward"),
          .reward_json = chest,
          .count_reward = chest.GetInt("countRewards"),
          .drop_cards = ReadPicks(chest, false),
          .rating_list = ReadList<TournamentRatingPlayer>(tournament.GetArray("rating")),
          .bestsCount = tournament.GetInt("bestsCount")};
}

Routine TournamentCardRequest::RequestCards(int id, OnComplete onComplete) {
  // Refused before anything is sent, since a pick would otherwise be made on the server with
  // nobody to receive the cards.
  if (!onComplete) co_return Log::WriteError("TournamentCardRequest callback is null");
  ApiCall call = Get("/api/pvp/rewardTournament", {{"cardId", id}});
  // The id is part of the name, so picks of different cards go under different names, such as
  // tournament_choose_7.
  BackgroundAnswer answer = co_await WriteInBackground(Format("tournament_choose_{0}", id), call.address);
  ProcessResponce(answer.json, onComplete);
}

void TournamentCardRequest::ProcessRequestTest(const OnComplete& onComplete) {
  // Feeds a fixed answer with three cards through the same parsing as a real one, without the
  // network.
  constexpr const char* kSample = R"({"tournament": {"reward": {"dropCards": [
      {"cardId": 1, "level": 9, "exp": 201, "newExp": 100},
      {"cardId": 2, "level": 5, "exp": 40, "newExp": 100},
      {"cardId": 3, "level": 1, "exp": 0, "newExp": 100}]}}})";
  ProcessResponce(JSONObject::Parse(kSample), onComplete);
}

void TournamentCardRequest::ProcessResponce(const JSONObject& answer, const OnComplete& onComplete) {
  JSONObject tournament = answer.GetObject("tournament");  // after the last pick it may hold no chest
  // No value means that the answer held no tournament; otherwise the callback gets the list of
  // picks. These cards are built with addsToExperience on, unlike those cooked for the lobby.
  onComplete(tournament ? std::optional(ReadPicks(tournament.GetObject("reward"), true)) : std::nullopt);
}
