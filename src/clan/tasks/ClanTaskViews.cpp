/*
 * Draws the clan tasks as rows of a list and one task in detail, and turns taps into queued
 * `ClanRequest` calls. A row and the details each keep a copy of the task they were set with, and
 * their buttons act on that copy. The list also notes whether the player is busy with a task,
 * which the details need for their hint. Giving up a task passes through the confirmation, which
 * only runs the action it was handed.
 */
#include "clan/tasks/ClanTaskViews.h"

#include <algorithm>

#include "base/Numbers.h"
#include "clan/ClanControls.h"
#include "clan/requests/ClanRequest.h"
#include "clan/tasks/UIClanTasks.h"
#include "data/ArtCollection.h"
#include "data/Player.h"
#include "net/Queue.h"
#include "shell/AdminMode.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "text/TimeTools.h"
#include "text/Times.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"
#include "ui/toolkit/effects/MaterialsCollection.h"

namespace {

constexpr std::int64_t kDay = 24 * 3600;
constexpr std::int64_t kSingleRewardTime = 30 * 3600;  // the last of a task's hours; before them it pays double
constexpr const char* kNotOnProbation = "Участвовать в клановых заданиях могут игроки, прошедшие испытательный срок";

std::string Progress(const ClanTaskData& task) {
  return Format("{0}/{1}", StringTools::CookNumStringShort2(task.count), StringTools::CookNumStringShort2(task.finish));
}

// Whole days are rounded down: 200000 seconds show as 2 days. Below 86400 it becomes a clock, and
// a time already past stays at zero instead of turning negative.
std::string DaysOrClock(std::int64_t seconds) {
  std::int64_t days = seconds / kDay;
  if (days < 1) return StringTools::SecondsToCooldownExpanded(std::max<std::int64_t>(seconds, 0));
  return Format("{0} {1}", days, StringTools::GetProperNumeralString_Days(days));
}

void ShowParticipant(const ClanUser& user, const std::string& share, Label& name, Sprite& avatar, Label& deposit,
                     Object& online) {
  // An id below 1 marks a free place. Its avatar keeps the earlier picture, which does no harm
  // because the sprite is hidden.
  bool isThere = user.user_id >= 1;
  name.SetText(isThere ? user.name : Loc::Get("Не назначен"));
  if (isThere) avatar.SetArt(ArtCollection::GetPlayerAvatar(user.avatar_id));
  avatar.SetActive(isThere);
  deposit.SetText(share);
  deposit.SetActive(isThere);
  online.SetActive(user.online);
}

void TakeTask(int taskId) {
  Queue("ClAN_TAKE_TASK", &ClanRequest::SendTakeTask, taskId);
  PanelOf<UIClanTasks>()->scrollView->Reset();
}

}  // namespace

void UIClanTasks_UsersBlock::Set(const ClanTaskData& data, Style style) {
  // A share of 40 reads "Вклад: 40%" in the usual style and "40%" in the short one.
  auto share = [&](int perCent) { return (style == Usual ? Loc::Get("Вклад") + ": " : "") + Format("{0}%", perCent); };
  doingTitle->SetTerm(data.IsDone() ? "Выполнил" : "Выполняет");
  ShowParticipant(data.user, share(data.userContribution), *doingName, *doingAvatar, *doingDeposit, *doingOnline);
  ShowParticipant(data.helper, share(data.helperContribution), *helperName, *helperAvatar, *helperDeposit,
                  *helperOnline);
}

// The list.

void UIClanTasks_TasksBlock::Set(const std::vector<ClanTaskData>& tasks) {
  // Kept for the details, which tell a player who already does or helps with one task why another
  // isn't open to them.
  iDoSomething =
      std::ranges::any_of(tasks, [](const ClanTaskData& task) { return task.isMyTask() || task.isMyHelp(); });
  // A row must be set before its height is read, because `Set` chooses the height of its frame.
  taskList.Stack(tasks, [](UIClanTasks_TaskItem& row, const ClanTaskData& task) {
    row.Set(task);
    return row.Height();
  });
}

void UIClanTasks_TaskItem::Set(const ClanTaskData& data) {
  using Block = UIClanTasks_TasksBlock;
  m_data = data;
  // Needs `m_data`, so it can't come before the copy.
  SetCooldown();
  takeButton->SetActive(data.canTake);
  markDone->SetActive(data.canReward);
  adminButton->SetActive(IsAdminMode());

  // A reward ready to be taken outranks the cooldown, here and in the colours and heights below.
  bool isWaiting = data.coolDown && !data.canReward;
  usersBlock->Set(data, UIClanTasks_UsersBlock::Short);
  usersBlock->SetActive(!data.isNoUser() && !isWaiting);
  taskName->color = data.canReward ? Block::DoneNameColor
                    : isWaiting    ? Block::cooldownNameColor
                                   : Block::normalNameColor;
  taskName->SetText(data.name);
  taskCounter->SetText(Progress(data));
  taskCounter->SetActive(!data.coolDown);
  glowDoing->SetActive(data.isMyTask() && !data.IsDone());
  glowDone->SetActive(data.canReward);

  bool isGrey = data.coolDown || data.IsDone();
  // The icon gives way to the done mark when a reward is ready, and to the take button when the
  // task can be taken now.
  iconContainer->SetActive(!data.canReward && (isGrey || !data.canTake));
  if (Ref<Sprite> icon = UIClanTasks::AddIconToContainer(*iconContainer, data)) {
    // The container may hand back the sprite it already had, so a colour icon has to be reset
    // explicitly or it would stay grey from an earlier state.
    if (isGrey) MaterialsCollection::SetGrayScale(0.7f, {icon});
    else MaterialsCollection::ResetMaterial({icon});
  }

  // A bare row has neither participants nor a state to show, so it loses the dividing line and
  // gets the lowest frame.
  bool isBare = !data.canReward && !data.coolDown && data.isNoUser();
  // The order of the cases counts: a task with both a reward and a cooldown gets 168, not 120.
  frame->SetHeight(data.canReward ? 168 : data.coolDown ? 120 : isBare ? 90 : 196);
  line->SetActive(!isBare);
}

void UIClanTasks_TaskItem::SetCooldown() {
  // With 40 hours remaining, 10 are left of the double reward; from 30 hours on the gold timer
  // gives way to the grey one.
  std::int64_t remaining = TimeTools::SecondsUntil(m_data.time), doubleLeft = remaining - kSingleRewardTime;
  bool isWaiting = m_data.coolDown && !m_data.canReward;
  // A task that is free or done, and not waiting, is not running either, so both timers are
  // hidden.
  bool isRunning = !isWaiting && !m_data.IsDone() && !m_data.isUserFree();
  bool isDouble = isRunning && doubleLeft > 0;
  timerGold->SetActive(isDouble);
  timerGray->SetActive(isWaiting || (isRunning && !isDouble));
  if (isDouble)
    timerGold->SetText(Loc::Get("Двойная награда") + ": " + StringTools::SecondsToCooldownExpanded(doubleLeft % kDay));
  else timerGray->SetText(Loc::Get(isWaiting ? "До старта" : "Осталось") + ": " + DaysOrClock(remaining));
}

void UIClanTasks_TaskItem::OnFrame() {
  // The times move on from the stored data, without a new answer and without being written in each
  // frame.
  if (nextUpdate.Every(1)) SetCooldown();
}

void UIClanTasks_TaskItem::OnClick() {
  PlayClick();
  // Probation stops the tap only where a place is free. A task with both places filled can still
  // be opened, or its reward taken.
  if (Player::clanUser.probation && m_data.hasFreePlace()) return ClanControls::Explain(kNotOnProbation);
  if (!m_data.canReward) return PanelOf<UIClanTasks>()->taskDetail->SetAndOpen(m_data);
  if (!Player::TempUser()) return TakeReward();
  // The row may be gone by the time the dialog is answered, so it is held as a `Ref` and tested
  // before use.
  UICommonDialog::Confirm(Loc::Get("Забрать награду?"), [row = Ref<UIClanTasks_TaskItem>(*this)] {
    if (row) row->TakeReward();
  });
}

void UIClanTasks_TaskItem::OnTake() {
  PlayClick();
  if (Player::clanUser.probation) return ClanControls::Explain(kNotOnProbation);
  TakeTask(m_data.taskId);
}

void UIClanTasks_TaskItem::TakeReward() {
  // The flag tells the request whether the player takes the reward as the one who did the task or
  // otherwise.
  Queue("ClAN_TAKE_TASK_REWARD", &ClanRequest::SendTakeReward, m_data.taskId, m_data.isMyTask());
}

void UIClanTasks_TaskItem::ADMINOnProgressUp() {
  PlayClick();
  Queue("ADMIN_CLANTASK_PROGRESS", &ClanRequest::ADMINSendTaskProgress, m_data.taskId, m_data.finish / 2);
}

// One task.

void UIClanTasks_Details::SetAndOpen(const ClanTaskData& data) {
  using FormatStringTool::ToStringWithSpaces;
  // The buttons use this copy, so a refresh of the list behind doesn't change which task they act
  // on.
  m_data = data;
  taskName->SetText(data.name);
  taskCounter->SetText(Progress(data));
  usersBlock->Set(data, UIClanTasks_UsersBlock::Usual);
  SetActive(true);
  UIClanTasks::AddIconToContainer(*iconContainer, data);

  buttonTakeLabel->SetTerm(data.isUserFree() ? "Взять задание" : "Помочь");
  // With both buttons on view they stand 125 to either side of the middle; a single one stands in
  // the middle.
  float apart = data.canTake && data.canRefuse ? 125 : 0;
  buttonTake->position.x = -apart;
  buttonRefuse->position = {apart, buttonTake->position.y};
  buttonTake->SetActive(data.canTake);
  buttonRefuse->SetActive(data.canRefuse);

  gold1->SetText(ToStringWithSpaces(data.reward1.gold));
  silver1->SetText(ToStringWithSpaces(data.reward1.silver));
  diamond1->SetText(data.reward1.diamondReward);
  gold2->SetText(ToStringWithSpaces(data.reward2.gold));
  silver2->SetText(ToStringWithSpaces(data.reward2.silver));
  diamond2->SetText(data.reward2.diamondReward);
  SetInfo();
}

void UIClanTasks_Details::SetInfo() {
  // `iDoSomething` covers the whole list, so the player's own part in this very task has to be
  // excluded first. The hints go by rank: giving up, then helping, then being busy elsewhere, and
  // otherwise the label is emptied.
  bool isBusyElsewhere = !m_data.isMyTask() && !m_data.isMyHelp() && PanelOf<UIClanTasks>()->tasksBlock->iDoSomething;
  if (m_data.canRefuse) infoLabel->SetText(Loc::Get("ClanTaskHint_taskRefuse"));
  else if (!m_data.isMyTask() && !m_data.isUserFree() && m_data.canTake)
    infoLabel->SetText(Loc::Get("ClanTaskHint_helperRefuse"));
  else infoLabel->SetText(isBusyElsewhere ? Loc::Get("ClanTaskHint_anotherTask") : "");
}

void UIClanTasks_Details::OnTake() {
  PlayClick();
  if (!m_data.canTake) return;
  TakeTask(m_data.taskId);
  Close();
}

void UIClanTasks_Details::OnRefuse() {
  PlayClick();
  // Nothing is sent yet: `Refuse` runs only if the player says yes.
  PanelOf<UIClanTasks>()->refuseConfirm->SetAndOpen([this] { Refuse(); });
}

void UIClanTasks_Details::Refuse() {
  if (!m_data.canRefuse) return;
  // Noted before the request is queued, as the details close right after. A count of 30 out of 120
  // gives 25, and a goal of 0 gives 0 instead of a division by zero.
  refusedProgress = m_data.finish == 0 ? 0 : ToInt(static_cast<double>(m_data.count) / m_data.finish * 100);
  Queue("CLANTASK_REFUSE_TASK", &ClanRequest::SendRefuseTask, m_data.taskId);
  Close();
}

void UIClanTasks_Details::OnClose() {
  PlayClose();
  Close();
}

void ClanTasksRefuseConfirm::SetAndOpen(std::function<void()> yes_action) {
  yesAction = std::move(yes_action);
  SetActive(true);
}

void ClanTasksRefuseConfirm::OnYes() {
  PlayClick();
  // The action stays stored after the dialog hides, until the next `SetAndOpen` replaces it.
  if (yesAction) yesAction();
  Hide();
}

void ClanTasksRefuseConfirm::OnNo() {
  PlayClick();
  Hide();
}

void ClanTasksRefuseConfirm::OnClose() {
  PlayClose();
  Hide();
}
