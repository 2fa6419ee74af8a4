#pragma once

#include <deque>
#include <functional>
#include <vector>

#include "engine/layout/Fields.h"
#include "engine/widgets/Scroll.h"

/// A ranking of any length, of which three pages are there at a time. It asks for more at its edges, and jumps between
/// the player's own row and the first place. Screens derive from it, and say how pages are asked for and rows drawn.
///
/// Positions are those of the scroll view's content and fall toward the lower places.
class WindowedRanking : public Component {
public:
  static constexpr int limit = 10;  // rows of a page

  Ref<ScrollView> scrollView;
  Ref<Object> userContainerHolder, wait_indicator;

  /// Empties it; the next page that holds the player's own place is its first.
  virtual void Reset();
  /// Keeps the upper edge.
  void ResizePanel(int newSize);
  /// The rows that show, from the top.
  std::vector<Ref<Object>> ShownRows() const;

  void OnFrame() override;

protected:
  struct Entry {
    int place = 0;
    bool isOwn = false;
    std::function<void(Object& row)> show;
  };
  enum class Reason { Scroll, Jump };

  virtual Object& MakeRow(Object& holder) = 0;
  /// `way` 1: the places from `from` on; 0: those before it. `from` 0: the page with the player's own.
  virtual void AskForPage(int from, int way, Reason reason) = 0;
  /// Before the list is laid out. The index is that of the own entry, or -1.
  virtual void OnFirstPage(int ownIndex) = 0;
  /// The height that the screen leaves to the list.
  virtual int RoomForList() const = 0;
  virtual void PointArrows(bool isDown) = 0;

  /// `from` is what the page was asked with: one that isn't awaited is dropped.
  void TakePage(std::vector<Entry> page, int from);
  /// To the first place when the player looks at their own row, else to that. True when it needs no page.
  bool Jump();

private:
  struct Block {
    std::vector<Entry> entries;
    std::vector<Ref<Object>> rows;
    float top = 0;  // of its first row
  };
  enum class Awaited { Nothing, First, Up, Down };

  Panel& panel() const { return *scrollView->object().Get<Panel>(); }
  float Middle() const { return panel().clipOffset.y; }
  float HalfView() const { return panel().clipSize.y / 2; }
  int upId() const { return blocks.front().entries.front().place; }
  int downId() const { return blocks.back().entries.back().place; }
  float upPos() const { return blocks.front().top; }
  float downPos() const;
  bool HasOwnRow() const { return myId >= upId() && myId <= downId(); }
  /// Where the view's middle is to be for the own row, or for the first: as near as the ends allow.
  float TargetFor(bool isFirstPlace) const;

  void Attach(std::vector<Entry> page, bool isAbove);
  void Drop(bool isTopmost);
  void Ask(Awaited side, int from, int way, Reason reason);
  void SpringTo(float middle, float strength);
  void EndJump();

  std::deque<Block> blocks;  // from the top
  std::vector<Ref<Object>> spareRows;
  float ratingHeight = 80;
  int myId = 0;
  float myPos = 0;
  bool isOnTop = false, isOnDown = false;  // that end of the ranking is loaded
  Awaited awaited = Awaited::First;
  int awaitedFrom = 0;
  bool needSpring = false, toFirst = false;  // a jump waits for its page
  Awaited springing = Awaited::Nothing;      // ... and then moves to it
  float destinationPos = 0;
  bool goToFirst = false;  // the next one would
};
