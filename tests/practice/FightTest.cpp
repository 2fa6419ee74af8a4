/*
 * Plays fights through the server's paths and checks that client and server agree on them. World
 * holds the server, a clock moved by hand and the card data that the client's engine needs. Client
 * keeps its own copy of the fight: it makes its moves there first, sends them, plays the moves of
 * the answer and then compares both states. A World must therefore exist before its clients, and a
 * client must join before it plays. Later tests also begin fights directly in the game, let others
 * watch them, or drive the referee without a client.
 */
#include <memory>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Json.h"
#include "data/CardDataCollection.h"
#include "fight/engine/CardJson.h"
#include "fight/engine/Fight.h"
#include "practice/Catalog.h"
#include "practice/Game.h"
#include "practice/Server.h"
#include "practice/arena/Arena.h"
#include "practice/company/Company.h"
#include "practice/fight/Fights.h"
#include "practice/fight/Opponent.h"

using namespace practice;

namespace {

/// Time stands still until a test moves it.
struct World {
  // Declared before the server, because the server's clock reads it through this and may do so
  // while the server is being built. For the same reason a World must stay where it was made.
  double now = 1'700'000'000;
  Server server;

  explicit World(unsigned seed = 1) : server({.seed = seed, .clock = [this] { return now; }}) {
    // The client's engine looks its cards up in this shared collection. It is filled again for a
    // new World, from that World's own server.
    CardDataCollection::Init(JSONObject::Parse(server.Answer("/api/main/cards", {{"language", "EN"}})), 0);
  }
};

/// Plays like the game: moves in a fight of its own at once, tells the server, and repeats what the server tells.
struct Client {
  World& world;
  std::string token;
  std::int64_t id;
  // Null until Join finds a fight, so the methods that play must not be called before.
  std::shared_ptr<Fight> fight;
  JSONObject answer;

  // Installs a new account, so two clients of one World are two players. The id later tells whose
  // moves the server lists.
  explicit Client(World& world) : world(world) {
    JSONObject install = JSONObject::Parse(world.server.Answer("/api/auth/trackInstall"));
    token = install.GetString("token");
    id = install.GetObject("user").GetLong("id");
  }

  // Returns only the fight, which is empty if the answer has none. The whole answer stays in the
  // field for tests that look at errors or at the user, until the next Ask replaces it.
  JSONObject Ask(std::string path, Fields query = {}, Fields form = {}) {
    query.emplace_back("token", token);
    answer = JSONObject::Parse(world.server.Answer(path, query, form));
    return answer.GetObject("pvp");
  }

  bool Join(Fields query = {}) {
    JSONObject pvp = Ask("/api/pvp/join", std::move(query));
    // While the search goes on the answer has no fight, so Join returns false and forgets a fight
    // held before.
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
        // The newcomer isn't in the local fight yet, so it is built from the card data first and
        // then takes the state that the server recorded for it.
        UserPvpCard card = CardDataCollection::GetCardObject(record.GetInt("cardId"), record.GetInt("level"),
                                                             side.getUserId(), move.GetInt("from"));
        UserPvpCardExtensions::SetCardForMoveDataByJSON(card, record, side.getUserId());
        ASSERT_TRUE(side.resurrectCard(card));
        continue;
      }
      std::vector<int> targets;
      for (const JSONValue& target : move.GetArray("targets")) targets.push_back(target.AsInt());
      // The local engine must accept the move too. If it doesn't, the two fights have already
      // parted, and the text of the move shows where.
      ASSERT_TRUE(side.move(move.GetInt("from"), move.GetInt("act"), Positions(targets))) << move.ToString();
    }
    ExpectSameFight(pvp);
  }

  void ExpectSameFight(const JSONObject& pvp) {
    // Seen from the client's own side, as the server's answer is. The seeds are compared along
    // with the cards, so a difference there shows before it changes a later move.
    JSONObject mine = fight->ToJSON(fight->my);
    for (const char* key : {"round", "countStep", "myTurn", "finish", "seed", "enemySeed", "mana", "enemyMana",
                            "countMove", "countEnemyMove", "me", "target"})
      ASSERT_EQ(mine.Get(key).ToString(), pvp.Get(key).ToString()) << key;
  }

  void Poll() {
    // Tells the server how far the local fight has come, so that it lists only the moves after
    // that step. A move listed twice would be played twice, as Repeat skips nothing.
    Repeat(Ask("/api/pvp", {{"round", std::to_string(fight->round.getRound())},
                            {"countStep", std::to_string(fight->round.getCountStep())}}));
  }

  void AwaitTurn() {
    // Gives up after 60 polls of one second each, so a fight that ended or an opponent that stays
    // silent fails the assertion below instead of looping forever.
    for (int polls = 0; polls < 60 && !fight->my.isMyTurn(); ++polls) {
      world.now += 1;
      Poll();
    }
    ASSERT_TRUE(fight->my.isMyTurn());
  }

  void Move(const StatePvpMove& move) {
    // Made locally before it is sent, so the answer must list only what followed it. The step that
    // goes with it is the one at which the move was chosen, not the one reached after it.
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
    // One step of a fight: nothing once it has finished, a poll while the opponent is on turn, and
    // otherwise a move that the computer's own choice picks for the client.
    if (fight->round.isFinish()) return;
    if (!fight->my.isMyTurn()) return Poll();
    auto move = ChooseMove(*fight);
    ASSERT_TRUE(move);
    Move(*move);
  }
};

}  // namespace

TEST(PracticeFight, AWholeFightAgainstTheComputerStaysTheSameOnBothSides) {
  for (int seed = 1; seed <= 8; ++seed) {
    World world(seed);
    Client client(world);
    ASSERT_TRUE(client.Join({{"bot", "1"}}));
    for (int step = 0; step < 400 && !client.fight->round.isFinish(); ++step) {
      world.now += 1;
      client.PlayOn();
      // A failed ASSERT inside a Client method leaves only that method, so the loop has to ask for
      // it or it would go on with two different fights.
      if (HasFatalFailure()) FAIL() << "seed " << seed;
    }
    ASSERT_TRUE(client.fight->round.isFinish());
    EXPECT_TRUE(client.Ask("/api/pvp").GetObject("reward"));
    EXPECT_FALSE(client.answer.GetObject("user").GetBoolean("inFight"));
  }
}

TEST(PracticeFight, TwoWhoSearchMeetAndSeeOneFight) {
  World world;
  Client first(world), second(world);
  // The first finds nobody and waits, the second is paired with it at once, and the first learns
  // of the fight only by joining again.
  EXPECT_FALSE(first.Join());
  ASSERT_TRUE(second.Join());
  ASSERT_TRUE(first.Join());
  EXPECT_EQ(first.Ask("/api/pvp").GetLong("enemyId"), second.id);
  for (int step = 0; step < 400 && !(first.fight->round.isFinish() && second.fight->round.isFinish()); ++step) {
    world.now += 0.5;
    first.PlayOn();
    second.PlayOn();
    if (HasFatalFailure()) return;
  }
  JSONObject one = first.Ask("/api/pvp");
  // The first closes the fight before the second has asked for the result, whose reward must still
  // be there.
  first.Ask("/api/pvp/close");
  JSONObject other = second.Ask("/api/pvp");
  EXPECT_TRUE(other.ContainsKey("reward")) << "the first to leave takes it along";
  EXPECT_TRUE(one.GetBoolean("finish"));
  EXPECT_TRUE(one.GetBoolean("draw") || one.GetBoolean("winner") != other.GetBoolean("winner"));
  // For a new account a win means one star, so the two sides are equal in both cases: true for a
  // winner, false after a loss or a draw.
  EXPECT_EQ(one.GetBoolean("winner"), one.GetObject("reward").GetObject("league").GetInt("currentStars") == 1);
}

TEST(PracticeFight, WhoSearchesAloneMeetsTheComputerAfterAWhile) {
  World world;
  Client client(world);
  Client gone(world);
  EXPECT_FALSE(gone.Join());
  // Whoever searched 20 seconds ago and never asked again must not be offered as an opponent.
  world.now += 20;
  // Joins at 0 and 3 seconds of its own search find nobody. The one after the loop, at 6 seconds,
  // must bring a fight.
  for (int polls = 0; polls < 2; ++polls) {
    EXPECT_FALSE(client.Join());
    world.now += 3;
  }
  ASSERT_TRUE(client.Join());
  EXPECT_NE(client.fight->enemy.getUserId(), gone.id);
}

TEST(PracticeFight, OnlyAClientThatWasClosedIsToldThatItSearches) {
  World world;
  Client client(world);
  auto told = [&](const char* path) {
    client.Ask(path);
    return client.answer.GetObject("user").GetInt("inQueue");
  };
  client.Join();
  EXPECT_EQ(told("/api/pvp/enter"), 0);
  // The start parameter marks a game that was opened anew. The search from before is still on, so
  // now the client has to be told of it.
  client.Ask("/api/main", {{"start", "1"}});
  EXPECT_EQ(told("/api/pvp/enter"), 1);
  client.Join();
  EXPECT_EQ(told("/api/pvp/enter"), 0);
  // Without the start parameter this ends the search, so the restart that follows has nothing to
  // report.
  client.Ask("/api/main");  // back on the main menu
  client.Ask("/api/main", {{"start", "1"}});
  EXPECT_EQ(told("/api/pvp/enter"), 0);

  client.Join({{"type", std::to_string(Terms::Tournament)}, {"train", "1"}});
  client.Ask("/api/main", {{"start", "1"}});
  EXPECT_EQ(told("/api/pvp/enter"), 0) << "it would become a fight that can cost a life";
}

TEST(PracticeFight, WhoIsFoundButDoesntComeLosesNothing) {
  World world;
  Client gone(world), client(world);
  Standing& standing = world.server.World().PlayerById(gone.id)->State<Standing>();
  standing.league = 24;
  standing.stars = 2;
  // Searches once and doesn't ask again, so this player is paired without ever seeing the fight.
  gone.Join();
  ASSERT_TRUE(client.Join());
  EXPECT_EQ(client.Ask("/api/pvp").GetLong("enemyId"), gone.id);
  gone.Ask("/api/pvp/close");
  EXPECT_FALSE(gone.answer.GetObject("user").GetBoolean("inFight"));
  for (int step = 0; step < 400 && !client.fight->round.isFinish(); ++step) {
    world.now += 0.5;
    client.PlayOn();
    if (HasFatalFailure()) return;
  }
  EXPECT_TRUE(client.fight->round.isFinish());
  // At half a second a step, 120 seconds are 240 steps, while the loop would allow 400. Waiting
  // for the absent player's time to run out would take longer.
  EXPECT_LT(world.now, 1'700'000'000 + 120) << "nobody moved for the absent player";
  EXPECT_EQ(world.server.World().PlayerById(gone.id)->State<Standing>().stars, 2);
  EXPECT_FALSE(gone.Ask("/api/pvp"));
  ASSERT_TRUE(gone.Join({{"bot", "1"}}));
  EXPECT_NE(gone.Ask("/api/pvp").GetLong("enemyId"), client.id);
}

TEST(PracticeFight, AClosedGameFindsItsFightAgain) {
  World world;
  Client client(world);
  ASSERT_TRUE(client.Join({{"bossId", "3"}}));
  for (int step = 0; step < 8; ++step) {
    world.now += 1;
    client.PlayOn();
  }
  EXPECT_TRUE(client.answer.GetObject("user").GetBoolean("inFight"));
  client.fight = nullptr;
  // Asks from the very beginning, as a game that remembers nothing would. The list must then hold
  // one move for each step counted so far.
  JSONObject pvp = client.Ask("/api/pvp", {{"round", "1"}, {"countStep", "0"}});
  EXPECT_EQ(pvp.GetArray("lastMove").Length(), pvp.GetInt("countStep"));
  // Rebuilt from the answer alone, without playing the listed moves, which the state already
  // includes.
  client.fight = Fight::FromJSON(pvp, client.id);
  client.ExpectSameFight(pvp);
  client.PlayOn();
}

TEST(PracticeFight, ALateOrForbiddenMoveIsRefusedWithTheWholeFight) {
  World world;
  Client client(world);
  ASSERT_TRUE(client.Join({{"bot", "1"}}));
  client.AwaitTurn();
  std::string step = std::to_string(client.fight->round.getCountStep());
  // The step is the current one, so it is the move itself that gets refused. It is sent without
  // being made locally, which keeps the client's fight fit for comparison.
  Fields behind = {{"from", "3"}, {"action", "1"}, {"targets", "[1,1]"}, {"countStep", step}};
  JSONObject pvp = client.Ask("/api/pvp/move", {}, behind);
  EXPECT_EQ(client.answer.GetInt("error"), 410);
  client.ExpectSameFight(pvp);

  // 1900 seconds are 100 more than that half hour, so the turn has passed when the move arrives.
  world.now += 1900;  // a lesson leaves half an hour
  StatePvpMove move = *ChooseMove(*client.fight);
  Fields late = {{"from", std::to_string(move.from)}, {"action", "1"}, {"targets", "[1]"}, {"countStep", step}};
  pvp = client.Ask("/api/pvp/move", {}, late);
  EXPECT_EQ(client.answer.GetInt("error"), 410);
  EXPECT_GT(pvp.GetInt("countStep"), std::stoi(step));
}

TEST(PracticeFight, AMoveSentTwiceIsMadeOnce) {
  World world;
  Client client(world);
  ASSERT_TRUE(client.Join({{"bot", "1"}}));
  client.AwaitTurn();
  StatePvpMove move = *ChooseMove(*client.fight);
  client.Move(move);
  int step = client.fight->round.getCountStep();
  // The same move with the step it was first sent with, as after a lost answer. It must be neither
  // an error nor a second move: the step count stays where the first one left it.
  JSONObject again = client.Ask("/api/pvp/move", {},
                                {{"from", std::to_string(move.from)},
                                 {"action", std::to_string(move.act)},
                                 {"targets", JSONArray().Add(move.targets.front()).ToString()},
                                 {"countStep", std::to_string(move.countStep)}});
  EXPECT_FALSE(client.answer.ContainsKey("error"));
  EXPECT_EQ(again.GetInt("countStep"), step);
}

TEST(PracticeFight, TheServerMovesForOneWhoseTimeIsUpButNotInTheNextTurn) {
  World world;
  Client client(world);
  ASSERT_TRUE(client.Join({{"bot", "1"}}));
  for (const char* how : {"/api/pvp/timeout", "/api/pvp/autoMove"}) {
    client.AwaitTurn();
    // Kept from before the server moves, because the same request is sent again one turn later.
    const Fields step = {{"countStep", std::to_string(client.fight->round.getCountStep())}};
    JSONObject pvp = client.Ask(how, step);
    EXPECT_GT(pvp.GetArray("lastMove").Length(), 0);
    client.Repeat(pvp);
    client.AwaitTurn();
    // The old step shows that the request belongs to a turn that is over. The server must not move
    // again, so its step still equals the client's.
    EXPECT_EQ(client.Ask(how, step).GetInt("countStep"), client.fight->round.getCountStep()) << how;
  }
}

TEST(PracticeFight, AChosenSpellIsCastOnBothSides) {
  World world(4);
  Client client(world);
  world.server.World().PlayerById(client.id)->spells = {1, 3, 6};
  ASSERT_TRUE(client.Join({{"bot", "1"}}));
  EXPECT_EQ(client.Ask("/api/pvp").GetArray("spells").Length(), 3);
  JSONObject pvp = client.Ask("/api/pvp/setSpell", {{"spellId", "3"}});
  EXPECT_EQ(pvp.GetArray("spells").Length(), 0);
  // The spell was set on the server only, so the local fight is built anew to have it as well.
  client.fight = Fight::FromJSON(pvp, client.id);
  client.AwaitTurn();
  // Place 0 is the spell's, while the cards stand at 1 to 4.
  StatePvpMove spell{.from = 0, .act = GameManager::MOVE_ACTION_ATTACK, .targets = {1, 2}};
  spell.countStep = client.fight->round.getCountStep();
  client.Move(spell);
  EXPECT_LT(client.fight->my.getMana(), 5);
}

TEST(PracticeFight, ASpellIsAsStrongAsTheBookSaysForTheGemsOfTheSquad) {
  struct Case {
    std::vector<int> qualities;
    int tier;
  };
  // The second case is the telling one: qualities 5, 3, 2 and 0 average 2.5, and the spell must be
  // of tier 2.
  for (const auto& [qualities, tier] : {Case{{1, 1, 1, 1}, 1}, Case{{5, 3, 2, 0}, 2}, Case{{5, 5, 5, 5}, 5}}) {
    World world;
    Client client(world);
    Game& game = world.server.World();
    practice::Player& player = *game.PlayerById(client.id);
    player.spells = {1, 3};
    for (std::size_t i = 0; i < qualities.size(); ++i) player.cards.at(i).quality = qualities[i];
    client.Ask("/api/profile/spells", {{"id", std::to_string(player.id)}});
    EXPECT_EQ(client.answer.GetInt("spellLevel"), tier);
    ASSERT_TRUE(client.Join({{"bot", "1"}}));
    // The book lists its values from tier 1 on, so tier 2 is read at index 1.
    JSONObject promised(JSONObject(game.Cards().Spells("EN").First()).GetArray("values").begin()[tier - 1]);
    EXPECT_EQ(client.Ask("/api/pvp/setSpell", {{"spellId", "1"}}).GetObject("spellCard").GetInt("attack"),
              promised.GetInt("value"));
  }
}

TEST(PracticeFight, ACardThatASpellSummonsIsOfTheSquadsLevelAndSuitsItsRow) {
  constexpr int kMetamorphosis = 23;
  World world;
  Client client(world);
  Game& game = world.server.World();
  practice::Player& player = *game.PlayerById(client.id);
  // With a single spell there is nothing to choose, so the fight already has its spell card
  // without a call to setSpell.
  player.spells = {kMetamorphosis};
  for (practice::Card& card : player.cards) card.level = 5;
  ASSERT_TRUE(client.Join({{"bot", "1"}}));
  JSONArray summons = client.Ask("/api/pvp").GetObject("spellCard").GetArray("respawnCard");
  ASSERT_EQ(summons.Length(), 2);
  bool isFront = true;
  for (const JSONValue& value : summons) {
    JSONObject card(value);
    EXPECT_EQ(card.GetInt("level"), 5);
    // The exchange yields true for the first summoned card and false for the second, so the first
    // must be a melee card and the second must not.
    EXPECT_EQ(game.Cards().Find(card.GetInt("cardId")).GetString("kind") == "melee", std::exchange(isFront, false));
  }
}

TEST(PracticeFight, ASpellThatMayTurnOnItsOwnSideIsCastAllTheSame) {
  World world;
  Client client(world);
  world.server.World().PlayerById(client.id)->spells = {1};
  ASSERT_TRUE(client.Join({{"bot", "1"}}));
  client.AwaitTurn();
  // Changed only in the client's copy, which is the one that ChooseMove looks at.
  client.fight->my.setSpellFFProbability(100);
  EXPECT_EQ(ChooseMove(*client.fight)->from, 0);
}

TEST(PracticeFight, EvenAPoorMoveUsesNoSkillThatHarmsItsOwnSide) {
  constexpr int kKirion = 32, kStandardBearer = 60, kWarlock = 39, kBloodPriest = 88, kDrummer = 74;
  for (int cardId : {kKirion, kStandardBearer, kWarlock, kBloodPriest, kDrummer}) {
    World world;
    Client client(world);
    practice::Player& player = *world.server.World().PlayerById(client.id);
    // The card must be owned before the squad can refer to it by its id.
    player.cards.push_back({.cardId = cardId});
    player.squads.front().cards.front() = cardId;
    ASSERT_TRUE(client.Join({{"bot", "1"}}));
    client.AwaitTurn();
    auto skillsUsed = [&] {
      int used = 0;
      // Fifty choices at the same middling skill, with luck from 0 to 49. One cast among them is
      // enough to show that the skill may be used.
      for (int luck = 0; luck < 50; ++luck) used += ChooseMove(*client.fight, 50, luck)->act == GameManager::MOVE_CAST;
      return used;
    };
    // The drummer is the counterexample: its skill must turn up, which shows that these choices do
    // cast skills at all.
    EXPECT_EQ(skillsUsed() > 0, cardId == kDrummer) << cardId;

    // The same in the last move of a fight that is won anyway.
    client.fight->round.setRound(6);
    for (int place = 2; place <= 4; ++place) {
      // Leaves the player only the card at place 1, against a single living enemy that has already
      // moved. This changes the local fight alone, so it can't be compared with the server's
      // afterwards.
      client.fight->my.getMyCard(place)->setMoved(true);
      client.fight->enemy.getMyCard(place)->setDead(true);
    }
    client.fight->enemy.getMyCard(1)->setMoved(true);
    EXPECT_EQ(skillsUsed() > 0, cardId == kDrummer) << cardId << " in the last move";
  }
}

/// By the player, or by the server when it moves for them and the newcomer may strike at once.
TEST(PracticeFight, AFallenCardIsReplacedWhereThatIsAllowed) {
  for (bool isOnAuto : {false, true}) {
    World world;
    Game& game = world.server.World();
    Client client(world);
    practice::Player& player = *game.PlayerById(client.id);
    // Owned but not in the fight, so it is the only card that can come in for a fallen one.
    player.cards.push_back({.cardId = 28, .level = 2});
    Fighter side{.isPlayer = true, .userId = player.id}, computer{.userId = 5};
    for (int position = 1; position <= 4; ++position) {
      side.cards.Add(game.Cards().Record(player.cards[position - 1], position));
      // Cards 81 to 84 at level 9, strong enough that one of the player's own falls within the
      // steps allowed below.
      computer.cards.Add(game.Cards().Record({.cardId = 80 + position, .level = 9}, position));
    }
    side.resurrections = 3;
    BeginFight(game, side, computer, {.rules = JSONObject().Add("canMoveAfterRes", isOnAuto)});
    // No search here: joining returns the fight that was begun for this player.
    ASSERT_TRUE(client.Join());
    // The first place with a dead card, or 0 if none has fallen, which the loop below reads as
    // false.
    auto fallen = [&] {
      for (int position = 1; position <= 4; ++position)
        if (client.fight->my.getMyCard(position)->isDead()) return position;
      return 0;
    };
    // Both must hold before a card can be replaced: one has fallen and the player is on turn.
    for (int step = 0; step < 100 && !(fallen() && client.fight->my.isMyTurn()); ++step) {
      world.now += 2;
      client.PlayOn();
      if (HasFatalFailure()) return;
    }
    const int position = fallen();
    ASSERT_GT(position, 0);
    if (isOnAuto) {
      std::string step = std::to_string(client.fight->round.getCountStep());
      client.Repeat(client.Ask("/api/pvp/autoMove", {{"countStep", step}}));
    } else {
      // By hand it takes two requests: this one names the place and gets the cards to choose from,
      // the next one picks the card and makes the move.
      JSONObject pvp = client.Ask("/api/pvp/setCard", {}, {{"position", std::to_string(position)}});
      ASSERT_EQ(pvp.GetArray("appealCards").Length(), 1);
      client.Repeat(client.Ask("/api/pvp/chooseCard", {}, {{"cardId", "28"}}));
    }
    EXPECT_EQ(client.fight->my.getMyCard(position)->getCardId(), 28);
  }
}

namespace {

// Filled by the mode's onEnd and read by the test that holds a sparring fight.
std::vector<std::string> endings;

/// A mode as a feature would write one.
const Mode sparring{
    "sparring",
    {.reward = [](Player&, const Result& result) { return JSONObject().Add("gold", result.won ? 7 : 1); },
     .onEnd = [](Referee& fight) { endings.push_back(fight.ResultOf(fight.First()).won ? "won" : "lost"); }}};

// The function is a template argument, so each use gives a plain function that fits into the table
// of paths.
template <void (*tell)(Call&, Referee&)>
void Show(Call& call) {
  // An id without a fight adds nothing to the answer. The mode isn't checked, so fights of other
  // modes can be watched here too.
  if (Referee* fight = call.game.Find<Referee>(call.question.Long("id"))) tell(call, *fight);
}
// Nothing else refers to this object: constructing it is what makes the paths known to the server.
const Area sparringHall{FightOperations(
    "/api/sparring", {{"/api/sparring/watch", Show<TellWatcher>}, {"/api/sparring/replay", Show<TellRecording>}})};

Fighter Dummies(Game& game) { return AsFighter(game, 1, "Dummies", {{14}, {1}, {5}, {2}}); }

}  // namespace

TEST(PracticeFight, IsHeldOnTheTermsOfItsMode) {
  World world;
  Client client(world);
  Game& game = world.server.World();
  Fighter player = AsFighter(*game.PlayerById(client.id)), dummies = Dummies(game);
  player.seed = 77;
  // Two moves are prepared, but only the first can be made, as the turn then passes to a player
  // who never moves.
  dummies.script = {{.from = 2, .targets = {2}}, {.from = 1, .targets = {1}}};
  BeginFight(game, player, dummies,
             {.mode = "sparring",
              .firstStarts = false,
              .moveSeconds = Terms::kNoTimeLimit,
              .rules = JSONObject().Add("finishRound", 3)});

  JSONObject start = client.Ask("/api/sparring");
  EXPECT_FALSE(start.GetBoolean("myTurn"));
  EXPECT_EQ(start.GetLong("seed"), 77);
  EXPECT_EQ(start.GetInt("finishRound"), 3);
  // Thirty days would exceed a time limit, yet only the opponent's single move may have happened.
  world.now += 30 * 24 * 3600;
  JSONArray moves = client.Ask("/api/sparring").GetArray("lastMove");
  world.now += 30 * 24 * 3600;
  EXPECT_EQ(client.Ask("/api/sparring").GetArray("lastMove").Length(), 0);  // the player has all the time
  ASSERT_EQ(moves.Length(), 1);
  EXPECT_EQ(JSONObject(moves.First()).GetInt("from"), 2);
  EXPECT_EQ(JSONObject(moves.First()).GetArray("targets").ToString(), "[2]");

  EXPECT_EQ(client.Ask("/api/sparring/giveUp").GetObject("reward").GetInt("gold"), 1);
  client.Ask("/api/sparring/close");
  // The list has one entry although the fight was first given up and then closed, so onEnd ran
  // just once.
  EXPECT_THAT(endings, testing::ElementsAre("lost"));
  EXPECT_TRUE(game.All<Referee>().empty());
}

TEST(PracticeFight, AWatcherFollowsItAndItsRecordingEndsTheSameWay) {
  for (unsigned seed = 1; seed <= 6; ++seed) {
    World world(seed);
    Client watcher(world);
    Game& game = world.server.World();
    const std::vector<Id>& company = CompanyOf(game);
    Referee& fight = BeginFight(game, AsFighter(game.Players().at(company[seed])),
                                AsFighter(game.Players().at(company[seed + 5])), {.isRecorded = true});
    std::string id = std::to_string(fight.id);
    JSONObject pvp = watcher.Ask("/api/sparring/watch", {{"id", id}});
    EXPECT_EQ(pvp.GetInt("observers"), 1);
    // User 0 is neither side, so the watcher sees the fight without taking part in it.
    watcher.fight = Fight::FromJSON(pvp, 0);
    // Takes the id of the side shown as its own, or Repeat would give the moves of both players to
    // the enemy.
    watcher.id = pvp.GetLong("userId");
    for (int polls = 0; polls < 400 && !watcher.fight->round.isFinish() && !HasFatalFailure(); ++polls) {
      world.now += 5;
      std::string step = std::to_string(watcher.fight->round.getCountStep());
      watcher.Repeat(watcher.Ask("/api/sparring/watch", {{"id", id}, {"countStep", step}}));
    }
    ASSERT_TRUE(fight.IsOver());

    JSONObject recording = watcher.Ask("/api/sparring/replay", {{"id", id}});
    std::shared_ptr<Fight> replay = Fight::FromJSON(recording, 0, true);
    // The whole fight is played from the recording alone, without asking the server again.
    for (const JSONValue& value : recording.GetArray("lastMove")) {
      ScriptedMove move = Read<ScriptedMove>(value);
      GameManager& side = *replay->SideOf(JSONObject(value).GetLong("userId"));
      ASSERT_TRUE(side.move(move.from, move.act, Positions(move.targets))) << value.ToString();
    }
    EXPECT_TRUE(replay->round.isFinish());
    EXPECT_TRUE(replay->my.isWinner() || replay->my.isDraw());
    // The recording shows the winner as its own side, while the watcher may have seen the fight
    // from the other. Choosing the side by user id makes the two comparable.
    JSONObject seen = watcher.fight->ToJSON(*watcher.fight->SideOf(replay->my.getUserId()));
    for (const char* key : {"me", "target"})
      EXPECT_EQ(replay->ToJSON(replay->my).Get(key).ToString(), seen.Get(key).ToString());
  }
}

TEST(PracticeFight, OnlyTheArenaMovesStars) {
  for (auto [type, stars] : {std::pair{"0", 1}, {"1", 0}}) {
    World world;
    Client client(world);
    ASSERT_TRUE(client.Join({{"bot", "1"}, {"type", type}}));
    Player& player = *world.server.World().PlayerById(client.id);
    // Ends the fight at once, so the stars depend on its type and not on how it was played.
    FightOf(player)->Win(FightOf(player)->SideOf(player));
    EXPECT_EQ(player.State<Standing>().stars, stars) << type;
  }
}

/// Plain play: the first card that can move strikes the first that it reaches.
TEST(PracticeFight, PlainPlayMostlyWinsInTheLowestLeagueButNotAgainstTheBest) {
  World world;
  Game& game = world.server.World();
  Player& player = game.NewPlayer("beginner");
  Catalog::InFights cards(game.Cards());
  constexpr int kFights = 200;
  auto wins = [&](std::optional<int> skill) {
    int won = 0;
    for (int i = 0; i < kFights; ++i) {
      Fighter opponent = AsFighter(MatchFor(player));
      // Without a number the opponent keeps the skill that came with the match.
      opponent.skill = skill.value_or(opponent.skill);
      // The clock jumps 30 seconds with each pass of the loop below, so a time limit could let the
      // server move for the player and spoil the plain play.
      Referee& fight = BeginFight(game, AsFighter(player), opponent, {.moveSeconds = Terms::kNoTimeLimit});
      GameManager& own = fight.Engine(fight.First());
      for (; !fight.IsOver(); world.now += 30, fight.GoOn()) {
        if (!own.isMyTurn()) continue;
        // Relies on the rule that a side on turn has a card that can move. The search has no other
        // end.
        int from = 1;
        while (!own.getMyCard(from)->isCanMove()) ++from;
        Positions reached = own.getTargets(from);
        std::vector<int> targets(reached.begin(), reached.end());
        // Keeps the first targets up to the number that the card may strike: with three in reach
        // and one allowed, one remains. The minimum matters when fewer are in reach, as resize
        // would otherwise add zeros.
        targets.resize(std::min<std::size_t>(targets.size(), own.getMyCard(from)->getTargetsCount()));
        if (!fight.Move(fight.First(), from, GameManager::MOVE_ACTION_ATTACK, targets,
                        own.getGameRound()->getCountStep()))
          return -1;
      }
      won += fight.ResultOf(fight.First()).won;
    }
    return won;
  };
  // Of 200 fights, more than 110 must be won against matched opponents, and fewer than 40 against
  // those of skill 100.
  EXPECT_GT(wins(std::nullopt), kFights * 55 / 100);
  EXPECT_LT(wins(100), kFights / 5);
}
