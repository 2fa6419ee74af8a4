/*
 * Checks the rules of a single Hook and then, in a complete GameWorld, that no hook was left
 * without an owner and that queue entries can be sent.
 */
#include <gmock/gmock.h>

#include "GameWorld.h"
#include "base/Format.h"
#include "base/Hook.h"
#include "net/ActionManager.h"

using testing::Contains;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {

std::vector<std::string> UnsetHooks() {
  std::vector<std::string> places;
  for (const auto& place : HookBase::Unset()) places.push_back(Format("{0}:{1}", place.file_name(), place.line()));
  return places;
}

}  // namespace

TEST(Hooks, HaveOneOwnerAndAreNamedUntilItComes) {
  Hook<int()> count;
  // An unset hook can still be called and gives the default value of its return type.
  EXPECT_EQ(count(), 0);
  EXPECT_THAT(UnsetHooks(), Contains(HasSubstr("HooksTest.cpp")));
  count = [] { return 1; };
  EXPECT_THAT(UnsetHooks(), Not(Contains(HasSubstr("HooksTest.cpp"))));
  EXPECT_THROW(count = [] { return 2; }, std::logic_error);
  EXPECT_EQ(count(), 1);
}

TEST(Hooks, AreAllSetAndEveryKindOfQueueEntryHasItsSender) {
  GameWorld world;
  EXPECT_THAT(UnsetHooks(), IsEmpty()) << "Set it in a wiring.cpp. The place is that of the hook's struct.";

  using Kind = ActionManager::RequestTypes;
  // The loop stops before Other; of the kinds below it, CardData is the one expected to have no
  // sender.
  for (int number = 0; number < static_cast<int>(Kind::Other); ++number)
    EXPECT_EQ(ActionManager::CanSend(Kind{number}), Kind{number} != Kind::CardData) << number;
}
