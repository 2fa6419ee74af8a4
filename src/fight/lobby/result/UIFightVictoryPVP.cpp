/*
 * Shows an arena or tournament result over the table and lets the player take the gains by
 * tapping. Show blocks the button until ShowRewards lays out coins and experience; a tap sends
 * them to the header, and the callback then offers pumpkins for a second tap or closes the screen.
 * UIFightVictoryTournament is shorter: after a second it shows the honour, and a tap closes it
 * through a queued request.
 */
#include "fight/lobby/result/UIFightVictoryPVP.h"

#include "fight/lobby/tournament/TournamentRequests.h"
#include "net/Queue.h"
#include "reward/screen/RewardData.h"
#include "shell/StateMachine.h"

void UIFightVictoryPVP::Show(bool is_victory) {
  if (StateMachine::State() != GameState::FightPvP || object().IsActive()) return;
  ShowResult(is_victory);
  current_animation_state = AnimationState::Start;
  arePumpkinsShown = false;
  buttons_block = true;
  resource_back_shadow->ToStart();
  rewards_controller->source = footer->footer_limit_percent->object();
  footer->Set();
  radiance->Restart();
}

void UIFightVictoryPVP::ShowRewards() {
  if (current_animation_state != AnimationState::Start) return;
  buttons_block = false;
  current_animation_state = AnimationState::RewardResources;
  resource_back_shadow->Restart();
  // A currency whose limit is reached goes in as -1 instead of the amount won.
  rewards_controller->ShowResources(Won().limit_gold ? -1 : Won().gold, Won().limit_silver ? -1 : Won().silver,
                                    Won().userExp, 0);
}

void UIFightVictoryPVP::ShowPumpkins() {
  buttons_block = false;
  // Coming from TakeRewards the state is TakeRewards. Setting it back to RewardResources lets
  // BeginTaking accept one more tap, which arePumpkinsShown steers to TakePumpkins.
  if (current_animation_state == AnimationState::RewardResources) return;
  current_animation_state = AnimationState::RewardResources;
  arePumpkinsShown = true;
  resource_back_shadow->PlayForward();
  rewards_controller->Clear();
  rewards_controller->ShowResources(0, 0, 0, Won().pumpkin);
}

bool UIFightVictoryPVP::BeginTaking() {
  // Both values are swapped as they are read: the first tap finds the button free and blocks it,
  // and a second finds it blocked and gets false.
  if (std::exchange(buttons_block, true)) return false;
  return std::exchange(current_animation_state, AnimationState::TakeRewards) != AnimationState::TakeRewards;
}

void UIFightVictoryPVP::TakeRewards() {
  if (!BeginTaking()) return;
  if (Won().gold < 1 && Won().silver < 1) return CloseScreen();
  title_alpha_tween->Restart();
  rewards_controller->MoveResourcesToHeader(Won().gold, Won().silver, Won().userExp, 0,
                                            [this] { Won().pumpkin > 0 ? ShowPumpkins() : CloseScreen(); });
}

void UIFightVictoryPVP::TakePumpkins() {
  if (!BeginTaking()) return;
  if (Won().pumpkin < 1) return CloseScreen();
  rewards_controller->MoveResourcesToHeader(0, 0, 0, Won().pumpkin, [this] { CloseScreen(); });
}

void UIFightVictoryTournament::Show(bool is_victory) {
  if (StateMachine::State() != GameState::FightPvP || object().IsActive()) return;
  ShowTape(is_victory);
  buttons_block = true;
  resource_back_shadow->ToStart();
  ShowRewardsSoon();
}

Routine UIFightVictoryTournament::ShowRewardsSoon() {
  co_await Seconds{1};
  ShowRewards();
}

void UIFightVictoryTournament::ShowRewards() {
  // Without honour there is nothing to take, so the screen closes without waiting for a tap.
  if (Won().tourn_honor == 0) return CloseScreen();
  buttons_block = false;
  resource_back_shadow->Restart();
  honor_reward->Show(Won().tourn_honor);
}

void UIFightVictoryTournament::TakeRewards() {
  if (!buttons_block) CloseScreen();
}

void UIFightVictoryTournament::CloseScreen() { Queue("CLOSE_TOURNAMENT_REWARDS", &FightTournamentRequest::Send); }
