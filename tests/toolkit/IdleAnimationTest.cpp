/*
 * Checks which cards get an idle animation, how it looks when mirrored or at rest, and when a
 * container shows or drops it. The first two tests call the creating functions directly, and the
 * last goes through IdleContainer, which works over time. Two stored settings can hold the
 * animations back, and they are changed one after the other, so the later checks rely on the
 * earlier writes.
 */
#include <gmock/gmock.h>

#include "World.h"
#include "engine/system/SettingsStore.h"
#include "engine/widgets/Tween.h"
#include "shell/SaveManager.h"
#include "ui/toolkit/effects/idle/AnimationIdleController.h"
#include "ui/toolkit/effects/idle/IdleContainer.h"

using namespace AnimationIdleController;

TEST(IdleAnimation, EveryCardHasOneUnlessThePlayerSwitchedThemOff) {
  World world;
  // The assertion stops at the first id without an animation and prints it.
  for (int id = 1; id <= 93; ++id) ASSERT_TRUE(SetIdleAnimation(world.root, id, false, true)) << id;
  EXPECT_FALSE(SetIdleAnimation(world.root, 999, false, true));

  SettingsStore::SetInt(SaveManager::Keys::AnimationIdleBaseCards, 0);
  EXPECT_FALSE(SetBaseCardIdleAnimation(world.root, 1, {}, false, 243));
  // The fourth argument gets past the base card setting, which is still 0. The scale follows the
  // size passed in: 486 is twice the 243 used in the other calls.
  EXPECT_EQ(SetBaseCardIdleAnimation(world.root, 1, {}, true, 486)->object().scale.x, 2);
  SettingsStore::SetInt(SaveManager::Keys::AnimationPerformance, 0);
  // The performance setting holds back even the call that got past the other one.
  EXPECT_FALSE(SetBaseCardIdleAnimation(world.root, 1, {}, true, 243));
}

TEST(IdleAnimation, IsMirroredWithItsCardAndGreyWhileTheCardRests) {
  World world;
  Ref<AnimationIdle> plain = SetIdleAnimation(world.root, 1, false, true);
  Ref<AnimationIdle> other = SetIdleAnimation(world.root, 1, true, false);
  world.Run(0.3);
  Ref<Sprite> glint = plain->object().GetBelow<Sprite>(), mirrored = other->object().GetBelow<Sprite>();
  // Both animations have run for the same time, so position and rotation can be compared directly:
  // mirroring turns the sign of x and of the angle.
  EXPECT_EQ(mirrored->object().position.x, -glint->object().position.x);
  EXPECT_NEAR(mirrored->object().rotation.z, -glint->object().rotation.z, 0.01);
  EXPECT_NE(mirrored->color, glint->color);
  other->Enable(true);
  EXPECT_EQ(mirrored->color, glint->color);
}

TEST(IdleAnimation, OfASmallCardComesLateAndHidesUnderAZone) {
  World world;
  Object& zone = world.root.AddChild("header");
  zone.position = {0, 400};
  zone.Add<Widget>();
  zone.Add<HideParticles>();
  Object& card = world.root.AddChild("card");
  auto& container = card.AddChild("container").Add<IdleContainer>();
  container.Set(8, {}, 181);
  // Nothing is there after 0.1 s, and the animation exists by 0.3 s.
  world.Run(0.1);
  EXPECT_FALSE(card.GetBelow<AnimationIdle>());
  world.Run(0.2);
  EXPECT_EQ(card.GetBelow<AnimationIdle>(false)->CardId(), 8);
  // With an animation already present, a change of card takes effect at once, without the first
  // delay.
  container.Set(9, {}, 181);
  EXPECT_EQ(card.GetBelow<AnimationIdle>(false)->CardId(), 9);

  card.position = zone.position;
  world.Frames(1);
  EXPECT_FALSE(card.GetBelow<AnimationIdle>(false));
  // Hiding the zone is enough to bring the animation back, though the card hasn't moved.
  zone.SetActive(false);
  world.Run(0.3);
  EXPECT_TRUE(card.GetBelow<AnimationIdle>(false));
}
