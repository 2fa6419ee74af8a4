/*
 * Controls the coloured ground behind a reward and the button bar below it. The background takes
 * its colours and gradient heights from a Look and fades through a single alpha tween. The footer
 * keeps its type, its visibility and the state of the chest apart, so that changing the buttons
 * never starts a slide.
 */
#include "reward/widgets/RewardBackdrop.h"

void UIRewardBackgroundGradient::Set(const Look& look) {
  SetBackground(look.main);
  SetTopGradient(look.top, look.topHeight);
  SetBottomGradient(look.bottom, look.bottomHeight);
}

// The empty braces build a Look from its member initialisers, so the default colours and heights
// are edited in the header.
void UIRewardBackgroundGradient::SetToDefault() { Set({}); }

void UIRewardBackgroundGradient::SetTopGradient(Color color, int height) {
  topGradient->color = color;
  topGradient->SetHeight(height);
}

void UIRewardBackgroundGradient::SetBottomGradient(Color color, int height) {
  bottomGradient->color = color;
  bottomGradient->SetHeight(height);
}

void UIRewardBackgroundGradient::Show(bool value, bool animate) {
  if (animate) value ? backgroundAlpha->PlayForward() : backgroundAlpha->PlayReverse();
  else value ? backgroundAlpha->ToEnd() : backgroundAlpha->ToStart();
}

// One set of buttons is active for every type but Safe, which matches no line and leaves all six
// off. Bag with a closed chest shows footer_bag; once the chest is open, the same type shows
// footer_normal.
void RewardFooterController::Set(FooterType type) {
  currentType = type;
  footer_normal->SetActive(type == Normal || (!isChestClosed && (type == Bag || type == Gacha)));
  footer_skip_btn->SetActive(type == BoostersSkip);
  footer_skip_gacha->SetActive(type == GachaSkip);
  footer_gacha_ok->SetActive(type == GachaOK);
  footer_bag->SetActive(type == Bag && isChestClosed);
  footer_gacha->SetActive(type == Gacha && isChestClosed);
}

void RewardFooterController::SetChestClosed(bool isClosed) {
  // The new state is stored before Set reads it, and the buttons are worked out again only if it
  // changed.
  if (std::exchange(isChestClosed, isClosed) != isClosed) Set(currentType);
}

void RewardFooterController::Show() {
  // The flag keeps a repeated call from playing the slide again.
  if (!std::exchange(isShow, true)) footer_tween->PlayForward();
}

void RewardFooterController::ShowNow() {
  isShow = true;
  footer_tween->ToEnd();
}

void RewardFooterController::Hide() {
  if (std::exchange(isShow, false)) footer_tween->Restart(false);
}

void RewardFooterController::Reset() {
  isShow = false;
  footer_tween->ToStart();
}
