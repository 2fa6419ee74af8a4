/*
 * Loads the game's real assets from disk through the Packaged hooks and checks that they are
 * complete: a picture and tag for each card, an avatar for each league, and a file for each name
 * in the art lists. The paths are relative, so the tests must run from the folder that holds
 * assets.
 */
#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>
#include <iterator>

#include "base/Lines.h"
#include "data/ArtCollection.h"
#include "data/CardDescription.h"
#include "data/LeagueData.h"
#include "data/Packaged.h"
#include "data/wiring.h"

namespace {

// A file that cannot be opened gives nothing, which differs from an empty file. Binary mode keeps
// line ends as stored.
std::optional<std::string> Read(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  if (!file) return std::nullopt;
  return std::string(std::istreambuf_iterator<char>(file), {});
}

/// The game's own package.
void OpenPackage() {
  // The folders are tried in this order and the first hit wins, so a name used in two of them
  // hides the later file.
  Packaged::text = [](std::string_view path) -> std::optional<std::string> {
    for (const char* folder : {"config", "tables", "art"})
      if (auto text = Read(std::string("assets/") + folder + "/" + std::string(path) + ".txt")) return text;
    return std::nullopt;
  };
  Packaged::exists = [](std::string_view path) {
    return std::filesystem::exists("assets/art/" + std::string(path) + ".svg");
  };
  // Comes last, because loading takes its texts through the hooks set above.
  LoadPackagedData();
}

}  // namespace

TEST(Package, ShowsEveryCardAndLeague) {
  OpenPackage();
  for (int id = 0; id <= 93; ++id) {
    EXPECT_NE(ArtCollection::GetTopSprite(id), "") << id;
    // Card 0's avatar is the measure here: another card that gets the same picture has none of its
    // own. Card 0 itself is therefore exempt.
    EXPECT_TRUE(id == 0 || ArtCollection::GetCardAvatar(id) != ArtCollection::GetCardAvatar(0)) << id;
    EXPECT_TRUE(id == 0 || CardDescription::GetTag(id) != "") << id;
  }
  for (int league = 0; league <= 25; ++league) EXPECT_NE(ArtCollection::GetLeagueAvatar(league), "") << league;
}

TEST(Package, HoldsEveryPictureThatItsListsName) {
  OpenPackage();
  auto lists = ReadTableLines(Packaged::text("art_lists").value(), ' ');
  // Without this, an empty list would let the loop pass with nothing checked.
  EXPECT_FALSE(lists.empty());
  for (const auto& list : lists)
    for (std::size_t i = 1; i < list.size(); ++i) EXPECT_TRUE(Packaged::exists(list[i])) << list[0] << ": " << list[i];
}
