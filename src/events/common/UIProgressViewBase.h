#pragma once

#include "engine/layout/Layout.h"
#include "engine/widgets/Sprite.h"
#include "ui/toolkit/lists/VerticalLayout.h"

/// Where an element stands in its list.
struct ProgressViewElementContext {
  int CurrentProgress = -1;  // the last element that is reached; -1: none
  int MaxProgress = 0, ElementIndex = 0;
};

/// A column of elements beside a line that is filled down to the last one reached. An element has a
/// `VerticalLayoutElement` on its object, and a method `Set(data, context)`.
template <class TElement, class TElementData>
class UIProgressViewBase : public Component {
public:
  Ref<VerticalLayout> layout;
  Ref<Sprite> ProgressLineBackground, ProgressLineForeground;
  Rows<TElement> Elements;

  void Set(int currentProgress, int maxProgress, const std::vector<TElementData>& elementsData) {
    int index = 0;
    Elements.Stack(elementsData, [&](TElement& element, const TElementData& data) {
      element.Set(data, {currentProgress, maxProgress, index++});
      return element.object().widget()->Height();
    });
    layout->InitLayoutFromScene();
    layout->Align();
    if (Elements.Count() == 0) return;

    Object& line = ProgressLineBackground->object();
    ProgressLineBackground->SetHeight(layout->container().Height() - Elements.At(0).object().widget()->Height() / 2);
    ProgressLineForeground->anchors.top = {line, 1};
    ProgressLineForeground->anchors.bottom =
        currentProgress < 0 ? Anchor{line, 1} : Anchor{Elements.At(currentProgress).object(), 0.5f};
    ProgressLineForeground->FollowAnchors();
  }

protected:
  /// That file has the elements' template, "step".
  explicit UIProgressViewBase(const char* layoutFile)
      : Elements([this]() -> Object& { return layout->container().object(); }, layoutFile, "step") {}
};
