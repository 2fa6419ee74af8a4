/*
 * Plays short visual effects and checks their state at chosen moments of simulated time: what is
 * shown, how many objects exist, and which colour, alpha or material value has been reached. Times
 * are picked on either side of a change, so a shift in an effect's timing can fail a test without
 * anything else being broken. The last test steps no time and checks the colours given to names.
 */
#include <gmock/gmock.h>

#include "World.h"
#include "engine/layout/Layout.h"
#include "text/VUI_Localization.h"
#include "ui/toolkit/effects/ButtonPressEffect.h"
#include "ui/toolkit/effects/ColorsCollection.h"
#include "ui/toolkit/effects/MaterialTweens.h"
#include "ui/toolkit/effects/UIFrameAnimation.h"
#include "ui/toolkit/effects/WidgetRenderer.h"
#include "ui/toolkit/effects/once/AnimationBonusXP.h"
#include "ui/toolkit/effects/once/FireBall.h"
#include "ui/toolkit/effects/once/HammerEffect.h"
#include "ui/toolkit/effects/once/SplashTapeAnimation.h"
#include "ui/toolkit/effects/once/UpgradeAnima.h"

TEST(OneShotEffects, LeaveNothingBehind) {
  World world;
  Object& stage = world.root.AddChild("stage");
  auto& initializer = stage.Add<EffectInitializer>();
  for (const char* name : {"level_up", "hammer", "broken_shield"}) {
    initializer.effect = name;
    initializer.Play();
  }
  AnimationBonusXP::ShowTripleXP(stage, {});
  auto& ball = stage.AddChild("ball").Add<FireBall>();
  ball.Init({}, {100, 0}, 0.3f);
  ball.Play();
  stage.Add<UpgradeAnima>().Play(0.5f);
  world.Run(0.4);
  // One child each for the three named effects, the XP animation and the ball.
  EXPECT_EQ(stage.ChildCount(), 5);
  world.Run(0.2);
  // The sixth child belongs to UpgradeAnima, whose delay of 0.5 s ends between the two counts.
  EXPECT_EQ(stage.ChildCount(), 6);
  world.Run(2);
  EXPECT_EQ(stage.ChildCount(), 0);
  EXPECT_THAT(Layout::Unplaced(), testing::IsEmpty());
}

TEST(OneShotEffects, TheHammerStrikesSparksAtTheEndOfEachDownSwing) {
  World world;
  auto& hammer = world.Open<HammerEffect>();
  // The second round checks that a finished hammer can be played again from its beginning.
  for (int time = 0; time < 2; ++time) {
    hammer.Play();
    world.Run(0.45);
    EXPECT_FALSE(hammer.particlesPanel->IsActive());
    world.Run(0.1);
    // The sparks appear between 0.45 s and 0.55 s, while the hammer is still visible.
    EXPECT_TRUE(hammer.particlesPanel->IsActive() && hammer.normalHammer->IsActive());
    world.Run(0.6);
    EXPECT_FALSE(hammer.mainPanel->IsActive());
  }
}

TEST(OneShotEffects, TheTapeUnrollsToItsOwnWidth) {
  World world;
  auto& tape = world.Open<SplashTapeAnimation>();
  Widget& ribbon = *tape.object().widget();
  // The width is set before Reset so that 400 is the full width the tape has to return to after
  // unrolling.
  ribbon.SetWidth(400);
  tape.Reset();
  EXPECT_EQ(ribbon.alpha, 0);
  tape.Play();
  world.Run(0.5);
  EXPECT_EQ(ribbon.Width(), 400);
  EXPECT_EQ(tape.label->FinalAlpha(), 1);
  // With true the tape goes away again and ends fully transparent.
  tape.Play(true);
  world.Run(0.5);
  EXPECT_EQ(ribbon.alpha, 0);
}

TEST(OneShotEffects, AButtonIsDarkOnlyUnderTheFinger) {
  World world;
  auto& button = world.Open<Button>();
  Color dark = button.object().Add<ButtonPressEffect>().pressedColor;
  world.Press("Button").Run(0.2);
  EXPECT_EQ(button.color, dark);
  world.Release().Run(0.2);
  EXPECT_EQ(button.color, Color());
}

TEST(WidgetRenderer, ParticlesFollowAWidgetsDepthAndItsFadingOut) {
  World world;
  auto& renderer = world.Open<WidgetRenderer>();
  renderer.depth = 7;
  auto& sparks = renderer.object().AddChild("sparks").Add<ParticleEffect>();
  auto& target = world.Open<Sprite>();
  sparks.object().Add<ParticlesAlphaFollower>().alphaTarget = target;
  // The target goes down to 0.3 and back to 1, but the particles only follow it down. They keep
  // 0.3 until their object is hidden, which restores 1 for the next showing.
  for (float alpha : {0.3f, 1.f}) {
    target.alpha = alpha;
    world.Frames(2);
  }
  EXPECT_EQ(sparks.depth, 7);
  EXPECT_EQ(sparks.alpha, 0.3f);
  sparks.object().SetActive(false);
  EXPECT_EQ(sparks.alpha, 1);
}

TEST(UIFrameAnimation, RestsOnTheLastFrameAndGoesOnWithTheSecond) {
  World world;
  auto& film = world.Open<Sprite>().object().Add<UIFrameAnimation>();
  film.DimX = film.DimY = 2;
  film.FrameNum = 4;
  film.Loop = true;
  film.Loop_delay = 0.5f;
  film.Play();
  std::vector<Vec2> seen{film.Offset()};
  // Only changes of offset are recorded, so the 0.5 s rest on the last frame adds no entry.
  for (int frame = 0; frame < 48; ++frame)
    if (world.Frames(1); film.Offset() != seen.back()) seen.push_back(film.Offset());
  // A 2 by 2 sheet has cells of 0.5, read from the upper row (y = 0.5) to the lower. After the
  // fourth cell the film goes on with the second, so {0, 0.5} appears only once.
  EXPECT_EQ(seen, (std::vector<Vec2>{{0, 0.5f}, {0.5f, 0.5f}, {0, 0}, {0.5f, 0}, {0.5f, 0.5f}, {0, 0}, {0.5f, 0}}));
}

TEST(MaterialEffects, HeatAndScrollingReachWhatIsDrawn) {
  World world;
  auto& sprite = world.Open<Sprite>();
  sprite.object().Add<ScrollUVs>();
  // A duration of 0 sets the value at once, so the tween that comes back has already finished.
  EXPECT_FALSE(TweenHeat::Begin(sprite.object(), 0, 0.3f).IsPlaying());
  world.Frames(2);
  float before = sprite.material->vectors["_MainTex"][0];
  world.Run(0.5);
  Material drawn = *sprite.material;
  // The heat is written while a material is prepared for drawing, so the test runs that step on a
  // copy and reads the value there.
  sprite.onPrepareMaterial(drawn);
  EXPECT_FLOAT_EQ(drawn.Number("_heat"), 0.3f);
  // Adding 1 before the remainder allows for an offset that has wrapped: from 0.9 to 0.15 is
  // -0.75, which becomes 0.25.
  EXPECT_NEAR(std::fmod(drawn.vectors["_MainTex"][0] - before + 1, 1), 0.25, 0.01);
}

TEST(ColorsCollection, AModeratorOfOneLanguageStandsOutOnlyThere) {
  using namespace ColorsCollection;
  World world;
  auto& label = world.Open<Label>();
  auto standsOut = [&](int rights, const std::string& locale) {
    SetNameColor(label, rights, locale, "Ann");
    return label.Text() == ConvertColorToHex(ColorNameModerator, true) + "Ann";
  };
  // Rights of 1 count only in the current language, 2 in other languages too, and 0 not even in
  // the current one.
  EXPECT_TRUE(standsOut(1, VUI_Localization::currentLangServName()));
  EXPECT_FALSE(standsOut(1, "xx"));
  EXPECT_TRUE(standsOut(2, "xx"));
  EXPECT_FALSE(standsOut(0, VUI_Localization::currentLangServName()));
  EXPECT_EQ(GetChestNameColor(0), Color());
}
