#pragma once

#include <utility>
#include <vector>

#include "base/Event.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Widget.h"

/// One of several places for its object.
class PositionToggle : public Component {
public:
  std::vector<Vec2> options;
  std::string places;  // the same as a layout says them: "0 40 0 -40"
  FIELDS(PositionToggle, places)
  void SetOption(int num);
  /// The second place, or the first one.
  void SetOptionBetweenTwo(bool state);

private:
  int Count();
};

/// Makes several things larger or smaller together.
class ChangeScale : public Component {
public:
  std::vector<Ref<Object>> childrens;
  std::string objects;  // their names, as a layout says them
  FIELDS(ChangeScale, objects)
  void SetScale(Vec2 scale);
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

/// Keeps two bars at the edges of what notches leave free.
class UITopBottomBlackLines : public Component {
public:
  Ref<Object> TopLine, BottomLine;
  FIELDS(UITopBottomBlackLines, TopLine, BottomLine)
  void OnCreated() override;

private:
  void UpdateBarsPositions();
};
