/*
 * Plays random fights on two Fight objects, one built from the server's answer and one from its
 * mirrored form, and checks that they stay alike. A move is chosen for the side whose turn it is
 * in the first fight and repeated by the side with the same user id in the second; then logs,
 * checksums and seeds are compared. The other tests rebuild the second fight from JSON in the
 * midst of play, or look for refused moves on a copy and make them on the real fight.
 */
#include <cstdlib>
#include <vector>

#include <gmock/gmock.h>

#include "fight/engine/Playing.h"
#include "rules/RandomFight.h"

namespace {

/// A thousand fights are played with every run of the tests; FIGHTS=100000 plays more.
int Fights() {
  // atoi gives 0 for text that is no number. Then no fight is played and the closing check fails,
  // as 0 is not greater than 10 * 0.
  const char* wanted = std::getenv("FIGHTS");
  return wanted ? std::atoi(wanted) : 1000;
}

/// Everything that counts in a fight, as user `id` stands in it.
JSONValue State(Fight& fight, std::int64_t id) { return fight.ToJSON(*fight.SideOf(id)); }

/// The devices of two players, each built from its own answer of the server. Every move is made on both.
struct TwoClients {
  RandomFight chance;
  std::shared_ptr<Fight> first, second;
  // Both ids are taken from the first fight, so `id` is `my` there and `enemy` in the second.
  std::int64_t id, otherId;
  int moves = 0;

  explicit TwoClients(int seed) : chance(seed) {
    JSONObject pvp = chance.Start(), mirrored = chance.Mirrored(pvp);
    first = Fight::FromJSON(pvp, pvp.GetLong("userId"));
    second = Fight::FromJSON(mirrored, mirrored.GetLong("userId"));
    id = first->my.getUserId();
    otherId = first->enemy.getUserId();
  }

  // A failed ASSERT only leaves this method, so the callers wrap it in ASSERT_NO_FATAL_FAILURE to
  // stop the fight too.
  void Move() {
    ++moves;
    GameManager& side = first->my.isMyTurn() ? first->my : first->enemy;
    GameManager& same = *second->SideOf(side.getUserId());
    ASSERT_TRUE(same.isMyTurn());
    FightLog log, sameLog;
    if (auto card = chance.AnyResurrection(side)) {
      ASSERT_TRUE(side.resurrectCard(*card, GameManager::ACTION_RESURRECT, log));
      ASSERT_TRUE(same.resurrectCard(*card, GameManager::ACTION_RESURRECT, sameLog));
    } else {
      StatePvpMove move = chance.AnyMove(side);
      // A random move may be refused. The second fight must then refuse it as well, and `move` is
      // replaced by one that is possible, so that the same move is repeated below.
      if (!side.move(move.from, move.act, move.targets, log)) {
        ASSERT_FALSE(same.move(move.from, move.act, move.targets, sameLog));
        auto able = FirstMove(side);
        ASSERT_TRUE(able) << "nobody can move";
        move = *able;
        ASSERT_TRUE(side.move(move.from, move.act, move.targets, log));
      }
      ASSERT_TRUE(same.move(move.from, move.act, move.targets, sameLog));
    }
    // Both logs are shortened for the same user; each fight's own `my` would give two different
    // views.
    ASSERT_EQ(Short(log, id), Short(sameLog, id));
    ASSERT_EQ(Checksum(log), Checksum(sameLog));
    // The seeds are compared crosswise, because `my` of one fight is `enemy` of the other.
    ASSERT_EQ(first->my.getSeed(), second->enemy.getSeed());
    ASSERT_EQ(first->enemy.getSeed(), second->my.getSeed());
  }
};

}  // namespace

TEST(TwoClients, SeeTheSameFightToItsEnd) {
  int moves = 0;
  for (int seed = 1; seed <= Fights(); ++seed) {
    SCOPED_TRACE("fight " + std::to_string(seed));
    TwoClients clients(seed);
    while (!clients.first->round.isFinish()) {
      ASSERT_LT(clients.moves, 500) << "no end";
      ASSERT_NO_FATAL_FAILURE(clients.Move()) << "move " << clients.moves;
      // The whole state is compared once on the way, as `id` sees it, and at the end as `otherId`
      // sees it.
      if (clients.moves == 12) ASSERT_TRUE(State(*clients.first, clients.id) == State(*clients.second, clients.id));
    }
    ASSERT_TRUE(State(*clients.first, clients.otherId) == State(*clients.second, clients.otherId));
    moves += clients.moves;
  }
  EXPECT_GT(moves, 10 * Fights());
}

TEST(TwoClients, GoOnAlikeWhenOneHadToBeRestored) {
  // In the first ones a card has taken over a spell's skill, a skeleton comes back to life, and a taken-over skill
  // raises skeletons.
  std::vector<int> seeds{576, 3581, 4030, 4981, 8949};
  for (int seed = 1; seed <= 200; ++seed) seeds.push_back(seed);
  for (int seed : seeds) {
    SCOPED_TRACE("fight " + std::to_string(seed));
    TwoClients clients(seed);
    while (!clients.first->round.isFinish()) {
      ASSERT_NO_FATAL_FAILURE(clients.Move()) << "move " << clients.moves;
      if (clients.moves % 3 == 0) {
        // The state goes through text and back, so whatever the JSON leaves out is missing from
        // the new fight and shows in the moves that follow.
        auto answer = JSONObject::Parse(State(*clients.first, clients.otherId).ToString());
        clients.second = Fight::FromJSON(answer, clients.otherId);
      }
    }
  }
}

TEST(TwoClients, AreNotTouchedByMovesThatAreNotAllowed) {
  int refused = 0;
  for (int seed = 1; seed <= 30; ++seed) {
    SCOPED_TRACE("fight " + std::to_string(seed));
    TwoClients clients(seed);
    RandomFight& chance = clients.chance;
    while (!clients.first->round.isFinish()) {
      const JSONValue before = State(*clients.first, clients.id);
      for (int i = 0; i < 6; ++i) {
        std::vector<int> targets(chance.Pick(0, chance.One(9) ? 20 : 3));
        // From -1 to 5 there are at most seven different values, so a longer list surely names
        // some target twice.
        for (int& position : targets) position = chance.Pick(-1, 5);
        GameManager& side = chance.One(2) ? clients.first->my : clients.first->enemy;
        // A move that is allowed would change the fight, so it is tried on a copy first. The real
        // fight gets just the refused ones, also from the side whose turn it isn't.
        auto trial = clients.first->Copy();
        int from = chance.Pick(-1, 5), action = chance.Pick(0, 5);
        if (trial->SideOf(side.getUserId())->move(from, action, Positions(targets))) continue;
        ASSERT_FALSE(side.move(from, action, Positions(targets)));
        ++refused;
      }
      ASSERT_TRUE(State(*clients.first, clients.id) == before);
      ASSERT_NO_FATAL_FAILURE(clients.Move());
    }
  }
  EXPECT_GT(refused, 1500);
}
