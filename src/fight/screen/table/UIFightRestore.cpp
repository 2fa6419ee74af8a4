/*
 * Replaces the whole state of a running fight with one the server told, and handles leaving,
 * pausing and coming back. RestoreFight keeps the newest state in restored; ShowRestoredState puts
 * it on the table, either at once or from the Restoring coroutine under a shadow. While
 * restore_process is set no second coroutine starts, and a newer state only takes the place of the
 * waiting one.
 */
#include <algorithm>

#include "data/Player.h"
#include "engine/scene/Clock.h"
#include "fight/animation/Motion.h"
#include "fight/screen/FightKind.h"
#include "fight/screen/table/UIFight.h"
#include "net/Raised.h"
#include "shell/StateMachine.h"
#include "staff/desk/TempLogin.h"

// A fight isn't repaired: it goes on from the whole state that the server tells with every answer.

void UIFight::RestoreFight(std::shared_ptr<Fight> fight, const std::string& reason) {
  running.was_paused = false;
  ForgetNextMove();
  restored = std::move(fight);
  // Above zero only in the reading time. During a fade the state just waits in restored, and the
  // coroutine's next ShowRestoredState picks it up.
  if (restore_process && restore_timer > 0) ShowRestoredState();  // the player reads why; the latest state counts
  if (restore_process) return;
  if (reason.empty() || !object().IsActiveInScene()) return ShowRestoredState();
  error_text->SetText(reason);
  restoring = Restoring();
}

Routine UIFight::Restoring() {
  constexpr float kFade = 1, kReading = 5;  // seconds
  Raised busy{restore_process};
  shadow_top->SetActive(true);
  co_await Motion::Play(kFade, [this](float part) { shadow_top->alpha = part; });
  ShowRestoredState();
  error_text->SetActive(true);
  for (restore_timer = kReading; restore_timer > 0; restore_timer -= static_cast<float>(Clock::SmoothDelta()))
    co_await NextFrame();
  error_text->SetActive(false);
  co_await Motion::Play(kFade, [this](float part) { shadow_top->alpha = 1 - part; });
  ShowRestoredState();  // one that came meanwhile
  shadow_top->SetActive(false);
}

void UIFight::ShowRestoredState() {
  if (!restored) return;
  // The animation stops before the fight under it is replaced. The exchange empties restored, so
  // another call without a newer state does nothing.
  fight_animation->Stop();
  TakeFight(std::exchange(restored, nullptr));
  ShowWholeField();
  running.current_count_step = -1;
  sentStep = -1;
  isEndTold = false;
  if (MyTurn()) Fight_animation_OnFinishAnimation();
}

void UIFight::EndInterruptions() {
  // A coroutine stopped midway doesn't reach its own last lines, so the shadow and the text are
  // hidden here by hand, and a waiting state is dropped.
  restoring.Stop();
  choosingSpell.Stop();
  restored = nullptr;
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
  // A fight that is just being entered counts too, or CheckInFight would rejoin it on top.
  return std::ranges::count(kNear, StateMachine::State()) > 0 ||
         std::ranges::any_of(FightKind::All(), &FightKind::IsEntering);
}

void UIFight::CheckInFight() {
  if (!Player::inFight || Player::IgnoreTempUserFight || IsNear()) return;
  (Player::is_clanWar ? FightKinds::ClanWar() : FightKinds::Arena()).Rejoin();
}

void UIFight::HardExit() { StateMachine::SetState(GameState::MainMenu); }

void UIFight::OnTempLogout() { TempLogin::Leave(); }
