#pragma once

#include <functional>
#include <utility>
#include <vector>

#include "engine/Fields.h"
#include "engine/Particles.h"
#include "engine/Widget.h"

/// Two fingers make its target larger or smaller; meanwhile it can't be dragged.
class ZoomScript : public Component {
public:
  float sensitivity = 0.1f;
  float minScale = 0.1f, maxScale = 5;
  float inaccuracy = 2;  // pixels that fingers may move without effect
  FIELDS(ZoomScript, sensitivity, minScale, maxScale, inaccuracy)

  Ref<Object> target;  // its own object without one
  void OnFrame() override;
  void OnDisabled() override { EndGesture(); }

private:
  Object& Zoomed() { return target ? *target : object(); }
  void LetDrag(bool drags);
  void EndGesture();
  float startDistance = 0;  // between the fingers; 0 while there are fewer than two
};

/// Moves itself so that the row of its children stands in the middle, however wide they are.
class AlignInnerWidgets : public Component {
public:
  bool SetOnEnable = false;
  FIELDS(AlignInnerWidgets, SetOnEnable)

  void Set();
  /// The next `Set` looks anew which children there are.
  void Reset() { widgets.clear(); }
  void OnEnabled() override;

private:
  std::vector<Ref<Widget>> widgets;
};

/// Makes several particle effects larger together, with the room between them.
class ParticleSystemScale : public Component {
public:
  float scale_rate = 1;
  FIELDS(ParticleSystemScale, scale_rate)
  void Scale();
  void OnCreated() override;

private:
  std::vector<std::pair<Ref<Object>, Vec2>> effects;  // with their first places
};

/// Keeps a menu at the head of a scrolling screen: it scrolls along, and stays when it reaches the dock.
class CollHeaderScrollFix : public Component {
public:
  Ref<Object> type_menu, scrolled, content;  // the menu; where it is at home; where it stays while docked
  std::function<float()> dockHeight;         // in the screen's units
  std::function<float()> bannerHeight;       // 0 while no banner pushes the menu down

  void FixTypeMenu(bool fix);
  void OnFrame() override;

private:
  float Banner() const { return bannerHeight ? bannerHeight() : 0; }
  bool type_menu_is_fixed = false;
};
