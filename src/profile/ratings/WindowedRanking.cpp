/*
 * Keeps a window of up to three pages of rows in the scroll view and moves it along the ranking.
 * OnFrame compares the middle of the view with the loaded ends and asks for the next page through
 * Ask; the answer comes to TakePage, and Attach lays it out after Drop has freed the far side. A
 * jump to a place that isn't loaded attaches its page beside the others, springs to it, and
 * EndJump then removes the rest. One page is awaited at a time, and awaited and awaitedFrom decide
 * which answer is accepted.
 */
#include "profile/ratings/WindowedRanking.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "base/SafeMath.h"

namespace {

constexpr std::size_t kBlocks = 3;
constexpr float kOpeningStrength = 8, kJumpStrength = 4;
constexpr float kIndicatorBeyond = 75, kArrivedWithin = 20;

}  // namespace

void WindowedRanking::Reset() {
  while (!blocks.empty()) Drop(true);
  myId = awaitedFrom = 0;
  isOnTop = isOnDown = needSpring = toFirst = false;
  // The caller must now ask for a page with 0: OnFrame asks for nothing while there are no blocks.
  awaited = Awaited::First;
  springing = Awaited::Nothing;
  wait_indicator->SetActive(false);
  // A reset in the middle of a jump skips EndJump, which would have turned scrolling on again.
  scrollView->SetEnabled(true);
  scrollView->Reset();
}

// The offset is the middle of the panel, so it falls by half the growth. From size 600 at offset 0
// to size 700 the offset becomes -50, and the upper edge stays at 300.
void WindowedRanking::ResizePanel(int newSize) {
  float growth = static_cast<float>(newSize) - panel().clipSize.y;
  panel().clipSize.y += growth;
  panel().clipOffset.y -= growth / 2;
}

std::vector<Ref<Object>> WindowedRanking::ShownRows() const {
  std::vector<Ref<Object>> rows;
  for (const Block& block : blocks) rows.insert(rows.end(), block.rows.begin(), block.rows.end());
  return rows;
}

float WindowedRanking::downPos() const {
  // The position of the last row: ten rows of 80 from a top of 0 end at -720. There must be a
  // block.
  return blocks.back().top - ratingHeight * static_cast<float>(blocks.back().rows.size() - 1);
}

void WindowedRanking::TakePage(std::vector<Entry> page, int from) {
  if (awaited == Awaited::Nothing || from != awaitedFrom) return;
  Awaited side = std::exchange(awaited, Awaited::Nothing);
  bool jumps = std::exchange(needSpring, false), isToFirst = std::exchange(toFirst, false);
  wait_indicator->SetActive(false);
  if (std::ssize(page) > limit) page.resize(limit);
  if (side == Awaited::First) {
    auto own = std::ranges::find_if(page, &Entry::isOwn);
    myId = own == page.end() ? 0 : own->place;
    OnFirstPage(own == page.end() ? -1 : static_cast<int>(own - page.begin()));
  }
  if (page.empty()) {
    (side == Awaited::Up ? isOnTop : isOnDown) = true;
    return;
  }

  bool hasFirstPlace = page.front().place == 1, isShort = std::ssize(page) < limit;
  Attach(std::move(page), side == Awaited::Up);
  if (jumps) isOnTop = isOnDown = false;  // only this page will stay
  // A short page proves the lower end only if it wasn't asked upward, where few places may be left
  // before the loaded ones. A short first page with place 1 marks just the top; the lower end is
  // found later by an empty page.
  if (hasFirstPlace && side != Awaited::Down) isOnTop = true;
  else if (isShort && side != Awaited::Up) isOnDown = true;

  if (side == Awaited::First) {
    // The view starts at the top of the page, then slides to the own row if there is one. This
    // slide doesn't set springing, so scrolling stays on.
    if (hasFirstPlace || myId == 0) scrollView->Reset();
    if (myId != 0) SpringTo(TargetFor(false), kOpeningStrength);
  } else if (jumps) {
    springing = side;
    scrollView->SetEnabled(false);
    SpringTo(destinationPos = TargetFor(isToFirst), kJumpStrength);
  }
}

void WindowedRanking::Attach(std::vector<Entry> page, bool isAbove) {
  // Makes room on the side away from the new page, so at most 30 rows are in use.
  if (blocks.size() == kBlocks) Drop(!isAbove);
  Block block{std::move(page)};
  for (const Entry& entry : block.entries) {
    if (spareRows.empty()) spareRows.push_back(MakeRow(*userContainerHolder));
    Object& row = *block.rows.emplace_back(spareRows.back());
    spareRows.pop_back();
    ratingHeight = static_cast<float>(row.widget()->Height());
    row.name = "place" + std::to_string(entry.place);
    row.SetActive(true);
    entry.show(row);
  }
  // Above a top of 0, ten rows of 80 start at 800 and end at 80; below a last row at -720 they
  // start at -800. After a jump the places may leave a gap here, which is why EndJump keeps only
  // the new page.
  if (!blocks.empty())
    block.top = isAbove ? upPos() + ratingHeight * static_cast<float>(block.rows.size()) : downPos() - ratingHeight;
  for (std::size_t i = 0; i < block.rows.size(); ++i) {
    block.rows[i]->position = {0, block.top - ratingHeight * static_cast<float>(i)};
    if (block.entries[i].isOwn) myId = block.entries[i].place;  // it may have moved meanwhile
    if (block.entries[i].place == myId) myPos = block.rows[i]->position.y;
  }
  blocks.insert(isAbove ? blocks.begin() : blocks.end(), std::move(block));
}

void WindowedRanking::Drop(bool isTopmost) {
  auto block = isTopmost ? blocks.begin() : std::prev(blocks.end());
  for (const Ref<Object>& row : block->rows) {
    row->SetActive(false);
    row->name = "spare";
    spareRows.push_back(row);
  }
  blocks.erase(block);
  (isTopmost ? isOnTop : isOnDown) = false;
}

float WindowedRanking::TargetFor(bool isFirstPlace) const {
  // With a view of 600 and ten rows of 80 from 0, atTop is -260 and atEnd is -460. An own row at
  // -80 on the first page gives -260, so no empty space shows above. If the list is shorter than
  // the view, the top wins.
  float atTop = upPos() - HalfView() + ratingHeight / 2, atEnd = downPos() + HalfView() - ratingHeight / 2;
  if (isFirstPlace) return atTop;
  float target = isOnDown ? std::max(myPos, atEnd) : myPos;
  return isOnTop ? std::min(target, atTop) : target;
}

void WindowedRanking::SpringTo(float middle, float strength) {
  scrollView->Catch();
  // The object moves against the view: to bring the middle from -260 to -460 it goes up by 200.
  Spring::Begin(scrollView->object(), scrollView->object().position + Vec2{0, Middle() - middle}, strength);
}

void WindowedRanking::Ask(Awaited side, int from, int way, Reason reason) {
  // Noted before the request goes out, so that TakePage can recognise the answer.
  awaited = side;
  awaitedFrom = from;
  needSpring = reason == Reason::Jump;
  if (!needSpring) {
    wait_indicator->position = {0, side == Awaited::Up ? upPos() + kIndicatorBeyond : downPos() - kIndicatorBeyond};
    wait_indicator->SetActive(true);
  }
  AskForPage(from, way, reason);
}

bool WindowedRanking::Jump() {
  if (blocks.empty() || myId == 0 || springing != Awaited::Nothing) return true;
  if (goToFirst ? upId() == 1 : HasOwnRow()) {
    SpringTo(TargetFor(goToFirst), kJumpStrength);
    return true;
  }
  toFirst = goToFirst;
  if (!toFirst) Ask(myId > downId() ? Awaited::Down : Awaited::Up, 0, 1, Reason::Jump);
  else if (upId() > limit) Ask(Awaited::Up, 1, 1, Reason::Jump);
  else Ask(Awaited::Up, upId(), 0, Reason::Jump);
  return false;
}

void WindowedRanking::EndJump() {
  // After a downward jump the wanted page is the lowest block, so the others go from the top;
  // after an upward one, from the bottom.
  bool wasDownward = std::exchange(springing, Awaited::Nothing) == Awaited::Down;
  while (blocks.size() > 1) Drop(wasDownward);
  scrollView->SetEnabled(true);
}

void WindowedRanking::OnFrame() {
  if (blocks.empty()) return;
  if (RoomForList() != static_cast<int>(panel().clipSize.y)) ResizePanel(RoomForList());
  if (springing != Awaited::Nothing) {
    if (std::abs(destinationPos - Middle()) <= kArrivedWithin) EndJump();
    return;
  }
  if (awaited == Awaited::Nothing) {
    // Asks one row early: with a top of 0, a view of 600 and rows of 80, as soon as the middle
    // passes -380, when the view's edge is at the second row.
    if (!isOnTop && Middle() > upPos() - HalfView() - ratingHeight) Ask(Awaited::Up, upId(), 0, Reason::Scroll);
    else if (!isOnDown && Middle() < downPos() + HalfView() + ratingHeight)
      Ask(Awaited::Down, SafeAdd(downId(), 1), 1, Reason::Scroll);
  }
  float own = TargetFor(false);
  // Within half a row of the own row's target the player counts as being there, and the next jump
  // leads to the first place.
  goToFirst = HasOwnRow() && std::abs(own - Middle()) <= ratingHeight / 2;
  PointArrows(HasOwnRow() ? !goToFirst && own < Middle() : myId > downId());
}
