/*
 * Builds an animated chest and watches its lid move, then looks up art for a hand-written list of
 * chests and for the player avatars. Each test creates its own GameWorld in the "beginner"
 * situation before it touches the art.
 */
#include <gtest/gtest.h>

#include "GameWorld.h"
#include "data/ArtCollection.h"
#include "engine/drawing/Picture.h"
#include "ui/toolkit/widgets/ChestAnimated.h"

TEST(ChestAnimated, IsPutTogetherFromItsParts) {
  GameWorld world("beginner");
  auto& chest = world.Root().AddChild("chest").Add<ChestAnimated>();
  chest.Set();
  for (const Ref<Sprite>& part : {chest.baseSprite, chest.rootBackSprite, chest.lidSprite, chest.rootSprite})
    EXPECT_TRUE(part->picture()) << part->Art();
  Vec2 closed = chest.lidSprite->object().position;
  chest.Open();
  // Opening takes game time, so the lid's place is read before Open and compared after a second; a
  // smaller x means it has slid to the left.
  world.Run(1);
  EXPECT_LT(chest.lidSprite->object().position.x, closed.x);
}

// One that lacks a picture is an error in the console, which fails this test.
TEST(Chests, AllThatTheGameHandsOutHaveTheirPictures) {
  GameWorld world("beginner");
  std::vector<Chest> chests;
  for (auto [type, count] : {std::pair{Chest::COMMON, 2},
                             {Chest::CLAN, 4},
                             {Chest::SHOP, 6},
                             {Chest::TOURNAMENT, 1},
                             {Chest::DAILY_OFFER, 4},
                             {Chest::HALLOWEEN, 1},
                             {Chest::NEW_YEAR, 1},
                             {Chest::GACHA, 1},
                             {Chest::INVENTORY_BAG, 1},
                             {Chest::JACKPOT, 1}})
    for (int index = 1; index <= count; ++index) chests.emplace_back(type, index);
  // A special sale chest is built from a group and an index, which adds 3 x 3 = 9 chests to the 22
  // from the table.
  for (int group = 1; group <= 3; ++group)
    for (int index = 1; index <= 3; ++index) chests.emplace_back(Chest::SPECIAL_SALE, group, index);
  for (const Chest& chest : chests)
    for (bool animated : {false, true}) EXPECT_NE(ArtCollection::GetChestArt(chest, animated).baseSprite, "");
}

TEST(Avatars, AllHaveAPicture) {
  GameWorld world("beginner");
  // Without this check an empty list would let the loop pass unnoticed.
  EXPECT_FALSE(ArtCollection::GetAllPlayerAvatars().empty());
  for (const std::string& avatar : ArtCollection::GetAllPlayerAvatars()) EXPECT_TRUE(Pictures::Has(avatar)) << avatar;
}
