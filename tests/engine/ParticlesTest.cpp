/*
 * Emits particles and looks at the effect's live list after some time has run: how long they last,
 * their colour on the way, and where they are.
 */
#include <gmock/gmock.h>

#include "World.h"
#include "engine/widgets/Particles.h"

namespace {

struct Particles : testing::Test {
  World world;
  ParticleEffect& effect = world.root.AddChild("effect").Add<ParticleEffect>();
};

}  // namespace

TEST_F(Particles, LiveBetweenTwoTimesAndChangeColourOnTheWay) {
  effect.life = 1;
  effect.lifeMax = 3;
  effect.colorOverLife = {Color::Hex(0xff0000), Color::Hex(0x00ff00), Color::Hex(0x0000ff)};
  effect.Emit(100);
  ParticleEffect::Particle one = effect.live.front();
  // Halfway through its life, a particle has the middle one of three colours.
  one.age = one.life / 2;
  EXPECT_EQ(effect.ColorOf(one), Color::Hex(0x00ff00));
  world.Run(0.9);
  EXPECT_EQ(effect.live.size(), 100u);
  world.Run(1.1);
  // Lives are spread between 1 and 3 seconds, so about half are over after 2; the wide margin
  // allows for chance.
  EXPECT_NEAR(effect.live.size(), 50, 25);
  world.Run(1.1);
  EXPECT_FALSE(effect.HasLife());
}

TEST_F(Particles, AWarmedOneIsFullFromItsFirstFrame) {
  effect.rate = 100;
  effect.life = effect.lifeMax = 1;
  effect.prewarm = true;
  effect.Play();
  EXPECT_NEAR(effect.live.size(), 100, 10);
}

TEST_F(Particles, ATrailStaysBehindItsObject) {
  effect.trails = true;
  effect.speed = 0;
  world.Frames(1);
  effect.Emit(1);
  effect.object().position = {100, 0};
  world.Frames(1);
  // Places are relative to the object, which has moved 100 to the right.
  EXPECT_NEAR(effect.live.front().place.x, -100, 0.1);
}
