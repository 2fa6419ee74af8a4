/*
 * Keeps the loaded elements sorted by id, apart from the rows that show some of them, and can save
 * and restore both. Lookups are binary searches, so insertions here go through Put, which keeps
 * the order and replaces an equal id. SaveStateClass copies the elements, the place and the state
 * of both ends; UpdateList may swap in a fresh page before Load rebuilds the list.
 */
#include "ui/toolkit/lists/VandrelUnlimitedList.h"

#include <algorithm>

#include "engine/widgets/Touch.h"

namespace {

auto IdOf = [](const VandrelUnlimitedList::Element& element) { return element->id; };

/// An end that stands still opens again when something new came beyond it.
void Reopen(int& status) {
  // Closed is left as it is, because that end has said there is nothing more.
  if (status == VandrelUnlimitedList::Loading || status == VandrelUnlimitedList::Waiting)
    status = VandrelUnlimitedList::Open;
}

}  // namespace

VandrelUnlimitedList::Element VandrelUnlimitedList::Find(int id) const {
  auto place = std::ranges::lower_bound(listOfElements, id, {}, IdOf);
  return place != listOfElements.end() && (*place)->id == id ? *place : nullptr;
}

/// -1 when it is no longer, or never was, in the list.
int VandrelUnlimitedList::IndexOf(const Element& element) const {
  auto place = std::ranges::lower_bound(listOfElements, element->id, {}, IdOf);
  // Compares the object itself and not only the id, so an element that has been replaced since
  // gives -1.
  return place != listOfElements.end() && *place == element ? static_cast<int>(place - listOfElements.begin()) : -1;
}

/// In its place by id, instead of one that has the same.
void VandrelUnlimitedList::Put(const Element& element) {
  auto place = std::ranges::lower_bound(listOfElements, element->id, {}, IdOf);
  if (place != listOfElements.end() && (*place)->id == element->id) *place = element;
  else listOfElements.insert(place, element);
}

void VandrelUnlimitedList::AddElement(Element element) {
  if (ElementExists(element)) return;
  if (!listOfElements.empty()) {
    // Compared before the insertion, while the ends are still the old ones: with ids 10 to 20, 21
    // opens the bottom, 9 the top, and 15 neither.
    if (element->id > listOfElements.back()->id) Reopen(bootomCloseStatus);
    else if (element->id < listOfElements.front()->id) Reopen(topCloseStatus);
  }
  Put(element);
}

void VandrelUnlimitedList::ForceUpdateElement(const Element& element) {
  Element known = Find(element->id);
  // An unknown id, or a response with the same text, leaves list and rows untouched.
  if (!known || known->response.ToString() == element->response.ToString()) return;
  Put(element);
  bool hasGrown = false;
  for (const Ref<Row>& row : listOfObjects) {
    if (!row || row->GetElement()->id != element->id) continue;
    int before = row->GetHeight();
    row->Init(element);
    hasGrown |= row->GetHeight() != before;
  }
  // The other rows need to move only when a height has changed.
  if (hasGrown) Restack(RowThatStays());
}

void VandrelUnlimitedList::DeleteElement(const Element& element, bool isReplaceOther) {
  int index = IndexOf(element);
  if (index < 0) return;
  auto next = listOfElements.erase(listOfElements.begin() + index);
  if (!isReplaceOther) return;
  // Deleting 5 from 5, 6, 7 turns the rest into 5 and 6. All move by the same step, so the list
  // stays sorted.
  for (; next != listOfElements.end(); ++next) --(*next)->id;
}

bool VandrelUnlimitedList::CheckNewElementsInList(const Elements& elementList) const {
  return std::ranges::any_of(elementList, [&](const Element& element) { return !ElementExists(element); });
}

bool VandrelUnlimitedList::WantsToFollow(const Elements& page) const {
  // An empty list gives -1 here and has nothing to follow on from.
  int newest = GetMaxElementId();
  return newest >= 0 && !Touch::IsHeld() && isJumpToNewElement() &&
         std::ranges::any_of(page, [&](const Element& element) { return element->id > newest; });
}

void VandrelUnlimitedList::SetNull() {
  StopMoving();
  for (const Ref<Row>& row : listOfObjects)
    if (row) row->object().Destroy();
  listOfObjects.clear();
  listOfElements.clear();
  listOfElementsJump.clear();
  topCloseStatus = bootomCloseStatus = Open;
  // startElementNum is not reset, since it is meant for the next filling of the empty list.
  loadUpTimer = loadDownTimer = timerForReposition = bottomLine = 0;
}

void VandrelUnlimitedList::SaveStateClass::Save() {
  VandrelUnlimitedList& list = mainInst;
  // A jump under way is ended first, so that the snapshot doesn't catch the list between two
  // places.
  if (list.jumpStat != NoJump) list.JumpFinishEvent();
  if (list.listOfObjects.empty()) return;
  const Ref<Row>& top = list.listOfObjects.front();
  listOfData = list.listOfElements;
  // A row may outlive its element in the list; IndexOf then gives -1, and the first element is
  // taken instead.
  indexOfTopElement = std::max(0, list.IndexOf(top->GetElement()));
  numberOfObjects = static_cast<int>(list.listOfObjects.size());
  positionOfTopElement = top->object().position;
  scrollPos = list.scroll().object().position;
  offsetPos = list.panel().clipOffset;
  topClose = list.topCloseStatus;
  bottomClose = list.bootomCloseStatus;
  timerTop = timerBottom = 0;
}

int VandrelUnlimitedList::SaveStateClass::pageToLoad() const {
  return listOfData.empty() ? 1 : listOfData[indexOfTopElement]->page;
}

void VandrelUnlimitedList::SaveStateClass::UpdateList(Elements elementList) {
  if (listOfData.empty()) return;
  std::ranges::sort(elementList, {}, IdOf);
  auto top = std::ranges::find(elementList, listOfData[indexOfTopElement]->id, IdOf);
  if (top == elementList.end()) return;
  // Worked out before the move below, which takes the contents that the iterator points into.
  indexOfTopElement = static_cast<int>(top - elementList.begin());
  listOfData = std::move(elementList);
  topClose = bottomClose = Waiting;
  timerTop = 2.5f;  // both ends look again soon, one after the other
  timerBottom = 3.5f;
}

void VandrelUnlimitedList::SaveStateClass::Load() {
  VandrelUnlimitedList& list = mainInst;
  list.SetNull();
  if (listOfData.empty()) return;
  for (const Element& element : listOfData) list.Put(element);
  // Timers and states are set only after SetNull, which resets them.
  list.loadUpTimer = timerTop;
  list.loadDownTimer = timerBottom;
  list.topCloseStatus = topClose;
  list.bootomCloseStatus = bottomClose;
  list.scroll().object().position = scrollPos;
  list.panel().clipOffset = offsetPos;

  // A fresh page may be shorter: from index 18, with 10 saved rows and 20 elements, only 18 and 19
  // get rows.
  int end = std::min(indexOfTopElement + numberOfObjects, static_cast<int>(list.listOfElements.size()));
  for (int i = indexOfTopElement; i < end; ++i) {
    Row& row = list.AddElementToPanel(true, list.listOfElements[i]);
    // The first row gets its saved place before the others are added after it.
    if (i == indexOfTopElement) row.object().position = positionOfTopElement;
  }
}
