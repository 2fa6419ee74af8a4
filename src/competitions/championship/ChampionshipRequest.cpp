/*
 * Sends the championship's calls and lets the content of the answer choose what the player sees
 * next. The senders share `ProcessRequest`, which waits for the answer, deals with refusals and
 * passes the rest to `ProcessJSON`. There a missed fight is looked for first, then a running
 * battle, and what is left goes to the championship's screen. `round_skipped` lives on between
 * answers, so that news can be told from repeats.
 */
#include "competitions/championship/ChampionshipRequest.h"

#include "base/Format.h"
#include "competitions/championship/UIChampionship.h"
#include "competitions/championship/UIChampionshipReward.h"
#include "competitions/championship/UIFightChampionship.h"
#include "fight/screen/table/UIFight.h"
#include "net/Queue.h"
#include "shell/AnalyticManager.h"
#include "shell/Log.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"

void ChampionshipRequest::Open() { Queue("championship_main", &ChampionshipRequest::Send); }

void ChampionshipRequest::Send() { ProcessRequest(Get("/api/champ"), kRead); }
void ChampionshipRequest::SendUpdate() { ProcessRequest(Get("/api/champ"), kRead, true); }
void ChampionshipRequest::SendBattleEnter() { ProcessRequest(Get("/api/champ/request"), kWrite); }
void ChampionshipRequest::SendTimeout() { ProcessRequest(Get("/api/champ/timeoutCards"), kWrite); }
void ChampionshipRequest::SendCancel() { ProcessRequest(Get("/api/champ/cancel"), kWrite); }

void ChampionshipRequest::SendCardChoose(int id) {
  ProcessRequest(Get("/api/champ/chooseCard", {{"cardId", id}}), kWriteResend);
}

Routine ChampionshipRequest::ProcessRequest(ApiCall call, ExchangeKind kind, bool isUpdate) {
  Log::Write(call.address);
  Answer answer = co_await Exchange(call, kind, {.refusalsToo = true, .repeatUnanswered = true});
  if (!answer) co_return;
  if (answer.ContainsKey("error")) {
    if (kind == kWriteResend) Open();  // the lobby shows the card as chosen already
    // Other refusals end here. A late sign-up goes on, so a "champ" block in the same answer still
    // brings the screen up to date.
    if (answer.GetInt("error") != ServerError::TooLateToSignUp) co_return;
    UICommonDialog::Notice(Loc::Get("Вы не успели записаться"));
  }
  ProcessJSON(answer, call.address, isUpdate);
}

void ChampionshipRequest::ProcessJSON(const JSONObject& response, const std::string& url, bool isUpdate) {
  JSONObject champ = response.GetObject("champ");
  if (!champ) return Log::Write("ChampionshipRequest error: responce does not contain champ block");
  if (ShowNoShow(response)) return;

  ChampionshipData data(champ);
  // Tested before `isUpdate`, so even a quiet update moves a player who takes part into the lobby
  // once the battle runs.
  if (data.phase == data.kBattle && data.status != data.kNotSignedUp && data.status != data.kFinished) {
    PanelOf<UIFightChampionship>()->Set(UIFightChampionship::PanelData(champ));
    // A late answer must not clear the table on which the fight has begun.
    if (StateMachine::MayEnter(GameState::FightChampionship))
      PanelOf<UIFight>()->InitAsBackground(FightFacts::FightBackgrounds::Championship);
    return StateMachine::SetState(GameState::FightChampionship);
  }

  // The state first: it shows header and footer, which some of the screen's views hide.
  if (!isUpdate) StateMachine::SetState(GameState::ChampionshipEnter);
  PanelOf<UIChampionship>()->Set(data);
  // Other calls can report the signed-up status too, so the address must show that this answer
  // belongs to the sign-up itself.
  bool hasSignedUp = url.find("/api/champ/request") != std::string::npos && data.status == data.kSignedUp;
  if (hasSignedUp && AnalyticManager::ValidateId(Format("ChampionshipSignUp{0}", data.start)))
    AnalyticManager::ChampionshipProgress(data.phase, data.Stage());
}

bool ChampionshipRequest::ShowNoShow(const JSONObject& response) {
  JSONObject champ = response.GetObject("champ");
  // The new count is stored whatever the outcome. With 1 stored and 2 arriving, the exchange
  // returns 1 and the answer is news; the next answer with 2 compares equal and is not.
  bool isNews = std::exchange(round_skipped, champ.GetInt("countFight")) != champ.GetInt("countFight");
  if (!isNews || !champ.GetBoolean("skipped") || !response.ContainsKey("pvp")) return false;
  UICommonDialog::Notice(Loc::Get("Ваш противник не явился на бой"));
  PanelOf<UIChampionshipReward>()->Set(response);
  UIChampionshipReward::Open();
  return true;
}
