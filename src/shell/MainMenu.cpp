/*
 * Judges by the current state and, under the banners, by whether their panel shows.
 */
#include "shell/MainMenu.h"

#include "shell/StateMachine.h"

bool SeesMainMenu() {
  GameState state = StateMachine::State();
  return state == GameState::MainMenu ||
         (state == GameState::PromoDailyBanner && !StateMachine::PanelPool()->IsShown("UIPromoDailyBanner"));
}
