#pragma once

#include <vector>

#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Tween.h"

/// A plain entrance for a table: two doors that say who begins, and then part.
class UIFightEnter : public Component {
public:
  Ref<TweenPosition> tween_button_enter_left, tween_button_enter_right;
  std::vector<Ref<TweenAlpha>> part_central_fade;
  std::vector<Ref<Object>> icon_turn;  // for the first move, and for the second
  Ref<Label> turn_text;
  Ref<Object> countdown_background;
  Ref<TweenAlpha> tween_shadow;
  FIELDS(UIFightEnter, tween_button_enter_left, tween_button_enter_right, part_central_fade, icon_turn, turn_text,
         countdown_background, tween_shadow)

  bool play_at_enable = false, is_my_turn_value = false;

  void PlayPvPAnimation(bool is_my_turn);
  void Hide();
  void HideAnimated();
  void OnEnabled() override;

private:
  Routine ProcessPvPAnimation(bool is_my_turn);
};

/// The same doors before the boss that is chosen on the map, with a button that begins the fight.
class FightPvEEnter : public Component {
public:
  Ref<TweenPosition> tween_button_enter_left, tween_button_enter_right, tween_button_roundlog, tween_button_squad;
  Ref<TweenAlpha> tween_button_enter_center, tween_shadow;
  Ref<Object> button_back;
  FIELDS(FightPvEEnter, tween_button_enter_left, tween_button_enter_right, tween_button_roundlog, tween_button_squad,
         tween_button_enter_center, tween_shadow, button_back, OnEnter, OnBack)

  void Set();
  void Hide();
  void OnEnter();
  void OnBack();
  void HideAnimated();

private:
  std::vector<Tween*> Tweens() const;
};
