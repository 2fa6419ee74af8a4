#include "clan/requests/ClanRequest.h"

#include <utility>

#include "clan/home/NoClan.h"
#include "clan/home/UIClan.h"
#include "clan/tasks/UIClanTasks.h"
#include "net/Queue.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/AnalyticManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"

namespace {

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

void ReportTaskReward(const JSONObject& reward, int taskId, const std::string& requestId) {
  if (!AnalyticManager::ValidateId("ClanTaskReward" + requestId)) return;
  RewardCommon got(reward);
  for (auto [currency, amount] :
       {std::pair(Currency::silver, got.silver), {Currency::gold, got.gold}, {Currency::diamond, got.diamond}})
    AnalyticManager::ResourceGet(ItemType::Clan, Format("Clan Task {0}", taskId), currency, amount, 1);
}

void ReportTask(int mode, int taskId, const std::string& requestId) {
  auto isNew = [&](const char* name) { return AnalyticManager::ValidateId(name + requestId); };
  if (mode & ClanRequest::TASKTAKE && UIClanTasks::IsMyTask(taskId) && isNew("StartClanTask"))
    AnalyticManager::ClanTaskStart(taskId);
  if (mode & ClanRequest::TASKCOMPLETE && isNew("CompleteClanTask")) AnalyticManager::ClanTaskFinish(taskId);
  if (mode & ClanRequest::TASKREFUSE && isNew("FailClanTask"))
    AnalyticManager::ClanTaskFail(taskId, UIClanTasks_Details::refusedProgress);
}

}  // namespace

ClanData ClanRequest::CookClanData(const JSONObject& json) {
  if (!json) return {};
  UIClanTasks::panelData = ClanSeason(json);
  return ClanData(json);
}

void ClanRequest::Send(int id, bool checkSearching) {
  Process(Get("/api/clan", {{"clanId", id}}), kReadResend, checkSearching ? NORMAL | SEARCHCHECK : NORMAL, id);
}

Routine ClanRequest::Look(int id) {
  Answer answer = co_await Exchange(Get("/api/clan", {{"clanId", id}}), kRead);
  if (answer.GetBoolean("helpToClan")) PanelOf<UIClan>()->clan_donate->ShowNextTime();  // the server asks once a day
}

void ClanRequest::Open(std::string filter, int id) { Queue(std::move(filter), &ClanRequest::Send, id, false); }

void ClanRequest::SendUpdateTasks(int id) { Process(Get("/api/clan", {{"clanId", id}}), kRead, TASK, id); }

void ClanRequest::SendTakeTask(int taskId) {
  Process(Get("/api/clan/takeTask", {{"taskId", taskId}}), kWrite, TASK | TASKTAKE, taskId);
}

void ClanRequest::SendTakeReward(int taskId, bool isMyTask) {
  Process(Get("/api/clan/getTaskReward", {{"taskId", taskId}}), kPaid,
          TASK | TASKREWARD | (isMyTask ? TASKCOMPLETE : 0), taskId);
}

void ClanRequest::SendRefuseTask(int taskId) {
  Process(Get("/api/clan/refuseTask", {{"taskId", taskId}}), kWrite, TASK | TASKREFUSE, taskId);
}

void ClanRequest::SendChooseCard(int cardId, int chest_type, std::function<void(bool)> onComplete) {
  Process(Get("/api/clan/getChestReward", {{"cardId", cardId}}), kPaid, TASK | CHESTREWARD, chest_type,
          std::move(onComplete));
}

void ClanRequest::ADMINSendTaskProgress(int taskId, int progress) {
  Process(Get("/api/admin/clanTaskAdd", {{"typeId", taskId}, {"count", progress}}), kWrite, TASK, taskId);
}

void ClanRequest::ADMINSendClanLevelUp() { Process(Get("/api/admin/clanLevelUp"), kWrite, NORMAL, 0); }

void ClanRequest::ADMINSendAddDiamonds() {
  Process(Get("/api/admin/clanAddDiamonds", {{"diamond", 100}}), kWrite, TASK, 0);
}

void ClanRequest::ADMINSendTowerResources() { Process(Get("/api/admin/addToClanTower"), kWrite, NORMAL, 0); }

Routine ClanRequest::Process(ApiCall call, ExchangeKind kind, int mode, int id, std::function<void(bool)> onComplete) {
  std::string requestId = ActionManager::GetLastRequestUniqueID();
  Answer answer = co_await Exchange(std::move(call), kind);
  if (!answer) {
    if (onComplete && !answer.isStale) onComplete(false);
    co_return;
  }
  if (!answer.ContainsKey("clan")) {
    if (id != 0) UICommonDialog::Tell(Loc::Get("clan_not_exist"));
    else ShowNoClan(answer, mode & SEARCHCHECK);
    co_return;
  }

  Ref<UIMainMenuClanDonate> plea = PanelOf<UIClan>()->clan_donate;
  plea->SetActive(false);  // it opens over the valley, so that the back key finds it first
  if (mode & NORMAL) StateMachine::SetState(GameState::Clan);
  if (UIClan::IsMyClan()) plea->Set(answer.GetBoolean("helpToClan"));
  if (!(mode & TASK)) co_return;

  if (JSONObject reward = answer.GetObject("reward"); reward && mode & (TASKREWARD | CHESTREWARD)) {
    bool isChest = !(mode & TASKREWARD);
    if (isChest) {
      AnalyticManager::ResourceGet(ItemType::Clan, Format("Clan Chest {0}", id), Currency::expcard,
                                   AnalyticReward(reward).sumCardsExp, 1, "ClanTaskChestReward" + requestId);
      if (onComplete) onComplete(true);
    }
    while (StateMachine::State() == GameState::CardInfo) co_await NextFrame();
    if (isChest) {
      UIReward_v03::Show(reward, RewardSource::ClanChest, Chest(Chest::CLAN, id));
    } else {
      UIReward_v03::Show(reward, RewardSource::QuestClan);
      ReportTaskReward(reward, id, requestId);
    }
  }
  if (!answer.ContainsKey("error")) ReportTask(mode, id, requestId);
  PanelOf<UIClanTasks>()->Set();
  if (mode & TASKTAKE && !PanelOf<UIClanTasks>()->tasksBlock->iDoSomething)
    UICommonDialog::Notice(Loc::Get("Это задание уже взяли"));
}
