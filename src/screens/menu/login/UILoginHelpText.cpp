/*
 * Picks the line under the loading bar and fades it in: the welcome while there is no token,
 * numbered hints otherwise. Show makes the choice, and OnFrame calls it whenever the delay has run
 * out.
 */
#include "screens/menu/login/UILoginHelpText.h"

#include <array>
#include <string>
#include <utility>

#include "base/Format.h"
#include "base/Random.h"
#include "data/Player.h"
#include "text/Loc.h"
#include "text/VUI_Localization.h"

namespace {

using Hints = std::array<int, UILoginHelpText::kHints>;

void Shuffle(Hints& hints) {
  for (int n = static_cast<int>(hints.size()); n >= 2; --n) std::swap(hints[Random::Below(n)], hints[n - 1]);
}

/// All hints come once before any comes again, also when the player returns to the login.
int NextHint() {
  static Hints hints = [] {
    Hints all;
    for (int i = 0; i < UILoginHelpText::kHints; ++i) all[i] = i + 1;
    // The array thus holds 1 to 28 and 30.
    all.back() = 30;  // there is no number 29
    Shuffle(all);
    return all;
  }();
  static std::size_t currentHintIndex = 0;
  int hint = hints[currentHintIndex++];
  if (currentHintIndex == hints.size()) {
    Shuffle(hints);
    currentHintIndex = 0;
  }
  return hint;
}

std::string Welcome() { return Format(Loc::Get("Добро пожаловать в 0"), "Dornvale"); }

}  // namespace

void UILoginHelpText::OnEnabled() {
  // Settled when the screen is enabled; until it is enabled again with a token, OnFrame brings no
  // hints.
  firstStart = Player::token.empty();
  if (!firstStart) Show();
}

void UILoginHelpText::OnFrame() {
  if (!firstStart && currentDelay <= 0) Show();
}

void UILoginHelpText::Show() {
  VUI_Localization::Init();
  // A welcome that is already shown stays and does not fade in again.
  if (label->Text() == Welcome()) return;
  if (Player::token.empty()) label->SetText(Welcome());
  else ShowNextHint();

  TweenAlpha& fade = label->object().GetOrAdd<TweenAlpha>();
  fade.from = 0;
  fade.duration = 0.5f;
  fade.Restart();
}

void UILoginHelpText::ShowNextHint() {
  // Starting the delay anew means that a tap also puts off the next timed hint by the full twenty
  // seconds.
  currentDelay = delay;
  label->SetText(Loc::Label("Подсказка_" + std::to_string(NextHint())));
}
