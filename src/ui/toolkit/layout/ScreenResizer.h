#pragma once

#include "base/Event.h"
#include "engine/widgets/Widget.h"
#include "shell/Overlays.h"

/// Watches the size of the screen, knows its safe area, and tells everybody who is placed by them when they change.
/// Most screens are laid out for 1136 units; the long format uses the whole height of the phone.
class ScreenResizer : public Singleton<ScreenResizer> {
public:
  /// Phones with notches, for trying layouts on a desktop.
  enum class SimDevice { None, iPhoneX, iPhoneXsMax, Pixel3XL_LSL, Pixel3XL_LSR };

  static inline Event<> OnScreenResize;
  static inline bool _devOverrideRatio = false;  // for developers: always the wide format
  SimDevice Sim = SimDevice::None;

  /// In pixels from below left.
  const Area& SafeArea();
  void RecalculateSafeArea();
  void ResizeScreen();

  static void UseLongScreenFormat();
  static void UseDefaultScreenFormat();

  /// Android older than 9 doesn't tell where its notch is.
  static bool IsUnsupportedAPI();

  /// The same but for rounding.
  static bool RectEquals(const Area& a, const Area& b);

  void OnFrame() override;

private:
  void UseFormat(bool wide);

  Area _lastSafeArea;
  Vec2 lastScreen;
  SimDevice _lastSimDevice = SimDevice::None;
  bool _isInit = false;
  bool _useWideRatio = true;
};
