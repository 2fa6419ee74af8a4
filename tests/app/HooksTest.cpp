#include <gmock/gmock.h>

#include <filesystem>
#include <set>

#include "GameWorld.h"
#include "UnsetHooks.h"

using testing::Contains;
using testing::HasSubstr;
using testing::IsEmpty;

TEST(Hooks, HaveOneOwnerAndAreNamedUntilItComes) {
  Hook<int()> count = FILLED_BY("attic");
  EXPECT_EQ(count(), 0);
  EXPECT_THAT(UnsetHooks("attic"), Contains(HasSubstr("Hook<int()> count")));
  count = [] { return 1; };
  EXPECT_THAT(UnsetHooks("attic"), IsEmpty());
  EXPECT_THROW(count = [] { return 2; }, std::logic_error);
  EXPECT_EQ(count(), 1);
}

TEST(Hooks, AreSetOrSayWhichRoomWillSetThem) {
  GameWorld world;
  EXPECT_THAT(UnsetHooks(""), IsEmpty())
      << "Set it in a wiring.cpp, or mark it FILLED_BY(room). The place is its struct's.";

  std::set<std::string> rooms;
  for (const HookOrigin& hook : HookBase::Unset()) rooms.insert(hook.room);
  for (const std::string& room : rooms) {
    EXPECT_TRUE(std::filesystem::is_directory("src/" + room)) << room << " is no room";
    for (const std::string& hook : UnsetHooks(room)) std::cout << "waits for " << room << ": " << hook << "\n";
  }
}
