/*
 * Checks arithmetic that stops at the limits of its type, and ids that ignore the random seed.
 */
#include "base/SafeMath.h"

#include <climits>
#include <cstdint>

#include <gtest/gtest.h>

#include "base/Random.h"

TEST(SafeMath, StopsAtTheLimits) {
  EXPECT_EQ(SafeAdd(1, 2, 3), 6);
  EXPECT_EQ(SafeAdd(1, INT_MAX, 5), INT_MAX);
  EXPECT_EQ(SafeAdd(-1, INT_MIN), INT_MIN);
  EXPECT_EQ(SafeSub(0, INT_MIN), INT_MAX);
  EXPECT_EQ(SafeSub(INT64_MIN, 1), INT64_MIN);
  EXPECT_EQ(SafeMul(-70'000, 70'000), INT_MIN);
  EXPECT_EQ(SafeMul(-70'000, -70'000), INT_MAX);
  // The true quotient, 2147483648, is one more than an int holds.
  EXPECT_EQ(SafeDiv(INT_MIN, -1), INT_MAX);
  EXPECT_EQ(SafeDiv(7, 0), 0);
  EXPECT_EQ(FillOf(5, 0), 0);
  EXPECT_EQ(FillOf(9, 4), 1);
}

TEST(Random, IdsDoNotFollowTheSeed) {
  Random::Seed(1);
  std::string first = Random::Guid();
  // Seeding alike again would repeat an id that was drawn from the seed.
  Random::Seed(1);
  EXPECT_NE(Random::Guid(), first);
}
