#include <gmock/gmock.h>

#include "GameWorld.h"
#include "harness/Pupil.h"

TEST(Journey, TheFirstLesson) {
  GameWorld world("new");
  Pupil pupil(world);
  pupil.PlayUntil(Lesson::FirstFight);
  EXPECT_THAT(pupil.failures, testing::IsEmpty());
}
