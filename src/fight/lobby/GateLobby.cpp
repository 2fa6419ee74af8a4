/*
 * Takes a lobby from idle through the search to the opening gate. FindFight raises the search
 * flag, OnFrame then asks for an opponent at a steady beat, and EnterThrough ends the search and
 * plays the gate while the game state changes to the fight. Cancelling and disabling lower the
 * same flag, and a queued question reads it again before it is sent. SetToStartState also reads it
 * to choose between snapping the bars and letting them slide, so it must not be cleared earlier.
 */
#include "fight/lobby/GateLobby.h"

#include "app/hud/CommonPanelFooter_v05.h"
#include "app/hud/CommonPanelHeader.h"
#include "engine/scene/Clock.h"
#include "fight/screen/requests/TurnRequests.h"
#include "net/Queue.h"
#include "net/Raised.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"

namespace {

constexpr int kDepth = 10, kDepthOverTable = 48;

void ForFooter(const std::function<void(Tween&)>& act) {
  if (auto footer = CommonPanelFooter_v05::Instance()) act(*footer->my_tween_pos);
}

void ForTweens(std::initializer_list<Ref<Object>> objects, const std::function<void(Tween&)>& act) {
  for (const Ref<Object>& object : objects)
    for (const Ref<Tween>& tween : object->GetAll<Tween>()) act(*tween);
}

}  // namespace

void GateLobby::OnCreated() { SetToStartState(); }

void GateLobby::OnDisabled() {
  ForFooter(&Tween::ToStart);
  isSearching = false;
}

// The shift is taken once, before a panel moves, so the panels keep their distances: on the way
// from 10 to 48 each gains 38, and one at 12 ends at 50.
void GateLobby::RaiseTo(int depth) {
  int way = depth - object().panel()->depth;
  for (const Ref<Panel>& panel : object().GetAllBelow<Panel>()) panel->depth += way;
}

void GateLobby::SetToStartState() {
  AudioManager::StopBackground(*this);
  CommonPanelHeader::LeaveWindow(*this);
  // After a cancelled search the flag is still up and SlideBars is already playing the bars back;
  // a snap here would cut that short.
  if (!isSearching) {
    ForTweens({vortex, side_group}, &Tween::ToStart);
    ForFooter(&Tween::ToStart);
    rating_pedestal->SetParticlesActive(true);
  }
  isSearching = false;
  for (const auto& shown : {locker, label_at_fight, centralButtonParticles, beyond}) shown->SetActive(true);
  SetCancelButton(false);
  help_background->SetActive(false);
  ForTweens({gate_left, gate_right, camera}, &Tween::ToStart);
  RaiseTo(kDepth);
  ShowStage(Stage::Idle);
}

void GateLobby::FindFight() {
  if (isSearching || isEntering) return;
  StateMachine::NoteWindow();  // a screen that was tapped for before would end the search
  AudioManager::PlayBackground(*this, AudioList::BackgroundBattle);
  isSearching = true;
  help_background->SetActive(true);
  label_at_fight->SetActive(false);
  SetCancelButton(true);
  CommonPanelHeader::SlideAway(*this);
  SlideBars(true);
  // At 0 the very next frame asks, instead of one three seconds later.
  timer_update = 0;
  ShowStage(Stage::Searching);
}

void GateLobby::SlideBars(bool away) {
  auto play = away ? &Tween::PlayForward : &Tween::PlayReverse;
  ForFooter(play);
  ForTweens({side_group, vortex}, play);
  rating_pedestal->SetParticlesActive(!away);
}

void GateLobby::OnFrame() {
  vortex->rotation.z -= static_cast<float>(60 * Clock::Delta());
  if (!isSearching) return;
  timer_update -= static_cast<float>(Clock::Delta());
  if (timer_update > 0) return;
  // Adding, rather than setting, keeps the overshoot: from 0, a frame of 0.02 s leads to -0.02 and
  // then to 2.98.
  timer_update += UpdateDelta;
  AskForOpponent();
}

void GateLobby::QueueSearch(std::string filter, std::function<void()> ask) {
  // The lambda holds the flag, not the lobby, and reads it when its turn comes.
  Queue(std::move(filter), [&isWanted = isSearching, ask = std::move(ask)] {
    if (isWanted) ask();
  });
}

void GateLobby::StopFight() {
  if (!isSearching) return;
  PlayClick();
  StopFightLocal();
  // The last search that was cancelled may still wait for its answer, and another one has begun since.
  QueueChoice(FightPvPRequest_Leave::kSearch, &FightPvPRequest_Leave::Send);
}

void GateLobby::StopFightLocal() {
  if (!isSearching || !object().IsActiveInScene()) return;
  SlideBars(false);
  SetToStartState();
}

void GateLobby::EnterThrough(GateLobby* lobby) {
  // Lowered before the gate opens, so OnFrame stops asking and questions still in the queue are
  // dropped.
  if (lobby) lobby->isSearching = false;
  if (lobby && lobby->object().IsActiveInScene()) lobby->EnterFight();
  else StateMachine::SetState(GameState::FightPvP);
}

Routine GateLobby::EnterFight() {
  Raised entering{isEntering};
  SetCancelButton(false);
  ShowStage(Stage::Found);
  co_await Seconds{1};

  for (const auto& hidden : {help_background, locker, centralButtonParticles, beyond}) hidden->SetActive(false);
  vortex->Get<TweenAlpha>()->PlayReverse();
  ShowStage(Stage::Opening);
  AudioManager::Play(AudioList::StartArenaBattle);
  RaiseTo(kDepthOverTable);  // the table lies behind the gate
  StateMachine::SetState(GameState::FightPvP);
  AudioManager::StopBackground(*this);  // the lobby shows on behind the table
  ForTweens({gate_left, gate_right}, &Tween::PlayForward);
  co_await Seconds{0.4};

  camera->Get<TweenScale>()->PlayForward();
  co_await Seconds{0.2};

  Ref<TweenAlpha> fade = camera->Get<TweenAlpha>();
  fade->PlayForward();
  // Waits for as long as the fade itself is set to last, so the lobby doesn't vanish halfway
  // through it.
  co_await Seconds{fade->duration};
  SetActive(false);
}
