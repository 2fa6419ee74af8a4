#include "app/navigation/MainMenuTimedUpdate.h"

#include "engine/scene/Clock.h"
#include "net/Queue.h"
#include "net/session/MainMenuRequest.h"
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

void Ask() { Queue("EVERYTIME_MAIN_REQUEST", &MainMenuRequest::Send); }

}  // namespace

void MainMenuTimedUpdate::OnFrame() {
  if (prices.AreOver()) {
    prices = {};
    EveryTimeAction();
  }
  main_request_timer -= static_cast<float>(Clock::Delta());
  if (main_request_timer >= 0) return;
  EveryTimeAction();
  main_request_timer = main_request_time;
}

void MainMenuTimedUpdate::EveryTimeAction() {
  GameState state = StateMachine::State();
  if (!IsUndisturbed(state) && !IsQuiet(state)) Ask();
}

void MainMenuTimedUpdate::OnPause(bool paused) {
  if (!paused && !IsUndisturbed(StateMachine::State())) Ask();
}
