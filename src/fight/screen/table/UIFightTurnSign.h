#pragma once

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"

/// A sign at the side that is to move, or with the number of a new round; it goes away by itself.
class UIFightTurnSign : public Component {
public:
  Ref<Sprite> turn_sign_my, turn_sign_enemy, round_sign_my, round_sign_enemy;
  Ref<Label> round_label_my, round_label_enemy;
  FIELDS(UIFightTurnSign, turn_sign_my, turn_sign_enemy, round_sign_my, round_sign_enemy, round_label_my,
         round_label_enemy)

  void ShowSign(bool is_my_turn, int round);
  void Reset() { round_last = 0; }

private:
  int round_last = 0;
};
