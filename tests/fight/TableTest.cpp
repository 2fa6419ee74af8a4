/*
 * Plays fights against the practice server and checks that the table shows what the rules hold.
 * The tests act as a player does, by selecting a card or spell and then a target, and read the
 * outcome from the rules (gm_my and gm_enemy), the card objects and the fight log. Cards and
 * spells of the player are set before a fight begins; the rules of a running fight are changed
 * directly where a test needs a certain blow. Random choices of squads use a fixed seed, so that a
 * failure can be repeated.
 */
#include <gmock/gmock.h>

#include <array>
#include <random>
#include <set>

#include "ArenaWorld.h"
#include "base/Format.h"
#include "base/Utf8.h"
#include "fight/screen/cards/CardController.h"
#include "fight/screen/requests/FightPvPRequest.h"
#include "net/Queue.h"
#include "text/Loc.h"

namespace {

/// Any card that can strike, on the first targets that the table offers.
void Move(UIFight& table) {
  for (int view = 0; view < 4; ++view) {
    UIFightCard& card = *table.card_objects[view];
    if (card.Dead() || !card.Enabled()) continue;
    // The step tells whether the taps made a move, since a card may be selected and still find no
    // target.
    int step = table.CountStep();
    table.OnCardSelect(card);
    // Goes on tapping while the card remains selected, so a card that needs several targets gets
    // them. One that glows is already chosen and is passed over.
    for (const Ref<UIFightCard>& target : table.card_objects)
      if (table.selected_card && target->CanBeTargeted() && !target->Glow()) table.OnCardSelect(*target);
    if (table.CountStep() != step) return;
    // Drops the selection; otherwise the next card would be tapped with this one still chosen.
    table.OnBackgroundClick();
  }
}

// A chance of 100 takes luck out of the critical, so tests can reckon with its value.
void AlwaysHas(UserPvpCard& card, const char* critical, int value) {
  card.setCriticalType(critical);
  card.setCriticalValue(value);
  card.setCriticalChance(100);
}

std::string SumOf(const UIFightLog::PanelData& line) {
  return line.widget->object().Get<UIFightLog_EntrySegment>()->action_sum->PlainText();
}

// Joins both labels of the bubble, so a test need not know on which side the card speaks. Callers
// therefore look for a part of the text.
std::string SaidBy(const UIFightCard& card) {
  return card.show_bubble->speach_text_left->Text() + card.show_bubble->speach_text_right->Text();
}

}  // namespace

/// The table is changed only by what plays on it, step by step; at the end of each move it must be where the rules are,
/// whatever the cards can do.
TEST(FightTable, ShowsWhatTheRulesSayAfterEveryMove) {
  constexpr int kFights = 6, kCards = 93;
  ArenaWorld world;
  std::mt19937 chance(7);
  practice::Player& me = world.Me();
  // Fills up the collection with varied cards: evolution runs from 0 to 10 and quality from 0 to
  // 4. Card 93, for example, gets evolution 5 and quality 3. Cards that the player already has
  // stay as they are.
  for (int id = 1; id <= kCards; ++id)
    if (!me.FindCard(id)) me.cards.push_back({.cardId = id, .level = 8, .evolution = id % 11, .quality = id % 5});
  me.spells = {3};

  int moves = 0;
  for (int fight = 0; fight < kFights; ++fight) {
    std::string squad;
    std::vector<int>& cards = me.SquadById(me.squad).cards;
    cards.assign(4, 0);
    // Draws an id from 1 to 93, stores it in the squad and adds it to the text that a failure
    // prints. The draws are independent, so one squad may hold the same card twice.
    for (int& card : cards) squad += std::to_string(card = 1 + static_cast<int>(chance() % kCards)) + " ";
    Queue("fight", &FightPvPRequest::SendPVPWithBot);
    ASSERT_TRUE(world.RunUntil([] { return StateMachine::State() == GameState::FightPvP; }));
    UIFight& table = world.Table();
    // Lives as long as one pass of the loop, since the handler refers to this fight's table and
    // squad.
    Subscription ends = table.fight_animation->OnFinishAnimation.Subscribe([&] {
      // The end of a fight changes cards that nobody looks at any more.
      if (table.fight_animation->Count() != 1 || table.IsRoundFinished()) return;
      // Reached only when the finishing animation is the last one in the series. Earlier ones
      // leave the table halfway through a move, where it may rightly differ from the rules.
      ++moves;
      EXPECT_TRUE(CardController::CheckField(table, *table.gm_my)) << "move " << moves << " with " << squad;
    });
    bool isOver = false;
    while (!isOver) {
      if (world.CanMove()) Move(table);
      world.Run(0.3);
      isOver = ArenaWorld::IsResultShown();
    }
    world.TakeResult();
    ASSERT_TRUE(world.RunUntil([] { return StateMachine::State() != GameState::FightPvP; }));
  }
  // Guards against passing without having compared anything: six fights must give more than 30
  // checked moves.
  EXPECT_GT(moves, 5 * kFights);
}

TEST(FightTable, ItsBarsFindTheEdgesOfAWindowThatChangedWhileTheyWereAway) {
  ArenaWorld world;
  world.Tap("UIFightWait_v02/locker");
  world.RunUntilState(GameState::FightPvP);
  // Has to come before the turn is awaited, while the bars are still away.
  Window::Resize(640, 1400);
  world.AwaitTurn();
  world.Run(1);
  Ref<Widget> bar = world.Find("UIFight/fight_footer/avatar")->Parent()->widget();
  // ScreenArea is read after the resize, so the bar is held against the new edge.
  EXPECT_NEAR(bar->AreaIn(world.Root()).bottom, UIRoot::First()->ScreenArea().bottom, 10);
}

TEST(FightTable, TellsWhatACardCanDoAtTheEdgeOfAWindowThatHasChanged) {
  ArenaWorld world;
  UIFight& table = world.BeginFight();
  auto choose = [&] { table.OnCardSelect(*table.GetCardObject(1, true)); };
  // The help must have been shown once at the old size and put away again before the window
  // changes; only then does the second choice test whether it finds the new edge.
  choose();
  world.Run(0.5);
  table.OnBackgroundClick();
  world.Run(0.5);
  Window::Resize(640, 1400);
  world.Run(0.5);
  choose();
  world.Run(0.5);
  Ref<Widget> bar = world.Find("UIFight/help_my/sprite")->widget();
  EXPECT_NEAR(bar->AreaIn(world.Root()).bottom, UIRoot::First()->ScreenArea().bottom, 10);
}

TEST(FightTable, TheLogTellsWhatABlowTookWithItsCrit) {
  ArenaWorld world;
  for (practice::Card& card : world.Me().cards) card.evolution = 10;
  world.FindOpponent();
  UIFight& table = world.Table();
  // gm_enemy sees the fight from the opponent's side, so its "my" cards are the ones that the
  // player strikes.
  auto healthOf = [&](int place) { return table.gm_enemy->getMyCard(place)->getCurrentHealth(); };
  int blows = 0;
  while (!ArenaWorld::IsResultShown()) {
    world.Run(0.3);
    if (!world.CanMove()) continue;
    // Taken before the move, because the rules change as soon as the move is made.
    std::array before{healthOf(1), healthOf(2), healthOf(3), healthOf(4)};
    std::size_t lines = table.fight_log->list.size();
    Move(table);
    // No new line means that no move came about, and the last line would belong to an earlier
    // blow.
    if (table.fight_log->list.size() == lines) continue;
    int told = table.fight_log->list.back().value;
    for (int place = 1; place <= 4; ++place) {
      int took = before[place - 1] - healthOf(place);
      if (took <= 0) continue;
      ++blows;
      // A card that survives lost exactly what the log tells. A fallen one can only lose what it
      // had: with 3 health left, a blow of 8 takes 3, so the log may tell more.
      if (healthOf(place) > 0) EXPECT_EQ(told, took);
      else EXPECT_GE(told, took);
    }
  }
  EXPECT_GT(blows, 0);
}

TEST(FightTable, TheLogTellsTheHardestOfSeveralHits) {
  constexpr int kHitsAll = 9;
  ArenaWorld world;
  world.Bring(kHitsAll);
  UIFight& table = world.BeginFight();
  // Makes the first enemy turn almost any blow aside. The log must then take its number from one
  // of the others, or it would tell nothing of the attack.
  AlwaysHas(*table.gm_enemy->getMyCard(1), "resist", 99);
  table.OnCardSelect(*table.GetCardObject(1, true));
  table.OnCardSelect(*table.GetCardObject(1, false));
  ASSERT_FALSE(table.fight_log->list.empty());
  // Makes sure that the last line is about the player's own card and not an answer from the
  // opponent.
  ASSERT_EQ(table.fight_log->list.back().move_data.from, kHitsAll);
  EXPECT_GT(table.fight_log->list.back().value, 0);
}

TEST(FightTable, TheLogNamesTheSecondCardThatABlowStrikes) {
  constexpr int kStrikesTheColumn = 14;
  ArenaWorld world;
  world.Bring(kStrikesTheColumn);
  UIFight& table = world.BeginFight();
  table.OnCardSelect(*table.GetCardObject(1, true));
  table.OnCardSelect(*table.GetCardObject(1, false));
  ASSERT_FALSE(table.fight_log->list.empty());
  // Only one enemy was tapped, so the second target must come from the rules.
  EXPECT_EQ(table.fight_log->list.back().move_data.targets.size(), 2u);
}

TEST(FightTable, TheLogTellsHowCriticalsAndArmourMakeAHit) {
  ArenaWorld world;
  UIFight& table = world.BeginFight();
  // All places are prepared alike, because Move picks the striker and the target itself.
  for (int place = 1; place <= 4; ++place) {
    AlwaysHas(*table.gm_my->getMyCard(place), "damage", 5);
    UserPvpCard& enemy = *table.gm_enemy->getMyCard(place);
    AlwaysHas(enemy, "resist", 2);
    enemy.setCastType(Ability::DamageDecrAttack);
    enemy.setPower(1);
  }
  Move(table);
  const UIFightLog::PanelData& line = table.fight_log->list.back();
  // The critical adds 5; resistance 2 and armour 1 together take 3. The blow before them is
  // therefore value - 5 + 3, or value - 2: a line with value 7 reads 5, +5, -3.
  EXPECT_EQ(SumOf(line), Format("{0} +5 {1} -3 {2}", line.value - 2, utf8text::Lower(Loc::Get("Крит")),
                                utf8text::Lower(Loc::Get("Броня"))));
}

TEST(FightTable, TheLogAddsNothingUpWhenAFinishingStrokeMadeNoUseOfTheCritical) {
  ArenaWorld world;
  UIFight& table = world.BeginFight();
  for (int place = 1; place <= 4; ++place) {
    UserPvpCard& mine = *table.gm_my->getMyCard(place);
    mine.setCastType(Ability::KillIfPower);
    mine.setPower(5);
    AlwaysHas(mine, "damage", 3);
    // Health 1 is below the power of 5, so the finishing ability decides the blow and the critical
    // of 3 has no part in it.
    table.gm_enemy->getMyCard(place)->setCurrentHealth(1);
  }
  Move(table);
  const UIFightLog::PanelData& line = table.fight_log->list.back();
  // The value is the single point of health that was left, and there are no parts to add up.
  EXPECT_EQ(line.value, 1);
  EXPECT_EQ(SumOf(line), "");
}

TEST(FightTable, ASpellThatDrawsItsTargetMarksAndNamesTheOneThatItStruck) {
  constexpr int kFallingStar = 2;
  ArenaWorld world;
  world.Me().spells = {kFallingStar};
  UIFight& table = world.BeginFight();
  FightLog foreseen;
  // Plays the spell beforehand on separate rules built from the server's answer, with a log of
  // their own. This tells whom the draw will hit without touching the fight on the table.
  Fight::FromJSON(world.ServersAnswer(), Player::id)->my.move(0, GameManager::MOVE_ACTION_ATTACK, {1}, foreseen);
  auto hit = std::ranges::find(foreseen, GameManager::ACTION_ATTACK, &StatePvpLog::act);
  ASSERT_NE(hit, foreseen.end());
  // Taps a neighbour of the one that will be struck: target 1 gives place 2, target 4 gives place
  // 1. The tapped card is thus never the right one by chance.
  UIFightCard& tapped = *table.GetCardObject(hit->target % 4 + 1, false);
  table.OnCardSelect(*table.spellBlock);
  table.OnCardSelect(tapped);
  EXPECT_FALSE(tapped.Glow());
  const UIFightLog::PanelData& line = table.fight_log->list.back();
  EXPECT_THAT(line.move_data.targets, testing::ElementsAre(table.GetCardObject(hit->target, false)->ID()));
  EXPECT_EQ(line.value, 5);
}

TEST(FightTable, AFighterBehindAnotherCardDoesNotShineAndSaysWhyItReachesNobody) {
  constexpr int kTreant = 4, kBehind = 3;
  ArenaWorld world;
  world.Bring(kTreant, kBehind);
  world.FindOpponent();
  UIFight& table = world.Table();
  auto isReady = [&](int position) { return table.GetCardObject(position, true)->ready_glow->IsActive(); };
  // Waits until the front card shines. Without this, the card behind could pass simply because no
  // card shines yet.
  ASSERT_TRUE(world.RunUntil([&] { return isReady(1); }));
  EXPECT_FALSE(isReady(kBehind));
  table.OnCardSelect(*table.GetCardObject(kBehind, true));
  ASSERT_TRUE(table.selected_card);
  EXPECT_EQ(table.text_center_animator->usual_text->Text(), "Мешает своя карта впереди");
  // With the blocked card still selected, a tap on an enemy makes the card itself give the reason,
  // in its bubble.
  table.OnCardSelect(*table.GetCardObject(1, false));
  EXPECT_THAT(SaidBy(*table.GetCardObject(kBehind, true)), testing::HasSubstr("Мешает своя карта впереди"));
}

TEST(FightTable, AStunnedCardDoesNotSayThatItHasMoved) {
  ArenaWorld world;
  UIFight& table = world.BeginFight();
  UIFightCard& card = *table.GetCardObject(1, true);
  // Sets the stun in the rules and disables the card by hand, so the refusal can be tested without
  // an opponent who stuns.
  table.gm_my->getMyCard(1)->setStunned(true);
  card.SetEnabled(false);
  table.OnCardSelect(card);
  EXPECT_THAT(SaidBy(card), testing::HasSubstr("больше не хожу"));
}

TEST(FightTable, AHealingSpellSaysThatNobodyIsWounded) {
  constexpr int kPrayer = 6;
  ArenaWorld world;
  world.Me().spells = {kPrayer};
  UIFight& table = world.BeginFight();
  for (int place = 1; place <= 4; ++place) {
    UserPvpCard& card = *table.gm_my->getMyCard(place);
    // Full health on all four places leaves the spell without a target.
    card.setCurrentHealth(card.getHealth());
  }
  table.OnCardSelect(*table.spellBlock);
  table.OnCardSelect(*table.GetCardObject(1, true));
  EXPECT_EQ(table.text_center_animator->usual_text->Text(), "Сейчас некого выбрать");

  // Changes what the card object shows, not the rules. 5 and 3 make up the full 8, so all that is
  // missing was taken by poison and the reason must change.
  table.GetCardObject(1, true)->SetHealth(5, 8, 3);
  table.OnBackgroundClick();
  table.OnCardSelect(*table.spellBlock);
  EXPECT_EQ(table.text_center_animator->usual_text->Text(), "Отнятое ядом не вылечить");
}

TEST(FightTable, WhereACastBringsAnotherSpellTheTableShowsIt) {
  ArenaWorld world("crazy-arena");
  UIFight& table = world.Table();
  std::set<int> own, opponents;
  Subscription ends = table.fight_animation->OnFinishAnimation.Subscribe([&] {
    // As in the test of all moves, compares only when the last animation of a move ends.
    if (table.fight_animation->Count() != 1 || table.IsRoundFinished()) return;
    for (auto [slot, rules] : {std::pair(table.spellBlock, table.gm_my), {table.enemySpellBlock, table.gm_enemy}}) {
      EXPECT_EQ(slot->Spell_ID(), rules->getSpellCard()->getCardId());
      EXPECT_EQ(slot->ManaCost(), rules->getSpellCard()->getMana());
      EXPECT_EQ(slot->Mana(), rules->getMana());
    }
    own.insert(table.spellBlock->Spell_ID());
    opponents.insert(table.enemySpellBlock->Spell_ID());
  });
  // Stops as soon as both sides have shown two different spells within one fight, and gives up
  // after five fights.
  for (int fights = 0; fights < 5 && std::min(own.size(), opponents.size()) < 2; ++fights) {
    // Starts afresh for each fight; otherwise two fights with different first spells would look
    // like a change during one.
    own.clear(), opponents.clear();
    world.FindOpponent();
    world.Tap("autofightButton/button");
    world.RunUntil(ArenaWorld::IsResultShown, 600);
    world.TakeResult();
    world.Settle();
  }
  EXPECT_GT(own.size(), 1);
  EXPECT_GT(opponents.size(), 1);
}

TEST(FightTable, ASpellCanBeChosenAgainAfterARefusal) {
  ArenaWorld world;
  world.Me().spells = {1, 3};
  world.Tap("UIFightWait_v02/locker");
  ASSERT_TRUE(world.RunUntil([] { return StateMachine::State() == GameState::SpellSelectionInFight; }));
  world.Run(2);
  for (int error : {403, 500}) {
    world.server.RefuseNext("/api/pvp/setSpell", error);
    world.Tap("UISpellSelection/choose").Run(2);
    // Only the error 500 leaves a dialog over the selection, which must be closed before the
    // button can be tapped again.
    if (error == 500) world.Tap("UICommonDialog/button_close").Run(1);
  }
  world.Tap("UISpellSelection/choose");
  UIFight& table = world.Table();
  ASSERT_TRUE(world.RunUntil([&] { return table.spellBlock->IsSet(); }, 10));
  EXPECT_EQ(table.spellBlock->Spell_ID(), 1);
  EXPECT_EQ(StateMachine::State(), GameState::FightPvP);
}

TEST(FightTable, WhoTapsOnIntoAFightChoosesNoSpell) {
  ArenaWorld world;
  world.Me().spells = {1, 3, 4};
  world.Tap("UIFightWait_v02/locker");
  const Vec2 scroll = Window::PixelSize() * Vec2{0.55f, 0.46f};  // where the second one's button comes to lie
  auto isChoosing = [] { return StateMachine::State() == GameState::SpellSelectionInFight; };
  // Taps the same spot every 0.35 s, as an impatient player would. A tap counts once the selection
  // is open, so it has to withstand about 20 taps, or 7 seconds, within a limit of 100.
  for (int taps = 0, inSight = 0; taps < 100 && inSight < 20; ++taps, inSight += isChoosing())
    world.PressAt(scroll).Release().Run(0.35);
  EXPECT_TRUE(isChoosing());
  // After a second of rest the same tap does choose. This shows that the spot lies on a button and
  // that the earlier taps were ignored for their haste.
  world.Run(1).PressAt(scroll).Release();
  EXPECT_TRUE(world.RunUntil([&] { return world.Table().spellBlock->IsSet(); }, 10));
}

TEST(FightTable, AutoFightIsOffAfterARefusalAndCanBeSwitchedOnAgain) {
  ArenaWorld world;
  Queue("boss", [] { RequestOf<FightPvPRequest>()->SendBotJoin(3); });
  world.RunUntilState(GameState::FightPvP);
  UIFight& table = world.Table();
  ASSERT_TRUE(world.RunUntil([&] { return table.MyTurn() && !table.waiting_starting; }));
  int step = table.CountStep();
  for (int error : {403, 500}) {
    world.server.RefuseNext("/api/pvp/autoMove", error);
    world.Tap("autofightButton/button");
    // The switch must go back by itself; nobody taps it a second time.
    EXPECT_TRUE(world.RunUntil([&] { return !table.autofightButton->Value(); }, 5)) << error;
    world.Run(1);
    if (error == 500) world.Tap("UICommonDialog/button_close").Run(1);
  }
  // Neither refusal may have moved the fight on, so the next tap starts from the same step.
  EXPECT_EQ(table.CountStep(), step);
  world.Tap("autofightButton/button");
  EXPECT_TRUE(world.RunUntil([&] { return table.CountStep() > step; }, 5));
}

TEST(FightTable, AutoFightPutsTheChosenSpellAwayAndLeavesTheButtonsFree) {
  ArenaWorld world("veteran");
  world.Me().spells = {1};
  UIFight& table = world.BeginFight();
  // Choosing the spell opens the help, which auto fight then has to close.
  table.OnCardSelect(*table.spellBlock);
  world.Run(0.5);
  ASSERT_TRUE(world.IsShown("UIFight/help_my"));
  world.Tap("autofightButton/button").Run(0.5);
  EXPECT_FALSE(world.IsShown("UIFight/help_my"));
  // This tap succeeds only if nothing left over from the choice covers the button.
  world.Tap("UIFight/button_log");
  EXPECT_TRUE(world.RunUntilState(GameState::FightLog));
}
