/*
 * Runs a bar of tabs. A tap goes through Select, which asks the condition, updates the look and
 * the stored number, and then raises the event, so listeners already see the new Selected().
 */
#include "ui/toolkit/controls/TabMenuCommon.h"

#include "engine/layout/Layout.h"

LAYOUT_COMPONENT(TabMenuCommon)

void TabMenuCommon::OnCreated() {
  for (int i = 0; i < static_cast<int>(buttons.size()); ++i) buttons[i]->onTap.Add([this, i] { Select(i); });
  if (!highlight) return;
  highlightTween = highlight->Get<TweenPosition>();
  // A tween the highlight already has keeps its own settings; one is made only for an animated
  // bar.
  if (highlightTween || !animate) return;
  highlightTween = highlight->Add<TweenPosition>();
  highlightTween->duration = 0.15f;
  highlightTween->curve = Curves::Get("fast_to_slow");
}

void TabMenuCommon::Select(int id) {
  if (SelectCondition && !SelectCondition(id)) return;
  SelectVisual(id, false);
  SelectEvent.Raise(id);
}

void TabMenuCommon::SelectVisual(int id, bool simpleset) {
  if (id < 0 || id >= static_cast<int>(buttons.size())) return;
  for (int i = 0; i < static_cast<int>(topIcons.size()); ++i)
    topIcons[i]->color = i == id ? colorHighlighted : colorNormal;
  // Stored before the highlight is looked at, so a bar without one still knows its tab.
  selected = id;
  if (!highlight) return;

  Vec2 place = buttons[id]->object().position;
  if (animate && !simpleset && highlightTween) {
    // Starting from the current position lets a second tap during a slide continue without a jump.
    highlightTween->from = highlight->position;
    highlightTween->to = place;
    highlightTween->Restart();
  } else {
    // A tween still running would carry the mark away from its new place.
    if (highlightTween) highlightTween->SetEnabled(false);
    highlight->position = place;
  }
}
