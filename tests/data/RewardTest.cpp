/*
 * Checks that a reward is read from JSON and that resource names follow the chosen language.
 */
#include <gtest/gtest.h>

#include "data/ResourceTags.h"
#include "data/RewardCommon.h"
#include "text/Loc.h"

TEST(RewardCommon, KnowsNoRewardFromAnEmptyOne) {
  EXPECT_FALSE(RewardCommon(JSONObject::None()).Exists);
  EXPECT_TRUE(RewardCommon(JSONObject()).Exists);
  RewardCommon reward(JSONObject::Parse(R"({"gold": 3, "festPoint": 5, "pumpkin": 9, "cardsBack": {"backId": 4}})"));
  EXPECT_EQ(reward.gold, 3);
  // The 5 comes from festPoint, and the answer's own pumpkin of 9 is not used.
  EXPECT_EQ(reward.pumpkin, 5);
  // Asserted, because the next line follows the pointer.
  ASSERT_TRUE(reward.rewardCardBack);
  EXPECT_EQ(reward.rewardCardBack->backId, 4);
}

TEST(ResourceTags, ReadInThePlayersLanguage) {
  Loc::AddTable("English", "Ключ = Key");
  Loc::SetLanguage("English");
  EXPECT_EQ(ResourceTags::GetNameOfResource(ResourceTags::Keys), "Key");
  EXPECT_EQ(ResourceTags::GetNameOfResource("gems"), "");
}
