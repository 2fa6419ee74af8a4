/*
 * Checks how card ids, lists and numbers are turned into the paths of pictures, against a small
 * made-up package. Pack replaces the static functions of Packaged, loads the collection from them
 * and then sets up the card data. This state is shared by the whole process, so each test calls
 * Pack before it asks for anything.
 */
#include "data/ArtCollection.h"

#include <gmock/gmock.h>

#include <set>

#include "data/CardDataCollection.h"
#include "data/Packaged.h"

namespace {

/// A package with the art of two cards and a few single pictures.
void Pack() {
  // Static, because the functions stored in Packaged go on using these tables after Pack has
  // returned.
  static const std::map<std::string, std::string, std::less<>> texts = {
      {"CardArt/00/cfg", "id 0"},
      {"CardArt/07/cfg", "id 31\r\ntop_pos 0 -35.5 0\r\nfulltop_pos 10 20 5 \r\ncube_pos 1 x 2\r\n"},
      {"art_lists",
       "small_card_form a b c d\nsaleIcons s0 s1 s2 s3 s4 s5\nclan_member_frames f0 f1 f2 f3\n"
       "cardBacksHD back0 back1\nqualityGems q1 q2"}};
  static const std::set<std::string, std::less<>> pictures = {"CardArt/00/cube",
                                                              "CardArt/07/fulltop",
                                                              "CardArt/7/skin1",
                                                              "CardArt/7/skin2",
                                                              "CardArt/08/cube",
                                                              "CardAvatars/avatar-0",
                                                              "CardAvatars/avatar-43",
                                                              "PlayerAvatars/Avatar07",
                                                              "CrestAvatars/avatar-0",
                                                              "ItemArt/Gems/Gem_1_3",
                                                              "ItemArt/itemsQualitySquare/items_1",
                                                              "ItemArt/itemsQualitySquare/items_5",
                                                              "ChestsArt/SpecialSaleChest/SpecialSaleChest3_1"};
  Packaged::text = [](std::string_view path) {
    auto found = texts.find(path);
    return found == texts.end() ? std::nullopt : std::optional(found->second);
  };
  Packaged::exists = [](std::string_view path) { return pictures.contains(path); };
  Packaged::under = [](std::string_view folder) {
    // Only the number of entries matters here: commonChest2 gets four, other folders three.
    return std::vector<std::string>(folder == "ChestsArt/CommonChest/commonChest2/" ? 4 : 3, std::string(folder));
  };
  ArtCollection::Load();
  CardDataCollection::Init(JSONObject::Parse(R"({"cards":[{"cardId":31},{"cardId":32}]})"), 0);
}

}  // namespace

TEST(ArtCollection, FindsTheArtOfACardByItsConfiguredId) {
  Pack();
  std::string logged;
  ArtCollection::writeError = [&](const std::string& text) { logged = text; };
  EXPECT_EQ(ArtCollection::GetTopSprite(31), "CardArt/07/fulltop");
  EXPECT_EQ(ArtCollection::GetTopSprite(31, 1), "CardArt/7/skin1");
  EXPECT_EQ(logged, "");
  // Skin 3 does not exist, so the last of the two is used and the error is written.
  EXPECT_EQ(ArtCollection::GetTopSprite(31, 3), "CardArt/7/skin2");
  EXPECT_EQ(logged, "Trying to load skin 3 for card 31 but only 2 additional skins available");
  // Folder 07 belongs to card 31, so card 7 finds nothing there.
  EXPECT_EQ(ArtCollection::GetTopSprite(7), "");

  // Card 32 is known but has no art and gets the cube of id 0. Card 33 is not in the card data and
  // gets nothing. Neither lookup may add an entry to the collection.
  EXPECT_EQ(ArtCollection::GetBigSprite(32), "CardArt/00/cube");
  EXPECT_EQ(ArtCollection::GetBigSprite(33), "");
  EXPECT_EQ(ArtCollection::collection.size(), 2u);

  EXPECT_EQ(ArtCollection::GetTopPosition(31), (Vec3{0, -35.5f, 0}));
  // With the flag set, the configured 10 20 5 becomes 25 20 0: x moves by 15 and z is dropped.
  EXPECT_EQ(ArtCollection::GetFullTopPosition(31, true), (Vec3{25, 20, 0}));
  // The unreadable number makes the whole position zero, not just its own part.
  EXPECT_EQ(ArtCollection::GetCubePosition(31), Vec3{});
}

TEST(ArtCollection, NamesPicturesByTheRulesOfThePackage) {
  Pack();
  EXPECT_EQ(ArtCollection::GetCardAvatar(78), "CardAvatars/avatar-43");
  EXPECT_EQ(ArtCollection::GetCardAvatar(91), "CardAvatars/avatar-0");
  EXPECT_EQ(ArtCollection::GetPlayerAvatar(7), "PlayerAvatars/Avatar07");
  // A missing player avatar gives an empty path, with no picture in its place.
  EXPECT_EQ(ArtCollection::GetPlayerAvatar(8), "");
  EXPECT_EQ(ArtCollection::GetCrestAvatar(-4), "CrestAvatars/avatar-0");
  EXPECT_EQ(ArtCollection::GetGemArt(2, 5), "ItemArt/Gems/Gem_1_3");
  // Two levels share an icon: 1 and 2 give 1, 9 and 10 give 5. Values outside 1 to 10 give 5 as
  // well.
  for (auto [coolness, icon] : {std::pair{1, '1'}, {2, '1'}, {9, '5'}, {10, '5'}, {0, '5'}, {11, '5'}})
    EXPECT_EQ(ArtCollection::GetItemCoolnessIcon(coolness).back(), icon) << coolness;

  Chest sale(Chest::SPECIAL_SALE, 3, 1);
  EXPECT_EQ(ArtCollection::GetChestArt(sale).baseSprite, "ChestsArt/SpecialSaleChest/SpecialSaleChest3_1");
  EXPECT_EQ(ArtCollection::GetChestArt(sale, true).baseSprite, "");
  EXPECT_NE(ArtCollection::GetChestArt(Chest(Chest::COMMON, 2), true).lidSprite, "");
}

TEST(ArtCollection, HandsOutItsListsAndNothingBeyondThem) {
  Pack();
  EXPECT_EQ(ArtCollection::GetSmallCardForm(false, true) + ArtCollection::GetSmallCardForm(true, false), "ad");
  // A frame number beyond the list falls back to the first entry, as does the card back 99 below.
  EXPECT_EQ(ArtCollection::GetClanMemberFrame(5) + ArtCollection::GetClanMemberFrame(2) +
                ArtCollection::GetClanMemberFrame(3),
            "f0f2f3");
  EXPECT_EQ(ArtCollection::GetSaleIcon(true), "s0");
  EXPECT_EQ(ArtCollection::GetCardBackHD(99) + ArtCollection::GetCardBack(1), "back0back1");
  EXPECT_EQ(ArtCollection::GetCardQualityGem(2), "q2");
  // Gems count from 1, so 0 and 3 both lie outside the list of two and give an empty name instead
  // of a fallback.
  EXPECT_EQ(ArtCollection::GetCardQualityGem(0) + ArtCollection::GetCardQualityGem(3) + ArtCollection::GetPlace(4), "");
  EXPECT_EQ(ArtCollection::GetQualityColor(-1), (Color{160, 159, 159, 255}));
  EXPECT_EQ(ArtCollection::GetQualityColor(7), (Color{152, 102, 250, 255}));
}
