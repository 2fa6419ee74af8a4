#pragma once

#include <string>

#include "engine/layout/Fields.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Tween.h"

/// The ribbon that unrolls above a card and says what it is. Hidden until one of its titles is shown.
class UIRewardTopTape : public Component {
public:
  Ref<TweenWidth> width_tween;
  Ref<TweenAlpha> alpha_tween;  // forward fades the tape out
  Ref<TweenAlpha> label_alpha, undertapeAlpha;
  Ref<Label> my_text, undertapeLabel;
  FIELDS(UIRewardTopTape, width_tween, alpha_tween, label_alpha, undertapeAlpha, my_text, undertapeLabel)

  Vec2 defaultPosition{0, 484}, chooseCardPosition{0, 414};

  void Show_NewCard(bool isGold, bool isCardBack = false);
  /// Not again while it says so.
  void Show_NewLevel();
  void Show_ChooseCard();
  void Show_ChooseGem();
  void Show_Custom(const std::string& title, const std::string& undertapeText);
  void SetTapeWidth(bool isNormal);

  /// It fades where it stands.
  void HideAlpha();
  /// It rolls up.
  void HideReverse();
  void Reset();

private:
  void Unroll(const std::string& title, Vec2 place, bool isNormal = true);
  void HideUndertape();
  bool new_level = false;
};
