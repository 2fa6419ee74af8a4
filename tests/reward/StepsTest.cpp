/*
 * Plays single reward steps on the real reward panel inside a simulated game and checks what the
 * player would see after taps and elapsed time. StageWorld queues the step under test, then a
 * delegate that raises isThrough, then a very long wait that keeps the queue from running empty.
 * Steps added to the screen before Play run ahead of that step. The tests alternate input with Run
 * or Frames and read isThrough to learn whether the step has let go of the queue. Collection,
 * league and panel data are reached as static state, so they are set up before the step starts.
 */
#include <gmock/gmock.h>

#include "app/hud/CommonPanelHeader.h"
#include "app/hud/HeaderResources.h"
#include "cards/collection/info/UIBigCardInfo.h"
#include "data/Player.h"
#include "engine/system/Window.h"
#include "engine/widgets/Touch.h"
#include "practice/Player.h"
#include "reward/screen/UIReward_v03.h"
#include "reward/steps/StageWidgets.h"
#include "reward/steps/Steps.h"
#include "reward/widgets/UIDeck.h"
#include "shell/StateMachine.h"
#include "tests/GameWorld.h"
#include "text/Loc.h"
#include "ui/toolkit/labels/IntLabel.h"

namespace {

/// Plays single steps on the reward screen, which stays open after them.
struct StageWorld : GameWorld {
  UIReward_v03& screen = *PanelOf<UIReward_v03>();
  bool isThrough = false;

  StageWorld() : GameWorld("veteran") { screen.Set(std::make_shared<RewardData>()); }

  template <class Step, class... Args>
  void Play(Args... args) {
    screen.Add<Step>(args...);
    screen.Add<RA_Delegate>([this] { isThrough = true; });
    screen.Add<RA_Wait>(999999.f, false);
    StateMachine::SetState(GameState::RewardTemp);
    screen.StartReward();
  }
  void TapStage() { Tap("UIReward_v03/tap"); }
  UICardBase& Face() { return *screen.card_floating->card_big; }
  /// Between the numbers of the last row and the line that asks for a tap.
  float RoomAboveHint() {
    const Label& hint = *screen.tap_hint->Get<Label>();
    const Label& number = *screen.rewards_controller->particle_rewards.back()->value;
    // Both areas are taken in the screen's own space, where y grows upwards. The result is the
    // number's lower edge less the top of the hint's line, so it is positive while the two stay
    // apart.
    return number.AreaIn(screen.object()).bottom - hint.AreaIn(screen.object()).Middle().y - hint.FontSize() / 2.f;
  }

  /// The veteran has the cards 1 to 12.
  static CardPtr Card(int id) {
    auto card = std::make_shared<RewardCard>();
    card->id = id;
    card->level = 1;
    card->is_new = id > 12;
    return card;
  }
  /// Of the cards 1 to `kinds`.
  static std::vector<CardParticleData> Shards(int kinds) {
    std::vector<CardParticleData> shards(kinds);
    for (int i = 0; i < kinds; ++i) shards[i].cardId = i + 1, shards[i].count = 5;
    return shards;
  }
};

}  // namespace

// The card joins the collection while it still lies on its back. The first tap turns it. The
// second comes after 1.5 seconds and is neither obeyed nor remembered, since the step is still
// there at 2.5. The third ends it.
TEST(RewardSteps, ANewCardWaitsOnItsBackAndIsLookedAtForTwoSeconds) {
  StageWorld world;
  world.Play<RA_CardExp>(world.Card(13));
  world.Run(3);
  EXPECT_TRUE(DataPool::MyCards.GetCard(13));
  EXPECT_FALSE(world.Face().IsActive());

  world.TapStage();
  world.Run(1.5);
  EXPECT_TRUE(world.Face().IsActive());
  world.TapStage();
  world.Run(1);
  EXPECT_FALSE(world.isThrough);
  world.TapStage();
  world.Frames(2);
  EXPECT_TRUE(world.isThrough);
}

struct CardOfShards : testing::TestWithParam<int> {};

TEST_P(CardOfShards, EndsWholeHoweverItIsHurried) {
  StageWorld world;
  CardPtr card = world.Card(17);
  card->currentParticles = 4;
  world.Play<RA_CardFromParticles>(card);
  for (int tap = 0; tap < GetParam(); ++tap) world.TapStage();
  // Long enough for a timer of an earlier stage to fire, which would end the step without the tap
  // that it has to wait for.
  world.Run(7);

  EXPECT_FALSE(world.isThrough) << "a timer that a tap has replaced went off";
  EXPECT_FALSE(world.Face().IsUnassembled());
  EXPECT_FALSE(world.screen.assemble_card_particle->particle->IsActive());
  EXPECT_EQ(world.screen.top_tape->my_text->Text(), Loc::Get("Новая карта!"));
  world.TapStage();
  world.Frames(2);
  EXPECT_TRUE(world.isThrough);
}

INSTANTIATE_TEST_SUITE_P(Taps, CardOfShards, testing::Values(1, 2, 3, 6));

TEST(RewardSteps, AGemWithMoreShardsThanItNeedsIsChosenAndPutTogether) {
  StageWorld world;
  std::vector<GemData> gems{{1, 1, 3, false}, {2, 0, 3, false}};
  gems[1].stock = 25;
  std::vector<int> slots;
  // Answers inside the call itself, so the step must cope with a reply that comes before the pick
  // returns.
  GemPick pick = [&](int slot, const auto& onAnswer) {
    slots.push_back(slot);
    onAnswer(true);
  };
  world.Play<RA_ChooseGem>(gems, pick);
  world.TapStage();
  world.Run(1);
  EXPECT_FALSE(world.IsShown("gemChoice1/shardsLabel"));
  EXPECT_TRUE(world.IsShown("gemChoice2/shardsLabel"));
  world.Tap("gemChoice2/button");
  world.Run(6);
  EXPECT_THAT(slots, testing::ElementsAre(2));
  EXPECT_TRUE(world.screen.gem_floating->art->IsActive());
  EXPECT_TRUE(world.Run(2).IsShown("tap_hint"));
  world.TapStage();
  world.Frames(2);
  EXPECT_TRUE(world.isThrough);
}

TEST(RewardSteps, ANewCardBackAsksForTheTapThatTakesIt) {
  StageWorld world;
  world.Play<RA_CardBack>(4);
  EXPECT_TRUE(world.Run(2).IsShown("tap_hint"));
  world.TapStage();
  EXPECT_FALSE(world.Frames(2).IsShown("tap_hint"));
  world.Run(2);
  EXPECT_TRUE(world.isThrough);
}

TEST(RewardSteps, TheShardsToChooseScrollBehindAnEdgeThatStays) {
  StageWorld world;
  world.Play<RA_ChooseParticle>(world.Shards(12));
  world.Run(1);
  ScrollView& scroll = *world.screen.particle_selector->scroll;
  // Gives the upper edge of the clip in the parent's space, so it would move if the drag shifted
  // the scroll object itself instead of its content.
  auto edge = [&] { return scroll.object().LocalTransform().Apply({0, scroll.object().panel()->ClipArea().top}).y; };
  const float before = edge();
  world.Drag("particle_selector/shards5", {0, 200}).Run(1);
  EXPECT_GT(scroll.Part(), 0.1);
  EXPECT_NEAR(edge(), before, 1);
}

TEST(RewardSteps, TheHintToTapKeepsOffTheNumbersOfASecondLineAndOffTheHomeBar) {
  StageWorld world;
  Window::Resize(640, 1386);
  world.Run(0.5);
  world.Play<RA_ResourcesUnderSplash>(RewardResources{.particles = world.Shards(4)});
  world.Run(3);
  EXPECT_GT(world.screen.tap_hint->Get<Label>()->AreaIn(world.Root()).bottom,
            UIRoot::First()->ScreenArea().bottom + 35);

  Window::Resize(640, 1136);  // the phone is folded meanwhile
  world.Run(0.5);
  EXPECT_GT(world.RoomAboveHint(), 0);
}

TEST(RewardSteps, TheHintToTapStaysOffTheNextRowWhenTheFormerOneLands) {
  StageWorld world;
  // Queued ahead of the row that Play adds, so the taps hurry this one and the checks at the end
  // see the second.
  world.screen.Add<RA_ResourcesUnderSplash>(RewardResources{.particles = world.Shards(4)});
  world.Play<RA_ResourcesUnderSplash>(RewardResources{.particles = world.Shards(4)});
  world.Run(3).Tap("UIReward_v03/tap").Run(0.3).Tap("UIReward_v03/tap").Run(3);
  EXPECT_TRUE(world.IsShown("tap_hint"));
  EXPECT_GT(world.RoomAboveHint(), 0);
}

TEST(RewardSteps, TheListOfSkippedChestsHoldsTheShardsThatCompleteAGem) {
  StageWorld world;
  RewardData data;
  GemData shards{1, 0, 3, false};
  shards.stock = 8;
  data.boosters.emplace_back().gems_combined = {shards};
  world.Play<RA_ScrollableResourceList>(data, 0, world.screen.new_chest_splash, "", false);
  world.Run(2);
  EXPECT_FALSE(world.isThrough);
  // The list shows the 3 shards that were won, not the stock of 8.
  EXPECT_EQ(world.Text("listRoot/value"), "3 шт.");
}

TEST(RewardSteps, TheHeaderCountsATappedThroughRowOnce) {
  StageWorld world;
  IntLabel& silver = *CommonPanelHeader::Instance()->headerResources->silverLabel;
  const int before = silver.Value();
  RewardResources won{.silver = 100, .particles = {CardParticleData()}};
  won.particles[0].cardId = 5;
  won.particles[0].silverBonus = 30;
  // The panel's copy grows first, by 100 silver plus the 30 that the shards bring as a bonus, and
  // the player's silver is then set to the same sum. The header has to arrive at it through the
  // row alone.
  world.Me().silver = PanelData::current.silver += 130;
  world.Play<RA_ResourceFromChest>(won);
  world.TapStage();
  world.TapStage();
  world.Run(0.7);
  EXPECT_TRUE(world.isThrough);
  EXPECT_EQ(silver.Value(), before + 130);
  // Gives tokens still in flight time to land; they must not add their silver again after the taps
  // have settled the row.
  world.Run(3);
  EXPECT_EQ(silver.Value(), before + 130);
}

TEST(RewardSteps, TokensOfARowOfAnyLengthStayOnTheScreenAndApart) {
  for (int count = 1; count <= 14; ++count) {
    // Places are centres measured from the middle of a stage 640 wide, and 192 is a token's width
    // at scale 1. At a scale of 0.5 a token is 96 wide, so its centre may lie up to 272 from the
    // middle.
    const float width = 192 * UIRewardsController::SlotScale(count);
    for (int i = 0; i < count; ++i) {
      Vec2 place = UIRewardsController::SlotPlace(i, count), next = UIRewardsController::SlotPlace(i + 1, count);
      EXPECT_LE(std::abs(place.x) + width / 2, 320) << i << " of " << count;
      // Neighbours are compared only within one line; the place computed beyond the last token is
      // not used.
      if (i + 1 < count && next.y == place.y) EXPECT_GE(next.x - place.x, width) << i << " of " << count;
    }
  }
}

TEST(RewardSteps, APickIsShownOnceItIsTakenAndKeepsItsLevelWhenItDoesNotRise) {
  StageWorld world;
  const int level = DataPool::MyCards.GetCard(3)->level;
  OnAnswer answer;
  // Keeps the reply for later, so that the test can see the card stay hidden until the answer is
  // given.
  CardPick pick = [&](const CardPtr&, OnAnswer onAnswer) { answer = std::move(onAnswer); };
  world.Play<RA_ChooseCardFromSelector>(pick, RewardCards{world.Card(2), world.Card(3)});
  world.Run(1.5);
  world.Tap("choice2/btn_choose").Run(2);
  EXPECT_FALSE(world.Face().IsActive());
  answer(true);
  world.Run(2);
  EXPECT_TRUE(world.Face().IsActive());
  EXPECT_EQ(DataPool::MyCards.GetCard(3)->level, level);
  world.TapStage();
  world.Frames(2);
  EXPECT_TRUE(world.isThrough);
}

TEST(RewardSteps, APickWhoseAnswerIsLostHoldsNobodyForLong) {
  StageWorld world;
  world.Play<RA_ChooseCardFromSelector>(CardPick([](auto&&...) {}), RewardCards{world.Card(2), world.Card(3)});
  world.Run(1.5);
  // Nine seconds after the choice a tap still does nothing. Two seconds later the step has stopped
  // waiting for the answer, and a tap ends it.
  world.Tap("choice2/btn_choose").Run(9);
  world.TapStage();
  world.Frames(2);
  EXPECT_FALSE(world.isThrough);
  world.Run(2);
  world.TapStage();
  world.Frames(2);
  EXPECT_TRUE(world.isThrough);
}

TEST(RewardSteps, TheCardsThatShowAfterSwappingAreSent) {
  StageWorld world;
  world.server.Answer("/api/shop/special_sale_reward", "{}");
  // Card 1 is swapped for 2, the empty choice sends nothing and the last pair is left at 4, hence
  // [2,4]. If the hasty second press counted, card 1 would be sent instead.
  world.Play<RA_Replacements>(
      std::vector<RewardChoose>{{{world.Card(1), world.Card(2)}}, {}, {{world.Card(4), world.Card(5)}}});
  world.Run(1.5);
  Vec2 finger = Window::SceneToPixel(world.Find("swap1/button_replace")->WorldPosition());
  world.PressAt(finger).Release().Run(0.4);
  world.PressAt(finger).Release().Run(1.5);  // too soon to have seen the other card
  EXPECT_FALSE(world.isThrough);
  EXPECT_FALSE(world.IsShown("swap1/button_replace"));
  world.Tap("replacement_card_controller/beside");
  world.RunUntilIdle();
  EXPECT_THAT(world.server.LastAsked("/api/shop/special_sale_reward").form,
              testing::Contains(testing::Pair("cardsIds", "[2,4]")));
}

TEST(RewardSteps, AResultWithoutALeagueLeavesThePlayersLeagueAlone) {
  StageWorld world;
  // The league is static, and the empty reward that StageWorld sets carries none to put in its
  // place.
  Player::league = {.id = 12, .stars = 3, .stars_max = 4};
  world.Play<RA_SplashPvP>(true);
  world.Run(3);
  EXPECT_EQ(Player::league.id, 12);
  EXPECT_EQ(Player::league.stars, 3);
  EXPECT_TRUE(world.isThrough);
}

TEST(RewardSteps, ALevelUpPlaysOnTheBigCardAndHandsBackToTheReward) {
  StageWorld world;
  // A copy, because the step raises the level of the collection's own entry.
  const DataPool::CardDataShort before = *DataPool::MyCards.GetCard(2);
  auto card = std::make_shared<RewardCard>(before, true, before.level + 1);
  world.Play<RA_CardLevelUp>(card);
  world.Run(1);
  EXPECT_TRUE(ShownPanelOf<UIBigCardInfo>());
  EXPECT_EQ(DataPool::MyCards.GetCard(2)->level, before.level + 1);
  // The big card's panel is open over the reward, so touches are reported at a point instead of on
  // a named object. The frame between down and up lets the press register, and ten rounds keep a
  // stuck step from looping for ever.
  for (int tap = 0; tap < 10 && !world.isThrough; ++tap) {
    world.Run(2);
    Touch::ReportDown({320, 1000});
    world.Frames(1);
    Touch::ReportUp({320, 1000});
    world.Run(1);
  }
  EXPECT_TRUE(world.isThrough);
  EXPECT_FALSE(ShownPanelOf<UIBigCardInfo>());
  EXPECT_TRUE(ShownPanelOf<UIReward_v03>());
}

TEST(RewardWidgets, AMovementWithTwoCurvesFollowsEachAndNeedsBoth) {
  StageWorld world;
  auto& way = UIRoot::First()->object().AddChild("thrown").Add<TweenXY>();
  way.SetEnabled(false);
  way.To = {100, 100};
  way.MoveX = Curve({{0, 0, 1, 1}, {1, 1, 1, 1}});
  way.PlayFromStart();
  EXPECT_FALSE(way.IsPlaying());

  // Keys hold time, value, incoming and outgoing slope. X is a straight line and gives 0.5 at half
  // time. Y starts flat and arrives with slope 2, which is t squared, so it gives 0.25 and the
  // object stands near (50, 25).
  way.MoveY = Curve({{0, 0, 0, 0}, {1, 1, 2, 0}});
  way.PlayFromStart();
  world.Run(0.5);
  EXPECT_NEAR(way.object().position.x, 50, 3);
  EXPECT_NEAR(way.object().position.y, 25, 3);
  world.Run(1);
  EXPECT_EQ(way.object().position, way.To);
}

TEST(RewardWidgets, AResourceWithoutATokenFliesAndLands) {
  StageWorld world;
  auto& loose = UIRoot::First()->object().AddChild("loose").Add<UIResource>();
  // A type with no meaning of its own must fly too, and the second round reuses the object that
  // has just landed.
  for (const char* type : {"silver", "anything else"}) {
    loose.FlyParticlesToObj(30, type);
    world.Run(0.5);
    EXPECT_TRUE(loose.flying_resource->is_flying) << type;
    world.Run(3);
    EXPECT_FALSE(loose.flying_resource->is_flying) << type;
  }
}
