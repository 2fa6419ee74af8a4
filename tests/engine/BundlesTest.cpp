/*
 * Runs a local web server to check how asset bundles are packed, fetched, cached and cleared.
 * Fetch works in the background, so each test polls until it is done before reading its error and
 * bundle. The cache goes by address and version and lives in the cache folder, which is why each
 * test switches to scratch folders first.
 */
#include "engine/system/Bundles.h"

#include <filesystem>

#include <gmock/gmock.h>

#include "engine/LocalServer.h"
#include "engine/system/Files.h"

using namespace std::chrono_literals;
using testing::ElementsAre;
using testing::StartsWith;

TEST(Bundles, AreFetchedOnceForAVersionAndServeTheirAssetsInOrder) {
  Files::UseScratchFolders();
  int asked = 0;
  LocalServer server;
  server.http.Get("/arena", [&](const httplib::Request&, httplib::Response& answer) {
    ++asked;
    // The length is given because the text holds a zero byte. The two line breaks look like the
    // end of a bundle's header and must survive as contents.
    std::string picture("\0\n\n1", 4);
    answer.set_content(Bundle::Pack({{"z top.png", picture}, {"../../a", "2"}, {"empty", ""}}), "x/y");
  });
  server.Start();
  std::string address = server.Address("/arena");
  EXPECT_FALSE(BundleCache::Has(address, 3));
  // The second round must be served from the cache, so the server is asked just once.
  for (int round = 0; round < 2; ++round) {
    auto fetch = BundleCache::Fetch(address, 3);
    ASSERT_TRUE(Poll([&] { return fetch->isDone(); }));
    ASSERT_EQ(fetch->error(), "");
    auto bundle = fetch->bundle();
    EXPECT_THAT(bundle->Names(), ElementsAre("z top.png", "../../a", "empty"));
    EXPECT_EQ(bundle->Load("z top.png"), std::string("\0\n\n1", 4));
    // A name that looks like a path is only a key within the bundle.
    EXPECT_EQ(bundle->Load("../../a"), "2");
    EXPECT_EQ(bundle->Load("empty"), "");
    EXPECT_EQ(bundle->Load("other"), std::nullopt);
    bundle->Unload();
    EXPECT_EQ(bundle->Load("empty"), std::nullopt);
  }
  EXPECT_EQ(asked, 1);
  EXPECT_TRUE(BundleCache::Has(address, 3));
  EXPECT_FALSE(BundleCache::Has(address, 4));
  BundleCache::Clear();
  EXPECT_FALSE(BundleCache::Has(address, 3));
}

TEST(Bundles, KeepNothingThatIsNoWholeBundle) {
  Files::UseScratchFolders();
  std::string whole = Bundle::Pack({{"a", "12345"}, {"b", "678"}});
  // A bundle starts with a title line, then a size and name for each asset, then an empty line and
  // the contents. The answers break this by missing or surplus bytes, a negative size, a size too
  // large for an integer and a missing name.
  const std::string answers[] = {"",
                                 "<html>Log in to this wireless network</html>",
                                 whole.substr(0, 30),
                                 whole.substr(0, whole.size() - 1),
                                 whole + "x",
                                 "dornvale bundle 1\n-5 a\n\n",
                                 "dornvale bundle 1\n9999999999999999999999 a\n\n",
                                 "dornvale bundle 1\n5\n\n12345"};
  // Declared after the answers and so destroyed before them, as its handler reads them by
  // reference.
  LocalServer server;
  server.http.Get(R"(/(\d+))", [&](const httplib::Request& request, httplib::Response& answer) {
    answer.set_content(answers[std::stoul(request.matches[1])], "x/y");
  });
  server.Start();
  // One round more than there are answers: the last asks for a path that the digit pattern does
  // not match, so the server reports an error.
  for (std::size_t i = 0; i <= std::size(answers); ++i) {
    std::string address = server.Address(i < std::size(answers) ? "/" + std::to_string(i) : "/missing");
    auto fetch = BundleCache::Fetch(address, 1);
    ASSERT_TRUE(Poll([&] { return fetch->isDone(); }));
    EXPECT_NE(fetch->error(), "") << i;
    EXPECT_EQ(fetch->bundle(), nullptr) << i;
    EXPECT_FALSE(BundleCache::Has(address, 1)) << i;
  }
  // Refused downloads must leave no file behind, not even a partial one.
  EXPECT_THAT(Files::List(Files::CacheFolder() + "/bundles"), ElementsAre());
}

TEST(Bundles, GoAfterThirtyDaysWithoutUse) {
  Files::UseScratchFolders();
  std::string folder = Files::CacheFolder() + "/bundles/";
  auto now = std::filesystem::file_time_type::clock::now();
  for (int days : {1, 29, 31}) {
    std::string path = folder + std::to_string(days) + ".bundle";
    Files::Write(path, "");
    // Age is judged by the file's write time, so setting it back stands for days without use.
    std::filesystem::last_write_time(path, now - days * 24h);
  }
  // The answer does not matter here: asking the cache is what clears out the 31-day-old file.
  BundleCache::Has("any", 1);
  EXPECT_THAT(Files::List(folder), ElementsAre("1.bundle", "29.bundle"));
}
