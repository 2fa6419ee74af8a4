/*
 * Gives the ribbon its titles and takes it away again. The titles go through Unroll, which rewinds
 * the fades and then plays width and label forward. The tape is out of sight when alpha_tween is
 * at its end, so hiding and Reset lead there.
 */
#include "reward/widgets/UIRewardTopTape.h"

#include "text/Loc.h"
#include "ui/toolkit/objects/GameTools.h"

void UIRewardTopTape::Show_NewCard(bool isGold, bool isCardBack) {
  new_level = false;
  if (isCardBack) Unroll(Loc::Get("Новая Рубашка!"), defaultPosition);
  else Unroll(isGold ? Loc::Get("Золотая карта") + "!" : Loc::Get("Новая карта!"), defaultPosition);
}

void UIRewardTopTape::Show_NewLevel() {
  // The flag keeps a repeated call from unrolling the tape again; a new card's title or any hiding
  // clears it.
  if (!std::exchange(new_level, true)) Unroll(Loc::Get("Новый Уровень!"), defaultPosition);
}

void UIRewardTopTape::Show_ChooseCard() { Unroll(Loc::Get("Выберите карту"), chooseCardPosition); }
void UIRewardTopTape::Show_ChooseGem() { Unroll(Loc::Get("Выберите 1 награду"), chooseCardPosition); }

void UIRewardTopTape::Show_Custom(const std::string& title, const std::string& undertapeText) {
  Unroll(title, chooseCardPosition, false);
  // This follows Unroll, which has just rewound undertapeAlpha.
  undertapeLabel->SetText(undertapeText);
  if (!undertapeText.empty()) undertapeAlpha->Restart();
}

void UIRewardTopTape::Unroll(const std::string& title, Vec2 place, bool isNormal) {
  object().position = place;
  SetTapeWidth(isNormal);
  my_text->SetText(title);
  GameTools::SetTweensToNull(true, {alpha_tween, undertapeAlpha});
  GameTools::JustPlayTweenAnimationForward({width_tween, label_alpha});
}

void UIRewardTopTape::SetTapeWidth(bool isNormal) {
  width_tween->to = isNormal ? 512 : 620;
  my_text->SetWidth(isNormal ? 360 : 390);
}

void UIRewardTopTape::HideUndertape() {
  new_level = false;
  if (undertapeAlpha->Factor() > 0) undertapeAlpha->Restart(false);
}

void UIRewardTopTape::HideAlpha() {
  HideUndertape();
  // A tape that was never unrolled has nothing to fade, so it skips to the end.
  if (width_tween->Factor() == 0) alpha_tween->ToEnd();
  else if (alpha_tween->Factor() != 1) alpha_tween->Restart();
}

void UIRewardTopTape::HideReverse() {
  HideUndertape();
  // Not unrolled, or already faded: playing backwards would bring it into view.
  if (width_tween->Factor() == 0 || alpha_tween->Factor() == 1) return;
  GameTools::JustPlayTweenAnimationReverse({width_tween, label_alpha});
  alpha_tween->Restart();
}

void UIRewardTopTape::Reset() {
  new_level = false;
  GameTools::SetTweensToNull(true, {width_tween, label_alpha, undertapeAlpha});
  alpha_tween->ToEnd();
}
