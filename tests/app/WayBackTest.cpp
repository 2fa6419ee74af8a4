#include "practice/Game.h"
#include "shell/StateMachine.h"
#include "tests/GameWorld.h"
#include "ui/text/LocalURL.h"

namespace {

constexpr const char *kBack = "<", *kAnotherClan = "clan=2";
constexpr const char *kSettings = "CommonPanelHeader/button_settings", *kClan = "CommonPanelFooter_v05/sectors4",
                     *kCards = "CommonPanelFooter_v05/sectors1", *kMap = "UIMainMenu/exploration",
                     *kTalk = "UIMainMenu/communication", *kOwnProfile = "CommonPanelHeader/avatar_sprite";

/// A player opens something and closes it again.
struct Visit {
  const char *name, *situation;
  std::vector<const char*> way;  // to where they are
  const char* opened;
};

void PrintTo(const Visit& visit, std::ostream* out) { *out << visit.name; }

struct WayBack : testing::TestWithParam<Visit> {
  GameWorld world{GetParam().situation};

  void Do(std::string_view step) {
    if (step == kBack) world.Back();
    else if (step == kAnotherClan) (*LocalURL::CheckURLTag(step))();
    else world.Tap(step);
    world.Run(0.5);
    world.Settle().Run(0.3);
  }
};

}  // namespace

TEST_P(WayBack, LeadsToWhereSomethingWasOpened) {
  world.NewPlayer().Ask("/api/chat/message", {{"msg", "[card=10,9]"}});
  for (const char* step : GetParam().way) Do(step);
  const GameState before = StateMachine::State();
  Do(GetParam().opened);
  EXPECT_NE(StateMachine::State(), before);
  Do(kBack);
  EXPECT_EQ(StateMachine::State(), before);
  for (int closed = 0; StateMachine::State() != GameState::MainMenu && closed < 6; ++closed) Do(kBack);
  EXPECT_EQ(StateMachine::State(), GameState::MainMenu) << "the way back is a circle";
}

TEST(WayBackFromTheCards, LeavesOutASquadThatWasClosed) {
  GameWorld world("veteran");
  for (const char* step : {kMap, "UIExploration/boss11", "UIBossPreview/raidButton"}) world.Tap(step).Run(1);
  world.Back().Run(1);
  ASSERT_EQ(StateMachine::State(), GameState::BossPreview);
  world.Tap(kCards).Run(1).Back().Run(1);
  EXPECT_EQ(StateMachine::State(), GameState::Exploration);
}

INSTANTIATE_TEST_SUITE_P(
    , WayBack,
    testing::Values(
        Visit{"SettingsThatWereLeftOnTheMap", "veteran", {kMap, kSettings, kClan}, kSettings},
        Visit{"SettingsOverTheProfileThatTheyLedTo", "veteran", {kMap, kSettings, kOwnProfile}, kSettings},
        Visit{"TheCollectionAgainFromAClan", "clan-leader", {kCards, kSettings, kOwnProfile, "UIProfile/clan"}, kCards},
        Visit{"OwnCardAfterOneInTheChat",
              "veteran",
              {kTalk, "UICommunicationPanel/chat", "UIChatV2/VUL/card1", kBack, "UIChatV2/VUL/avatar", kCards},
              "UICardColl/cell1/my_button"},
        Visit{"AnotherClanFromTheClansChat", "clan-leader", {kClan, "UIClan/right_menu/buttons2"}, kAnotherClan},
        Visit{"AClanFromTheRatingAfterTheOwnProfile",
              "veteran",
              {kOwnProfile, kClan, "UIClanYouAreNotIn/rating"},
              "UIRating/place1"}),
    [](const auto& info) { return std::string(info.param.name); });
