#pragma once

#include "engine/widgets/Widget.h"

/// Moves a panel's content under its clip by finger or wheel: it glides on, and springs back from its ends. Sits on the
/// panel's object; the object moves and the clip moves the other way, so position + clip offset stays the same.
/// Switched off, it can't be dragged.
class ScrollView : public Component {
public:
  enum class ContentPivot { Top, Middle, Bottom, Left, Right };

  bool horizontal = false;
  ContentPivot contentPivot = ContentPivot::Top;

  /// All that shows in the panel, in the panel's units.
  Area Bounds();
  /// Back to the content's beginning, at once.
  void Reset();
  /// The same at the end of the frame, when all that it has just shown stands in its place.
  void ResetSoon();
  /// Springs to where a widget stands in the middle, as far as the ends allow.
  void CentreOn(const Widget& widget);
  void MoveBy(Vec2 distance);
  // So far, or as far as the ends allow: at once, or on a spring.
  void MoveWithin(Vec2 way);
  void SpringBy(Vec2 way, float strength);
  /// The clip has grown by so much around its middle: the content goes with the edge where it begins.
  void FollowClip(Vec2 growth);
  /// 0 at the beginning, 1 at the end.
  float Part();
  bool IsDragged() const { return dragged; }
  /// A finger moves it, or it is still gliding.
  bool IsMoving() const { return dragged || gliding; }

  void OnCreated() override;
  void OnFrame() override;
  /// Told by what lies in the panel.
  void Drag(Vec2 moved);
  void Release();
  /// Sends it gliding, in units a second.
  void Push(Vec2 change);
  /// A finger touches it: it stops. True when it was on its way, so that the touch is no tap.
  bool Catch();

private:
  Vec2 Along(Vec2 distance) const { return horizontal ? Vec2{distance.x, 0} : Vec2{0, distance.y}; }
  /// How far the content must move to stand at its beginning; to leave no gap at its ends.
  Vec2 ToBeginning();
  Vec2 Correction();
  Panel& panel();
  Vec2 speed, pulled;
  bool dragged = false, gliding = false;
};

/// Eases a scroll view to a place and switches itself off there.
class Spring : public Component {
public:
  Vec2 target;
  float strength = 3;
  Spring() { SetEnabled(false); }
  static Spring& Begin(Object& scrollView, Vec2 target, float strength = 3);
  void OnFrame() override;
};

/// Lays out the children that show in rows and columns.
class Grid : public Component {
public:
  float cellWidth = 100, cellHeight = 100;
  int columns = 0;  // 0: one row
  bool centred = false;
  void Reposition();
  void OnStart() override;
};
