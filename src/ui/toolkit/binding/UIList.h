#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Routine.h"
#include "ui/toolkit/binding/DataBinding.h"
#include "ui/toolkit/lists/VerticalLayout.h"

/// Shows a list that a path leads to: a row for each element, a few in a frame. It follows the changes of an
/// `ObservableList`; any other list is shown anew when its length changes or its screen's trigger fires.
///
///     <widget size="500 0" pivot="top" add="VerticalLayout UIList" list="UIPrizes/prizes" layout="UIPrizes"
///     row="row"/> <template name="row">
///       <label size="500 60" add="VerticalLayoutElement DataBinding" shows="title"/>
class UIList : public Component {
public:
  std::string list;         // the source, as a layout says it
  std::string layout, row;  // the template of a row; each becomes a `DataBindingNode`
  int BatchInitElementCount = 5;
  FIELDS(UIList, list, layout, row, BatchInitElementCount, OnChangeBatchInitElementCountPressed)

  InstanceMemberReference SourceList;
  Ref<VerticalLayout> Layout;  // none: the one of its own object
  const std::shared_ptr<VerticalLayout::Elements> ElementViews = std::make_shared<VerticalLayout::Elements>();

  void OnEnabled() override;
  void OnFrame() override;

  void OnChangeBatchInitElementCountPressed();

private:
  /// Tells one list from another without keeping it.
  struct Identity {
    const void* address = nullptr;
    std::uint64_t serialOrLength = 0;
    bool operator==(const Identity&) const = default;
  };
  static Identity IdentityOf(const BoundValue& collection);

  void SetCollection(const BoundValue& collection);
  Routine CreateElementViews();
  void CreateElementView(int sourceCollectionIndex);
  void RemoveElementView(int sourceCollectionIndex);
  void CleanCollection();
  void OnObservableCollectionChanged(const ListChange& change);
  void Renumber();
  int PlaceOf(const Ref<VerticalLayoutElement>& view) const;

  Identity _targetCollection;
  std::vector<Ref<VerticalLayoutElement>> _modelViewMatches;  // by the place of their elements in the list
  Routine build;
  bool isBuilding = false;
  Subscription changes, triggers;
};
