/*
 * Disturbs a running fight with impossible moves, foreign answers, repeated restores, a lost log
 * and extreme clocks, and checks that the table finds its way back to what the server says. The
 * fixture begins a new fight for each test, on the player's turn. Tests then either move only the
 * server's fight and let the table hear of it, or hand the table an answer directly through
 * TakeFightAnswer or RestoreFight.
 */
#include <gmock/gmock.h>

#include "ArenaWorld.h"
#include "fight/screen/requests/FightAnswer.h"
#include "harness/FightStage.h"
#include "net/Queue.h"

namespace {

/// A fight in which the player is to move.
struct FightInterruptions : testing::Test {
  ArenaWorld world;
  // Must stay below world, since members are initialised in the order of their declaration and
  // this one calls BeginFight on it.
  UIFight& table = world.BeginFight();

  // Makes the player's move on the server alone; the table learns of it only from an answer.
  void LetServerMove() { world.ServersFight().MoveFor(world.Side(), world.Step(), true); }
  JSONObject Answer(const JSONObject& pvp) { return JSONObject().Add("pvp", pvp); }
};

}  // namespace

TEST_F(FightInterruptions, AnImpossibleMoveDoesNotKeepTheRealOneOut) {
  int step = table.CountStep();
  JSONObject move = JSONObject::Parse(R"({"from": 9, "act": 1, "targets": [9]})");
  // The move bears the current step, so it can't be passed over as an old one and has to fail on
  // its content.
  move.Add("userId", Player::id).Add("countStep", step);
  LetServerMove();
  JSONObject good = world.ServersAnswer(), bad = world.ServersAnswer();
  JSONArray moves, real;
  moves.Add(move);
  bad.Add("lastMove", moves).Add("me", JSONArray::Parse("[{}]"));
  EXPECT_ANY_THROW(TakeFightAnswer(Answer(bad), FightQuestion::OpponentsTurn));

  // Keeps the moves that the table hasn't played: at step 3, moves counted 1 to 4 are cut down to
  // 3 and 4. Had the failed answer used up the step, these would be ignored and the step would not
  // rise.
  for (const JSONValue& one : good.GetArray("lastMove"))
    if (JSONObject(one).GetInt("countStep") >= step) real.Add(one);
  TakeFightAnswer(Answer(good.Add("lastMove", real)), FightQuestion::OpponentsTurn);
  EXPECT_GT(table.CountStep(), step);
}

TEST_F(FightInterruptions, TheFuseWaitsForTheRoundPlateUnlessTheMoveIsShort) {
  // The plate of the fight's beginning has to be gone first, so that the same call with 30 is
  // tried once without a plate and once with it. With 5 the fuse shows although the plate is still
  // up.
  world.RunUntil([&] { return !table.text_center_animator->IsRoundPlateUp(); });
  table.animation_timer->SetTimeLeft(4000, 30);
  EXPECT_TRUE(table.animation_timer->IsFuseShown());
  table.text_center_animator->SetRoundText(2, true);
  table.animation_timer->SetTimeLeft(4000, 30);
  EXPECT_FALSE(table.animation_timer->IsFuseShown());
  table.animation_timer->SetTimeLeft(4000, 5);
  EXPECT_TRUE(table.animation_timer->IsFuseShown());
}

TEST_F(FightInterruptions, AnswersOfAnotherFightAreToldOfAndThenFollowed) {
  // The true id is kept while the table is made to believe in another, so the server's ordinary
  // answers now look foreign. The sign has to appear first and go again once the table has taken
  // over the true id.
  std::string id = std::exchange(ArrangedFacts::running.panel_data.uniqueId, "an earlier one");
  ASSERT_TRUE(world.RunUntil([&] { return table.troubleSign->IsActive(); }, 10));
  EXPECT_TRUE(world.RunUntil([&] { return FightFacts::panel_data.uniqueId == id; }, 10));
  EXPECT_FALSE(table.troubleSign->IsActive());
}

TEST_F(FightInterruptions, EnteredAgainItNamesItsRoundAndKnowsItsMoves) {
  // The second round is reached by moves on the server, waiting after each until the table has
  // followed. HasFailure keeps a fight that is stuck from looping forever.
  while (table.Round() < 2 && !HasFailure()) {
    int step = table.CountStep();
    LetServerMove();
    world.RunUntil([&] { return table.CountStep() > step; });
    world.AwaitTurn();
  }
  // Leaves the explosion under way when the table is left; its static flag would outlive the
  // screen unless entering again cleared it.
  table.animation_timer->Boom();
  table.fight_log = nullptr;  // as after a restart
  StateMachine::SetState(GameState::Rating);
  Queue(RequestTypes::MainMenu);
  ASSERT_TRUE(world.RunUntil([] { return StateMachine::State() == GameState::FightPvP; }, 10));
  world.Frames(2);
  EXPECT_THAT(world.Text("UIFight/round_text"), testing::EndsWith("2"));
  EXPECT_EQ(world.Text("UIFight/round_label"), "2");
  EXPECT_FALSE(AnimationFightTimer::is_boom_animation);
  // The log was dropped above, so its entries can only have come from the answer that led back
  // into the fight.
  EXPECT_FALSE(PanelOf<UIFightLog>()->empty_text->object().IsActive());
}

TEST_F(FightInterruptions, TheLatestStateCountsWheneverItComesDuringARestore) {
  FightPvPRequest::RestoreFight(Answer(world.ServersAnswer()), "Too late");
  world.Run(2);
  // The second restore comes while the first one's message is open. Its empty text must not close
  // that message, yet its mana counts at once.
  FightPvPRequest::RestoreFight(Answer(world.ServersAnswer().Add("mana", 7)), "");
  EXPECT_TRUE(world.IsShown("UIFight/error_text"));
  EXPECT_EQ(table.gm_my->getMana(), 7);

  world.Tap("UIFight/shadow_top").Run(0.3);  // it fades out
  // The third comes while the message fades, and the restore must still end, with 8 rather than
  // the 7 from before.
  FightPvPRequest::RestoreFight(Answer(world.ServersAnswer().Add("mana", 8)), "");
  ASSERT_TRUE(world.RunUntil([&] { return !table.restore_process; }, 1));
  EXPECT_EQ(table.gm_my->getMana(), 8);
}

TEST_F(FightInterruptions, WhoHasLookedAwayFromTheGameCanTakeTheTimeToChoose) {
  table.OnPause(true);
  table.OnPause(false);
  world.Run(2);
  int position = 1;
  while (!table.gm_my->getMyCard(position)->isCanMove()) ++position;
  world.Tap("UIFight/" + table.GetCardObject(position, true)->object().name).Run(2);
  EXPECT_TRUE(table.selected_card);
}

TEST_F(FightInterruptions, OneThatTheServerKnowsNoMoreLeadsBackToTheArena) {
  practice::LeaveFight(world.Me());  // as after its end on another device
  world.RunUntilState(GameState::FightPvPWait_v02);
  // Finding a new opponent shows that the arena is usable again, not merely on screen.
  world.FindOpponent();
}

TEST_F(FightInterruptions, ClocksMayBeAnyNumbers) {
  constexpr auto kMost = std::numeric_limits<std::int64_t>::max();
  // The lower end is -kMost and not the smallest number, because now is negated below and the
  // smallest 64-bit number has no positive counterpart. The distance between now and -now is more
  // than 64 bits can hold, which is what the clocks have to endure.
  for (std::int64_t now : {kMost, -kMost}) {
    table.SincTime(now, 0, -now);
    table.SincTimeSoft(now, 0, now, 3000);
    world.Frames(2);
  }
  world.AwaitTurn();
}
