/*
 * Keeps the quest lists of the last answer in static members and draws one tab of them at a time.
 * Set stores the lists and has the menu choose a tab; ChangeTab then points panel_data at that
 * tab's list and refills the rows, the texts and the progress bar from it. Lookups by id and
 * TakeReward read panel_data too, so they know only the tab that is open. Taking a reward changes
 * nothing here: it queues a request, and fresh lists come in through Set.
 */
#include "pve/quests/UIQuests.h"

#include <ranges>

#include "app/hud/CommonGameNotification.h"
#include "data/ArtCollection.h"
#include "data/Lessons.h"
#include "net/Queue.h"
#include "pve/quests/DailyQuestReward.h"
#include "pve/quests/QuestRequest.h"
#include "shell/AdminMode.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/dialogs/BackShadow.h"
#include "ui/toolkit/dialogs/HelpData.h"
#include "ui/toolkit/layout/ScreenResizer.h"

void UIQuests::OnCreated() {
  tableShadow->target = my_scroll_view->object().panel();
  // ScrollToTop works out the list's place from the window's size, so another screen size makes
  // the old place wrong.
  Hear(ScreenResizer::OnScreenResize, [this] { ResetScroll(); });
}

void UIQuests::OnEnabled() {
  closeTutorial->SetActive(false);
  adminPanel->SetActive(IsAdminMode());
  ResetScroll();
}

void UIQuests::OnDisabled() {
  closeTutorial->SetActive(false);
  CloseTrophyDetailedView();
}

/// Who left the phone on this screen for the night finds the tasks of the new day. A lesson points at those it knows.
void UIQuests::OnPause(bool paused) {
  if (!paused && StateMachine::State() == GameState::QuestDaily && !Lessons::IsRunning())
    Queue(RequestTypes::QuestDaily);
}

// The tabs.

void UIQuests::Set(PanelData daily_data, PanelData story_data, std::optional<MissionsData> missions_data) {
  // With panel_data cleared, ChangeTab gets past its early return even when the same tab is chosen
  // again. Otherwise the new lists would be stored while the rows still showed the old ones.
  panel_data = nullptr;
  daily_panel_data = std::make_shared<PanelData>(std::move(daily_data));
  story_panel_data = std::make_shared<PanelData>(std::move(story_data));
  missions_panel_data = std::move(missions_data);
  bool hasMissions = DailyQuestMenu::AreMissionsOpen() && missions_panel_data;
  quest_menu->Set(story_panel_data->quest_rewards_count, daily_panel_data->quest_rewards_count,
                  hasMissions ? missions_panel_data->mission_rewards_count : 0);
  // The requested tab is read and reset in one step, so it counts for one opening. After
  // SetTabBeforeSet(1) this call opens the daily tab; with -1 the tab kept in the save is used, or
  // 0, the story.
  int tab = std::exchange(saved_tab, -1);
  quest_menu->ChooseMenuItem(tab != -1 ? tab : SaveManager::GetSaveInt(SaveManager::Keys::QuestsTab, 0));
}

void UIQuests::ChangeTab(int num) {
  // This stands before the early return, so the header of an empty story is switched even if the
  // tab itself doesn't change.
  if (num == StoryTab && story_panel_data && story_panel_data->quests.empty()) {
    quest_menu->header_type_story->SetActive(false);
    quest_menu->header_type_story_noQuests->SetActive(true);
  }
  // Choosing the open tab again does nothing while it has data. Without data the call goes on, so
  // a tab that was empty can fill up later.
  if (num == CurrentTab && panel_data) return;
  CurrentTab = num;
  SaveManager::SetSaveInt(SaveManager::Keys::QuestsTab, num);
  missions->SetActive(num == MissionsTab && missions_panel_data);
  my_scroll_view->SetActive(num != MissionsTab);
  tableShadow->SetActive(num != MissionsTab);
  my_scroll_view->SetEnabled(num != DailyTab);

  // The pointer is shared, not the list copied, so panel_data and the tab's own member are the
  // same object. For the missions it stays null until the next step.
  panel_data = num == StoryTab ? story_panel_data : num == DailyTab ? daily_panel_data : nullptr;
  // Missions have no quest rows. A PanelData with just the two progress numbers lets the bar below
  // treat all tabs alike; its quest list stays empty.
  if (num == MissionsTab && missions_panel_data) {
    panel_data = std::make_shared<PanelData>(PanelData{.progress_current = missions_panel_data->completed,
                                                       .progress_max = missions_panel_data->completeReward});
    missions->Set(*missions_panel_data);
  }
  // A tab whose data hasn't come gets an empty bar, and its rows and texts are left as they were.
  if (!panel_data) return progressBar->Set(0, 0);
  if (num == StoryTab) SetTrophy(panel_data->trophy);
  if (num == DailyTab) SetBonusText(panel_data->progress_current);
  if (num != MissionsTab) UpdateScrolls();
  progressBar->Set(panel_data->progress_current, panel_data->progress_max);
}

void UIQuests::SetRate(int factor) {
  // A factor outside 1 to 3 keeps the present picture.
  if (factor >= 1 && factor <= 3) bonus_sprite->SetArt(Format("pve/factor-{0}", factor));
}

void UIQuests::SetBonusText(int progress) {
  // The stored factor speaks of today, while the progress decides what is promised for tomorrow.
  int factor = panel_data->task_factor;
  std::string today = factor == 2   ? Loc::Get("Сегодня двойная награда") + "\n"
                      : factor == 3 ? Loc::Get("Сегодня тройная награда") + "\n"
                                    : "";
  // At 5 the text still asks for six tasks, at 6 it promises the double reward and asks for one
  // more, and from 7 on it promises the triple one.
  std::string tomorrow = progress <= 5 ? Loc::Get("Выполни 6 заданий, и завтра награда удвоится!")
                         : progress == 6
                             ? Loc::Get("Завтра двойная награда! Выполните еще 1 задание и завтра награда утроится")
                             : Loc::Get("Завтра тройная награда!");
  description_label_daily->SetText(today + tomorrow);
}

void UIQuests::SetTrophy(const std::optional<TrophyData>& trophy) {
  if (!trophy) return;
  trophy_avatar->SetArt(ArtCollection::GetCardAvatar(trophy->card_id));
  trophyDescriptionLabel->SetText(Format(Loc::Get("quest_story_heading"), trophy->name));
}

void UIQuests::ShowTrophyDetailedView() {
  // Reads the story's own list instead of panel_data, so it doesn't depend on the tab that is
  // open.
  if (!story_panel_data || !story_panel_data->trophy) return;
  PlayClick();
  trophyDetailedView->Set(*story_panel_data->trophy);
  trophyDetailedView->SetActive(true);
}

// The list.

void UIQuests::UpdateScrolls() {
  constexpr int kMostRows = 8;
  SetRate(panel_data->task_factor);
  // Quests after the eighth get no row: GetQuestDataWithId still finds them, but GetQuestObject
  // and GetFirstCompleteQuest don't. Each row takes table_quest_offset, so eight rows at 85 are
  // 680 high.
  quest_scrolls.Stack(panel_data->quests | std::views::take(kMostRows),
                      [&](DailyQuestScroll& row, const QuestData& task) {
                        row.Set(task);
                        SetIconToQuest(*row.icon_container, task, CurrentTab);
                        return table_quest_offset;
                      });
  ResetScroll();
}

void UIQuests::SetIconToQuest(Sprite& container, const QuestData& q_data, int tab) {
  container.SetArt(UIQuestIcon::Of(q_data, tab));
}

void UIQuests::ResetScroll() {
  // A hidden screen can skip this, because OnEnabled calls it again. The earlier routine is
  // stopped first, so that two don't move the list at once.
  if (!IsActive()) return;
  scrolling.Stop();
  scrolling = ScrollToTop();
}

/// The note under the list stands at the lower edge, unless the rows push it down.
Routine UIQuests::ScrollToTop() {
  // Waits until the changes made during this frame, such as new rows, are in place before anything
  // is measured.
  co_await FrameEnd();
  Object& list = my_scroll_view->object();
  Area window = list.panel()->ClipArea();
  // With a window top of 300, both positions at 0 and an offset of 85 this gives 257.5, which is
  // cut to 257 below, so the list rests on whole units.
  float top = window.top + list.position.y - table_root->position.y - table_quest_offset / 2;
  // Where the top lies depends on the screen's height, so the layout can't put the list there.
  if (!std::exchange(isListPlaced, true)) my_scroll_view->MoveBy({0, std::trunc(top) - list.position.y});
  // The first call has already jumped to this place, so the glide is seen only on later ones.
  Spring::Begin(list, {list.position.x, std::trunc(top)}, 10);
  float rows = table_quest_offset * static_cast<float>(quest_scrolls.Count());
  // In a window 600 high, three rows take 255 and the note stands at -515; eight rows take 680 and
  // push it to -680.
  info->position = {0, -std::max(rows, window.Height() - table_quest_offset)};
}

// The pointer leads into the present list. Don't keep it past the next Set or ChangeTab, which may
// let that list go.
const QuestData* UIQuests::GetQuestDataWithId(int id) {
  if (!panel_data) return nullptr;
  auto found = std::ranges::find(panel_data->quests, id, &QuestData::type_id);
  return found == panel_data->quests.end() ? nullptr : &*found;
}

Ref<DailyQuestScroll> UIQuests::GetFirstCompleteQuest() {
  for (int i = 0; i < quest_scrolls.Count(); ++i)
    if (quest_scrolls.At(i).my_data.can_complete()) return quest_scrolls.At(i);
  return nullptr;
}

Ref<DailyQuestScroll> UIQuests::GetQuestObject(int id) {
  for (int i = 0; i < quest_scrolls.Count(); ++i)
    if (quest_scrolls.At(i).my_data.type_id == id) return quest_scrolls.At(i);
  return nullptr;
}

Ref<DailyQuestReward> UIQuests::reward() { return PanelOf<DailyQuestReward>(); }

void UIQuests::RemoveBanner(int kind, int id) {
  if (auto banner = PanelOf<CommonGameNotification>()) banner->RemoveNotifFromPool(kind, id);
}

void UIQuests::TakeReward(int id) {
  const QuestData* task = GetQuestDataWithId(id);
  // An unknown id, a reward already taken or an unfinished task sends nothing. On the missions tab
  // the lookup finds no quest, so the choice below is only between daily and story.
  if (!task || task->received || !task->can_complete()) return;
  RemoveBanner(CurrentTab == DailyTab ? 1 : 2, id);
  if (CurrentTab == DailyTab) Queue("TAKE_DAILY_QUEST_REWARD", &QuestRequest::SendFinishDaily, id);
  else Queue("TAKE_STORY_QUEST_REWARD", &QuestRequest::SendFinishStory, id);
}

// Buttons.

void UIQuests::OnInfo() { Taps::Help("information_quest", "СПРАВКА_ЗАДАНИЯ", HelpData::questInfoServer); }

void UIQuests::OnMissonInfo() { Taps::Help("information_mission", "СПРАВКА_МИССИИ", HelpData::missionInfoServer); }

void UIQuests::OnClose() {
  // While the reward is on show, closing is ignored, so the screen can't vanish from under it.
  if (ShownPanelOf<DailyQuestReward>()) return;
  Taps::CloseTo({GameState::Exploration, GameState::FightPvPWait_v02, GameState::FightTournament, GameState::Clan,
                 GameState::ChampionshipEnter});
}

void UIQuests::OnBackShadowClose() {
  // A tap on the shadow goes through OnClose and so obeys the same check as the button.
  BackShadow::OnCustomScreensBackShadow([screen = Ref(this)] { screen->OnClose(); });
}

void UIQuests::OnADMINCompleteAll() {
  if (CurrentTab == StoryTab) Queue("ADMIN_GET_STORY_ALL", &QuestRequest::SendADMINgotStoryAll);
  if (CurrentTab == DailyTab) Queue("ADMIN_GET_DAILY_ALL", &QuestRequest::SendADMINgotDailyAll);
  if (CurrentTab == MissionsTab) Queue("ADMIN_GET_MISSIONS_ALL", &QuestRequest::SendADMINgotMissionAll);
}

void UIQuests::OnAdminShowTROPHYScreen() {
  // A made-up trophy goes through the same two SetTrophy calls that take real data, and no request
  // is queued.
  TrophyData sample;
  sample.chapter_name = "Глава такая-то";
  sample.name = "Голова Тролля";
  sample.card_id = 15;
  sample.limitSilver = sample.missionSilver = 100;
  sample.keysChance = 10;
  sample.missionGold = 2;
  SetTrophy(sample);
  reward()->SetTrophy(sample);
  reward()->ShowWithTrophy();
}
