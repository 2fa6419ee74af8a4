/*
 * Draws the land behind the main menu and plays the flight towards the adventures. OnCreated
 * prepares three tweens, OnEnabled resets them, and AnimateToAdventures plays them along with the
 * menu's own fading. When the background has faded, both panels are hidden, provided the game is
 * in the Exploration state.
 */
#include "screens/menu/hub/UIMainBackground.h"

#include "screens/menu/hub/UIMainMenu.h"
#include "shell/StateMachine.h"
#include "ui/toolkit/layout/ScreenTool.h"
#include "ui/toolkit/objects/GameTools.h"

namespace {

constexpr float kFlight = 0.6f, kBeforeFade = 0.4f;  // seconds

}  // namespace

void UIMainBackground::OnCreated() {
  tweenPos = object().GetOrAdd<TweenPosition>();
  tweenPos->to = {0, -160};
  tweenScale = object().GetOrAdd<TweenScale>();
  tweenScale->to = {1.7f, 1.7f};
  tweenAlpha = object().GetOrAdd<TweenAlpha>();
  tweenAlpha->to = 0.3f;  // on a slow line one waits for the map here
  tweenPos->duration = tweenScale->duration = kFlight;
  // The fading starts after 0.4 seconds and lasts 0.2, so it ends together with the flight at 0.6,
  // and its end can stand for the end of all three.
  tweenAlpha->duration = kFlight - kBeforeFade;
  tweenAlpha->onFinish.Set([this] { OnFinishAnimation(); });
}

void UIMainBackground::OnEnabled() {
  GameTools::SetTweensToNull(true, {tweenPos, tweenScale, tweenAlpha});
  // The flight switches these off, so they have to come back with the next opening.
  animations->SetActive(true);
}

void UIMainBackground::OnFrame() {
  // A screen 20% taller than the wide one gives 1 + 0.7 * 0.2 = 1.14; at equal height the land
  // keeps its size.
  float growth = 1 + 0.7f * (ScreenTool::ScreenHeight() / ScreenTool::WideScreenHeight - 1);
  land->scale = {growth, growth};
}

void UIMainBackground::SetTournamentRadiance(bool hasStarted, int lives) {
  tournament_radiance->SetActive(hasStarted && lives > 0);
}

void UIMainBackground::AnimateToAdventures() {
  animations->SetActive(false);
  tweenAlpha->delay = kBeforeFade;
  GameTools::Tweens away{tweenPos, tweenScale, tweenAlpha};
  if (UIMainMenu::inst) away.push_back(UIMainMenu::inst->tweenAlpha);
  GameTools::JustPlayTweenAnimationForward(away);
}

bool UIMainBackground::IsFlying() {
  // A background that isn't shown counts as not flying.
  auto background = ShownPanelOf<UIMainBackground>();
  return background && background->tweenAlpha->IsPlaying();
}

void UIMainBackground::OnFinishAnimation() {
  if (StateMachine::State() != GameState::Exploration) return;  // another screen may stand over the menu
  object().SetActive(false);
  if (UIMainMenu::inst) UIMainMenu::inst->SetActive(false);
}
