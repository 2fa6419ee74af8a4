/*
 * Checks that the back key leads to the place where something was opened, and from there home to
 * the main menu. The first part runs one test over a table of visits, each with a saved situation,
 * a way to walk and a last thing to open. The others cover what a table can't: skipped lessons,
 * fights that end while the game is closed, quick presses and rewards that come in between. What
 * they share is a history of states that has to leave out whatever is no longer there.
 */
#include "engine/system/Window.h"
#include "net/Queue.h"
#include "practice/Game.h"
#include "practice/fight/Fights.h"
#include "shell/StateMachine.h"
#include "tests/GameWorld.h"
#include "ui/text/LocalURL.h"

namespace {

// These two are steps of a way but no paths to tap: the first presses the back key, the second
// follows a link as the chat writes it.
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

  // Each step ends with the screen at rest, so the state read afterwards is the one the step has
  // led to and not one in passing.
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
  // Puts a message with a card into the chat before the way begins; the visit that taps on a card
  // there depends on it.
  world.NewPlayer().Ask("/api/chat/message", {{"msg", "[card=10,9]"}});
  for (const char* step : GetParam().way) Do(step);
  const GameState before = StateMachine::State();
  Do(GetParam().opened);
  // If nothing had opened, the press of the back key below would prove nothing.
  EXPECT_NE(StateMachine::State(), before);
  Do(kBack);
  EXPECT_EQ(StateMachine::State(), before);
  // Six presses have to be enough to get home; a history that leads in a circle uses them up and
  // fails below.
  for (int closed = 0; StateMachine::State() != GameState::MainMenu && closed < 6; ++closed) Do(kBack);
  EXPECT_EQ(StateMachine::State(), GameState::MainMenu) << "the way back is a circle";
}

TEST(WayBackFromTheCards, LeavesOutASquadThatWasClosed) {
  GameWorld world("veteran");
  for (const char* step : {kMap, "UIExploration/boss11", "UIBossPreview/raidButton"}) world.Tap(step).Run(1);
  world.Back().Run(1);
  ASSERT_EQ(StateMachine::State(), GameState::BossPreview);
  // One press leads from the cards to the map. The squad was closed by the key before, and the
  // preview it left behind is not a stop on the way either.
  world.Tap(kCards).Run(1).Back().Run(1);
  EXPECT_EQ(StateMachine::State(), GameState::Exploration);
}

// The first argument is empty, so the suite has no prefix. The function at the end names each test
// after its visit, which allows only letters, digits and underscores in those names.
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

/// Two quick presses of the back key: the settings are still on their way out at the second one.
void CloseTheSettingsTwice(GameWorld& world) {
  // Only 0.1 seconds lie between the presses. The second must neither be taken for another step
  // back nor lead below the main menu.
  world.Tap(kSettings).Run(1).Back().Run(0.1).Back().Run(1);
  EXPECT_EQ(StateMachine::State(), GameState::MainMenu);
}

TEST(WayBackAfterAStart, NeverLeadsToTheLoginBelowTheLessonThatWasSkipped) {
  GameWorld world("lesson-6");
  // Skipping asks first, so the second tap answers that dialog.
  world.Tap("UITutorial/skipButton").Run(1).Tap("UICommonDialog/button_1").Run(1);
  CloseTheSettingsTwice(world);
}

TEST(WayBackAfterAStart, NeverLeadsToTheFightThatWasOver) {
  GameWorld world("veteran", {.start = false});
  // The game ends in the middle of a fight, so the start below finds it running and goes straight
  // there, with no main menu before it in the history.
  world.PlayAndKill([&] {
    Queue(RequestTypes::FightEnter);
    world.RunUntilState(GameState::FightPvPWait_v02);
    world.Run(0.5).Tap("UIFightWait_v02/locker");
    world.RunUntilState(GameState::FightPvP);
  });
  world.Start();
  ASSERT_EQ(StateMachine::State(), GameState::FightPvP);
  practice::Referee& referee = *practice::FightOf(world.Me());
  referee.Win(referee.SideOf(world.Me()));
  // Presses the middle of the window once a second, to get past whatever follows the victory,
  // until the lobby is back. After 60 tries the check below fails.
  for (int i = 0; i < 60 && StateMachine::State() != GameState::FightPvPWait_v02; ++i)
    world.Run(1).PressAt(Window::PixelSize() * 0.5f).Release();
  ASSERT_EQ(StateMachine::State(), GameState::FightPvPWait_v02);
  world.Run(1);
  CloseTheSettingsTwice(world);
}

TEST(WayBackInHaste, LeavesNoWindowOut) {
  GameWorld world("clan-leader");
  for (const char* step : {kClan, "UIClan/right_menu/buttons7", "UIClanAbout/buttons5"}) world.Tap(step).Run(1);
  ASSERT_EQ(StateMachine::State(), GameState::ClanHistory);
  // The second press comes while the history is still closing. Both must count: the first leads to
  // the page about the clan, the second to the clan itself.
  world.Back().Run(0.1).Back().Run(1);
  EXPECT_EQ(StateMachine::State(), GameState::Clan);
}

TEST(WayBackFromACardsValues, IsStillThereAfterARewardHasClosedThem) {
  GameWorld world("veteran");
  auto open = [&] {
    for (const char* step : {kCards, "UICardColl/cell1/my_button", "UIBigCardInfo/card/details_button"}) world.Go(step);
    ASSERT_EQ(StateMachine::State(), GameState::CardInfoDetailed);
  };
  open();
  // The reward closes the card and its values from outside, without the back key. The second
  // opening has to build the same way again, so that one press leads from the values to the card.
  world.GoTo(GameState::RewardTemp).Settle();
  world.GoTo(GameState::MainMenu);
  open();
  world.Back();
  EXPECT_EQ(StateMachine::State(), GameState::CardInfo);
}
