/*
 * Runs drifting layers and a flying bird in a bare World and compares positions after set spans of
 * simulated time. Sensor values are static and written by hand between the runs.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "World.h"
#include "engine/system/SettingsStore.h"
#include "engine/widgets/Tween.h"
#include "platform/Sensors.h"
#include "ui/toolkit/scenery/SceneryAnimations.h"
#include "ui/toolkit/scenery/VUI_Paralax.h"

TEST(Scenery, LayersDriftOnATableAndFollowTheHand) {
  World world;
  auto& view = world.root.AddChild("view").Add<VUI_Paralax>();
  Object& layer = world.root.AddChild("layer");
  layer.position = {10, 20};
  auto& moving = layer.Add<VUI_parallax_object>();
  moving.parallax_depth = 8;
  moving.isInverted = true;
  VUI_Paralax::RoutineIgnoreGyro = false;
  world.Run(3);
  EXPECT_NEAR(std::hypot(VUI_Paralax::V_parallax.x, VUI_Paralax::V_parallax.y), 1, 1e-4) << "a circle";
  // Inverted, so the drift is taken off the starting place: 10 minus the depth of 8 times the
  // drift.
  EXPECT_NEAR(layer.position.x, 10 - 8 * VUI_Paralax::V_parallax.x, 0.01);

  Sensors::rotationRate.y = 0.5f;
  Sensors::acceleration.y = -0.9f;
  world.Run(1);
  EXPECT_NEAR(view.V_default_factor, 0.5, 0.02);
  world.Run(2);
  EXPECT_FLOAT_EQ(VUI_Paralax::V_parallax.x, view.V_parallax_cur.x);
  EXPECT_GT(VUI_Paralax::V_parallax.x, 0.5) << "turned to the right";
  EXPECT_NEAR(VUI_Paralax::V_parallax.y, 0.8, 0.01);

  VUI_Paralax::RoutineIgnoreGyro = true;
  world.Run(0.1);
  EXPECT_FLOAT_EQ(view.V_default_factor, 1);
}

TEST(Scenery, TheErrorOfTheSensorIsLearntInSmallSteps) {
  World world;
  world.root.AddChild("view").Add<VUI_Paralax>();
  Sensors::rotationRate.y = 0.04f;
  // The steady 0.04 is not taken over at once: 0.01 is stored after the first run, 0.02 after the
  // second.
  for (float learnt : {0.01f, 0.02f}) {
    world.Run(102);
    EXPECT_NEAR(SettingsStore::GetFloat("GyroColibrCenter"), learnt, 1e-5);
  }
}

TEST(Scenery, ABirdCrossesTheScreenAndComesAgain) {
  World world;
  Object& bird = world.root.AddChild("bird");
  auto& flight = bird.Add<VUI_bird_animation>();
  flight.delay_max = 1;
  // Without the random part, 2.5 seconds are always about halfway.
  flight.bird_time_random = 0;
  auto isBeside = [&] { return std::abs(bird.position.x) == 700; };
  for (int i = 0; i < 3; ++i) {
    // The delay varies, so frames are counted until the bird leaves its side; 700 keeps the loop
    // finite.
    for (int frames = 0; isBeside() && frames < 700; ++frames) world.Frames(1);
    float begin = bird.position.x;
    world.Run(2.5);
    EXPECT_LT(std::abs(bird.position.x), 100) << "halfway";
    world.Run(2.4);
    EXPECT_LT(bird.position.x * begin, 0) << "on the other side";
    world.Run(0.2);
  }
}
