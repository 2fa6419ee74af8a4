// One answer among quick ones is slow.

#include <random>

#include "ArenaWorld.h"

TEST(SlowAnswers, DoNotStopAnAutomaticFight) {
  ArenaWorld world("veteran");
  std::minstd_rand chance(5);
  world.server.trouble = [&](const practice::Question& question) {
    return TestServer::Trouble{.delay = question.path == "/api/pvp/autoMove" ? 0.9 + 0.1 * (chance() % 8) : 0};
  };
  for (int fight = 0; fight < 8 && !HasFailure(); ++fight) {
    Queue("boss", [] { RequestOf<FightPvPRequest>()->SendBotJoin(6); });
    world.RunUntilState(GameState::FightPvP);
    world.AwaitTurn();
    world.Tap("autofightButton/button").RunUntil(ArenaWorld::IsResultShown, 120);
    world.TakeResult();
    world.Me().energy = world.Me().energyMax;
  }
}

TEST(SlowAnswers, OfAnEarlierSearchDoNotEndTheFightThatALaterOneFound) {
  ArenaWorld world("veteran");
  world.server.DelayNext("/api/pvp/join", 9);
  world.Tap("UIFightWait_v02/locker");
  world.RunUntilState(GameState::FightPvP);
  world.Run(6);
  EXPECT_EQ(StateMachine::State(), GameState::FightPvP);
}
