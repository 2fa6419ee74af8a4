/*
 * Plays fights on the client's table and compares the outcome with the server's side of the same
 * fight. Tests enter through FindOpponent or BeginFight, act by taps, by prepared answers or
 * directly on the server's fight, and then let the world run until a condition holds or a limit
 * passes. CountStep is the common yardstick: a move that is played raises it, while a move that
 * was refused or already played must leave it where it was.
 */
#include <gmock/gmock.h>

#include "ArenaWorld.h"
#include "harness/FightStage.h"
#include "net/Queue.h"
#include "text/Loc.h"

namespace {

/// A card that can act now, as a player would find it; -1 without one.
int FirstMover(UIFight& table) {
  for (int view = 0; view < 4; ++view) {
    // The index of a view and the position of its card are separate numbers: card_objects takes
    // the first, getMyCard the second.
    UIFightCard& card = *table.card_objects[view];
    bool canAttack = !card.GetAllowedEnemyTargets(*table.gm_my).empty();
    if (!card.Dead() && card.Enabled() && canAttack && table.gm_my->getMyCard(card.Position())->isCanMove())
      return view;
  }
  return -1;
}

std::string Path(int view) { return "UIFight/card" + std::to_string(view); }

/// Taps a card, then as many targets as it wants.
void MoveByTaps(ArenaWorld& world) {
  UIFight& table = world.Table();
  int mover = FirstMover(table);
  // Having no card to move isn't a failure here; the caller's loop simply comes round again.
  if (mover < 0) return;
  int step = table.CountStep();
  world.Tap(Path(mover));
  // A failed ASSERT leaves only this helper, not the test that called it, so loops around it have
  // to look at HasFailure themselves.
  ASSERT_TRUE(table.selected_card);
  // Views 4 to 7 are the possible targets. The step is compared before each tap, so tapping ends
  // as soon as the move has its targets and none goes astray into the next one.
  for (int view = 4; view < 8 && table.CountStep() == step; ++view)
    if (table.card_objects[view]->CanBeTargeted()) world.Tap(Path(view));
  EXPECT_EQ(table.CountStep(), step + 1);
}

bool IsOver() { return ArenaWorld::IsResultShown(); }

std::string Health(const GameManager& side) {
  std::string health;
  // The space after each number keeps different tables apart: healths 1 and 12 give "1 12 ", 11
  // and 2 give "11 2 ". Own cards come first, so two results are comparable only when both were
  // taken from the same player's side.
  for (const Deck* deck : {&side.getMyDeck(), &side.getEnemyDeck()})
    for (const UserPvpCard* card : deck->Places()) health += std::to_string(card->getCurrentHealth()) + " ";
  return health;
}

}  // namespace

TEST(Fight, IsFoundInTheArenaPlayedByTapsAndLeadsBack) {
  ArenaWorld world;
  world.FindOpponent();
  UIFight& table = world.Table();
  // HasFailure ends the loop after a failed move, which could otherwise repeat for as long as the
  // fight isn't over.
  while (!IsOver() && !HasFailure()) {
    ASSERT_TRUE(world.RunUntil([&] { return IsOver() || world.CanMove(); }));
    if (!IsOver()) MoveByTaps(world);
    world.Run(0.5);
  }
  EXPECT_TRUE(world.ServersFight().IsOver());
  EXPECT_EQ(world.ServersSide().isWinner(), table.gm_my->isWinner());

  world.TakeResult();
  EXPECT_TRUE(world.RunUntil([] { return StateMachine::State() == GameState::FightPvPWait_v02; }));
  EXPECT_EQ(Player::league.stars, table.gm_my->isWinner() ? 1 : 0);  // a beginner has none to lose
}

TEST(Fight, GoesOnWhenThePlayerForgetsTheTime) {
  ArenaWorld world;
  UIFight& table = world.BeginFight();
  int step = table.CountStep();
  // Nothing is tapped, so the step can rise only because the time ran out.
  EXPECT_TRUE(world.RunUntil([&] { return table.CountStep() > step; }, 100));
  EXPECT_THAT(world.server.asked, testing::Contains("/api/pvp/timeout").Times(1));
  world.Run(1);
  EXPECT_EQ(Health(*table.gm_my), Health(world.ServersSide()));
}

TEST(Fight, IsRestoredWhenAMoveComesTooLateAndSaysWhy) {
  ArenaWorld world;
  UIFight& table = world.BeginFight();
  int step = table.CountStep();
  // The answer is built before the taps and so holds the state without the move. MoveByTaps still
  // sees the step rise, because the table counts a move before the server has confirmed it; the
  // 410 then takes it back to the old step.
  world.server.Next("/api/pvp/move", JSONObject().Add("error", 410).Add("pvp", world.ServersAnswer()).ToString());
  MoveByTaps(world);
  ASSERT_TRUE(world.RunUntil([&] { return table.error_text->object().IsActive(); }));
  EXPECT_EQ(world.Text("UIFight/error_text"),
            Loc::Get("Вы не успели сходить. Убедитесь что интернет работает быстро и ходите заранее."));
  EXPECT_EQ(table.CountStep(), step);
  table.HideRestoreDialog();
  world.Run(1.5);
  EXPECT_FALSE(table.restore_process);
  EXPECT_FALSE(table.shadow_top->object().IsActive());
}

TEST(Fight, IsEnteredAgainFromAnyScreen) {
  ArenaWorld world;
  world.FindOpponent();
  // Leaving the table clears the fight's type to -1, so the 0 found below must have come with the
  // new entry.
  StateMachine::SetState(GameState::Rating);
  EXPECT_EQ(FightFacts::fight_status.fight_type, -1);
  Queue(RequestTypes::MainMenu);
  EXPECT_TRUE(world.RunUntil([] { return StateMachine::State() == GameState::FightPvP; }, 10));
  EXPECT_EQ(FightFacts::fight_status.fight_type, 0);
  world.AwaitTurn();
}

TEST(Fight, IsWonWhenTheOpponentGivesUp) {
  ArenaWorld world;
  world.BeginFight();
  world.ServersFight().GiveUp(world.ServersFight().Other(world.Side()));
  ASSERT_TRUE(world.RunUntil(IsOver, 10));
  world.RunUntilShown("UIReward_v03/undertape");
  EXPECT_EQ(world.Text("UIReward_v03/undertape"), Loc::Get("Соперник сдался!"));
}

TEST(Fight, ShowsItsResultWhenTheRulesHaveBeenRead) {
  ArenaWorld world;
  world.BeginFight();
  world.Tap("UIFight/button_rules");
  world.ServersFight().Win(world.Side());
  // The server's fight is already won, but the result has to wait while the rules are open,
  // however long they are read.
  world.Run(8);
  EXPECT_FALSE(IsOver());
  world.Tap("fightTutorials/close");
  world.RunUntil(IsOver, 5);
}

/// Two answers may tell of the same move, alone or among others.
TEST(Fight, PlaysNoMoveTwice) {
  ArenaWorld world;
  UIFight& table = world.BeginFight();
  UIFight::MoveData move;
  // DoEnemyMove is given a move of the bottom player here: it is the countMove, not the side, that
  // decides whether a move is still to be played.
  move.user_id = FightFacts::BottomPlayerId();
  move.from = table.card_objects[FirstMover(table)]->Position();
  move.act = GameManager::MOVE_ACTION_ATTACK;
  move.targets = {table.gm_my->getTargets(move.from).front()};
  // A move carries the step at which it is made. With a step of 5, this one has 5 and the earlier
  // one 4; playing it brings the table to 6, and from then on both are behind and are passed over,
  // alone or together.
  move.countMove = table.CountStep();
  UIFight::MoveData earlier = move;
  earlier.countMove -= 1;
  ArrangedFacts::running.panel_data.serverTurn = false;
  table.DoEnemyMove({move});
  int step = table.CountStep();
  EXPECT_EQ(step, move.countMove + 1);
  table.DoEnemyMove({move});
  table.DoEnemyMove({earlier, move});
  EXPECT_EQ(table.CountStep(), step);
}

TEST(Fight, ARecordedOnePlaysToTheSameEnd) {
  ArenaWorld world;
  world.FindOpponent();
  // Taken before the first move, so the record holds the opening position; the moves are put into
  // it once the fight is over.
  JSONObject record = world.ServersAnswer();
  UIFight& table = world.Table();
  while (!world.ServersFight().IsOver()) world.ServersFight().MoveFor(world.Side(), world.Step(), true), world.Run(0.5);
  // Noted before the replay starts, as the end that the table must reach by playing the recorded
  // moves from the opening.
  std::string end = Health(world.ServersSide());
  record.Add("lastMove", world.ServersAnswer().Get("lastMove")).Add("userId", Player::id);
  world.server.Answer("/api/fight/getDuelView", JSONObject().Add("pvp", record).ToString());

  Queue("replay",
        [] { RequestOf<FightPvPRequest>()->SendFightView("/api/fight/getDuelView", 7, FightPvPRequest::DUEL_LOG); });
  ASSERT_TRUE(world.RunUntil([] { return FightFacts::fightView.isPlayback; }, 10));
  ASSERT_TRUE(world.RunUntil([] { return FightFacts::FightWasFinishedActualy; }, 600));
  EXPECT_EQ(Health(*table.gm_my), end);
}
