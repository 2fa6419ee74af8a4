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
  world.Run(1);
  EXPECT_LT(chest.lidSprite->object().position.x, closed.x);
}

TEST(Avatars, AllHaveAPicture) {
  GameWorld world("beginner");
  EXPECT_FALSE(ArtCollection::GetAllPlayerAvatars().empty());
  for (const std::string& avatar : ArtCollection::GetAllPlayerAvatars()) EXPECT_TRUE(Pictures::Has(avatar)) << avatar;
}
