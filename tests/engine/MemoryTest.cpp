/*
 * Checks that a Shelf gives out the lowest gap that fits and returns null when none does.
 */
#include "engine/system/Memory.h"

#include <gmock/gmock.h>

TEST(Shelf, FillsTheLowestGapAndJoinsWhatIsReturned) {
  char room[10];
  Memory::Shelf shelf(room, 10);
  for (int at : {0, 2, 4, 6}) EXPECT_EQ(shelf.Take(2) - room, at);
  EXPECT_EQ(shelf.Take(3), nullptr);
  shelf.Return(room + 4, 2);
  shelf.Return(room, 2);
  EXPECT_EQ(shelf.Take(3), nullptr);
  shelf.Return(room + 2, 2);
  EXPECT_EQ(shelf.Take(5) - room, 0);
  // Joins the gaps on both sides, 5 to 6 and 8 to 10, into one of 5.
  shelf.Return(room + 6, 2);
  EXPECT_EQ(shelf.Take(5) - room, 5);
  EXPECT_EQ(shelf.Take(1), nullptr);
}
