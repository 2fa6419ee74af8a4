/*
 * Shows one of four signs for two seconds: the side to move, or the round's number when the round
 * has changed since the last call.
 */
#include "fight/screen/table/UIFightTurnSign.h"

#include "base/Format.h"
#include "engine/layout/Layout.h"
#include "text/Loc.h"
#include "ui/toolkit/timers/HideAfter.h"

LAYOUT_COMPONENT(UIFightTurnSign)

void UIFightTurnSign::ShowSign(bool is_my_turn, int round) {
  bool isNewRound = round != round_last;
  round_last = round;
  for (const Ref<Label>& label : {round_label_my, round_label_enemy})
    if (isNewRound) label->SetText(Format(Loc::Get("Раунд N"), round));
  // After Reset, ShowSign(true, 1) gives round_sign_my; ShowSign(false, 1) then gives
  // turn_sign_enemy.
  const Ref<Sprite>& shown =
      isNewRound ? (is_my_turn ? round_sign_my : round_sign_enemy) : (is_my_turn ? turn_sign_my : turn_sign_enemy);
  for (const Ref<Sprite>& sign : {turn_sign_my, turn_sign_enemy, round_sign_my, round_sign_enemy})
    sign->SetActive(sign == shown);
  HideAfter(shown->object(), 2, HideClock::Real);
}
