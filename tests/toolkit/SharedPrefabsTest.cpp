/*
 * Makes views from the shared prefabs and checks that they come with their pictures and without
 * layout mistakes, and checks the places that GridTool works out.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "World.h"
#include "ui/toolkit/layout/GridTool.h"
#include "ui/toolkit/widgets/ChestAnimated.h"
#include "ui/toolkit/widgets/UISharedPrefabs.h"

using testing::ElementsAre;
using testing::IsEmpty;

TEST(SharedPrefabs, MakeViewsThatAreReadyToShow) {
  World world;
  Chest kind(Chest::GACHA, 1);
  auto& chest = UISharedPrefabs::GetChestPrefab(kind).Make<ChestAnimated>(world.root);
  chest.Set(kind);
  chest.Jump();
  EXPECT_TRUE(world.IsShown("gachaChest/lidSprite"));
  // Each prefab must already have a picture when made, with no setup call in between.
  for (Prefab prefab : {UISharedPrefabs::spellPrefab, UISharedPrefabs::cardStar, UISharedPrefabs::smallCardExperience})
    EXPECT_TRUE(prefab.Make<Sprite>(world.root).picture()) << prefab.name;
  EXPECT_THAT(Layout::Mistakes(), IsEmpty());
}

TEST(GridTool, FillsRowsFromTheTop) {
  // Three items in two columns: the third begins a new row, 50 lower, as y falls downwards.
  EXPECT_THAT((GridTool{3, 2, 100, 50}.Calculate()), ElementsAre(Vec2{0, 0}, Vec2{100, 0}, Vec2{0, -50}));
  // Zero columns give no places at all, rather than a division by zero.
  EXPECT_THAT((GridTool{3, 0, 100, 50}.Calculate()), IsEmpty());
}
