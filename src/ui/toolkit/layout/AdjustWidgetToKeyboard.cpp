/*
 * Puts a widget on top of the on-screen keyboard while that is open. The position and anchors
 * found at creation are the state to which it returns at height 0.
 */
#include "ui/toolkit/layout/AdjustWidgetToKeyboard.h"

#include "engine/layout/Layout.h"
#include "engine/system/Window.h"
#include "platform/Device.h"
#include "shell/Log.h"

LAYOUT_COMPONENT(AdjustWidgetToKeyboard)

void AdjustWidgetToKeyboard::OnCreated() {
  widget_inst = object().widget();
  if (!widget_inst) return;
  widget_pos_default = object().position;
  anchors_default = widget_inst->anchors;
}

void AdjustWidgetToKeyboard::OnFrame() {
  int height = Device::KeyboardHeight();
  // Negative heights are ignored, and an unchanged height leaves the widget where it is.
  if (!widget_inst || height < 0 || height == keyboard_height_current) return;
  keyboard_height_current = height;
  widget_inst->anchors = height > 0 ? Anchors() : anchors_default;
  object().position = height > 0 ? LiftedPosition(height) : widget_pos_default;
}

Vec2 AdjustWidgetToKeyboard::LiftedPosition(int keyboardHeight) const {
  Ref<UIRoot> root = UIRoot::First();
  if (!root) return widget_pos_default;
  // `scale` is pixels per unit of the root, since the keyboard's height comes in pixels.
  float rootHeight = root->ActiveHeight(), scale = Window::PixelSize().y / rootHeight, above = 0;
  for (const Object* at = object().Parent(); at && at != &root->object(); at = at->Parent()) above += at->position.y;
  float half = static_cast<float>(widget_inst->Height()) * 0.5f;
  // With a root 1000 high, scale 2 and a keyboard of 800 pixels, the keyboard's top is at -(500 -
  // 400) = -100. A half height of 30 puts the middle at -70, less what the parents add.
  Vec2 result{widget_pos_default.x, half - (rootHeight * 0.5f - static_cast<float>(keyboardHeight) / scale) - above};
  Log::WriteToScreen("widget h={0}", half);
  Log::WriteToScreen("offset = {0}", above);
  Log::WriteToScreen("result = {0}", result.y);
  return result;
}
