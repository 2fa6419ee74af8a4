/*
 * Checks how daily tasks, story quests, missions, presents and achievements are counted, shown and
 * paid. Progress is made on the server, by Announce, by a fight or by a staff request, and the
 * client learns of it with its next /api/task, which some tests queue themselves. Tests of the
 * screens use an Adventurer, those of the server's accounts a Visitor, and Other("hero") asks as
 * the same player from outside the client. Days pass by moving the practice clock. Several tests
 * lose or delay an answer to see that a reward is still paid, and paid once.
 */
#include <gmock/gmock.h>

#include "app/hud/CommonGameNotification.h"
#include "app/services/SocialPlatforms.h"
#include "fight/ArenaWorld.h"
#include "net/Queue.h"
#include "practice/Deed.h"
#include "practice/Visitor.h"
#include "practice/arena/Arena.h"
#include "practice/fight/Fights.h"
#include "practice/fight/Referee.h"
#include "practice/pve/Quests.h"
#include "pve/Adventurer.h"
#include "pve/presents/UIAchievements.h"
#include "pve/presents/UIPresent.h"
#include "pve/quests/DailyQuestReward.h"
#include "pve/quests/UIQuests.h"
#include "shell/AudioManager.h"

using practice::Deed;

namespace {

/// Against four new cards, on the server alone.
void WinInTheArena(Adventurer& world) {
  practice::Player& me = world.Me();
  // The fight runs without the client. Its outcome is not checked here: a loss would show later,
  // as a task that stays unfinished.
  auto novice = AsFighter(world.Practice(), 1, "Novice", {{.cardId = 1}, {.cardId = 14}, {.cardId = 2}, {.cardId = 5}});
  practice::Fighter own = AsFighter(me);
  own.spells.clear();
  BeginFight(world.Practice(), own, novice, {.mode = "arena"}).PlayOut();
  // Frees the player for the next fight, as this is called several times in a row.
  LeaveFight(me);
}

}  // namespace

TEST(Quests, EachThatTheServerGivesHasAPicture) {
  Adventurer world("veteran");
  const JSONObject quests = world.Practice().Data("quests");
  auto check = [](const JSONArray& tasks, int tab) {
    for (const QuestData& task : ReadList<QuestData>(tasks))
      EXPECT_NE(UIQuestIcon::Of(task, tab), "") << "of type " << task.type_id << " on tab " << tab;
  };
  // A day is itself a list, so its value is turned into text and parsed as an array.
  for (const JSONValue& day : quests.GetArray("days")) check(JSONArray::Parse(day.ToString()), UIQuests::DailyTab);
  for (const JSONObject& chapter : ReadList<JSONObject>(quests.GetArray("story")))
    check(chapter.GetArray("quests"), UIQuests::StoryTab);
}

TEST(Quests, ArenaWinsFinishATaskAndTheNextDayHasNewOnes) {
  Adventurer world("veteran");
  world.OpenQuests().Tap("UIQuests/daily");
  int goal = UIQuests::GetQuestDataWithId(10)->progress_goal, gold = UIQuests::GetQuestDataWithId(10)->reward_gold;
  world.Tap("UIQuests/story");
  // Stops one win short: with a goal of 3, two wins are made here. The request after it uses up
  // their news, so the banner has to come from the last win.
  for (int win = 1; win < goal; ++win) WinInTheArena(world);
  world.Other("hero").Ask("/api/task");  // takes the news so far
  WinInTheArena(world);
  // The client knows nothing of wins made on the server until it asks.
  Queue(RequestTypes::QuestDaily);
  world.Settle().Tap("UIQuests/close");
  world.RunUntilShown("CommonGameNotification/Quest_Name");
  EXPECT_THAT(world.Text("Quest_Name"), testing::HasSubstr("Победы на Арене"));

  world.Run(1).Tap("CommonGameNotification/scrollWidget");
  world.RunUntilState(GameState::QuestDaily);
  // The story tab was the last one open, so it is the banner that chose the daily one.
  EXPECT_EQ(UIQuests::CurrentTab, UIQuests::DailyTab);
  world.Settle().Tap("task1/button").RunUntilState(GameState::RewardTemp);
  world.Run(0.1);
  EXPECT_EQ(AudioManager::Instance()->MusicName(), AudioList::BackgroundReward);
  // The factor of this day is 2; on the next it is back at 1.
  EXPECT_EQ(world.WatchReward(GameState::QuestDaily).gold, 2 * gold);
  EXPECT_EQ(AudioManager::Instance()->MusicName(), AudioList::BackgroundMain);
  EXPECT_TRUE(world.IsShown("task1/quest_on_cooldown"));
  world.CheckHeader();

  world.PassDays(1).Settle();
  EXPECT_EQ(UIQuests::panel_data->task_factor, 1);
  EXPECT_EQ(UIQuests::panel_data->progress_current, 0);
  EXPECT_NE(UIQuests::GetQuestDataWithId(10)->progress_goal, goal);
}

TEST(Quests, ATapOnYesterdaysFinishedTaskBringsTodaysList) {
  Adventurer world("veteran");
  Announce(world.Me(), {Deed::WonFight, 0, 9});
  world.OpenQuests().Tap("UIQuests/daily");
  Ref<DailyQuestScroll> finished = PanelOf<UIQuests>()->GetFirstCompleteQuest();
  ASSERT_TRUE(finished);
  // The server's day moves on while the client still shows yesterday's task.
  world.Practice().Shift(24 * 3600);
  finished->OnTake();
  world.Settle();
  EXPECT_FALSE(world.IsShown("UICommonDialog/text"));
  EXPECT_FALSE(PanelOf<UIQuests>()->GetFirstCompleteQuest());
}

TEST(Quests, ARewardThatComesAfterAPauseStaysUntilItIsTaken) {
  Adventurer world("veteran");
  Announce(world.Me(), {Deed::WonFight, 0, 9});
  world.OpenQuests().Tap("UIQuests/daily").Settle().server.delay = 0.3;
  // A tenth of a second lets the request go out, and the sleep of 2 outlasts the server's delay of
  // 0.3, so the answer falls into the pause.
  world.Tap("task1/button").Run(0.1);
  world.Sleep(2);
  world.RunUntilState(GameState::RewardTemp);
  world.Run(3);
  EXPECT_EQ(StateMachine::State(), GameState::RewardTemp);
}

TEST(Quests, TheBannerTellsOfAWinOnTheWayBackFromTheTable) {
  ArenaWorld world("veteran");
  world.Me().spells.clear();
  world.FindOpponent();
  practice::Referee& fight = world.ServersFight();
  // The opponent gives up, so the hero wins without playing.
  fight.GiveUp(fight.Other(world.Side()));
  world.RunUntil(ArenaWorld::IsResultShown, 30);
  world.TakeResult();
  world.RunUntilShown("CommonGameNotification/Quest_Name");
  EXPECT_THAT(world.Text("Quest_Name"), testing::HasSubstr("Победы на Арене"));
}

TEST(Quests, NoneSharesItsBannerWithAnotherOrWithABattle) {
  Adventurer world("veteran");
  world.OpenQuests();
  // Starts with the type that a notification has by default, which stands for the battle's banner,
  // so a quest with the same number would count 2.
  std::map<int, int> banners{{CommonGameNotification::PanelData().type_id, 1}};
  for (const auto& list : {UIQuests::daily_panel_data, UIQuests::story_panel_data})
    for (const QuestData& quest : list->quests) ++banners[quest.type_id];
  for (const MissionData& slot : UIQuests::missions_panel_data->item_list) {
    // An id of 0 means a slot without a mission. Its offers are counted all the same, since they
    // can be chosen and then need a banner.
    if (slot.id != 0) ++banners[slot.id];
    for (const MissionData& offer : slot.chooseList) ++banners[offer.id];
  }
  for (auto [number, count] : banners) EXPECT_EQ(count, 1) << number;
}

TEST(Quests, TheLastOfAChapterGivesItsTrophy) {
  Adventurer world("veteran");
  Announce(world.Me(), {Deed::WonFight, 0, 2});
  world.Me().news = {};
  world.OpenQuests();
  // 70 comes last on purpose: the trophy and the one spell belong to the quest that completes the
  // chapter. The comparison with 70 serves as the expected number of spells, 0 for 72 and 1 for
  // 70.
  for (int id : {72, 70}) {
    PanelOf<UIQuests>()->GetQuestObject(id)->OnTake();
    RewardData reward = world.WatchReward(GameState::QuestDaily);
    EXPECT_EQ(reward.trophy_data.has_value(), id == 70);
    EXPECT_EQ(reward.spells.size(), id == 70);
  }
  EXPECT_EQ(UIQuests::panel_data->trophy->chapter, 3);
  EXPECT_EQ(TrophyBonusesOf(world.Me()).missionSilver, 150);

  // Emptied so that the check sees what this deed adds and nothing left over from the quests.
  world.Me().news = {};
  Announce(world.Me(), {Deed::ReachedLevel});
  EXPECT_FALSE(world.Me().news.ContainsKey("taskReward")) << "the next chapter asks for a lower level";
}

TEST(Quests, SevenTasksFinishedByTheStaffTripleTomorrowsRewards) {
  Adventurer world("admin");
  world.OpenQuests().Tap("UIQuests/daily");
  PanelOf<UIQuests>()->OnADMINCompleteAll();
  world.Settle();
  // Walks over a copy, so the loop holds even if panel_data is replaced meanwhile. Tasks already
  // received are passed over.
  for (const QuestData& task : std::vector(UIQuests::panel_data->quests))
    if (!task.received) world.Other("hero").Ask("/api/task/getReward", {{"typeId", std::to_string(task.type_id)}});
  world.Practice().Shift(24 * 3600);
  EXPECT_EQ(world.Other("hero").Ask("/api/task").GetInt("taskFactor"), 3);
}

TEST(Quests, FinishedTasksThatNobodyTookPayTheNextDayAndTripleItsRewards) {
  Adventurer world("admin");
  world.OpenQuests().Tap("UIQuests/daily");
  PanelOf<UIQuests>()->OnADMINCompleteAll();
  world.Settle();
  int gold = 0;
  // A task pays its gold times the factor of its own day, so the sum is made before the day
  // changes.
  for (const QuestData& task : UIQuests::panel_data->quests)
    gold += task.received ? 0 : task.reward_gold * UIQuests::panel_data->task_factor;
  world.Go("UIQuests/close", GameState::MainMenu).PassDays(1).Settle();
  // With this answer lost, the client has to ask again, and the reward must still arrive in full.
  world.server.LoseNextAnswer("/api/task");
  world.Tap("UIMainMenu/quest_btn").RunUntilState(GameState::RewardTemp);
  EXPECT_EQ(world.WatchReward(GameState::QuestDaily).gold, gold);
  EXPECT_EQ(UIQuests::daily_panel_data->task_factor, 3);
  world.CheckHeader();
}

TEST(Quests, FinishedTasksOfSeveralDaysArePaidTogether) {
  practice::Server server({.situation = "admin", .clock = StandingClock});
  Visitor hero(server);
  int gold = 0;
  for (int day = 0; day < 2; ++day) {
    // On the second day this request comes while the first day's tasks are still unpaid, and it
    // must not swallow their reward.
    JSONObject quests = hero.Ask("/api/admin/taskAddAll");
    for (const QuestData& task : ReadList<QuestData>(quests.GetArray("tasks")))
      gold += task.received ? 0 : task.reward_gold * quests.GetInt("taskFactor");
    // Shifted after each sum, so the second day is over as well when the reward is asked for.
    server.Shift(24 * 3600);
  }
  EXPECT_EQ(hero.Ask("/api/task").GetObject("reward").GetInt("gold"), gold);
}

TEST(Quests, TheStoryCanBeFinished) {
  practice::Server server({.situation = "admin", .clock = StandingClock});
  Visitor hero(server);
  const int chapters = server.World().Data("quests").GetArray("story").Length();
  // Each round finishes and takes the quests of the present chapter, so that the next answer lists
  // those of the following one. As many trophies as chapters show that none was skipped.
  for (int chapter = 1; chapter <= chapters; ++chapter)
    for (const QuestData& quest : ReadList<QuestData>(hero.Ask("/api/admin/questAddAll").GetArray("quests")))
      hero.Ask("/api/task/getQuestReward", {{"typeId", std::to_string(quest.type_id)}});
  EXPECT_EQ(TrophiesOf(hero.Self()).Length(), chapters);
}

TEST(Quests, ALeagueThatWasReachedBeforeItsChapterCounts) {
  practice::Server server({.situation = "veteran", .clock = StandingClock});
  Visitor hero(server);
  // Puts the player into league 15 while the story is at chapter 2. No deed is announced, so the
  // quest must go by the league as it stands.
  const JSONObject risen = JSONObject::Parse(R"({"arena": {"league": 15}, "quests": {"story": {"chapter": 2}}})");
  hero.token = server.World().AddPlayer(risen).token;
  server.World().KeepChanges();
  const std::vector<QuestData> story = ReadList<QuestData>(hero.Ask("/api/task").GetArray("quests"));
  auto league = std::ranges::find(story, 7, &QuestData::type_id);
  ASSERT_NE(league, story.end());
  EXPECT_TRUE(league->can_complete());
}

TEST(Missions, AreChosenReplacedOnceAndPaidOnceThoughTheAnswerIsLost) {
  Adventurer world("veteran");
  world.OpenQuests().Tap("missionButton").Go("UIQuests/items2", GameState::QuestMissionChoose);
  world.Go("UIQuestMissionsChooseScreen/items1", GameState::QuestDaily);
  // The cross exchanges a chosen mission. Afterwards the slot has none, so a second exchange is
  // not offered.
  world.Go("UIQuests/items2/canChangeCross", GameState::QuestMissionChoose);
  EXPECT_FALSE(world.IsShown("UIQuestMissionsChooseScreen/items3"));
  world.Go("UIQuestMissionsChooseScreen/items1", GameState::QuestDaily);
  EXPECT_EQ(world.Text("UIQuests/items2/missionProgress"), "0/2");
  EXPECT_FALSE(world.IsShown("UIQuests/items2/canChangeCross"));

  // Two raids meet the goal of the mission that stood at 0/2.
  Announce(world.Me(), {Deed::FinishedRaid, 0, 2});
  Queue(RequestTypes::QuestDaily);
  int silver = world.Me().silver;
  // The client has to repeat the request when the answer is lost; the player's silver below shows
  // that the server paid just once.
  world.server.LoseNextAnswer("/api/task/getMissionReward", 4);
  world.Settle().Tap("UIQuests/items2").Tap("quest_menu/daily");
  world.RunUntilState(GameState::RewardTemp);
  EXPECT_EQ(PanelOf<UIReward_v03>()->initiator_type, RewardSource::QuestMission) << "whatever tab shows meanwhile";
  EXPECT_EQ(world.WatchReward(GameState::QuestDaily).silver, 450);  // 50 of them for the first trophy
  EXPECT_EQ(world.Me().silver, silver + 450);
  world.Tap("missionButton").Settle();
  EXPECT_TRUE(world.IsShown("UIQuests/items2/completeAndTaked"));
  EXPECT_TRUE(world.IsShown("cooldownBlock"));
}

TEST(Missions, ThatAreNotFinishedGoOnTheNextDay) {
  Adventurer world("veteran");
  auto slots = [&] { return world.Other("hero").Ask("/api/task").GetObject("missions").Get("missions").ToString(); };
  // Compared as text, so a change of progress, order or choice would show.
  const std::string begun = slots();
  world.Practice().Shift(24 * 3600);
  EXPECT_EQ(slots(), begun);
}

TEST(Missions, AFinishedOneCanBeTakenTheNextDayAndCountsForTheNextChest) {
  practice::Server server({.situation = "admin", .clock = StandingClock});
  Visitor hero(server);
  const int done = hero.Ask("/api/task").GetObject("missions").GetInt("completed");
  // Fills the count up to 15 whatever it was. The mission taken a day later makes 16; the chest
  // uses 15, and 1 stays for the next.
  hero.Ask("/api/admin/addMissionsCount", {{"count", std::to_string(15 - done)}});
  hero.Ask("/api/admin/missionAddAll");
  server.Shift(24 * 3600);
  EXPECT_EQ(hero.ErrorOf("/api/task/getMissionReward", {{"slotId", "1"}}), 0);
  EXPECT_EQ(hero.Ask("/api/task/getMissionsReward").GetObject("missions").GetInt("completed"), 1);
}

TEST(Missions, ThreeAreChosenInARowThoughTheFirstAnswerIsLate) {
  Adventurer world("veteran");
  world.OpenQuests().Tap("missionButton").Settle().server.DelayNext("/api/task/chooseMission", 3);
  // Each round takes about a second, so the three choices are made within the 3 seconds for which
  // the first answer is held back.
  for (const char* slot : {"UIQuests/items2", "UIQuests/items3/canChangeCross", "UIQuests/items1/canChangeCross"})
    world.Tap(slot).Run(0.5).Tap("UIQuestMissionsChooseScreen/items1").Run(0.5);
  world.Run(5);
  EXPECT_EQ(world.server.TimesAsked("/api/task/chooseMission"), 3);
  EXPECT_FALSE(world.IsShown("UIQuests/items2/emptyMission"));
  for (const char* exchanged : {"UIQuests/items1/canChangeCross", "UIQuests/items3/canChangeCross"})
    EXPECT_FALSE(world.IsShown(exchanged)) << exchanged;
}

TEST(Quests, TheMenuCountsWhatTheTabsCount) {
  Adventurer world("veteran");
  // Read before the quests open, as the number that the main menu shows by itself.
  std::string outside = world.Text("questsValue");
  world.OpenQuests();
  UIQuests& quests = *PanelOf<UIQuests>();
  EXPECT_EQ(outside,
            std::to_string(quests.story_panel_data->quest_rewards_count + quests.daily_panel_data->quest_rewards_count +
                           quests.missions_panel_data->mission_rewards_count));
}

TEST(Missions, WhoGoesOnTappingToSeeOthersChoosesNone) {
  Adventurer world("veteran");
  world.OpenQuests().Tap("missionButton").Settle();
  // The finger stays on one pixel: the first tap opens the choice, and the later ones land on
  // whatever lies there, which must not count as choosing.
  const Vec2 cross = Window::SceneToPixel(world.Find("UIQuests/items1/canChangeCross")->WorldPosition());
  for (int taps = 0; taps < 10; ++taps) world.PressAt(cross).Release().Run(0.35);
  EXPECT_EQ(StateMachine::State(), GameState::QuestMissionChoose);
  EXPECT_EQ(world.server.TimesAsked("/api/task/chooseMission"), 0);
}

TEST(Missions, FifteenOpenTheChest) {
  Adventurer world("admin");
  world.OpenQuests().Tap("missionButton").Tap("UIQuests/chest").Settle();
  world.Tap("chestDetailedView/close");
  PanelOf<UIQuests>()->missions->OnADMIN15Missions();
  world.Settle();
  Queue(RequestTypes::QuestDaily);
  world.server.LoseNextAnswer("/api/task/getMissionsReward");
  world.Settle().Tap("UIQuests/chest");
  EXPECT_FALSE(world.WatchReward(GameState::QuestDaily).boosters.empty());
  // Opening takes 15 and leaves the rest: 26 counted before make 11, though the lost answer made
  // the client ask again.
  EXPECT_EQ(UIQuests::panel_data->progress_current, 11);
}

TEST(Missions, StayClosedBelowLevelFour) {
  Adventurer world("beginner");
  world.OpenQuests().Tap("missionButton").Run(0.5);
  EXPECT_EQ(UIQuests::CurrentTab, UIQuests::StoryTab);
  EXPECT_EQ(world.Text("bubble_text"), "Миссии доступны с 4 уровня");
}

TEST(QuestRewardWindow, GoesOnFromTheResourcesToTheTrophyAndCloses) {
  Adventurer world("veteran");
  world.OpenQuests();
  Ref<DailyQuestReward> window = PanelOf<DailyQuestReward>();
  // The trophy is set before Show, so the first take leads on to it and the second closes the
  // window.
  window->SetTrophy(UIQuests::panel_data->trophy);
  window->Show(RewardCommon(JSONObject::Parse(R"({"gold": 5})")));
  world.Run(1).Tap("DailyQuestReward/take");
  world.RunUntilShown("trophy_scroll");
  world.Run(1.5).Tap("DailyQuestReward/take");
  EXPECT_FALSE(window->IsActive());
}

TEST(QuestRewardWindow, ItsPremiumOfferLeadsIntoTheShop) {
  Adventurer world("veteran");
  world.OpenQuests();
  PanelOf<DailyQuestReward>()->ShowWithMultiply(2);
  world.Run(2).Tap("DailyQuestReward/premiums2").Run(2);
  // The window has to go when the offer is followed, or it would cover the shop.
  EXPECT_FALSE(ShownPanelOf<DailyQuestReward>());
  EXPECT_TRUE(world.IsShown("UIShopPremiumInfo"));
}

TEST(Presents, GoldIsGivenOnceADay) {
  Adventurer world("veteran");
  world.GoTo(GameState::Present);
  // The second round offers the same 50 gold again although it has been taken that day; no reward
  // may appear then.
  for (int take = 0; take < 2; ++take) {
    PanelOf<UIPresent>()->Set(JSONObject::Parse(R"({"gold": 50, "countBoosterFrom": 7, "countBoosterTo": 7})"));
    EXPECT_EQ(UIPresent::GetPrizesCount(), 2);
    world.Settle().Tap("TakeGoldButton").Run(1.5);
    EXPECT_EQ(world.IsShown("gold_reward_screen"), take == 0);
    if (take == 0) world.Tap("gold_reward_screen/background_alpha").Run(5);
  }
  EXPECT_EQ(world.Me().gold, 12460);
  world.CheckHeader();
}

TEST(Presents, ChestAndCardComeAfterEnoughDays) {
  Adventurer world("veteran");
  // Thirteen visits on the days that follow make fourteen with the first day.
  for (int day = 1; day < 14; ++day) {
    world.Practice().Shift(24 * 3600);
    world.Other("hero").Ask("/api/main");
  }
  world.GoTo(GameState::Present);
  PanelOf<UIPresent>()->Set(JSONObject::Parse(R"({"boosterId": 2, "card": true})"));
  // Kept as text, so a new card counts as a change just as more experience on an old one does.
  std::string before = ToJson(world.Me().cards).ToString();
  world.Settle().Tap("TakeCardsButton").Settle();
  EXPECT_NE(ToJson(world.Me().cards).ToString(), before);
  EXPECT_FALSE(world.IsShown("TakeCardsButton"));
  world.Tap("TakeChestButton");
  EXPECT_FALSE(world.WatchReward(GameState::MainMenu).boosters.empty());
}

TEST(Achievements, ShowTheKnownOnesInTheGamesOrderWithoutGaps) {
  Adventurer world("veteran");
  std::string second = AchievementList::GetId(2), third = AchievementList::GetId(3);
  // Both lists come in reverse order, and one holds an unknown id, which must be dropped without
  // leaving a gap. 99.9 is cut to 99, so an unfinished achievement does not read as 100.
  auto all = UIAchievements::CookAchievementsData({{third, 100, true}, {second, 99.9, false}},
                                                  {{third, "C"}, {"strange", "X"}, {second, "B", "", "", 20}});
  EXPECT_EQ(all[second].progress, 99);
  PanelOf<UIAchievements>()->Set(all);
  world.GoTo(GameState::Achievements).Settle();
  EXPECT_EQ(world.Text("item1/progressLabel"), "20 опыта");
  EXPECT_TRUE(world.IsShown("item2/completeMark"));
  EXPECT_FALSE(world.Find("UIAchievements/item3"));
}
