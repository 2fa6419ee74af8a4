/*
 * Keeps rows built for what the scroll view shows and some distance beyond. The data stands in
 * listOfElements and the built rows in listOfObjects, both from top to bottom, with y growing
 * upwards. OnLateFrame drives it: it ends a jump that has arrived, adds or drops rows at the two
 * ends, shifts everything back towards the origin and places the loading marks last. A jump is
 * queued with AddElementJump and started with Jump in the same frame; a spring then carries the
 * list until JumpFinishEvent tidies up. Meanwhile the scroll view is disabled, which also makes
 * KeepWindow leave the rows alone.
 */
#include <algorithm>
#include <cmath>
#include <ranges>

#include "engine/scene/Clock.h"
#include "engine/system/Console.h"
#include "engine/widgets/Touch.h"
#include "ui/toolkit/lists/VandrelUnlimitedList.h"
#include "ui/toolkit/objects/GameTools.h"

// The rows: those in sight and a little beyond are there, one comes and one goes at each end in a frame.

namespace {

using Row = VandrelUnlimitedListElement;

// Units.
constexpr float kMinDistance = 1000;         // with fewer rows than this beyond an edge, another one comes
constexpr float kMaxDistance = 1500;         // a row further away than this goes
constexpr float kMinAutoJumpDistance = 100;  // this near to its end, the list follows what is new
constexpr float kJumpReach = 250;            // a jump builds this much more than the window shows
constexpr float kJumpIsOver = 50;            // a jump ends this near to its target
constexpr float kFarFromOrigin = 10'000;

// Seconds.
constexpr float kFastLoad = 0.75f, kSlowLoad = 4;
constexpr float kSettles = 0.5f;

/// From the pivot to the upper and to the lower edge.
int Up(const Widget& widget, int height) {
  // A height of 120 with a pivot factor of 0.25 gives 90 up and 30 down. Both results are cut to
  // whole units.
  return static_cast<int>((1 - PivotFactor(widget.pivot).y) * static_cast<float>(height));
}
int Down(const Widget& widget, int height) {
  return static_cast<int>(PivotFactor(widget.pivot).y * static_cast<float>(height));
}
float Up(Row& row) { return static_cast<float>(Up(row.GetMainWidget(), row.GetHeight())); }
float Down(Row& row) { return static_cast<float>(Down(row.GetMainWidget(), row.GetHeight())); }
float& Y(Row& row) { return row.object().position.y; }

// Puts the new row edge to edge with the old one, whatever their pivots. With the old pivot at 0
// and 50 up, a new upper row with 30 down lands at 80.
void SetObjectNearOtherObject(Row& oldObj, Row& newObj, bool isUpper) {
  Y(newObj) = isUpper ? Y(oldObj) + Up(oldObj) + Down(newObj) : Y(oldObj) - Down(oldObj) - Up(newObj);
}

/// The same for something that is no row.
void SetObjectUpDownOther(Row& main, Widget& additional, bool isUp) {
  int height = additional.Height();
  additional.object().position.y = isUp ? Y(main) + Up(main) + static_cast<float>(Down(additional, height))
                                        : Y(main) - Down(main) - static_cast<float>(Up(additional, height));
}

}  // namespace

// Found or added on first use, so the list also works without SetScrollAndAnchor.
ScrollView& VandrelUnlimitedList::scroll() {
  if (!scrollView) scrollView = object().GetOrAdd<ScrollView>();
  return *scrollView;
}

void VandrelUnlimitedList::SetScrollAndAnchor(ScrollView& newScroll, Ref<Object> loadingBottom,
                                              Ref<Object> loadingTop) {
  // Loading objects handed over here take precedence: ShowLoading builds one from the template
  // only where none is set.
  scrollView = newScroll;
  this->loadingBottom = std::move(loadingBottom);
  this->loadingTop = std::move(loadingTop);
}

void VandrelUnlimitedList::OnLateFrame() {
  // Rows that are gone leave first, because the steps below dereference the others without a
  // check.
  std::erase_if(listOfObjects, [](const Ref<Row>& row) { return !row; });
  // GetSpringDiv gives 0 without a running spring, so a jump that needed no movement, or whose
  // spring was switched off, ends here too.
  if (GetSpringDiv() < kJumpIsOver && jumpStat != NoJump) JumpFinishEvent();
  // What was queued but not taken by Jump before this point is dropped.
  listOfElementsJump.clear();
  KeepWindow();
  StayNearOrigin();
  ShowLoading(Top());
  ShowLoading(Bottom());
}

void VandrelUnlimitedList::KeepWindow() {
  // Once the timer has run out, rows are followed, or built if there are none. After building,
  // control falls through and the scroll view is reset for half a second, during which no rows
  // come or go.
  if (timerForReposition <= 0) {
    if (listOfElements.empty() || !scroll().IsEnabled()) return;
    if (!listOfObjects.empty()) return FollowWindow();
    FillFirst();
    timerForReposition = kSettles;
  }
  timerForReposition -= static_cast<float>(Clock::Delta());
  scroll().Reset();
  startElementNum = -1;
}

void VandrelUnlimitedList::FillFirst() {
  bool fromEnd = scroll().contentPivot == ScrollView::ContentPivot::Bottom;
  // Needs at least one element, since the clamp has no valid range otherwise; KeepWindow sees to
  // that. A startElementNum of -1 becomes 0.
  int last = static_cast<int>(listOfElements.size()) - 1, step = fromEnd ? -1 : 1;
  float reach = panel().clipSize.y + kMinDistance;
  for (int i = fromEnd ? last : std::clamp(startElementNum, 0, last); i >= 0 && i <= last; i += step) {
    Row& row = AddElementToPanel(!fromEnd, listOfElements[i]);
    // The first row stands at 0, so its distance from there tells how far the rows reach. With a
    // window of 800, building stops after the first row whose pivot lies beyond 1800.
    if (std::abs(Y(row)) > reach) return;
  }
}

void VandrelUnlimitedList::FollowWindow() {
  bool isAway = std::abs(spring().target.y - scroll().object().position.y) > 1;
  if (!isElementsFillPanel() && !spring().IsEnabled() && isAway) scroll().Push({});  // glides back to its beginning

  loadUpTimer += static_cast<float>(Clock::Delta());
  loadDownTimer += static_cast<float>(Clock::Delta());
  // Both distances are measured before either end changes. The lower one goes into a member
  // because isJumpToNewElement reads it later.
  float topLine = topLineOfPanel();
  bottomLine = bottomLineOfPanel();
  FollowWindow(Top(), topLine);
  // The upper end may just have removed the last row.
  if (!listOfObjects.empty()) FollowWindow(Bottom(), bottomLine);
  startElementNum = -1;
}

void VandrelUnlimitedList::FollowWindow(End end, float beyond) {
  Row& outer = end.isTop ? *listOfObjects.front() : *listOfObjects.back();
  if (beyond < kMinDistance) {
    // An element that has left the data gives a negative index, and then the end asks for more
    // instead of guessing a neighbour.
    int index = IndexOf(outer.GetElement()), next = end.isTop ? index - 1 : index + 1;
    bool isKnown = index >= 0 && next >= 0 && next < static_cast<int>(listOfElements.size());
    if (isKnown) AddElementToPanel(!end.isTop, listOfElements[next]);
    else AskForMore(end);
  } else if (beyond - static_cast<float>(outer.GetHeight()) > kMaxDistance) {
    outer.object().Destroy();
    listOfObjects.erase(end.isTop ? listOfObjects.begin() : listOfObjects.end() - 1);
  }
}

bool VandrelUnlimitedList::CheckLoadTimer(int closeStat, float timer) {
  // An open end may ask after 0.75 seconds; from there up to Waiting it takes 4 seconds. This
  // relies on the order of the status values.
  return closeStat > Waiting || timer > (closeStat > Open ? kSlowLoad : kFastLoad);
}

void VandrelUnlimitedList::AskForMore(End end) {
  // A closed end keeps its timer at zero, so the full wait applies if it is opened again.
  if (end.status >= Closed) end.timer = 0;
  if (end.status >= Closed || !CheckLoadTimer(end.status, end.timer)) return;
  end.timer = 0;
  // The status changes before the load runs. If it stays at Loading, the request is repeated after
  // the slow interval, as long as the end still lacks rows.
  if (end.status == Open) end.status = Loading;
  end.load.Run();
}

void VandrelUnlimitedList::ShowLoading(End end) {
  // Hidden while the list settles, and at ends that are waiting or closed. The object is built
  // once and then only switched.
  bool shows = end.status <= Loading && !listOfObjects.empty() && timerForReposition <= 0;
  const auto& [layout, name] = loadingTemplate;
  if (shows && !end.loading && !name.empty()) end.loading = Layout::Make(scroll().object(), layout, name);
  GameTools::SetObjActive(end.loading, shows);
  if (!shows || !end.loading || !end.loading->widget()) return;
  Row& outer = end.isTop ? *listOfObjects.front() : *listOfObjects.back();
  SetObjectUpDownOther(outer, *end.loading->widget(), end.isTop);
}

/// Numbers that get too large lose their fractions, and the list would tremble: so it all moves back now and then, and
/// stands on the screen where it stood.
void VandrelUnlimitedList::StayNearOrigin() {
  // Only whole units are moved, so the fraction survives. At 10250.4 the scroll object goes to 0.4
  // and a row at -10300 to -50: their sum stays -49.6. The spring's target moves along, or a
  // running jump would head for the old place.
  float way = std::round(scroll().object().position.y);
  if (std::abs(way) < kFarFromOrigin) return;
  scroll().MoveBy({0, -way});
  spring().target.y -= way;
  for (const Ref<Row>& row : listOfObjects) Y(*row) += way;
}

VandrelUnlimitedListElement& VandrelUnlimitedList::Make(const Element& element) {
  // The poll response decides here, not isPoll; without a poll factory such an element gets an
  // ordinary row. Init comes before the row is placed, because its content may determine its
  // height.
  Row& row = (element->pollResponse && makePoll ? makePoll : makeRow)(scroll().object());
  row.Init(element);
  return row;
}

void VandrelUnlimitedList::Attach(Row& row, bool isToEnd) {
  // The first row stays at the origin; later ones are set against the outermost row at their end.
  row.object().position = {};
  if (!listOfObjects.empty())
    SetObjectNearOtherObject(isToEnd ? *listOfObjects.back() : *listOfObjects.front(), row, !isToEnd);
  listOfObjects.insert(isToEnd ? listOfObjects.end() : listOfObjects.begin(), row);
}

VandrelUnlimitedListElement& VandrelUnlimitedList::AddElementToPanel(bool isToEnd, const Element& item) {
  Row& row = Make(item);
  Attach(row, isToEnd);
  return row;
}

/// Closes gaps and overlaps; one row stays where it is.
void VandrelUnlimitedList::Restack(int fixed) {
  // Works outwards from the fixed row, as each row is placed against a neighbour that already
  // stands right. The index must be valid unless the list is empty.
  for (int i = fixed - 1; i >= 0; --i) SetObjectNearOtherObject(*listOfObjects[i + 1], *listOfObjects[i], true);
  for (int i = fixed + 1; i < std::ssize(listOfObjects); ++i)
    SetObjectNearOtherObject(*listOfObjects[i - 1], *listOfObjects[i], false);
}

void VandrelUnlimitedList::CheckForceDeleting() {
  std::erase_if(listOfObjects, [&](const Ref<Row>& row) {
    if (row && IndexOf(row->GetElement()) >= 0) return false;
    if (row) row->object().Destroy();
    return true;
  });
  ForceRepositElements();
}

void VandrelUnlimitedList::AddElementJump(Element element) { listOfElementsJump.push_back(std::move(element)); }

void VandrelUnlimitedList::Jump(int stat, bool isForced) {
  // The queue is emptied whatever follows. Even with no targets, a running jump is finished and
  // rows without data are removed.
  Elements targets = std::exchange(listOfElementsJump, {});
  if (jumpStat != NoJump) JumpFinishEvent();
  CheckForceDeleting();
  if (targets.empty() || (stat != ToBottom && stat != ToTop)) return;

  bool isDown = stat == ToBottom;
  // Rows are built from the destination backwards, so the limit below cuts off those furthest from
  // it.
  std::ranges::sort(targets,
                    [isDown](const Element& a, const Element& b) { return isDown ? a->id > b->id : a->id < b->id; });
  float height = scroll().Bounds().Height(), windowHeight = panel().clipSize.y, built = 0;
  jumpStat = stat;
  isNeedDeleteAfterJump = true;
  for (const Element& target : targets) {
    // With a window of 800 and rows of 200, five rows make 1000, short of 1050, so a sixth is
    // built.
    if (built >= windowHeight + kJumpReach) break;
    // If the last row has id 7 and the targets are 10, 9, 8 and 7, three rows are built and the
    // present ones stay.
    if (isDown && !listOfObjects.empty() && listOfObjects.back()->GetElement()->id == target->id) {
      isNeedDeleteAfterJump = false;  // the new rows go on where the present ones end
      break;
    }
    AddElement(target);
    listObjJump.push_back(Make(target));
    built += static_cast<float>(listObjJump.back()->GetHeight());
  }
  if (listObjJump.empty()) Console::Error("!!! Нужный объект уже присутствует на сцене !!!");
  // Reversed again, so that the destination is attached last and ends up outermost.
  for (const Ref<Row>& row : listObjJump | std::views::reverse) Attach(*row, isDown);
  jumpTargets = std::move(targets);

  // A settling list would be reset in each frame and work against the spring.
  timerForReposition = 0;
  scroll().Catch();
  scroll().SetEnabled(false);  // no finger gets in its way
  if (isForced || height + built > windowHeight)
    SpringToObject(isDown ? *listOfObjects.back() : *listOfObjects.front(), isDown);
}

/// Until the row stands at the window's lower, or upper, edge.
void VandrelUnlimitedList::SpringToObject(Row& row, bool isLower) {
  Vec2 place = scroll().object().position;
  float middle = place.y + panel().clipOffset.y, half = panel().clipSize.y / 2;
  // Solves for the scroll position at which the edges meet. With the scroll at 0, no clip offset,
  // half a window of 400 and a row at -900 with 50 down, the target is 550: 550 - 900 - 50 = -400.
  place.y = isLower ? middle - half - Y(row) + Down(row) : middle + half - Y(row) - Up(row);
  Spring::Begin(scroll().object(), place, 3);
}

float VandrelUnlimitedList::GetSpringDiv() {
  return spring().IsEnabled() ? std::abs(spring().target.y - scroll().object().position.y) : 0;
}

void VandrelUnlimitedList::JumpFinishEvent() {
  // When the new rows didn't join the old ones, the old rows and data go, since elements between
  // them may not be loaded. The targets alone become the data, including those without a row yet.
  if (std::exchange(isNeedDeleteAfterJump, false)) {
    std::erase_if(listOfObjects, [&](const Ref<Row>& row) {
      if (std::ranges::find(listObjJump, row) != listObjJump.end()) return false;
      row->object().Destroy();
      return true;
    });
    listOfElements.clear();
    for (const Element& target : jumpTargets) Put(target);
    // Reads jumpStat, which therefore may be reset only further down. The end jumped to waits for
    // news, the other may load.
    topCloseStatus = jumpStat == ToBottom ? Open : Waiting;
    bootomCloseStatus = jumpStat == ToBottom ? Waiting : Open;
  }
  for (const Ref<Row>& row : listObjJump)
    if (row) AddJumpElementFinal(*row);
  listObjJump.clear();
  jumpTargets.clear();
  jumpStat = NoJump;
  scroll().SetEnabled(true);
}

/// Ends a jump where it is, and all other movement.
void VandrelUnlimitedList::StopMoving() {
  if (jumpStat != NoJump) JumpFinishEvent();
  spring().SetEnabled(false);
  scroll().Catch();
}

// How far the rows reach beyond the window's edge; negative if they end inside it.
float VandrelUnlimitedList::topLineOfPanel() { return scroll().Bounds().top - panel().ClipArea().top; }
float VandrelUnlimitedList::bottomLineOfPanel() { return panel().ClipArea().bottom - scroll().Bounds().bottom; }

bool VandrelUnlimitedList::isJumpToNewElement() const {
  return bootomCloseStatus == Waiting && bottomLine <= kMinAutoJumpDistance && jumpStat == NoJump;
}

bool VandrelUnlimitedList::isScrollNotInStart() {
  if (listOfObjects.empty()) return false;
  return topLineOfPanel() > kMinDistance || IndexOf(listOfObjects.front()->GetElement()) > 0;
}

bool VandrelUnlimitedList::isScrollNotInEnd() {
  if (listOfObjects.empty()) return false;
  int last = IndexOf(listOfObjects.back()->GetElement());
  // A last row whose element has left the data doesn't count as having more below it.
  return bottomLineOfPanel() > kMinDistance || (last >= 0 && last + 1 < std::ssize(listOfElements));
}

int VandrelUnlimitedList::RowAtTopEdge() {
  float edge = panel().ClipArea().top;
  auto distance = [edge](const Ref<Row>& row) { return std::abs(Y(*row) + Up(*row) - edge); };
  // The nearest upper edge wins, above or below the window's. With the window's at 400 and rows
  // starting at 480 and 380, the second is taken though part of the first still shows. An empty
  // list gives 0, which is no valid index then.
  return static_cast<int>(std::ranges::min_element(listOfObjects, {}, distance) - listOfObjects.begin());
}

/// When another one changes its height: that under the finger, else the newest if the player follows what is new.
int VandrelUnlimitedList::RowThatStays() {
  float finger = scroll().object().ToLocal(Touch::Place()).y;
  auto isTouched = [finger](const Ref<Row>& row) {
    return finger <= Y(*row) + Up(*row) && finger >= Y(*row) - Down(*row);
  };
  if (auto touched = std::ranges::find_if(listOfObjects, isTouched); Touch::IsHeld() && touched != listOfObjects.end())
    return static_cast<int>(touched - listOfObjects.begin());
  return isJumpToNewElement() ? static_cast<int>(listOfObjects.size()) - 1 : RowAtTopEdge();
}

Ref<VandrelUnlimitedListElement> VandrelUnlimitedList::GetEdgeElement(bool isFromTop) {
  // Only the top edge is supported; for the bottom, GetPage and GetIdOfElement fall back to 1.
  if (!isFromTop || listOfObjects.empty()) return nullptr;
  return listOfObjects[RowAtTopEdge()];
}

int VandrelUnlimitedList::GetPage(bool isFromTop) {
  Ref<Row> row = GetEdgeElement(isFromTop);
  return row ? row->GetElement()->page : 1;
}

int VandrelUnlimitedList::GetIdOfElement(bool isFromTop) {
  Ref<Row> row = GetEdgeElement(isFromTop);
  return row ? row->GetElement()->id : 1;
}
