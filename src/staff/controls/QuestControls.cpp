// The staff's controls on tasks and missions. Only layouts name them.

#include "data/Player.h"
#include "net/Queue.h"
#include "pve/quests/QuestRequest.h"
#include "pve/quests/QuestWidgets.h"
#include "pve/quests/UIQuestMissions.h"
#include "pve/quests/UIQuests.h"
#include "shell/AudioManager.h"
#include "staff/ModerControllsRequest.h"
#include "staff/controls/FoldedEdit.h"

namespace {

// The values go out in the request as they are, counting from 1, so their order must stay.
enum QuestType { kDailyTask = 1, kStoryQuest, kMission };

void ScreenUpdate() { Queue("QUEST_UPDATE", &QuestRequest::Send, false); }

}  // namespace

/// Adds to the progress of the row that it stands on.
class RevealModerQuestBaseControlls : public FoldedEdit {
public:
  // Derived classes supply only SendRequest; the order of sound, request and refresh is fixed in
  // OnApply. The refresh is queued even when SendRequest returns without sending.
  FIELDS(RevealModerQuestBaseControlls, OnApply)

  void OnApply() {
    PlayClick();
    SendRequest();
    ScreenUpdate();
  }

private:
  virtual void SendRequest() = 0;
};

class RevealModerQuestControlls : public RevealModerQuestBaseControlls {
  void SendRequest() override {
    int taskId = object().GetAbove<DailyQuestScroll>()->my_data.type_id, tab = UIQuests::CurrentTab;
    // Past this check the tab is one of the two, so below, whatever isn't a story quest must be a
    // daily task.
    if (tab != UIQuests::StoryTab && tab != UIQuests::DailyTab) return;
    Queue("MODER_CHANGE_QUST", &ModerControllsRequest::SendQuestChanges, taskId, Count(),
          tab == UIQuests::StoryTab ? kStoryQuest : kDailyTask, {});
  }
};

class RevealModerMissionControlls : public RevealModerQuestBaseControlls {
  UIQuestMissions_Item& Slot() const { return *object().GetAbove<UIQuestMissions_Item>(); }

  // Replaces the usual condition so that a slot which holds an offer shows no controls.
  void Reveal() override { SetObjects(Player::CheckRights() && !Slot().isOffer); }
  void SendRequest() override {
    // Missions are named by their slot, where quests use the type's id. Slot 0 sends nothing.
    if (int slot = Slot().currentData.slotId)
      Queue("MODER_CHANGE_MISSION", &ModerControllsRequest::SendQuestChanges, slot, Count(), kMission, {});
  }
};

/// One completed mission more, or one less.
class RevealModerMissionsControlls : public RevealObject {
public:
  FIELDS(RevealModerMissionsControlls, OnPlus, OnMinus)

  void OnPlus() { Change(1); }
  void OnMinus() { Change(-1); }

private:
  // One request serves both buttons; the sign of the count tells adding from taking away.
  static void Change(int count) {
    PlayClick();
    Queue("MODER_PLUS_COMPLETE_MISSIONS", &ModerControllsRequest::SendChangeCompleteMissions, count, {});
    ScreenUpdate();
  }
};

LAYOUT_COMPONENT(RevealModerQuestControlls)
LAYOUT_COMPONENT(RevealModerMissionControlls)
LAYOUT_COMPONENT(RevealModerMissionsControlls)
