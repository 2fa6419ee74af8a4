/*
 * Sends the clan's requests: opening a clan, its tasks and chest, and the testers' commands. Each
 * one is a coroutine that waits for Exchange and then acts on the answer. The task and chest
 * requests pass it through HasClan before they report or show anything, so that a player whose
 * clan is gone gets a message instead. A reward waits until no card is open.
 */
#include "clan/requests/ClanRequest.h"

#include <utility>

#include "clan/home/NoClan.h"
#include "clan/home/UIClan.h"
#include "clan/tasks/UIClanTasks.h"
#include "net/JSONWWW.h"
#include "net/Queue.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/AnalyticManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"

namespace {

// A search check only refreshes the no-clan screen if the player is still there, and doesn't lead
// to it. Otherwise the panels are filled before the state changes, so that the screen opens with
// its data.
void ShowNoClan(const JSONObject& answer, bool isSearchCheck) {
  bool isSearching = answer.GetBoolean("inClanSearch");
  if (isSearchCheck) {
    if (StateMachine::State() == GameState::ClanYouAreNotIn) PanelOf<UIClanYouAreNotIn>()->Set(isSearching);
    return;
  }
  PanelOf<UIClanCreate>()->Set(answer.GetInt("clanPrice"));
  PanelOf<UIClanYouAreNotIn>()->Set(isSearching);
  StateMachine::SetState(GameState::ClanYouAreNotIn);
}

/// Without one the player is told that it is gone, or, after a refusal that hasn't said why, that it didn't work.
bool HasClan(const Answer& answer) {
  if (answer.ContainsKey("clan")) return true;
  bool saidWhy = !JSONWWW::RefusalText(answer.GetInt("error")).empty();
  // An answer that tests false brings no message. Success without a clan says that the clan
  // doesn't exist; a refusal with no text of its own says that the id is invalid.
  if (answer && !saidWhy) UICommonDialog::Tell(Loc::Get(answer.Succeeded() ? "clan_not_exist" : "invalid_id"));
  return false;
}

void ReportTaskReward(const Answer& answer, int taskId) {
  // One id covers all three currencies, so it is checked once, before the loop. Amounts of zero
  // are passed on too.
  if (!AnalyticManager::ValidateId(answer.ReportId("ClanTaskReward"))) return;
  RewardCommon got(answer.GetObject("reward"));
  for (auto [currency, amount] :
       {std::pair(Currency::silver, got.silver), {Currency::gold, got.gold}, {Currency::diamond, got.diamond}})
    AnalyticManager::ResourceGet(ItemType::Clan, Format("Clan Task {0}", taskId), currency, amount, 1);
}

}  // namespace

ClanData ClanRequest::CookClanData(const JSONObject& json) {
  // Without JSON the caller gets default data, and the shared panelData stays as it was.
  if (!json) return {};
  UIClanTasks::panelData = ClanSeason(json);
  return ClanData(json);
}

Routine ClanRequest::Send(int id, bool checkSearching) {
  Answer answer = co_await Exchange(Get("/api/clan", {{"clanId", id}}), kReadResend);
  // Asked with id 0, an answer without a clan means that the player is in none. That is a normal
  // case with a screen of its own, so it must be caught before HasClan would report it. A failed
  // answer ends here without a word.
  if (id == 0 && !answer.ContainsKey("clan")) {
    if (answer.Succeeded()) ShowNoClan(answer, checkSearching);
    co_return;
  }
  if (!HasClan(answer)) co_return;

  Ref<UIMainMenuClanDonate> plea = PanelOf<UIClan>()->clan_donate;
  plea->SetActive(false);  // it opens over the valley, so that the back key finds it first
  if (!UIClan::IsMyClan()) co_return StateMachine::OpenOver(GameState::Clan);  // a visit
  StateMachine::SetState(GameState::Clan);
  // Only the player's own clan gets this far; a visit has returned above with the plea hidden.
  plea->Set(answer.GetBoolean("helpToClan"));
}

Routine ClanRequest::SendUpdateTasks(int id) {
  Answer answer = co_await Exchange(Get("/api/clan", {{"clanId", id}}), kRead);
  // No clan screen is opened here, so a plea in this answer is kept for the next time instead of
  // being lost.
  if (answer.GetBoolean("helpToClan")) PanelOf<UIClan>()->clan_donate->ShowNextTime();  // the server asks once a day
}

// The false makes this a full opening: a player without a clan is led to the no-clan screen.
void ClanRequest::Open(std::string filter, int id) { Queue(std::move(filter), &ClanRequest::Send, id, false); }

// The tasks and the chest.

Routine ClanRequest::SendTakeTask(int taskId) {
  Answer answer = co_await Exchange(Get("/api/clan/takeTask", {{"taskId", taskId}}), kWrite);
  if (!HasClan(answer)) co_return;
  if (UIClanTasks::IsMyTask(taskId) && AnalyticManager::ValidateId(answer.ReportId("StartClanTask")))
    AnalyticManager::ClanTaskStart(taskId);
  // If the player still has no task after the answer, somebody else was faster, and a notice says
  // so. It is left out when the tasks are no longer on screen.
  if (auto screen = ShownPanelOf<UIClanTasks>(); screen && !screen->tasksBlock->iDoSomething)
    UICommonDialog::Notice(Loc::Get("Это задание уже взяли"));
}

Routine ClanRequest::SendTakeReward(int taskId, bool isMyTask) {
  Answer answer = co_await Exchange(Get("/api/clan/getTaskReward", {{"taskId", taskId}}), kPaid);
  if (!HasClan(answer)) co_return;
  if (JSONObject reward = answer.GetObject("reward")) {
    while (StateMachine::State() == GameState::CardInfo) co_await NextFrame();
    // The loop above waits frame by frame, so that the reward doesn't open over a card the player
    // is looking at. The report comes after it and waits as well.
    UIReward_v03::Show(reward, RewardSource::QuestClan);
    ReportTaskReward(answer, taskId);
  }
  // The reward and the completion have separate report ids, so either can be reported without the
  // other.
  if (isMyTask && AnalyticManager::ValidateId(answer.ReportId("CompleteClanTask")))
    AnalyticManager::ClanTaskFinish(taskId);
}

Routine ClanRequest::SendRefuseTask(int taskId) {
  Answer answer = co_await Exchange(Get("/api/clan/refuseTask", {{"taskId", taskId}}), kWrite);
  if (HasClan(answer) && AnalyticManager::ValidateId(answer.ReportId("FailClanTask")))
    AnalyticManager::ClanTaskFail(taskId, UIClanTasks_Details::refusedProgress);
}

Routine ClanRequest::SendChooseCard(int cardId, int chest_type, std::function<void(bool)> onComplete) {
  Answer answer = co_await Exchange(Get("/api/clan/getChestReward", {{"cardId", cardId}}), kPaid);
  // onComplete gets false for a failure that isn't stale and true once a reward has come; in other
  // cases it isn't called.
  if (!answer && !answer.isStale && onComplete) onComplete(false);
  JSONObject reward = answer.GetObject("reward");
  if (!HasClan(answer) || !reward) co_return;
  AnalyticManager::ResourceGet(ItemType::Clan, Format("Clan Chest {0}", chest_type), Currency::expcard,
                               AnalyticReward(reward).sumCardsExp, 1, answer.ReportId("ClanTaskChestReward"));
  // Called before the wait below, so the caller learns of the success while the card is still
  // open.
  if (onComplete) onComplete(true);
  while (StateMachine::State() == GameState::CardInfo) co_await NextFrame();
  // The answer to card 0 is shown as the chest's first reward, that to a chosen card as its
  // sequel.
  UIReward_v03::Show({.json = reward,
                      .source = RewardSource::ClanChest,
                      .chest = Chest(Chest::CLAN, chest_type),
                      .isSequel = cardId != 0});
}

// For testers.

Routine ClanRequest::ADMINSendTaskProgress(int taskId, int progress) {
  // The four testers' commands don't look at the answer, so they show no message or screen of
  // their own.
  co_await Exchange(Get("/api/admin/clanTaskAdd", {{"typeId", taskId}, {"count", progress}}), kWrite);
}

Routine ClanRequest::ADMINSendClanLevelUp() { co_await Exchange(Get("/api/admin/clanLevelUp"), kWrite); }

Routine ClanRequest::ADMINSendAddDiamonds() {
  co_await Exchange(Get("/api/admin/clanAddDiamonds", {{"diamond", 100}}), kWrite);
}

Routine ClanRequest::ADMINSendTowerResources() { co_await Exchange(Get("/api/admin/addToClanTower"), kWrite); }
