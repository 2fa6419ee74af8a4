#pragma once

#include "engine/widgets/Widget.h"

/// The shape of the screen in UI units: 640 wide and, as the phone is, 1136 to 1493 high. Screens place what belongs to
/// the upper and lower edge by it.
class ScreenTool {
public:
  enum class ScreenLength { Wide, Long, UltraLong };

  static constexpr float ScreenWidth = 640;
  static constexpr float WideScreenHeight = 1136;
  static constexpr float LongScreenHeight = 1493;

  /// Height by width, in pixels.
  static float Ratio();
  static ScreenLength ScreenType();
  static float ScreenHeight();
  static float ScreenTopPosition() { return ScreenHeight() * 0.5f; }
  static float ScreenBottomPosition() { return -ScreenTopPosition(); }

  // What notches and system bars leave free.
  static float ScreenSafeAreaTopOffset();
  static float ScreenSafeAreaTopPosition() { return ScreenTopPosition() - ScreenSafeAreaTopOffset(); }
  static float ScreenSafeAreaBottomOffset();
  static float ScreenSafeAreaBottomPosition() { return ScreenBottomPosition() + ScreenSafeAreaBottomOffset(); }
  static float ScreenSaveAreaHeight();

  static Ref<UIRoot> Root() { return UIRoot::First(); }
  static void UpdateUiRoot();
  /// Measures the screen anew; `forceLegacyRatio` keeps the layout of 1136 units on longer phones too.
  static void Recalculate(bool forceLegacyRatio);
};
