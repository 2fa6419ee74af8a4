#include "fight/animation/FightAnimation.h"

#include "fight/screen/UIFight.h"
#include "shell/StateMachine.h"

void FightAnimation::PlayAnimations(FightLog log) { left = 1; }

void FightAnimation::Stop() { left = 0; }

void FightAnimation::OnFrame() {
  if (left == 0) return;
  left = 0;
  if (Ref<UIFight> fight = PanelOf<UIFight>()) {
    FightFacts::TurnWeSeeMy = fight->MyTurn();
    fight->UpdateCardData(fight->gm_my);
    fight->UpdateSpellData(fight->gm_my, false);
    fight->UpdateSpellData(fight->gm_enemy, true);
    fight->UpdateField();
  }
  OnFinishAnimation.Raise();
}
