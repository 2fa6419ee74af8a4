/*
 * Drives the running game with taps, back presses and direct state changes, then checks where the
 * player ends up and what is on the screen. The helper world enters a state through the state
 * machine and lets a second pass, so that the panels have changed before anything is read. Server
 * answers are slowed down where a test is about what the player does in the meantime. The shell's
 * parts are singletons, so the tests ask them directly, and hooks are replaced where a test needs
 * a situation that the game would otherwise have to be played into.
 */
#include <gmock/gmock.h>

#include <algorithm>
#include <sstream>

#include "GameWorld.h"
#include "app/hud/CommonPanelFooter_v05.h"
#include "app/hud/CommonPanelHeader.h"
#include "app/navigation/StateTable.h"
#include "base/Format.h"
#include "engine/drawing/Image.h"
#include "engine/scene/Scene.h"
#include "engine/system/Files.h"
#include "engine/system/Window.h"
#include "net/Hooks.h"
#include "shell/AudioManager.h"
#include "shell/EventList.h"
#include "shell/StateHistory.h"
#include "shell/StateMachine.h"
#include "ui/toolkit/controls/BlockScreen.h"
#include "ui/toolkit/effects/UIFlash.h"

using testing::ElementsAre;

namespace {

struct Shell : GameWorld {
  void Enter(GameState state) {
    StateMachine::SetState(state);
    Run(1);
  }
  /// The collection opens only with the answer.
  void AskForTheCollection() {
    // The answer takes 0.9 seconds and only 0.3 of them pass here, so a test goes on with the
    // request still open and about 0.6 seconds to act in.
    server.DelayNext("/api/main/user_cards", 0.9);
    Tap("CommonPanelFooter_v05/sectors1").Run(0.3);
  }
};

// The names come by value because they are sorted here. Sorting keeps the line the same whatever
// order the pool lists its panels in, which a comparison with a stored file needs.
std::string Join(std::vector<std::string> names) {
  std::ranges::sort(names);
  std::string line;
  for (const std::string& name : names) line += " " + name;
  return line;
}

/// What the player sees and hears, on one line.
std::string Screen() {
  auto header = CommonPanelHeader::Instance();
  return Format("{0}: header {1} {2}, tab {3}, {4},{5}", NameOf(StateMachine::State()),
                header->IsBig() ? "big" : "short", header->Depth(), CommonPanelFooter_v05::Instance()->Selected(),
                Ref<AudioManager>(AudioManager::Instance())->MusicName(), Join(StateMachine::PanelPool()->Shown()));
}

}  // namespace

TEST(Navigation, ScreensOpenThoughEveryAnswerTakesEightSeconds) {
  Shell shell;
  // One delay for each answer: a screen that needs several in a row takes a multiple of eight
  // seconds, which is why the test waits for states and not for a fixed time.
  shell.server.delay = 8;
  shell.Tap("CommonPanelFooter_v05/sectors4");
  shell.RunUntilState(GameState::ClanYouAreNotIn);
  shell.Run(20).Tap("CommonPanelFooter_v05/sectors0");
  shell.RunUntilState(GameState::Shop);
}

TEST(Navigation, ALateAnswerDoesNotTakeThePlayerAway) {
  Shell shell;
  shell.AskForTheCollection();
  // Three seconds are more than the rest of the delay, so the answer for the collection arrives
  // while the settings are open and must not replace them.
  shell.Tap("CommonPanelHeader/button_settings").Run(3);
  EXPECT_EQ(StateMachine::State(), GameState::MainMenuSettings);
}

TEST(Navigation, TheTabOfTheMainMenuKeepsThePlayerThere) {
  Shell shell;
  shell.AskForTheCollection();
  // The tap changes no state, since the main menu is still there, yet it has to count as a choice
  // that outdates the open request.
  shell.Tap("CommonPanelFooter_v05/sectors2").Run(3);
  EXPECT_EQ(StateMachine::State(), GameState::MainMenu);
  EXPECT_EQ(CommonPanelFooter_v05::Instance()->Selected(), CommonPanelFooter_v05::MainMenu);
}

TEST(Navigation, ASecondTapOnAButtonWhoseAnswerIsOnItsWayLeadsThereAfterAll) {
  Shell shell;
  shell.AskForTheCollection();
  // With the first 0.3 seconds these runs make 0.7, less than the 0.9 of the delay. The second tap
  // therefore comes before the first answer, and after the settings have already called that
  // answer off.
  shell.Tap("CommonPanelHeader/button_settings").Run(0.2).Back().Run(0.2);
  shell.Tap("CommonPanelFooter_v05/sectors1").Run(2);
  EXPECT_EQ(StateMachine::State(), GameState::Collection);
}

/// `screens.txt` holds one line a state, entered from the main menu.
TEST(Navigation, EveryStateShowsItsScreenAndTheBackKeyLeadsHome) {
  Shell shell;
  shell.server.Answer("/api/clan", R"({"clan": {}})");  // the tasks would send one without a clan away
  shell.server.Answer("/api/clanWar/logs", "{}");       // and the war's lobby one who isn't in it
  std::string screens;
  std::vector<std::string_view> withoutWayBack;
  // The numbers of the states are walked from 0, so a new state is covered here as soon as the
  // count includes it.
  for (int number = 0; number < kGameStateCount; ++number) {
    shell.Enter(static_cast<GameState>(number));
    // These two go back to the main menu by themselves and are skipped before anything is written,
    // so they have no line in the stored file.
    if (number == static_cast<int>(GameState::RewardTemp) ||
        number == static_cast<int>(GameState::ChampionshipReward)) {
      ASSERT_EQ(StateMachine::State(), GameState::MainMenu) << "the reward screen stays without a reward";
      continue;
    }
    ASSERT_EQ(StateMachine::State(), static_cast<GameState>(number));
    screens += Screen() + "\n";
    // Three presses are the limit, so a state whose back key leads in a circle ends up in the list
    // and not in an endless loop.
    for (int presses = 0; StateMachine::State() != GameState::MainMenu && presses < 3; ++presses) shell.Back().Run(1);
    if (StateMachine::State() == GameState::MainMenu) continue;
    withoutWayBack.push_back(NameOf(static_cast<GameState>(number)));
    // Without this the next state would be entered from the one that has no way back, and its line
    // would depend on its neighbour.
    shell.Enter(GameState::MainMenu);
  }
  const std::string_view allowed[] = {
      // These end by what happens on them.
      "Login", "FightPvP", "RewardResourcesSimple", "CardSelectionInFight", "SpellSelectionInFight", "PromoDailyBanner",
      "FightChampionship", "ChampionshipMainReward", "FightClanWar", "ChatClanWar", "ClanWarPrepareLog",
      "ClanWarReward",
      // These lead to the big card, which leads back to them when it was not open before.
      "CardInfoLevelUp", "CardEvolution", "CardQuality",
      // The same with the chat and the profile.
      "DuelInfo", "ProfileCollection", "ProfileTrophies",
      // These have no screen for players.
      "FightPvPWait", "RewardFight", "RewardQuest", "Error", "CardSelectionGiveClanWar", "ClanHeader",
      "ValentineRating", "TestGachaReward", "TestListPanel"};
  // A subset is enough: a state of the list may gain a way back without harm, but one that loses
  // it and isn't named here fails.
  EXPECT_THAT(withoutWayBack, testing::IsSubsetOf(allowed));
  // With the variable set the file is rewritten before it is read below, so such a run records the
  // screens and has nothing to find wrong with them.
  if (std::getenv("DORNVALE_WRITE_GOLDEN")) Files::Write("tests/app/screens.txt", screens);
  std::istringstream seen(screens), wanted(Files::Read("tests/app/screens.txt").value_or(""));
  for (std::string want, line; std::getline(wanted, want);) {
    std::getline(seen, line);
    EXPECT_EQ(line, want);
  }
}

TEST(Navigation, TheBackKeyRetracesALongWayAndClosesTheNewestFirst) {
  Shell shell;
  using enum GameState;
  for (GameState state : {Clan, ClanAbout, ClanMembers, Profile, ProfileTrophies}) shell.Enter(state);
  std::vector<GameState> way;
  // Ten steps bound the loop; a circle then shows as a wrong list.
  while (StateMachine::State() != MainMenu && way.size() < 10) {
    shell.Back().Run(1);
    way.push_back(StateMachine::State());
  }
  EXPECT_THAT(way, ElementsAre(Profile, ClanMembers, ClanAbout, Clan, MainMenu));

  // The flash takes the menu with it, and gives it back once the screen has changed.
  Ref<Object> menu = Scene::Find("UIMainMenu"), home = menu->Parent();
  // After a second the menu hangs below another parent, which is scaled to more than 3.5. The old
  // parent was kept above to compare with after the change of state.
  UIFlash::Play(FightPvP);
  shell.Run(1);
  EXPECT_GT(menu->Parent()->scale.x, 3.5);
  shell.Enter(Clan);
  EXPECT_EQ(menu->Parent(), &*home);
  EXPECT_NEAR(menu->scale.x, 1, 0.001);
}

TEST(Navigation, ABlockedMainMenuLeadsToTheExpeditionAndNothingElseChanges) {
  Shell shell;
  shell.Enter(GameState::Clan);
  // The line holds state, header, tab, music and panels, so one comparison later shows that none
  // of them has moved.
  std::string before = Screen();
  StateCalls::all.isMainMenuBlocked.Replace([] { return true; });
  int asked = 0, events = 0;
  StateCalls::all.requestExploration.Replace([&] { ++asked; });
  Subscription changes = EventList::ChangeState.Subscribe([&](GameState) { ++events; });
  shell.Enter(GameState::MainMenu);
  EXPECT_EQ(Screen(), before);
  EXPECT_EQ(asked, 1);
  EXPECT_EQ(events, 0);
  // The wish is still recorded as the next state and in the history, although the screen stays at
  // the clan and no change is announced.
  EXPECT_EQ(StateMachine::StateNext(), GameState::MainMenu);
  EXPECT_THAT(StateHistory::All(), ElementsAre(GameState::MainMenu));
}

TEST(Navigation, AnotherScreenEndsABlockUnlessAQuestionIsOnItsWay) {
  Shell shell;
  BlockScreen::SetBlock(true);
  BlockScreenTimed::SetBlock(true, 1.5f);
  // This stands for a question to the server that is still open. Entering the clan would end the
  // blocks set above, but not while this one holds, so the first press of the back key does
  // nothing.
  NetHooks::windows.blockScreen(true);
  shell.Enter(GameState::Clan);
  EXPECT_TRUE(BlockScreenTimed::Is_blocked());
  shell.Back().Run(1);
  EXPECT_EQ(StateMachine::State(), GameState::Clan);
  NetHooks::windows.blockScreen(false);
  shell.Back().Run(1);
  EXPECT_EQ(StateMachine::State(), GameState::MainMenu);
}

TEST(Navigation, TheLobbyOfTheFightStaysBehindIt) {
  Shell shell;
  PanelPool& panels = *StateMachine::PanelPool();
  for (bool isTournament : {false, true}) {
    StateCalls::all.isTournamentFight.Replace([isTournament] { return isTournament; });
    // Each round enters the lobby first and then the same fight; which lobby stays shown below it
    // depends only on the replaced hook.
    shell.Enter(isTournament ? GameState::FightTournament : GameState::FightPvPWait_v02);
    shell.Enter(GameState::FightPvP);
    EXPECT_EQ(panels.IsShown("UIFightTournament"), isTournament);
    EXPECT_EQ(panels.IsShown("UIFightWait_v02"), !isTournament);
    EXPECT_FALSE(panels.IsShown("CommonPanelHeader"));
  }
}

TEST(Navigation, BlackBarsCoverWhatANotchTakesAndNothingWithoutOne) {
  GameWorld world("veteran");
  Window::SetPixelSize(108, 192);
  // Column 54 is the middle of a window 108 wide. Two frames pass first, so that the picture is
  // drawn with the size and safe area set just before.
  auto isBlack = [&](int row) {
    world.Frames(2);
    return Window::Snapshot()->Row(row)[54] == 0xff000000;
  };
  EXPECT_FALSE(isBlack(0) || isBlack(191));
  Window::SetPixelSize(108, 234);
  // The four numbers are edges, not a size: rows 10 to 223 are free, so 9 and 224 are the nearest
  // rows of the bars.
  Window::SetSafeArea({0, 10, 108, 224});
  EXPECT_TRUE(isBlack(9) && isBlack(224));
  EXPECT_FALSE(isBlack(10) || isBlack(223));
}

TEST(Navigation, ANotchCoversNeitherTheMenusLastButtonNorTheChatsEdges) {
  GameWorld world("valentine", {.start = false});
  Window::SetPixelSize(640, 1492);
  // The notch takes 60 rows at the top, and 90 are lost at the bottom, 1492 less 1402. The way to
  // the chat leads over the menu's button, so it must still be reachable.
  Window::SetSafeArea({0, 60, 640, 1402});
  world.Start().Settle().Go("UIMainMenu/valentineRating").GoTo(GameState::Chat).Settle();
  const Area chat = world.Find("UIChatV2/frame")->widget()->AreaIn(world.Root());
  const Area free = UIRoot::First()->ScreenArea();
  // The chat's frame has to reach beyond the free area at both ends, or its edges would show.
  EXPECT_LT(chat.top, free.top);
  EXPECT_GT(chat.bottom, free.bottom);
}
