/*
 * Checks small tables of the game's economy: gem names and stages, items, prices, particles and
 * leagues. Each table is set from JSON or text first and then read by static lookups. The common
 * rule is that an entry that is not listed gives an empty text, zero or nothing instead of
 * failing.
 */
#include <gmock/gmock.h>

#include "data/CardParticleData.h"
#include "data/Gems.h"
#include "data/ItemData.h"
#include "data/LeagueData.h"
#include "data/Player.h"
#include "text/Loc.h"

using testing::ElementsAre;

TEST(Gems, AreNamedByKindSizeAndNumber) {
  Loc::AddTable(
      "Russian",
      "Изумруд\n_осколок = осколок\nАлмаз, осколок = {0}, {1}\n2 Изумруда = {0} Изумруда\n5 Изумрудов = {0} Изумрудов\n"
      "NumberGroupSeparator = 0020");
  Loc::SetLanguage("Russian");
  EXPECT_EQ(Gems::GetGemFullName(2, 0, false), "Изумруд, осколок");
  // The last argument puts a line break where the space after the comma stood.
  EXPECT_EQ(Gems::GetGemFullName(2, 0, true), "Изумруд,\nосколок");
  EXPECT_EQ(Gems::GetGemFullName(2, 2, false), "Изумруд");
  EXPECT_EQ(Gems::GetGemFullName(2, 4, false), "");
  std::vector<std::string> counts;
  // Russian plurals go by the last digits: 3 takes the form of 2, 1005 that of 5 with its
  // thousands split off, and 21 the singular.
  for (int count : {1, 3, 1005, 21}) counts.push_back(Gems::GetGemNameWithCount(2, count));
  EXPECT_THAT(counts, ElementsAre("Изумруд", "3 Изумруда", "1 005 Изумрудов", "21 Изумруд"));
  EXPECT_EQ(Gems::GetGemNameWithCount(7, 1) + Gems::GetGemName(0) + Gems::GetGemType(5), "");
  EXPECT_EQ(Gems::GetGemColor(7), Gems::GetGemColor(1));
}

TEST(Gems, GrowUntilMergingHasNoPrice) {
  EXPECT_EQ(Gems::GetMaxStage(), 0);
  // The two rounds differ just in the merge price of stage 3, so that price alone decides whether
  // size 2 is the largest: 0 means it cannot be merged further.
  for (auto [price, largest] : {std::pair{0, true}, {500, false}}) {
    JSONArray stages = JSONArray::Parse(R"([{"stage":1,"mergeSilver":5},{"stage":2,"mergeSilver":50}])");
    stages.Add(JSONObject().Add("stage", 3).Add("mergeSilver", price));
    Gems::SetGemStages(stages);
    EXPECT_EQ(Gems::IsMaxSize(2), largest);
  }
  EXPECT_TRUE(Gems::IsMaxSize(3) && Gems::IsMaxStage(3));
  EXPECT_FALSE(Gems::IsMaxSize(-2));
}

TEST(Items, AreSortedByStrengthAndPaidWhenTakenApart) {
  ItemData::SetList(JSONArray::Parse(
      R"([{"itemId":1,"coolness":5,"quality":1},{"itemId":2,"coolness":3,"quality":4,"type":2,"kind":1}])"));
  auto reference = [](int id) { return ItemData::ShortData(JSONObject().Add("itemId", id).Add("count", 6)); };
  // Item 1 has coolness 5 against 3. Item 9 is not listed, and comparing it must still give an
  // answer.
  EXPECT_GT(ItemData::SortByCoolness(reference(1), reference(2)), 0);
  EXPECT_GT(ItemData::SortByCoolness(reference(9), reference(2)), 0);
  // The list holds no count, so the 6 comes from the reference.
  EXPECT_EQ(ItemData::GetItemData(reference(2))->count, 6);
  EXPECT_TRUE(reference(2).Data()->IsAccelerator());
  EXPECT_FALSE(ItemData::GetItemData(reference(9)));
  EXPECT_EQ(reference(2).ToString(), "[id=2, count=6]");

  CollectionCardsParsingPrices::SetCardsParsingData(JSONArray::Parse(R"([{"silver":10},{"silver":20}])"));
  // Prices are counted from 1: 2 finds the second entry, and 3 is past the end.
  EXPECT_EQ(CollectionCardsParsingPrices::GetParsingItemPrice(2), 20);
  EXPECT_EQ(CollectionCardsParsingPrices::GetParsingItemPrice(3), 0);

  std::vector<int> bands;
  for (int coolness : {0, 2, 3, 8, 9, 100}) bands.push_back(RandomItemData::GetNumSpriteByCool(coolness));
  // Up to 2 is the first band, 3 begins the second, 8 is still in the fourth, and from 9 on the
  // fifth holds without an upper end.
  EXPECT_THAT(bands, ElementsAre(1, 1, 2, 4, 5, 5));
}

TEST(CardParticles, CostNothingForAStageThatIsNotListed) {
  CardParticleData::SetPrices(JSONArray::Parse(R"([{"particles":10,"silver":7}])"));
  EXPECT_EQ(CardParticleData::GetPrice(1).particles, 10);
  EXPECT_EQ(CardParticleData::GetPrice(0).silver + CardParticleData::GetPrice(2).silver, 0);
}

TEST(Leagues, AreReadFromTheirTableAndTheAnswers) {
  // The id 05 is read as 5. Lines without the fields or with an id that is no number are skipped.
  LeagueData::InitProps("05:x:12\r\nbroken\n\nx:x:1\n6:x:13");
  EXPECT_EQ(LeagueData::names.at(5), "Арена_Звание_05");
  EXPECT_EQ(LeagueData::GetAvatarId(5), 12);
  EXPECT_EQ(LeagueData::GetAvatarId(7), 0);
  LeagueData::SetPlayerLeagueFromJSON(JSONObject::Parse(R"({"leagueId":5,"currentStars":2,"stars":4})"));
  // In the answer, stars is the maximum of 4 and currentStars the 2 already won.
  EXPECT_EQ(Player::league.stars_max - Player::league.stars, 2);
}
