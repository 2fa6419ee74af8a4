/*
 * Leads the player from the lobby to the reward of a league and lets them take it. A handler in
 * the constructor starts the lesson when the lobby opens; Run writes the steps up to the reward
 * panel, and its last step calls OpenLeagueReward, which adds the rest. Both parts can find that
 * there is no reward, and then fail the lesson with the same reason.
 */
#include "tutorial/lessons/TutorArena.h"

#include "fight/lobby/UIFightWait_v02.h"
#include "fight/lobby/league/LeagueRewardItem.h"
#include "fight/lobby/league/UILeagueReward.h"
#include "fight/screen/table/FightFacts.h"
#include "net/ActionManager.h"
#include "shell/EventList.h"
#include "shell/StateMachine.h"
#include "tutorial/UITutorial.h"

namespace {
constexpr const char* kNoReward = "Нет награды, которую можно забрать";
}  // namespace

TutorArena::TutorArena(UITutorial& main) : TutorialBase(main, Lesson::Arena) {
  On(FightFacts::OnEndFightViaParams, [this](bool isVictory) {
    // Fights against bots are not reported, nor is any fight after the lesson is complete.
    if (!FightFacts::current_enemy_data.is_bot && !IsComplete())
      Report(TutorialSteps::STEP13_ARENA_COMPLETE, isVictory ? "1" : "0");
  });
  On(EventList::ChangeState, [this](GameState state) {
    if (state == GameState::FightPvP && IsRunning()) this->main.Reset();  // a search was already under way
    if (state == GameState::FightPvPWait_v02 && !IsComplete() && Lessons::IsComplete(Lesson::SecondSquad)) TryStart();
  });
}

void TutorArena::Run() {
  Ref<UIFightWait_v02> lobby = PanelOf<UIFightWait_v02>();
  Hole rewards =
      MakeHole({.target = lobby->rewards_btn_highlight, .size = {150, 150}, .offset = {-30, -30}, .action = [lobby] {
                  lobby->OnRewards();
                }});
  // It may have been taken just before a restart. The next lesson waits for this one.
  script.Block().Wait(3).Until(&ActionManager::IsIdle).Run([this, lobby] {
    // An inactive highlight is taken to mean that no reward waits; it is read only after the pause
    // and once ActionManager is idle.
    if (!lobby->rewards_btn_highlight->IsActive()) TutorialFailed(kNoReward);
  });
  script.Blur().Press(rewards, {-30, -30}, Mirror::Horizontal).Unblur();
  script.UntilState(GameState::LeagueReward).Wait(0.5f);
  // This has to be a step, since the items are looked up at the call and the reward screen is
  // reached only now.
  script.Run([this] { OpenLeagueReward(); });
}

void TutorArena::OpenLeagueReward() {
  Ref<LeagueRewardItem> item = PanelOf<UILeagueReward>()->GetFirstItemWithReward();
  if (!item) return TutorialFailed(kNoReward);
  auto take = [this, item] {
    item->OnTakeReward();
    Report(TutorialSteps::STEP13_LEAGUE_REWARD);
  };
  script.Blur().Narrate({"tutorial_13_reward"}, UITutorialNarrator::narratorBasePosition + Vec2{0, 50},
                        UITutorialNarrator::bubbleBasePosition - Vec2{0, 400});
  script.Open(MakeHole({.target = item, .size = {620, 230}, .form = HoleForm::Square}));
  // The square hole frames the whole item, and this hidden one on its button carries the action.
  script.Press(MakeHole({.target = item->green_btn, .size = {320, 80}, .form = HoleForm::Hidden, .action = take}),
               {30, -10});
  script.Unblur().HideNarrator().Wait(0.3f).Unblock().Finish();
}
