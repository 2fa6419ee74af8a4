/*
 * Checks effects that run over time, and two helpers for pictures. The timed tests advance a World
 * by fixed steps and look at the state on either side of a limit; the material tests call the
 * sprite's preparation hook by hand, so nothing has to be drawn.
 */
#include <gmock/gmock.h>

#include "World.h"
#include "engine/drawing/Picture.h"
#include "ui/toolkit/effects/EchoEffect.h"
#include "ui/toolkit/effects/LoopAnimation.h"
#include "ui/toolkit/effects/MaterialTweens.h"
#include "ui/toolkit/effects/SpriteByPath.h"
#include "ui/toolkit/widgets/CardArtHelper.h"

TEST(LoopAnimation, WindsDownAfterTheLastHitUnlessItBeginsAnew) {
  World world;
  Object& holder = world.root.AddChild("effects");
  auto& loop = holder.AddChild("storm").Add<ParticlesLoopAnimation>();
  loop.animationTag = "storm";
  loop.stopDelay = 0.5f;
  auto& controller = holder.Add<FightLoopAnimationController>();
  EXPECT_FALSE(controller.GetAnimation(""));
  ASSERT_EQ(controller.GetAnimation("storm"), &loop);

  loop.SetCounter(2);
  loop.StartPlaying({10, 20});
  world.Run(1);
  loop.SetCounter(1);
  world.Run(1);
  EXPECT_TRUE(loop.IsPlaying());
  loop.SetCounter(0);
  world.Run(0.3);
  // Starting again 0.3 seconds into the delay of 0.5 cancels the stop; otherwise the loop would be
  // over at 0.8.
  loop.StartPlaying({});
  world.Run(0.5);
  EXPECT_TRUE(loop.IsPlaying());
  loop.SetCounter(0);
  world.Run(0.6);
  EXPECT_FALSE(loop.IsPlaying());
}

TEST(EchoEffect, TakesTheOldestEchoBackWhenThereAreTooMany) {
  World world;
  auto& pool = world.root.AddChild("pool").Add<EchoPool>();
  pool.maxSize = 3;
  auto& card = world.root.AddChild("card").Add<Sprite>();
  card.SetPicture(Pictures::Plain(8, 8, Color()));
  auto& echo = card.object().Add<EchoEffect>();
  echo.StartEcho(card, 1);
  auto shown = [&] {
    int count = 0;
    // Echoes taken back stay in the scene as inactive objects, so only active ones are counted.
    for (const Ref<EchoSprite>& one : world.root.GetAllBelow<EchoSprite>()) count += one->object().IsActiveInScene();
    return count;
  };
  world.Run(0.95);
  EXPECT_EQ(shown(), 3);
  // The pool never made a fourth object: at its limit it reuses one.
  EXPECT_EQ(world.root.GetAllBelow<EchoSprite>().size(), 3u);
  world.Run(1);
  EXPECT_EQ(shown(), 0);
}

TEST(MaterialTween, LightsItsPictureUp) {
  World world;
  auto& sprite = world.root.AddChild("card").Add<Sprite>();
  TweenHighlight::Begin(sprite.object(), 0.5f, 1);
  world.Run(0.25);
  Material drawn;
  sprite.onPrepareMaterial(drawn);
  // Halfway through the half second; the tolerance leaves room for the frame steps.
  EXPECT_NEAR(drawn.Number("_highlight"), 0.5, 0.1);
  // With no duration the value applies at once: 0.5 of 255 is 127.5.
  TweenEmission::Begin(sprite.object(), 0, 0.5f);
  sprite.onPrepareMaterial(drawn);
  EXPECT_FLOAT_EQ(drawn.vectors["_EmissionColor"][0], 127.5f);
}

TEST(CardArtHelper, KnowsTheFacesOfTheFirstArt) {
  EXPECT_EQ(CardArtHelper::GetSettings(61).faceOffset, (Vec2{-32, -50}));
  EXPECT_EQ(CardArtHelper::GetSettings(60).faceDirrection, (Vec2{-1, 0}));
  // Numbers just outside the known ones give a zero offset, not an error.
  for (int unknown : {0, 62}) EXPECT_EQ(CardArtHelper::GetSettings(unknown).faceOffset, Vec2());
}

TEST(SpriteByPath, SaysWhichFileIsNoPicture) {
  try {
    SpriteByPath::LoadTexture("nowhere.png");
    // Reached only if loading a missing file does not throw.
    FAIL();
  } catch (const std::exception& error) {
    EXPECT_STREQ(error.what(), "Can't load texture: nowhere.png");
  }
}
