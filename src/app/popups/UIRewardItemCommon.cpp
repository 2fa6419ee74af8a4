/*
 * Sets the starting points of the tweens when the item is created; `Set` stores the amount and
 * hides the item again, and `Show` plays it in.
 */
#include "app/popups/UIRewardItemCommon.h"

#include "ui/toolkit/objects/GameTools.h"

void UIRewardItemCommon::OnCreated() {
  icon->SetArt("icons/" + type);
  flyRes->type = type;
  flyRes->data_tween_alpha->to = 0;
  flyRes->icon_tween_scale->to = {1.5f, 1.5f};

  baseAlpha->from = textAlpha->from = 0;
  baseScale->from = {0.3f, 0.3f};
  baseScale->curve = Curves::Get("jumping");
  baseScale->duration = GameTools::anim_duration_const_medium;
}

void UIRewardItemCommon::Set(int amount) {
  // A `Show` still in its 0.2 second wait would otherwise start the number's fade after the reset.
  StopRoutines();
  count = amount;
  value->SetValue(count);
  GameTools::SetTweensToNull(true, {baseAlpha, baseScale, textAlpha});
  flyRes->Reset();
}

Routine UIRewardItemCommon::Show() {
  GameTools::JustPlayTweenAnimationForward({baseAlpha, baseScale});
  co_await Seconds{0.2};
  textAlpha->PlayForward();
}
