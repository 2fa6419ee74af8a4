#pragma once

#include <functional>

#include "engine/widgets/Sprite.h"

/// The one shadow that darkens what lies behind the window on top.
class BackShadow : public Component {
public:
  /// Directly under a window.
  static void AdjustToRoot(Ref<Object> screen);
  /// Under the lowest panel of a window that has several.
  static void AdjustToLower(Ref<Object> screen);
  /// Back under the window before, or away.
  static void AdjustToPrevious();
  static void Hide();

  /// A tap on the shadow closes nothing; windows have their close button.
  void OnColliderClick() {}
  static void OnCustomScreensBackShadow(const std::function<void()>& action) {}

  void OnCreated() override;

private:
  static inline Ref<Panel> my_panel;
  static inline Ref<Sprite> shadow;
  static inline Ref<Object> previous_screen, actual_screen;
};
