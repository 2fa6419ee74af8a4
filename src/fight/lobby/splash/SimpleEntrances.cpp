/*
 * Runs two plainer entrances, one that announces who moves first and one that waits for the player
 * to start a boss fight. Both move their doors and shadow by tweens whose start is the closed
 * state and whose end is the open one. As the doors part, the cards of the table above are sent to
 * their fight positions.
 */
#include "fight/lobby/splash/SimpleEntrances.h"

#include "fight/screen/table/UIFight.h"
#include "net/Queue.h"
#include "pve/exploration/UIExploration.h"
#include "text/Loc.h"
#include "ui/toolkit/controls/Taps.h"

namespace {

// An entrance may stand outside a fight table; then there are no cards to place.
void PlaceCardsBehind(Component& entrance) {
  if (Ref<UIFight> table = entrance.object().GetAbove<UIFight>()) table->MoveToFightPositions();
}

}  // namespace

void UIFightEnter::OnEnabled() {
  if (play_at_enable) PlayPvPAnimation(is_my_turn_value);
}

void UIFightEnter::PlayPvPAnimation(bool is_my_turn) {
  // The turn is stored because a start on an inactive object is put off until OnEnabled, which has
  // no argument to take it from.
  is_my_turn_value = is_my_turn;
  play_at_enable = !object().IsActiveInScene();
  if (play_at_enable) return SetActive(true);
  StopRoutines();
  ProcessPvPAnimation(is_my_turn);
}

Routine UIFightEnter::ProcessPvPAnimation(bool is_my_turn) {
  tween_button_enter_left->ToStart();
  tween_button_enter_right->ToStart();
  tween_shadow->ToStart();
  for (const auto& fade : part_central_fade) fade->ToEnd();
  icon_turn[0]->SetActive(is_my_turn);
  icon_turn[1]->SetActive(!is_my_turn);
  turn_text->SetActive(true);
  turn_text->SetText(Loc::Get(is_my_turn ? "Ты ходишь первым!" : "Ты ходишь вторым"));
  countdown_background->SetActive(false);
  // The message stands for five seconds before the doors part.
  co_await Seconds{5};

  turn_text->SetActive(false);
  for (const auto& icon : icon_turn) icon->SetActive(false);
  HideAnimated();
  co_await Seconds{1};
}

// Jumps to the state that HideAnimated reaches by moving, but leaves the cards where they are.
void UIFightEnter::Hide() {
  tween_button_enter_left->ToEnd();
  tween_button_enter_right->ToEnd();
  tween_shadow->ToEnd();
  for (const auto& fade : part_central_fade) fade->ToEnd();
  turn_text->SetActive(false);
}

void UIFightEnter::HideAnimated() {
  tween_button_enter_left->PlayForward();
  tween_button_enter_right->PlayForward();
  tween_shadow->PlayForward();
  PlaceCardsBehind(*this);
}

std::vector<Tween*> FightPvEEnter::Tweens() const {
  return {tween_button_squad.get(), tween_button_enter_left.get(), tween_button_enter_right.get(),
          tween_shadow.get(),       tween_button_roundlog.get(),   tween_button_enter_center.get()};
}

void FightPvEEnter::Set() {
  for (Tween* tween : Tweens()) tween->ToStart();
  button_back->SetActive(true);
  SetActive(true);
}

void FightPvEEnter::Hide() {
  for (Tween* tween : Tweens()) tween->ToEnd();
}

void FightPvEEnter::OnEnter() {
  // The doors part right after the request is queued, without waiting for its answer.
  Queue(RequestTypes::FightWaitBotJoin, UIExploration::boss_current);
  HideAnimated();
}

void FightPvEEnter::OnBack() { Taps::CloseTo(); }

void FightPvEEnter::HideAnimated() {
  for (Tween* tween : Tweens()) tween->PlayForward();
  // The loop has just sent these two forward as well, so their own restart has to come after it.
  tween_button_squad->Restart(false);
  tween_button_roundlog->Restart(false);
  PlaceCardsBehind(*this);
  button_back->SetActive(false);
}
