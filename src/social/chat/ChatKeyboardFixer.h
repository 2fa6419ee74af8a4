#pragma once

#include "engine/layout/Fields.h"
#include "engine/widgets/Widget.h"

/// On a scroll view: while the phone's keyboard is up, the view ends above it. Its upper edge stays.
class ChatKeyboardFixer : public Component {
public:
  int padding = 0;  // units between the view and the keyboard
  FIELDS(ChatKeyboardFixer, padding)

  void OnCreated() override { SetBaseValues(); }
  void OnFrame() override;

  /// Remembers the view's place and height without a keyboard.
  void SetBaseValues();
  /// Pixels.
  static int TouchScreenHeight();
  /// The height that the view may have over a keyboard of so many pixels.
  int CalculateOffesetForPanel(int height) const;
  void SetContentPanelSize(int new_size);
  void RestoreContentPanelSize() { SetContentPanelSize(static_cast<int>(baseHeight)); }

private:
  Panel& panel() { return object().GetOrAdd<Panel>(); }
  void FollowSurroundings(bool follows);

  int keyboard_height_current = 0;  // pixels
  float baseMiddle = 0, baseHeight = 0;
};
