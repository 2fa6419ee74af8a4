#pragma once

#include <string>

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Label.h"

/// Gives the button of its object one of two looks.
class ButtonVisualization : public Component {
public:
  std::string spriteSet1, spriteSet2;  // art
  Color labelColorSet1, labelColorSet2;
  FIELDS(ButtonVisualization, spriteSet1, spriteSet2)
  void Set(bool isDefault);
};

/// The button for something that may have run out.
class ViewConsumableButton : public Component {
public:
  Ref<Sprite> sprite_consumable_button, sprite_consumable_button_ico;
  Ref<Label> label_consumable;
  FIELDS(ViewConsumableButton, sprite_consumable_button, sprite_consumable_button_ico, label_consumable)
  void Set(bool isActive);
};

/// A mark on buttons that a screen hides for a while.
class HiddenButtonsMark : public Component {
public:
  static void HideChildObjects(Object& parent) { Show(parent, false); }
  static void ShowChildObjects(Object& parent) { Show(parent, true); }

private:
  static void Show(Object& parent, bool isShown);
};
