// The day's tasks, the story with its trophies, and missions. All three count deeds; data/quests.json says which.

#include "practice/pve/Quests.h"

#include <algorithm>
#include <climits>
#include <cstring>

#include "base/SafeMath.h"
#include "practice/Area.h"
#include "practice/Calendar.h"
#include "practice/arena/Arena.h"
#include "practice/pve/Bosses.h"
#include "practice/reward/Grant.h"
#include "practice/shop/Shop.h"
#include "practice/tutorial/Tutorial.h"

namespace practice {
namespace {

// Counts what players do towards daily tasks, story quests and missions, and pays for those that
// are finished. The tasks themselves are read from the quests data; a player's QuestBook keeps
// only progress, matched to them by typeId. Each announced deed goes through CountDeed to Advance,
// which raises counts and leaves news for the client. The handlers check a count, mark the reward
// as taken, grant it and answer with the whole state through TellQuests. BeginDay turns the book
// to a new day and saves finished but untaken daily rewards in late.
constexpr int kTasksForDouble = 6, kFirstLevelOfMissions = 4;
constexpr int kMissionNumbers = 100;  // added to a mission's type: clients tell banners apart by the number alone
enum TaskList { kDaily = 1, kStory, kMission };  // as the client's banner knows them

struct Task {
  int typeId = 0;
  std::string kind;
  // Advance and CountOf cap at this, which is why equality is enough to tell that a task is done.
  int finish = 0;
  int usedId = 0, usedId2 = 0;  // a boss; a league
  Reward reward;
  KEPT(typeId, kind, finish, usedId, usedId2, reward)
};

/// How far the tasks of one list are, by their type.
struct TaskSheet {
  // Counted deeds by typeId. For kinds that Measure knows, CountOf takes what the player has now
  // if that is more.
  std::map<int, int> counts;
  // Tasks whose reward was handed out. They no longer count deeds and can't be taken again.
  std::set<int> taken;
  int chapter = 1;  // of the story
  int factor = 1;   // of the day's rewards
  KEPT(counts, taken, chapter, factor)
};

// Goes from empty to a chosen mission to isTaken, where id is 0 again; BeginDay then empties it
// for a new choice. wasChanged marks that a chosen mission was swapped for another.
struct MissionSlot {
  int id = 0, count = 0;  // no id: empty
  bool isTaken = false, wasChanged = false;
  KEPT(id, count, isTaken, wasChanged)
};

struct MissionSheet {
  std::array<MissionSlot, 3> slots;
  // Missions rewarded and not yet spent on a chest. It may exceed what one chest needs.
  int completed = 0;
  KEPT(slots, completed)
};

/// In a situation: "quests".
struct QuestBook {
  std::optional<std::int64_t> day;  // none until the first request
  TaskSheet daily, story;
  MissionSheet missions;
  std::optional<Reward> late;  // of tasks that were finished, and not taken on their day
  KEPT(day, daily, story, missions, late)

  TaskSheet& Sheet(TaskList list) { return list == kDaily ? daily : story; }
  // Missions have no TaskSheet: kMission would get the story's, so pass only kDaily or kStory.
  const TaskSheet& Sheet(TaskList list) const { return list == kDaily ? daily : story; }
};

const QuestBook& BookOf(const Player& player) { return player.State<QuestBook>(); }
JSONObject QuestRules(const Player& player) { return player.game->Data("quests", player.language); }

/// Null beyond the end.
JSONValue Nth(const JSONArray& list, std::int64_t index) {
  // Only the upper end is checked, so the index must not be negative.
  return index < list.Length() ? *(list.begin() + index) : JSONValue();
}

/// Empty after the last one.
JSONObject StoryChapter(const Player& player, int chapter) {
  return JSONObject(Nth(QuestRules(player).GetArray("story"), chapter - 1));
}

/// Those of the day are the ones that the book was opened for.
std::vector<Task> TasksOf(const Player& player, TaskList list) {
  if (list == kStory) return Read<std::vector<Task>>(StoryChapter(player, BookOf(player).story.chapter).Get("quests"));
  JSONArray days = QuestRules(player).GetArray("days");
  // The day's number picks the list in turn: with 7 lists, day 20000 gives index 1, the second
  // one. There must be at least one list.
  return Read<std::vector<Task>>(Nth(days, std::abs(BookOf(player).day.value_or(Today(*player.game))) % days.Length()));
}

std::vector<Task> MissionsFor(const Player& player, int slot) {
  return Read<std::vector<Task>>(Nth(QuestRules(player).GetArray("missions"), slot));
}

/// Throws `BadRequest` when it isn't among them.
Task TaskById(const std::vector<Task>& tasks, int id) {
  auto found = std::ranges::find(tasks, id, &Task::typeId);
  if (found == tasks.end()) throw BadRequest("no such task");
  return *found;
}

// Counting.

bool Counts(const Task& task, const Deed& deed) {
  // "bossWin" and "boss" share a deed but not a meaning: the first counts wins, the second is
  // answered by Measure for one boss.
  static const std::map<std::string, Deed::Kind> deeds{
      {"arenaWin", Deed::WonFight},    {"arenaFight", Deed::Fought},  {"bossWin", Deed::BeatBoss},
      {"boss", Deed::BeatBoss},        {"energy", Deed::SpentEnergy}, {"silver", Deed::SpentSilver},
      {"cardLevel", Deed::RaisedCard}, {"raid", Deed::FinishedRaid},  {"league", Deed::ReachedLeague},
      {"level", Deed::ReachedLevel},   {"cards", Deed::GotCard}};
  // For fights the subject of the deed is the kind of fight, so wins outside both arenas don't
  // count here.
  if (task.kind.starts_with("arena") && deed.subject != Terms::Arena && deed.subject != Terms::IceArena) return false;
  // Throws on a kind that the table lacks, so a new kind in the data needs an entry above.
  return deeds.at(task.kind) == deed.kind;
}

/// Some tasks ask for what the player has, whenever that was won.
std::optional<int> Measure(const Player& player, const Task& task) {
  // True becomes 1, so such a task, like the league's, can only be done with a finish of 1.
  if (task.kind == "boss") return StarsOn(player, task.usedId) > 0;
  // Leagues count downwards: for usedId2 of 5, a maxLeague of 7 isn't enough, 5 or 4 is.
  if (task.kind == "league") return player.State<Standing>().maxLeague <= task.usedId2;
  if (task.kind == "level") return player.level;
  if (task.kind == "cards") return static_cast<int>(player.cards.size());
  return std::nullopt;
}

int CountOf(const Player& player, TaskList list, const Task& task) {
  const auto& counts = BookOf(player).Sheet(list).counts;
  int counted = counts.contains(task.typeId) ? counts.at(task.typeId) : 0;
  // With a finish of 10, a stored count of 4 and a measure of 12, this gives 10.
  return std::min(task.finish, std::max(counted, Measure(player, task).value_or(0)));
}

JSONObject DescribeTask(const Player& player, TaskList list, const Task& task, int count) {
  JSONObject told = QuestRules(player).GetObject("kinds").GetObject(task.kind);
  // A mission of type 7 is told as 107; ChooseMission takes the 100 off again.
  told.Add("typeId", task.typeId + (list == kMission ? kMissionNumbers : 0));
  told.Add("count", count).Add("finish", task.finish);
  return told.Add("usedId", task.usedId).Add("usedId2", task.usedId2);
}

/// The next answer tells of one task: the first that is finished, else the first that moved.
void Advance(Player& player, TaskList list, const Task& task, int& count, const Deed& deed) {
  // A measured kind takes the player's present state instead of adding the deed. The sum is capped
  // before it is narrowed to int: 4 plus 3 with a finish of 5 gives 5.
  int now = std::min<std::int64_t>(task.finish, Measure(player, task).value_or(SafeAdd(count, deed.count)));
  // Also keeps a finished task silent, as its count can't rise any more.
  if (now <= count) return;
  JSONObject news = DescribeTask(player, list, task, now);
  // The exchange stores the new count and tells the old one. Progress is thus kept even if the
  // news below finds its key in use.
  news.Add("typeTask", +list).Add("prevCount", std::exchange(count, now));
  const char* key = now == task.finish ? "taskReward" : "taskRewardProgress";
  if (!player.news.ContainsKey(key)) player.news.Add(key, news);
}

void CountDeed(Player& player, const Deed& deed) {
  QuestBook& book = player.State<QuestBook>();
  for (TaskList list : {kDaily, kStory})
    for (const Task& task : TasksOf(player, list))
      if (Counts(task, deed) && !book.Sheet(list).taken.contains(task.typeId))
        Advance(player, list, task, book.Sheet(list).counts[task.typeId], deed);
  // The range of the inner loop is evaluated once for each slot, so place moves with the slots and
  // not with the missions. Empty and taken slots have id 0 and match no mission with a typeId of
  // its own.
  for (int place = 0; MissionSlot & slot : book.missions.slots)
    for (const Task& mission : MissionsFor(player, place++))
      if (mission.typeId == slot.id && Counts(mission, deed)) Advance(player, kMission, mission, slot.count, deed);
}

// What is told.

JSONObject DescribeReward(const Reward& reward) {
  JSONArray items;
  for (auto [id, count] : reward.items) items.Add(JSONObject().Add("itemId", id).Add("count", count));
  JSONObject told = JSONObject().Add("gold", reward.gold).Add("silver", reward.silver).Add("keys", reward.keys);
  return told.Add("userExp", reward.experience).Add("items", items);
}

JSONArray DescribeTasks(const Player& player, TaskList list) {
  JSONArray told;
  for (const Task& task : TasksOf(player, list))
    told.Add(DescribeTask(player, list, task, CountOf(player, list, task))
                 .Add("reward", DescribeReward(task.reward))
                 .Add("received", BookOf(player).Sheet(list).taken.contains(task.typeId)));
  return told;
}

JSONObject DescribeTrophy(const Player& player, int chapter) {
  JSONObject story = StoryChapter(player, chapter);
  // The story's chapters borrow the names of the map's chapters with the same number.
  JSONValue name = Nth(player.game->Data("bosses", player.language).GetArray("chapters"), chapter - 1);
  return story.GetObject("trophy")
      .Add("chapter", chapter)
      .Add("chapterName", name)
      .Add("countSpells", story.GetArray("spells").Length());
}

JSONObject DescribeSlot(const Player& player, int place) {
  const MissionSlot& slot = BookOf(player).missions.slots[place];
  if (slot.isTaken) return JSONObject().Add("complete", true);
  JSONObject told;
  JSONArray offers;
  for (const Task& mission : MissionsFor(player, place)) {
    JSONObject one = DescribeTask(player, kMission, mission, mission.typeId == slot.id ? slot.count : 0);
    one.Add("id", one.Get("typeId"));
    std::string name = one.GetString("name"), count = std::to_string(mission.finish);
    // Sets one separator, which suits numbers up to 999,999: 15000 becomes 15,000.
    if (count.size() > 3) count.insert(count.size() - 3, player.language == "RU" ? "\u00A0" : ",");
    // Clients fill no numbers into these.
    one.Add("name", name.replace(name.find(":finish"), std::strlen(":finish"), count));
    if (mission.typeId == slot.id) told = one;
    else offers.Add(one);
  }
  // A chosen mission can be swapped once, and only while it is unfinished.
  bool canChange = slot.id && !slot.wasChanged && slot.count < told.GetInt("finish");
  // ChooseMission looks for this key to learn whether a choice is allowed, so it is a rule and not
  // just something to show.
  if (!slot.id || canChange) told.Add("choose", offers);
  return told.Add("canChange", canChange);
}

JSONObject DescribeMissions(const Player& player) {
  const MissionSheet& sheet = BookOf(player).missions;
  JSONObject rules = QuestRules(player), chest = rules.GetObject("chest"), told;
  JSONArray slots;
  for (int place = 0; place < std::ssize(sheet.slots); ++place) slots.Add(DescribeSlot(player, place));
  bool isWaiting = std::ranges::any_of(sheet.slots, &MissionSlot::isTaken);
  // Only a slot with a taken mission waits for the next day; otherwise there is no time to tell.
  told.Add("missions", slots).Add("timeEnd", isWaiting ? player.game->SecondsUntil(Tomorrow(*player.game)) : 0);
  // Capped for display only: with 7 completed and 5 needed the client sees 5 of 5, and the 2 stay
  // in the sheet.
  told.Add("completed", std::min(sheet.completed, rules.GetInt("missionsForChest")))
      .Add("completeReward", rules.Get("missionsForChest"));
  return told.Add("booster", chest)
      .Add("boosterId", chest.Get("id"))
      .Add("particlesRewardCount", chest.Get("particlesCount"));
}

void TellQuests(Call& call) {
  const QuestBook& book = BookOf(call.player);
  JSONArray story = DescribeTasks(call.player, kStory);
  call.answer.Add("tasks", DescribeTasks(call.player, kDaily)).Add("taskFactor", book.daily.factor);
  call.answer.Add("quests", story).Add("countQuests", story.Length()).Add("countQuestsFinish", book.story.taken.size());
  // After the last chapter there are no quests, and so no trophy to play for.
  if (story.Length() > 0) call.answer.Add("trophy", DescribeTrophy(call.player, book.story.chapter));
  call.answer.Add("missions", DescribeMissions(call.player));
}

/// They come when the quests are opened, but not into the lesson on those.
bool OwesLateTasks(const Player& player) { return BookOf(player).late && HasLearnt(player, kQuestLesson); }

/// As the tabs count them: also the slots where a mission is to be chosen, and the missions' chest.
void CountRewardsThatWait(Player& player, JSONObject& badges) {
  // All late rewards together count as one, as they are paid in one go.
  int waiting = OwesLateTasks(player);
  for (TaskList list : {kDaily, kStory})
    for (const Task& task : TasksOf(player, list))
      waiting += CountOf(player, list, task) == task.finish && !BookOf(player).Sheet(list).taken.contains(task.typeId);
  if (player.level >= kFirstLevelOfMissions) {
    const MissionSheet& sheet = BookOf(player).missions;
    for (int place = 0; const MissionSlot& slot : sheet.slots) {
      waiting += slot.id == 0 && !slot.isTaken;
      for (const Task& mission : MissionsFor(player, place++))
        waiting += mission.typeId == slot.id && slot.count >= mission.finish;
    }
    waiting += sheet.completed >= QuestRules(player).GetInt("missionsForChest");
  }
  badges.Add("tasks", waiting);
}

// Rewards.

/// None unless the task is finished and not yet taken. The player may still have yesterday's list: today's is the
/// answer.
std::optional<Reward> TakeTask(Call& call, TaskList list) {
  std::vector<Task> tasks = TasksOf(call.player, list);
  auto task = std::ranges::find(tasks, call.question.Number("typeId"), &Task::typeId);
  // The insertion must stay last: it marks the task as taken, which may only happen once it is
  // found and finished. It fails for a task that was taken before.
  if (task == tasks.end() || CountOf(call.player, list, *task) < task->finish ||
      !call.player.State<QuestBook>().Sheet(list).taken.insert(task->typeId).second)
    return std::nullopt;
  return task->reward;
}

void AddDaily(Player& player, const Reward& task, Reward& sum) {
  // The factor doesn't apply to items: with a factor of 2, a task of 10 gold and 3 items adds 20
  // gold and 3 items.
  for (auto amount : {&Reward::gold, &Reward::silver, &Reward::experience, &Reward::keys})
    sum.*amount += task.*amount * BookOf(player).daily.factor;
  for (auto [item, count] : task.items) sum.items[item] += count;
  Announce(player, {Deed::FinishedDailyTask});
}

void OpenQuests(Call& call) {
  // Emptied in the same step as it is granted, so that it is paid once.
  if (OwesLateTasks(call.player))
    call.answer.Add("reward", Grant(call.player, *std::exchange(call.player.State<QuestBook>().late, {})));
  TellQuests(call);
}

void TakeDaily(Call& call) {
  std::optional<Reward> task = TakeTask(call, kDaily);
  // A task finished yesterday may have moved to late meanwhile; OpenQuests pays it from there.
  if (!task) return OpenQuests(call);
  Reward reward;
  AddDaily(call.player, *task, reward);
  call.answer.Add("reward", Grant(call.player, reward));
  TellQuests(call);
}

/// A day of six finished tasks doubles the rewards of the next, one of seven triples them.
void BeginDay(Player& player) {
  std::int64_t today = Today(*player.game);
  if (BookOf(player).day == today) return;
  QuestBook& book = player.State<QuestBook>();
  if (!book.day) return void(book.day = today);
  // Needs yesterday's day and factor, so it must run before both are replaced below. What is added
  // to taken here also counts for the new factor, and late can gather several days.
  for (const Task& task : TasksOf(player, kDaily))
    if (CountOf(player, kDaily, task) == task.finish && book.daily.taken.insert(task.typeId).second)
      AddDaily(player, task.reward, book.late ? *book.late : book.late.emplace());
  // Only the day right before today counts; a gap brings the factor back to 1.
  int done = *book.day == today - 1 ? static_cast<int>(book.daily.taken.size()) : 0;
  book.day = today;
  // Five tasks give 1, six give 2, seven give 3. Counts and taken start empty again.
  book.daily = {.factor = std::max(1, done - kTasksForDouble + 2)};
  // Missions still under way keep their progress overnight.
  for (MissionSlot& slot : book.missions.slots)
    if (slot.isTaken) slot = {};
}

/// What the player has done of it before is there at once, and no news later.
void BeginChapter(Player& player, int chapter) {
  TaskSheet& story = player.State<QuestBook>().story;
  story = {.chapter = chapter};
  // A task for level 10 starts at 10 for a player of level 12, so Advance sees no rise later.
  for (const Task& task : TasksOf(player, kStory)) story.counts[task.typeId] = CountOf(player, kStory, task);
}

void TakeStory(Call& call) {
  std::optional<Reward> reward = TakeTask(call, kStory);
  if (!reward) return TellQuests(call);
  const TaskSheet& story = BookOf(call.player).story;
  // Copied, because story refers to the sheet that BeginChapter overwrites.
  int chapter = story.chapter;
  // TakeTask has already added this task to taken, so equal sizes mean that it was the last one.
  bool isLast = story.taken.size() == TasksOf(call.player, kStory).size();
  if (isLast) {
    reward->spells = Read<std::vector<int>>(StoryChapter(call.player, chapter).Get("spells"));
    // Moving on is also what awards the trophy: TrophiesOf lists the chapters before the current
    // one.
    BeginChapter(call.player, chapter + 1);
  }
  JSONObject told = Grant(call.player, *reward);
  if (isLast) told.Add("trophy", DescribeTrophy(call.player, chapter));
  call.answer.Add("reward", told);
  TellQuests(call);
}

int SlotAskedFor(Call& call) { return call.question.Number("slotId", 1, 3) - 1; }

void ChooseMission(Call& call) {
  int place = SlotAskedFor(call);
  MissionSlot& slot = call.player.State<QuestBook>().missions.slots[place];
  Task mission = TaskById(MissionsFor(call.player, place), call.question.Number("missionId") - kMissionNumbers);
  if (call.player.level < kFirstLevelOfMissions || !DescribeSlot(call.player, place).ContainsKey("choose"))
    return call.Refuse(Error::BadRequest);
  // The count starts at 0 again. A first choice leaves wasChanged false, so one swap remains.
  slot = {.id = mission.typeId, .wasChanged = slot.id != 0};
  TellQuests(call);
}

void TakeMission(Call& call) {
  int place = SlotAskedFor(call);
  MissionSheet& sheet = call.player.State<QuestBook>().missions;
  MissionSlot& slot = sheet.slots[place];
  // For an empty or taken slot the id is 0, and TaskById throws unless a mission has that typeId.
  if (slot.count < TaskById(MissionsFor(call.player, place), slot.id).finish) return call.Refuse(Error::BadRequest);
  slot = {.isTaken = true};
  ++sheet.completed;
  Announce(call.player, {Deed::FinishedMission});
  // All missions pay the same reward from the rules, raised by the trophies won so far; the
  // mission's own reward field isn't used.
  auto reward = Read<Reward>(QuestRules(call.player).Get("missionReward"));
  TrophyBonuses bonuses = TrophyBonusesOf(call.player);
  reward.gold += bonuses.missionGold;
  reward.silver += bonuses.missionSilver;
  call.answer.Add("reward", Grant(call.player, reward));
  TellQuests(call);
}

void TakeMissionsChest(Call& call) {
  JSONObject rules = QuestRules(call.player);
  int& completed = call.player.State<QuestBook>().missions.completed;
  if (completed < rules.GetInt("missionsForChest")) return call.Refuse(Error::BadRequest);
  // Subtracts instead of clearing: of 7 missions with 5 needed, 2 count for the next chest.
  completed -= rules.GetInt("missionsForChest");
  call.answer.Add("reward", OpenPlainChest(call.player, rules.GetObject("chest")));
  TellQuests(call);
}

// For the staff.

template <TaskList list>
void SetTaskCount(Call& call) {
  Task task = TaskById(TasksOf(call.player, list), call.question.Number("typeId"));
  // Leaves no news and announces nothing. For a measured kind, CountOf still tells the player's
  // present state if that is higher.
  call.player.State<QuestBook>().Sheet(list).counts[task.typeId] =
      std::clamp(call.question.Number("count"), 0, task.finish);
  TellQuests(call);
}

template <TaskList list>
void FinishAllTasks(Call& call) {
  for (const Task& task : TasksOf(call.player, list))
    call.player.State<QuestBook>().Sheet(list).counts[task.typeId] = task.finish;
  TellQuests(call);
}

void SetSlotCount(Player& player, int place, int count) {
  MissionSlot& slot = player.State<QuestBook>().missions.slots[place];
  // An empty slot is passed over, since its id would make TaskById throw.
  if (slot.id) slot.count = std::clamp(count, 0, TaskById(MissionsFor(player, place), slot.id).finish);
}

void SetMissionCount(Call& call) {
  SetSlotCount(call.player, SlotAskedFor(call), call.question.Number("count"));
  TellQuests(call);
}

void FinishAllMissions(Call& call) {
  for (int place : {0, 1, 2}) SetSlotCount(call.player, place, INT_MAX);
  TellQuests(call);
}

void RefreshMissions(Call& call) {
  // Frees taken slots as well and allows a new swap, but leaves completed alone.
  call.player.State<QuestBook>().missions.slots = {};
  TellQuests(call);
}

void AddFinishedMissions(Call& call) {
  int& completed = call.player.State<QuestBook>().missions.completed;
  completed = std::max(0, completed + call.question.Number("count", -100, 100));
  TellQuests(call);
}

/// Adds to the progress of a daily task ("type" 1), a story quest (2) or the mission in a slot (3).
void AddToTask(Call& call) {
  QuestBook& book = call.player.State<QuestBook>();
  // The limits keep count plus change within int for a finish of up to about two billion.
  int type = call.question.Number("type", 1, 3), change = call.question.Number("count", -100'000'000, 100'000'000);
  if (type == 3) {
    int place = call.question.Number("taskId", 1, 3) - 1;
    return SetSlotCount(call.player, place, book.missions.slots[place].count + change);
  }
  TaskList list = type == 1 ? kDaily : kStory;
  Task task = TaskById(TasksOf(call.player, list), call.question.Number("taskId"));
  int& count = book.Sheet(list).counts[task.typeId];
  count = std::clamp(count + change, 0, task.finish);
}

void SetUpQuests(Player& player, const JSONObject& keys) {
  if (keys.ContainsKey("quests")) FromJson(keys.Get("quests"), player.State<QuestBook>());
}

const Area quests{
    {{"/api/task", OpenQuests},
     {"/api/task/getReward", TakeDaily},
     {"/api/task/getQuestReward", TakeStory},
     {"/api/task/chooseMission", ChooseMission},
     {"/api/task/getMissionReward", TakeMission},
     {"/api/task/getMissionsReward", TakeMissionsChest},
     {"/api/moder/taskAdd", AddToTask, Who::Moderator, Right::GiveResources},
     {"/api/moder/missionCountAdd", AddFinishedMissions, Who::Moderator, Right::GiveResources},
     {"/api/admin/taskAdd", SetTaskCount<kDaily>, Who::Support},
     {"/api/admin/questAdd", SetTaskCount<kStory>, Who::Support},
     {"/api/admin/missionAdd", SetMissionCount, Who::Support},
     {"/api/admin/taskAddAll", FinishAllTasks<kDaily>, Who::Support},
     {"/api/admin/questAddAll", FinishAllTasks<kStory>, Who::Support},
     {"/api/admin/missionAddAll", FinishAllMissions, Who::Support},
     {"/api/admin/refreshMissions", RefreshMissions, Who::Support},
     {"/api/admin/addMissionsCount", AddFinishedMissions, Who::Support}},
    {.setUpPlayer = SetUpQuests, .asTimePassesFor = BeginDay, .onDeed = CountDeed, .toBadges = CountRewardsThatWait}};

}  // namespace

JSONArray TrophiesOf(const Player& player, const Player* reader) {
  JSONArray trophies;
  // A player in chapter 3 has the trophies of 1 and 2. A reader, if given, only decides the
  // language of the texts.
  for (int chapter = 1; chapter < BookOf(player).story.chapter; ++chapter)
    trophies.Add(DescribeTrophy(reader ? *reader : player, chapter));
  return trophies;
}

TrophyBonuses TrophyBonusesOf(const Player& player) {
  TrophyBonuses sum;
  for (const JSONValue& value : TrophiesOf(player)) {
    JSONObject trophy(value);
    sum.limitSilver += trophy.GetInt("limitSilver");
    sum.keysChance += trophy.GetInt("keysChance");
    sum.missionGold += trophy.GetInt("missionGold");
    sum.missionSilver += trophy.GetInt("missionSilver");
  }
  return sum;
}

JSONObject OpenPlainChest(Player& player, const JSONObject& chest) {
  Game& game = *player.game;
  Reward reward;
  // Rolls until there are three different cards, since a repeated one just overwrites its entry. A
  // player with fewer cards gets all of them, which is also what lets the loop end.
  while (reward.cardExperience.size() < std::min<std::size_t>(3, player.cards.size()))
    reward.cardExperience[player.cards[game.Roll(static_cast<int>(player.cards.size()))].cardId] = chest.GetInt("exp");
  reward.shards[NewCardForShards(player)] = chest.GetInt("particlesCount");
  Announce(player, {Deed::OpenedChest});
  return Grant(player, reward);
}

bool HasDoneSixTasks(const Player& player, std::int64_t day) {
  const QuestBook& book = BookOf(player);
  // For the book's own day the taken tasks are counted. For the day before they are gone, but
  // BeginDay left a factor above 1 if there were six. Older days give false.
  return book.day == day ? book.daily.taken.size() >= kTasksForDouble : book.day == day + 1 && book.daily.factor > 1;
}

}  // namespace practice
