#include <gmock/gmock.h>

#include "ArenaWorld.h"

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
  for (const Ref<StarsIllumination>& star : lobby.stars_illum)
    if (star->object().IsActive()) stars += star->star_gold->IsActive() ? '*' : '.';
  return stars;
}

}  // namespace

TEST(Lobby, SearchesAtASteadyPaceUntilThePlayerHasEnough) {
  ArenaWorld world;
  world.server.Answer("/api/pvp/join", "{}");
  world.Tap("UIFightWait_v02/locker").Run(8);
  EXPECT_THAT(world.server.asked, Contains("/api/pvp/join").Times(3));
  world.Tap("UIFightWait_v02/cancel_btn").Run(8);
  EXPECT_THAT(world.server.asked, Contains("/api/pvp/join").Times(3));
  EXPECT_THAT(world.server.asked, Contains("/api/pvp/close").Times(1));
  EXPECT_TRUE(world.IsShown("UIFightWait_v02/locker"));
}

/// What the last fight changed happens before the player's eyes.
TEST(Lobby, StarsOfTheLastFightComeAndGo) {
  struct Case {
    bool victory;
    LeagueData::League before, now;
    const char *stars, *number;
  };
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
    StateMachine::SetState(GameState::Rating);
    lobby.SetLeagueChanging(c.victory, c.before, c.now);
    lobby.Set({});
    StateMachine::SetState(GameState::FightPvPWait_v02);
    world.Run(6);
    EXPECT_EQ(LitStars(lobby), c.stars);
    EXPECT_EQ(world.Text("UIFightWait_v02/leagui_value"), c.number);
    EXPECT_FALSE(UIFightWait_v02::isStarProcess);
  }
}
