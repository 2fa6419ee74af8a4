/*
 * Sends what the player does with quests and missions, and puts each answer on the quests screen.
 * The senders differ only in address, kind of exchange and purpose; they share one routine, which
 * reads the lists, updates the screen, reports to analytics and opens the reward window. The order
 * inside it matters: newly opened quests are found by comparing with the screen's old data, while
 * the reports for a next chapter read the data that was just stored. An action that the server
 * refuses leads to a fresh load of the quests.
 */
#include "pve/quests/QuestRequest.h"

#include <algorithm>

#include "base/Format.h"
#include "base/SafeMath.h"
#include "net/ActionManager.h"
#include "net/NewestAnswer.h"
#include "net/Queue.h"
#include "pve/exploration/UIExploration.h"
#include "pve/quests/UIQuests.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/AnalyticManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"

namespace {

// What analytics hear.

bool IsFirstReport(const Answer& answer, const char* kind) {
  // Reports that consist of several records are let through or held back as a whole by this one
  // check.
  return AnalyticManager::ValidateId(answer.ReportId(kind));
}

void ReportGain(const std::string& item, Currency currency, int amount, const std::string& uniqueId = "") {
  AnalyticManager::ResourceGet(ItemType::Quest, item, currency, amount, 1, uniqueId);
}

void ReportAmounts(const std::string& item, const JSONObject& reward) {
  ReportGain(item, Currency::silver, reward.GetInt("silver"));
  ReportGain(item, Currency::gold, reward.GetInt("gold"));
  ReportGain(item, Currency::exphero, reward.GetInt("userExp"));
}

void ReportStarts(int chapter, const std::vector<QuestData>& quests) {
  for (const QuestData& quest : quests) AnalyticManager::QuestStart(chapter, quest.type_id);
}

void ReportStoryReward(const Answer& answer, int id, const std::vector<QuestData>& opened) {
  if (!IsFirstReport(answer, "StoryTaskReward")) return;
  JSONObject reward = answer.GetObject("reward"), trophy = reward.GetObject("trophy");
  // The chapter comes from the trophy that was won, or else from the one that the answer describes
  // outside the reward.
  int chapter = (trophy ? trophy : answer.GetObject("trophy")).GetInt("chapter");
  ReportAmounts(Format("Quest Chapter {0}", chapter), reward);
  AnalyticManager::QuestFinish(chapter, id);
  // Without a trophy the chapter goes on, so only the quests that have just appeared are reported
  // as started.
  if (!trophy) return ReportStarts(chapter, opened);
  ReportGain(Format("Trophy Chapter {0}", chapter), Currency::throphie, 1);
  AnalyticManager::QuestChapterFinish(chapter);
  // After the last chapter there is no next one to start.
  if (chapter >= UIExploration::GetMaxChapters()) return;
  AnalyticManager::QuestChapterStart(chapter + 1);
  // These are the quests stored from the answer, so the screen has to be updated before this
  // report.
  ReportStarts(chapter + 1, UIQuests::story_panel_data->quests);
}

void ReportMissionReward(const Answer& answer, int id) {
  if (!IsFirstReport(answer, "MissionsTaskReward")) return;
  JSONObject reward = answer.GetObject("reward");
  // Dropped cards mark the reward as a chest, which is reported by its contents; a plain mission
  // is reported by its amounts under its own id.
  if (reward.ContainsKey("dropCards")) {
    AnalyticReward chest(reward);
    ReportGain("Mission Chest", Currency::expcard, chest.sumCardsExp);
    ReportGain("Mission Chest", Currency::silver, chest.rewardCommon.silver);
    ReportGain("Mission Chest", Currency::card, chest.newCardsCount);
  } else {
    ReportAmounts(Format("Mission {0}", id), reward);
  }
  // Taking the chest for all missions passes no mission id, so no single mission is reported as
  // finished then.
  if (id >= 1) AnalyticManager::MissionFinish(id);
}

void ReportChoice(const Answer& answer, int id, const std::optional<MissionData>& failed) {
  if (!IsFirstReport(answer, "MissionsTaskChoose")) return;
  // The progress of the mission that was given up is reported in percent. Multiplying comes first
  // because these are integers: 3 of 4 gives 300 / 4 = 75, while dividing first would give 0.
  if (failed) AnalyticManager::MissionFail(failed->id, SafeDiv(SafeMul(failed->progress, 100), failed->finish));
  AnalyticManager::MissionStart(id);
}

/// Those that the screen doesn't know yet.
std::vector<QuestData> NewQuests(std::vector<QuestData> quests) {
  // With nothing loaded yet, everything would look new; an empty list keeps old quests from being
  // reported as just opened.
  if (!UIQuests::story_panel_data) return {};
  std::erase_if(quests, [](const QuestData& quest) {
    return std::ranges::count(UIQuests::story_panel_data->quests, quest.type_id, &QuestData::type_id) > 0;
  });
  return quests;
}

void ShowReward(const JSONObject& reward, QuestRequest::RequestType taken) {
  using Source = UIReward_v03::Initiator;
  // The reward is captured by value, so the adjustment doesn't depend on this function's argument
  // still being there when it runs.
  GivenReward given{.json = reward, .source = Source::QuestChapter, .adjust = [reward](RewardData& data) {
                      UIReward_v03::SetTrophyData(data, QuestRequest::GetTrophyObject(reward.GetObject("trophy")));
                      UIReward_v03::SetSpellData(data, ReadList<DataPool::SpellDataShort>(reward.GetArray("spell")));
                    }};
  bool isMission = taken == QuestRequest::RequestType::FINISH_MISSION;
  if (reward.ContainsKey("dropCards")) {
    // The missions' chest has the number that came with their data; in all other cases it is chest
    // 1.
    int chest = isMission && UIQuests::missions_panel_data ? UIQuests::missions_panel_data->boosterId : 1;
    given.source = Source::QuestChest;
    given.chest = Chest(Chest::SHOP, chest);
    return UIReward_v03::Show(std::move(given));
  }
  // Who only opens the quests is paid for the tasks of the day before.
  bool isLate = taken == QuestRequest::RequestType::BASE;
  bool isDaily = taken == QuestRequest::RequestType::FINISH_DAILY || isLate;
  if (isLate) given.title = Loc::Get("shop_specpromo_name_0");
  // A story reward matches neither case and keeps the source set at the start.
  if (isDaily || isMission) given.source = isDaily ? Source::QuestDaily : Source::QuestMission;
  UIReward_v03::Show(std::move(given));
}

}  // namespace

void QuestRequest::Send(bool sendFirstAnalytics) {
  // A write, since it can bring the reward for tasks of the day before.
  ProcessRequest(Get("/api/task"), kWriteResend, {.sendFirstAnalytics = sendFirstAnalytics});
}

// The mission that is given up isn't sent to the server. It travels along so that its progress can
// be reported once the choice is answered.
void QuestRequest::SendChooseMission(int slot, int id, std::optional<MissionData> failMissionItemData) {
  ProcessRequest(Get("/api/task/chooseMission", {{"slotId", slot}, {"missionId", id}}), kWrite,
                 {RequestType::CHOOSE_MISSION, id, std::move(failMissionItemData)});
}

void QuestRequest::SendFinishDaily(int id) {
  ProcessRequest(Get("/api/task/getReward", {{"typeId", id}}), kPaid, {RequestType::FINISH_DAILY, id});
}

void QuestRequest::SendFinishStory(int id) {
  ProcessRequest(Get("/api/task/getQuestReward", {{"typeId", id}}), kPaid, {RequestType::FINISH_STORY, id});
}

// The server is told only the slot; the id is kept for the report.
void QuestRequest::SendFinishMission(int slot, int id) {
  ProcessRequest(Get("/api/task/getMissionReward", {{"slotId", slot}}), kWriteResend,
                 {RequestType::FINISH_MISSION, id});
}

void QuestRequest::SendFinishMissions() {
  ProcessRequest(Get("/api/task/getMissionsReward"), kWriteResend, {RequestType::FINISH_MISSION});
}

void QuestRequest::SendADMINgotDaily(int id, int finish) {
  Cheat(Get("/api/admin/taskAdd", {{"typeId", id}, {"count", finish}}));
}

void QuestRequest::SendADMINgotStory(int id, int finish) {
  Cheat(Get("/api/admin/questAdd", {{"typeId", id}, {"count", finish}}));
}

void QuestRequest::SendADMINgotMission(int slot, int count) {
  Cheat(Get("/api/admin/missionAdd", {{"slotId", slot}, {"count", count}}));
}

// Daily progress is counted here from the rewards already taken, while the story's comes ready
// from the server. With 6 daily tasks, 2 of them taken and another at 3 of 3, the progress is 2 of
// 6 and one reward waits.
QuestList QuestRequest::GetTasksObject(const JSONObject& response, const JSONArray& tasks, ListType type) {
  QuestList list{.quests = ReadList<QuestData>(tasks)};
  int taken = 0;
  for (const QuestData& task : list.quests) {
    taken += task.received;
    list.quest_rewards_count += !task.received && task.progress_current == task.progress_goal;
  }
  list.progress_current = type == ListType::Daily ? taken : response.GetInt("countQuestsFinish");
  list.progress_max = type == ListType::Daily ? tasks.Length() : response.GetInt("countQuests");
  return list;
}

std::optional<MissionsData> QuestRequest::GetMissionsData(const JSONObject& response) {
  // An answer that says nothing of missions stays distinct from one whose missions are empty.
  if (!response.ContainsKey("missions")) return std::nullopt;
  return MissionsData(response.GetObject("missions"));
}

std::optional<TrophyData> QuestRequest::GetTrophyObject(const JSONObject& trophy_obj) {
  if (!trophy_obj) return std::nullopt;
  return TrophyData(trophy_obj);
}

Routine QuestRequest::ProcessRequest(ApiCall call, ExchangeKind kind, Purpose purpose) {
  // Refusals of a player's action have to come through, since they lead to the fresh load below.
  // The plain load doesn't ask for them.
  Answer answer = co_await Exchange(call, kind, {.refusalsToo = purpose.type != RequestType::BASE});
  if (!answer) co_return;
  // An error that comes together with tasks is treated as a normal answer, since there is
  // something to draw. The plain load is never repeated from here, so a refusal can't lead to an
  // endless round of requests.
  if (answer.ContainsKey("error") && !answer.ContainsKey("tasks")) {
    // What the screen offered is no longer so.
    if (purpose.type != RequestType::BASE) Queue("QUESTS_AGAIN", &QuestRequest::Send, false);
    co_return;
  }

  QuestList daily = GetTasksObject(answer, answer.GetArray("tasks"), ListType::Daily);
  // An answer may leave the factor out. The new list replaces the old one as a whole, so the known
  // factor has to be carried over.
  if (answer.ContainsKey("taskFactor")) daily.task_factor = answer.GetInt("taskFactor");
  else if (UIQuests::daily_panel_data) daily.task_factor = UIQuests::daily_panel_data->task_factor;
  QuestList story = GetTasksObject(answer, answer.GetArray("quests"), ListType::Story);
  story.trophy = GetTrophyObject(answer.GetObject("trophy"));
  // Has to come before the screen is updated: afterwards its data would already hold these quests
  // and none would seem new.
  std::vector<QuestData> opened = NewQuests(story.quests);
  // One for all requests, so their answers are compared with each other. An outdated one isn't
  // drawn, but its reward is still reported and shown.
  static NewestAnswer newest;
  if (!newest.Outdates(answer)) PanelOf<UIQuests>()->Set(daily, story, GetMissionsData(answer));

  // The load for the first report stops here: it neither moves the player to the quests nor opens
  // a reward.
  if (purpose.sendFirstAnalytics) {
    if (IsFirstReport(answer, "FirstQuests")) ReportStarts(1, story.quests);
    co_return;
  }
  StateMachine::SetState(GameState::QuestDaily);
  if (JSONObject reward = answer.GetObject("reward")) {
    if (purpose.type == RequestType::FINISH_DAILY)
      ReportGain(Format("Task {0}", purpose.id), Currency::gold, reward.GetInt("gold"),
                 answer.ReportId("DailyTaskReward"));
    if (purpose.type == RequestType::FINISH_STORY) ReportStoryReward(answer, purpose.id, opened);
    if (purpose.type == RequestType::FINISH_MISSION) ReportMissionReward(answer, purpose.id);
    ShowReward(reward, purpose.type);
  }
  // Stands outside the reward's branch, because a choice is reported whether or not the answer
  // brings a reward.
  if (purpose.type == RequestType::CHOOSE_MISSION) ReportChoice(answer, purpose.id, purpose.failedMission);
}
