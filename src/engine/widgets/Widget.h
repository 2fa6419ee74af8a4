#pragma once

#include <functional>
#include <memory>
#include <optional>

#include "base/Color.h"
#include "base/Vector.h"
#include "engine/scene/Component.h"
#include "engine/scene/Object.h"

class Material;
class Painter;

/// Nine places of a rectangle.
enum class Pivot { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight };
/// The same as parts of width and height, 0..1 from left and from below.
Vec2 PivotFactor(Pivot pivot);

/// A rectangle with level sides; y runs up.
struct Area {
  float left = 0, bottom = 0, right = 0, top = 0;
  float Width() const { return right - left; }
  float Height() const { return top - bottom; }
  Vec2 Middle() const { return {(left + right) / 2, (bottom + top) / 2}; }
  bool Contains(Vec2 p) const { return p.x >= left && p.x <= right && p.y >= bottom && p.y <= top; }
  bool IsEmpty() const { return right <= left || top <= bottom; }
  Area Joined(const Area& other) const;
  Area Cut(const Area& other) const;
};

/// Ties one side of a widget to a place in another one: `relative` 0..1 across the target, plus `absolute` units.
struct Anchor {
  Ref<Object> target;  // a widget's object or the UI root; none: this side is free
  float relative = 0;
  int absolute = 0;
};
struct Anchors {
  Anchor left, right, bottom, top;
  bool IsSet() const { return left.target || right.target || bottom.target || top.target; }
};

/// Something to see: a rectangle that hangs on its object by its pivot. Depth orders widgets inside a panel; equal
/// depths stand in the order of the tree. Colour and alpha go down the tree as far as alpha is concerned.
class Widget : public Component {
public:
  Pivot pivot = Pivot::Center;
  int depth = 0;
  Color color;
  float alpha = 1;
  Anchors anchors;
  /// None: drawn as it is.
  std::shared_ptr<Material> material;
  /// Called before the widget is drawn with its material.
  std::function<void(Material&)> onPrepareMaterial;

  /// Whole units; a label measures its text when asked.
  virtual int Width() const { return width; }
  virtual int Height() const { return height; }
  void SetSize(int newWidth, int newHeight);
  void SetWidth(int newWidth) { SetSize(newWidth, height); }
  void SetHeight(int newHeight) { SetSize(width, newHeight); }
  Vec2 Size() const { return {static_cast<float>(Width()), static_cast<float>(Height())}; }

  /// The rectangle in the units of its own object, of its parent, and of the scene.
  Area LocalArea() const;
  Area AreaIn(const Object& ancestor) const;

  /// Its own alpha times that of everything above it.
  float FinalAlpha() const;

  /// Puts itself on the picture, in the units of its own object.
  virtual void Draw(Painter& painter) {}
  /// What it may draw on: a little more than its rectangle. Out of sight it isn't drawn.
  virtual Area DrawnArea() const;

  /// Places the widget as its anchors say.
  void FollowAnchors();

protected:
  virtual void Resized() {}
  int width = 100, height = 100;
};

/// Bounds of all widgets that show on and below an object, in its units; none without any.
std::optional<Area> ContentBounds(Object& object);

/// A sheet of widgets: panels are ordered among each other by depth, fade as one, and may cut off what hangs over.
class Panel : public Component {
public:
  int depth = 0;
  float alpha = 1;
  bool clips = false;
  Vec2 clipOffset;  // the middle of the clip, in the panel's units
  Vec2 clipSize{640, 1136};

  Area ClipArea() const;
  /// The nearest panel at or above an object.
  static Ref<Panel> Of(const Object& object) { return object.GetAbove<Panel>(); }
};

/// The top of everything that the player sees. Its object is scaled so that y runs from -1 to 1 over the active height.
class UIRoot : public Component {
public:
  int designWidth = 640, designHeight = 1136;
  bool fitWidth = true, fitHeight = false;

  /// Height and width of the screen in UI units.
  float ActiveHeight() const;
  float ActiveWidth() const;
  /// Black bars at the edges, where a notch is or the phone is longer than any screen.
  float barAbove = 0, barBelow = 0;
  /// What is left between them, in UI units: here stands all that sticks to an edge.
  Area ScreenArea() const;

  static Ref<UIRoot> First();
  /// Fits the root to the screen; the frame does it too.
  void Update();
  void OnCreated() override;
  void OnFrame() override;
  /// Places what is anchored, so that it stands before the frame is drawn.
  void OnLateFrame() override;
};
