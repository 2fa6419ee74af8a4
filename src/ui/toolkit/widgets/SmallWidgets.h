#pragma once

#include <string>
#include <vector>

#include "engine/Controls.h"
#include "engine/Fields.h"
#include "engine/Tween.h"
#include "ui/toolkit/layout/HideAfter.h"

// Small components that layouts and screens put on their objects.

/// Gives the button of its object one of two looks.
class ButtonVisualization : public Component {
public:
  std::string spriteSet1, spriteSet2;  // art
  Color labelColorSet1, labelColorSet2;
  FIELDS(ButtonVisualization, spriteSet1, spriteSet2)
  void Set(bool isDefault);
};

/// A label with one of two texts, each in a look of its own, and a glow behind it.
class ChangeTitle : public Component {
public:
  Ref<Label> title;
  Ref<Sprite> titleGlow;
  std::string title1, title2;  // terms
  int fontSize1 = 28, fontSize2 = 28;
  Color color1, color2, glowColor;
  FIELDS(ChangeTitle, title, titleGlow, title1, title2, fontSize1, fontSize2)
  void Set(bool isNormal, bool showGlow);
};

/// One of several places for its object.
class PositionToggle : public Component {
public:
  std::vector<Vec2> options;
  void SetOption(int num);
  /// The second place, or the first one.
  void SetOptionBetweenTwo(bool state);
};

/// Makes several things larger or smaller together.
class ChangeScale : public Component {
public:
  std::vector<Ref<Object>> childrens;
  void SetScale(Vec2 scale);
};

/// A mark on buttons that a screen hides for a while.
class HiddenButtonsMark : public Component {
public:
  static void HideChildObjects(Object& parent) { Show(parent, false); }
  static void ShowChildObjects(Object& parent) { Show(parent, true); }

private:
  static void Show(Object& parent, bool isShown);
};

/// Shows or hides other things when its object is created.
class ActivateObjects : public Component {
public:
  std::vector<Ref<Object>> game_objects;
  bool deactivate = false;
  FIELDS(ActivateObjects, deactivate)
  void OnCreated() override;
};

/// Hides its object some time after it was shown.
class DisableObject : public Component {
public:
  float time = 1;
  FIELDS(DisableObject, time)
  void OnEnabled() override { HideAfter(object(), time); }
};

/// Ends with its time.
class DestroyObject : public Component {
public:
  float time = 1;
  FIELDS(DestroyObject, time)
  void OnStart() override { DestroyAfter(object(), time); }
};

/// Hides its object when its fade has come to nothing.
class HideWhenTweenAlpha : public Component {
public:
  void OnCreated() override;
};

/// Shows things only while its object is between two heights of the screen, -1 to 1.
class MaskObject : public Component {
public:
  std::vector<Ref<Object>> gos;
  float upLimit = 0.74f, downLimit = -0.74f;
  FIELDS(MaskObject, upLimit, downLimit)
  void OnFrame() override;
};

/// Something that only one kind of phone has. On a desktop the game is an Android one.
class PlatformElement : public Component {
public:
  bool on_ios = false, on_android = false;
  FIELDS(PlatformElement, on_ios, on_android)
  void OnStart() override { object().SetActive(on_android); }
};

/// Keeps two bars at the edges of what notches leave free.
class UITopBottomBlackLines : public Component {
public:
  Ref<Object> TopLine, BottomLine;
  FIELDS(UITopBottomBlackLines, TopLine, BottomLine)
  void OnCreated() override;

private:
  void UpdateBarsPositions();
  Subscription resized;
};

/// The button for something that may have run out.
class ViewConsumableButton : public Component {
public:
  Ref<Sprite> sprite_consumable_button, sprite_consumable_button_ico;
  Ref<Label> label_consumable;
  FIELDS(ViewConsumableButton, sprite_consumable_button, sprite_consumable_button_ico, label_consumable)
  void Set(bool isActive);
};

/// What others find an object by.
class TagContainer : public Component {
public:
  std::vector<std::string> tags;
  bool ContainTag(std::string_view tag) const;
  /// The first tag with this text in it.
  std::string GetTagWithType(std::string_view type, std::string otherwise) const;
  /// The first one with that tag; none for an empty one.
  static Ref<TagContainer> ChooseContainer(std::string_view type, const std::vector<Ref<TagContainer>>& list);
};
