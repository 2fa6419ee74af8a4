/*
 * Stores how far each player is in each lesson, and passes it on to the server and to the
 * `Lessons` facts. A stage that a lesson or the server brings goes through `RaiseStage`, is saved
 * and published, and is told to listeners of `TutorialStageChanged` last. The order of
 * registration decides which lessons count as earlier or later, so the lessons have to be
 * registered before a stage is loaded.
 */
#include "tutorial/TutorialHistory.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "data/Player.h"
#include "engine/system/SettingsStore.h"
#include "net/LoginState.h"
#include "net/Queue.h"
#include "screens/menu/login/UILogin.h"
#include "shell/EventList.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"
#include "tutorial/TutorialBase.h"
#include "tutorial/UITutorial.h"

namespace {

constexpr const char* kCountKey = "Tutorials_count";
constexpr int kMostLessons = 100;  // whatever the server reports

std::string StageKey(int index) { return Format("Tutorial_{1}_{0}", index, Player::id); }
std::string SkipKey(int index) { return Format("Tutorial_Skip_{1}_{0}", index, Player::id); }

/// The stored stages of the player who is logged in become the facts that the other rooms read.
void PublishStages() {
  for (int serial = 1; serial <= TutorialRegistrator::TutorialCount(); ++serial) {
    int index = TutorialRegistrator::GetIndex(serial);
    Lessons::stages[Lesson{index}] = TutorialHistory::GetStage(index);
  }
}

void SaveStages() {
  SettingsStore::Save();
  PublishStages();
}

/// Without saving. False when the stage was reached before.
bool RaiseStage(int index, int stage) {
  // Stage 0 is refused too, so word of a lesson that hasn't begun writes nothing for it. From 20,
  // a 30 is written; 20 and 10 aren't.
  if (stage < 1 || TutorialHistory::GetStage(index) >= stage) return false;
  SettingsStore::SetInt(StageKey(index), stage);
  return true;
}

void TellStage(int index, bool skip, bool notifyServer) {
  // Read back from the store, so the stage must have been raised before this call.
  int stage = TutorialHistory::GetStage(index);
  if (notifyServer) TutorialHistory::SaveTutorialStageAtServer(index, stage, skip);
  EventList::TutorialStageChanged.Raise(index, stage);
}

/// Before a lesson that this game doesn't know come all with a lower index.
std::vector<int> LessonsBefore(int index) {
  int serial = TutorialRegistrator::GetSerialNumber(index);
  std::vector<int> before;
  // The lesson with serial 3 gives the indexes of serials 1 and 2. An unregistered index 7 gives 1
  // to 6 themselves; 250 is cut to 100 and gives 1 to 99.
  for (int i = 1; i < (serial > 0 ? serial : std::min(index, kMostLessons)); ++i)
    before.push_back(serial > 0 ? TutorialRegistrator::GetIndex(i) : i);
  return before;
}

/// At the first word from the server behind a login: a request that told it a stage may have been lost for good. Before
/// and after that an answer may be about somebody else than the game's token, as about a found character.
void TellMissedStage(int step, int substep) {
  static bool wasLoading = true;
  // The exchange puts the present state into `wasLoading` and yields the one before, so this is
  // true just on the call that finds loading over after it was on.
  const bool isFirst = std::exchange(wasLoading, LoginState::loading_in_process) && !wasLoading;
  if (!isFirst || Player::TempUser()) return;
  int serial = TutorialRegistrator::TutorialCount();
  while (serial > 0 && TutorialHistory::GetStage(TutorialRegistrator::GetIndex(serial)) == 0) --serial;
  const int index = TutorialRegistrator::GetIndex(serial), stage = TutorialHistory::GetStage(index);
  // Serials are compared before stages: (4, 1) is ahead of (3, 99), but (3, 20) isn't ahead of (3,
  // 30). A lesson unknown here has serial 0, behind any registered one that has begun.
  if (std::pair(serial, stage) > std::pair(TutorialRegistrator::GetSerialNumber(step), substep))
    TutorialHistory::SaveTutorialStageAtServer(index, stage, TutorialHistory::WasSkipped(index));
}

}  // namespace

void TutorialRegistrator::Register(TutorialBase& tutorial) {
  if (GetIndex(typeid(tutorial)) != 0) throw std::logic_error(TypeName(typeid(tutorial)) + " is registered already");
  tutorials.push_back(&tutorial);
}

int TutorialRegistrator::GetSerialNumber(int id) {
  for (int serial = 1; serial <= TutorialCount(); ++serial)
    if (GetIndex(serial) == id) return serial;
  return 0;
}

int TutorialRegistrator::GetIndex(int serialNumber) {
  return serialNumber >= 1 && serialNumber <= TutorialCount() ? tutorials[serialNumber - 1]->Index : 0;
}

int TutorialRegistrator::GetIndex(const std::type_info& type) {
  for (TutorialBase* tutorial : tutorials)
    if (typeid(*tutorial) == type) return tutorial->Index;
  return 0;
}

TutorialBase* TutorialRegistrator::GetTutorial(int index) {
  int serial = GetSerialNumber(index);
  return serial > 0 ? tutorials[serial - 1] : nullptr;
}

int TutorialHistory::GetStage(int index) { return SettingsStore::GetInt(StageKey(index)); }
bool TutorialHistory::IsComplete(int index, int stage) { return Player::TempUser() || GetStage(index) >= stage; }
bool TutorialHistory::WasSkipped(int index) { return SettingsStore::GetInt(SkipKey(index)) == 1; }

void TutorialHistory::MarkAsComplete(int index, int stage, bool skip, bool notifyServer) {
  // A stage that was reached before ends here, without a save, a request or an event, and without
  // the skip mark.
  if (!RaiseStage(index, stage)) return;
  if (skip) SettingsStore::SetInt(SkipKey(index), 1);
  SaveStages();
  TellStage(index, skip, notifyServer);
}

void TutorialHistory::MarkAsCompleteAll(int index, int stage) {
  // An unregistered index has serial 0, which becomes 1, so the whole list is skipped then.
  int first = std::max(1, TutorialRegistrator::GetSerialNumber(index));
  for (int serial = first; serial <= TutorialRegistrator::TutorialCount(); ++serial) {
    SettingsStore::SetInt(StageKey(TutorialRegistrator::GetIndex(serial)), Lessons::kComplete);
    SettingsStore::SetInt(SkipKey(TutorialRegistrator::GetIndex(serial)), 1);
  }
  SaveStages();
  // The server gets the stage at which the player stopped, listeners get the complete one.
  SkipAllTutorialAtServer(index, stage);
  EventList::TutorialStageChanged.Raise(index, Lessons::kComplete);
}

void TutorialHistory::ResetProgress(int index) {
  // Set directly, since `RaiseStage` refuses to go down.
  SettingsStore::SetInt(StageKey(index), 0);
  SaveStages();
}

void TutorialHistory::LoadTutorialStage(int step, int substep, bool notifyServer) {
  if (UILogin::auth_in_progress) return;
  // The player may be another one now, who hasn't come to the lesson that runs.
  static std::int64_t latestPlayer = 0;
  if (std::exchange(latestPlayer, Player::id) != Player::id && Lessons::IsRunning()) PanelOf<UITutorial>()->Reset();
  PublishStages();
  TellMissedStage(step, substep);
  int count = TutorialRegistrator::TutorialCount();
  // A changed count means that the set of lessons is another one, so the earlier lessons are gone
  // through again even when this stage was reached: one that was put in before it has to become
  // complete.
  if (IsComplete(step, substep) && SaveManager::GetSaveInt(kCountKey, 0) == count) return;

  std::vector<int> raised;
  for (int index : LessonsBefore(step))
    if (RaiseStage(index, Lessons::kComplete)) raised.push_back(index);
  if (RaiseStage(step, substep)) raised.push_back(step);
  SaveManager::SetSaveInt(kCountKey, count);  // which saves the stages too
  PublishStages();
  // Told after all are stored and published, so a listener to the first event already finds the
  // stages of the others.
  for (int index : raised) TellStage(index, false, notifyServer);
}

void TutorialHistory::SaveTutorialStageAtServer(int stage, int substage, bool skip) {
  RequestOf<TutorialHistoryRequest>()->Send(stage, substage, skip);
}

void TutorialHistory::SkipAllTutorialAtServer(int stage, int substage) {
  RequestOf<TutorialHistoryRequest>()->SendSkipAll(stage, substage);
}
