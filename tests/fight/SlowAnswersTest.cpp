// One answer among quick ones is slow.

#include <random>

#include "ArenaWorld.h"

TEST(SlowAnswers, DoNotStopAnAutomaticFight) {
  ArenaWorld world("veteran");
  std::minstd_rand chance(5);
  world.server.trouble = [&](const practice::Question& question) {
    // The remainder is 0 to 7, so an automatic move is answered after 0.9 to 1.6 s, and other
    // questions without delay. The fixed seed repeats the same row of delays.
    return TestServer::Trouble{.delay = question.path == "/api/pvp/autoMove" ? 0.9 + 0.1 * (chance() % 8) : 0};
  };
  for (int fight = 0; fight < 8 && !HasFailure(); ++fight) {
    Queue("boss", [] { RequestOf<FightPvPRequest>()->SendBotJoin(6); });
    world.RunUntilState(GameState::FightPvP);
    world.AwaitTurn();
    world.Tap("autofightButton/button").RunUntil(ArenaWorld::IsResultShown, 120);
    world.TakeResult();
    // Filled up again so that a row of eight fights does not run out of energy.
    world.Me().energy = world.Me().energyMax;
  }
}

TEST(SlowAnswers, OfAnEarlierSearchDoNotEndTheFightThatALaterOneFound) {
  ArenaWorld world("veteran");
  world.server.DelayNext("/api/pvp/join", 9);
  world.Tap("UIFightWait_v02/locker");
  world.RunUntilState(GameState::FightPvP);
  // Time for the delayed answer to the first search to come in while the fight is already on.
  world.Run(6);
  EXPECT_EQ(StateMachine::State(), GameState::FightPvP);
}

namespace {

/// Moves with the first card that can.
void Strike(UIFight& table) {
  // Makes at most one move: a tap on the card, then one on the first of its targets. If no card
  // can move, nothing is tapped.
  for (int position = 1; position <= 4; ++position) {
    Positions targets = table.gm_my->getTargets(position);
    if (!table.gm_my->getMyCard(position)->isCanMove() || targets.empty()) continue;
    table.OnCardSelect(*table.GetCardObject(position, true));
    return table.OnCardSelect(*table.GetCardObject(*targets.begin(), false));
  }
}

}  // namespace

struct NextMove : testing::TestWithParam<double> {};

/// The server has moved for the player, who has gone on to the next move before the answer came: it waits to be sent,
/// or its taps wait for the animation.
TEST_P(NextMove, IsForgottenAfterOneThatCameTooLate) {
  ArenaWorld world;
  UIFight& table = world.BeginFight();
  // The server's rules and the table's are separate copies, so both need the same change;
  // otherwise they would disagree about who has moved.
  for (GameManager* rules : {&world.ServersFight().Engine(world.Side()), table.gm_my.get()})
    for (int place = 1; place <= 4; ++place) rules->getEnemyCard(place)->setMoved(true);

  int step = table.CountStep();
  world.server.trouble = [&](const practice::Question& question) -> TestServer::Trouble {
    if (question.path != "/api/pvp/move") return {};
    // Takes the step away from the player just before the move is answered. The server's step has
    // then grown, so the condition keeps this from happening twice.
    if (world.Step() == step) world.ServersFight().MoveFor(world.Side(), step, false);
    return {.delay = GetParam()};
  };
  Strike(table);
  Strike(table);
  world.RunUntil([&] { return table.restore_process; });
  world.Run(10);
  // The last move asked for still carries the old step, so the second strike was never sent. Both
  // sides are exactly one step further, by the server's move.
  EXPECT_EQ(world.server.LastAsked("/api/pvp/move").Number("countStep"), step);
  EXPECT_EQ(std::pair(table.CountStep(), world.Step()), std::pair(step + 1, step + 1));
}

// The values are the delays of the answer in seconds, which the test reads through GetParam.
INSTANTIATE_TEST_SUITE_P(, NextMove, testing::Values(1.2, 2.4));
