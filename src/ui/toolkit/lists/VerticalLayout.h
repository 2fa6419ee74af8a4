#pragma once

#include <memory>
#include <vector>

#include "base/Event.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Widget.h"
#include "ui/toolkit/binding/ObservableList.h"

/// A thing that a `VerticalLayout` stacks. It tells when its size changed or when it comes and goes.
class VerticalLayoutElement : public Component {
public:
  /// Hidden, it keeps its place.
  bool DontShrinkIfInactiveInHierarchy = false;
  FIELDS(VerticalLayoutElement, DontShrinkIfInactiveInHierarchy)

  Event<> OnSizeChanged;
  void NotifySizeChanged() { OnSizeChanged.Raise(); }

  /// Its own widget, unless another one says how large it is.
  Ref<Widget> SizeWidget() const { return _sizeWidget ? _sizeWidget : Ref<Widget>(object().widget()); }
  void SetSizeWidget(Ref<Widget> widget) { _sizeWidget = std::move(widget); }

  void OnEnabled() override;
  void OnDisabled() override;

private:
  Ref<Widget> _sizeWidget;
};

/// Stacks things of any size edge to edge, leaves out the hidden ones, and may grow with them. Layouts nest.
///
///     <widget name="rows" size="500 0" add="VerticalLayout" ResizeContainerToFit="true">
///       <label add="VerticalLayoutElement" .../>
class VerticalLayout : public VerticalLayoutElement {
public:
  bool Horizontal = false;  // from left to right
  bool ResizeContainerToFit = false;
  FIELDS(VerticalLayout, Horizontal, ResizeContainerToFit)

  using Elements = ObservableList<Ref<VerticalLayoutElement>>;

  /// Stacks its children; those that stand higher in the layout file come first, equally high ones in their order.
  void Align();
  /// The same for a layout that has its elements already.
  void AlignElements();
  void InitLayoutFromScene();
  /// Stacks these, and follows the list.
  void InitLayout(std::shared_ptr<Elements> elements);
  /// Size, direction and places as they were when it took its elements.
  void ResetInitialState();
  /// The widget that spans them all.
  Widget& container() const { return *SizeWidget(); }
  /// Along the way in which it stacks.
  int GetContainerSize() const { return Horizontal ? container().Width() : container().Height(); }
  void SetContainerSize(int size);

  void OnEnabled() override;

private:
  struct Entry {
    Ref<VerticalLayoutElement> element;
    Vec2 place;  // where it stood when it came
    Subscription changes;
  };
  void OnObservableCollectionChanged();
  void Follow();
  void AddElement(const Ref<VerticalLayoutElement>& element);
  void RemoveElement(const Ref<VerticalLayoutElement>& element);
  void OnElementSizeChanged() { AlignElements(); }
  bool Counts(const VerticalLayoutElement& element) const;

  std::shared_ptr<Elements> _elements;
  Subscription listChanges;
  std::vector<Entry> entries;
  int _savedContainerSize = 0;
  bool _wasHorizontal = false;
};
