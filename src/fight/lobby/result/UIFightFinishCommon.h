#pragma once

#include <string>
#include <vector>

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Tween.h"
#include "ui/toolkit/effects/once/SplashTapeAnimation.h"

/// The base of a screen that ends a fight in its own way: a splash, a tape and a glow for each outcome, by number; a
/// text; and a tap anywhere.
class UIFightFinishCommon : public Component {
public:
  std::vector<Ref<Object>> splashList;  // each plays all the tweens on and below it
  std::vector<Ref<SplashTapeAnimation>> tapeList;
  std::vector<Ref<TweenAlpha>> radianceAlphaList;
  Ref<TweenAlpha> shadowPanel;  // may be none
  Ref<Label> textTween;         // may be none
  Ref<Button> bigButton;
  FIELDS(UIFightFinishCommon, splashList, tapeList, radianceAlphaList, shadowPanel, textTween, bigButton)

  virtual void Reset();
  virtual void ShowSplash(int index);
  virtual void ShowText();
  virtual void ShowRadiance(int index);
  virtual void ShowReward();
  virtual void OnClick();
  /// None for a number that has no tape.
  Ref<SplashTapeAnimation> GetTape(int index) const;
  void SetText(const std::string& text);

  void OnCreated() override;
};
