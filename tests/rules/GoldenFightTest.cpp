/*
 * Replays one recorded fight from golden.json and compares what the engine reports with fixed text
 * and numbers. GoldenFight loads the card definitions before it builds the fight, and both tests
 * start from such a fresh copy. One checks four moves event by event, the other plays to the end
 * and checks the totals.
 */
#include <fstream>
#include <sstream>

#include <gmock/gmock.h>

#include "data/CardDataCollection.h"
#include "fight/engine/Fight.h"
#include "fight/engine/Playing.h"

namespace {

std::shared_ptr<Fight> GoldenFight() {
  std::ifstream file("tests/rules/golden.json");
  std::stringstream text;
  text << file.rdbuf();
  auto json = JSONObject::Parse(text.str());
  CardDataCollection::Init(json.GetObject("cards"), 0);
  return Fight::FromJSON(json.GetObject("pvp"), 0);
}

std::string Told(const std::optional<FightLog>& log) { return log ? Short(*log, 10) : "refused"; }

}  // namespace

TEST(GoldenFight, TellsEveryEventOfItsFirstMoves) {
  auto fight = GoldenFight();
  EXPECT_EQ(fight->round.getRound(), 1);
  EXPECT_EQ(fight->my.getCountMove(), 4);
  EXPECT_EQ(fight->enemy.getCountMove(), 4);
  // The log of this move from place 0 lacks the 19 that closes the next three, and the same side
  // moves again. Each move builds on the cards and seeds left by the one before, so they can't be
  // reordered.
  EXPECT_EQ(Told(fight->my.move(0, 1, {1})),
            "25:0A>0A 31:0A>0A 25:1B>1B 25:1A>1A 1:0A>1A=1 25:2A>2A 1:0A>2A=1 25:3B>3B 1:0A>3B=1 25:1B>1B 1:0A>1B=1 "
            "24:0A>0A=2 18:0A>0A 25:2A>2A 10:2A>2A");
  EXPECT_EQ(Told(fight->my.move(1, 1, {1})),
            "25:1A>1A 25:1B>1B 1:1A>1B=4 25:1A>1A 1:1B>1A=2 25:2A>2A 10:2A>2A 18:1A>1A 25:2A>2A 10:2A>2A 19");
  EXPECT_EQ(Told(fight->enemy.move(4, 1, {1})),
            "25:4B>4B 25:1A>1A 1:4B>1A=5 25:2A>2A 10:2A>2A 18:4B>4B 25:2A>2A 10:2A>2A 19");
  EXPECT_EQ(Told(fight->my.move(4, 1, {1})),
            "25:4A>4A 25:2B>2B 25:1B>1B 1:4A>1B=3 25:1B>1B 1:4A>1B=1 25:2B>2B 1:4A>2B=1 25:3B>3B 1:4A>3B=1 25:4B>4B "
            "1:4A>4B=0(resist 1) 25:4A>4A 1:1B>4A=1 25:2A>2A 10:2A>2A 18:4A>4A 25:2A>2A 10:2A>2A 19");
}

TEST(GoldenFight, EndsAlikeOnEveryMachine) {
  auto fight = GoldenFight();
  int moves = 0;
  // One log gathers the events of all moves, which the size and checksum below rely on.
  FightLog log;
  while (!fight->round.isFinish()) {
    GameManager& side = fight->my.isMyTurn() ? fight->my : fight->enemy;
    auto move = FirstMove(side);
    ASSERT_TRUE(move && side.move(move->from, move->act, move->targets, log)) << "move " << moves;
    ++moves;
  }
  EXPECT_EQ(moves, 21);
  EXPECT_EQ(log.size(), 197u);
  EXPECT_TRUE(fight->my.isWinner());
  EXPECT_FALSE(fight->enemy.isWinner());
  EXPECT_EQ(fight->round.getRound(), 4);
  EXPECT_EQ(fight->round.getCountStep(), 21);
  // Seeds advance with the draws, so a missing or extra draw shows here even if the cards end
  // alike.
  EXPECT_EQ(fight->my.getSeed(), 31000);
  EXPECT_EQ(fight->enemy.getSeed(), 6000);
  EXPECT_EQ(fight->my.getMana(), 1);
  EXPECT_EQ(Checksum(log), 2636228379u);
}
