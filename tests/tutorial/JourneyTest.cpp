#include <gmock/gmock.h>

#include "GameWorld.h"
#include "harness/Pupil.h"

TEST(Journey, TheFirstFourLessons) {
  GameWorld world("new");
  Pupil pupil(world);
  pupil.PlayUntil(Lesson::ChangeCard);
  EXPECT_THAT(pupil.failures, testing::IsEmpty());
}
