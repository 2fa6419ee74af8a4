/*
 * Checks small components that work by themselves once they are attached and their fields are set.
 * Each test builds the objects, lets the World step, and compares what the component wrote into a
 * label, widget, scale or material. No update method is called by hand, so the frames have to do
 * the work.
 */
#include <gtest/gtest.h>

#include "World.h"
#include "engine/drawing/Material.h"
#include "engine/widgets/Particles.h"
#include "engine/widgets/Tween.h"
#include "ui/toolkit/effects/SelfPlaying.h"
#include "ui/toolkit/effects/VandrelColorMixer.h"
#include "ui/toolkit/labels/VandrelTextClonner.h"

TEST(SmallTools, ALabelAndAColourAreCopied) {
  World world;
  Label& title = world.root.AddChild("title").Add<Label>();
  title.SetText("Победа");
  title.color = Color::Hex(0xff8000);
  Object& shadow = world.root.AddChild("shadow");
  shadow.Add<VandrelTextClonner>().labelParent = title;
  Widget& lamp = world.root.AddChild("lamp").Add<Widget>();
  VandrelColorMixer& mixer = lamp.object().Add<VandrelColorMixer>();
  mixer.defaultColor = Color::Hex(0x80ff00);
  mixer.target = title;
  world.Frames(1);
  EXPECT_EQ(shadow.Get<Label>()->Text(), "Победа");
  // The two colours are multiplied channel by channel: ff by 80 and 80 by ff both give 80, and 00
  // stays 00.
  EXPECT_EQ(lamp.color, Color::Hex(0x808000));
}

TEST(SmallTools, TweensBeginWhenTheirObjectIsShown) {
  World world;
  Object& object = world.root.AddInactiveChild("star");
  TweenScale& tween = object.Add<TweenScale>();
  tween.from = {0, 0};
  tween.duration = 1;
  object.Add<StartTween>();
  // The second round must read 0.5 again. A tween that went on from where hiding stopped it would
  // be near 1.
  for (int i = 0; i < 2; ++i) {
    object.SetActive(true);
    world.Run(0.5);
    EXPECT_NEAR(object.scale.x, 0.5, 0.05);
    object.SetActive(false);
  }
}

TEST(SmallTools, AGlowGrowsWithItsEffect) {
  World world;
  ParticleEffect& effect = world.root.AddChild("glow").Add<ParticleEffect>();
  effect.seconds = 5;
  MaterialPulse& pulse = effect.object().Add<MaterialPulse>();
  pulse.prpName = "_highlight";
  pulse.prpValueDynSpd = 0.5f;
  effect.Play();
  world.Run(1);
  // A speed of 0.5 for one second gives 0.5, well inside the effect's five seconds.
  EXPECT_NEAR(effect.material->Number("_highlight"), 0.5, 0.05);
  effect.Stop();
  world.Frames(1);
  EXPECT_EQ(effect.material->Number("_highlight"), 0);
}
