#pragma once

#include <string>

#include "app/hud/FlyingResource.h"
#include "ui/toolkit/labels/IntLabel.h"

/// One amount of a simple reward: its picture pops up, its number follows, and at the end it flies to the header.
class UIRewardItemCommon : public Component {
public:
  std::string type;  // "gold", "silver", "exp", "gems"
  Ref<IntLabel> value;
  Ref<Sprite> icon;
  Ref<TweenAlpha> baseAlpha, textAlpha;
  Ref<TweenScale> baseScale;
  Ref<FlyingResource> flyRes;
  FIELDS(UIRewardItemCommon, type, value, icon, baseAlpha, textAlpha, baseScale, flyRes)

  /// Nothing is seen of it until `Show`.
  void Set(int amount);
  Routine Show();
  void Fly() { flyRes->PlayWithExplosion(count, false); }

  void OnCreated() override;

private:
  int count = 0;
};
