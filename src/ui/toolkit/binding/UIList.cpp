/*
 * Keeps one row object for each element of a bound list. Each frame OnFrame compares the identity
 * of the list with the one shown, and SetCollection starts over when they differ, building rows in
 * batches through a routine. After that, change events adjust single rows. _modelViewMatches holds
 * the rows by element index and ElementViews by place on the screen; a move makes the two orders
 * differ, so a place is looked up by row and not by index.
 */
#include "ui/toolkit/binding/UIList.h"

#include <algorithm>
#include <stdexcept>

#include "engine/layout/Layout.h"
#include "engine/system/Console.h"
#include "ui/toolkit/dialogs/CustomForm.h"

LAYOUT_COMPONENT(UIList)

/// The list is looked at before its rows are: they may stand for elements that are gone.
void UIList::OnEnabled() { OnFrame(); }

void UIList::OnFrame() {
  // Parsed once, in the first frame that finds no path; a SourceList set by code is left alone.
  if (!SourceList.MemberPath && !list.empty()) SourceList = InstanceMemberReference::Parse(object(), list);
  BoundValue collection = SourceList.GetValue();
  if (collection && !collection.IsList())
    return Console::Warning("UIList source list object doesn't implement IEnumerable!");
  // The routine clears isBuilding when it finishes and while it makes a row. A routine that is
  // done with the flag still set was therefore ended between batches, and the list must be built
  // again.
  bool wasCutOff = isBuilding && build.IsDone();
  if (wasCutOff || IdentityOf(collection) != _targetCollection) SetCollection(collection);
}

// A serial stands without an address, so a new list at a reused address still counts as another.
// Without a serial, growing from 3 to 4 elements changes the identity, but exchanging one element
// doesn't. An absent list equals the initial identity.
UIList::Identity UIList::IdentityOf(const BoundValue& collection) {
  if (!collection) return {};
  if (collection.type->serial) return {nullptr, collection.type->serial(collection.at)};
  return {collection.at, static_cast<std::uint64_t>(collection.Count())};
}

// The routine and the subscription end before the rows go, so neither can add to a list being
// emptied. The identity is stored before the early return; otherwise a list that has become absent
// would be cleared again every frame.
void UIList::SetCollection(const BoundValue& collection) {
  build.Stop();
  isBuilding = false;
  changes.End();
  CleanCollection();
  _targetCollection = IdentityOf(collection);
  if (!collection) return;

  if (collection.type->changes)
    changes = collection.type->changes(collection.at)->Subscribe([this](const ListChange& change) {
      if (IsAlive()) OnObservableCollectionChanged(change);
    });
  if (auto trigger = SourceList.Source->Get<DataBindingUpdateTrigger>())
    triggers = trigger->UpdateEvent.Subscribe([this] {
      if (!IsAlive()) return;
      BoundValue now = SourceList.GetValue();
      // A list that reports its own changes is rebuilt here only if it has been exchanged. Any
      // other list is rebuilt at every trigger, since its identity can't show a changed element.
      if (!now || !now.type->changes || IdentityOf(now) != _targetCollection) SetCollection(now);
    });
  if (!Layout) Layout = object().GetOrAdd<VerticalLayout>();
  Layout->InitLayout(ElementViews);
  // Set before the call, because setting it afterwards could overwrite what the routine has
  // already done to the flag.
  isBuilding = true;
  build = CreateElementViews();
}

Routine UIList::CreateElementViews() {
  // The count is read anew for each row. With 12 elements and a batch of 5, rows are made as 5, 5
  // and 2, with a frame between; a batch of 0 makes them all without waiting.
  for (int i = 0; i < SourceList.GetValue().Count(); ++i) {
    isBuilding = false;  // a row that can't be made isn't tried again every frame
    CreateElementView(i);
    isBuilding = true;
    if (BatchInitElementCount != 0 && (i + 1) % BatchInitElementCount == 0) co_await NextFrame();
  }
  isBuilding = false;
  Layout->Align();
}

void UIList::CreateElementView(int sourceCollectionIndex) {
  Object& made = Layout::Make(Layout->container().object(), layout, row, [&](Object& view) {
    view.GetOrAdd<DataBindingNode>().Source = SourceList.Element(sourceCollectionIndex);
  });
  Ref<VerticalLayoutElement> view = made.Get<VerticalLayoutElement>();
  if (!view)
    throw std::logic_error("Prefab must have VerticalLayoutElement component attached to be displayed in UIList");
  made.name = row + std::to_string(sourceCollectionIndex + 1);
  // The new row goes in front of the row of the element that now has this index, wherever that row
  // is shown. With elements C, A, B shown as A, B, C, an insert at index 1 lands before A, at
  // place 0.
  auto next = _modelViewMatches.begin() + sourceCollectionIndex;
  ElementViews->Insert(next == _modelViewMatches.end() ? ElementViews->Count() : PlaceOf(*next), view);
  _modelViewMatches.insert(next, view);
}

// Both lists let go of the row before its object is destroyed.
void UIList::RemoveElementView(int sourceCollectionIndex) {
  Ref<VerticalLayoutElement> view = _modelViewMatches.at(sourceCollectionIndex);
  _modelViewMatches.erase(_modelViewMatches.begin() + sourceCollectionIndex);
  ElementViews->RemoveAt(PlaceOf(view));
  if (view) view->object().Destroy();
}

// Gives the count of the views when the row isn't among them.
int UIList::PlaceOf(const Ref<VerticalLayoutElement>& view) const {
  return static_cast<int>(std::ranges::find(*ElementViews, view) - ElementViews->begin());
}

void UIList::CleanCollection() {
  if (ElementViews->Count() > 0) ElementViews->Clear();
  // The member is emptied first, so nothing that runs during the destruction finds the old rows in
  // it.
  for (const Ref<VerticalLayoutElement>& view : std::exchange(_modelViewMatches, {}))
    if (view) view->object().Destroy();
}

void UIList::OnObservableCollectionChanged(const ListChange& change) {
  BoundValue collection = SourceList.GetValue();
  // A half-built list can't be patched by index, since rows for later elements may not exist yet,
  // so the build starts over.
  if (isBuilding || IdentityOf(collection) != _targetCollection) return SetCollection(collection);
  switch (change.action) {
    case ListChange::Add: CreateElementView(change.index); break;
    case ListChange::Remove: RemoveElementView(change.index); break;
    case ListChange::Replace:
      RemoveElementView(change.index);
      CreateElementView(change.index);
      break;
    case ListChange::Move: {  // the rows stay where they are, each with its element
      // Erasing before inserting repeats what ObservableList::Move does, so index is the final
      // place: moving 0 to 2 turns A, B, C into B, C, A.
      Ref<VerticalLayoutElement> view = _modelViewMatches.at(change.from);
      _modelViewMatches.erase(_modelViewMatches.begin() + change.from);
      _modelViewMatches.insert(_modelViewMatches.begin() + change.index, view);
      break;
    }
    case ListChange::Reset:
      // Unlike the first build, this makes all the rows at once.
      CleanCollection();
      for (int i = 0; i < collection.Count(); ++i) CreateElementView(i);
      break;
  }
  Renumber();
}

// Only rows whose index has shifted are touched. After element 1 of 4 is removed, the rows with
// indexes 2 and 3 get 1 and 2, names ending in 2 and 3, and an update through their trigger.
void UIList::Renumber() {
  for (int i = 0; i < std::ssize(_modelViewMatches); ++i) {
    Ref<DataBindingNode> node = _modelViewMatches[i] ? _modelViewMatches[i]->object().Get<DataBindingNode>() : nullptr;
    if (!node || node->Source.listIndex == i) continue;
    node->Source.listIndex = i;
    node->object().name = row + std::to_string(i + 1);
    node->object().GetOrAdd<DataBindingUpdateTrigger>().TriggerUpdate();
  }
}

void UIList::OnChangeBatchInitElementCountPressed() {
  auto count = std::make_shared<IntegerInputFieldData>("n");
  count->DefaultValue = 2;
  count->MinValue = 1;
  // The form may outlive the list, hence the check of self. A build under way uses the new number
  // from its next row on.
  CustomForm::Show("Количество элементов листа за кадр", {count}, [self = Ref(this)](const CustomForm::Values& values) {
    if (self) self->BatchInitElementCount = values.at("n").GetValue<int>();
  });
}
