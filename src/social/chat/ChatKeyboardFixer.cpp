/*
 * Watches the height of the phone's keyboard in each frame and resizes the view when it changes.
 * The place and height remembered without a keyboard are the base for shrinking as well as for
 * restoring. While the keyboard is up, a Dock on the same object is switched off.
 */
#include "social/chat/ChatKeyboardFixer.h"

#include <algorithm>
#include <cmath>

#include "engine/layout/Layout.h"
#include "engine/system/Window.h"
#include "engine/widgets/Dock.h"
#include "engine/widgets/Scroll.h"
#include "platform/Device.h"

LAYOUT_COMPONENT(ChatKeyboardFixer)

void ChatKeyboardFixer::OnFrame() {
  int height = TouchScreenHeight();
  if (height < 0 || height == keyboard_height_current) return;
  // Measured again just before the keyboard first takes room, as the view may have changed since.
  // While the keyboard is up the view is shrunk, and its values would spoil the base.
  if (keyboard_height_current == 0) SetBaseValues();
  keyboard_height_current = height;
  if (height > 0) SetContentPanelSize(CalculateOffesetForPanel(height));
  else RestoreContentPanelSize();
  FollowSurroundings(height == 0);
}

void ChatKeyboardFixer::SetBaseValues() {
  baseMiddle = object().position.y + panel().clipOffset.y;
  baseHeight = panel().clipSize.y;
}

int ChatKeyboardFixer::TouchScreenHeight() { return Device::KeyboardHeight(); }

int ChatKeyboardFixer::CalculateOffesetForPanel(int height) const {
  // The keyboard is measured in pixels, the view in units: with 1600 pixels for 800 units, a
  // keyboard of 600 pixels takes 300 units.
  float screen = UIRoot::First()->ActiveHeight(), pixelsPerUnit = Window::PixelSize().y / screen;
  float room =
      std::trunc(baseHeight - static_cast<float>(height) / pixelsPerUnit + ((screen - baseHeight) * 0.5f - baseMiddle));
  return static_cast<int>(std::lround(std::max(std::min(room - static_cast<float>(padding), baseHeight), 0.f)));
}

void ChatKeyboardFixer::SetContentPanelSize(int new_size) {
  auto height = static_cast<float>(new_size);
  panel().clipSize.y = height;
  // The middle rises by half of the lost height. A view of 600 around 0, shrunk to 400, gets its
  // middle at 100, and its top stays at 300.
  panel().clipOffset.y = baseMiddle + (baseHeight - height) / 2 - object().position.y;
  if (Ref<ScrollView> scroll = object().Get<ScrollView>()) scroll->Reset();
}

void ChatKeyboardFixer::FollowSurroundings(bool follows) {
  if (Ref<Dock> dock = object().Get<Dock>()) dock->SetEnabled(follows);
}
