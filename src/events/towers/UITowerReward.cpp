/*
 * Shows how a tower fight ended and leads on to its reward. Enabling the panel reads the reward
 * and statistics from the fight's finish response, fills the labels and shows the winning or
 * losing shield. Frames then wait for a touch or the time limit, and the reward is given to the
 * reward screen once. With no reward left, the same path asks for the towers again and returns to
 * the tower. The result must be set before the panel is enabled, since the splash reads it there.
 */
#include "events/towers/UITowerReward.h"

#include <utility>

#include "engine/scene/Clock.h"
#include "engine/widgets/Touch.h"
#include "events/towers/UITowerDetailed.h"
#include "events/towers/UITowersMain.h"
#include "fight/screen/table/FightFacts.h"
#include "net/Queue.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/objects/GameTools.h"

void UITowerReward::OnEnabled() {
  reward = FightFacts::panel_data.finishResponse.GetObject("pvp").GetObject("reward");
  // Must come before the splash, whose title and statistics depend on the `show` flag read here.
  towerStats = TowerData::Stats(reward.GetObject("towerStats"));
  SetStats();
  ShowSplash();
  waitControls = true;
  tapHint->SetActive(true);
  openTime = Clock::Real();
}

void UITowerReward::SetStats() {
  killsValue->SetText(std::to_string(towerStats.kills));
  appealsValue->SetText(std::to_string(towerStats.appeals));
  roundsValue->SetText(std::to_string(towerStats.rounds));
}

void UITowerReward::ShowSplash() {
  winShield->Reset();
  defeatShield->Reset();
  GameTools::SetTweensToNull(true, {defeatInfoAlpha, statsAlpha});
  if (WithStats()) statsAlpha->PlayForward();
  if (isVictory) {
    winShield->Show();
    winShield->playbackWinnerLabel->SetText(WithStats() ? Loc::Get("Башня пройдена!") : Loc::Get("Этаж пройден!"));
    winShield->playbackWinnerLabel->SetActive(true);
  } else {
    defeatShield->Show();
    // The extra defeat text appears only when the player has no resurrect cards at all.
    if (FightFacts::panel_data.resurrectCards == 0) defeatInfoAlpha->PlayForward();
  }
}

void UITowerReward::OnFrame() {
  if (!reward && StateMachine::State() != GameState::TowerReward) return;  // it would lead out of what lies over this
  // With the default 2 seconds, a floor opened at 100.0 moves on in the first frame after 102.0.
  const bool isOver = isVictory && !WithStats() && Clock::Real() - openTime > showDuration;
  if (waitControls && (Touch::WentDown() || isOver)) ShowReward();
}

/// For the back key, and for a way back whose answer was lost.
void UITowerReward::OnTouch() {
  if (StateMachine::State() == GameState::TowerReward) ShowReward();
}

void UITowerReward::ShowReward() {
  // Cleared first, so that later frames don't call this again while the reward is on screen.
  waitControls = false;
  tapHint->SetActive(false);  // the reward lies over this and has its own
  if (!reward) return OnClose();
  // The exchange empties the field as it hands the reward over, so the next call takes the closing
  // branch above.
  UIReward_v03::Show(std::exchange(reward, JSONObject::None()), RewardSource::Towers);
}

void UITowerReward::OnClose() {
  // The reset runs after the new towers are in place. A failed answer skips it, and another touch
  // can then ask again.
  Queue("OPEN_TOWER_AFTER_FIGHT", &TowersRequest::Send, [] { PanelOf<UITowerDetailed>()->ResetTower(); });
}
