#include <algorithm>

#include "data/Player.h"
#include "engine/scene/Clock.h"
#include "fight/screen/FightKind.h"
#include "fight/screen/table/UIFight.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "staff/desk/TempLogin.h"

// A fight isn't repaired: it goes on from the whole state that the server tells with every answer.

void UIFight::RestoreFight(std::shared_ptr<Fight> fight, const std::string& reason) {
  running.was_paused = false;
  restored = std::move(fight);
  bool isRunning = !restoring.IsDone();
  if (isRunning && restore_timer > 0) ShowRestoredState();  // the player reads why; the latest state counts
  if (isRunning) return;
  if (reason.empty() || !object().IsActiveInScene()) return ShowRestoredState();
  restore_process = true;
  error_text->SetText(reason);
  restoring = Restoring();
}

Routine UIFight::Restoring() {
  constexpr float kFade = 1, kReading = 5;  // seconds
  shadow_top->SetActive(true);
  for (float time = 0; time < kFade; time += static_cast<float>(Clock::SmoothDelta())) {
    shadow_top->alpha = time / kFade;
    co_await NextFrame();
  }
  shadow_top->alpha = 1;
  ShowRestoredState();
  error_text->SetActive(true);
  for (restore_timer = kReading; restore_timer > 0; restore_timer -= static_cast<float>(Clock::SmoothDelta()))
    co_await NextFrame();
  restore_timer = 0;
  error_text->SetActive(false);
  for (float time = kFade; time > 0; time -= static_cast<float>(Clock::SmoothDelta())) {
    shadow_top->alpha = time / kFade;
    co_await NextFrame();
  }
  ShowRestoredState();  // one that came meanwhile
  shadow_top->SetActive(false);
  restore_process = false;
}

void UIFight::ShowRestoredState() {
  if (!restored) return;
  fight_animation->Stop();
  TakeFight(std::exchange(restored, nullptr));
  ShowWholeField();
  running.current_count_step = -1;
  sentStep = -1;
  isEndTold = false;
  if (MyTurn()) Fight_animation_OnFinishAnimation();
}

void UIFight::EndInterruptions() {
  restoring.Stop();
  choosingSpell.Stop();
  restored = nullptr;
  restore_process = false;
  waiting_starting = false;
  restore_timer = 0;
  shadow_top->SetActive(false);
  error_text->SetActive(false);
}

void UIFight::OnPause(bool paused) {
  if (!paused) running.was_paused = true;
}

bool UIFight::IsNear() {
  constexpr GameState kNear[] = {GameState::FightPvP,
                                 GameState::CardInfoFromFight,
                                 GameState::FightLog,
                                 GameState::FightChampionship,
                                 GameState::FightClanWar,
                                 GameState::CardSelectionInFight,
                                 GameState::ChampionshipEnter,
                                 GameState::CardSelectionGiveClanWar,
                                 GameState::ChatClanWar,
                                 GameState::ClanWarPrepareLog,
                                 GameState::SpellSelectionInFight};
  return std::ranges::count(kNear, StateMachine::State()) > 0 ||
         std::ranges::any_of(FightKind::All(), &FightKind::IsEntering);
}

void UIFight::CheckInFight() {
  if (!Player::inFight || Player::IgnoreTempUserFight || IsNear()) return;
  (Player::is_clanWar ? FightKinds::ClanWar() : FightKinds::Arena()).Rejoin();
}

void UIFight::HardExit() { StateMachine::SetState(GameState::MainMenu); }

void UIFight::OnTempLogout() {
  PlayClick();
  if (Player::TempUser()) TempLogin::Leave();
}
