#pragma once

#include <functional>
#include <vector>

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Tween.h"

/// A bar of tabs with a mark that slides to the chosen one. Its layout names the buttons "buttons1", "buttons2" ... and
/// their icons "topIcons1" ...; a tab's number counts from 0.
class TabMenuCommon : public Component {
public:
  Event<int> SelectEvent;                    // after a change
  std::function<bool(int)> SelectCondition;  // false: the change doesn't happen

  std::vector<Ref<Button>> buttons;
  std::vector<Ref<Widget>> topIcons;
  Ref<Object> highlight;
  Color colorHighlighted = Color::Hex(0xfff6e0), colorNormal = Color::Hex(0xb9c3ea);
  bool animate = true;
  FIELDS(TabMenuCommon, buttons, topIcons, highlight, animate)

  /// As a tap does it.
  void Select(int id);
  /// What is seen, without telling anybody.
  void SelectVisual(int id, bool simpleset = true);
  int Selected() const { return selected; }

  void OnCreated() override;

private:
  Ref<TweenPosition> highlightTween;
  int selected = 0;
};
