/*
 * Checks the rules of the fight engine one at a time, on small boards made by hand. Fighter makes
 * a card with a chosen ability and numbers, and Board deals such cards to two linked sides with
 * fixed seeds. The tests then change the cards directly, make a move and compare its log as short
 * text, or read the state afterwards. Other tests need less than a board and look at single cards,
 * the round's report or the descriptions.
 */
#include <gmock/gmock.h>

#include "fight/engine/CardJson.h"
#include "fight/engine/Crit.h"
#include "fight/engine/Fight.h"
#include "fight/engine/Playing.h"
#include "text/Loc.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// The power is passed both to the definition and to the card made from it. Board later overwrites
// the owner and the position set here.
UserPvpCard Fighter(std::string_view ability, int health, int attack, int power = 0) {
  Card card(12, "", health, attack, 1, 1, 1, "", "", "", 0, false, 1, 2, power, 50, ability, "", 0, 0, 0, 0, 0, 0, 0,
            "");
  UserPvpCard fighter(card, 1, 10, attack, health, power, 1);
  fighter.setCurrentHealth(health);
  return fighter;
}

/// A small fight of cards made by hand: one side per list, on the positions 1 to 4.
struct Board {
  // Declared before the decks, because members are built in this order and both decks need the
  // store.
  std::shared_ptr<CardStore> store = std::make_shared<CardStore>();
  Deck mine{store}, theirs{store};
  GameRound round;
  std::unique_ptr<GameManager> my, enemy;

  Board(std::vector<UserPvpCard> own, std::vector<UserPvpCard> other) {
    // Missing cards are filled up with plain ones of 10 health and 2 attack, since a side must
    // have four. Cards beyond the fourth are not dealt.
    auto fill = [](Deck& deck, std::vector<UserPvpCard>& cards, std::int64_t userId) {
      while (cards.size() < 4) cards.push_back(Fighter("", 10, 2));
      for (int i = 0; i < 4; ++i) {
        cards[i].setUserId(userId);
        cards[i].setPosition(i + 1);
        deck.Add(cards[i]);
      }
    };
    fill(mine, own, 10);
    fill(theirs, other, 20);
    my = std::make_unique<GameManager>(mine, theirs, 10, 45, 1000);
    enemy = std::make_unique<GameManager>(theirs, mine, 20, 45, 2000);
    // Linking has to wait until both sides exist. They receive the addresses of the round and of
    // each other, so a Board must stay where it was built.
    for (auto [side, opponent] : {std::pair(my.get(), enemy.get()), std::pair(enemy.get(), my.get())}) {
      side->setGameRound(&round);
      side->setEnemyGame(opponent);
    }
    // Set before the first checkState, so that the tests can rely on this side being on turn.
    my->setStarter(true);
    my->checkState();
    enemy->checkState();
  }

  std::string Move(int from, int action, Positions targets) {
    auto log = my->move(from, action, targets);
    return log ? Short(*log, 10) : "refused";
  }
};

}  // namespace

TEST(Chance, DrawsWhatEveryOtherClientDraws) {
  Board board({}, {});
  GameManager& side = *board.my;
  // A draw adds 1000 times the drawn number plus one to the seed: drawing 7 from 12345 leaves
  // 12345 + 8000 = 20345. A bound of zero or less gives 0 and leaves the seed alone.
  struct {
    std::int64_t seed;
    int bound, drawn;
    std::int64_t next;
  } draws[] = {{12345, 10, 7, 20345},      {20345, 10, 8, 29345}, {12345, 8, 0, 13345}, {12345, 1, 0, 13345},
               {12345, 1000, 937, 950345}, {0, 10, 0, 1000},      {12345, 0, 0, 12345}, {7, -5, 0, 7},
               {-5, 10, 5, 5995}};
  for (const auto& draw : draws) {
    side.setSeed(draw.seed);
    EXPECT_EQ(side.nextRandomInt(draw.bound), draw.drawn) << draw.seed << " " << draw.bound;
    EXPECT_EQ(side.getSeed(), draw.next);
  }
  side.setSeed(12345);
  // Compared exactly, for a tiny difference would part two clients. The seed rises by 11588 here,
  // which fits 1000 plus 100000 times the value, cut to a whole number.
  EXPECT_EQ(side.nextRandomDouble(), 0.10588155844631142);
  EXPECT_EQ(side.getSeed(), 23933);

  side.setSeed(12345);
  Positions all{1, 2, 3, 4};
  // The order of the chosen targets counts as well as the choice, and the seed must have paid 5000
  // for both together.
  EXPECT_THAT(side.getRandomTargets(all, 2), ElementsAre(2, 4));
  EXPECT_EQ(side.getSeed(), 17345);

  side.setSeed(12345);
  UserPvpCard card = Fighter("", 10, 2);
  card.setCriticalChance(30);
  CardCrit rule;
  std::string criticals;
  // One rule and one card serve all twenty checks. The seed rises by only 15000, while
  // nextRandomInt with a positive bound costs at least 1000, so at least five checks were settled
  // without such a draw. Six hits in twenty match the chance of 30.
  for (int i = 0; i < 20; ++i) criticals += rule.check(card, side) ? '1' : '0';
  EXPECT_EQ(criticals, "10000110000100011000");
  EXPECT_EQ(side.getSeed(), 27345);
}

TEST(Chance, AProposedMoveIsAllowedAndItsDeadAreRememberedUntilTheNext) {
  // Two cards with 10 attack face cards with 10 health, so a killing blow is there for getMove to
  // find.
  Board board({Fighter("", 10, 10), Fighter("", 10, 10)}, {});
  std::optional<StatePvpMove> move = board.my->getMove();
  ASSERT_TRUE(move && board.my->move(move->from, move->act, move->targets));
  EXPECT_THAT(board.my->getKilledByLastMove(), ElementsAre(board.theirs[move->targets.front()]));
  EXPECT_EQ(board.my->getRandomCardAnimate(), move->from);
  // The timeout gives no log, yet it empties the list that the other side kept of its last kills.
  EXPECT_FALSE(board.enemy->move(1, GameManager::MOVE_TIMEOUT, {}));
  EXPECT_TRUE(board.my->getKilledByLastMove().empty());
}

TEST(FightCard, KeepsItsFirstValuesAndCountsPoisonOff) {
  UserPvpCard card = Fighter("fenix", 10, 3, 5);
  // Raising the health leaves the original value at 10. Poison is then taken off the new value: 30
  // - 4 = 26.
  card.setHealth(30);
  EXPECT_EQ(card.getHealthOri(), 10);
  card.setDamage(4);
  EXPECT_EQ(card.getHealth(), 26);
  EXPECT_EQ(card.Snapshot().getHealth(), 22);  // the poison counts once more in a snapshot
  // More poison than health gives 0, not a negative number; decAttack stops at 0 in the same way.
  card.setDamage(35);
  EXPECT_EQ(card.getHealth(), 0);
  // Each cast costs this ability one point of power: 5 - 2 = 3.
  card.setCountCast(2);
  EXPECT_EQ(card.getPower(), 3);
  card.decAttack(7);
  EXPECT_EQ(card.getAttack(), 0);
  card.setCurrentHealth(3);
  // Dying clears the current health, and taking the death back does not restore the 3 points.
  card.setDead(true);
  card.setDead(false);
  EXPECT_EQ(card.getCurrentHealth(), 0);
  EXPECT_THAT(card.ToString(), HasSubstr("\"currentHealth\":\"0\",                 \t\t\"health\":\"30\","));
}

TEST(FightCard, ReadsOnlyWhatItsRecordSays) {
  UserPvpCard card = Fighter("", 10, 2);
  // Fractions are cut off, so 7.9 becomes 7. Poison wins over the damage key, death overrides the
  // current health of 5, and a target count of 0 is raised to 1. What the record leaves out is
  // reset: the original health falls from 10 to 0. The owner comes from the argument.
  UserPvpCardExtensions::SetCardByJSON(
      card, JSONObject::Parse(R"({"attack":7.9,"health":20,"poison":3,"damage":9,"currentHealth":5,"dead":true,
                                  "criticalChance":12.5,"targetsCount":0})"),
      77);
  EXPECT_EQ(card.getAttack(), 7);
  EXPECT_EQ(card.getHealthWithoutDamage(), 20);
  EXPECT_EQ(card.getHealthOri(), 0);
  EXPECT_EQ(card.getDamage(), 3);
  EXPECT_EQ(card.getCurrentHealth(), 0);
  EXPECT_EQ(card.getCriticalChance(), 12.5);
  EXPECT_EQ(card.getTargetsCount(), 1);
  EXPECT_EQ(card.getUserId(), 77);
  EXPECT_FALSE(card.isHidden());
}

TEST(Targets, DependOnReachAndOnWhoStandsInFront) {
  Board board({}, {});
  GameManager& side = *board.my;
  // Reach and type stay on the card after each call, and the deaths below add up, so the order of
  // the checks matters. Places 3 and 4 stand behind 1 and 2.
  auto targets = [&](int from, int range, int type) {
    side.getMyCard(from)->setBaseRange(range);
    side.getMyCard(from)->setAttackType(type);
    return side.getTargets(from);
  };
  EXPECT_THAT(targets(1, 1, 1), ElementsAre(1));
  EXPECT_THAT(targets(1, 2, 1), ElementsAre(1, 3));
  // Type 2 also reaches the other column, but the column in front comes first in the list.
  EXPECT_THAT(targets(2, 2, 2), ElementsAre(2, 4, 1, 3));
  EXPECT_THAT(targets(3, 1, 2), ElementsAre());  // the own front card stands in its way
  // The living card in front uses up a step: reach 2 from place 3 gets no farther than reach 1
  // from place 1.
  EXPECT_THAT(targets(3, 2, 1), ElementsAre(1));
  side.getMyCard(1)->setDead(true);
  EXPECT_THAT(targets(3, 1, 1), ElementsAre(1));
  side.getEnemyCard(1)->setDead(true);
  EXPECT_THAT(targets(3, 1, 1), ElementsAre(3));
  side.getEnemyCard(3)->setDead(true);
  // Once the column in front is empty, the blow turns to the front of the other one.
  EXPECT_THAT(targets(3, 1, 1), ElementsAre(2));
  EXPECT_THAT(side.getTargets(0), ElementsAre());
  EXPECT_THAT(side.getTargets(9), ElementsAre());
}

TEST(Hits, ArePreviewedWithoutAnEffect) {
  Board board({Fighter("killIfPower", 10, 1, 4)}, {Fighter("", 4, 2)});
  UserPvpCard& target = *board.my->getEnemyCard(1);
  EXPECT_THAT(board.my->getKilledTarget(1), ElementsAre());  // nobody knows a card that is face down
  target.setHidden(false);
  // One point of attack would leave 3 of the 4 health, so it is the ability's power of 4 that
  // makes this a kill.
  EXPECT_THAT(board.my->getKilledTarget(1), ElementsAre(1));
  target.setShield(true);
  EXPECT_THAT(board.my->getKilledTarget(1), ElementsAre());
  // A preview must not use up the shield or draw a number, or the real blow would turn out
  // differently.
  EXPECT_TRUE(target.isShield());
  EXPECT_EQ(board.my->getSeed(), 1000);
}

// Card 1 (3 attack) strikes the enemy's card 1, or uses its skill on the own card 2, which has lost 5 of its 10 health.
TEST(Abilities, TellWhatTheyDoInOrder) {
  constexpr int Strike = GameManager::MOVE_ACTION_ATTACK, Use = GameManager::MOVE_CAST;
  // An event reads as kind, source, target and an optional value, with A for player 10 and B for
  // the other. With damageDecrAttack, event 14 first takes 2 off the attack of 3, so the blow
  // lands for 1. A health of 2 turns the same blow into a kill, told as event 2 instead of 1.
  struct {
    const char *mine, *theirs;
    int health, move;  // of the enemy's card 1
    const char* log;
  } cases[] = {
      {"", "attackBoostDamage", 10, Strike, "25:1B>1B 25:1B>1B 1:1A>1B=3 4:1B>1B=3"},
      {"", "attackBoostHealth", 10, Strike, "25:1B>1B 25:1B>1B 1:1A>1B=3 12:1B>1B=2"},
      {"", "mirror", 10, Strike, "25:1B>1B 25:1B>1B 1:1A>1B=3 25:1A>1A 1:1B>1A=1"},
      {"", "mirrorMelee", 10, Strike, "25:1B>1B 25:1B>1B 1:1A>1B=3 25:1A>1A 1:1B>1A=2"},
      {"", "damageDecrAttack", 10, Strike, "25:1B>1B 14:1B>1B=2 25:1B>1B 1:1A>1B=1"},
      {"", "attackBoostAttack", 10, Strike, "25:1B>1B 25:1B>1B 1:1A>1B=3 4:1B>1B=2"},
      {"", "damageKillerAfterDead", 2, Strike, "25:1B>1B 25:1B>1B 2:1A>1B=3 25:1A>1A 1:1B>1A=2"},
      {"", "avenger", 2, Strike, "25:1B>1B 25:1B>1B 2:1A>1B=3"},  // nobody avenges himself
      {"", "stunAfterKill", 2, Strike,
       "25:1B>1B 25:1B>1B 2:1A>1B=3 25:1A>1A 25:2A>2A 25:3A>3A 25:4A>4A 25:1A>1A 25:2A>2A 25:3A>3A 25:4A>4A 8:1A>1A "
       "8:2A>2A 8:3A>3A 8:4A>4A"},
      {"attackDamageAll", "", 10, Strike, "25:1B>1B 25:1B>1B 21:1A>1B 13:1A>1B=-3"},
      {"stunAfterAttack", "", 10, Strike, "25:1B>1B 25:1B>1B 1:1A>1B=3 8:1A>1B=3"},
      {"stealAttack", "", 10, Strike, "25:1B>1B 25:1B>1B 1:1A>1B=3 22:1A>1B=2"},
      {"attackAfterKill", "", 2, Strike, "25:1B>1B 25:1B>1B 2:1A>1B=3 4:1A>1A=2"},
      {"changeAfterKillSelf", "avenger", 2, Strike, "25:1B>1B 25:1B>1B 2:1A>1B=3 25:1A>1A=2 9:1A>1B=2"},
      {"heal", "", 10, Use, "25:2A>2A 25:1A>1A 6:1A>2A=2"},
      {"shield", "", 10, Use, "25:2A>2A 10:1A>2A"},
      {"attackBoost", "", 10, Use, "25:2A>2A 4:1A>2A=2"},
      {"increaseTeamAttack", "", 10, Use, "25:2A>2A 4:1A>2A=2 25:3A>3A 4:1A>3A=2 25:4A>4A 4:1A>4A=2 2:1A>1A"},
      {"attackBoostAbsorbCard", "", 10, Use, "25:2A>2A 2:1A>2A 4:1A>1A=2 16:1A>1A"},
  };
  for (const auto& now : cases) {
    SCOPED_TRACE(std::string(now.mine) + " / " + now.theirs);
    // Both first cards have a power of 2, which is the value seen in most of the effects. The
    // enemy's attack of 2 is kept below the 3 of the own card to tell the two apart.
    Board board({Fighter(now.mine, 10, 3, 2)}, {Fighter(now.theirs, now.health, 2, 2)});
    board.my->getMyCard(2)->setCurrentHealth(5);
    // The beginning and the end are the same for all cases and therefore left out of the table.
    EXPECT_EQ(board.Move(1, now.move, {now.move == Strike ? 1 : 2}),
              "25:1A>1A " + std::string(now.log) + " 18:1A>1A 19");
  }
}

TEST(Abilities, BringTheDeadBack) {
  Board board({Fighter("respawn", 10, 3), Fighter("resSkeleton", 10, 4)}, {});
  board.my->getMyCard(3)->setDead(true);
  EXPECT_EQ(board.Move(2, GameManager::MOVE_CAST, {3}), "25:2A>2A 36:3A>3A 16:2A>2A 18:2A>2A 19");
  // Fetched after the move, since the cast puts a different card in this place. It takes over the
  // caster's attack of 4 and counts as having moved, so it can't act at once.
  const UserPvpCard& skeleton = *board.my->getMyCard(3);
  EXPECT_EQ(skeleton.getCardId(), GameManager::SKELETON_ID);
  EXPECT_EQ(skeleton.getAttack(), 4);
  EXPECT_TRUE(skeleton.isMoved());

  board.my->getMyCard(4)->setDead(true);
  // The first cast ended the turn, so it is handed back before the second one. That one costs the
  // caster its life, told as event 2.
  board.my->changeTurn(true);
  EXPECT_EQ(board.Move(1, GameManager::MOVE_CAST, {4}), "25:1A>1A 2:1A>1A 16:4A>4A 7:1A>4A=5 18:1A>4A=5 18:1A>1A 19");
  EXPECT_TRUE(board.my->getMyCard(1)->isDead());
}

/// The side that began has lost its last card to a mirrored blow, and may summon so many.
struct WipedOut : Board {
  WipedOut(int roundNumber, int summons) : Board({Fighter("", 1, 3)}, {Fighter("mirrorMelee", 10, 2, 2)}) {
    // The round, the summons and the other deaths must be in place before the blow, because the
    // move itself settles whose turn follows and whether the fight ends. The mirrored 2 points
    // then kill the last card, which has 1 health.
    round.setRound(roundNumber);
    my->setCheckRes(true);
    my->setResurrectCards(summons);
    for (int position : {2, 3, 4}) {
      my->getMyCard(position)->setDead(true);
      my->getMyCard(position)->setMoved(true);
    }
    Move(1, GameManager::MOVE_ACTION_ATTACK, {1});
  }

  void Summon(int position) {
    UserPvpCard card = Fighter("", 10, 2);
    card.setPosition(position);
    my->resurrectCard(card);
  }
};

TEST(Summons, TheLastOneLetsTheFightGoOnWithFewerThanFourCards) {
  WipedOut board(2, 1);
  ASSERT_TRUE(board.my->isMyTurn());
  board.Summon(1);
  // Either side may be on turn after the summon, but whichever it is must find a move, or the
  // fight would stand still.
  EXPECT_TRUE(FirstMove(board.my->isMyTurn() ? *board.my : *board.enemy)) << "the side on turn can't move";
}

TEST(Summons, AreNotCutOffByTheFirstRoundsLimit) {
  WipedOut board(1, 2);
  // Nobody is alive, yet two summons are left, so the side has not lost and keeps the turn to use
  // them.
  ASSERT_EQ(GameRound::getAlive(board.mine), 0);
  EXPECT_FALSE(board.round.isFinish());
  EXPECT_TRUE(board.my->isMyTurn()) << "the other side has nobody to hit";
}

TEST(Fight, IsJudgedAfterTheLastRoundByTheCardsOnTheBoardThenByThoseLeftToSummon) {
  const struct {
    int fallen, summons, foesSummons;
    const char* end;
  } cases[] = {{0, 2, 1, "won"}, {0, 1, 2, "lost"}, {1, 2, 0, "lost"}, {0, 1, 1, "draw"}};
  // Cards on the board count first: with one fallen it is three against four, and two spare
  // summons don't help. Only with equal boards do the summons decide, and equal summons make a
  // draw.
  for (const auto& [fallen, summons, foesSummons, end] : cases) {
    Board board({}, {});
    for (int position = 1; position <= fallen; ++position) board.my->getMyCard(position)->setDead(true);
    board.my->setResurrectCards(summons);
    board.enemy->setResurrectCards(foesSummons);
    // The round is set before checkState, which is the call that passes judgement here.
    board.round.setRound(board.round.getFinishRound());
    board.my->checkState();
    ASSERT_TRUE(board.round.isFinish());
    EXPECT_STREQ(board.my->isDraw() ? "draw" : board.my->isWinner() ? "won" : "lost", end);
  }
}

TEST(Fight, WritesItselfDownForReports) {
  GameRound round;
  round.setRound(2);
  // The report is compared with its exact spaces and tabs, and numbers and truth values stand in
  // quotes too.
  const std::string first(16, ' '), next = "," + std::string(17, ' ') + "\t\t";
  EXPECT_EQ(round.ToString(), "{\"GameRound\":{" + first + "\t\t\"round\":\"2\"" + next + "\"countStep\":\"0\"" + next +
                                  "\"finish\":\"False\"" + next + "\"currentTime\":\"0\"" + next +
                                  "\"startTime\":\"0\"" + next + "\"withoutCoolDown\":\"False\"" + next +
                                  "\"finishRound\":\"7\"}}");
  Board board({}, {});
  // A side without a spell writes nothing after the colon. The seed is still 1000, so setting up a
  // board draws no number.
  EXPECT_THAT(board.my->ToString(), HasSubstr("\"spellCard\":" + next + "\"seed\":\"1000\"}}"));
}

TEST(Fight, IsSetUpOnlyWithFullSides) {
  auto store = std::make_shared<CardStore>();
  Deck empty(store);
  EXPECT_THROW(GameManager(empty, empty, 1, 45, 1), std::invalid_argument);
}

TEST(Texts, DescribeSpellsAndCriticals) {
  // Digits in the left-hand text number the values, and the translation may use them in another
  // order: 3 targets and 5 damage come out as "3 по 5". A line without an equals sign stands for
  // itself.
  Loc::AddTable("ru",
                "Наносит 0 урона выбранной любой карте = Урон {0}\nСтоимость: 0 маны = Цена {0}\n"
                "Неизвестное заклинание\nОтражение\nНаносит 0 урона 1 выбранным вражеским картам = {1} по {0}\n"
                "и дополнительно 0 урона случайной вражеской карте = и {0}");
  UserPvpCard card = Fighter("", 0, 0, 7);
  card.setCardId(1);
  UserPvpSpell spell(card, 3, 1, 0);
  EXPECT_EQ(SpellInfo::GetSpellDescription(&spell, true), "Урон 7-50\nЦена 3");
  // An unknown spell gets the general text alone, without the line for its price, although the
  // price is asked for.
  spell.setCardId(99);
  EXPECT_EQ(SpellInfo::GetSpellDescription(&spell, true), "Неизвестное заклинание");
  spell.setCardId(24);
  spell.setTargetsCount(3);
  spell.setAttack(5);
  EXPECT_EQ(SpellInfo::GetSpellDescription(&spell, false), "3 по 5 и 5");
  // The name is put into capitals, which has to work for Cyrillic letters as well, and gets an
  // exclamation mark.
  EXPECT_EQ(Crit::GetCritName("mirror"), "ОТРАЖЕНИЕ!");
  EXPECT_EQ(Crit::GetCritName("none"), "");

  // A level that is not listed gives zeros, and so does a kind whose entry is a plain number
  // instead of a list.
  Crit::SetCritInfo(JSONObject::Parse(R"({"damage":[{"level":2,"bonus":4,"chance":12.5}],"heal":7})"));
  EXPECT_EQ(Crit::GetCritInfo("damage", 2).critValue, 4);
  EXPECT_EQ(Crit::GetCritInfo("damage", 3).critValue, 0);
  EXPECT_EQ(Crit::GetCritInfo("heal", 0).critChance, 0);
}
