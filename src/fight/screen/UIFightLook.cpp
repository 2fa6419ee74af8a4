/*
 * Holds the part of UIFight that deals with looks and menu buttons: the background, the header and
 * footer, the prompt in the middle, and what the buttons start. InitAsBackground combines several
 * of these to turn the table into a still backdrop without cards. The buttons do no work
 * themselves but queue a request or open a panel.
 */
#include "fight/animation/FightAnimation.h"
#include "fight/screen/FightCentralText_v3.h"
#include "fight/screen/UIFight.h"
#include "fight/screen/UIFightCard.h"
#include "fight/screen/UIFightLog.h"
#include "net/ActionManager.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"

UIFight::FightBackgrounds UIFight::GetCurrentBackground(const EnemyData* enemy) const {
  // The fight's type comes before the opponent: type 3 gives the championship background even
  // against a bot. For other types the tournament flag is checked before the bot flag.
  switch (fight_status.fight_type) {
    case 3: return FightBackgrounds::Championship;
    case 4: return FightBackgrounds::ClanWar;
    case 6: return FightBackgrounds::Towers;
    case 7: return FightBackgrounds::IceArena;
  }
  if (!enemy) return FightBackgrounds::Arena;
  if (enemy->is_tournament) return FightBackgrounds::Tournament;
  return enemy->is_bot ? FightBackgrounds::Exploration : FightBackgrounds::Arena;
}

void UIFight::SetBackground(FightBackgrounds back) {
  // The number of the enum value is part of the art's name, so renumbering the enum would change
  // the pictures.
  background->SetArt("BackGrounds/FightBackground" + std::to_string(static_cast<int>(back)));
}

void UIFight::InitAsBackground(FightBackgrounds back) {
  is_preview = true;
  SetBackground(back);
  // The cards are set up before they are emptied and disabled, and the animation is stopped after
  // that.
  InitCards();
  SetAllEmpty();
  SetAllDisabled();
  fight_animation->Stop();
  HideHeaderFooter();
  ClearSelectedCards(false);
}

void UIFight::UpdateCentralText(bool on_start) {
  // Until the start is over, the prompt to choose a card is held back and the old text stays.
  if (!selected_card && waiting_starting) return;
  text_center_animator->SetPrimaryText(Loc::Get(selected_card ? "Выберите цель" : "Выберите кем ходить"), true);
}

void UIFight::UpdateDescriptionText(IFightCard* card) {}

void UIFight::ShowHideHeaderFooter(bool show) {
  // Restart plays the tween towards shown or hidden, while ToEnd and ToStart below jump there
  // without playing.
  header->Restart(show);
  footer->Restart(show);
}

void UIFight::ResetHeaderFooter() {
  header->ToEnd();
  footer->ToEnd();
}

void UIFight::HideHeaderFooter() {
  header->ToStart();
  footer->ToStart();
}

void UIFight::HideAllCards(bool immediate, float duration) { SetCardsAlpha(0); }
void UIFight::SetCardsAlpha(float alpha) {}
void UIFight::RemoveShieldsVisualization() {}
void UIFight::RemoveIdleVisualization() {}
void UIFight::SetSpellsStats(bool isActive, bool isHidden) {}
void UIFight::PlaySpellsStatsHolderAnimation(bool reveal) {}
void UIFight::UpdateCritIcon(bool active) {}

void UIFight::OnMainPanel() { ActionManager::RequestClass_add(ActionManager::RequestTypes::MainMenu); }

void UIFight::OnLeave() {
  AudioManager::Play(AudioList::MenuClick);
  ActionManager::RequestClass_add(ActionManager::RequestTypes::FightPvP_Leave);
}

void UIFight::OnSettings() {
  // Once the fight is finished the tap is ignored, without even a click sound, so no window opens
  // over the result.
  if (FightWasFinishedActualy) return;
  AudioManager::Play(AudioList::MenuClick);
  if (auto pool = StateMachine::PanelPool()) pool->ActivateOnTop("UIFightSettings");
}

void UIFight::CloseSettings() {}

void UIFight::OnFightLog() {
  if (FightWasFinishedActualy) return;
  AudioManager::Play(AudioList::MenuClick);
  // The log may be absent, and then only the click is heard.
  if (fight_log) fight_log->Show();
}
