/*
 * Leads from the main menu to the quest screen, where the player takes a daily reward and one from
 * the story tab, then says farewell and checks for a starter pack. The parts call one another from
 * Run steps, so tasks are looked up only after the quest screen has opened. DailyTaken is the one
 * stage saved on the way, and a restart after it skips the daily reward.
 */
#include "tutorial/lessons/TutorQuest.h"

#include "net/ActionManager.h"
#include "pve/quests/UIQuests.h"
#include "screens/menu/hub/UIMainMenu.h"
#include "shell/EventList.h"
#include "shell/StateMachine.h"
#include "shop/starter/UIStarterPack.h"
#include "tutorial/UITutorial.h"

namespace {

constexpr Vec2 kQuestBubble = UITutorialNarrator::bubbleBasePosition - Vec2{0, 400};
Vec2 NarratorRaisedBy(float height) { return UITutorialNarrator::narratorBasePosition + Vec2{0, height}; }

// The null test comes first, so callers can pass on whatever a lookup returned. A finished task
// that was already paid out doesn't count.
bool HasRewardWaiting(const Ref<DailyQuestScroll>& task) {
  return task && task->my_data.can_complete() && !task->my_data.received;
}

}  // namespace

TutorQuest::TutorQuest(UITutorial& main) : TutorialBase(main, Lesson::Quest) {
  On(EventList::ChangeState, [this](GameState state) {
    if (state == GameState::MainMenu && !IsComplete() && Lessons::IsComplete(Lesson::Arena)) TryStart();
  });
}

void TutorQuest::Run() { OpenQuests(); }

void TutorQuest::OpenQuests() {
  Ref<UIMainMenu> menu = PanelOf<UIMainMenu>();
  Hole quests = MakeHole({.target = menu->quest_btn, .size = {150, 150}, .action = [this, menu] {
                            menu->OnQuests();
                            Report(TutorialSteps::STEP14_QUESTS);
                          }});
  UIQuests::saved_tab = UIQuests::DailyTab;
  script.Block().Blur().Narrate({"tutorial_14_quest"}, NarratorRaisedBy(150), kQuestBubble);
  script.Press(quests, {-10, -10}, Mirror::Horizontal).Unblur().HideNarrator();
  script.UntilState(GameState::QuestDaily).Wait(0.5f);
  script.Blur().Narrate({"tutorial_14_daily"}, NarratorRaisedBy(50), kQuestBubble).Tap();
  // The stage is read while the script is being built, not when this step runs. That holds because
  // nothing queued before it saves a stage.
  script.Run([this, isTaken = HasReached(DailyTaken)] { isTaken ? GoToStory() : TakeDailyQuest(); });
}

void TutorQuest::TakeDailyQuest() {
  Ref<DailyQuestScroll> task = PanelOf<UIQuests>()->GetFirstCompleteQuest();
  // Without a reward to take, the lesson moves on and leaves DailyTaken unsaved; otherwise the
  // player would be pointed at a button with nothing to give.
  if (!HasRewardWaiting(task)) return GoToStory();
  Hole take = MakeHole({.target = task->button, .size = {750, 100}, .action = [this, task] {
                          task->OnTake();
                          Report(TutorialSteps::STEP14_DAILY);
                        }});
  script.Press(take, {10, -10}).Save(DailyTaken).Unblur().HideNarrator();
  // The block comes off only while the reward screen is up, so the player can close it, and
  // returns with the daily quests.
  script.UntilState(GameState::RewardTemp).Unblock().UntilState(GameState::QuestDaily).Block();
  script.Run([this] { GoToStory(); });
}

void TutorQuest::GoToStory() {
  Ref<DailyQuestMenu> tabs = PanelOf<UIQuests>()->quest_menu;
  Hole story = MakeHole({.target = tabs->menu_labels[UIQuests::StoryTab], .size = {260, 110}, .action = [this, tabs] {
                           tabs->OnButton0();
                           Report(TutorialSteps::STEP14_STORY);
                         }});
  script.HideNarrator().Block().Blur().Narrate({"tutorial_14_story"}, NarratorRaisedBy(50), kQuestBubble);
  script.Press(story, {20, -10}).Unblur().HideNarrator().Run([this] { LastQuest(); });
}

void TutorQuest::LastQuest() {
  constexpr int kFirstArenaFight = 77;
  script.Wait(0.5f);
  // The lookup happens after the story tab has been pressed. If the quest is missing, unfinished
  // or already paid out, this block is left out and the farewell follows.
  if (Ref<DailyQuestScroll> task = PanelOf<UIQuests>()->GetQuestObject(kFirstArenaFight); HasRewardWaiting(task)) {
    script.Blur().Press(MakeHole({.target = task, .size = {750, 100}, .action = [task] { task->OnTake(); }}),
                        {10, -10});
    script.Unblur().UntilState(GameState::RewardTemp).Unblock().UntilState(GameState::QuestDaily);
  }
  script.Run([this] { TutorialComplete(); });
}

void TutorQuest::TutorialComplete() {
  // Saved before the farewell, so that leaving in the middle of it doesn't bring the whole lesson
  // back.
  script.Save(Lessons::kComplete).Block().Blur();
  script.Narrate({"tutorial_14_finish", "tutorial_14_finish_4", "tutorial_14_finish_3"}, NarratorRaisedBy(0),
                 UITutorialNarrator::bubbleBasePosition);
  script.Tap().Unblur().HideNarrator().Wait(0.5f).Unblock();

  // The answer opens the starter pack, unless there is none for this player.
  auto isPackShown = [] { return StateMachine::State() == GameState::StarterPack; };
  script.Run(UIStarterPack::UpdateSale);
  // The second condition lets players without a pack through: the wait ends once no such request
  // is pending.
  script.Until([=] { return isPackShown() || !ActionManager::HasRequest("UPDATE_MAIN_DATA"); });
  script.Run([=, this] {
    if (isPackShown()) Report(TutorialSteps::STEP14_STARTER_PACK);
  });
  script.Reset();
}
