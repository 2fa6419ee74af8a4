/*
 * Listens for the map and, once the raid lesson is complete, walks the player from there to the
 * main menu through the footer's tab.
 */
#include "tutorial/lessons/TutorMainMenu.h"

#include "app/hud/CommonPanelFooter_v05.h"
#include "shell/EventList.h"
#include "shell/StateMachine.h"

TutorMainMenu::TutorMainMenu(UITutorial& main) : TutorialBase(main, Lesson::MainMenu) {
  On(EventList::ChangeState, [this](GameState state) { OnStateChange(state); });
}

void TutorMainMenu::OnStateChange(GameState state) {
  if (state != GameState::Exploration || IsComplete()) return;
  // This test comes first, so it wins even when the raid lesson is complete too: the lesson is
  // then only marked complete, and its steps don't play.
  if (Lessons::IsComplete(Lesson::SecondSquad, 1)) MarkStage(Lessons::kComplete);
  else if (Lessons::IsComplete(Lesson::Raid)) TryStart();
}

void TutorMainMenu::FromExplorationToMain() {
  Ref<CommonPanelFooter_v05> footer = PanelOf<CommonPanelFooter_v05>();
  auto open = [this, footer] {
    footer->OnMainMenu();
    Report(TutorialSteps::STEP11_MAIN);
  };
  Hole tab = MakeHole({.target = footer->sectors[CommonPanelFooter_v05::MainMenu], .size = {200, 200}, .action = open});
  script.Block().CloseAll().Blur();
  script.Press(tab, {0, 20}, Mirror::Both).Unblur().Wait(0.3f).Finish();
}
