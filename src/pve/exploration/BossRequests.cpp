/*
 * Asks the server for the boss map, for a single boss and for the bosses that drop an item. The
 * public calls of ExplorationRequest all end in Load, which notes the player's progress in Bosses,
 * hands on the raid and fills the map panel, and opens it unless only the data was wanted. The
 * requests are coroutines, so the player may have gone elsewhere by the time an answer is handled.
 */
#include "pve/exploration/BossRequests.h"

#include "data/Lessons.h"
#include "net/Queue.h"
#include "net/Raised.h"
#include "pve/PanelLoading.h"
#include "pve/exploration/UIBossPreview.h"
#include "pve/exploration/UIExploration.h"
#include "pve/raids/UIRaid.h"
#include "screens/menu/hub/UIMainBackground.h"
#include "shell/EventList.h"
#include "shell/StateMachine.h"
#include "shop/UIPremiumEnd.h"
#include "ui/toolkit/controls/BlockScreen.h"

namespace {

/// Writes how far the player has come. An empty map leaves them in their chapter.
void NoteProgress(const std::vector<BossPtr>& bosses) {
  // Counts from scratch and relies on the order of the list: the last boss with stars becomes
  // lastBeatenId, and the first without any sets the chapter. Ids 1 to 4 with stars 3, 1, 0, 0
  // give beaten 2, lastBeatenId 2 and the chapter of boss 3. When all are beaten, the last boss
  // sets the chapter.
  Bosses::beaten = Bosses::lastBeatenId = 0;
  Bosses::stars.clear();
  BossPtr next;
  for (const BossPtr& boss : bosses) {
    Bosses::stars[boss->boss_id] = boss->stars;
    if (boss->stars == 0 && !next) next = boss;
    if (boss->stars < 1) continue;
    Bosses::lastBeatenId = boss->boss_id;
    ++Bosses::beaten;
  }
  if (!bosses.empty()) Bosses::chapter = (next ? next : bosses.back())->chapter;
  Bosses::areKnown = true;
}

BossPtr ReadBoss(const JSONObject& json) { return std::make_shared<BossData>(json); }

}  // namespace

void ExplorationRequest::Send(bool data_only) {
  Load(Get("/api/pvp/bosses", {{"dataOnly", data_only ? "1" : "0"}}), data_only ? kRead : kReadResend, data_only);
}

Routine ExplorationRequest::SendForLoaded() {
  // Load raises in_process before its first wait, so the loop below can follow the request to its
  // end, whether it brought a map or not.
  Send(true);
  while (in_process) co_await NextFrame();
  if (auto map = ShownPanelOf<UIExploration>()) {
    map->Set();
    map->UpdateRaidData();
    // It opened before anything was known of the loaded player, whose lesson may begin there. What they have tapped
    // since then would break it off.
    while (!ActionManager::IsIdle()) co_await NextFrame();
    // The state is checked again because the player may have left the map during the wait. The
    // event is raised by hand since the state itself doesn't change.
    if (StateMachine::State() == GameState::Exploration) EventList::ChangeState.Raise(GameState::Exploration);
  }
}

void ExplorationRequest::SendLastPremiumUpdateRequest() {
  // Asks the server for the full answer, yet passes true for data_only so that the map doesn't
  // open.
  Load(Get("/api/pvp/bosses", {{"dataOnly", "0"}}), kRead, true);
}

void ExplorationRequest::SendCloseChapter() { Load(Get("/api/admin/closeChapter"), kWrite, false); }

Routine ExplorationRequest::Load(ApiCall call, ExchangeKind kind, bool data_only) {
  // Tied to the scope, so the flag is also released by the early returns; SendForLoaded would
  // otherwise wait on.
  Raised busy{in_process};
  Answer answer =
      co_await Exchange(call, kind, WithPanels({"UIExploration", "CommonPanelHeader", "CommonPanelFooter_v05"}));
  // A refusal has no map, and must not be read as an empty one.
  if (!answer || (answer.ContainsKey("error") && !answer.ContainsKey("bosses"))) co_return;
  while (!data_only && UIMainBackground::IsFlying()) co_await NextFrame();

  UIExploration::PanelData data;
  for (const JSONValue& boss : answer.GetArray("bosses")) data.boss_data.push_back(ReadBoss(JSONObject(boss)));
  NoteProgress(data.boss_data);
  if (answer.ContainsKey("lastPremium") && Lessons::IsComplete(Lesson::MainMenu))
    UIPremiumEnd::Set(answer.GetObject("lastPremium"));
  // Asked after the waits above. If the player has moved on, the panel still takes the data, but
  // the state isn't switched under them.
  data_only |= StateMachine::HasMovedOn();
  UIRaid::SetData(RaidData(answer.GetObject("raid")));
  RaidTimeManager::Set();
  UIExploration::Instance()->Set(std::move(data), data_only);
  if (!data_only) StateMachine::SetState(GameState::Exploration);
}

Routine BossPreviewRequest::SendBossView(int id) {
  Answer answer = co_await Exchange(Get("/api/pvp/boss", {{"bossId", id}}), kRead);
  if (!answer) co_return;
  JSONObject pvp = answer.GetObject("pvp");
  // Without "pvp" the map is requested instead; a "pvp" that names no boss leads to the request to
  // enter a fight.
  if (!pvp) co_return Queue(RequestTypes::Exploration);
  if (!pvp.ContainsKey("bossInfo")) co_return Queue(RequestTypes::FightEnter);
  PanelOf<UIBossPreview>()->Set(ReadBoss(pvp.GetObject("bossInfo")));
  StateMachine::SetState(GameState::BossPreview);
}

Routine BossWithItemRequest::Send(int itemId, Completion onComplete) { return Ask(itemId, std::move(onComplete), {}); }

Routine BossWithItemRequest::SendBeside(int itemId, Completion onComplete) {
  return Ask(itemId, std::move(onComplete), {.beside = true, .answered = Frees::Nothing, .unanswered = Frees::Nothing});
}

Routine BossWithItemRequest::Ask(int itemId, Completion onComplete, ExchangeOptions options) {
  Answer answer = co_await Exchange(Get("/api/pvp/bossItemMax", {{"itemId", itemId}}), kRead, options);
  // A failure lifts the block for either caller. After a good answer, only a queued request with a
  // callback lifts it; one sent beside the queue leaves it alone.
  if (!answer || (onComplete && !options.beside)) BlockScreen::SetBlock(false);  // also when the answer names no boss
  JSONObject pvp = answer.GetObject("pvp");
  // The callback runs only when a first boss is named. ReadBoss makes a record even from a missing
  // "bossInfo2", so the second pointer isn't null and has to be checked by its id.
  if (pvp.ContainsKey("bossInfo") && onComplete)
    onComplete(ReadBoss(pvp.GetObject("bossInfo")), ReadBoss(pvp.GetObject("bossInfo2")));
}
