#include <memory>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Json.h"
#include "data/CardDataCollection.h"
#include "fight/engine/CardJson.h"
#include "fight/engine/Fight.h"
#include "practice/Fight.h"
#include "practice/Game.h"
#include "practice/Opponent.h"
#include "practice/Server.h"

namespace {

/// Time stands still until a test moves it.
struct World {
  PracticeServer server;
  double now = 1'700'000'000;

  explicit World(int seed = 1) {
    server.Game().now = [this] { return now; };
    server.Game().chance.seed(seed);
    CardDataCollection::Init(JSONObject::Parse(server.Answer("/api/main/cards", {{"language", "EN"}})), 0);
  }
};

/// Plays like the game: moves in a fight of its own at once, tells the server, and repeats what the server tells.
struct Client {
  World& world;
  std::string token;
  std::int64_t id;
  std::shared_ptr<Fight> fight;
  JSONObject answer;

  explicit Client(World& world) : world(world) {
    JSONObject install = JSONObject::Parse(world.server.Answer("/api/auth/trackInstall"));
    token = install.GetString("token");
    id = install.GetObject("user").GetLong("id");
  }

  JSONObject Ask(std::string path, Fields query = {}, Fields form = {}) {
    query.emplace_back("token", token);
    answer = JSONObject::Parse(world.server.Answer(path, query, form));
    return answer.GetObject("pvp");
  }

  bool Join(Fields query = {}) {
    JSONObject pvp = Ask("/api/pvp/join", std::move(query));
    fight = pvp ? Fight::FromJSON(pvp, id) : nullptr;
    return fight != nullptr;
  }

  /// What the server lists is played by whoever made it.
  void Repeat(const JSONObject& pvp) {
    for (const JSONValue& value : pvp.GetArray("lastMove")) {
      JSONObject move(value);
      GameManager& side = move.GetLong("userId") == id ? fight->my : fight->enemy;
      if (move.GetInt("act") == GameManager::MOVE_RESURRECT) {
        JSONObject record = move.GetObject("card");
        UserPvpCard card = CardDataCollection::GetCardObject(record.GetInt("cardId"), record.GetInt("level"),
                                                             side.getUserId(), move.GetInt("from"));
        UserPvpCardExtensions::SetCardForMoveDataByJSON(card, record, side.getUserId());
        ASSERT_TRUE(side.resurrectCard(card));
        continue;
      }
      std::vector<int> targets;
      for (const JSONValue& target : move.GetArray("targets")) targets.push_back(target.AsInt());
      ASSERT_TRUE(side.move(move.GetInt("from"), move.GetInt("act"), Positions(targets))) << move.ToString();
    }
    ExpectSameFight(pvp);
  }

  void ExpectSameFight(const JSONObject& pvp) {
    JSONObject mine = fight->ToJSON(fight->my);
    for (const char* key : {"round", "countStep", "myTurn", "finish", "seed", "enemySeed", "mana", "enemyMana",
                            "countMove", "countEnemyMove", "me", "target"})
      ASSERT_EQ(mine.Get(key).ToString(), pvp.Get(key).ToString()) << key;
  }

  void Poll() {
    Repeat(Ask("/api/pvp", {{"round", std::to_string(fight->round.getRound())},
                            {"countStep", std::to_string(fight->round.getCountStep())}}));
  }

  void Move(const StatePvpMove& move) {
    ASSERT_TRUE(fight->my.move(move.from, move.act, move.targets));
    JSONArray targets;
    for (int target : move.targets) targets.Add(target);
    Repeat(Ask("/api/pvp/move", {},
               {{"from", std::to_string(move.from)},
                {"action", std::to_string(move.act)},
                {"targets", targets.ToString()},
                {"countStep", std::to_string(move.countStep)}}));
  }

  void PlayOn() {
    if (fight->round.isFinish()) return;
    if (!fight->my.isMyTurn()) return Poll();
    auto move = ChooseMove(fight->my);
    ASSERT_TRUE(move);
    Move(*move);
  }
};

}  // namespace

TEST(PracticeFight, AWholeFightAgainstTheComputerStaysTheSameOnBothSides) {
  for (int seed = 1; seed <= 30; ++seed) {
    World world(seed);
    Client client(world);
    ASSERT_TRUE(client.Join({{"bot", "1"}}));
    for (int step = 0; step < 400 && !client.fight->round.isFinish(); ++step) {
      world.now += 1;
      client.PlayOn();
      if (HasFatalFailure()) FAIL() << "seed " << seed;
    }
    ASSERT_TRUE(client.fight->round.isFinish());
    EXPECT_TRUE(client.Ask("/api/pvp").GetObject("reward"));
    EXPECT_FALSE(client.answer.GetObject("user").GetBoolean("inFight"));
  }
}
