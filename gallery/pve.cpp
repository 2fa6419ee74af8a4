/*
 * Shows the player's road through bosses, raids, quests, presents and achievements. Most exhibits
 * tap their way from the main menu; where a state would take long to reach, a step writes it into
 * the practice server's player, or hands a panel made-up data and switches the game's state. Such
 * preparation stands before the tap that opens the screen. Fights are ended through the practice
 * referee instead of being played out.
 */
#include "app/services/SocialPlatforms.h"
#include "gallery/Exhibit.h"
#include "platform/StandIn.h"
#include "practice/Game.h"
#include "practice/fight/Fights.h"
#include "practice/pve/Bosses.h"
#include "pve/exploration/AutoFightController.h"
#include "pve/exploration/UIExploration.h"
#include "pve/presents/UIAchievements.h"
#include "pve/presents/UIPresent.h"
#include "pve/quests/DailyQuestReward.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"

namespace gallery {
namespace {

constexpr const char* kMap = "UIMainMenu/exploration";
constexpr const char* kQuests = "UIMainMenu/quest_btn";
constexpr const char* kRaid = "UIExploration/raidButton";
constexpr const char* kMissions = "UIQuests/missionButton";

// Gives bosses 3 to lastBoss between one and three stars in turn: boss 3 gets 1, boss 4 gets 2,
// boss 5 gets 3, boss 6 gets 1 again. Bosses outside that range keep what the situation gave them.
Step BeatenUpTo(int lastBoss) {
  return [lastBoss](HeadlessGame& game) {
    for (int id = 3; id <= lastBoss; ++id) game.Me().State<practice::BossProgress>().stars[id] = 1 + id % 3;
  };
}

/// From then on his preview has a hint.
Step HaveLostTo(int boss) {
  return [boss](HeadlessGame& game) { game.Me().State<practice::BossProgress>().lostTo.insert(boss); };
}

// Hangs the offer straight under the root with made-up prices, so no fight has to lead to it. The
// child's name matters, as the exhibit's tap looks for "AutoFightController/multiplier".
void OfferAutoFight(HeadlessGame& game) {
  Object& sheet = game.Root().AddChild("offer");
  sheet.Add<Panel>().depth = 50;
  sheet.AddChild("AutoFightController")
      .Add<AutoFightController>()
      .Set(12, JSONArray::Parse(R"([{"price": 1, "count": 10}, {"price": 55, "countRefresh": 5}])"), 3);
}

// The panel gets its contents before the state changes, so that it has them when it is shown.
void OpenPresents() {
  PanelOf<UIPresent>()->Set(JSONObject::Parse(
      R"({"gold": 10, "countBoosterFrom": 3, "countBoosterTo": 7, "countCardFrom": 13, "countCardTo": 14})"));
  StateMachine::SetState(GameState::Present);
}

// The outcome must be set before the sign-in that is to meet it. The achievement is updated from
// the callback, so the exhibit waits before it opens the list.
void SignInWithAnAchievement() {
  StandIn::SetOutcome("game_services", StandIn::Outcome::Success);
  SocialPlatformsController::Authenticate([] { SocialPlatformsController::UpdateAchievement(2, 1); }, [] {});
}

void SwitchToolsOn() { SaveManager::SetSaveInt(SaveManager::Keys::AdminMode, 1); }

// The player must be in a fight, since the referee is used unchecked. The exhibits therefore tap
// the fight button and wait first.
void LoseFight(HeadlessGame& game) {
  practice::Referee& fight = *practice::FightOf(game.Me());
  fight.GiveUp(fight.SideOf(game.Me()));
}

/// Nobody has the better of it after the last round.
void DrawFight(HeadlessGame& game) {
  constexpr int kAfterTheLastRound = 7;
  practice::Referee& fight = *practice::FightOf(game.Me());
  // Each side has its own engine, so both have to be told of the draw.
  for (auto* side : {&fight.First(), &fight.Other(fight.First())}) fight.Engine(*side).setDraw(true);
  fight.Engine(fight.First()).getGameRound()->setRound(kAfterTheLastRound);
  // Giving up is what ends the fight, so the draw and the round have to be set before it.
  LoseFight(game);
}

// As with the presents, the reward is filled in first and the state switched after.
void CelebrateTask() {
  PanelOf<DailyQuestReward>()->Show(RewardCommon(JSONObject::Parse(R"({"gold": 5, "silver": 200, "userExp": 10})")));
  StateMachine::SetState(GameState::QuestReward);
}

// Each exhibit begins from its named situation, so none relies on another's steps. Where a boss is
// to be fought, BeatenUpTo goes one short of him: up to 9 for boss 10. The running raids are
// pictured after a short wait of 0.7, while the film goes on for 5.9 and is left out unless asked
// for by its full name. The texts in Allowing are searched for within a finding and count for that
// one exhibit.
const Room room{
    Exhibit("map-seashore", "beginner", {kMap}),
    Exhibit("map-forest", "beginner", {BeatenUpTo(7), kMap}),
    Exhibit("map-outpost", "raider", {kMap}),
    Exhibit("map-fens", "veteran", {BeatenUpTo(14), kMap}),
    Exhibit("map-pass", "veteran", {BeatenUpTo(21), kMap}),
    Exhibit("boss-preview", "veteran", {kMap, "UIExploration/boss12"}),
    Exhibit("boss-hint", "beginner", {BeatenUpTo(9), HaveLostTo(10), kMap, "UIExploration/boss10"}),
    Exhibit("boss-lost", "beginner",
            {BeatenUpTo(9), kMap, "UIExploration/boss10", "UIBossPreview/buttonFight", Wait(6), Hurried(LoseFight),
             Wait(6)}),
    Exhibit("boss-draw", "beginner",
            {BeatenUpTo(9), kMap, "UIExploration/boss10", "UIBossPreview/buttonFight", Wait(6), Hurried(DrawFight),
             Wait(6)}),
    Exhibit("boss-minions", "beginner", {kMap, "UIExploration/boss5"}),
    Exhibit("boss-item", "veteran", {kMap, "UIExploration/boss12", "UIBossPreview/item1"})
        .Allowing("by Bubble"),  // the tip lies over the squad until it is closed
    Exhibit("boss-first-fight", "new", {Wait(6)}),
    Exhibit("boss-auto-fight", "veteran", {OfferAutoFight, "AutoFightController/multiplier"}),
    Exhibit("raid-squad", "veteran", {kMap, kRaid, "UIRaidSquad/multiplyButton"}),
    Exhibit("raid-squad-empty", "beginner", {BeatenUpTo(10), kMap, kRaid}),
    Exhibit("raid-running", "raider", {kMap, Hurried(kRaid), Wait(0.7)}),
    Exhibit("raid-running-sale", "raider-on-sale", {kMap, Hurried(kRaid), Wait(0.7)}),
    Exhibit("raid-squad-sale", "raider-on-sale",
            {kMap, Hurried(kRaid), Wait(0.7), Hurried("UIRaid/escapeButton"), Wait(0.7), "UICommonDialog/button_1",
             kRaid, "UIRaidSquad/multiplyButton"}),
    Exhibit("raid-film", "raider", {kMap, Hurried(kRaid), Film(0.25), Wait(5.9)}).OnlyByName(),
    Exhibit("quests-story", "veteran", {kQuests}),
    Exhibit("quests-trophy", "veteran", {kQuests, "UIQuests/header_type_story"}),
    Exhibit("quests-daily", "veteran", {kQuests, "UIQuests/daily"}),
    Exhibit("quests-hint", "veteran", {kQuests, "UIQuests/daily", "UIQuests/task3/button"}),
    Exhibit("quests-missions", "veteran", {kQuests, kMissions}),
    Exhibit("quests-offers", "veteran", {kQuests, kMissions, "UIQuests/items2"}),
    Exhibit("quests-chest", "veteran", {kQuests, kMissions, "UIQuests/chest"}),
    Exhibit("quests-reward", "veteran",
            {kQuests, [] { StateMachine::SetState(GameState::QuestReward); }, CelebrateTask}),
    Exhibit("quests-double", "veteran", {kQuests, [] { PanelOf<DailyQuestReward>()->ShowWithMultiply(2); }}),
    Exhibit("quests-chapter-done", "admin", {SwitchToolsOn, kQuests, "UIQuests/showTrophy"})
        .Allowing("Russian"),  // the staff's sample has one name
    Exhibit("presents", "veteran", {OpenPresents}),
    Exhibit("presents-gold", "veteran", {OpenPresents, "UIPresent/TakeGoldButton"}),
    Exhibit("achievements", "veteran",
            {SignInWithAnAchievement, Wait(2), "CommonPanelHeader/avatar_sprite", "btnAchievement", Wait(2)}),
};

}  // namespace
}  // namespace gallery
