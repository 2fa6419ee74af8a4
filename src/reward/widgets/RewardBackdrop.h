#pragma once

#include "engine/layout/Fields.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/Tween.h"

/// The plain ground behind a splash: one colour, with a gradient from the upper and from the lower edge.
class UIRewardBackgroundGradient : public Component {
public:
  struct Look {
    Color main{8, 13, 35, 255}, top{0, 0, 0, 255}, bottom{18, 30, 81, 200};
    int topHeight = 480, bottomHeight = 280;
  };

  Ref<Sprite> background, topGradient, bottomGradient;
  Ref<TweenAlpha> backgroundAlpha;
  FIELDS(UIRewardBackgroundGradient, background, topGradient, bottomGradient, backgroundAlpha)

  void Set(const Look& look);
  void SetToDefault();
  void SetBackground(Color color) { background->color = color; }
  void SetTopGradient(Color color, int height);
  void SetBottomGradient(Color color, int height);
  void Show(bool value, bool animate);
};

/// The bar at the bottom of the reward screen: it holds one of several sets of buttons, and slides in and out.
class RewardFooterController : public Component {
public:
  enum FooterType { Normal, BoostersSkip, GachaSkip, GachaOK, Gacha, Bag, Safe };

  Ref<Object> footer_normal, footer_bag, footer_gacha, footer_skip_btn, footer_skip_gacha, footer_gacha_ok;
  Ref<TweenPosition> footer_tween;  // from hidden to shown
  FIELDS(RewardFooterController, footer_normal, footer_bag, footer_gacha, footer_skip_btn, footer_skip_gacha,
         footer_gacha_ok, footer_tween)

  /// Whether it shows stays as it is.
  void Set(FooterType type);
  /// A bag or a casket asks to be opened only while it is closed.
  void SetChestClosed(bool isClosed);
  FooterType CurrentType() const { return currentType; }
  FooterType ReturnType() const { return currentType; }
  /// No words and no button of it can be seen.
  bool IsBlank() const { return !isShow || currentType == Safe; }
  void Show();
  void ShowNow();
  void Hide();
  /// Hidden at once.
  void Reset();
  void Save() { savedType = currentType; }
  void Load() { Set(savedType); }

private:
  bool isShow = false, isChestClosed = true;
  FooterType savedType = Normal, currentType = Normal;
};
