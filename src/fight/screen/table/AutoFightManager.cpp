/*
 * Keeps the switch for automatic play and the step that was last noted for it. The button holds
 * the state and its looks; the manager compares steps, so `CanAutoMove` lets a step pass only if
 * it exceeds the last one given to `DoAutoMove`. `Reset` belongs at the start of a fight, where
 * the steps count from the beginning again.
 */
#include "fight/screen/table/AutoFightManager.h"

#include "data/Bosses.h"
#include "fight/screen/FightKind.h"
#include "fight/screen/table/UIFight.h"
#include "shell/AdminMode.h"
#include "shell/StateMachine.h"

void UIFight_AutoFightButton::SetValue(bool value) {
  // First, since the table tells nothing new about its cards while this is on.
  if (value) PanelOf<UIFight>()->ClearSelectedCards(true);
  status = value;
  sprite_on->SetActive(value);
  sprite_off->SetActive(!value);
  label->color = Color::Hex(value ? 0xfff6e0 : 0xb9c3ea);
  SetParticles(value);
}

void UIFight_AutoFightButton::SetParticles(bool isOn) {
  particlesRotator->SetActive(isOn);
  particlesRotator->speed = isOn ? -1.5f : 0;
  if (!isOn) particlesRotator->object().rotation = {};
}

void UIFight_AutoFightButton::OnEnabled() {
  HearWhileShown(FightFacts::OnEndFight, [this] { SetParticles(false); });
}

void AutoFightManager::DoAutoMove(int round, int countStep) {
  lastRound = round;
  lastCountStep = countStep;
}

bool AutoFightManager::IsOffered() {
  if (!FightFacts::fightView.isNormalView()) return false;
  if (IsAdminMode()) return true;
  return Bosses::lastBeatenId > 0 && (FightKind::Current().traits.offersAutoFight || FightFacts::panel_data.isBoss);
}

void AutoFightManager::Reset() {
  lastRound = lastCountStep = -1;
  if (!button) return;
  // Off before the button is hidden, or `IsOn` could go on answering true with nothing left to
  // press.
  button->SetValue(false);
  button->SetActive(IsOffered());
}
