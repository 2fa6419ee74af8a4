/*
 * Sends the main menu request on a timer, more often while prices change, and on return from a
 * pause. The state of the game decides which of these may ask.
 */
#include "app/navigation/MainMenuTimedUpdate.h"

#include "engine/scene/Clock.h"
#include "net/Queue.h"
#include "net/session/MainMenuRequest.h"
#include "shell/PricesOfToday.h"
#include "shell/StateMachine.h"

namespace {

/// Here nothing may come in between at any time.
bool IsUndisturbed(GameState state) {
  return state == GameState::Login || state == GameState::FightPvP || state == GameState::RewardTemp ||
         state == GameState::CardInfo;
}

/// Here the player's return is worth a question, the minute isn't.
bool IsQuiet(GameState state) {
  return state == GameState::Chat || state == GameState::QuestDaily || state == GameState::ChampionshipReward ||
         state == GameState::ChampionshipMainReward || state == GameState::Halloween;
}

bool MayAskNow() {
  GameState state = StateMachine::State();
  return !IsUndisturbed(state) && !IsQuiet(state);
}

void Ask() { Queue("EVERYTIME_MAIN_REQUEST", &MainMenuRequest::Send); }

}  // namespace

void MainMenuTimedUpdate::OnFrame() {
  // The countdown stands last, so it is consulted only while prices change and the state allows a
  // question.
  if (PricesOfToday::AreChanging() && MayAskNow() && nextQuestion.Every(5)) Ask();
  main_request_timer -= static_cast<float>(Clock::Delta());
  if (main_request_timer >= 0) return;
  EveryTimeAction();
  // Restarts even if the state forbade asking: that minute is skipped, not made up for later.
  main_request_timer = main_request_time;
}

void MainMenuTimedUpdate::EveryTimeAction() {
  if (MayAskNow()) Ask();
}

void MainMenuTimedUpdate::OnPause(bool paused) {
  // Quiet states do ask here; only the undisturbed ones don't.
  if (!paused && !IsUndisturbed(StateMachine::State())) Ask();
}
