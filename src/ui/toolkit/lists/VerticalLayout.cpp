#include "ui/toolkit/lists/VerticalLayout.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/layout/Layout.h"

LAYOUT_COMPONENT(VerticalLayoutElement)
LAYOUT_COMPONENT(VerticalLayout)

void VerticalLayoutElement::OnEnabled() {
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
  _savedContainerSize = GetContainerSize();
  _wasHorizontal = Horizontal;
  _elements = std::move(elements);
  listChanges = _elements->OnChanged.Subscribe([this](const ListChange&) {
    Follow();
    AlignElements();
  });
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
  std::vector<Entry> before = std::exchange(entries, {});
  auto isEarlier = [this](const Entry& a, const Entry& b) {
    return Horizontal ? a.place.x < b.place.x : a.place.y > b.place.y;
  };
  for (const Ref<VerticalLayoutElement>& element : *_elements) {
    if (!element) continue;
    Entry entry{element, element->object().position};
    auto known = std::ranges::find(before, element, &Entry::element);
    if (known != before.end()) entry = std::move(*known);
    else entry.changes = element->OnSizeChanged.Subscribe([this] { AlignElements(); });
    entries.insert(std::ranges::upper_bound(entries, entry, isEarlier), std::move(entry));
  }
}

/// A layout that is hidden itself can be measured all the same.
bool VerticalLayout::Counts(const VerticalLayoutElement& element) const {
  if (element.DontShrinkIfInactiveInHierarchy) return true;
  return object().IsActiveInScene() ? element.object().IsActiveInScene() : element.object().IsActive();
}

void VerticalLayout::AlignElements() {
  std::vector<Ref<VerticalLayoutElement>> shown;
  int size = 0;
  for (const Entry& entry : entries) {
    if (!entry.element || !entry.element->SizeWidget() || !Counts(*entry.element)) continue;
    shown.push_back(entry.element);
    size += Horizontal ? shown.back()->SizeWidget()->Width() : shown.back()->SizeWidget()->Height();
  }
  Widget& whole = container();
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
      place.y = std::trunc(edge - own.top);
      edge -= own.Height();
    }
  }
}
