/*
 * Checks that the animations of a fight end, last as long as they should and leave the table as
 * the rules have it. A test deals a set-up on the stage and either makes a real move, whose log is
 * then played, or hands entries of its own to the fight animation. It then runs the world frame by
 * frame, compares screen and rules, and looks for leftover objects once the effects have faded.
 * Time is the world's clock, so durations can be measured closely.
 */
#include <gmock/gmock.h>

#include <random>

#include "GameWorld.h"
#include "data/CardDescription.h"
#include "data/Player.h"
#include "engine/layout/Layout.h"
#include "engine/scene/Clock.h"
#include "fight/animation/card/AnimationDeath.h"
#include "fight/animation/card/AnimationObjectTremor.h"
#include "fight/animation/card/CardEffects.h"
#include "fight/animation/card/CardMotions.h"
#include "fight/animation/effects/AnimationHealing.h"
#include "fight/animation/unique/UniqueAnimationCard.h"
#include "fight/engine/Playing.h"
#include "fight/screen/table/UIFight.h"
#include "harness/FightStage.h"
#include "ui/toolkit/effects/EchoEffect.h"

namespace {

using Rules = GameManager;

// The stage is built from the world, so it is declared after it. Positions count from 1 on both
// sides.
struct FightEffects : testing::Test {
  GameWorld world;
  FightStage stage{world};

  FightAnimation& Animation() { return *stage.Table().fight_animation; }
  UIFightCard& Own(int position) { return *stage.Table().GetCardObject(position, true); }
  UIFightCard& Other(int position) { return *stage.Table().GetCardObject(position, false); }
  /// An entry from an own card to one of the opponent.
  StatePvpLog Entry(int act, int from, int target, int count) {
    // The actor is an own card and the target one of the opponent's. For something the opponent
    // does to his own cards, tests copy targetUserId into fromUserId.
    return {1, from, Player::id, act, target, stage.rules->enemy.getUserId(), count};
  }

  /// What differs from the rules when the last step comes, before the screen would put it right.
  std::string PlayOut() {
    // This text stays if the finish is never announced, so a stuck animation fails like any other
    // difference. The loop gives up after 600 frames of 0.08, which is 48 seconds.
    std::string found = "it never ends";
    Subscription end = Animation().OnFinishAnimation.Subscribe([&] { found = stage.Differences(); });
    for (int i = 0; i < 600 && Animation().Count() > 0; ++i) world.Frames(1, 0.08);
    return found;
  }
  // Effects may outlive the timeline, so a search for leftovers first waits these 5.2 seconds.
  void LetEffectsFade() { world.Frames(52, 0.1); }
  std::vector<std::string> Effects() {
    std::vector<std::string> names;
    // The collector may hold empty references; those are skipped.
    for (const Ref<Object>& effect : FightAnimation::animations_collector)
      if (effect) names.push_back(effect->name);
    return names;
  }
  /// Seconds from now.
  double TimeUntil(const std::function<bool()>& condition) {
    double begin = Clock::Now();
    world.RunUntil(condition);
    return Clock::Now() - begin;
  }
};

}  // namespace

TEST_F(FightEffects, EveryCardAndSpellPlaysToTheEndAndLeavesWhatTheRulesSay) {
  // Rows run through the cards first and then the spells, so row kCards + 1 is spell 1.
  for (int row = 1; row <= FightStage::kCards + FightStage::kSpells; ++row) {
    bool isCard = row <= FightStage::kCards;
    int id = isCard ? row : row - FightStage::kCards;
    for (bool kills : {false, true}) {
      FightStage::Setup setup = isCard ? FightStage::WithCard(id) : FightStage::WithSpell(id);
      // Each row is played twice, the second time with a health of 1, so that deaths are played as
      // well.
      if (kills) setup.health = 1;
      stage.Deal(setup);
      // Position 0 plays the spell, position 1 the first own card.
      ASSERT_TRUE(stage.Use(isCard ? 1 : 0, !kills)) << row;
      SCOPED_TRACE(std::string(isCard ? "card " : "spell ") + std::to_string(id) + ": " + Short(stage.log, Player::id));
      EXPECT_EQ(PlayOut(), "");
      LetEffectsFade();
      EXPECT_EQ(stage.Leftovers(), "");
    }
  }
}

TEST_F(FightEffects, WholeFightsOfAnyCardsAreShownAsTheRulesHaveThem) {
  // The fixed seed gives the same squads on every run, so a failing fight can be played again by
  // its number.
  std::mt19937 chance(1);
  for (int fight = 1; fight <= 2 * FightStage::kSpells; ++fight) {
    // Every spell gets two fights: fights 1 and 2 have spell 1, fights 3 and 4 spell 2. Each sixth
    // fight is of tournament type 4.
    FightStage::Setup setup{
        .spell = (fight + 1) / 2, .health = 6, .criticalChance = 30, .isHidden = true, .seed = fight};
    setup.tournamentType = fight % 6 == 0 ? 4 : 0;
    for (auto* squad : {&setup.own, &setup.other})
      for (int& id : *squad) id = 1 + static_cast<int>(chance() % FightStage::kCards);
    stage.Deal(setup);
    // A fight also ends when no move is left or the stage refuses one; otherwise the loop would
    // never finish.
    while (!stage.rules->round.isFinish()) {
      std::optional<StatePvpMove> move = FirstMove(stage.OnTurn());
      if (!move || !stage.Play(*move)) break;
      // Each move is played out before the next is chosen, so a difference is reported with the
      // move that caused it.
      std::string differences = PlayOut();
      // The rules don't tell what the turn of the last round does; the screen takes that over afterwards.
      if (stage.rules->round.isFinish()) differences = stage.Differences();
      EXPECT_EQ(differences, "") << "fight " << fight << ": " << Short(stage.log, Player::id);
    }
    LetEffectsFade();
    EXPECT_EQ(stage.Leftovers(), "") << "fight " << fight;
  }
}

TEST_F(FightEffects, EveryTagOfACardHasItsTemplateAndEveryTemplateBuilds) {
  for (int id = 1; id <= FightStage::kCards; ++id) {
    std::string tag = CardDescription::GetTag(id);
    // A card tagged MELEE names its weapon in the second tag; the others name their shot in the
    // first.
    EXPECT_TRUE(tag == "MELEE" ? FightEffect::Exists(FightEffect::kWeapons, CardDescription::GetTag2(id))
                               : FightEffect::Exists(FightEffect::kShots, tag))
        << id;
  }
  stage.Deal({});
  Object &from = Own(1).object(), &to = Other(1).object();
  // Plays every template there is, also those that no card asks for. Building them is what would
  // bring up mistakes in a layout.
  for (const std::string& tag : Layout::Templates(FightEffect::kShots)) Animation().shooting_range->Play(tag, from, to);
  for (const std::string& tag : Layout::Templates(FightEffect::kEnchants)) Animation().enchant_range->Play(tag, to);
  for (const std::string& tag : Layout::Templates(FightEffect::kWeapons)) Animation().hard_range->Play(tag, from, to);
  world.Frames(60, 0.1);
  EXPECT_THAT(Layout::Mistakes(), testing::IsEmpty());
  EXPECT_EQ(stage.Leftovers(), "");
}

TEST_F(FightEffects, InAVolleyEachCardReactsWhenItsShotArrivesAndTheTurnPassesLast) {
  stage.Deal(FightStage::WithCard(2));
  StatePvpLog critical = Entry(Rules::ACTION_ATTACK, 1, 1, 5), guard = Entry(Rules::ACTION_PROTECT, 1, 3, 0);
  critical.critical.push_back({Player::id, 1, 2, AbilityOf("damage")});
  // The opponent's card 3 protects itself, so he is the one who acts in this entry.
  guard.fromUserId = guard.targetUserId;
  Animation().PlayAnimations(
      {critical, guard, Entry(Rules::ACTION_ATTACK, 1, 3, 2), Entry(Rules::ACTION_CHANGE_TURN, 0, 0, 0)});

  EXPECT_NEAR(TimeUntil([&] { return !Effects().empty(); }), 0.5, 0.05) << "the stars shine first";
  // All three entries with an effect start together, in the order of the log; the change of turn
  // adds none.
  EXPECT_THAT(Effects(), testing::ElementsAre("SHIELD_PROTECTION", "FURY_RANGE", "FURY_RANGE"));
  Ref<Object> shot = FightAnimation::animations_collector.back();
  // Stops at whichever comes first, the loss of health or the impact. If the health fell before
  // the shot arrived, the impact would still be inactive and the next check would fail.
  world.RunUntil([&] { return Other(3).Health() != 14 || shot->Find("impact")->IsActive(); });
  EXPECT_TRUE(shot->Find("impact")->IsActive());
  // Both began with 14: 14 - 5 leaves 9 and 14 - 2 leaves 12.
  EXPECT_EQ(Other(1).Health(), 9);
  EXPECT_EQ(Other(3).Health(), 12);
  EXPECT_TRUE(Other(1).object().FindBelow("TEXT_VALUE_DAMAGE_CRIT"));
  EXPECT_TRUE(Other(3).object().Find("ENCHANT_BLOCK"));
  EXPECT_FALSE(Other(1).object().Find("ENCHANT_BLOCK"));
  // The turn is still ours at the impact and may pass only after it, although its entry was handed
  // over with the shots.
  EXPECT_TRUE(FightFacts::TurnWeSeeMy);
  world.RunUntil([] { return !FightFacts::TurnWeSeeMy; }, 0.3);
  // The attack on the guarded card must not raise a second shield.
  EXPECT_EQ(std::ranges::count(Effects(), "SHIELD_PROTECTION"), 1);
}

TEST_F(FightEffects, ActionsHoldTheTimelineAsLongAsTheyShould) {
  const struct {
    int card, act, count;
    double seconds;
  } cases[] = {
      {7, Rules::ACTION_ATTACK, 1, 0.8},       {7, Rules::ACTION_KILL, 14, 1.1},
      {71, Rules::ACTION_ATTACK, 1, 0.6},      {71, Rules::ACTION_UNSHIELD, 0, 2.3},
      {7, Rules::ACTION_HEAL_CARD, 1, 1.3},    {7, Rules::ACTION_RESIST_DAMAGE, 1, 0},
      {7, Rules::ACTION_RESPAWN_CARD, 5, 0},   {23, Rules::ACTION_STUN_CARD, 0, 0},
      {7, Rules::ACTION_SWITCH_STATS, 3, 1.0}, {1, Rules::ACTION_ATTACK, 1, 1.0},
      {13, Rules::ACTION_ATTACK, 1, 1.1},      {9, Rules::ACTION_ATTACK, 1, 1.5},
  };
  for (auto [card, act, count, seconds] : cases) {
    stage.Deal(FightStage::WithCard(card));
    Animation().PlayAnimations({Entry(act, 1, 1, count)});
    // The fixed delay after all animations is taken off, which leaves the time of the action
    // itself.
    double took = TimeUntil([&] { return !Animation().IsPlaying(); }) - Animation().DelayAfterAnimations();
    EXPECT_NEAR(took, seconds, 0.07) << "card " << card << ", action " << act;
  }
}

TEST_F(FightEffects, APhoenixLiesInItsGraveUntilItRises) {
  stage.Deal({.other = {48, 50, 3, 43}});
  Other(1).SetSkill(1);
  StatePvpLog rises = Entry(Rules::ACTION_RESPAWN_CARD, 1, 1, 5);
  rises.fromUserId = rises.targetUserId;
  // The second death lies between the first one and the rising, so the grave has to last while
  // another entry plays.
  Animation().PlayAnimations({Entry(Rules::ACTION_KILL, 1, 1, 14), Entry(Rules::ACTION_KILL, 1, 2, 14), rises});
  world.RunUntil([&] { return Other(2).Dead(); });
  EXPECT_TRUE(Other(1).object().Find("grave"));
  EXPECT_THAT(Effects(), testing::Contains("TORNADO")) << "of the storm spirit";
  world.RunUntil([&] { return Other(1).object().Find("ENCHANT_DRAGON") != nullptr; });
  EXPECT_FALSE(Other(1).object().Find("grave"));
  // The grave is gone as soon as the dragon appears, but the card counts as dead for two more
  // seconds.
  EXPECT_NEAR(TimeUntil([&] { return !Other(1).Dead(); }), 2, 0.05);
}

TEST_F(FightEffects, AKilledCopyIsItselfAgainUnlessItWillRise) {
  for (int copied : {45, 48}) {
    stage.Deal({.other = {26, 45, 3, 43}});
    StatePvpLog change = Entry(Rules::ACTION_CHANGE_CARD, 1, 2, 1);
    change.fromUserId = change.targetUserId;
    // The copied id travels in count2. No 48 stands in this squad, so the second case can't get it
    // from a neighbour.
    change.count2 = copied;
    Animation().PlayAnimations({change, Entry(Rules::ACTION_KILL, 1, 1, 14)});
    world.RunUntil([&] { return Other(1).Dead(); });
    // A copy of 45 loses everything it took over when it dies. A copy of 48 keeps the id and the
    // skill, since it needs both to rise.
    EXPECT_EQ(Other(1).Data()->change_card_id, copied == 48 ? 48 : 0);
    EXPECT_EQ(Other(1).GetUniqueId(), copied == 48 ? 48 : 0);
    EXPECT_EQ(Other(1).Skill(), copied == 48 ? 1 : 0);
  }
}

TEST_F(FightEffects, AMoveQueuedBehindASwapHitsTheCardThatWillStandThere) {
  stage.Deal(FightStage::WithSpell(17));
  // No frame runs between the three moves, so the later ones are queued while the swap has yet to
  // be shown. They must find their cards by where these will stand, not by where they are now.
  ASSERT_TRUE(stage.Use(0));
  ASSERT_TRUE(stage.Use(1));
  ASSERT_TRUE(stage.Use(1));
  world.RunUntil([&] { return stage.Table().table_root->GetBelow<EchoSprite>(false) != nullptr; });
  EXPECT_EQ(PlayOut(), "");
}

TEST_F(FightEffects, RestoringOrLeavingAtAnyFrameLeavesNothingBehind) {
  const struct {
    FightStage::Setup setup;
    int position;
  } moves[] = {{{.spell = 17}, 0}, {{.spell = 12}, 0}, {{.own = {14, 1, 3, 43}, .health = 1, .isHidden = true}, 1}};
  enum class Cut { Restore, NewFight, Hide };
  // Every move is cut short in three ways, and for each way at every frame: the number of frames
  // grows by one until the animation has ended before the cut.
  for (const auto& [setup, position] : moves)
    for (Cut cut : {Cut::Restore, Cut::NewFight, Cut::Hide})
      for (int frames = 0;; ++frames) {
        // Each pass starts from a fresh deal, since the last one changed the table.
        stage.Deal(setup);
        ASSERT_TRUE(stage.Use(position));
        world.Frames(frames, 0.1);
        if (!Animation().IsPlaying()) break;
        SCOPED_TRACE(testing::Message() << "spell " << setup.spell << ", cut " << int(cut) << ", frame " << frames);
        if (cut == Cut::Restore) {
          stage.Table().RestoreFight(stage.rules, "");
          world.Frames(15, 0.1);
        } else {
          stage.Table().object().SetActive(false);
          // The new fight is dealt while the table is hidden, so it must not depend on running
          // frames.
          if (cut == Cut::NewFight) stage.Deal(setup);
          stage.Table().object().SetActive(true);
          world.Frames(2);
        }
        // A failed ASSERT leaves the test at once, which also ends the open loop over the frames.
        ASSERT_EQ(stage.Leftovers() + stage.Differences(), "");
        // Another move must still play to its end, which shows that the cut left no queue or flag
        // that blocks the table.
        ASSERT_TRUE(stage.Use(2));
        ASSERT_EQ(PlayOut(), "");
      }
}

TEST_F(FightEffects, ShotsAndWeaponsPlayOnAnotherScreenWhileTheTableIsHidden) {
  stage.Deal({});
  // The effects get a parent outside the table, so they must run although the table's own objects
  // are inactive.
  stage.Table().object().SetActive(false);
  Object& raid = UIRoot::First()->object().AddChild("raid");
  Object &hero = raid.AddChild("hero"), &boss = raid.AddChild("boss");
  boss.position = {300, 0};
  bool hasArrived = false;
  Animation().shooting_range->Play({.type = "ARROW",
                                    .start_point = hero,
                                    .finish_point = boss.position,
                                    .finish_action = [&] { hasArrived = true; },
                                    .container = raid});
  Animation().hard_range->Play("HARD_AXE", hero, boss);
  Animation().hard_range->Play("HARD_SPOON", hero, boss);
  // The boss lies straight to the right, and the weapon has turned towards him by -90.
  EXPECT_NEAR(raid.Find("HARD_AXE")->rotation.z, -90, 0.1);
  // The hero moves after the weapons have started; the axe has to follow him to 100 instead of
  // staying at 0.
  hero.position = {100, 0};
  world.Run(0.5);
  EXPECT_TRUE(hasArrived);
  EXPECT_NEAR(raid.Find("HARD_AXE")->position.x, 100, 1);
  world.Frames(45, 0.1);
  // Just the hero and the boss remain; shot and weapons have removed themselves.
  EXPECT_EQ(raid.ChildCount(), 2);
}

/// A ball of fire may strike any card and a touch of light heal any: what counts is what it does, not to whom.
TEST_F(FightEffects, AFrameSaysWhatTheSpellWouldDoToTheCard) {
  // More red than green in the frame means harm; the frame must be active, or its colour would say
  // nothing.
  auto isRed = [&](UIFightCard& card) {
    EXPECT_TRUE(card.glow_target->IsActive());
    Color frame = card.glow_target->widget()->color;
    return frame.r > frame.g;
  };
  for (auto [spell, harms] : {std::pair(1, true), std::pair(9, false)}) {
    stage.Deal(FightStage::WithSpell(spell));
    stage.Table().OnCardSelect(*stage.Table().spellBlock);
    // Both sides are checked with the same expectation, so a frame coloured by friend or foe would
    // fail for one of them.
    EXPECT_EQ(isRed(Own(1)), harms) << "spell " << spell;
    EXPECT_EQ(isRed(Other(1)), harms) << "spell " << spell;
  }
}

TEST_F(FightEffects, ATapWhileAMoveStillPlaysCountsAfterIt) {
  stage.Deal(FightStage::WithSpell(1));
  ASSERT_TRUE(stage.Use(0));
  UIFight& table = stage.Table();
  table.OnCardSelect(Own(1));
  // The tap is not taken while the move plays, but it isn't lost either: once the animation is
  // over it selects the card without a second tap.
  EXPECT_EQ(table.selected_card, nullptr);
  world.RunUntil([&] { return !Animation().IsPlaying(); });
  world.Frames(2);
  EXPECT_EQ(table.selected_card.get(), &Own(1));
}

TEST_F(FightEffects, ACardThatCannotReachSaysItsOwnNumber) {
  constexpr int kStrength = 17;
  stage.Deal(FightStage::WithCard(1));
  // The number is changed on the card that speaks and on no other, so a bubble quoting another
  // card would lack the 17.
  Own(1).card_data->damage = kStrength;
  stage.Table().OnCardSelect(Own(1));
  stage.Table().OnCardSelect(Other(4));
  const ShowBubble& bubble = *Own(1).show_bubble;
  // The text may stand in either of the two labels, so both are joined before the search.
  std::string said = bubble.speach_text_left->Text() + bubble.speach_text_right->Text();
  EXPECT_THAT(said, testing::HasSubstr(std::to_string(kStrength)));
}

TEST_F(FightEffects, TheLastTargetGlowsWhileTheMovePlays) {
  stage.Deal({});
  Other(1).SetGlow(true);
  ASSERT_TRUE(stage.Use(1));
  stage.Table().ClearSelectedCards(true);
  // By now the glow of the selection is off, while the red one still marks the target of the
  // running move.
  world.Run(0.4);
  EXPECT_FALSE(Other(1).Glow());
  EXPECT_TRUE(Other(1).glow_red->IsActive());
  world.RunUntil([&] { return !Other(1).glow_red->IsActive() && !AnimationSeries::AnimationInProcess; }, 5);
}

TEST_F(FightEffects, TwoChangesOfAttackInARowEndInTheColourOfTheLast) {
  stage.Deal({});
  int base = Own(1).Attack();
  Color plain = Own(1).damage_value->color;
  Own(1).SetAttackAnimated(base + 2);
  world.Run(0.1);
  // The second change begins 0.1 seconds after the first, which may still be running. The attack
  // is back at its base, so a late step of the first must not leave its colour behind.
  Own(1).SetAttackAnimated(base);
  world.Run(0.6);
  EXPECT_EQ(Own(1).damage_value->color, plain);
}

TEST_F(FightEffects, ThoseThatNoMovePlaysEndWhereTheyShould) {
  stage.Deal({});
  // The move below changes the default position of card 3 for good, so the old one is kept to be
  // restored before the search for leftovers.
  Vec2 home = Own(3).object().position;
  // These animations are started directly on their objects, without a log, and run at the same
  // time on different cards where possible.
  Own(1).object().Add<AnimationHardKick>().Play(Own(1), Other(1));
  Own(2).object().Add<AnimationChangeCardArt>().Play(Own(1), Own(2));
  Own(3).object().Add<AnimationObjectMove>().Play(Own(3), {5, 5});
  Animation().object().Add<FightSprayRange>().Play(Own(4).object(), Other(4).object(), "SPRAY_FIRE", false);
  AnimationDeath::AddTo(Other(1)).replay = true;
  AnimationSideJump::Play(Other(2).object());
  AnimationHealing::Play(Other(2).object());
  auto& tremor = Other(3).object().Add<AnimationObjectTremor>();
  tremor.Play();
  Own(1).object().Add<UniqueAnimationCard5>().Play(Own(1), Other(1), *Animation().shooting_range);
  world.Run(0.3);
  // After 0.3 seconds the effects must still be there; other names may be among them, so a
  // superset is enough.
  EXPECT_THAT(Effects(), testing::IsSupersetOf({"SPRAY_FIRE", "healing", "ARROW"}));
  EXPECT_NE(Other(3).object().position, Other(3).DefaultPosition());
  tremor.Stop();
  LetEffectsFade();
  // Card 2 has taken over the art of card 1, and the death has really left its card dead.
  EXPECT_EQ(Own(2).art_top_sprite->Art(), Own(1).art_top_sprite->Art());
  EXPECT_TRUE(Other(1).Dead());
  EXPECT_EQ(Own(3).DefaultPosition(), (Vec2{5, 5}));
  Own(3).SetDefaultPosition(home);
  EXPECT_EQ(stage.Leftovers(), "");
}

TEST_F(FightEffects, AnAlchemistWhoDiesWithHisModelChangesFirst) {
  stage.Deal({.other = {26, 45, 3, 43}});
  StatePvpLog change = Entry(Rules::ACTION_CHANGE_CARD, 1, 2, 1);
  change.fromUserId = change.targetUserId;
  StatePvpLog alchemistDies = Entry(Rules::ACTION_KILL, 1, 1, 14), modelDies = Entry(Rules::ACTION_KILL, 1, 2, 14);
  // When the alchemist at position 1 dies as well, his change is moved ahead of both deaths. If
  // the model alone dies, the log keeps its order and the death stays first.
  EXPECT_EQ(Animation().AOEDieAlchimistLogChange({modelDies, change, alchemistDies}).front().act, change.act);
  EXPECT_EQ(Animation().AOEDieAlchimistLogChange({modelDies, change}).front().act, modelDies.act);
}

TEST_F(FightEffects, AReplayShowsTheEmotesOfEachStep) {
  stage.Deal({.isHidden = true});
  ArrangedFacts::running.fightView.isPlayback = true;
  FightEmotionsPlayback::Add(1, 7, true);
  auto widgetsShown = [&] { return stage.Table().fight_emotions->object().GetAllBelow<Widget>(false).size(); };
  // The emote is recognised by a growing number of widgets below the emotes panel, so they are
  // counted before the entry plays.
  std::size_t before = widgetsShown();
  Animation().PlayAnimations({Entry(Rules::ACTION_ATTACK, 1, 1, 1)});
  EXPECT_NEAR(TimeUntil([&] { return widgetsShown() > before; }), 1, 0.1);
  // The cards were dealt hidden; the attack in the replay has uncovered its target.
  EXPECT_FALSE(Other(1).Hidden());
}

TEST(FightTournament, ChangesCardsByItsKind) {
  const struct {
    int type, range, health, attack;
  } cases[] = {{3, 1, 7, 5}, {2, 1, 10, 8}, {1, 1, 10, 5}, {1, 2, 10, 8}, {4, 2, 10, 5}};
  for (auto [type, range, health, attack] : cases) {
    UserPvpCard card;
    card.setBaseRange(range);
    card.setCurrentHealth(10);
    card.setAttack(5);
    FightAnimation::TournamentCardFix(card, type);
    EXPECT_EQ(card.getCurrentHealth(), health) << type;
    EXPECT_EQ(card.getAttack(), attack) << type;
  }
}
