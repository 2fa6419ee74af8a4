#include <cstdlib>

#include <gmock/gmock.h>

#include "fight/engine/Playing.h"
#include "rules/RandomFight.h"

namespace {

/// A thousand fights are played with every run of the tests; FIGHTS=100000 plays more.
int Fights() {
  const char* wanted = std::getenv("FIGHTS");
  return wanted ? std::atoi(wanted) : 1000;
}

/// Everything that counts in a fight, as user `id` stands in it.
std::string State(Fight& fight, std::int64_t id) { return fight.ToJSON(*fight.SideOf(id)).ToString(); }

/// One player's device: it knows the fight only as the server describes it to this player.
struct Client {
  std::shared_ptr<Fight> fight;

  Client(const Fight& server, const GameManager& side)
      : fight(Fight::FromJSON(JSONObject::Parse(server.ToJSON(side).ToString()), side.getUserId())) {}
  explicit Client(const JSONObject& pvp) : fight(Fight::FromJSON(pvp, pvp.GetLong("userId"))) {}
};

}  // namespace

TEST(TwoClients, SeeTheSameFightToItsEnd) {
  int moves = 0, refused = 0, longest = 0;
  for (int seed = 1; seed <= Fights(); ++seed) {
    RandomFight chance(seed);
    JSONObject pvp = chance.Start();
    // The second player's answer has the sides the other way round.
    Client first(pvp), second(chance.Mirrored(pvp));
    const std::int64_t id = first.fight->my.getUserId(), otherId = first.fight->enemy.getUserId();
    int count = 0;
    while (!first.fight->round.isFinish()) {
      ASSERT_LT(++count, 500) << "fight " << seed << " has no end";
      GameManager& side = first.fight->my.isMyTurn() ? first.fight->my : first.fight->enemy;
      GameManager& same = *second.fight->SideOf(side.getUserId());
      ASSERT_EQ(side.isMyTurn(), same.isMyTurn());

      FightLog log, sameLog;
      if (auto card = chance.AnyResurrection(side)) {
        ASSERT_TRUE(side.resurrectCard(*card, GameManager::ACTION_RESURRECT, log));
        ASSERT_TRUE(same.resurrectCard(*card, GameManager::ACTION_RESURRECT, sameLog));
      } else {
        StatePvpMove move = chance.AnyMove(side);
        bool made = side.move(move.from, move.act, move.targets, log);
        ASSERT_EQ(made, same.move(move.from, move.act, move.targets, sameLog));
        if (!made) {
          ++refused;
          auto able = FirstMove(side);
          ASSERT_TRUE(able) << "fight " << seed << ", move " << count << ": nobody can move";
          ASSERT_TRUE(side.move(able->from, able->act, able->targets, log)) << seed;
          ASSERT_TRUE(same.move(able->from, able->act, able->targets, sameLog));
        }
      }
      ++moves;
      longest = std::max(longest, static_cast<int>(log.size()));
      ASSERT_EQ(Short(log, id), Short(sameLog, id)) << "fight " << seed << ", move " << count;
      ASSERT_EQ(Checksum(log), Checksum(sameLog));
      ASSERT_EQ(first.fight->my.getSeed(), second.fight->enemy.getSeed());
      ASSERT_EQ(first.fight->enemy.getSeed(), second.fight->my.getSeed());
      if (count % 8 == 0) ASSERT_EQ(State(*first.fight, id), State(*second.fight, id)) << seed;
    }
    ASSERT_EQ(State(*first.fight, otherId), State(*second.fight, otherId)) << seed;
  }
  RecordProperty("moves", moves);
  std::printf("%d moves, %d refused, longest log %d\n", moves, refused, longest);
}
