/*
 * Sends the clan war's requests and turns each answer into a new record and, where needed, a
 * change of screen. Most calls end in ProcessRequest, where the RequestType picks the handler:
 * BASE and UPDATE go to ProcessJSON, ONLY_DATA refreshes the record and plays enemy moves,
 * MAIN_LOG opens the log. The handlers pass the answer to UIClanWar::SetJSON before they read the
 * war's state or switch screens. ProcessJSON then chooses between the finish screen, the lobby and
 * the war's main screen.
 */
#include "competitions/clan_war/ClanWarRequest.h"

#include <algorithm>

#include "base/Format.h"
#include "competitions/clan_war/UIClanWar.h"
#include "competitions/clan_war/lobby/UIFightClanWar.h"
#include "competitions/clan_war/results/UIClanWarFinish.h"
#include "fight/screen/requests/FightPvPRequest.h"
#include "fight/screen/table/UIFight.h"
#include "net/Queue.h"
#include "shell/AnalyticManager.h"
#include "shell/Log.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"

namespace {

constexpr const char* kSignUpPath = "/api/clanWar/request";

bool IsAnyOf(std::initializer_list<GameState> states) { return std::ranges::count(states, StateMachine::State()) > 0; }

// Fills the lobby panel whenever no online fight is at the table, but enters its state only under
// the conditions below.
void ShowLobby() {
  const ClanWarData& war = ClanWarData::Current();
  bool isAtTheTable = StateMachine::State() == GameState::FightPvP || !FightFacts::FightWasFinishedActualy;
  if (FightFacts::fightView.isOnlineView && isAtTheTable) return;
  PanelOf<UIFightClanWar>()->Set(war);
  // Outside the preparation phase the lobby opens only for a player who comes from the reward
  // screen and has no fight ready.
  bool hasClosedResult = StateMachine::State() == GameState::RewardTemp && war.status != war.kFightIsReady;
  if (war.phase != war.kPreparation && !hasClosedResult) return;
  // A late answer must not clear the table on which the fight has begun.
  if (!StateMachine::MayEnter(GameState::FightClanWar)) return;

  UIFightClanWar::EmptyTheTable();
  using enum GameState;
  // With a fight ready the table is emptied but the state stays as it is.
  if (war.status == war.kFightIsReady) return;
  // Someone picking a card, reading its details, chatting or looking at the log is not pulled
  // away; the lobby is already filled for their return.
  if (!IsAnyOf({CardSelectionGiveClanWar, CardInfo, CardInfoFromFight, ChatClanWar, ClanWarPrepareLog}))
    StateMachine::SetState(FightClanWar);
}

/// False without one.
bool TakeBlock(const JSONObject& response) {
  JSONObject block = response.GetObject("clanWar");
  if (!block) Log::WriteError("ClanWarRequest error in ChooseCard: responce does not contain clanWar block");
  UIClanWar::SetJSON(block);
  return static_cast<bool>(block);
}

}  // namespace

void ClanWarRequest::Open(std::string filter) { Queue(std::move(filter), &ClanWarRequest::Send); }

void ClanWarRequest::Send() { ProcessRequest(Get("/api/clanWar"), kRead, BASE); }
// Asks the same address as Send, but the answer does not switch to the ClanWar state.
void ClanWarRequest::SendUpdate() { ProcessRequest(Get("/api/clanWar"), kRead, UPDATE); }

void ClanWarRequest::SendWithLog() { ProcessRequest(Get("/api/clanWar/logs"), kRead, BASE); }

void ClanWarRequest::SendOnlyLog() { ProcessRequest(Get("/api/clanWar/logs"), kRead, MAIN_LOG); }

void ClanWarRequest::SendOnlyData() { ProcessRequest(Get("/api/clanWar"), kRead, ONLY_DATA); }

void ClanWarRequest::SendBattleEnter() { ProcessRequest(Get(kSignUpPath), kWrite, BASE); }

void ClanWarRequest::SendBattleEnter(int deckId, const std::string& deck_json) {
  ProcessRequest(Post(kSignUpPath, {{"deckId", deckId}, {"cards", deck_json}}), kWrite, BASE);
}

void ClanWarRequest::SendTimeout() { ProcessRequest(Get("/api/clanWar/timeoutCards"), kWrite, BASE); }

void ClanWarRequest::SendCancel() { ProcessRequest(Get("/api/clanWar/cancel"), kWrite, BASE); }

void ClanWarRequest::SendGiveCard(std::int64_t user_id, int card_id) {
  // ONLY_DATA renews the record and leaves the player on the current screen.
  ProcessRequest(Post("/api/clanWar/giveCard", {{"userId", user_id}, {"cardId", card_id}}), kWrite, ONLY_DATA);
}

void ClanWarRequest::SendSetDeadCard(int position) {
  ProcessRequest(Post("/api/clanWar/setCard", {{"position", position}}), kWrite, ONLY_DATA);
}

void ClanWarRequest::SendChooseCard(int cardId, int round, int count_step) {
  HttpForm form{{"cardId", cardId}, {"round", round}, {"countStep", count_step}};
  ProcessRequest(Post("/api/clanWar/chooseCard", form), kWriteResend, ONLY_DATA);
}

// Goes past ProcessRequest: the answer is handed to the caller's callback, and neither the record
// nor the screen is changed here.
Routine ClanWarRequest::SendChooseGem_Notify(int slotId, OnAnswer onAnswer) {
  (co_await Exchange(Get("/api/clanWar/rewardFight", {{"gemId", slotId}}), kWriteResend)).Tell(onAnswer);
}

void ClanWarRequest::SendAdminStartWar(int time_to_start1, int time_to_start2, int type, bool reward, bool clanReward) {
  ADMINProcessRequest(Get("/api/admin/startClanWar", {{"time", time_to_start1},
                                                      {"time2", time_to_start2},
                                                      {"type", type},
                                                      {"reward", TrueOrFalse(reward)},
                                                      {"clanReward", TrueOrFalse(clanReward)}}));
}

void ClanWarRequest::SendAdminWarStop() { ADMINProcessRequest(Get("/api/admin/refreshClanWar")); }

Routine ClanWarRequest::ADMINProcessRequest(ApiCall call) {
  Log::Write(call.address);
  // The answer is not looked at, so an admin call changes nothing on the screen by itself.
  co_await Exchange(call, kWrite);
}

Routine ClanWarRequest::ProcessRequest(ApiCall call, ExchangeKind kind, RequestType type) {
  Answer answer = co_await Exchange(call, kind);
  if (!answer) co_return;
  // An error ends the handling, with one exception: after a late sign-up the player sees a message
  // and the answer is still processed, so the screen follows the war's present state.
  if (answer.ContainsKey("error")) {
    if (answer.GetInt("error") != ServerError::TooLateToSignUp) co_return;
    ActionManager::ShowError(Loc::Get("Вы не успели записаться"));
  }
  if (type == MAIN_LOG) MainLogJson(answer);
  else if (type == ONLY_DATA) OnlyDataJson(answer);
  else ProcessJSON(answer, call.address, type == UPDATE);
}

void ClanWarRequest::ProcessJSON(const JSONObject& response, const std::string& url, bool isUpdate) {
  JSONObject block = response.GetObject("clanWar");
  // Without the block the record, the screen and the analytics are left untouched.
  if (!block) return Log::WriteError("ClanBattleRequest error: responce does not contain clanWar block");
  UIClanWar::SetJSON(block);
  const ClanWarData& war = ClanWarData::Current();

  // Checked before phase and status, so a skipped fight leads to its result even when the lobby
  // would otherwise be due.
  if (block.GetBoolean("skipped")) {
    PanelOf<UIFightClanWar>()->CloseAnotherWindows();
    PanelOf<UIClanWarFinish>()->Set(war.countFight, true, false, block);
    UIClanWarFinish::ShowOnRewardScreen();
  } else if (war.phase >= war.kBattle && war.status != war.kNotSignedUp && war.status != war.kFinished) {
    ShowLobby();
  } else {
    // The state first: it shows header and footer, which some of the screen's views hide.
    if (!isUpdate) StateMachine::SetState(GameState::ClanWar);
    // Runs for updates too, so a refresh renews the contents without changing the state.
    PanelOf<UIClanWar>()->Set(war);
  }

  // Both ways of signing up share this path, while plain reads of the war do not contain it. The
  // status must also confirm the sign-up, so a refused one is not reported.
  bool hasSignedUp =
      url.find(kSignUpPath) != url.npos && (war.status == war.kSignedUp || war.status == war.kBetweenFights);
  // The war's start is part of the id, which gives wars with different starts different ids: a
  // start of 500 makes "ClanWarSignUp500".
  if (hasSignedUp && AnalyticManager::ValidateId(Format("ClanWarSignUp{0}", war.start)))
    AnalyticManager::ClanWarProgress(war.type);
}

void ClanWarRequest::OnlyDataJson(const JSONObject& response) {
  // The record is renewed first, so the enemy's move is played with the new data in place. An
  // answer without moves stops after that.
  if (!TakeBlock(response)) return;
  JSONArray moves = response.GetObject("pvp").GetArray("lastMove");
  if (moves.Length() > 0) PanelOf<UIFight>()->DoEnemyMove(FightPvPRequest::CookLastMove(moves));
}

void ClanWarRequest::MainLogJson(const JSONObject& response) {
  // The log opens only if the block was there; the record is already renewed by then.
  if (TakeBlock(response)) StateMachine::SetState(GameState::ClanWarLog);
}
