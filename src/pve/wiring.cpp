/*
 * Connects the map, raid and quest screens to the rest of the program, which reaches them through
 * hooks, queue entries and events. Panels are announced to the pool, and small functions are
 * stored in shared hook objects to be called later. WireAdventures is the one entry point from
 * outside and runs the three groups in turn.
 */
#include "pve/wiring.h"

#include "app/hud/Hooks.h"
#include "app/navigation/StateTable.h"
#include "app/services/PushNotificationsManager.h"
#include "app/services/Services.h"
#include "cards/collection/SquadRequests.h"
#include "cards/collection/screen/UICardColl.h"
#include "net/Hooks.h"
#include "net/Queue.h"
#include "net/session/MainStateEvents.h"
#include "pve/exploration/BossRequests.h"
#include "pve/exploration/UIBossPreview.h"
#include "pve/exploration/UIExploration.h"
#include "pve/presents/UIAchievements.h"
#include "pve/presents/UIPresent.h"
#include "pve/quests/DailyQuestReward.h"
#include "pve/quests/QuestRequest.h"
#include "pve/quests/UIQuests.h"
#include "pve/raids/UIRaid.h"
#include "pve/raids/UIRaidSquad.h"
#include "reward/widgets/RewardSplashes.h"
#include "shell/StateMachine.h"

namespace {

using QueueEntry = ActionManager::RequestClass;

void OpenMap() { RequestOf<ExplorationRequest>()->Send(false); }

void WireMap() {
  PanelPool::Announce<UIExploration>();
  PanelPool::Announce<UIBossPreview>();
  NetHooks::answers.chapters = UIExploration::SetChapterNames;
  NetHooks::start.loadExploration = [] {
    // The map is reset only if its panel has been built; otherwise there is nothing old to clear.
    // The request goes out in both cases.
    if (auto map = BuiltPanelOf<UIExploration>()) map->ResetScreen();
    RequestOf<ExplorationRequest>()->SendForLoaded();
  };
  NetHooks::start.isExplorationLoading = [] { return ExplorationRequest::in_process; };
  NetHooks::start.openExploration = OpenMap;
  ActionManager::SendsWith(RequestTypes::Exploration, [](const QueueEntry&) { OpenMap(); });
  // The entry must carry the boss id as its first int parameter, as it is read without a check.
  ActionManager::SendsWith(RequestTypes::FightBossPreview, [](const QueueEntry& entry) {
    RequestOf<BossPreviewRequest>()->SendBossView(entry.V_int_params[0]);
  });
}

void WireRaids() {
  PanelPool::Announce<UIRaid>();
  PanelPool::Announce<UIRaidSquad>();
  Services::Announce<RaidTimeManager>();
  StateCalls::all.updateRaidData = [] { UIExploration::Instance()->UpdateRaidData(); };
  // Zero stands for no raid under way.
  NoticeSources::all.raidEnd = [] { return UIRaid::raidData.IsRun() ? UIRaid::raidData.time : 0; };
  // The raid data is stored before the time manager is set.
  MainStateEvents::raid.SubscribeForever([](const JSONObject& raid, const Answer& answer) {
    UIRaid::SetData(RaidData(raid));
    RaidTimeManager::Set();
    int raiding = raid.GetInt("raidDeckId");
    // An answer older than the player's latest squad change must not undo it: if squad 2 was just
    // chosen and an earlier answer still says 1, 2 stays. An equal number needs no redraw either.
    if (raiding == UIRaidSquad::squadNumber || squadChanges.AreNewerThan(answer)) return;
    UIRaidSquad::squadNumber = raiding;
    // Only a collection that is on show is redrawn.
    if (auto squads = ShownPanelOf<UICardColl>()) squads->ScreenUpdate();
  });
}

void WireQuests() {
  PanelPool::Announce<UIQuests>();
  PanelPool::Announce<UIQuestMissionsChooseScreen>();
  PanelPool::Announce<DailyQuestReward>();
  HudHooks::screens.questsTab = UIQuests::SetTabBeforeSet;
  HudHooks::banner.questIcon = [](const HudHooks::Banner::Quest& news) {
    // The banner brings its own small quest type, so the three fields the icon is given are copied
    // into a QuestData.
    QuestData quest;
    quest.type_id = news.type_id;
    quest.used_id = news.used_id;
    quest.used_id2 = news.used_id2;
    return UIQuestIcon::Of(quest, news.isDaily ? UIQuests::DailyTab : UIQuests::StoryTab);
  };
  ActionManager::SendsWith(RequestTypes::QuestDaily, [](const QueueEntry&) { RequestOf<QuestRequest>()->Send(false); });
  // Finishing needs the quest's id as the entry's first int parameter.
  ActionManager::SendsWith(RequestTypes::QuestDailyFinish, [](const QueueEntry& entry) {
    RequestOf<QuestRequest>()->SendFinishDaily(entry.V_int_params[0]);
  });
}

}  // namespace

void WireAdventures() {
  WireMap();
  WireRaids();
  WireQuests();
  PanelPool::Announce<UIPresent>();
  PanelPool::Announce<UIAchievements>();
}
