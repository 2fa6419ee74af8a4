/*
 * Stacks elements edge to edge by writing their positions, downwards or to the right. InitLayout
 * takes a list and subscribes to it, Follow keeps the entries in step with it, and AlignElements
 * measures and places what counts. A changed element or list triggers a new alignment. Since a
 * layout is itself an element, resizing its container notifies a layout around it in the same way.
 * Elements must be taken in before AlignElements runs; Align does this on first use.
 */
#include "ui/toolkit/lists/VerticalLayout.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/layout/Layout.h"

LAYOUT_COMPONENT(VerticalLayoutElement)
LAYOUT_COMPONENT(VerticalLayout)

void VerticalLayoutElement::OnEnabled() {
  // With the flag set, coming and going changes no sizes, so there is nothing to tell.
  if (!DontShrinkIfInactiveInHierarchy) NotifySizeChanged();
}

void VerticalLayoutElement::OnDisabled() {
  if (!DontShrinkIfInactiveInHierarchy) NotifySizeChanged();
}

void VerticalLayout::OnEnabled() {
  VerticalLayoutElement::OnEnabled();
  Align();
}

void VerticalLayout::Align() {
  // Children are searched for once; later calls work with the list already held.
  if (!_elements) InitLayoutFromScene();
  AlignElements();
}

void VerticalLayout::InitLayoutFromScene() {
  std::vector<Ref<VerticalLayoutElement>> children;
  for (const auto& child : object().RawChildren())
    if (auto element = child->Get<VerticalLayoutElement>()) children.push_back(element);
  auto elements = std::make_shared<Elements>();
  elements->Set(std::move(children));
  InitLayout(elements);
}

void VerticalLayout::InitLayout(std::shared_ptr<Elements> elements) {
  if (!SizeWidget()) throw std::logic_error("widget component not found.");
  // Saved before any alignment can resize the container. InitLayout itself places nothing; that is
  // left to Align or AlignElements.
  _savedContainerSize = GetContainerSize();
  _wasHorizontal = Horizontal;
  _elements = std::move(elements);
  listChanges = _elements->OnChanged.Subscribe([this](const ListChange&) { OnObservableCollectionChanged(); });
  Follow();
}

void VerticalLayout::SetContainerSize(int size) {
  Horizontal ? container().SetWidth(size) : container().SetHeight(size);
  NotifySizeChanged();
}

void VerticalLayout::ResetInitialState() {
  if (!_elements) return;
  SetContainerSize(_savedContainerSize);
  Horizontal = _wasHorizontal;
  for (const Entry& entry : entries)
    if (entry.element) entry.element->object().position = entry.place;
}

/// Takes in who is new in the list and forgets who left; the others keep what is known of them.
void VerticalLayout::Follow() {
  // Collected first, because RemoveElement erases from the entries this loop walks through.
  std::vector<Ref<VerticalLayoutElement>> gone;
  for (const Entry& entry : entries)
    if (!entry.element || std::ranges::find(*_elements, entry.element) == _elements->end())
      gone.push_back(entry.element);
  for (const Ref<VerticalLayoutElement>& element : gone) RemoveElement(element);
  // Empty refs are skipped, and an element listed twice gets one entry.
  for (const Ref<VerticalLayoutElement>& element : *_elements)
    if (element && std::ranges::find(entries, element, &Entry::element) == entries.end()) AddElement(element);

  // Those that came on the same place stand in the order of the list.
  std::ranges::sort(entries, {}, [this](const Entry& entry) {
    // Sorts by the place on arrival, not the present one, so stacking doesn't affect the order.
    // The y is negated to put higher ones first: 100 and -50 become -100 and 50.
    return std::pair(Horizontal ? entry.place.x : -entry.place.y,
                     std::ranges::find(*_elements, entry.element) - _elements->begin());
  });
}

void VerticalLayout::AddElement(const Ref<VerticalLayoutElement>& element) {
  entries.push_back(
      {element, element->object().position, element->OnSizeChanged.Subscribe([this] { OnElementSizeChanged(); })});
}

void VerticalLayout::RemoveElement(const Ref<VerticalLayoutElement>& element) {
  std::erase_if(entries, [&](const Entry& entry) { return !entry.element || entry.element == element; });
}

void VerticalLayout::OnObservableCollectionChanged() {
  Follow();
  AlignElements();
}

/// A layout that is hidden itself can be measured all the same.
bool VerticalLayout::Counts(const VerticalLayoutElement& element) const {
  if (element.DontShrinkIfInactiveInHierarchy) return true;
  // Below a hidden parent nothing is active in the scene, so the element's own switch decides
  // there.
  return object().IsActiveInScene() ? element.object().IsActiveInScene() : element.object().IsActive();
}

void VerticalLayout::AlignElements() {
  if (!_elements) throw std::logic_error("Trying to align elements but layout is not initialized");
  std::vector<Ref<VerticalLayoutElement>> shown;
  int size = 0;
  for (const Entry& entry : entries) {
    if (!entry.element || !entry.element->SizeWidget() || !Counts(*entry.element)) continue;
    shown.push_back(entry.element);
    size += Horizontal ? shown.back()->SizeWidget()->Width() : shown.back()->SizeWidget()->Height();
  }
  Widget& whole = container();
  // Resizing comes before the area is read, since it can move the edge where stacking starts. An
  // unchanged size is not announced.
  if (ResizeContainerToFit && size != GetContainerSize()) SetContainerSize(size);

  Area area = &whole.object() == &object() ? whole.LocalArea() : whole.AreaIn(object());
  float edge = Horizontal ? area.left : area.top;
  for (const Ref<VerticalLayoutElement>& element : shown) {
    Area own = element->SizeWidget()->LocalArea();
    Vec2& place = element->object().position;
    if (Horizontal) {
      place.x = std::trunc(edge - own.left);
      edge += own.Width();
    } else {
      // With the edge at 100 and an element whose top lies 20 above its pivot, y becomes 80; at a
      // height of 40 the next edge is 60. Only the place is truncated, not the running edge.
      place.y = std::trunc(edge - own.top);
      edge -= own.Height();
    }
  }
}
