/*
 * Tests the search for an opponent, above all what happens when it is cancelled, and the stars
 * that the lobby shows after a fight. A search starts with a tap on locker and ends with
 * cancel_btn, while the server's answers are held back or a second player steps in. Whether a
 * search was really given up is seen from the server: a newcomer who asks to join must not be
 * given a fight. The star tests hand a change of league to the panel and read the lit stars back
 * as text.
 */
#include <gmock/gmock.h>

#include "ArenaWorld.h"
#include "net/Queue.h"
#include "net/session/MainMenuRequest.h"
#include "practice/arena/Arena.h"
#include "reward/screen/UIReward_v03.h"

using testing::Contains;

namespace {

LeagueData::League League(int id, int stars, int stars_max) {
  LeagueData::League league;
  league.id = id;
  league.stars = stars;
  league.stars_max = stars_max;
  return league;
}

std::string LitStars(const UIFightWait_v02& lobby) {
  std::string stars;
  // Gives '*' for a golden star and '.' for a dark one, and leaves out hidden ones. The length is
  // thus the number of stars in the league: two of three read "**.", one of two reads "*.".
  for (const Ref<StarsIllumination>& star : lobby.stars_illum)
    if (star->object().IsActive()) stars += star->star_gold->IsActive() ? '*' : '.';
  return stars;
}

}  // namespace

TEST(Lobby, SearchesAtASteadyPaceUntilThePlayerHasEnough) {
  ArenaWorld world;
  // An empty answer means that nobody was found, so the client goes on asking.
  world.server.Answer("/api/pvp/join", "{}");
  world.Tap("UIFightWait_v02/locker").Run(8);
  EXPECT_THAT(world.server.asked, Contains("/api/pvp/join").Times(3));
  world.Tap("UIFightWait_v02/cancel_btn").Run(8);
  // The count runs from the beginning of the test, so still 3 means that nothing was asked after
  // the cancelling.
  EXPECT_THAT(world.server.asked, Contains("/api/pvp/join").Times(3));
  EXPECT_THAT(world.server.asked, Contains("/api/pvp/close").Times(1));
  EXPECT_TRUE(world.IsShown("UIFightWait_v02/locker"));
}

TEST(Lobby, KeepsTheTabsAwayWhenTheWindowChangesDuringTheSearch) {
  ArenaWorld world;
  world.server.Answer("/api/pvp/join", "{}");
  world.Tap("UIFightWait_v02/locker").Run(2);
  Window::Resize(640, 1400);
  world.Run(0.5);
  Area tab = world.Find("CommonPanelFooter_v05/sectors0")->widget()->AreaIn(world.Root());
  // Heights grow upwards here: a tab whose top is below the screen's bottom edge is wholly out of
  // sight.
  EXPECT_LT(tab.top, UIRoot::First()->ScreenArea().bottom);
}

/// Somebody else finds the player a moment before the search is cancelled, and the game hasn't asked again yet.
TEST(Lobby, ACancelledSearchLeadsToNoFight) {
  ArenaWorld world("veteran");
  int stars = world.Me().State<practice::Standing>().stars;
  // Cancelling before the request is out would prove nothing; the server has to know of the search
  // for the other player to be matched with it.
  world.Tap("UIFightWait_v02/locker").RunUntil([&] { return world.server.TimesAsked("/api/pvp/join") > 0; });
  world.Run(0.5);
  OtherPlayer other = world.NewPlayer("veteran");
  EXPECT_TRUE(other.Ask("/api/pvp/join").GetObject("pvp"));
  world.Tap("UIFightWait_v02/cancel_btn").Run(20);
  EXPECT_TRUE(world.IsShown("UIFightWait_v02/locker"));
  // The fight exists on the server by now, but the player never saw it and must not pay for it
  // with stars.
  EXPECT_EQ(world.Me().State<practice::Standing>().stars, stars);
}

TEST(Lobby, ARewardThatCameDuringTheSearchShowsWhenItIsCancelled) {
  ArenaWorld world("veteran");
  world.Tap("UIFightWait_v02/locker").Run(1);
  UIReward_v03::Show(JSONObject().Add("gold", 5), RewardSource::Present);
  world.Run(1);
  // The reward must neither stop the search nor appear over it; it is kept until the cancelling.
  EXPECT_TRUE(UIFightWait_v02::find_process);
  world.Tap("UIFightWait_v02/cancel_btn").Run(1);
  EXPECT_TRUE(ArenaWorld::IsResultShown());
  world.TakeResult();
  EXPECT_EQ(StateMachine::State(), GameState::FightPvPWait_v02);
}

struct Hesitating : testing::TestWithParam<std::pair<double, double>> {};

/// Answers that are late by the first, and a tap whenever the second has passed.
TEST_P(Hesitating, EndsWithNoSearchWhenItWasCancelledLast) {
  auto [delay, pause] = GetParam();
  ArenaWorld world("veteran");
  world.server.delay = delay;
  // The last of the four taps is a cancel, so no search may be left, in whatever order the late
  // answers arrive.
  for (int i = 0; i < 2; ++i)
    world.Tap("UIFightWait_v02/locker").Run(pause).Tap("UIFightWait_v02/cancel_btn").Run(pause);
  world.Run(6);
  // Someone still searching would be matched with this newcomer at once, so getting no fight shows
  // that the server has nobody waiting.
  EXPECT_FALSE(world.NewPlayer("veteran").Ask("/api/pvp/join").GetObject("pvp"));
}

// The pairs place the first answer differently among the taps. With 1.5 and 1, the taps come at
// about 0, 1, 2 and 3, so it arrives between the first cancel and the second search. With 1.5 and
// 0.7, the second search is tapped at about 1.4, just before it.
INSTANTIATE_TEST_SUITE_P(, Hesitating, testing::Values(std::pair(4, 2), std::pair(1.5, 1), std::pair(1.5, 0.7)));

TEST(Lobby, ASearchThatWasCancelledBeforeItWentOutIsNotBegun) {
  ArenaWorld world("veteran");
  world.Tap("UIFightWait_v02/locker").Run(1);
  // The slow request occupies the queue for 2, while the three taps are over after about 1.2. What
  // they ask for has to wait behind it, and a search that was cancelled in the meantime must not
  // go out afterwards.
  world.server.DelayNext("/api/main", 2);
  Queue("main", &MainMenuRequest::Send);
  world.Run(0.3);
  for (const char* button : {"cancel_btn", "locker", "cancel_btn"})
    world.Tap(std::string("UIFightWait_v02/") + button).Run(0.3);
  world.Run(6);
  EXPECT_FALSE(world.NewPlayer("veteran").Ask("/api/pvp/join").GetObject("pvp"));
}

// The parameter is how late the answer to the player's own search comes.
struct LateCancelling : testing::TestWithParam<double> {};

/// The answer with the fight is on its way, or so late that the cancelling overtakes it.
TEST_P(LateCancelling, LeadsToTheTableAndCostsNothing) {
  ArenaWorld world("veteran");
  int stars = world.Me().State<practice::Standing>().stars;
  OtherPlayer other = world.NewPlayer("veteran");
  // The other player waits first, so it is the player's own request that makes the fight, and its
  // answer brings the fight along.
  other.Ask("/api/pvp/join");
  world.server.DelayNext("/api/pvp/join", GetParam());
  world.Tap("UIFightWait_v02/locker").RunUntil([&] { return world.server.TimesAsked("/api/pvp/join") > 0; });
  UIReward_v03::Show(JSONObject().Add("gold", 5), RewardSource::Present);
  world.Run(0.5).Tap("UIFightWait_v02/cancel_btn");
  bool wasShown = false;
  // Looked at after each frame, as a reward that showed up only briefly on the way to the table
  // would be missed by a single check at the end.
  world.afterFrame = [&] { wasShown |= ArenaWorld::IsResultShown(); };
  int fights = 0;
  // The fight may be heard of from more than one answer; the count shows that it is begun only
  // once.
  Subscription begun = UIFight::OnStartFight.Subscribe([&](const auto&) { ++fights; });
  world.RunUntilState(GameState::FightPvP);
  world.afterFrame = nullptr;
  EXPECT_FALSE(wasShown) << "the fight would have cut it off";
  // Time for a late answer or the cancelling to do harm: the table must stay, and the fight must
  // neither end nor cost stars.
  world.Run(12);
  EXPECT_TRUE(world.IsShown("UIFight"));
  EXPECT_EQ(fights, 1);
  EXPECT_FALSE(world.ServersFight().IsOver());
  EXPECT_EQ(world.Me().State<practice::Standing>().stars, stars);
}

// The cancel is tapped about 0.5 after the request, so the answer follows it by about 0.4, 2.5 or
// 5.5.
INSTANTIATE_TEST_SUITE_P(, LateCancelling, testing::Values(0.9, 3, 6));

TEST(Lobby, WhoWalksAwayFromTheGateIsNotCalledBack) {
  ArenaWorld world("veteran");
  world.Tap("UIFightWait_v02/locker").RunUntil([&] { return world.server.TimesAsked("/api/pvp/join") > 0; });
  world.Back();
  world.RunUntilState(GameState::MainMenu);
  world.Run(8).Tap("UIMainMenu/tournament");
  world.RunUntilState(GameState::FightTournament);
  // Long enough for a forgotten search to find its fight and pull the player out of the
  // tournament.
  world.Run(60);
  EXPECT_EQ(StateMachine::State(), GameState::FightTournament);
}

TEST(Lobby, StarsThatWereCutOffAsTheyLitUpAreRightAfterwards) {
  ArenaWorld world;
  UIFightWait_v02& lobby = *PanelOf<UIFightWait_v02>();
  // The lobby is left before the change is handed over, so the star lights up on the way back in,
  // where it can be interrupted.
  StateMachine::SetState(GameState::Rating);
  Player::league = League(24, 2, 3);
  lobby.SetLeagueChanging(true, League(24, 1, 3), League(24, 2, 3));
  lobby.Set({});
  StateMachine::SetState(GameState::FightPvPWait_v02);
  // Leaves while the second star is still lighting up; the return must show two of three, not a
  // half-finished state.
  world.Run(0.2);
  StateMachine::SetState(GameState::Rating);
  world.Run(0.2);
  StateMachine::SetState(GameState::FightPvPWait_v02);
  EXPECT_EQ(LitStars(lobby), "**.");
}

/// What the last fight changed happens before the player's eyes.
TEST(Lobby, StarsOfTheLastFightComeAndGo) {
  struct Case {
    bool victory;
    LeagueData::League before, now;
    const char *stars, *number;
  };
  // Ids fall as the player climbs. A win with all three stars of 24 leads to 23 with one of four,
  // so the text grows to "*..."; a loss without stars in 23 leads back to 24 with two of three. In
  // the last row there is nothing to lose, and nothing changes.
  const Case cases[] = {
      {true, League(24, 1, 3), League(24, 2, 3), "**.", "24"},   // one more
      {true, League(24, 3, 3), League(23, 1, 4), "*...", "23"},  // into the next league
      {true, League(25, 0, 2), League(25, 1, 2), "*.", "25"},
      {false, League(24, 2, 3), League(24, 1, 3), "*..", "24"},
      {false, League(23, 0, 4), League(24, 2, 3), "**.", "24"},  // back into the lower one
      {false, League(24, 0, 3), League(24, 0, 3), "...", "24"},
  };
  ArenaWorld world;
  UIFightWait_v02& lobby = *PanelOf<UIFightWait_v02>();
  for (const Case& c : cases) {
    SCOPED_TRACE(c.stars);
    // Every case starts from another screen, because the change is played when the lobby is
    // entered.
    StateMachine::SetState(GameState::Rating);
    lobby.SetLeagueChanging(c.victory, c.before, c.now);
    lobby.Set({});
    StateMachine::SetState(GameState::FightPvPWait_v02);
    world.Run(6);
    EXPECT_EQ(LitStars(lobby), c.stars);
    EXPECT_EQ(world.Text("UIFightWait_v02/leagui_value"), c.number);
    // The flag is static and would carry over into the next case if the animation did not clear
    // it.
    EXPECT_FALSE(UIFightWait_v02::isStarProcess);
  }
}
