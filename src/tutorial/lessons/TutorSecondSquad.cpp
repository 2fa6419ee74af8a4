/*
 * Leads from the main menu through the arena's lobby into a fight, and ends when that fight
 * begins. It can start in two ways: when the main menu opens after the raid lesson, or as soon as
 * the lesson that leads to the main menu has finished.
 */
#include "tutorial/lessons/TutorSecondSquad.h"

#include "fight/lobby/UIFightWait_v02.h"
#include "screens/menu/hub/UIMainMenu.h"
#include "shell/EventList.h"
#include "shell/StateMachine.h"
#include "tutorial/TutorialHistory.h"
#include "tutorial/UITutorial.h"
#include "tutorial/lessons/TutorMainMenu.h"

TutorSecondSquad::TutorSecondSquad(UITutorial& main) : TutorialBase(main, Lesson::SecondSquad) {
  On(EventList::ChangeState, [this](GameState state) {
    if (state == GameState::MainMenu && !IsComplete() && Lessons::IsComplete(Lesson::Raid)) TryStart();
  });
  // The main menu opens while TutorMainMenu is still running, before its Finish step. This second
  // trigger tries again once that lesson is over; for other lessons the cast gives null and
  // nothing happens.
  On(EventList::TutorialFinished, [this](TutorialBase* tutor) {
    if (dynamic_cast<TutorMainMenu*>(tutor)) TryStart();
  });
}

void TutorSecondSquad::Run() { ToArena(); }

void TutorSecondSquad::Skip() {
  // The lesson with the next index is completed first, and then the base class skips this one.
  TutorialHistory::MarkAsComplete(Index + 1, Lessons::kComplete, true, true);
  TutorialBase::Skip();
}

void TutorSecondSquad::ToArena() {
  constexpr Vec2 kFigure = UITutorialNarrator::narratorBasePosition, kBubble = UITutorialNarrator::bubbleBasePosition;
  Ref<UIMainMenu> menu = PanelOf<UIMainMenu>();
  Ref<UIFightWait_v02> lobby = PanelOf<UIFightWait_v02>();
  Hole arena = MakeHole({.target = menu->arena_btn, .size = {300, 300}, .action = [menu] { menu->OnFightPvP(); }});
  Hole search = MakeHole({.target = lobby->centralButtonParticles, .size = {300, 300}, .action = [this, lobby] {
                            lobby->OnCenter();
                            Report(TutorialSteps::STEP12_ARENA);
                          }});
  script.Block().Narrate({"tutorial_12_mainScreen_1"}, kFigure + Vec2{-40, 70}, {0, -460}).Tap();
  script.HideNarrator().Wait(0.5f).Blur();
  script.Narrate({"tutorial_12_toArena"}, kFigure + Vec2{0, 645}, kBubble + Vec2{0, 149});
  script.Press(arena, {15, -15}).HideNarrator().Unblur();
  script.UntilState(GameState::FightPvPWait_v02);
  script.Blur().Press(search, {20, -20}).Unblur();
  script.UntilState(GameState::FightPvP).Unblock().Finish();
}
