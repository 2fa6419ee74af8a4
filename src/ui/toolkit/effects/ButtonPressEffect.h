#pragma once

#include "engine/widgets/Controls.h"

/// Darkens its button while a finger rests on it. Without a button it removes itself.
class ButtonPressEffect : public Component {
public:
  Color pressedColor = Color::Hex(0xb4b4b4);
  float duration = 0.1f;

  void UpdateColor(bool instant, Color color);

  void OnEnabled() override;
  void OnPress(bool isPressed) override { UpdateColor(false, isPressed ? pressedColor : defaultColor); }
  void OnDrag(Vec2) override { UpdateColor(false, defaultColor); }

private:
  Ref<Button> button;
  Color defaultColor;
};
