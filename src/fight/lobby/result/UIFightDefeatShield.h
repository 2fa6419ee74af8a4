#pragma once

#include <string>
#include <vector>

#include "engine/layout/Fields.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Tween.h"

/// The cracked shield of a defeat, or the whole one of a draw.
class UIFightDefeatShield : public Component {
public:
  Ref<TweenScale> defeat_tween_scale, shield_tween;
  Ref<TweenPosition> defeat_tween_pos;
  Ref<TweenAlpha> defeat_shield_alpha, shield_radiance;
  std::vector<Ref<TweenPosition>> swords_tweens_pos;
  std::vector<Ref<TweenRotation>> swords_tweens_rot;
  Ref<Label> tape_label;
  FIELDS(UIFightDefeatShield, defeat_tween_scale, shield_tween, defeat_tween_pos, defeat_shield_alpha, shield_radiance,
         swords_tweens_pos, swords_tweens_rot, tape_label)

  void Show();
  void MoveUp();
  void Reset() { SetActive(false); }
};

/// The tape of a fight of a clan war that wasn't won.
class UIFightClanWarSplashDefeat : public Component {
public:
  Ref<Label> tapeLabel;
  FIELDS(UIFightClanWarSplashDefeat, tapeLabel)

  void SetLabel(const std::string& text) { tapeLabel->SetText(text); }
};
